#include "game/state/cloudsave.h"

#include "engine/services/gameservices.h"
#include "engine/storage/files.h"
#include "game/state/migration.h"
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

int savesBegun = 0;                // only the newest one's confirmation lets the kept copy go
std::optional<UnsentSave> newest;  // until then
std::string lastSeen;              // the version of the saved game that the live state comes from

const NewRun reset{[] {
    savesBegun = 0;
    newest.reset();
    lastSeen.clear();
}};

bool stillLoading() { return cloud.androidwaitstat == "waitload"; }

// Saves go to the cloud only once the live state is known to be the cloud's.
void endLoad(const char* word, bool onCloud) {
    cloud.androidsaveoncloud = onCloud;
    cloud.androidwaitstat = word;
}

void warnOfFailedSave() { warn("The cloud did not take the save; it is kept on this device for the next time"); }

void confirmed(const SavedGame& saved, int number) {
    lastSeen = saved.version;
    cloud.androidlamamaen = saved.description;
    if (number == savesBegun) {
        UnsentSave::forget();
        savenotice::saveWorked();
    } else if (newest) {
        newest->lastSeen = lastSeen;  // or our own earlier save would seem to have overtaken it
        newest->keep();
    }
}

void commit(const UnsentSave& save, int number, std::function<void(bool)> done = {}) {
    const auto SaveCallBack = [number, done](Status status, const SavedGame& saved) {
        const bool taken = status == Status::success;
        taken ? confirmed(saved, number) : warnOfFailedSave();
        if (done) done(taken);
    };
    GameServices::client().commitSavedGame({savedGameName, "", save.lastSeen}, save.description, save.bytes,
                                           SaveCallBack);
}

void LoadCallBack(Status status, const std::string& bytes) {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("cantaccess", false);
    if (bytes.empty()) {
        endLoad("nodata", true);
        return cloud.savesave();
    }
    std::optional<Save> save = SaveRecord::read(bytes);
    if (!save) return endLoad("cantaccess", false);
    endLoad("yesdata", true);
    Migration::copylocalvariablefromthisdata(std::move(*save));
}

// While the cloud goes on refusing the kept save, that save is the newest there is.
void sendThenRead(const SavedGame& game, const UnsentSave& unsent) {
    cloud.androidlamamaen = unsent.description;
    lastSeen = unsent.lastSeen;
    commit(unsent, savesBegun, [game, bytes = unsent.bytes](bool taken) {
        if (taken) GameServices::client().readSavedGame(game, LoadCallBack);
        else LoadCallBack(Status::success, bytes);
    });
}

void SaveGameOpenforload(Status status, const SavedGame& game) try {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("errorload", false);
    cloud.androidlamamaen = game.description;
    lastSeen = game.version;

    const std::optional<UnsentSave> unsent = UnsentSave::kept();
    if (unsent && !unsent->overtakenBy(game)) return sendThenRead(game, *unsent);
    if (unsent && !UnsentSave::setAside()) return endLoad("cantaccess", false);
    GameServices::client().readSavedGame(game, LoadCallBack);
} catch (const Files::Unreadable& error) {
    // The kept save may be the newest, so the cloud's must not be played on.
    warn(error.what());
    endLoad("cantaccess", false);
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
    newest = {SavedTime::description(save.vorlsavedtime), lastSeen, save.bytes()};
    if (newest->keep()) savenotice::saveWorked();
    else savenotice::saveFailed();  // until the cloud takes it
    const auto SaveGameOpenforsave = [unsent = *newest, number = ++savesBegun](Status status, const SavedGame&) {
        if (status == Status::success) commit(unsent, number);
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
