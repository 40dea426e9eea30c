#pragma once

namespace tests {

// Fights for half a minute in a real window, as large as the display, and counts the pictures of each second.
// False when a second had too few.
bool benchWindow();

}  // namespace tests
