#include "engine/world/watch.h"

#include "engine/world/object.h"

#include <cstdlib>

namespace engine {
namespace {

struct Watched {
    const FieldKind* kind;
    std::function<void*()> address;
};

std::map<std::string, Watched, std::less<>>& watched() {
    static std::map<std::string, Watched, std::less<>> values;
    return values;
}

std::vector<int> indicesOf(std::string_view field) {
    std::vector<int> indices;
    for (size_t at = field.find('['); at != std::string_view::npos; at = field.find('[', at + 1))
        indices.push_back(std::atoi(std::string(field.substr(at + 1)).c_str()));
    return indices;
}

}  // namespace

Watch::Watch(std::string name, const FieldKind* kind, std::function<void*()> address, Entries::Place place) {
    Entries::claim("the watch '" + name + "'", place);
    watched()[std::move(name)] = {kind, std::move(address)};
}

FieldSlot Watch::slotOf(std::string_view field) {
    const std::string_view name = field.substr(0, field.find('['));
    // `vorlpts[0]` is a saved list and `vorlpts` the battle's points: the indices tell which is meant.
    const auto shared = watched().find(name);
    const bool isShared = shared != watched().end();
    if (!isShared || shared->second.kind->depth > static_cast<int>(indicesOf(field).size()))
        if (const Obj holder = Object::find("MADER"))
            for (const auto& component : holder->allComponents())
                if (component->slots)
                    for (const FieldSlot& slot : *component->slots)
                        if (slot.name == name) return slot;
    if (isShared) return {nullptr, shared->second.address(), shared->second.kind};
    throw Missing("no field is called " + std::string(name));
}

double Watch::read(std::string_view field) {
    const FieldSlot slot = slotOf(field);
    return slot.kind->read(slot.address, indicesOf(field));
}

void Watch::write(std::string_view field, double value) {
    const FieldSlot slot = slotOf(field);
    slot.kind->write(slot.address, indicesOf(field), value);
}

}  // namespace engine
