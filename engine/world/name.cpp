#include "engine/world/name.h"

#include <memory>
#include <unordered_map>

namespace engine {

Name& Name::of(std::string_view text) {
    static auto& names = *new std::unordered_map<std::string_view, std::unique_ptr<Name>>;
    if (const auto known = names.find(text); known != names.end()) return *known->second;
    auto name = std::make_unique<Name>();
    name->text = text;
    name->word = Word(name->text);
    const std::string_view key = name->text;
    return *names.emplace(key, std::move(name)).first->second;
}

}  // namespace engine
