// What a state of any animator may name under `enter`.
#include "engine/engine.h"

ON_ENTER(autodestroyer) { object.destroy(); }
ON_ENTER(autodisabled) { object.hide(); }
ON_ENTER(boss1idlescript) { object.setState(Random::below(2)); }
ON_ENTER(streetadsscript) { object.setState(Random::below(4)); }

template <int... states>
static bool offerBackToStates(std::integer_sequence<int, states...>) {
    (EnterBehaviour("backtostate" + std::to_string(states), [](Object& object) { object.setState(states); }), ...);
    return true;
}
static const bool offered = offerBackToStates(std::make_integer_sequence<int, 12>());
