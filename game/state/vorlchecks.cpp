// A vorl that is forgotten somewhere would leave a blank there, show another one, or end the scene.
#include "engine/engine.h"

namespace state {
namespace {

// The states of a picture, or the parts of one that has no more than its own movement.
int picturesIn(const std::string& path) {
    const size_t slash = path.find('/');
    const std::string holder = path.substr(0, slash);
    const Data whole = Content::templates()[holder] ? Content::templates()[holder] : Content::scenes()[holder];
    const Data picture = slash == path.npos ? whole : Check::part(whole, path.substr(slash + 1));
    const int states = picture["states"].size();
    return states > 1 ? states : picture["parts"].size();
}

int placesIn(const std::string& name) {
    for (const Data list : Content::table("templatelists"))
        if (list["name"].text() == name) return list["templates"].words().size();
    for (const Data all : {Content::tables(), Content::texts()})
        if (const Data rows = all[name]) return rows.size();
    return picturesIn(name);
}

bool hasRow(Data table, int vorl) {
    return std::ranges::any_of(table, [vorl](Data row) { return row["vorl"].whole(-1) == vorl; });
}

}  // namespace

CONTENT_CHECK(eachvorl) {
    for (const Data vorl : Content::table("vorls")) {
        const int index = vorl["vorl"].whole();
        const auto need = [&](bool found, const std::string& what) {
            if (!found) check.complain(vorl, "this vorl lacks " + what);
        };
        for (const std::string& name : Content::table("eachvorl")["numbered"].words()) {
            const std::string key = name + numText(index + 1);
            need(Content::templates()[key] || Content::texts()[key], key);
        }
        for (const auto& [name, table] : Content::tables().entries())
            need(!table.isList() || !table[0]["vorl"] || hasRow(table, index), "its rows in tables/" + name);
        for (const auto& [each, places] : Content::table("eachvorl")["places"].entries())
            for (const Data place : places)
                need(placesIn(place.text()) >= std::stoi(each) * (index + 1), "its place in " + place.text());
    }
}

}  // namespace state
