#pragma once

namespace state {

// What `cityselected` holds: the six cities of the story in their order, and the two other stages.
struct Stage {
    enum { sunnyside, dustyGulch, highkeep, fossilFalls, neonHarbor, cloudNine, tutorial, halloween, count };
};

}  // namespace state
