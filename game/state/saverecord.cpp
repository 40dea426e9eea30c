#include "game/state/saverecord.h"

#include "engine/storage/recordformat.h"
#include "game/state/newgame.h"
#include "game/state/savedfields.h"

namespace state {
namespace {

constexpr std::string_view className = "splashscript+Save";
constexpr std::string_view library = "Grumvoll, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";

// A List of Lists as the vector of vectors that a record holds.
template <class T>
auto plain(const T& value) {
    if constexpr (isList<T>) {
        std::vector<decltype(plain(value[0]))> entries;
        entries.reserve(value.size());
        for (const auto& entry : value) entries.push_back(plain(entry));
        return entries;
    } else {
        return value;
    }
}

// Copies as much as `into` has room for; false when a number is none.
template <class T, class Stored>
bool overlay(T& into, const Stored& stored) {
    if constexpr (isList<T>) {
        for (int i = 0; i < into.size() && i < std::ssize(stored); ++i)
            if (!overlay(into[i], stored[i])) return false;
    } else {
        if constexpr (std::is_same_v<T, float>)
            if (std::isnan(stored)) return false;
        into = stored;
    }
    return true;
}

template <class T>
bool take(const SavedField& field, T& into, const Record::Value& member) {
    if constexpr (std::is_same_v<T, List<int>>) {
        if (field.plainArray) {
            const auto* array = std::get_if<Record::IntArray>(&member);
            return array && overlay(into, array->values);
        }
    }
    const auto* stored = std::get_if<decltype(plain(into))>(&member);
    if (!stored) return false;
    if constexpr (isList<T>) {
        // A later version's further secrets pass through unharmed.
        if (field.per == SavedField::Per::secret && std::ssize(*stored) > into.size()) into.resize(stored->size());
    }
    return overlay(into, *stored);
}

}  // namespace

std::string SaveRecord::write(const Save& save) {
    Record record{std::string(className), {}};
    for (const SavedField& field : savedFields()) {
        Record::Value value;
        field.visit([&](const auto& saved) { value = plain(saved); }, save);
        if (field.plainArray) value = Record::IntArray{std::get<std::vector<int>>(value)};
        record.members.push_back({field.name, std::move(value)});
    }
    return writeRecord(record, library);
}

std::optional<Save> SaveRecord::read(std::string_view bytes) {
    const std::optional<Record> record = readRecord(bytes);
    if (!record || record->className != className) return std::nullopt;
    Save save = NewGame::values();
    for (const SavedField& field : savedFields()) {
        const auto member = std::ranges::find(record->members, field.name, &Record::Member::name);
        if (member == record->members.end()) continue;
        bool taken = false;
        field.visit([&](auto& into) { taken = take(field, into, member->value); }, save);
        if (!taken) return std::nullopt;
    }
    return save;
}

}  // namespace state
