#pragma once

namespace state {

// Much of the content is read only when a scene begins. So each begins once, and the battle with every vorl and on
// every stage: unseen, without the player's saves, and in a process of its own, which broken content may end. False
// when anything went wrong, which is told.
bool rehearse();

}  // namespace state
