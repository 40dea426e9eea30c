#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

// One object of numbers and lists, as it is stored in the MS-NRBF byte format.
// Which members it must have, and what they mean, is the game's business.
struct Record {
    // A plain array, where the vectors below stand for the format's generic list.
    struct IntArray {
        std::vector<int> values;
        bool operator==(const IntArray&) const = default;
    };
    // What a member of any other type reads as. It is written as null.
    using Foreign = std::monostate;

    using Value = std::variant<Foreign, int, float, IntArray, std::vector<int>, std::vector<float>,
                               std::vector<std::vector<int>>, std::vector<std::vector<float>>,
                               std::vector<std::vector<std::vector<int>>>, std::vector<std::vector<std::string>>>;

    struct Member {
        std::string name;
        Value value;
        bool operator==(const Member&) const = default;
    };

    std::string className;
    std::vector<Member> members;  // one that was stored as null is left out

    bool operator==(const Record&) const = default;
};

std::string writeRecord(const Record& record, std::string_view library);

// Nothing unless the bytes are exactly one well-formed record, of whatever library and version.
// The bytes may come from anywhere: time and memory are bounded whatever they claim.
std::optional<Record> readRecord(std::string_view bytes);

}  // namespace engine
