#include "game/state/cloudsave.h"

#include "engine/storage/files.h"
#include "game/state/devicesave.h"
#include "game/state/migration.h"
#include "game/state/savedtime.h"
#include "game/state/savenotice.h"
#include "game/state/saverecord.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

using Status = GameServices::Status;
using SavedGame = GameServices::SavedGame;

const std::string savedGameName = "vorlsave";

CloudSave& cloud = splashscript::cloudsave;

DeviceSave newest;     // the live state when it was last loaded or saved
std::string settled;   // the same, but for its time
bool arrived = false;  // the cloud has it, or a copy of it
int savesBegun = 0;
bool sending = false;

const NewRun reset{[] {
    newest = {};
    settled.clear();
    arrived = false;
    savesBegun = 0;
    sending = false;
}};

std::string liveStateWithoutTime() {
    Save save = Save::live;
    save.vorlsavedtime = {};
    return save.bytes();
}

bool stillLoading() { return cloud.androidwaitstat == "waitload"; }

// Saves go to the cloud only once the live state is known to be the cloud's.
void endLoad(const char* word, bool onCloud) {
    cloud.androidsaveoncloud = onCloud;
    cloud.androidwaitstat = word;
}

void warnOfFailedSave() { warn("The cloud did not take the save; it is kept on this device for the next time"); }

void showNotice() { newest.game.copy.empty() ? savenotice::saveWorked() : savenotice::saveGaveWay(); }

void confirmed(const SavedGame& saved, bool latest) {
    newest.game.version = saved.version;
    newest.game.copy = saved.copy;
    newest.game.devices.insert(saved.devices.begin(), saved.devices.end());
    if (!latest) return;
    arrived = true;
    if (saved.copy.empty()) cloud.androidlamamaen = SavedTime::shown(saved.description);
    showNotice();
}

void commit(const DeviceSave& save, GameServices::SavedGameAnswer answer) {
    SavedGame game = save.game;
    game.name = savedGameName;
    GameServices::client().commitSavedGame(game, game.description, save.bytes, answer);
}

// One save at a time, and then the newest. One that did not change goes too when the cloud is no longer as it was.
void sendNewest() {
    sending = true;
    const auto SaveCallBack = [number = savesBegun](Status status, const SavedGame& saved) {
        sending = false;
        status == Status::success ? confirmed(saved, number == savesBegun) : warnOfFailedSave();
        if (number != savesBegun) sendNewest();
    };
    const auto SaveGameOpenforsave = [save = newest, SaveCallBack](Status status, const SavedGame& there) {
        const bool needed = status == Status::success && !save.isIn(there);
        needed ? commit(save, SaveCallBack) : SaveCallBack(status, save.game);
    };
    GameServices::client().openSavedGame(savedGameName, SaveGameOpenforsave);
}

void LoadCallBack(Status status, const DeviceSave& loaded, bool fromCloud) {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("cantaccess", false);
    GameServices::takePlayTime();  // it went into another save
    if (loaded.bytes.empty()) {
        endLoad("nodata", true);
        newest = loaded;
        settled.clear();
        return cloud.savesave();
    }
    std::optional<Save> save = SaveRecord::read(loaded.bytes);
    if (!save) return endLoad("cantaccess", false);
    endLoad("yesdata", true);
    newest = loaded;
    if (fromCloud && !newest.keep()) warn("This device could not keep the cloud's saved game");
    arrived = fromCloud;
    Migration::copylocalvariablefromthisdata(std::move(*save));
    settled = liveStateWithoutTime();
}

void readCloud(Status status, const SavedGame& there, DeviceSave own) {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("errorload", false);
    cloud.androidlamamaen = SavedTime::shown(there.description);
    own.game = there;
    GameServices::client().readSavedGame(there, [own](Status read, const std::string& bytes) {
        DeviceSave loaded = own;
        loaded.bytes = bytes;
        LoadCallBack(read, loaded, true);
    });
}

// A save that gave way may have been played for longer since, so it is weighed once more.
// While the cloud goes on refusing it, it is the newest there is.
void sendThenRead(const DeviceSave& own) {
    commit(own, [own](Status status, const SavedGame& saved) {
        if (status == Status::success) {
            DeviceSave next = own;
            if (!saved.copy.empty()) {
                if (!next.becomeCopy(saved.copy)) warn("This device could not keep " + saved.copy);
                savenotice::saveGaveWay();
            }
            return GameServices::client().openSavedGame(
                savedGameName, [next](Status opened, const SavedGame& there) { readCloud(opened, there, next); });
        }
        warnOfFailedSave();
        cloud.androidlamamaen = SavedTime::shown(own.game.description);
        LoadCallBack(Status::success, own, false);
    });
}

void SaveGameOpenforload(Status status, const SavedGame& there) try {
    if (status != Status::success || !stillLoading()) return readCloud(status, there, {});
    const DeviceSave own = DeviceSave::of(there);
    own.isIn(there) ? readCloud(status, there, own) : sendThenRead(own);
} catch (const Files::Unreadable& error) {
    // The save on this device may be the newest, so the cloud's must not be played on.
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
    std::string state = liveStateWithoutTime();
    if (state != settled || !arrived) {
        settled = std::move(state);
        arrived = false;
        const Save save = Save::savenow();
        SavedGame& game = newest.game;
        game.description = SavedTime::description(save.vorlsavedtime);
        game.playTime += 1 + GameServices::takePlayTime();  // always more than the saves on which it builds
        game.devices[newest.device] = game.playTime;
        newest.bytes = save.bytes();
        newest.outdated = false;
        newest.keep() ? showNotice() : savenotice::saveFailed();  // until the cloud takes it
        ++savesBegun;
    }
    if (!sending) sendNewest();
}

void CloudSave::CloudOnceInitializeComplete() {
    if (androidwaitstat == "waitioscon") ioscloudlogined = true;
}

WATCH(androidlogined, cloud.androidlogined);
WATCH(androidsaveoncloud, cloud.androidsaveoncloud);

}  // namespace state
