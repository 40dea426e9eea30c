#pragma once

#include "engine/engine.h"

namespace battle {

// The words of a table's cell, in which a dash stands for none.
inline List<std::string> wordsOf(Data cell) { return cell.text() == "-" ? List<std::string>{} : cell.words(); }
inline List<int> wholesOf(Data cell) { return cell.text() == "-" ? List<int>{} : cell.wholes(); }

}  // namespace battle
