#include "game/state/newgame.h"

#include "game/state/belongings.h"
#include "game/state/keys.h"
#include "game/state/savedfields.h"
#include "game/state/savedtime.h"
#include "game/state/splashscript.h"

namespace state {
namespace {

template <class T>
void fill(T& value, const SavedField::Fresh& fresh, std::span<const int> lengths, int depth = 0,
          std::array<int, 3> index = {}) {
    if constexpr (isList<T>) {
        value.resize(lengths[depth]);
        for (auto& entry : value) {
            fill(entry, fresh, lengths, depth + 1, index);
            ++index[depth];
        }
    } else if constexpr (std::is_arithmetic_v<T>) {
        value = static_cast<T>(fresh.at(index[0], index[1]));
    }
}

}  // namespace

Save NewGame::values() {
    Save save;
    for (const SavedField& field : savedFields())
        field.visit([&](auto& value) { fill(value, field.fresh, field.lengths()); }, save);
    save.vorlsavedtime = SavedTime::now();
    std::ranges::copy(splashscript::keys.keyboardmappingdefault, save.vorlcontrollermapping[0].begin());
    std::ranges::copy(splashscript::keys.gamepadmappingdefault, save.vorlcontrollermapping[1].begin());
    return save;
}

void NewGame::begin() {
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
    const Save fresh = values();
    const auto reset = [vorl]<class T>(T& into, const T& from) {
        if constexpr (isList<T>) into[vorl] = from[vorl];
    };
    for (const SavedField& field : savedFields())
        if (field.resetWithVorl) field.visit(reset, Save::live, fresh);
    splashscript::createnewquest(vorl);
}

}  // namespace state
