// What flies through the hollow: ghosts, bats and candy.
#include "game/battle/bosses/pumpkin/pumpkin.h"

#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/cityobjects/keydrop.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/kindnames.h"
#include "game/battle/setup/pools.h"
#include "game/battle/units/waves.h"

namespace battle {
namespace {

const Template mcpumpkinpaper{"mcpumpkinpaper"};

constexpr float betweenGhosts = 0.25f, betweenBats = 4, betweenShowers = 0.3f, forEver = 9999;
constexpr int batsPerFlight = 8, papersPerShower = 5, plainPapers = 2, paperLooks = 9, batSound = 16;
constexpr Color paperColors[]{Color::bytes(255, 106, 77),  Color::bytes(134, 220, 122), Color::bytes(90, 140, 255),
                              Color::bytes(125, 240, 240), Color::bytes(242, 122, 216), Color::bytes(255, 216, 63)};

List<int> drawWave() {
    List<int> wave(4 + 2 * room<Pumpkin>().pumpkindifficulty, UnitKind::plainGhost);
    List<int> specials{UnitKind::timeGhost, UnitKind::foodGhost};
    if (battle->coins.coindapete != Coins::doubleDamage) specials.add(UnitKind::attackGhost);
    const int place = Random::below(wave.size());
    wave[place] = specials[Random::below(specials.size())];
    return wave;
}

const Drift::Entry paperEntry{"pumpkinpaper", [](Drift& paper) { paper.ends.bottom = true; }};

void dropPaper() {
    const float x = std::lerp(View::left(), View::right(), Random::range(5, 95) / 100.f);
    Object& paper = spawn(mcpumpkinpaper, {x, View::top()});
    paper.animator().speed = Random::range(40, 150) / 100.f;
    paper.setState(Random::half() ? Random::range(plainPapers, paperLooks) : Random::below(plainPapers));
    if (paper.state() < plainPapers) {
        paper.sprite().color = paperColors[Random::below(6)];
        paper.sprite().lit = Random::half();
        if (Random::half()) paper.setScaleX(-1);
    }
    paper.get<missilescript>().drift(0, Random::between(-64, -20) / 1000.f, forEver);
}

}  // namespace

// Nothing scrolls here, so nothing else would.
void Pumpkin::retireGhosts() {
    for (const Obj& thing : List<Obj>(battle->pools.buildinglist))
        if (thing && thing->x() < View::left() - 2)
            battle->pools.destroythisbuilding(thing->get<buildingscript>().buildingno);
}

void Pumpkin::sendGhosts() {
    if (!runsOut(pumpkinsummonghostper, ticker)) return;
    if (pumpkinghostlist.empty()) {
        pumpkinghostlist = drawWave();
        return;
    }
    battle->waves.spawnsoldierforboss1(pumpkinghostlist[0]);
    pumpkinghostlist.removeAt(0);
    pumpkinsummonghostper = pumpkinghostlist.empty() ? static_cast<float>(Random::between(7, 9)) : betweenGhosts;
}

void Pumpkin::sendBats() {
    if (!runsOut(pumpkinsummonbatper, ticker)) return;
    pumpkinsummonbatper = betweenBats;
    battle->sounds.channelthisaudio(batSound);
    for (int bat = 0; bat < batsPerFlight; ++bat) {
        const Vec3 at{View::right() + Random::below(40) / 100.f, View::top() - Random::range(100, 250) / 100.f};
        releaseBat(at, {Random::between(-99, -70) / 1000.f, Random::between(-4, 5) / 1000.f}).object.setScaleX(-1);
    }
}

void Pumpkin::rainCandy() {
    if (pumpkinraintime == -1 || !runsOut(pumpkinraintime, ticker)) return;
    pumpkinraintime = betweenShowers;
    for (int paper = 0; paper < papersPerShower; ++paper) dropPaper();
}

}  // namespace battle
