#include "game/battle/effects/effect.h"

#include "game/battle/cityobjects/rubblechildscript.h"
#include "game/battle/cityobjects/rubblescript.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/setup/templatelist.h"
#include "game/battle/shots/bulletscript.h"

#include <optional>
#include <unordered_map>

namespace battle {
namespace {

constexpr int firstDropLayer = 22;  // falls on lane 1; the next two on lanes 2 and 3

// Reads the entries of a row. For the checker it also says what is wrong with them.
class RowReader {
public:
    RowReader(Data row, Check* check) : row(row), check(check) {}

    Data operator[](std::string_view key) {
        known.emplace_back(key);
        return row[key];
    }
    Amount amount(std::string_view key) { return parse((*this)[key]); }
    List<Amount> amounts(std::string_view key, int count) {
        const Data list = (*this)[key];
        if (!list) return {};
        if (!list.isList() || list.size() != count)
            complain(list, std::string(key) + " needs " + numText(count) + " amounts");
        List<Amount> read;
        for (int i = 0; i < count; ++i) read.add(parse(list[i]));
        return read;
    }
    void complain(Data where, const std::string& what) const {
        if (check) check->complain(where, what);
    }
    void refuseUnread() const {
        for (const auto& [key, value] : row.entries())
            if (!known.contains(key)) complain(value, "an effect has no '" + key + "'");
    }

private:
    Amount parse(Data value) const {
        if (!value) return {};
        Amount amount(value.text());
        if (!amount.fault().empty()) complain(value, amount.fault());
        return amount;
    }
    Data row;
    Check* check;
    List<std::string> known;
};

// What a row does to one object: the copy, its mc1 or one of its pieces.
struct Touch {
    Touch() = default;
    explicit Touch(RowReader& row);
    void dress(Object& object) const;
    void setInMotion(Object& object, const EffectCue& cue) const;

    Amount state, alpha, scale, turn, pace, order, layer, aim, scatter, life;
    List<Amount> drift, toss;
    List<Color> tints;
    SortingLayer sort;
    float lit = 0;
};

Touch::Touch(RowReader& row)
    : state(row.amount("state")),
      alpha(row.amount("alpha")),
      scale(row.amount("scale")),
      turn(row.amount("turn")),
      pace(row.amount("pace")),
      order(row.amount("order")),
      layer(row.amount("layer")),
      aim(row.amount("aim")),
      scatter(row.amount("scatter")),
      life(row.amount("life")),
      drift(row.amounts("drift", 3)),
      toss(row.amounts("throw", 2)),
      lit(row["lit"].number()) {
    for (const Data tint : row["tint"]) tints.add(tint.color());
    if (const Data name = row["sort"]) sort = name.text();
}

void Touch::dress(Object& object) const {
    if (state) object.setState(static_cast<int>(state.draw()));
    if (!tints.empty()) object.sprite().color = Random::pick(tints);
    if (lit > 0) object.sprite().lit = Random::real(0, 1) < lit;
    if (alpha) object.sprite().color.a = alpha.draw();
    if (scale) object.setScale(scale.draw());
    if (turn) object.setRotation(turn.draw());
    if (pace) object.animator().speed = pace.draw();
    if (sort) object.setSortingLayer(sort);
    if (order) object.setOrder(static_cast<int>(order.draw()));
}

void Touch::setInMotion(Object& object, const EffectCue& cue) const {
    const int q = Effects::quality();
    if (layer) {
        object.layer = static_cast<int>(layer.draw());
        if (auto* drop = object.find<rubblechildscript>()) drop->dotoroad = object.layer.number - firstDropLayer + 1;
    }
    if (!drift.empty()) {
        const Vec3 drawn{drift[0].draw(), drift[1].draw(), drift[2].draw()};
        object.get<missilescript>().drift(drawn.x, drawn.y, drawn.z);
    }
    if (aim) {
        missilescript& mover = object.get<missilescript>();
        mover.aim(object.position(), cue.target, aim.draw());
        mover.gotimer();
    }
    if (!toss.empty()) object.body().velocity = {toss[0].draw(q, cue.jum), toss[1].draw(q, cue.jum)};
    if (scatter) object.body().velocity = Effects::mintarandomvelocity(scatter.draw());
    if (life) object.get<rubblescript>().timer = life.draw(q);
}

Vec3 drawPoint(const List<Amount>& pair) { return pair.empty() ? Vec3{} : Vec3{pair[0].draw(), pair[1].draw()}; }

std::optional<Touch> readNested(Data data, Check* check) {
    if (!data) return std::nullopt;
    RowReader row(data, check);
    Touch touch(row);
    row.refuseUnread();
    return touch;
}

List<std::pair<std::string, std::string>>& constants() {
    static List<std::pair<std::string, std::string>> namesAndPlaces;
    return namesAndPlaces;
}

// Where effects come thick and fast, each is fainter, so that the fighters can still be made out among them.
class Throng {
public:
    float opacity() {
        lately = 1 + lately * std::exp((since - World::frame()) / lasting);
        since = World::frame();
        return std::lerp(1.f, faintest, std::clamp((lately - few) / (many - few), 0.f, 1.f));
    }

private:
    static constexpr float lasting = 50;  // logic frames
    static constexpr float few = 150, many = 450, faintest = 0.4f;
    float lately = 0;  // how many were made
    long since = 0;
} throng;

const NewRun reset{[] { throng = {}; }};

}  // namespace

struct EffectRow {
    EffectRow(Data data, Check* check);
    static const EffectRow& named(const std::string& name);
    void make(Vec3 at, const EffectCue& cue) const;

    List<Template> templates;
    Amount count;
    List<Amount> spot, off, walk;
    Touch touch;
    std::optional<Touch> mc1, pieces;
    int sound = -1;
    List<Effect> followers;
};

EffectRow::EffectRow(Data data, Check* check) {
    RowReader row(data, check);
    for (const std::string& name : row["copy"].words()) {
        const List<Template>& found = TemplateList::named(name);
        if (found.empty() || !found[0]) row.complain(data["copy"], "no template called '" + name + "'");
        else templates.insert(templates.end(), found.begin(), found.end());
    }
    if (!data["copy"]) row.complain(data, "an effect needs a template to copy");
    count = row.amount("count");
    spot = row.amounts("spot", 2);
    off = row.amounts("off", 2);
    walk = row.amounts("walk", 2);
    touch = Touch(row);
    mc1 = readNested(row["mc1"], check);
    pieces = readNested(row["pieces"], check);
    sound = row["sound"].whole(-1);
    for (const std::string& name : row["and"].words()) {
        if (Effect::exists(name)) followers.add(Effect::named(name));
        else row.complain(data["and"], "no effect called '" + name + "'");
    }
    row.refuseUnread();
}

const EffectRow& EffectRow::named(const std::string& name) {
    static std::unordered_map<std::string, EffectRow> rows;
    if (const auto found = rows.find(name); found != rows.end()) return found->second;
    if (!Effect::exists(name)) throw Missing("no effect called '" + name + "'");
    return rows.try_emplace(name, Content::table("effects")[name], nullptr).first->second;
}

void EffectRow::make(Vec3 at, const EffectCue& cue) const {
    if (!spot.empty()) {
        const Vec3 share = drawPoint(spot) * 0.01f;
        at = at + Vec3{cue.spread.x * (share.x - 0.5f), cue.spread.y * share.y};
    }
    at = at + drawPoint(off);
    const int which = cue.pick >= 0 ? cue.pick : templates.size() == 1 ? 0 : Random::below(templates.size());
    Object& copy = spawn(templates[which], at);
    touch.dress(copy);
    touch.setInMotion(copy, cue);
    if (!copy.find<bulletscript>()) copy.opacity *= throng.opacity();
    if (mc1) mc1->dress(*copy.part("mc1"));
    if (pieces)
        for (Object* piece : copy.inside()) {
            pieces->dress(*piece);
            pieces->setInMotion(*piece, cue);
        }
    if (cue.each) cue.each(copy);
}

Effect::Effect(const char* name, std::source_location place) : name(name) {
    constants().add({name, Entries::text(place)});
}

Effect Effect::named(const std::string& name) {
    Effect effect;
    effect.name = name;
    return effect;
}

bool Effect::exists(const std::string& name) { return Content::table("effects")[name].isMap(); }

void Effect::play(Vec3 at, const EffectCue& cue) const {
    if (!row) row = &EffectRow::named(name);
    const int count = row->count ? ceilwhole(row->count.draw(Effects::quality(), cue.jum)) : 1;
    Vec3 walked = at;
    for (int i = 0; i < count; ++i) {
        walked = walked + drawPoint(row->walk);
        row->make(walked, cue);
    }
    if (row->sound >= 0 && battle) battle->sounds.channelthisaudio(row->sound);
    for (const Effect& follower : row->followers) follower.play(at);
}

// An object that has looks, but none for a state that is drawn, would stand still and never end.
static void checkLooks(Check& check, Data row, const Template& original) {
    const std::string& range = row["state"].text();
    const size_t dots = range.find("..");
    if (dots == std::string::npos) return;
    for (int state = std::atoi(range.c_str()); state <= std::atoi(range.c_str() + dots + 2); ++state)
        if (!original.data()["states"][numText(state)])
            return check.complain(row["state"], "'" + original.key() + "' has no state " + numText(state));
}

CONTENT_CHECK(effects) {
    const Data table = Content::table("effects");
    for (const Data row : table)
        for (const Template& original : EffectRow(row, &check).templates)
            if (original) checkLooks(check, row, original);
    for (const auto& [name, place] : constants())
        if (!Effect::exists(name)) check.complain(table, "no effect called '" + name + "', which " + place + " plays");
}

}  // namespace battle
