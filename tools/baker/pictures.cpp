#include "tools/baker/pictures.h"

namespace baker {
namespace {

constexpr double pixelsPerUnit = 100;
constexpr Pair sizeOfUnknown{64, 64}, bottomCentre{0.5, 0};

}  // namespace

Pictures::Pictures(const Workshop& shop) : shop(shop), atlas(shop) {
    for (const fs::path& file : shop.files("art", {".svg"})) files[shop.nameOf(file, "art")] = file;
}

const Drawing* Pictures::drawing(const std::string& name) {
    if (const auto known = drawings.find(name); known != drawings.end()) return &known->second;
    const auto file = files.find(name);
    if (file == files.end()) return nullptr;
    return &drawings.try_emplace(name, readFile(file->second), shop.placeOf(file->second)).first->second;
}

int Pictures::number(const Wish& wish) {
    Picture picture{"", wish.size.value_or(sizeOfUnknown), wish.pivot.value_or(bottomCentre), -1, {}};
    if (wish.art) {
        picture.name = wish.art->text;
        picture.place = wish.art->place;
        Motif motif{picture.name, drawing(picture.name), {}, picture.size, {}};
        std::string look;
        if (motif.drawing) {
            motif.size = picture.size = wish.size.value_or(motif.drawing->size);
            motif.palette = wish.palette.limitedTo(motif.drawing->colours);
            motif.slice = wish.slice;
            picture.pivot = wish.pivot.value_or(motif.drawing->pivot);
            if (!motif.palette.key().empty()) look = hashOf(wish.palette.key());
        } else {
            complain(picture.place, "unknown picture '" + picture.name + "'");
            look = "boxes";
        }
        picture.motif = atlas.add(motif, fs::path(picture.name).parent_path(), look);
    }
    const std::array<double, 5> key{1.0 * picture.motif, picture.size.x, picture.size.y, picture.pivot.x,
                                    picture.pivot.y};
    const auto [entry, isNew] = numbers.try_emplace(key, static_cast<int>(pictures.size()));
    if (isNew) pictures.push_back(picture);
    return entry->second;
}

Tree Pictures::describe(const Picture& picture) const {
    Node node = mapAt(picture.place);
    node.set("name", textTree(picture.name));
    node.set("size", numbersTree({picture.size.x, picture.size.y}));
    node.set("pivot", numbersTree({picture.pivot.x, picture.pivot.y}));

    Atlas::Spot spot{0, nullptr, {0, 0}, {1, 1}, {{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
    if (picture.motif >= 0 && atlas.spot(picture.motif)) {
        spot = *atlas.spot(picture.motif);
        node.set("page", numberTree(spot.page));
        node.set("rect", spot.rect);
    }
    const auto x = [&](Pair share) { return (share.x - picture.pivot.x) * picture.size.x / pixelsPerUnit; };
    const auto y = [&](Pair share) { return (share.y - picture.pivot.y) * picture.size.y / pixelsPerUnit; };
    node.set("box", numbersTree({x(spot.lowerLeft), y(spot.lowerLeft), x(spot.upperRight), y(spot.upperRight)}));
    Node outline = listAt();
    for (Pair point : spot.hull) outline.add(numbersTree({x(point), y(point)}));
    node.set("outline", finish(std::move(outline)));
    return finish(std::move(node));
}

Tree Pictures::list() const {
    Node list = listAt();
    for (const Picture& picture : pictures) list.add(describe(picture));
    return finish(std::move(list));
}

}  // namespace baker
