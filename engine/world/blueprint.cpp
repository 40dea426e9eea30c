/*
 * Turns content data into live objects in two stages. The first reads a data tree into a tree of
 * Blueprints, numbers them parents first, and only then resolves the names by which components
 * refer to other parts into those numbers. The second builds objects in the same order into a
 * vector, so that a part's number is also its place there, and bringToLife() uses this to connect
 * fields before any object awakens. Whoever changes the order of the walk in read() must change it
 * in build() too.
 */
#include "engine/world/blueprint.h"

#include "engine/animation/animator.h"
#include "engine/application/log.h"
#include "engine/sound/soundsource.h"
#include "engine/world/world.h"

#include <map>

namespace engine {
namespace {

Sprite readSprite(Data data) {
    Sprite sprite;
    sprite.picture = Picture::numbered(data["art"].whole(-1));
    if (sprite.picture) sprite.size = sprite.picture->size;
    sprite.color = data["color"].color();
    sprite.visible = data["visible"].flag(true);
    sprite.lit = data["lit"].flag();
    sprite.piece = data["piece"].flag();
    const std::string& mask = data["mask"].text();
    // Any other word leaves the mask that a new Sprite starts with.
    if (mask == "box") sprite.mask = Sprite::Mask::box;
    else if (mask == "round") sprite.mask = Sprite::Mask::round;
    else if (mask == "outline") sprite.mask = Sprite::Mask::outline;
    return sprite;
}

// Serves both axes, so "left" and "top" mean the same; any word not listed here gives the centre.
Label::Align readAlign(const std::string& side) {
    if (side == "left" || side == "top") return Label::Align::start;
    return side == "right" || side == "bottom" ? Label::Align::end : Label::Align::centre;
}

Label readLabel(Data data) {
    Label label;
    label.setText(data["text"].text());
    label.visible = data["visible"].flag(true);
    label.color = data["color"].color();
    label.size = data["size"].whole(label.size);
    const std::string& font = data["font"].text();
    label.font = font == "title" ? Label::Font::title : font == "heavy" ? Label::Font::heavy : Label::Font::text;
    label.align = readAlign(data["align"].text());
    label.valign = readAlign(data["valign"].text());
    label.box = data["box"].point().xy();
    label.outline = data["outline"].number();
    label.outlineColor = data["outlinecolor"].color(label.outlineColor);
    return label;
}

// The first source that fits wins: a polygon, a box given as a list, the picture's outline if
// asked for, then the sprite's box. An outline of fewer than three points encloses nothing, so it
// falls through to the box. Without any of them the shape keeps its starting size.
Collider::Shape readCollider(Data data, const std::optional<Sprite>& sprite) {
    Collider::Shape shape;
    const bool outlined = data.text() == "outline" || data["shape"].text() == "outline";
    if (data["polygon"]) {
        for (const Data point : data["polygon"]) shape.points.push_back(point.point().xy());
    } else if (data["box"].isList()) {
        shape.size = data["box"].point().xy();
    } else if (outlined && sprite && sprite->picture && sprite->picture->outline.size() >= 3) {
        shape.points = sprite->picture->outline;
    } else if (sprite) {
        const Box box = sprite->box();
        shape.size = {box.width(), box.height()};
        shape.offset = box.centre();
    }
    // Added, not assigned: the sprite's box may already have moved the shape to its own centre,
    // and the written offset counts from there.
    shape.offset = shape.offset + data["offset"].point().xy();
    shape.enabled = data["enabled"].flag(true);
    shape.trigger = data["trigger"].flag(true);
    shape.floor = data["floor"].flag();
    return shape;
}

Body::Settings readBody(Data data) {
    const Body::Settings usual;
    // The values go in by position, so their order matters.
    return {data["gravity"].number(usual.gravity), data["bounce"].number(usual.bounce), data["tumbles"].flag(),
            data["fixed"].flag(), data["simulated"].flag(true)};
}

}  // namespace

// Keeps one blueprint for each pair of key and data node for the rest of the run. The map is never
// destroyed, because objects point back to their blueprint through `source`.
const Blueprint& Blueprint::of(const std::string& key, Data data) {
    static auto& prepared = *new std::map<std::pair<std::string, const Data::Node*>, std::unique_ptr<Blueprint>>;
    std::unique_ptr<Blueprint>& known = prepared[{key, data.identity()}];
    if (known) return *known;
    auto blueprint = std::make_unique<Blueprint>();
    int count = 0;
    blueprint->read(key, data, count);
    blueprint->copyName = &Name::of(blueprint->name->text + "(copy)");
    blueprint->plan();
    // Stored only when complete: if reading or planning throws, the slot stays empty and the next
    // call starts afresh. Moving the pointer leaves the Blueprint itself in place, so the parts'
    // `parent` pointers stay good.
    known = std::move(blueprint);
    return *known;
}

void Blueprint::read(const std::string& ownKey, Data ownData, int& count) {
    key = ownKey;
    data = ownData;
    // Taken before the parts are read, so a parent precedes its parts: the root is 0, its first
    // part 1, a part of that one 2, and the root's second part 3.
    number = count++;
    name = &Name::of(data["name"] ? data["name"].text() : key);
    at = data["at"].point();
    rotation = data["rotation"].number();
    const Data stretch = data["scale"];
    // A list gives x and y apart, a single number stretches both, and no entry means 1.
    scale = stretch.isList() ? stretch.point().xy() : Vec2{stretch.number(1), stretch.number(1)};
    active = data["active"].flag(true);
    state = data["state"].whole();
    opacity = data["opacity"].number(1);
    order = data["order"].whole();
    // A Missing thrown here costs only a warning; a layer not yet set keeps its starting value and
    // reading goes on.
    try {
        if (data["sort"]) sorting = SortingLayer(data["sort"].text());
        if (data["layer"]) layer = Layer::named(data["layer"].text());
    } catch (const Missing& missing) {
        warn(data.where() + ": " + missing.what());
    }
    if (data["art"]) sprite = readSprite(data);
    if (data["label"]) label = readLabel(data["label"]);
    // Has to follow the sprite, from which the collider may take its outline or box.
    if (data["collider"]) collider = readCollider(data["collider"], sprite);
    if (data["body"]) body = readBody(data["body"]);
    sound = data["sound"];
    for (const auto& [partKey, partData] : data["parts"].entries()) {
        Blueprint& part = *parts.emplace_back(std::make_unique<Blueprint>());
        part.parent = this;
        part.read(partKey, partData, count);
    }
}

// What needs the whole tree: tracks and fields name other parts.
void Blueprint::plan() {
    if (data["states"]) states = std::make_unique<StateTable>(*this);
    // The entries also hold words such as "art" or "parts"; a word that names no declared
    // component is passed over.
    for (const auto& [word, values] : data.entries())
        if (const ComponentType* type = ComponentType::named(word)) planComponent(*type, values);
    for (const auto& part : parts) part->plan();
}

// Sorts the data for one component by field. Plain values stay as Data until an object is made,
// and an absent one leaves the constructor's value. Fields for parts become object numbers;
// without a written path, the field's own name is searched for.
void Blueprint::planComponent(const ComponentType& type, Data values) {
    ComponentPlan& component = components.emplace_back(ComponentPlan{&type, {}, {}});
    // A "MADER" looks for field names from its parent, so it finds its siblings too; written paths
    // still start at itself.
    const Blueprint& searched = name->text == "MADER" && parent ? *parent : *this;
    const std::vector<FieldSlot>& slots = type.fields();
    for (int i = 0; i < static_cast<int>(slots.size()); ++i) {
        const FieldKind::Shape shape = slots[i].kind->shape;
        const Data value = values[slots[i].name];
        if (shape != FieldKind::part && shape != FieldKind::neededPart && shape != FieldKind::parts) {
            if (value) component.values.emplace_back(i, value);
            continue;
        }
        std::vector<int> numbers;
        if (value.isList()) {
            for (const Data path : value)
                if (const Blueprint* found = resolve(path.text())) numbers.push_back(found->number);
        } else if (const Blueprint* found = value ? resolve(value.text()) : searched.nearest(slots[i].name)) {
            // A field for several parts takes the direct parts of the object found, not that
            // object. A written list of paths, above, names its members one by one instead.
            if (shape != FieldKind::parts) numbers.push_back(found->number);
            else
                for (const auto& part : found->parts) numbers.push_back(part->number);
        }
        // An entry is never empty, and bringToLife() relies on that when it takes numbers[0].
        if (!numbers.empty()) component.parts.emplace_back(i, std::move(numbers));
    }
}

// Searches level by level, so the shallowest match wins, and the earlier one within a level. It
// compares keys, not names, and never returns the starting object.
const Blueprint* Blueprint::nearest(std::string_view wanted) const {
    std::vector<const Blueprint*> queue{this};
    for (size_t i = 0; i < queue.size(); ++i)
        for (const auto& part : queue[i]->parts) {
            if (part->key == wanted) return part.get();
            queue.push_back(part.get());
        }
    return nullptr;
}

// Looks below this object first, then below the root. In "../door/handle" the parent comes first,
// then "door" is sought from there and "handle" from the door, each with the same fallback to the
// root. Only ".." has no fallback: above the root it gives null.
const Blueprint* Blueprint::resolve(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    const Blueprint* found = first == "." ? this : first == ".." ? parent : nearest(first);
    if (!found && first != "..") {
        const Blueprint* root = this;
        while (root->parent) root = root->parent;
        found = root->nearest(first);
    }
    return found && slash != std::string_view::npos ? found->resolve(path.substr(slash + 1)) : found;
}

Object& Blueprint::build(Object* above, Name& ownName, std::vector<Object*>& made) const {
    Object& object = World::allocate(ownName);
    made.push_back(&object);
    object.source = this;
    object.local = at;
    object.angle = rotation;
    object.stretch = scale;
    object.opacity = opacity;
    object.stateNumber = state;
    object.orderNumber = order;
    object.orderIsOwn = static_cast<bool>(sorting);
    object.ownSorting = sorting;
    object.layer = layer;
    object.activeFlag = active;
    // The parent was built earlier, so its flag already accounts for everything above it.
    object.activeInTree = active && (!above || above->activeInTree);
    object.attach(above);
    // Sprite and label are copies, so changing one object's looks leaves the blueprint and its
    // other objects alone.
    if (sprite) object.ownSprite = std::make_unique<Sprite>(*sprite);
    if (label) object.ownLabel = std::make_unique<Label>(*label);
    if (collider) object.ownCollider = std::make_unique<Collider>(object, *collider);
    if (body) object.ownBody = std::make_unique<Body>(object, *body);
    if (states) object.ownAnimator = std::make_unique<Animator>(object, *states);
    if (sound) {
        object.ownSound = std::make_unique<SoundSource>();
        object.ownSound->clip = sound["clip"].text();
        object.ownSound->loop = sound["loop"].flag();
        object.ownSound->volume = sound["volume"].number(1);
    }
    for (const auto& part : parts) part->build(&object, *part->name, made);
    return object;
}

// Works in two rounds: every object gets its components with filled fields before the first one
// awakens, so awake() may already use other parts of the tree.
void Blueprint::bringToLife(const std::vector<Object*>& made) {
    static std::vector<FieldSlot> slots;
    for (Object* object : made) {
        // The empty place belongs to the scene's root, for which openAsScene() makes no object.
        if (!object) continue;
        for (const ComponentPlan& plan : object->source->components) {
            Component& component = *object->components.emplace_back(plan.type->create(*object, slots));
            for (const auto& [field, value] : plan.values) slots[field].kind->fill(slots[field].address, value);
            for (const auto& [field, numbers] : plan.parts) {
                if (slots[field].kind->shape != FieldKind::parts)
                    *static_cast<Obj*>(slots[field].address) = made[numbers[0]];
                else
                    for (const int number : numbers) static_cast<List<Obj>*>(slots[field].address)->add(made[number]);
            }
            object->keepSlots(component, slots);
        }
        if (object->activeInTree) World::awaitStart(*object);
    }
    for (Object* object : made)
        if (object) object->awaken();
}

// Call it on a blueprint from of(): only a root has a copyName, and only from the root do the part
// numbers match the places in `made`. The same holds for likeness().
Object& Blueprint::copy(Vec3 place, Object* above) const {
    std::vector<Object*> made;
    made.reserve(parts.size() + 1);
    Object& object = build(above, *copyName, made);
    object.setPosition(place);
    // Below a parent that is no longer alive the copy is destroyed at once, yet the caller still
    // gets its reference.
    if (above && !above->alive()) object.destroy();
    bringToLife(made);
    return object;
}

// Skips bringToLife(), so no component is ever created; the animator stays, which is why active
// parts must be queued for their start here.
Object& Blueprint::likeness(Object& above) const {
    std::vector<Object*> made;
    Object& object = build(&above, *copyName, made);
    object.setLocalPosition({});
    for (Object* part : made) {
        part->ownBody.reset();
        part->ownCollider.reset();
        part->ownSound.reset();
        if (part->activeInTree) World::awaitStart(*part);
    }
    return object;
}

void Blueprint::openAsScene() const {
    // The null stands in for the root, number 0, so that the first part still lands at place 1. A
    // field that refers to the root therefore gets null.
    std::vector<Object*> made{nullptr};
    for (const auto& part : parts) part->build(nullptr, *part->name, made);
    bringToLife(made);
}

}  // namespace engine
