#include "game/state/cloudsave.h"

#include "engine/services/gameservices.h"
#include "engine/storage/files.h"
#include "game/state/belongings.h"
#include "game/state/migration.h"
#include "game/state/newgame.h"
#include "game/state/savedtime.h"
#include "game/state/savenotice.h"
#include "game/state/saverecord.h"
#include "game/state/splashscript.h"
#include "game/state/unsentsave.h"

namespace state {
namespace {

using Status = GameServices::Status;
using SavedGame = GameServices::SavedGame;

const std::string savedGameName = "vorlsave";

CloudSave& cloud = splashscript::cloudsave;

int savesBegun = 0;    // only the newest one's confirmation lets the kept copy go
std::string lastSeen;  // the saved game's description in the last answer

const NewRun reset{[] {
    savesBegun = 0;
    lastSeen.clear();
}};

bool stillLoading() { return cloud.androidwaitstat == "waitload"; }

void showStatusText(bool shown) {
    if (const Obj text = splashscript::belongings.txtlog) text->label().visible = shown;
}

void giveUp(const char* word) {
    cloud.androidsaveoncloud = false;
    cloud.androidwaitstat = word;
}

void warnOfFailedSave() { warn("The cloud did not take the save; it is kept on this device for the next time"); }

void commit(const SavedGame& game, const UnsentSave& save, int number, std::function<void(bool)> done = {}) {
    const auto SaveCallBack = [number, done](Status status, const SavedGame& saved) {
        const bool taken = status == Status::success;
        if (taken) lastSeen = saved.description;
        if (taken && number == savesBegun) {
            UnsentSave::forget();
            savenotice::saveWorked();
        }
        if (!taken) warnOfFailedSave();
        if (done) done(taken);
    };
    GameServices::client().commitSavedGame(game, save.description, save.bytes, SaveCallBack);
}

void LoadCallBack(Status status, const std::string& bytes) {
    showStatusText(true);
    if (!stillLoading()) return;
    if (status != Status::success) return giveUp("cantaccess");
    if (bytes.empty()) {
        cloud.androidwaitstat = "nodata";
        return NewGame::begin();
    }
    std::optional<Save> save = SaveRecord::read(bytes);
    if (!save) return giveUp("cantaccess");
    cloud.androidwaitstat = "yesdata";
    Migration::copylocalvariablefromthisdata(std::move(*save));
}

// While the cloud goes on refusing the kept save, that save is the newest there is.
void sendThenRead(const SavedGame& game, const UnsentSave& unsent) {
    cloud.androidlamamaen = unsent.description;
    commit(game, unsent, savesBegun, [game, bytes = unsent.bytes](bool taken) {
        if (taken) GameServices::client().readSavedGame(game, LoadCallBack);
        else LoadCallBack(Status::success, bytes);
    });
}

void SaveGameOpenforload(Status status, const SavedGame& game) try {
    if (!stillLoading()) return;
    if (status != Status::success) return giveUp("errorload");
    showStatusText(false);
    cloud.androidlamamaen = lastSeen = game.description;
    cloud.androidsaveoncloud = true;

    const std::optional<UnsentSave> unsent = UnsentSave::kept();
    if (unsent && !unsent->overtakenBy(game.description)) return sendThenRead(game, *unsent);
    if (unsent) UnsentSave::forget();
    GameServices::client().readSavedGame(game, LoadCallBack);
} catch (const Files::Unreadable& error) {
    // The kept save may be the newest, so the cloud's must not be played on.
    warn(error.what());
    showStatusText(true);
    giveUp("cantaccess");
}

}  // namespace

void CloudSave::conngoogle() {
    GameServices::client().signIn([this](bool success) {
        if (androidwaitstat != "waitgooglecon") return;
        if (success) androidlogined = true;
        else androidwaitstat = "googleconerror";
    });
}

void CloudSave::loadsave() { GameServices::client().openSavedGame(savedGameName, SaveGameOpenforload); }

// The record is made now: by the time the cloud answers, another save may be the live one.
void CloudSave::savesave() {
    const Save save = Save::savenow();
    const UnsentSave unsent{SavedTime::description(save.vorlsavedtime), lastSeen, save.bytes()};
    if (unsent.keep()) savenotice::saveWorked();
    else savenotice::saveFailed();  // until the cloud takes it
    const auto SaveGameOpenforsave = [unsent, number = ++savesBegun](Status status, const SavedGame& game) {
        if (status == Status::success) commit(game, unsent, number);
        else warnOfFailedSave();
    };
    GameServices::client().openSavedGame(savedGameName, SaveGameOpenforsave);
}

void CloudSave::CloudOnceInitializeComplete() {
    if (androidwaitstat == "waitioscon") ioscloudlogined = true;
}

WATCH(androidlogined, cloud.androidlogined);
WATCH(androidsaveoncloud, cloud.androidsaveoncloud);

}  // namespace state
