// Gold Fist, Midas Touch, Gold Chest and Gold Laser.
#include "game/battle/vorl/skills.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/effects/effect.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/lands.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/shots/hitcolliderscript.h"
#include "game/battle/units/drops.h"
#include "game/battle/units/humanscript.h"
#include "game/battle/vorl/goldking/goldking.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/iceshardscript.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/shots.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/battle/vorl/weapon.h"
#include "game/state/tuning.h"
#include "game/ui/parentscript.h"

namespace battle {

using ui::parentscript;

namespace {

using enum Goldking::Skin;

const Template fxgoldpunch{"fxgoldpunch"}, fxgoldpillar{"fxgoldpillar"};
const Template fxgoldpillargenerator{"fxgoldpillargenerator"};
const Template fxmidasstatue{"fxmidasstatue"};
const Template fxgoldchest{"fxgoldchest"}, fxgoldchestwave{"fxgoldchestwave"};
const Template fxgoldobelisklazer{"fxgoldobelisklazer"}, fxcollidergoldkinglazer{"fxcollidergoldkinglazer"};
const Effect creategoldobeliskblast{"creategoldobeliskblast"};

enum Quest { fistQuest = 78, midasQuest, chestQuest, laserQuest, feastQuest = 85, housesQuest, peopleQuest };
enum Sound { laserSound = 6, landingSound = 29, feastSound = 87, fistSound = 173 };
enum Hand { punching = 1, pointing };
enum Gem { dull, armed };
enum Contents { feast, coinHeap, hammer, kindsOfContents };

constexpr int opened = 1, pillarLooks = 4;
constexpr int fistPillarDamage = 100, weakPointDamage = 1000, deadly = 999, mostChimes = 10, endlessAmmo = 9999;
constexpr float midasSeconds = 0.75f;

// Does the deed to so many of them, drawn at random, and says to how many.
int toSomeOf(List<Obj> victims, float most, void (*deed)(Object&)) {
    int done = 0;
    while (done < most && !victims.empty()) {
        const Obj victim = Random::pick(victims);
        victims.remove(victim);
        if (!victim) continue;
        deed(*victim);
        ++done;
    }
    return done;
}

void leaveStatueOf(Object& victim) {
    if (!victim.hasSprite()) return;
    Object& statue = spawn(fxmidasstatue, victim.position());
    statue.setScale(victim.scale());
    for (const Obj& layer : statue.children()) {
        layer->sprite().picture = victim.sprite().picture;
        layer->sprite().size = victim.sprite().size;
    }
}

void gildBuilding(Object& object) {
    leaveStatueOf(object);
    battle->feats.cekquest(housesQuest, 1);
    battle->effects.createmidasonthis(object);
    buildingscript& building = object.get<buildingscript>();
    building.destroyedonvoid = true;
    const int damage = building.tipe == "weak point" ? weakPointDamage : ceilwhole(building.hp);
    building.kurangihpku(damage, {}, false, false, "midas", -1);
}

void gildHuman(Object& human) {
    leaveStatueOf(human);
    battle->feats.cekquest(peopleQuest, 1);
    const Vec3 at = human.position();
    human.get<humanscript>().megothit(deadly, "midas");
    battle->effects.createsinglemidasonthis(at);
}

int dropCoinRow() {
    const int coins = std::max(0, ceilwhole(2 * (std::min(View::centre(), View::fog()) - View::left())));
    const int value = Goldking::coinValue(true);
    for (int i = 0; i < coins; ++i)
        battle->drops.createwatervaporsolo("goldcoin", {View::left() + i, View::ground() + 0.5f}, value);
    return coins;
}

hitcolliderscript& waveTowards(int direction, const Template& kind, Vec3 at) {
    Object& wave = spawn(kind, at);
    wave.setScaleX(wave.scale().x * direction);
    return wave.get<hitcolliderscript>();
}

// A wave that raises golden pillars on its way.
struct GoldWave {
    int pillarDamage = 0;
    float untilNext = 0;
};

void creategoldpillar(Vec3 at, int damage) {
    hitcolliderscript& pillar = spawn(fxgoldpillar, {at.x, battle->mcvorl->y(), at.z}).get<hitcolliderscript>();
    pillar.damage = damage;
    pillar.mc1->setState(Random::below(pillarLooks));
}

void raisePillars(hitcolliderscript& wave, int damage) {
    wave.isfireball = "goldwave";
    wave.own<GoldWave>().pillarDamage = damage;
}

const AttackKind::Entry waveEntry{"goldwave", [](AttackKind& kind) {
                                      kind.step = [](hitcolliderscript& wave) {
                                          GoldWave& own = wave.own<GoldWave>();
                                          wave.weaken(0.01f);
                                          if (due(own.untilNext, 0.03f))
                                              creategoldpillar(wave.object.position(), own.pillarDamage);
                                          wave.moveOn();
                                      };
                                  }};

void creategoldchestwave(Vec3 at) {
    battle->sounds.channelthisaudio(landingSound);
    for (const int direction : {1, -1})
        waveTowards(direction, fxgoldchestwave, at)
            .gogroundstomptimer(ceilwhole(Played::skill(Goldking::chestSlot)), 0.15f, direction);
}

void openthisgoldchest(hitcolliderscript& chest) {
    chest.object.setState(opened);
    if (!chest.mc1) return;
    chest.mc1->show();
    chest.mc1->setState(Random::below(kindsOfContents));
}

struct GoldChest {
    enum { falling, closed, open } phase = falling;
    float wait = 1;  // seconds until it opens
};

// During a ride it keeps the vorl's pace, or it would be far behind before it opens.
void landGoldChest(hitcolliderscript& chest) {
    chest.moveOn();
    GoldChest& own = chest.own<GoldChest>();
    chest.spdx = battle->march.rideSpeed() * frameSeconds;
    if (own.phase == GoldChest::falling && chest.object.y() <= View::ground() + battle->lands.carbuildingposymin) {
        own.phase = GoldChest::closed;
        chest.spdy = 0;
        creategoldchestwave(chest.object.position());
    } else if (own.phase == GoldChest::closed && runsOut(own.wait)) {
        own.phase = GoldChest::open;
        chest.selama = 5;
        openthisgoldchest(chest);
    }
}
const AttackKind::Entry chestEntry{"goldchest", [](AttackKind& kind) {
                                       kind.step = landGoldChest;
                                       kind.end = [](hitcolliderscript& chest) { chest.object.destroy(); };
                                   }};

// The richer he is, the faster and harder the gems fire.
void itunggoldkingreload(iceshardscript& gem) {
    const float gold = battle->skills.vorlrage;
    const float interval = std::clamp(1 - gold / 400, 0.25f, 0.75f);
    gem.shardspdtemp = interval + interval * Random::below(75) / 100;
    gem.shardatk = Played::skill(Goldking::laserSlot) + gold * 0.15f;
}

void fillLaser(Weapon& laser) {
    laser.armed = [](iceshardscript& gem) {
        gem.shardspd = 0;
        itunggoldkingreload(gem);
    };
    laser.fire = [](const Weapon::Shot& shot) {
        battle->sounds.channelthisaudio(laserSound);
        battle->shots.shootlazerfromhere(shot.from, shot.aim, shot.damage, fxgoldobelisklazer, fxcollidergoldkinglazer,
                                         Played::wears(hotCopper));
    };
    laser.fired = [](iceshardscript& gem) {
        creategoldobeliskblast.play(gem.object.position(),
                                    {.each = [](Object& flash) { flash.setParent(*theVorl().mcbody); }});
        itunggoldkingreload(gem);
    };
}
const Weapon::Entry laserEntry{"goldkinglazer", fillLaser};

void arm(Object& gem) {
    gem.setState(armed);
    gem.get<iceshardscript>().gotimer(0, 0, "goldkinglazer", endlessAmmo);
}

}  // namespace

void Goldking::goskillgoldfist() {
    battle->feats.cekquest(fistQuest, 1);
    battle->sounds.channelthisaudio(fistSound);
    theVorl().mchand->setState(punching);
    theVorl().mchand2->setState(punching);
    const float gold = battle->skills.vorlrage;
    Object& fist = spawn(fxgoldpunch, goldkingrig::worn().mcpunchpoint[0]->position());
    fist.setState(Played::skin());
    hitcolliderscript& wave = fist.get<hitcolliderscript>();
    wave.godoomterrawave(ceilwhole(Played::skill(fistSlot) + gold * Played::skill2(fistSlot)), gold / 650 + 0.25f, 1);
    if (Played::mastered(fistSlot)) raisePillars(wave, fistPillarDamage);
}

void Goldking::gomidas() {
    battle->feats.cekquest(midasQuest, 1);
    battle->holds.enterPose(midasSlot, midasSeconds);
    theVorl().goidle();
    theVorl().mchand2->setState(pointing);
    theVorl().gobreathopen();

    int chimes = toSomeOf(battle->targets.mintatargetfireball("void"), Played::skill(midasSlot), gildBuilding);
    chimes += toSomeOf(battle->targets.mintatargetsucky(""), Played::skill2(midasSlot), gildHuman);
    if (Played::mastered(midasSlot)) chimes += dropCoinRow();
    battle->coins.coinsound += std::min(chimes, mostChimes);
}

void Goldking::goskillgoldchest() {
    battle->feats.cekquest(chestQuest, 1);
    for (int i = 0; i < (Played::mastered(chestSlot) ? 2 : 1); ++i) {
        hitcolliderscript& chest = spawn(fxgoldchest, {View::centre() + i, View::top() + 1}).get<hitcolliderscript>();
        chest.mc1->hide();
        chest.spdy = -0.2f;
        chest.gogoldchest(0);
    }
}

void Goldking::activategoldchest(Object& contents, int frame) {
    const int plenty = Played::skillLevel(chestSlot) + 1;
    if (frame == feast) {
        battle->feats.cekquest(feastQuest, 1);
        battle->sounds.channelthisaudio(feastSound);
        battle->drops.createwatervapor(contents, 10, "hp", plenty * 100);
    } else if (frame == coinHeap) {
        battle->drops.createwatervapor(contents, plenty * 8, "goldcoin", coinValue());
        battle->coins.coinsound += 5;
    } else {
        battle->sounds.channelthisaudio(fistSound);
        for (const int direction : {1, -1}) {
            hitcolliderscript& wave = waveTowards(direction, fxgoldpillargenerator, contents.position());
            wave.godoomterrawave(plenty * 30, plenty * 0.1f, direction);
            raisePillars(wave, plenty * 30);
        }
    }
}

RELAY(parentscript, goldchestactivatenow) {
    if (battle) Goldking::activategoldchest(self.object, self.object.state());
}

void Goldking::gogoldkinglazer() {
    battle->feats.cekquest(laserQuest, 1);
    goldkinglazerduration = state::splashscript::tuning.goldkinglazerduration;
    arm(*goldkingrig::worn().fxgoldobeliskblast);
    if (Played::mastered(laserSlot)) arm(*goldkingrig::worn().fxgoldobeliskblast2);
    battle->skills.activatecircle(laserSlot);
}

void Goldking::stopLasers() {
    for (const Obj& gem : {goldkingrig::worn().fxgoldobeliskblast, goldkingrig::worn().fxgoldobeliskblast2}) {
        gem->get<iceshardscript>().stoparmament();
        gem->setState(dull);
    }
}

}  // namespace battle
