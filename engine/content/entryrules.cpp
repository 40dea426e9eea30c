#include "engine/content/content.h"
#include "engine/content/rules.h"
#include "engine/world/component.h"

namespace engine {
namespace {

// Stories and buttons know a field or an operation of "MADER" by its name alone.
void checkMader(Check& check, Data mader) {
    std::map<std::string, std::string> fields, operations;
    for (const auto& [name, values] : mader.entries()) {
        const ComponentType* type = ComponentType::named(name);
        if (!type) continue;
        for (const FieldSlot& slot : type->fields()) {
            if (!slot.file) continue;
            const std::string place = Entries::text(slot.file, slot.line);
            if (const auto [first, isNew] = fields.emplace(slot.name, place); !isNew)
                check.complaints.push_back(place + ": the field '" + slot.name +
                                           "' of \"MADER\" stands twice; first at " + first->second);
        }
        for (const auto& [operation, function] : type->operations)
            if (const auto [first, isNew] = operations.emplace(operation, name); !isNew)
                check.complain(values, "the operation '" + operation + "' of \"MADER\" stands twice: in " +
                                           first->second + " and in " + name);
    }
}

}  // namespace

void checkEntries(Check& check) {
    check.complaints.insert(check.complaints.end(), Entries::doubled().begin(), Entries::doubled().end());
    for (const Data scene : Content::scenes()) checkMader(check, scene["parts"]["MADER"]);
}

}  // namespace engine
