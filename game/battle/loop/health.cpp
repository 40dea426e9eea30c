#include "game/battle/loop/health.h"

#include "game/battle/armaments/loadout.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/puzzle.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/keys.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/stageend.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/stage.h"
#include "game/battle/setup/stats.h"
#include "game/battle/setup/street.h"
#include "game/battle/shots/bulletscript.h"
#include "game/battle/shots/shothits.h"
#include "game/battle/units/escort.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/volleys.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/state/handover.h"
#include "game/state/skinlooks.h"
#include "game/ui/parentscript.h"

namespace battle {

using state::splashscript;
using ui::parentscript;

namespace {

const Template fxresurrection{"fxresurrection"};

constexpr float tutorialFloor = 0.4f;  // of full health
constexpr Layer reflectedShots{15};

// "fxbullet1" also stands for 10 to 13.
constexpr Word reflectable[]{"fxbullet1", "fxbullet2", "fxbullet4", "fxbullet7", "fxbullet8", "fxbullet9"};

using Outcome = Moves::Outcome;

// The vorl's own luck comes before that of its armaments.
Outcome rollOutcome(const Object& shot, int damage) {
    const int chance = battle->stats.vorlreflectchance;
    const bool reflected = chance >= 1 && Random::below(100) <= chance;
    const Outcome own = Moves::current().meetShot(shot, damage);
    return own == Outcome::hit && reflected ? Outcome::reflect : own;
}

}  // namespace

bool Health::invulnerable() const {
    return battle->coins.coindapete == Coins::shield || battle->holds.shieldrageselama > 0 ||
           vorlpiledriverinvulnerable || vorlraininvulnerable || splashscript::handover.stagewin ||
           battle->defeat.bossdefeated;
}

void Health::kurangihpvorl(int change) {
    const bool hurts = change < 0;
    if (vorldead || change == 0 || (hurts && invulnerable())) return;
    vorlhp = std::min(vorlhp + change, vorlhptemp);
    if (hurts && inTutorial()) vorlhp = std::max(vorlhp, vorlhptemp * tutorialFloor);
    Moves::current().healthChanged(change);
    if (vorlhp <= 0 && !resurrect()) {
        vorlhp = 0;
        vorlmati();
    }
    battle->hud.updatefluidhp();
}

bool Health::resurrect() {
    const int skin = Moves::current().resurrectionSkin;
    if (donereasu || !Played::wears(skin)) return false;
    donereasu = true;
    vorlhp = 1;
    kurangihpvorl(ceilwhole(vorlhptemp * Played::skinValue(skin) / 100));
    sparkle("green");
    sparkle("green");
    spawn(fxresurrection, battle->mcvorl->position()).part("mc1")->setState(Played::vorl());
    battle->sounds.channelthisaudio(207);
    return true;
}

void Health::sparkle(std::string_view color) { battle->effects.createboss1heal(theVorl().mcbody->position(), color); }

bool Health::cekpredamagevorl(Object& obje) {
    const int damage = obje.get<bulletscript>().damage;
    for (int secret = 27; secret <= 31; ++secret) battle->feats.addsecret(secret, damage);
    switch (rollOutcome(obje, damage)) {
        case Outcome::misses: return true;
        case Outcome::reflect: reflectthisbullet(obje); return false;
        case Outcome::impenetrable:
            battle->sounds.channelthisaudio(80);
            battle->effects.createimpenebtrable(obje.position());
            break;
        case Outcome::hit: takeHit(obje, damage); break;
    }
    if (cekthisbulletdestroyable(obje)) obje.destroy();
    return false;
}

// In percent. From 100 on, shots heal.
float Health::armour() const { return battle->stats.vorlarmor + Moves::current().armour(); }

void Health::takeHit(Object& shot, int damage) {
    const ShotHits& hits = ShotHits::table();
    if (hits.heavy(shot.name())) battle->mcvorl->setState(1);
    // One that is spent by now has done so as it struck.
    if (shot.alive() && hits.shocks(shot.name())) battle->puzzle.createboss1electric();
    if (Moves::current().absorbs(shot)) return;
    kurangihpvorl(ceilwhole(armour() / 100 * damage) - damage);
}

bool Health::checkifthisbulletreflectable(std::string_view namae) {
    const Word name{namae};
    return std::ranges::any_of(reflectable, [&](const Word& word) { return name.has(word); }) &&
           !name.has("fxbullet14");
}

bool Health::cekthisbulletdestroyable(const Object& obje) { return !ShotHits::table().lasting(obje.name()); }

void Health::reflectthisbullet(Object& obje) {
    bulletscript& bullet = obje.get<bulletscript>();
    if (bullet.isPart()) return;
    bullet.spdx *= Random::below(10) / 100.f - 1;
    bullet.spdy *= Random::below(10) / 100.f - 1;
    bullet.damage /= 2;
    if (obje.nameHas("fxbullet8")) obje.setScaleX(-obje.scale().x);
    obje.layer = reflectedShots;
}

void Health::vorlmati() {
    vorldead = true;
    Holds& holds = battle->holds;
    holds.stopvorlaudiosource();
    Moves::current().died();
    Escort::letRidersOff();
    room<Loadout>().vorlDied();
    battle->volleys.stopAll();
    battle->sounds.soundbgmweaponreload->sound().stop();
    holds.vorlwaitskillno = -1;
    battle->puzzle.callOff();
    BossRow::current().vorlDied();
    recordDistance();

    for (const Obj& button : battle->skills.btnskilllist) button->hide();
    for (const Obj& control : {battle->hud.mcpressure, battle->hud.btnsmashstomped, battle->walking.btnpalletbackward,
                               battle->walking.btnpalletforward})
        if (control) control->hide();
    battle->keys.updategamepadselection();

    battle->countdowns.deathringtime = 5;
    govorldeathsound();
}

void Health::recordDistance() const {
    splashscript::handover.distancereached =
        battle->lands.vorlpositionland * 100 < battle->layouts.landCount() * 45 ? 0 : 1;
    splashscript::handover.walkedoff = !vorldead;
}

void Health::govorldeathsound() {
    battle->sounds.channelthisaudio(Moves::current().deathCry);
    objvorldead = spawn(Lists::vorldeathlist[Played::vorl()], battle->mcvorl->position());
    if (const Obj pallet = battle->street.mcpallet) pallet->setParent(nullptr);  // it stays when the vorl is hidden
    splashscript::skinlooks.dress(*objvorldead, Played::vorl(), Played::skin());
    Moves::current().dressCorpse(*objvorldead);
    battle->mcvorl->hide();
}

RELAY(parentscript, vorldonelose) { self.object.part("mc1")->animator().enabled = true; }

RELAY(parentscript, vorldeathdone) {
    if (!battle) return;
    if (!inTutorial()) battle->stageend.gotransisinow("result");
    else if (battle->health.vorldead) battle->stageend.gotransisinow("vorl selection");
    else battle->tutorial.govorlflewtotimeportal();
}

CONTENT_CHECK(corpses) {
    for (const Template& corpse : Lists::vorldeathlist.all())
        if (!Check::raises(corpse.data(), 0, "vorldeathdone"))
            check.complain(corpse.data(), corpse.key() + " never raises vorldeathdone: the battle would not end");
}

}  // namespace battle
