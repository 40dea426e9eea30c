#include "engine/world/template.h"

#include "engine/content/content.h"
#include "engine/world/blueprint.h"
#include "engine/world/entries.h"

#include <unordered_map>

namespace engine {
namespace {

std::vector<Template::Mention>& mentions() {
    static std::vector<Template::Mention> all;
    return all;
}

struct Known {
    Data data;
    const Blueprint* blueprint = nullptr;
};

Known* known(const std::string& key) {
    static std::unordered_map<std::string, Known> templates;
    if (templates.empty())
        for (const auto& [name, data] : Content::templates().entries()) templates[name].data = data;
    const auto found = templates.find(key);
    return found == templates.end() ? nullptr : &found->second;
}

}  // namespace

Template::Template(const char* key, std::source_location place) : name(key) {
    mentions().push_back({name, Entries::text(place)});
}

Template Template::named(std::string_view key) {
    Template found;
    found.name = key;
    const Known* entry = known(found.name);
    if (!entry) return {};
    found.prepared = entry->blueprint;
    return found;
}

const std::vector<Template::Mention>& Template::constants() { return mentions(); }

Data Template::data() const {
    const Known* entry = known(name);
    return entry ? entry->data : Data();
}

Vec2 Template::size() const { return blueprint().sprite ? blueprint().sprite->size : Vec2{}; }

const Blueprint& Template::blueprint() const {
    if (prepared) return *prepared;
    Known* entry = known(name);
    if (!entry) throw Missing("no template is called \"" + name + "\"");
    if (!entry->blueprint) entry->blueprint = &Blueprint::of(name, entry->data);
    prepared = entry->blueprint;
    return *prepared;
}

Object& spawn(const Template& original, Vec3 at) { return original.blueprint().copy(at, nullptr); }

Object& spawn(const Template& original, Vec3 at, Object& parent) { return original.blueprint().copy(at, &parent); }

}  // namespace engine
