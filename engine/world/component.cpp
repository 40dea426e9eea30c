/*
 * Creates components and learns their fields without passing constructors any argument.
 * ComponentType::create() puts the owner and a slot list into the shared `making`, then calls the
 * maker; the Component constructor reads the owner and enters itself, and the field initialisers
 * that follow add their names and addresses. A Room finds its component the same way, which works
 * because the base constructor runs before the members'.
 */
#include "engine/world/component.h"

#include "engine/world/object.h"

namespace engine {
namespace {

// Who is being made: constructors take no arguments, so that a component is no more than its fields.
struct Making {
    Object* owner = nullptr;
    Component* component = nullptr;
    std::vector<FieldSlot>* slots = nullptr;
};
Making making;

// A static inside a function, as declarations run during static initialisation, in no fixed order
// between files.
std::vector<ComponentType*>& declaredTypes() {
    static std::vector<ComponentType*> types;
    return types;
}

}  // namespace

void announceField(const FieldSlot& slot) {
    if (making.slots) making.slots->push_back(slot);
}

// Only the address is noted here; the field starts empty and is filled after construction.
Obj fields::part(const char* name, Obj* field, bool needed) {
    announceField({name, field, needed ? &kindOf<Obj, FieldKind::neededPart> : &kindOf<Obj, FieldKind::part>});
    return {};
}

List<Obj> fields::parts(const char* name, List<Obj>* field) {
    announceField({name, field, &kindOf<List<Obj>, FieldKind::parts>});
    return {};
}

Component::Component() : object(*making.owner) { making.component = this; }

Room::Room() : house(*making.component) {}

bool ComponentType::declare(const char* declaredName, Component* (*maker)(), Entries::Place place) {
    if (!Entries::claim(std::string("the component '") + declaredName + "'", place)) return false;
    name = declaredName;
    make = maker;
    declaredTypes().push_back(this);
    return true;
}

// Claimed per type, so two components may offer the same operation name; within one type the first
// stays.
bool ComponentType::offer(const char* operationName, Operation operation, Entries::Place place) {
    Entries::claim(std::string("the operation '") + operationName + "'", place, this);
    return operations.emplace(operationName, operation).second;
}

const std::vector<ComponentType*>& ComponentType::all() { return declaredTypes(); }

const ComponentType* ComponentType::named(std::string_view wanted) {
    for (const ComponentType* type : all())
        if (type->name == wanted) return type;
    return nullptr;
}

std::unique_ptr<Component> ComponentType::create(Object& owner, std::vector<FieldSlot>& slots) const {
    if (!make) throwMissing("a component whose file does not declare it");
    // Puts the former state back even if the maker throws, and lets one creation run inside
    // another.
    struct Restore {
        Making before = making;
        ~Restore() { making = before; }
    } restore;
    slots.clear();
    making = {&owner, nullptr, &slots};
    std::unique_ptr<Component> component(make());
    component->kind = this;
    return component;
}

// Builds one throwaway component on a dummy owner, once per type, and keeps the list it announced.
const std::vector<FieldSlot>& ComponentType::fields() const {
    if (!surveyed) {
        Object nobody;
        surveyed = std::make_unique<std::vector<FieldSlot>>();
        create(nobody, *surveyed);
    }
    return *surveyed;
}

}  // namespace engine
