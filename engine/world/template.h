#pragma once

#include "engine/content/data.h"

#include <source_location>

namespace engine {

struct Blueprint;

// An object tree of content/templates that can be copied. Code names one by a constant at file
// level, `static const Template fxfire{"fxfire"};`, so that the checker knows of it.
class Template {
public:
    Template() = default;
    explicit Template(const char* key, std::source_location place = std::source_location::current());
    static Template named(std::string_view key);  // for keys that come from tables; empty when unknown

    explicit operator bool() const { return !name.empty(); }
    const std::string& key() const { return name; }
    bool operator==(const Template& other) const { return name == other.name; }
    Data data() const;
    Vec2 size() const;  // of its own picture, in pixels
    const Blueprint& blueprint() const;

    struct Mention {
        std::string key, place;
    };
    static const std::vector<Mention>& constants();

private:
    std::string name;
    mutable const Blueprint* prepared = nullptr;
};

// A copy, its components awake and usable at once. `at` is a world point in both forms; under a
// parent the copy keeps the template's scale and rotation as local ones.
Object& spawn(const Template& original, Vec3 at = {});
Object& spawn(const Template& original, Vec3 at, Object& parent);

}  // namespace engine
