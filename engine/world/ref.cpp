#include "engine/world/ref.h"

#include <execinfo.h>

#include <cstdio>

namespace engine {

Missing::Missing(std::string what) : message(std::move(what)) {
    void* frames[12];
    const int count = backtrace(frames, 12);
    for (int i = 1; i < count; ++i) {
        char address[24];
        std::snprintf(address, sizeof address, "%p ", static_cast<void*>(static_cast<char*>(frames[i]) - 1));
        callers += address;
    }
}

void throwMissing(const char* what) { throw Missing(what); }

void throwPastEnd(long index, long size) {
    throw Missing("entry " + std::to_string(index) + " of a list of " + std::to_string(size));
}

}  // namespace engine
