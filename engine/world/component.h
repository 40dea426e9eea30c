#pragma once

#include "engine/world/entries.h"
#include "engine/world/field.h"
#include "engine/world/routine.h"

#include <map>
#include <memory>

namespace engine {

struct ComponentType;

// A behaviour of an object. Its file says `COMPONENT(name);`, and data may then give it to objects.
class Component {
public:
    Component();
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    Object& object;
    bool on = true;  // off: no update and no draw call; routines and contacts go on

    virtual void awake() {}    // once, inside spawn or the loading of the scene; fields and parts are filled
    virtual void enabled() {}  // after awake if active, and at each activation
    virtual void start() {}    // once, before the object's first logic frame
    virtual void update() { updates = false; }  // each logic frame; do not call the base
    virtual void entered(Object& /*other*/) {}
    virtual void left(Object& /*other*/) {}
    virtual void pointerPressed() {}
    virtual void pointerReleased() {}
    virtual void pointerOver() {}
    virtual void pointerLeft() {}
    virtual void picture() {}  // each drawn picture; looks only, never logic
    virtual void quitting() {}

    // Routines end with the deactivation or destruction of the object.
    Routine every(float seconds, std::function<void()> step) {
        return Routines::start(*this, seconds, true, std::move(step));
    }
    Routine after(float seconds, std::function<void()> step) {
        return Routines::start(*this, seconds, false, std::move(step));
    }

    const ComponentType& type() const { return *kind; }
    bool alive() const;
    const uint32_t& lifeNumber() const;

private:
    friend class Object;
    friend class World;
    friend struct ComponentType;
    friend class Watch;
    const ComponentType* kind = nullptr;
    bool awoken = false, started = false, updates = true;
    std::unique_ptr<std::vector<FieldSlot>> slots;  // kept for "MADER" only
};

// A share of a big component, made by that component's constructor. Its FIELDs and PARTs are the
// component's, and so are its routines. Its constructor only sets start values.
class Room {
public:
    Room();
    virtual ~Room() = default;
    Room(const Room&) = delete;
    Room& operator=(const Room&) = delete;

protected:
    Routine every(float seconds, std::function<void()> step) { return house.every(seconds, std::move(step)); }
    Routine after(float seconds, std::function<void()> step) { return house.after(seconds, std::move(step)); }
    Component& house;
};

// Holds a component's rooms, so that its header need not include theirs.
class Rooms {
public:
    template <class T>
    T& make() {
        return static_cast<T&>(*made.emplace_back(std::make_unique<T>()));
    }

private:
    std::vector<std::unique_ptr<Room>> made;
};

// What an operation is called with: the number of the event or button, and the button.
struct Call {
    int number = 0;
    Object* sender = nullptr;
};

struct ComponentType {
    using Operation = void (*)(Component&, const Call&);
    std::string name;
    Component* (*make)() = nullptr;
    std::map<std::string, Operation, std::less<>> operations;

    static const ComponentType* named(std::string_view name);
    static const std::vector<ComponentType*>& all();
    const std::vector<FieldSlot>& fields() const;  // names and kinds; the addresses mean nothing
    std::unique_ptr<Component> create(Object& owner, std::vector<FieldSlot>& slots) const;

    template <class T>
    static ComponentType& of() {
        static ComponentType type;
        return type;
    }
    bool declare(const char* name, Component* (*make)(), Entries::Place place = Entries::Place::current());
    bool offer(const char* name, Operation operation, Entries::Place place = Entries::Place::current());

private:
    mutable std::unique_ptr<std::vector<FieldSlot>> surveyed;
};

template <class T, class Member>
void callMember(T& self, Member member, const Call& call) {
    if constexpr (std::is_invocable_v<Member, T&>) (self.*member)();
    else (self.*member)(call.number);
}

}  // namespace engine

#define COMPONENT(type)                 \
    static const bool declared_##type = \
        engine::ComponentType::of<type>().declare(#type, []() -> engine::Component* { return new type; })

// An operation that clips and buttons may call by name, in any file:
//     RELAY(parentscript, bossdeadnow) { battle->defeat.bossdeadnow(); }     with `self` and `call`
#define RELAY(type, name)                                                                                            \
    static void relay_##type##_##name(type& self, const engine::Call& call);                                         \
    static const bool offered_##type##_##name = engine::ComponentType::of<type>().offer(                             \
        #name,                                                                                                       \
        [](engine::Component& c, const engine::Call& call) { relay_##type##_##name(static_cast<type&>(c), call); }); \
    static void relay_##type##_##name([[maybe_unused]] type& self, [[maybe_unused]] const engine::Call& call)

// The same for a member function without arguments or with one int: OPERATION(buildingscript, shootnow);
#define OPERATION(type, name)                                          \
    RELAY(type, name) { engine::callMember(self, &type::name, call); } \
    static_assert(true)
