#include "game/state/savefiles.h"

#include "engine/storage/files.h"
#include "game/state/belongings.h"
#include "game/state/migration.h"
#include "game/state/newgame.h"
#include "game/state/savedtime.h"
#include "game/state/savenotice.h"
#include "game/state/saverecord.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

const std::string folder = "/Saves";
const std::string mainFile = folder + "/vorl.sav";
const std::string backupFile = folder + "/vorlbackup.sav";
const std::string oneTimeCopy = folder + "/vorlact1backup.sav";

std::optional<Save> readOrSetAside(const std::string& path) {
    if (!Files::exists(path)) return std::nullopt;
    std::optional<Save> save = SaveRecord::read(Files::read(path).value_or(""));
    if (!save) warn(path + (Files::setAside(path) ? " is damaged and was set aside" : " is damaged"));
    return save;
}

void makeMissingCopies() {
    for (const std::string& copy : {backupFile, oneTimeCopy})
        if (!Files::exists(copy) && !Files::copy(mainFile, copy)) warn(copy + " could not be written");
}

// A player who deletes the main file wants a new game, so only a damaged one leads to the copies.
std::optional<Save> newestReadable() {
    if (std::optional<Save> save = readOrSetAside(mainFile)) {
        makeMissingCopies();
        return save;
    }
    if (!Files::exists(mainFile) && !Files::wasSetAside(mainFile)) return std::nullopt;
    if (std::optional<Save> save = readOrSetAside(backupFile)) return save;
    return readOrSetAside(oneTimeCopy);
}

}  // namespace

void SaveFiles::save() {
    const Save save = Save::savenow();
    const std::string bytes = save.bytes();
    if (!Files::createFolder(folder) || !Files::write(mainFile, bytes)) return savenotice::saveFailed();
    savenotice::saveWorked();
    SavedTime::showAsLocal(save.vorlsavedtime);
    if (!Files::write(backupFile, bytes)) warn(backupFile + " could not be written");
}

void SaveFiles::load() {
    const Belongings& belongings = splashscript::belongings;
    const bool wasSaved = Files::exists(mainFile);
    if (std::optional<Save> save = newestReadable()) {
        for (const char* code : {"q", "ab", "e"}) belongings.trace(code);
        Migration::copylocalvariablefromthisdata(std::move(*save));
        SavedTime::showAsLocal(Save::live.vorlsavedtime);
        belongings.trace("ff");
    } else {
        belongings.trace("a");
        if (wasSaved) savenotice::saveLost();
        NewGame::begin();
    }
    belongings.trace("g");
}

}  // namespace state
