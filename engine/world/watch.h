#pragma once

#include "engine/world/entries.h"
#include "engine/world/field.h"

#include <functional>

namespace engine {

// Lets stories read and set a value by name. The FIELDs of the components on "MADER" need nothing;
// a value that outlives scenes says `WATCH(vorlused, handover.vorlused);` in its own file.
class Watch {
public:
    Watch(std::string name, const FieldKind* kind, std::function<void*()> address,
          Entries::Place place = Entries::Place::current());
    template <class T>
    Watch(std::string name, T& value, Entries::Place place = Entries::Place::current())
        : Watch(
              std::move(name), &fields::kindOf<T>, [&value] { return &value; }, place) {}

    static double read(std::string_view field);  // "vorlskilllvl[0][2]"; throws Missing
    static void write(std::string_view field, double value);

private:
    static FieldSlot slotOf(std::string_view field);
};

}  // namespace engine

#define WATCH(name, value) static const engine::Watch watched_##name(#name, value)
