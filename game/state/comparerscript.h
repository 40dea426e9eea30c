#pragma once

namespace state {

// Orders rows by their first entry, largest first: std::ranges::stable_sort(rows, comparerscript{}).
struct comparerscript {
    static int Compare(const auto& a, const auto& b) { return a[0] > b[0] ? -1 : a[0] < b[0] ? 1 : 0; }
    bool operator()(const auto& a, const auto& b) const { return Compare(a, b) < 0; }
};

}  // namespace state
