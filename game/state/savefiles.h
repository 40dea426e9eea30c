#pragma once

namespace state {

// The save of the desktop store editions: the record in a file, a backup of it, and a copy of the
// first one that was ever found. The copies are read when the file is damaged.
struct SaveFiles {
    static void save();
    static void load();
};

}  // namespace state
