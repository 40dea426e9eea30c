#include "game/battle/loop/countdowns.h"

#include "game/battle/cityobjects/ruins.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/view.h"
#include "game/battle/setup/stats.h"
#include "game/battle/units/drops.h"
#include "game/battle/units/meatscript.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/moves.h"
#include "game/battle/vorl/played.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/vorlscript.h"

namespace battle {

namespace {

const Template fxspeedup{"fxspeedup"}, fxvorldeathring{"fxvorldeathring"};

}  // namespace

bool Countdowns::expires(float& duration) { return !battle->cinematicmode && duration != -1 && due(duration, -1); }

void Countdowns::speedTrail() {
    if (battle->coins.coindapete != Coins::speed || !due(speedupfxtime, 0.1f)) return;
    for (int left = Effects::quality(); left > 0; --left) {
        const Vec3 offset{Random::below(200) / 1000.f, Random::range(-800, 800) / 1000.f};
        const float speed = Random::between(3, 5) / 100.f;
        spawn(fxspeedup, theVorl().mcparent->position() + offset)
            .get<missilescript>()
            .drift(speed, 0, Random::between(2, 4) / 10.f);
    }
}

void Countdowns::squash() {
    if (onstomped == -1) return;
    Object& vorl = *battle->mcvorl;
    vorl.setScaleY(std::clamp(vorl.scale().y + (onstomped == 1 ? -0.05f : 0.05f), 0.1f, 1.f));
    constexpr float originAboveSoles = 0.72f;  // it is drawn flat on the road, not about its origin
    vorl.pose().shiftY = originAboveSoles * (vorl.scale().y - 1);
    if (onstomped == 1 && stompeddpsduration != -1) {
        battle->sounds.channelthisaudio(113);
        if (due(stompeddpsduration, 0.5f)) battle->health.kurangihpvorl(-750);
    } else if (onstomped == 0 && vorl.scale().y >= 1) {
        onstomped = -1;
        vorl.setScale(1);
        if (battle->holds.vorlwaitskillno == -1 && !battle->cinematicmode) battle->holds.walkOn();
    }
}

void Countdowns::restRubble() { runsOut(battle->ruins.rumbleshowofftime); }

void Countdowns::balloon() {
    if (expires(vorlbaloontime)) theVorl().mcbaloon->hide();
    battle->hud.slideBalloonBehindVorl();
}

void Countdowns::deathRings() {
    constexpr Vec2 steps[]{{-0.05f, 0}, {-0.025f, 0.025f}, {0, 0.05f},  {0.025f, 0.025f},
                           {0.05f, 0},  {0.025f, -0.025f}, {0, -0.05f}, {-0.025f, -0.025f}};
    if (!battle->health.vorldead || deathringtime <= 0 || !due(deathcircletime, 0.5f)) return;
    --deathringtime;
    for (const Vec2 step : steps) {
        Object& orb = spawn(fxvorldeathring, theVorl().mcbody->position());
        orb.part("mcorb")->setState(Played::vorl());
        orb.get<missilescript>().drift(step.x, step.y, 999);
    }
}

void Countdowns::regenerateRage() {
    if (!due(rageregentime, rageregentimetemp)) return;
    const Moves& moves = Moves::current();
    if (moves.regainsRage())
        battle->skills.tambahivorlrage(ceilwhole(moves.rageRegen() + battle->stats.vorlmptickbonus));
    moves.eachSecond();
}

void Countdowns::regenerateHealth() {
    if (hpregentimetemp == -1 || !due(hpregentime, hpregentimetemp)) return;
    const float flat = Moves::current().healthRegen() + battle->stats.vorlhptickbonus;
    const float share = std::max(0.f, battle->stats.vorlhpregenbonus) / 100 * battle->health.vorlhptemp;
    if (flat > 0 || share > 0) battle->health.kurangihpvorl(ceilwhole(flat + share));
}

void Countdowns::driftMeat() {
    List<Obj>& meatlist = battle->drops.meatlist;
    std::erase_if(meatlist, [](const Obj& piece) { return !piece; });
    for (const Obj& piece : meatlist) {
        meatscript& meat = piece->get<meatscript>();
        piece->moveBy(std::copysign(meat.onsucked ? 0.05f : 0.005f, battle->mcvorl->x() - piece->x()), 0);
        if (!meat.doney) {
            const float gap = theVorl().mchead->y() - piece->y();
            piece->moveBy(0, std::copysign(0.02f, gap));
            meat.doney = std::abs(gap) <= 0.02f;
        }
        if (piece->x() < View::left() - 1) return piece->destroy();
    }
}

void Countdowns::thunder() {
    if (!runsOut(thundertime)) return;
    battle->effects.createrainthunder();
    thundertime = hundredths(100, 499);
}

}  // namespace battle
