#pragma once

#include "engine/animation/statetable.h"
#include "engine/contacts/body.h"
#include "engine/contacts/collider.h"
#include "engine/drawing/label.h"
#include "engine/drawing/sprite.h"

#include <optional>

namespace engine {

// An object of the content, read once into the form from which copies are quickest to make.
struct Blueprint {
    static const Blueprint& of(const std::string& key, Data data);
    Object& copy(Vec3 at, Object* parent) const;
    Object& likeness(Object& parent) const;  // at the parent's origin; it looks and moves alike, but does nothing
    void openAsScene() const;                // its parts become roots
    const Blueprint* nearest(std::string_view key) const;  // below it
    const Blueprint* resolve(std::string_view path) const;

    struct ComponentPlan {
        const ComponentType* type;
        std::vector<std::pair<int, Data>> values;             // by field
        std::vector<std::pair<int, std::vector<int>>> parts;  // by field: numbers of objects in the tree
    };

    Data data;
    std::string key;
    Name* name = nullptr;
    Name* copyName = nullptr;
    const Blueprint* parent = nullptr;
    int number = 0;  // in the order of the tree
    Vec3 at;
    Vec2 scale{1, 1};
    float rotation = 0, opacity = 1;
    int state = 0, order = 0;
    bool active = true;
    SortingLayer sorting;
    Layer layer;
    std::optional<Sprite> sprite;
    std::optional<Label> label;
    std::optional<Collider::Shape> collider;
    std::optional<Body::Settings> body;
    Data sound;
    std::unique_ptr<StateTable> states;
    std::vector<ComponentPlan> components;
    std::vector<std::unique_ptr<Blueprint>> parts;

private:
    void read(const std::string& ownKey, Data ownData, int& count);
    void plan();
    void planComponent(const ComponentType& type, Data values);
    Object& build(Object* parent, Name& ownName, std::vector<Object*>& made) const;
    static void bringToLife(const std::vector<Object*>& made);
};

}  // namespace engine
