#include "game/battle/units/drops.h"

#include "game/battle/cityobjects/watervaporscript.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/units/meatscript.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/splashscript.h"
#include "game/state/texts.h"
#include "game/state/tuning.h"

namespace battle {

using state::splashscript;

namespace {

const Template mcmeat{"mcmeat"}, fxwatervapordrop{"fxwatervapordrop"}, fxaliensuck{"fxaliensuck"},
    mcinfopotion{"mcinfopotion"};

constexpr float halfOfItsWidth = 1.8f;

Vec2 drawPair(Data pair) { return {drawAmount(pair[0]), drawAmount(pair[1])}; }

}  // namespace

void Drops::createwatervapor(Object& obje, int jume, const std::string& tipee, int heale) {
    const float width = obje.sprite().width(), height = obje.sprite().height();
    for (int i = 0; i < jume; ++i) {
        const Vec3 at{obje.x() + width * (hundredths(10, 89) - 0.5f), obje.y() + height * hundredths(10, 89)};
        createwatervaporsolo(tipee, at, heale);
    }
}

void Drops::createwatervaporsolo(const std::string& tipee, Vec3 posfinal, int heale) {
    const Data row = Content::table("drops")[tipee];
    if (!row) return;
    Object& copy = spawn(Template::named(row["copy"].text()), posfinal);
    auto& drop = copy.get<watervaporscript>();
    drop.tipee = row["as"] ? row["as"].text() : tipee;
    drop.healel = heale;
    const Vec2 drift = drawPair(row["drift"]);
    drop.spdx = drift.x;
    drop.spdy = drift.y;
    drop.selama = drawAmount(row["seconds"]);
    if (row["throw"]) copy.body().velocity = drawPair(row["throw"]);
    copy.setState(static_cast<int>(drawAmount(row["state"])));
    if (row["mc1"]) drop.mc1->setState(static_cast<int>(drawAmount(row["mc1"])));
    if (tipee == "mp") drop.mc1->setState(Played::vorl() + 1);
    if (row["sound"]) battle->sounds.channelthisaudio(row["sound"].whole());
    drop.gotimer();
}

void Drops::createmeathere(Vec3 pos) {
    Object& meat = spawn(mcmeat, pos + Vec3{0, 1});
    meat.get<meatscript>().mc1->setState(Random::between(0, 6));
    std::erase_if(meatlist, [](const Obj& eaten) { return !eaten; });
    meatlist.add(meat);
}

void Drops::createwaterdrop(Vec3 pos, const std::string& tipe) {
    Object& droplet = spawn(fxwatervapordrop, pos + Vec3{thousandths(-200, 199), thousandths(-200, 199)});
    droplet.setState(Random::between(0, 2));
    const float rise = tipe == "arc" ? thousandths(-20, 19) : thousandths(10, 19) * (tipe == "up" ? 1 : -1);
    droplet.get<missilescript>().drift(0, rise, hundredths(10, 19));
}

void Drops::createpotiondropbubble(Vec3 pos) {
    Object& bubble = spawn(fxaliensuck, pos + Vec3{hundredths(-25, 24), hundredths(-15, 14)});
    bubble.setState(Random::between(0, 2));
    bubble.sprite().color = Color::yellow;
    bubble.get<missilescript>().drift(0, 0.01f, Random::between(2, 4) / 10.f);
}

void Drops::createinfopotion(int ke, int heale, Vec3 pos) {
    const std::string words = state::replacethexwords(splashscript::getinterfacetext(ke == 1 ? 86 : 85), heale);
    const float overHead = theVorl().mchead->y() + Moves::current().faceHeight;
    Object& info =
        spawn(mcinfopotion, {std::max(pos.x, View::left() + halfOfItsWidth), std::max(pos.y, overHead), pos.z});
    info.setParent(Camera::object());  // or the street would carry it off unread
    info.part("txt1")->setText(words);
}

void Drops::healvorlhp() {
    const float share = splashscript::tuning.meatheal;
    battle->feats.cekquest(5, 1);
    battle->health.kurangihpvorl(ceilwhole(battle->health.vorlhptemp * share));
    battle->skills.tambahivorlrage(ceilwhole(battle->skills.vorlragetemp * share));
}

CONTENT_CHECK(drops) {
    for (Data row : Content::table("drops")) {
        const Data copy = check.needTemplate(row["copy"]);
        if (copy && !copy["watervaporscript"]) check.complain(row, row["copy"].text() + " is no pick-up");
        for (Data amount : {row["drift"][0], row["drift"][1], row["throw"][0], row["throw"][1], row["seconds"],
                            row["state"], row["mc1"]})
            checkAmount(check, amount);
    }
}

}  // namespace battle
