#include "engine/contacts/contacts.h"

#include "engine/contacts/body.h"
#include "engine/contacts/collider.h"
#include "engine/content/content.h"
#include "engine/world/standstill.h"
#include "engine/world/world.h"

#include <array>
#include <tuple>

namespace engine {
namespace {

struct Rules {
    std::vector<std::pair<int, int>> pairs;
    std::array<uint64_t, Layer::count> meets{};
};

const Rules& rules() {
    static const Rules table = [] {
        Rules read;
        for (const Data row : Content::table("layers")["meets"])
            for (const Data first : row[0])
                for (const Data second : row[1]) {
                    const int a = Layer::named(first.text()).number, b = Layer::named(second.text()).number;
                    if (read.meets[a] >> b & 1) continue;
                    read.pairs.emplace_back(a, b);
                    read.meets[a] |= uint64_t{1} << b;
                    read.meets[b] |= uint64_t{1} << a;
                }
        return read;
    }();
    return table;
}

std::vector<Collider*>& activeColliders = *new std::vector<Collider*>;
std::vector<Body*>& activeBodies = *new std::vector<Body*>;

// Most of a battle is put away, so only what is active is listed. Each knows its slot, and leaves without a search.
template <class T>
void addTo(std::vector<T*>& all, T& one, int T::*slot) {
    one.*slot = static_cast<int>(all.size());
    all.push_back(&one);
}

template <class T>
void takeFrom(std::vector<T*>& all, T& one, int T::*slot) {
    if (one.*slot < 0) return;
    all.back()->*slot = one.*slot;
    all[one.*slot] = all.back();
    all.pop_back();
    one.*slot = -1;
}

bool known(Layer layer) { return layer.number >= 0 && layer.number < Layer::count; }

bool canHit(const Collider& collider) {
    if (!collider.enabled() || !collider.trigger() || !collider.object.alive()) return false;
    for (const Object* object = &collider.object; object; object = object->parent())
        if (object->hasBody()) return object->body().simulated();
    return true;
}

struct Entry {
    Box box;
    Collider* collider;
};

// The colliders of one layer, sorted into cells by their centres. The few that are much larger than
// the rest are kept apart, so that they do not widen every search.
class Grid {
public:
    std::vector<Entry> entries;

    void clear() {
        entries.clear();
        built = false;
    }

    template <class Found>
    void around(const Box& box, const Found& found) {
        if (!built) build();
        const int left = column(box.left - reach), right = column(box.right + reach);
        for (int y = row(box.bottom - reach), top = row(box.top + reach); y <= top; ++y)
            for (int i = starts[y * side + left], end = starts[y * side + right + 1]; i < end; ++i)
                if (sorted[i].box.overlaps(box)) found(sorted[i]);
        for (size_t i = starts[side * side]; i < sorted.size(); ++i)
            if (sorted[i].box.overlaps(box)) found(sorted[i]);
    }

private:
    static float radius(const Box& box) { return std::max(box.width(), box.height()) / 2; }
    int clamped(float cell) const { return cell > 0 ? static_cast<int>(std::min(cell, side - 1.f)) : 0; }
    int column(float x) const { return clamped((x - origin.x) * cellsPerUnit.x); }
    int row(float y) const { return clamped((y - origin.y) * cellsPerUnit.y); }

    void build() {
        built = true;
        Box all = entries.front().box;
        float radii = 0;
        for (const Entry& entry : entries) {
            all = {std::min(all.left, entry.box.left), std::min(all.bottom, entry.box.bottom),
                   std::max(all.right, entry.box.right), std::max(all.top, entry.box.top)};
            radii += radius(entry.box);
        }
        reach = 2 * radii / entries.size();
        side = std::clamp(static_cast<int>(std::sqrt(entries.size() / 2.f)), 1, 64);
        origin = {all.left, all.bottom};
        cellsPerUnit = {side / (all.width() + 0.01f), side / (all.height() + 0.01f)};

        starts.assign(side * side + 2, 0);
        cells.clear();
        for (const Entry& entry : entries) {
            const Vec2 centre = entry.box.centre();
            cells.push_back(radius(entry.box) > reach ? side * side : row(centre.y) * side + column(centre.x));
            ++starts[cells.back()];
        }
        for (size_t i = 1; i < starts.size(); ++i) starts[i] += starts[i - 1];
        sorted.resize(entries.size());
        for (size_t i = 0; i < entries.size(); ++i) sorted[--starts[cells[i]]] = entries[i];
    }

    std::vector<Entry> sorted;
    std::vector<int> starts, cells;
    Vec2 origin, cellsPerUnit;
    float reach = 0;
    int side = 1;
    bool built = false;
};

}  // namespace

struct Contacts::Pair {
    int rule;
    uint64_t firstBirth, secondBirth;
    Collider *first, *second;
    uint32_t firstSpell, secondSpell;
    bool told = false;

    bool operator<(const Pair& o) const {
        return std::tie(rule, firstBirth, secondBirth) < std::tie(o.rule, o.firstBirth, o.secondBirth);
    }
    bool unbroken() const { return first->spell == firstSpell && second->spell == secondSpell; }
    bool held() const { return Standstill::holds(first->object) && Standstill::holds(second->object); }

    void tellEntered() const {
        Object &a = first->object, &b = second->object;
        World::tell(a, [&](Component& component) { component.entered(b); });
        World::tell(b, [&](Component& component) { component.entered(a); });
    }
    void tellLeft() const {
        Object &a = first->object, &b = second->object;
        if (a.alive()) World::tell(a, [&](Component& component) { component.left(b); });
        if (b.alive()) World::tell(b, [&](Component& component) { component.left(a); });
    }
};

struct Contacts::Search {
    std::array<Grid, Layer::count> layers;
    std::vector<Pair> found;

    void run() {
        const Rules& table = rules();
        for (Grid& layer : layers) layer.clear();
        for (Collider* collider : activeColliders) {
            const Layer layer = collider->object.layer;
            if (known(layer) && table.meets[layer.number] && canHit(*collider))
                layers[layer.number].entries.push_back({collider->bounds(), collider});
        }
        found.clear();
        for (size_t rule = 0; rule < table.pairs.size(); ++rule)
            match(static_cast<int>(rule), layers[table.pairs[rule].first], layers[table.pairs[rule].second]);
        std::sort(found.begin(), found.end());
    }

    void match(int rule, Grid& firsts, Grid& seconds) {
        const bool swapped = firsts.entries.size() > seconds.entries.size();
        Grid &few = swapped ? seconds : firsts, &many = swapped ? firsts : seconds;
        for (const Entry& one : few.entries)
            many.around(one.box, [&](const Entry& other) {
                Collider &a = *(swapped ? other : one).collider, &b = *(swapped ? one : other).collider;
                if (&few == &many && a.object.birth() >= b.object.birth()) return;
                if ((a.uprightBox() && b.uprightBox()) || a.overlaps(b))
                    found.push_back({rule, a.object.birth(), b.object.birth(), &a, &b, a.spell, b.spell});
            });
    }
};

std::vector<Contacts::Pair>& Contacts::touching() {
    static auto& pairs = *new std::vector<Pair>;
    return pairs;
}

void Contacts::step() {
    static auto& search = *new Search;
    moveBodies();
    search.run();

    std::vector<Pair>& before = touching();
    auto now = search.found.begin();
    for (Pair& old : before) {
        while (now != search.found.end() && *now < old) ++now;
        old.told = now != search.found.end() && !(old < *now) && old.unbroken();
        if (old.told) now->told = true;
    }
    for (const Pair& old : before)
        if (!old.told) old.tellLeft();

    before.clear();
    for (Pair& pair : search.found) {
        if (pair.told) {
            before.push_back(pair);
        } else if (pair.unbroken() && pair.first->object.alive() && pair.second->object.alive() && !pair.held()) {
            before.push_back(pair);
            pair.tellEntered();
        }
    }
}

void Contacts::partFromDestroyed() {
    std::vector<Pair> parted;
    std::erase_if(touching(), [&](const Pair& pair) {
        const bool gone = !pair.first->object.alive() || !pair.second->object.alive();
        if (gone) parted.push_back(pair);
        return gone;
    });
    for (const Pair& pair : parted) pair.tellLeft();
}

void Contacts::moveBodies() {
    if (activeBodies.empty()) return;
    static std::vector<const Collider*> found;
    static std::vector<std::pair<Box, Layer>> floors;
    found.clear();
    floors.clear();
    for (const Collider* collider : activeColliders)
        if (collider->floor() && collider->enabled()) found.push_back(collider);
    std::sort(found.begin(), found.end(), [](auto* a, auto* b) { return a->object.birth() < b->object.birth(); });
    for (const Collider* floor : found) floors.emplace_back(floor->bounds(), floor->object.layer);
    for (Body* body : activeBodies)
        if (body->simulates && !body->fixed && !Standstill::holds(body->object)) body->fall(floors);
}

bool Contacts::meet(Layer a, Layer b) { return known(a) && known(b) && (rules().meets[a.number] >> b.number & 1); }

void Contacts::forget() { touching().clear(); }

const std::vector<Collider*>& Contacts::colliders() { return activeColliders; }

void Contacts::enrol(Collider& collider) { addTo(activeColliders, collider, &Collider::slot); }
void Contacts::drop(Collider& collider) { takeFrom(activeColliders, collider, &Collider::slot); }
void Contacts::enrol(Body& body) { addTo(activeBodies, body, &Body::slot); }
void Contacts::drop(Body& body) { takeFrom(activeBodies, body, &Body::slot); }

}  // namespace engine
