#include "game/battle/setup/templatelist.h"

#include <map>

namespace battle {
namespace {

std::vector<const char*>& namesInCode() {
    static std::vector<const char*> names;
    return names;
}

Data rowOf(std::string_view name) {
    for (const Data row : Content::table("templatelists"))
        if (row["name"].text() == name) return row;
    return {};
}

}  // namespace

TemplateList::TemplateList(const char* name) : name(name) { namesInCode().push_back(name); }

const List<Template>& TemplateList::all() const {
    if (!row) row = &named(name);
    return *row;
}

const List<Template>& TemplateList::named(const std::string& name) {
    static std::map<std::string, List<Template>> lists;
    const auto [entry, isNew] = lists.try_emplace(name);
    if (isNew) entry->second = ofKeys(rowOf(name) ? rowOf(name)["templates"].words() : List<std::string>{name});
    return entry->second;
}

List<Template> TemplateList::ofKeys(const List<std::string>& keys) {
    List<Template> templates;
    for (const std::string& key : keys) templates.add(Template::named(key));
    return templates;
}

void TemplateList::checkKeys(Check& check, Data keys) {
    for (const std::string& key : keys.words())
        if (key != "none" && !Content::templates()[key]) check.complain(keys, "there is no template '" + key + "'");
}

void TemplateList::checkName(Check& check, Data name) {
    if (!rowOf(name.text())) checkKeys(check, name);
}

CONTENT_CHECK(templatelists) {
    const Data table = Content::table("templatelists");
    for (const Data row : table) TemplateList::checkKeys(check, row["templates"]);
    for (const char* name : namesInCode())
        if (!rowOf(name)) check.complain(table, std::string("the code asks for a list '") + name + "'");
}

}  // namespace battle
