#pragma once

#include "engine/content/data.h"

#include <memory>

namespace engine {

struct Data::Node {
    Kind kind = Kind::nothing;
    bool numeric = false;
    int line = 0, size = 0;
    double number = 0;
    const std::string* file = nullptr;
    const std::string* text = nullptr;
    const Data* items = nullptr;
    const std::string* const* keys = nullptr;
};

// The pieces of one baked file; its Data live as long as it does. All numbers in it are 32 bits:
//     magic, number of texts, of nodes, of items
//     each text:  length, bytes
//     each node:  kind, file (a text), line, then a text, or a count and its items (key text, earlier node)
// Equal pieces are stored once. The last node is the root.
class DataFile {
public:
    static constexpr uint32_t magic = 0x314c5256;

    explicit DataFile(std::string_view bytes);  // throws std::runtime_error when they are damaged
    DataFile(const DataFile&) = delete;
    DataFile& operator=(const DataFile&) = delete;
    Data root() const { return Data(&nodes.back()); }

private:
    std::vector<std::string> texts;
    std::vector<Data::Node> nodes;
    std::vector<Data> items;
    std::vector<const std::string*> keys;
};

bool parseNumber(std::string_view text, double& number);

}  // namespace engine
