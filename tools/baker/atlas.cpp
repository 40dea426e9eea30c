#include "tools/baker/atlas.h"

#include "engine/drawing/pagefile.h"

#include <zstd.h>

#include <cstring>
#include <numeric>

namespace baker {
namespace {

// Small pictures share a page, so that a card draws a crowd at one go. A large one has a page of its own,
// so that the game holds it only while it needs it.
constexpr int sharedSide = 512, largestShared = sharedSide / 2 - 2 * padding;

int wholeAt(const Node& list, size_t index) { return static_cast<int>(list.items.at(index).second->number()); }

Tree pointsTree(const std::vector<Pair>& points) {
    Node list = listAt();
    for (Pair point : points) list.add(numbersTree({point.x, point.y}));
    return finish(std::move(list));
}

std::vector<Pair> pointsOf(const Node& list) {
    std::vector<Pair> points;
    for (const auto& [_, point] : list.items)
        points.push_back({point->items[0].second->number(), point->items[1].second->number()});
    return points;
}

std::string compressed(const void* bytes, size_t size) {
    constexpr int effort = 3;
    thread_local const std::unique_ptr<ZSTD_CCtx, decltype(&ZSTD_freeCCtx)> packer(ZSTD_createCCtx(), ZSTD_freeCCtx);
    std::string frame(ZSTD_compressBound(size), '\0');
    const size_t used = ZSTD_compressCCtx(packer.get(), frame.data(), frame.size(), bytes, size, effort);
    if (ZSTD_isError(used)) throw std::runtime_error(ZSTD_getErrorName(used));
    frame.resize(used);
    frame.shrink_to_fit();  // a bake holds thousands of them
    return frame;
}

// A raster's place on a page, without its padding.
struct Slot {
    size_t member;
    int x, y, width, height;

    bool shares() const { return std::max(width, height) <= largestShared; }
};

// Rows of rasters, the tallest first.
struct Page {
    struct Shelf {
        int y, height, used;
    };
    std::vector<Shelf> shelves;
    std::vector<Slot> slots;
    int width = 0, height = 0;

    bool take(Slot slot) {
        if (!slots.empty() && !(slot.shares() && slots.front().shares())) return false;
        const int across = slot.width + 2 * padding, down = slot.height + 2 * padding;
        auto shelf =
            std::ranges::find_if(shelves, [&](Shelf s) { return down <= s.height && s.used + across <= sharedSide; });
        if (shelf == shelves.end()) {
            if (!slots.empty() && height + down > sharedSide) return false;
            shelf = shelves.insert(shelf, {height, down, 0});
            height += down;
        }
        slot.x = shelf->used + padding;
        slot.y = shelf->y + padding;
        shelf->used += across;
        width = std::max(width, shelf->used);
        slots.push_back(slot);
        return true;
    }
};

// The padding repeats the edge, so that tiles meet without a seam.
void paste(std::vector<uint32_t>& page, int pageWidth, const Slot& slot, const std::string& packed) {
    std::vector<uint32_t> pixels(static_cast<size_t>(slot.width) * slot.height);
    const size_t size = pixels.size() * 4;
    if (ZSTD_decompress(pixels.data(), size, packed.data(), packed.size()) != size)
        throw std::runtime_error("the cache is damaged; delete it");
    for (int y = -padding; y < slot.height + padding; ++y) {
        const uint32_t* from = &pixels[std::clamp(y, 0, slot.height - 1) * slot.width];
        uint32_t* to = &page[(slot.y + y) * pageWidth + slot.x];
        std::fill_n(to - padding, padding, from[0]);
        std::copy_n(from, slot.width, to);
        std::fill_n(to + slot.width, padding, from[slot.width - 1]);
    }
}

std::string bandsOf(const std::vector<uint32_t>& pixels, int width) {
    const size_t band = static_cast<size_t>(width) * engine::rowsInAPageBand;
    std::string bytes;
    for (size_t first = 0; first < pixels.size(); first += band)
        bytes += compressed(&pixels[first], std::min(band, pixels.size() - first) * 4);
    return bytes;
}

}  // namespace

int Atlas::add(const Motif& motif, const std::string& folder, const std::string& look) {
    const auto [entry, isNew] = numbers.try_emplace(motif.key(), static_cast<int>(entries.size()));
    if (isNew) {
        entries.push_back({motif, hashOf(entry->first), {}});
        groups[{folder, look}].members.push_back(entry->second);
    }
    return entry->second;
}

void Atlas::recall(Group& group) const {
    std::ranges::sort(group.members, {}, [this](int member) -> const std::string& { return entries[member].hash; });
    std::string contents = std::to_string(sharedSide);
    for (int member : group.members) contents += entries[member].hash;
    group.file = shop.cache / "layouts" / hashOf(contents);
    const Tree layout = decode(readFile(group.file));
    if (!layout) return;
    for (const auto& [_, page] : layout->get("pages")->items)
        if (!fs::exists(pageFile(page->get("hash")->text))) return;
    group.layout = layout;
}

Tree Atlas::raster(const Entry& entry) const {
    const fs::path file = shop.cache / "rasters" / (entry.hash + ".zst");
    if (Tree known = decode(readFile(file))) return known;
    const Raster made = Raster::of(entry.motif);
    Node node = mapAt();
    node.set("size", numbersTree({static_cast<double>(made.width), static_cast<double>(made.height)}));
    node.set("corners", pointsTree({made.lowerLeft, made.upperRight}));
    node.set("hull", pointsTree(made.hull));
    node.set("pixels", textTree(compressed(made.pixels.data(), made.pixels.size())));
    if (!made.fault.empty()) node.set("fault", textTree(made.fault));
    const Tree tree = finish(std::move(node));
    writeFile(file, encode(tree));
    return tree;
}

// A layout lists the group's pages, and for each member its raster without the pixels, with page and rect.
Tree Atlas::layOut(const Group& group, const std::vector<Tree>& rasters) const {
    std::vector<Node> spots;
    std::vector<Slot> slots;
    for (int member : group.members) {
        const Tree size = rasters[member]->get("size");
        if (wholeAt(*size, 0) > 0) slots.push_back({spots.size(), 0, 0, wholeAt(*size, 0), wholeAt(*size, 1)});
        spots.emplace_back(*rasters[member]).erase("pixels");
    }
    std::ranges::stable_sort(slots, std::greater(), &Slot::height);
    std::vector<Page> pages;
    for (const Slot& slot : slots)
        if (std::ranges::none_of(pages, [&slot](Page& page) { return page.take(slot); }))
            pages.emplace_back().take(slot);

    Node pageList = listAt(), spotList = listAt();
    for (const Page& page : pages) {
        std::string contents;
        for (const Slot& slot : page.slots) {
            contents += entries[group.members[slot.member]].hash;
            spots[slot.member].set("page", numberTree(static_cast<double>(pageList.items.size())));
            spots[slot.member].set("rect",
                                   numbersTree({1.0 * slot.x, 1.0 * slot.y, 1.0 * slot.width, 1.0 * slot.height}));
        }
        const std::string hash = hashOf(contents);
        Node listed = mapAt();
        listed.set("hash", textTree(hash));
        listed.set("size", numbersTree({1.0 * page.width, 1.0 * page.height}));
        pageList.add(finish(std::move(listed)));
        if (fs::exists(pageFile(hash))) continue;
        std::vector<uint32_t> pixels(static_cast<size_t>(page.width) * page.height);
        for (const Slot& slot : page.slots)
            paste(pixels, page.width, slot, rasters[group.members[slot.member]]->get("pixels")->text);
        writeFile(pageFile(hash), bandsOf(pixels, page.width));
    }
    for (Node& spot : spots) spotList.add(finish(std::move(spot)));
    const Tree layout = finish({Kind::map, {}, {}, {{"pages", finish(pageList)}, {"spots", finish(spotList)}}});
    writeFile(group.file, encode(layout));
    return layout;
}

Tree Atlas::pack() {
    std::vector<Group*> all, stale;
    for (auto& [_, group] : groups) all.push_back(&group);
    shop.inParallel("Recalling", all.size(), [&](size_t i) { recall(*all[i]); });

    std::vector<int> needed;
    for (Group* group : all) {
        if (group->layout) continue;
        stale.push_back(group);
        needed.insert(needed.end(), group->members.begin(), group->members.end());
    }
    std::vector<Tree> rasters(entries.size());
    shop.inParallel("Drawing", needed.size(), [&](size_t i) { rasters[needed[i]] = raster(entries[needed[i]]); });
    shop.inParallel("Packing", stale.size(), [&](size_t i) { stale[i]->layout = layOut(*stale[i], rasters); });

    Node pages = listAt();
    std::vector<fs::path> files;
    for (const auto& [name, group] : groups) {
        for (size_t i = 0; i < group.members.size(); ++i) {
            const Node& spot = *group.layout->get("spots")->items[i].second;
            if (const Tree fault = spot.get("fault")) complain(fault->text);
            if (!spot.get("page")) continue;
            const std::vector<Pair> corners = pointsOf(*spot.get("corners"));
            const int page = static_cast<int>(files.size()) + static_cast<int>(spot.get("page")->number());
            entries[group.members[i]].spot = {page, spot.get("rect"), corners[0], corners[1],
                                              pointsOf(*spot.get("hull"))};
        }
        for (const auto& [_, listed] : group.layout->get("pages")->items) {
            files.push_back(pageFile(listed->get("hash")->text));
            Node page = mapAt();
            page.set("file", textTree("pages" / files.back().filename()));
            page.set("size", listed->get("size"));
            page.set("folder", textTree(name.first));
            page.set("look", textTree(name.second));
            pages.add(finish(std::move(page)));
        }
    }
    mirror(files, shop.out / "pages");
    return finish(std::move(pages));
}

}  // namespace baker
