// The lines of the stories that have to do with saves and the game services.
#include "engine/services/localservices.h"
#include "engine/storage/files.h"
#include "game/state/splashscript.h"
#include "game/trailers/capture.h"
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

const DriveLine capture{"capture", [](Player& player, const List<std::string>& arguments) {
                            player.restart();
                            trailers::openCapture(arguments[0]);
                            player.step();
                        }};

// A relative folder is made inside the data folder.
const DriveLine account{"account", [](Player&, const List<std::string>& arguments) {
                            if (arguments.size() != 2) throw LineFailed("an account needs a folder and a name");
                            LocalServices::sharedFolder = Files::folder() / arguments[0];
                            LocalServices::player = arguments[1];
                            if (!arguments[0].starts_with('/')) Files::createFolder(arguments[0]);
                        }};

}  // namespace
}  // namespace tests
