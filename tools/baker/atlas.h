#pragma once

#include "tools/baker/raster.h"
#include "tools/baker/workshop.h"

#include <optional>

namespace baker {

// Puts motifs on pages. A group is what comes from one folder of drawings in one look, such as a vorl in one
// skin; only its motifs share pages. A page is made anew only when what is on it has changed.
class Atlas {
public:
    struct Spot {
        int page = 0;
        Tree rect;
        Pair lowerLeft, upperRight;  // these and the hull as in Raster
        std::vector<Pair> hull;
    };

    explicit Atlas(const Workshop& shop) : shop(shop) {}
    // An equal motif gets the same number. The look of what is not recoloured is empty.
    int add(const Motif& motif, const std::string& folder, const std::string& look);
    Tree pack();  // links the pages into the output and lists them
    const std::optional<Spot>& spot(int motif) const { return entries[motif].spot; }  // none: nothing visible

private:
    struct Entry {
        Motif motif;
        std::string hash;
        std::optional<Spot> spot;
    };
    struct Group {
        std::vector<int> members;
        fs::path file;
        Tree layout;
    };

    fs::path pageFile(const std::string& hash) const { return shop.cache / "pages" / (hash + ".zst"); }
    void recall(Group& group) const;
    Tree raster(const Entry& entry) const;
    Tree layOut(const Group& group, const std::vector<Tree>& rasters) const;

    const Workshop& shop;
    std::vector<Entry> entries;
    std::map<std::string, int> numbers;
    std::map<std::pair<std::string, std::string>, Group> groups;
};

}  // namespace baker
