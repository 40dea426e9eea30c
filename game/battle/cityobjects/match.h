#pragma once

#include "engine/engine.h"

namespace battle {

// Whom a row of a table means: `name` lists parts of names, `equals` whole names and `tipe` kinds of
// destructibles. Any one of them is enough.
class Match {
public:
    Match() = default;
    explicit Match(Data row);
    bool operator()(Word name, std::string_view tipe = {}) const;

private:
    std::vector<Word> parts;
    std::vector<std::string_view> names, tipes;
};

// Reads a list of rows into structs that are made from one row each.
template <class Row>
std::vector<Row> rowsOf(Data list) {
    return std::vector<Row>(list.begin(), list.end());
}

}  // namespace battle
