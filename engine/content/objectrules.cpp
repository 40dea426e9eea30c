#include "engine/animation/animator.h"
#include "engine/content/content.h"
#include "engine/content/datafile.h"
#include "engine/content/forms.h"
#include "engine/content/rules.h"

#include <set>

namespace engine {
namespace {

const Forms objectForms{{"name", {Form::text}},
                        {"abstract", {Form::flag}},
                        {"at", {Form::point}},
                        {"scale", {Form::scale}},
                        {"rotation", {Form::number}},
                        {"active", {Form::flag}},
                        {"state", {Form::number}},
                        {"art", {Form::own}},
                        {"color", {Form::color}},
                        {"visible", {Form::flag}},
                        {"lit", {Form::flag}},
                        {"piece", {Form::flag}},
                        {"sort", {Form::sorting}},
                        {"opacity", {Form::number}},
                        {"order", {Form::number}},
                        {"label", {Form::own}},
                        {"layer", {Form::layer}},
                        {"collider", {Form::own}},
                        {"body", {Form::own}},
                        {"sound", {Form::own}},
                        {"parts", {Form::own}},
                        {"states", {Form::own}},
                        {"awaits", {Form::own}},
                        {"by", {Form::text}},
                        {"mask", {Form::words, "box round outline"}}};
const Forms labelForms{{"text", {Form::text}},
                       {"size", {Form::number}},
                       {"font", {Form::words, "text heavy title"}},
                       {"color", {Form::color}},
                       {"outline", {Form::number}},
                       {"outlinecolor", {Form::color}},
                       {"align", {Form::words, "left right centre center"}},
                       {"valign", {Form::words, "top bottom centre center middle"}},
                       {"box", {Form::point}},
                       {"visible", {Form::flag}}};
const Form colliderShape{Form::words, "outline box"};
const Forms colliderForms{{"box", {Form::point}},   {"offset", {Form::point}}, {"polygon", {Form::own}},
                          {"shape", colliderShape}, {"enabled", {Form::flag}}, {"trigger", {Form::flag}},
                          {"floor", {Form::flag}}};
const Forms bodyForms{{"gravity", {Form::number}},
                      {"bounce", {Form::number}},
                      {"tumbles", {Form::flag}},
                      {"fixed", {Form::flag}},
                      {"simulated", {Form::flag}}};
const Forms soundForms{{"clip", {Form::sound}}, {"loop", {Form::flag}}, {"volume", {Form::number}}};
const Forms stateForms{
    {"loop", {Form::flag}},     {"staggered", {Form::flag}}, {"blend", {Form::number}},
    {"length", {Form::number}}, {"tracks", {Form::own}},     {"events", {Form::own}},
    {"next", {Form::number}},   {"enter", {Form::own}},      {"then", {Form::words, "destroy hide"}}};
const Forms trackForms{{"x", {Form::number}},       {"y", {Form::number}},      {"rotation", {Form::number}},
                       {"scale", {Form::number}},   {"scalex", {Form::number}}, {"scaley", {Form::number}},
                       {"opacity", {Form::number}}, {"sweep", {Form::number}},  {"art", {Form::own}},
                       {"color", {Form::color}},    {"visible", {Form::flag}},  {"active", {Form::flag}},
                       {"shiftx", {Form::number}},  {"shifty", {Form::number}}, {"tilt", {Form::number}},
                       {"lean", {Form::number}},    {"flash", {Form::number}}};
constexpr int mostNamed = 4;
const Form easeForm{Form::words, "smooth linear in out back step"};

bool isNumber(std::string_view text) {
    double number = 0;
    return parseNumber(text, number);
}

// An object within its template or scene.
struct Member {
    Member(std::string ownKey, Data data, const Member* parent) : key(std::move(ownKey)), data(data), parent(parent) {
        for (const auto& [partKey, part] : data["parts"].entries())
            parts.push_back(std::make_unique<Member>(partKey, part, this));
    }

    const Member& root() const { return parent ? parent->root() : *this; }

    const Member* nearest(std::string_view wanted) const {
        std::vector<const Member*> queue{this};
        for (size_t i = 0; i < queue.size(); ++i) {
            for (const auto& part : queue[i]->parts) {
                if (part->key == wanted) return part.get();
                queue.push_back(part.get());
            }
        }
        return nullptr;
    }

    // Fields look in the whole tree for what is not below the object; tracks do not.
    const Member* at(std::string_view path, bool anywhere) const {
        const size_t slash = path.find('/');
        const std::string_view first = path.substr(0, slash);
        const Member* found = first == "." ? this : first == ".." ? parent : nearest(first);
        if (!found && anywhere) found = root().nearest(first);
        return found && slash != std::string_view::npos ? found->at(path.substr(slash + 1), anywhere) : found;
    }

    std::string key;
    Data data;
    const Member* parent;
    std::vector<std::unique_ptr<Member>> parts;
};

class ObjectRules {
public:
    explicit ObjectRules(Check& check) : check(check) {}

    void object(const Member& member) {
        const Data data = member.data;
        for (const auto& [key, value] : data.entries()) {
            if (const auto form = objectForms.find(key); form != objectForms.end())
                form->second.check(check, key, value);
            else if (const ComponentType* type = ComponentType::named(key)) component(member, *type, value);
            else check.complain(value, "unknown key or component '" + key + "'");
        }
        checkMap(check, "label", data["label"], labelForms);
        checkMap(check, "body", data["body"], bodyForms);
        checkMap(check, "sound", data["sound"], soundForms);
        collider(member);
        for (const auto& [key, body] : data["states"].entries()) state(member, key, body);
        awaits(member);
        for (const auto& part : member.parts) object(*part);
    }

    void finish() {
        for (const auto& [complaint, objects] : lacking) {
            std::string named = objects[0];
            for (int i = 1; i < std::min(objects.size(), mostNamed); ++i) named += ", " + objects[i];
            if (objects.size() > mostNamed) named += " and " + std::to_string(objects.size() - mostNamed) + " more";
            check.complaints.push_back(complaint + " (in " + named + ")");
        }
        for (const auto& [track, complaint] : idleTracks)
            if (!workingTracks.contains(track)) check.complaints.push_back(complaint);
    }

private:
    // An abstract template leaves parts, receivers and awaited events to those that are like it.
    static bool mustBeWhole(const Member& member) { return !member.root().data["abstract"].flag(); }

    // Many objects may have inherited the line that asks for it: they share one complaint.
    void lacks(const Member& member, Data asking, const std::string& what) {
        if (!mustBeWhole(member)) return;
        const std::string& root = member.root().key;
        lacking[asking.where() + ": " + what].add("'" + (member.parent ? root + "/" : "") + member.key + "'");
    }

    void collider(const Member& member) {
        const Data data = member.data["collider"];
        if (data.isValue()) colliderShape.check(check, "collider", data);
        else checkMap(check, "collider", data, colliderForms);
        if (const Data polygon = data["polygon"]) {
            if (!polygon.isList() || polygon.size() < 3) check.complain(polygon, "a polygon needs three points");
            for (const Data point : polygon) Form{Form::point}.check(check, "polygon", point);
        } else if ((data.isValue() || data["shape"]) && !data["box"] && !member.data["art"]) {
            lacks(member, data,
                  "the collider has no picture to take its shape from; a mere base says `abstract: true`");
        }
    }

    void component(const Member& member, const ComponentType& type, Data values) {
        if (!values.isMap())
            return check.complain(values, "the component '" + type.name + "' takes a map; {} for no values");
        const std::vector<FieldSlot>& slots = type.fields();
        for (const auto& [key, value] : values.entries()) {
            const auto slot = std::ranges::find_if(slots, [&name = key](const FieldSlot& s) { return name == s.name; });
            if (slot == slots.end()) check.complain(value, "unknown field '" + key + "' of " + type.name);
            else field(member, *slot, value, slot->kind->depth);
        }
        const bool isMader = (member.data["name"] ? member.data["name"].text() : member.key) == "MADER";
        const Member& searched = isMader && member.parent ? *member.parent : member;
        for (const FieldSlot& slot : slots)
            if (slot.kind->shape == FieldKind::neededPart && !values[slot.name] && !searched.nearest(slot.name))
                lacks(member, values, type.name + " needs the part '" + slot.name + "'");
    }

    void field(const Member& member, const FieldSlot& slot, Data value, int depth) {
        const std::string name = slot.name;
        if (depth > 0 && value.isList()) {
            for (const Data item : value) field(member, slot, item, depth - 1);
            return;
        }
        if (depth > 0 && slot.kind->shape != FieldKind::parts)
            return check.complain(value, "'" + name + "' must be a list");
        switch (slot.kind->shape) {
            case FieldKind::number: return Form{Form::number}.check(check, name, value);
            case FieldKind::flag: return Form{Form::flag}.check(check, name, value);
            case FieldKind::text: return Form{Form::text}.check(check, name, value);
            case FieldKind::point: return Form{Form::point}.check(check, name, value);
            case FieldKind::color: return Form{Form::color}.check(check, name, value);
            case FieldKind::other: return check.complain(value, "data cannot fill the field '" + name + "'");
            case FieldKind::copy:
                if (value.size() > 0 || !value.text().empty()) check.needTemplate(value);  // an empty place in a list
                return;
            case FieldKind::part:
            case FieldKind::neededPart:
            case FieldKind::parts:
                if (!member.at(value.text(), true))
                    lacks(member, value, "unknown part '" + value.text() + "' for '" + name + "'");
        }
    }

    void state(const Member& member, const std::string& key, Data body) {
        const size_t comma = key.find(',');
        if (!isNumber(key.substr(0, comma)) || (comma != key.npos && !isNumber(key.substr(comma + 1))))
            check.complain(body, "a state's key is a number, not '" + key + "'");
        else if (comma != std::string::npos && !member.data["by"])
            lacks(member, body, "the state '" + key + "' needs `by`");
        checkMap(check, "a state", body, stateForms);
        for (const auto& [name, keys] : body["tracks"].entries()) track(member, name, keys);
        events(member, body["events"]);
        for (const std::string& behaviour : body["enter"].words())
            if (!EnterBehaviour::named(behaviour))
                check.complain(body["enter"], "unknown enter behaviour '" + behaviour + "'");

        // State 0 is every object's rest, with or without a clip.
        const Data next = body["next"];
        if (next.whole() == 0) return;
        const auto isNext = [&next](const auto& entry) { return std::atoi(entry.first.c_str()) == next.whole(); };
        if (std::ranges::none_of(member.data["states"].entries(), isNext))
            lacks(member, next, "unknown state " + next.text() + " in `next`");
    }

    void track(const Member& member, const std::string& name, Data keys) {
        const size_t dot = name.rfind('.');
        const std::string path = dot == std::string::npos ? "." : name.substr(0, dot), property = name.substr(dot + 1);
        const auto form = trackForms.find(property);
        if (form == trackForms.end()) return check.complain(keys, "a track cannot move '" + property + "'");
        for (const auto& [time, value] : keys.entries()) {
            if (time == "ease") easeForm.check(check, time, value);
            else if (!isNumber(time)) check.complain(value, "a track's key is a time, not '" + time + "'");
            else form->second.check(check, name, value);
        }

        // Clips are shared by objects that differ, so a track is wrong only when it moves nothing anywhere.
        const Member* part = member.at(path, false);
        const bool paints = property == "art" || property == "color" || property == "visible";
        const bool works = part && (!paints || part->data["art"] || (part->data["label"] && property != "art"));
        const std::string place = keys.where() + ": ";
        if (works) workingTracks.insert(place + name);
        else if (mustBeWhole(member))
            idleTracks[place + name] =
                place + (part ? "the track '" + name + "' needs a picture (`art` or `size`) on its part"
                              : "unknown part '" + path + "' in the track '" + name + "'");
    }

    void events(const Member& member, Data moments) {
        if (moments && !moments.isMap())
            return check.complain(moments, "'events' must be a map from time to operation");
        for (const auto& [time, moment] : moments.entries()) {
            if (!isNumber(time)) check.complain(moment, "an event's key is a time, not '" + time + "'");
            for (const Data call : oneOrMany(moment)) {
                const List<std::string> words = call.words();
                if (words.empty() || words.size() > 2 || (words.size() == 2 && !isNumber(words[1])))
                    check.complain(call, "an event is an operation with at most one number, not '" + call.text() + "'");
                else if (!receives(member.data, words[0]))
                    lacks(member, call, "the event '" + words[0] + "' has no receiver");
            }
        }
    }

    static bool receives(Data object, const std::string& operation) {
        for (int i = 0; i < object.size(); ++i) {
            const ComponentType* type = ComponentType::named(object.keyAt(i));
            if (type && type->operations.contains(operation)) return true;
        }
        return false;
    }

    void awaits(const Member& member) {
        const Data all = member.data["awaits"];
        if (all && !all.isMap()) return check.complain(all, "'awaits' must be a map from state to events");
        for (const auto& [key, awaited] : all.entries()) {
            const Data body = member.data["states"][key];
            for (const Data event : oneOrMany(awaited))
                if (!Check::raises(member.data, std::atoi(key.c_str()), event.text()))
                    lacks(member, body ? body : awaited,
                          "state " + key + " never raises the awaited '" + event.text() + "'");
        }
    }

    Check& check;
    std::map<std::string, List<std::string>> lacking;
    std::set<std::string> workingTracks;
    std::map<std::string, std::string> idleTracks;
};

void checkLayerTable(Check& check) {
    for (const Data row : Content::table("layers")["meets"]) {
        if (row.size() != 2) check.complain(row, "a row is two lists of layers");
        for (const Data side : row)
            for (const Data layer : side) Form{Form::layer}.check(check, "meets", layer);
    }
}

}  // namespace

void checkObjects(Check& check) {
    ObjectRules rules(check);
    for (const auto& [key, data] : Content::templates().entries()) rules.object(Member(key, data, nullptr));
    for (const auto& [name, data] : Content::scenes().entries()) rules.object(Member(name, data, nullptr));
    rules.finish();
    checkLayerTable(check);
    for (const Template::Mention& mention : Template::constants())
        if (!Template::named(mention.key))
            check.complaints.push_back(mention.place + ": unknown template '" + mention.key + "'");
}

}  // namespace engine
