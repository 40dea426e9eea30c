// The two timings of the engine by itself. Each prints its figures.
#pragma once

namespace tests {

void benchHeavy(int objects);
void benchLoad(int slots);

}  // namespace tests
