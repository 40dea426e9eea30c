/*
 * Flattens objects that build on others into plain ones. An object is a list of layers; its bases
 * are slipped in below the layer that names them, and the keys are then merged from the bottom up.
 * Parts and states are first gathered into Piles, because each of them is again a list of layers
 * to be resolved in the same manner. Results are kept by their list of layers, so an equal list is
 * worked out once.
 */
#include "tools/baker/inheritance.h"

#include "tools/baker/palette.h"

namespace baker {
namespace {

// Times are numbers: "0.3" and "0.30" are one key.
bool sameKey(const std::string& a, const std::string& b) {
    double x = 0, y = 0;
    return a == b || (engine::parseNumber(a, x) && engine::parseNumber(b, y) && x == y);
}

// Maps are joined key by key, other values replace the old one, and null removes it. Laying {b:
// null, c: 3} over {a: 1, b: 2} gives {a: 1, c: 3}. A key that was there keeps its position and
// its spelling, so "0.30" changes the value under "0.3".
void mergeInto(Node& map, const std::string& key, const Tree& over) {
    const auto old = std::ranges::find_if(map.items, [&key](const auto& item) { return sameKey(item.first, key); });
    const bool isNew = old == map.items.end();
    if (over->isNull()) {
        if (!isNew) map.items.erase(old);
        return;
    }
    Tree value = over;
    if (over->isMap()) {
        // A new map is also merged, into an empty one, so that nulls inside it drop out and do not
        // reach the result.
        Node joined = !isNew && old->second->isMap() ? *old->second : mapAt();
        joined.place = over->place;
        for (const auto& [name, item] : over->items) mergeInto(joined, name, item);
        value = finish(std::move(joined));
    }
    if (isNew) map.items.emplace_back(key, value);
    else old->second = value;
}

// Whether a track tells its whole story, so that inherited keys between its own would spoil it.
bool isWholeTrack(const Node& track) {
    // {0: a, 0.5: b} is whole and replaces what was inherited, whereas {0.5: b} or a track with a
    // null in it only changes single keys.
    const auto removes = [](const auto& key) { return key.second->isNull(); };
    return track.items.size() > 1 && sameKey(track.items[0].first, "0") && std::ranges::none_of(track.items, removes);
}

// Has to run before the layer is merged. Otherwise an inherited key at 0.3 would remain between
// new ones at 0 and 0.5.
void dropReplacedTracks(Node& state, const Node& layer) {
    const Tree inherited = state.get("tracks"), written = layer.get("tracks");
    if (!inherited || !written) return;
    Node kept = *inherited;
    for (const auto& [name, track] : written->items)
        if (isWholeTrack(*track)) kept.erase(name);
    state.set("tracks", finish(std::move(kept)));
}

bool isEntry(const Node& node, const std::string& what) {
    if (!node.isMap() && !node.isNull()) complain(node.place, what + " must be a map");
    return node.isMap() || node.isNull();
}

// The layers of each part or state, in the order in which they first appear.
struct Piles {
    Place place;
    std::vector<std::pair<std::string, std::vector<Tree>>> piles;

    void add(const Node& map, const std::string& kind) {
        place = map.place;
        // A null in place of the whole map discards what the layers below have gathered.
        if (map.isNull()) piles.clear();
        if (!isEntry(map, "'" + kind + "s'")) return;
        for (const auto& [key, layer] : map.items) {
            if (!isEntry(*layer, "the " + kind + " '" + key + "'")) continue;
            const auto old =
                std::ranges::find(piles, key, [](const auto& pile) -> const std::string& { return pile.first; });
            if (old == piles.end()) {
                // A null for a name not yet known makes an empty part, but no state. For a known
                // name it removes the pile, and a later layer then starts a new one at the end.
                if (!layer->isNull() || kind == "part") piles.push_back({key, {layer}});
            } else if (layer->isNull()) {
                piles.erase(old);
            } else {
                old->second.push_back(layer);
            }
        }
    }

    template <class Resolve>
    void putInto(Node& object, const std::string& key, Resolve resolve) const {
        if (piles.empty()) return;
        Node map = mapAt(place);
        for (const auto& [name, layers] : piles) map.items.emplace_back(name, resolve(layers));
        object.set(key, finish(std::move(map)));
    }
};

}  // namespace

Inheritance::Inheritance(const Node& allTemplates, const Node& allClips, const Node& palettes) : palettes(palettes) {
    // Templates go in unchecked: object() complains about one that is no map, and combine() skips
    // it as a base.
    templates.members.insert(allTemplates.items.begin(), allTemplates.items.end());
    for (const auto& [name, clip] : allClips.items)
        if (isEntry(*clip, "the clip '" + name + "'")) clips.members[name] = clip;
}

Tree Inheritance::object(const Tree& written) {
    return isEntry(*written, "an object") ? resolve({written}) : finish(mapAt(written->place));
}

Tree Inheritance::scene(const std::vector<Tree>& files, Place place) {
    // The empty layer at the bottom keeps the list from being empty, since resolve() and combine()
    // take the place from its last layer.
    Layers layers{finish(mapAt(place))};
    for (const Tree& file : files) layers.push_back(finish({Kind::map, place, {}, {{"parts", file}}}));
    return resolve(layers);
}

Tree Inheritance::resolve(const Layers& own) {
    // The entry stands empty while combine() runs, and meeting it again in that state means a
    // circle. If the part `door` of the template `house` is like `house`, resolving the door leads
    // back to the same door. The iterator stays valid although deeper calls add entries, as a
    // std::map does not move them.
    const auto [entry, isNew] = resolved.try_emplace(own);
    if (isNew) entry->second = combine(own);
    if (entry->second) return entry->second;
    complain(own.back()->place, "a circle: this part is like something that contains it");
    return finish(mapAt(own.back()->place));
}

Tree Inheritance::combine(const Layers& own) {
    Node object = mapAt(own.back()->place);
    Piles parts, states;
    Palette palette;
    for (const Tree& layer : withBases(own, templates)) {
        // A base passes on everything but its name and whether it is abstract, which belong to the
        // template alone.
        const bool isBase = std::ranges::find(own, layer) == own.end();
        if (!layer->isMap()) continue;
        for (const auto& [key, value] : layer->items) {
            if (key == "like" || (isBase && (key == "name" || key == "abstract"))) continue;
            if (key == "parts") parts.add(*value, "part");
            else if (key == "states") states.add(*value, "state");
            else if (key != "palette") mergeInto(object, key, value);
            else palette = value->isNull() ? Palette() : palette.variedBy(Palette::read(*value, palettes));
        }
    }
    if (!palette.key().empty()) object.set("palette", palette.tree(object.place));
    // Only now are all layers gathered, so each state and part is resolved once from its full
    // pile.
    states.putInto(object, "states", [this](const Layers& layers) { return state(layers); });
    parts.putInto(object, "parts", [this](const Layers& layers) { return resolve(layers); });
    return finish(std::move(object));
}

Tree Inheritance::state(const Layers& own) {
    Tree& known = resolvedStates[own];
    if (known) return known;
    Node body = mapAt(own.back()->place);
    for (const Tree& layer : withBases(own, clips)) {
        dropReplacedTracks(body, *layer);
        for (const auto& [key, value] : layer->items)
            if (key != "clip") mergeInto(body, key, value);
    }
    return known = finish(std::move(body));
}

// Only the last layer that names bases counts, as for any other value; they come to lie just below it.
Inheritance::Layers Inheritance::withBases(const Layers& own, const Family& family) {
    size_t linking = own.size();
    for (size_t i = 0; i < own.size(); ++i)
        if (own[i]->get(family.link)) linking = i;
    // For layers a and b, where only b is like x, the pile becomes a, x, b. The path starts with
    // all own layers, so one that leads back to itself is caught.
    Layers pile, path = own;
    for (size_t i = 0; i < own.size(); ++i) {
        if (i == linking) addBases(*own[i]->get(family.link), family, pile, path);
        pile.push_back(own[i]);
    }
    return pile;
}

void Inheritance::addBases(const Node& names, const Family& family, Layers& pile, Layers& path) {
    for (const auto& [_, name] : names.items) addBases(*name, family, pile, path);
    if (!names.isValue()) return;
    const auto found = family.members.find(names.text);
    if (found == family.members.end()) return complain(names.place, "unknown " + family.kind + " '" + names.text + "'");
    const Tree& base = found->second;
    if (std::ranges::find(path, base) != path.end())
        return complain(names.place, "a circle: '" + names.text + "' is like itself");
    // A base that two bases share counts once, or it would undo what the first of them changed.
    if (std::ranges::find(pile, base) != pile.end()) return;
    // The path holds only the chain being followed, the pile all bases so far, so a shared base is
    // no circle. With `like: [a, b]`, both like c, the order is c, a, b: further bases lie below
    // those that name them.
    path.push_back(base);
    if (const Tree further = base->get(family.link)) addBases(*further, family, pile, path);
    path.pop_back();
    pile.push_back(base);
}

}  // namespace baker
