/*
 * Walks an object from the outside in and puts numbers from Pictures where drawings are named.
 * Each object gathers a Wish from its own keys and the palette of the object around it. Frames and
 * art tracks lay their own keys over that Wish, while the parts inside are handed only its
 * palette. Tracks can speak of a part further down, so states are worked on with the object as it
 * was written, its parts still holding their picture keys.
 */
#include "tools/baker/illustrator.h"

#include <deque>

namespace baker {
namespace {

constexpr int mostFrames = 1000;

// Only a slice may be a single number, which then counts for both directions: 8 gives 8, 8. Of two
// numbers, a pivot's may be negative but those of a size or a slice may not. Anything else is
// complained about and gives nothing.
std::optional<Pair> pairOf(const Node& written, const std::string& key) {
    const bool single = key == "slice" && written.isValue();
    Pair pair;
    if (key == "pivot" && written.text == "center") return Pair{0.5, 0.5};
    if (single && engine::parseNumber(written.text, pair.x)) return Pair{pair.x, pair.x};
    if (written.isList() && written.items.size() == 2 && engine::parseNumber(written.items[0].second->text, pair.x) &&
        engine::parseNumber(written.items[1].second->text, pair.y) && (key == "pivot" || (pair.x >= 0 && pair.y >= 0)))
        return pair;
    complain(written.place, "'" + key + "' must be " + (single ? "a number" : "two numbers"));
    return {};
}

Tree oneEntry(const std::string& key, const Tree& value) {
    return finish({Kind::map, value->place, {}, {{key, value}}});
}

// Keys that are no times, such as `ease`, come last.
Tree inOrderOfTime(Node map) {
    // The sort is stable, so keys that compare equal stay in the order in which they were written.
    std::ranges::stable_sort(map.items, {}, [](const auto& item) {
        double time = 1e30;
        engine::parseNumber(item.first, time);
        return time;
    });
    return finish(std::move(map));
}

// The objects from below `object` down to the nearest part of that key; empty when there is none.
std::vector<const Node*> wayTo(const Node& object, std::string_view key) {
    // Searches breadth first, so a part near the object is found before one of the same name
    // deeper down. The empty way at the start stands for the object itself.
    std::deque<std::vector<const Node*>> ways(1);
    for (; !ways.empty(); ways.pop_front()) {
        const Tree parts = (ways.front().empty() ? object : *ways.front().back()).get("parts");
        if (!parts) continue;
        for (const auto& [name, part] : parts->items) {
            ways.push_back(ways.front());
            ways.back().push_back(part.get());
            if (name == key) return ways.back();
        }
    }
    return {};
}

// Frame i becomes the state named i, whose art track shows that frame from time 0. A state already
// written under that number keeps its other keys, and its own art track wins over the frame.
void addFrameStates(Node& states, const std::vector<Tree>& frames) {
    for (size_t i = 0; i < frames.size(); ++i) {
        const Tree written = states.get(std::to_string(i));
        Node state = written ? *written : mapAt(frames[i]->place);
        Node tracks = state.get("tracks") ? *state.get("tracks") : mapAt(state.place);
        if (!tracks.get("art")) tracks.set("art", oneEntry("0", frames[i]));
        state.set("tracks", finish(std::move(tracks)));
        states.set(std::to_string(i), finish(std::move(state)));
    }
}

}  // namespace

// What an object, a frame or a key of a track says about its picture, laid over what it takes from elsewhere.
Wish Illustrator::wishOf(const Node& written, Wish wish) const {
    for (const auto& [key, value] : written.items) {
        if (key == "art" && !value->isValue()) complain(value->place, "'art' must be the name of a drawing");
        else if (key == "art") wish.art = value;
        else if (key == "size") wish.size = pairOf(*value, key);
        else if (key == "pivot") wish.pivot = pairOf(*value, key);
        else if (key == "slice") wish.slice = pairOf(*value, key).value_or(Pair());
        else if (key == "palette") wish.palette = Palette::read(*value, palettes).followedBy(wish.palette);
    }
    return wish;
}

// Follows a path such as "body/arm": first to the nearest body, then to the nearest arm below it.
// Every part passed on the way adds its palette, but art, size, pivot and slice start afresh at
// each, as they do in object(). If no key of the path is found, the given wish comes back
// unchanged.
Wish Illustrator::wishOfPart(const Node& object, const std::string& path, Wish wish) const {
    const Node* reached = &object;
    for (const fs::path& key : fs::path(path)) {
        for (const Node* part : wayTo(*reached, key.native())) {
            wish = wishOf(*part, {nullptr, wish.palette, {}, {}, {}});
            reached = part;
        }
    }
    return wish;
}

Tree Illustrator::picture(const Wish& wish, Place place) { return numberTree(pictures.number(wish), place); }

Tree Illustrator::trackPicture(const Tree& value, Wish part) {
    const Tree entry = value->isMap() ? value : oneEntry("art", value);
    const Tree art = entry->get("art");
    const bool sliced = part.slice.x > 0 || part.slice.y > 0;
    // A key that names its own art does not take over the part's size and pivot, unless the part
    // is sliced. This must come before wishOf, which may set both again from the key itself.
    if (art && !sliced) part.size = part.pivot = std::nullopt;
    return picture(wishOf(*entry, part), value->place);
}

std::vector<Tree> Illustrator::frames(const Node& written, const Wish& own) {
    std::vector<Tree> numbers;
    if (written.isList()) {
        for (const auto& [_, entry] : written.items) {
            Wish wish = own;
            // A null entry is a frame without a drawing, which still takes up its place in the
            // numbering of the states.
            if (entry->isNull()) wish.art = nullptr;
            else wish = wishOf(entry->isMap() ? *entry : *oneEntry("art", entry), own);
            numbers.push_back(picture(wish, entry->place));
        }
        return numbers;
    }
    const Tree art = written.get("art"), count = written.get("count");
    const size_t mark = art ? art->text.find('#') : std::string::npos;
    if (mark == std::string::npos || !count || count->number() < 1 || count->number() > mostFrames) {
        complain(written.place, "'frames' is a list of pictures, or {art: name-#, count: N}");
        return numbers;
    }
    Wish wish = wishOf(written, own);
    for (int i = 0; i < count->number(); ++i) {
        // Each name is made from a fresh copy of the text, so the mark stays where it was found.
        // With art "walk-#" and a count of 3 the names are walk-0, walk-1 and walk-2.
        wish.art = textTree(std::string(art->text).replace(mark, 1, std::to_string(i)), art->place);
        numbers.push_back(picture(wish, art->place));
    }
    return numbers;
}

Tree Illustrator::state(const Tree& written, const Node& object, const Wish& own) {
    // Without art tracks the result depends on neither the object nor its wish, so it can be
    // shared. One with art must be made again for each object.
    if (const auto known = statesWithoutArt.find(written); known != statesWithoutArt.end()) return known->second;
    Node state = *written;
    if (const Tree events = state.get("events"); events && events->isMap()) state.set("events", inOrderOfTime(*events));
    const Tree writtenTracks = state.get("tracks");
    if (!writtenTracks) return finish(std::move(state));
    if (!writtenTracks->isMap()) complain(writtenTracks->place, "'tracks' must be a map");

    Node tracks = writtenTracks->isMap() ? *writtenTracks : mapAt(writtenTracks->place);
    bool hasArt = false;
    for (auto& [name, track] : tracks.items) {
        // A track that is no map of times is a single value from time 0 on. A map that holds `art`
        // is such a value too, since it describes one picture.
        Node keys = track->isMap() && !track->get("art") ? *track : *oneEntry("0", track);
        if (name == "art" || name.ends_with(".art")) {
            hasArt = true;
            // "arm.art" speaks of the part "arm", so the four letters of ".art" are cut off. Plain
            // "art" means the object itself.
            const Wish part = name == "art" ? own : wishOfPart(object, name.substr(0, name.size() - 4), own);
            // `ease` stands among the times but is no picture, so its value stays as written.
            for (auto& [time, value] : keys.items)
                if (time != "ease") value = trackPicture(value, part);
        }
        track = inOrderOfTime(std::move(keys));
    }
    state.set("tracks", finish(std::move(tracks)));
    const Tree made = finish(std::move(state));
    if (!hasArt) statesWithoutArt[written] = made;
    return made;
}

Tree Illustrator::object(const Node& written, const Palette& outer) {
    const Wish own = wishOf(written, {nullptr, outer, {}, {}, {}});
    Node object = written;
    // The picture's number now says all this, and the palette reaches the parts through `own`.
    for (const char* key : {"art", "palette", "size", "pivot", "slice", "frames"}) object.erase(key);

    const Tree book = written.get("frames"), first = written.get("state");
    const std::vector<Tree> shown = book ? frames(*book, own) : std::vector<Tree>();
    if (!own.art && !shown.empty()) {
        // With frames but no art, the object shows the frame that its first state names: `state:
        // 2` takes the third. An index outside the list falls back to the first frame.
        const double index = first ? first->number() : 0;
        object.set("art",
                   shown[index >= 0 && index < static_cast<double>(shown.size()) ? static_cast<size_t>(index) : 0]);
    } else if (own.art || own.size) {
        object.set("art", picture(own, own.art ? own.art->place : written.place));
    }

    Node states = written.get("states") ? *written.get("states") : mapAt(written.place);
    for (auto& [_, body] : states.items) body = state(body, written, own);
    // Must follow the loop above: the frames are picture numbers already, and state() would take
    // them for names of drawings.
    addFrameStates(states, shown);
    if (!states.items.empty()) object.set("states", finish(std::move(states)));

    if (const Tree writtenParts = written.get("parts")) {
        Node parts = *writtenParts;
        for (auto& [_, part] : parts.items) part = this->object(*part, own.palette);
        object.set("parts", finish(std::move(parts)));
    }
    return finish(std::move(object));
}

}  // namespace baker
