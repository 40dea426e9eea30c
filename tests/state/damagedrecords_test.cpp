#include "game/state/migration.h"
#include "game/state/saverecord.h"
#include "tests/state/startedgame.h"

namespace state {
namespace {

using DamagedRecords = StartedGame;

template <class T>
bool hasLengths(const T& value, std::span<const int> lengths) {
    if constexpr (isList<T>)
        return value.size() >= lengths[0] &&
               std::ranges::all_of(value, [&](const auto& entry) { return hasLengths(entry, lengths.subspan(1)); });
    return true;
}

TEST_F(DamagedRecords, NoneThatIsCutShortIsRead) {
    const std::string bytes = Save::live.bytes();
    for (size_t length = 0; length < bytes.size(); ++length) {
        // A copy of its own, so that a sanitizer sees any read past the cut.
        const std::vector<char> cut(bytes.begin(), bytes.begin() + static_cast<long>(length));
        ASSERT_FALSE(SaveRecord::read({cut.data(), cut.size()})) << length;
    }
}

TEST_F(DamagedRecords, OneWithChangedBytesLoadsWholeOrNotAtAll) {
    const std::string bytes = Save::live.bytes();
    int loaded = 0;
    for (int round = 0; round < 10000; ++round) {
        std::string changed = bytes;
        for (int changes = Random::between(1, 12); changes > 0; --changes) {
            const int at = Random::below(static_cast<int>(changed.size()));
            changed[at] = static_cast<char>(Random::below(256));
        }
        std::optional<Save> save = SaveRecord::read(changed);
        if (!save) continue;
        ++loaded;
        Migration::copylocalvariablefromthisdata(std::move(*save));
        for (const SavedField& field : savedFields())
            field.visit([&](const auto& value) { ASSERT_TRUE(hasLengths(value, field.lengths())) << field.name; },
                        Save::live);
    }
    EXPECT_GT(loaded, 100);
    EXPECT_LT(loaded, 9900);
}

}  // namespace
}  // namespace state
