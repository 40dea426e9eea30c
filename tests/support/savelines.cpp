// The lines of the stories that have to do with saves and the game services.
#include "engine/services/localservices.h"
#include "game/state/splashscript.h"
#include "tests/support/player.h"

namespace tests {
namespace {

const DriveLine save{"save", [](Player& player, const List<std::string>&) {
                         player.begin();
                         state::splashscript::savegame();
                     }};

const DriveLine services{"services", [](Player&, const List<std::string>& arguments) {
                             const std::string how = arguments.size() == 1 ? arguments[0] : "";
                             if (how == "on") LocalServices::conduct = {};
                             else if (how == "off") LocalServices::conduct = {.failing = {LocalServices::Call::signIn}};
                             else if (how == "slow") LocalServices::conduct = {.answerFrames = framesOf(1)};
                             else throw LineFailed("services are on, off or slow");
                         }};

}  // namespace
}  // namespace tests
