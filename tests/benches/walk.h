#pragma once

namespace tests {

// Draws every scene, and every vorl in every stage, at 1920 x 1080. Prints what that took of memory and how
// long pictures waited for pages; false when a limit was passed.
bool benchWalk(bool inWindow);

}  // namespace tests
