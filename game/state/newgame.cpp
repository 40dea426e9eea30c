#include "game/state/newgame.h"

#include "engine/services/gameservices.h"
#include "game/state/belongings.h"
#include "game/state/keys.h"
#include "game/state/savedfields.h"
#include "game/state/savedtime.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

template <class T>
void lengthen(T& value, std::span<const int> lengths) {
    if constexpr (isList<T>) {
        value.resize(lengths.front());
        for (auto& entry : value) lengthen(entry, lengths.subspan(1));
    }
}

void fill(auto& value, const SavedField& field) {
    lengthen(value, field.lengths());
    forEachNumber(value, [&]<class T>(T& number, int first, int second) {
        number = static_cast<T>(field.fresh.at(first, second));
    });
}

}  // namespace

Save NewGame::values() {
    Save save;
    for (const SavedField& field : savedFields()) field.visit([&](auto& value) { fill(value, field); }, save);
    save.vorlsavedtime = SavedTime::now();
    std::ranges::copy(splashscript::keys.keyboardmappingdefault, save.vorlcontrollermapping[0].begin());
    std::ranges::copy(splashscript::keys.gamepadmappingdefault, save.vorlcontrollermapping[1].begin());
    return save;
}

void NewGame::begin() {
    GameServices::playTime = 0;
    clearsavelist();
    clearlocalvariablesave();
}

void NewGame::clearsavelist() {
    for (const SavedField& field : savedFields()) {
        const auto clear = [&]<class T>(T& value) {
            if constexpr (isList<T>) value.clear();
            else if (field.cleared) value = static_cast<T>(*field.cleared);
        };
        if (!field.plainArray) field.visit(clear, Save::live);
    }
}

void NewGame::clearlocalvariablesave() {
    splashscript::belongings.trace("d");
    values().makeLive();
    for (int vorl = 0; vorl < Save::live.vorlquestnumba.size(); ++vorl) splashscript::createnewquest(vorl);
}

void NewGame::resetvorlmutation(int vorl) {
    bringBack(vorl, values());
    splashscript::createnewquest(vorl);
}

void NewGame::bringBack(int vorl, const Save& from) {
    const auto copy = [vorl]<class T>(T& into, const T& saved) {
        if constexpr (isList<T>) into[vorl] = saved[vorl];
    };
    for (const SavedField& field : savedFields())
        if (field.resetWithVorl) field.visit(copy, Save::live, from);
}

}  // namespace state
