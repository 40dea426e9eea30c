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

SavedGame played;                  // what the live state comes from, with its play time
std::string settled;               // the live state when it was last loaded or saved, but for its time
std::optional<UnsentSave> newest;  // until the cloud has it
int savesBegun = 0;
bool sending = false;

const NewRun reset{[] {
    played = {};
    settled.clear();
    newest.reset();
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

void showNotice() { played.copy.empty() ? savenotice::saveWorked() : savenotice::saveGaveWay(); }

// One that gave way stays on this device too, so that the next load can say why another game is there.
void confirmed(const SavedGame& saved, bool latest) {
    for (SavedGame* game : {&played, &newest->game}) {
        game->version = saved.version;
        game->copy = saved.copy;
    }
    if (latest && saved.copy.empty()) UnsentSave::forget();
    else newest->keep();
    if (!latest) return;
    newest.reset();
    if (saved.copy.empty()) cloud.androidlamamaen = saved.description;
    showNotice();
}

void commit(UnsentSave save, GameServices::SavedGameAnswer answer) {
    save.game.name = savedGameName;
    GameServices::client().commitSavedGame(save.game, save.game.description, save.bytes, answer);
}

// One save at a time, and then the newest.
void sendNewest() {
    sending = true;
    const auto SaveCallBack = [number = savesBegun](Status status, const SavedGame& saved) {
        sending = false;
        status == Status::success ? confirmed(saved, number == savesBegun) : warnOfFailedSave();
        if (number != savesBegun) sendNewest();
    };
    const auto SaveGameOpenforsave = [save = *newest, SaveCallBack](Status status, const SavedGame& game) {
        status == Status::success ? commit(save, SaveCallBack) : SaveCallBack(status, game);
    };
    GameServices::client().openSavedGame(savedGameName, SaveGameOpenforsave);
}

void LoadCallBack(Status status, const std::string& bytes) {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("cantaccess", false);
    GameServices::takePlayTime();  // it went into another save
    if (bytes.empty()) {
        endLoad("nodata", true);
        settled.clear();
        return cloud.savesave();
    }
    std::optional<Save> save = SaveRecord::read(bytes);
    if (!save) return endLoad("cantaccess", false);
    endLoad("yesdata", true);
    Migration::copylocalvariablefromthisdata(std::move(*save));
    settled = liveStateWithoutTime();
}

void readCloud(Status status, const SavedGame& game) {
    if (!stillLoading()) return;
    if (status != Status::success) return endLoad("errorload", false);
    cloud.androidlamamaen = SavedTime::shown(game.description);
    played = game;
    GameServices::client().readSavedGame(game, LoadCallBack);
}

// A save that gave way may have been played for longer since, so it is weighed once more.
// While the cloud goes on refusing the kept save, that save is the newest there is.
void sendThenRead(UnsentSave unsent) {
    unsent.game.copy.clear();
    commit(unsent, [unsent](Status status, const SavedGame& saved) {
        if (status == Status::success) {
            UnsentSave::forget();
            if (!saved.copy.empty()) savenotice::saveGaveWay();
            return GameServices::client().openSavedGame(savedGameName, readCloud);
        }
        warnOfFailedSave();
        cloud.androidlamamaen = unsent.game.description;
        played = unsent.game;
        newest = unsent;
        LoadCallBack(Status::success, unsent.bytes);
    });
}

void SaveGameOpenforload(Status status, const SavedGame& game) try {
    const std::optional<UnsentSave> unsent =
        status == Status::success && stillLoading() ? UnsentSave::kept() : std::nullopt;
    unsent ? sendThenRead(*unsent) : readCloud(status, game);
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
    std::string state = liveStateWithoutTime();
    if (state == settled && !newest) return showNotice();
    settled = std::move(state);
    const Save save = Save::savenow();
    played.description = SavedTime::description(save.vorlsavedtime);
    played.playTime += 1 + GameServices::takePlayTime();  // always more than the saves on which it builds
    newest = {played, save.bytes()};
    newest->keep() ? showNotice() : savenotice::saveFailed();  // until the cloud takes it
    ++savesBegun;
    if (!sending) sendNewest();
}

void CloudSave::CloudOnceInitializeComplete() {
    if (androidwaitstat == "waitioscon") ioscloudlogined = true;
}

WATCH(androidlogined, cloud.androidlogined);
WATCH(androidsaveoncloud, cloud.androidsaveoncloud);

}  // namespace state
