#include "game/battle/ingamescript.h"

#include "game/battle/bosses/bar.h"
#include "game/battle/bosses/defeat.h"
#include "game/battle/bosses/fight.h"
#include "game/battle/bosses/puzzle.h"
#include "game/battle/cityobjects/ruins.h"
#include "game/battle/cityobjects/traffic.h"
#include "game/battle/cityobjects/vehicles.h"
#include "game/battle/effects/effects.h"
#include "game/battle/loop/bosssteps.h"
#include "game/battle/loop/checkpoints.h"
#include "game/battle/loop/cinema.h"
#include "game/battle/loop/coins.h"
#include "game/battle/loop/countdowns.h"
#include "game/battle/loop/feats.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/helppages.h"
#include "game/battle/loop/hud.h"
#include "game/battle/loop/keys.h"
#include "game/battle/loop/march.h"
#include "game/battle/loop/pause.h"
#include "game/battle/loop/presses.h"
#include "game/battle/loop/ragesky.h"
#include "game/battle/loop/score.h"
#include "game/battle/loop/sounds.h"
#include "game/battle/loop/stageend.h"
#include "game/battle/loop/story.h"
#include "game/battle/loop/tick.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/kinds.h"
#include "game/battle/setup/lands.h"
#include "game/battle/setup/layouts.h"
#include "game/battle/setup/lists.h"
#include "game/battle/setup/pools.h"
#include "game/battle/setup/setup.h"
#include "game/battle/setup/stats.h"
#include "game/battle/setup/street.h"
#include "game/battle/setup/vorlspawn.h"
#include "game/battle/shots/enemyfire.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/deaths.h"
#include "game/battle/units/drops.h"
#include "game/battle/units/potions.h"
#include "game/battle/units/waves.h"
#include "game/battle/vorl/attacks.h"
#include "game/battle/vorl/holds.h"
#include "game/battle/vorl/shots.h"
#include "game/battle/vorl/skills.h"
#include "game/battle/vorl/strikes.h"
#include "game/battle/vorl/targets.h"
#include "game/battle/vorl/volleys.h"

namespace battle {

COMPONENT(ingamescript);

ingamescript::ingamescript()
    : setup(rooms.make<Setup>()),
      lists(rooms.make<Lists>()),
      kinds(rooms.make<Kinds>()),
      layouts(rooms.make<Layouts>()),
      stats(rooms.make<Stats>()),
      pools(rooms.make<Pools>()),
      lands(rooms.make<Lands>()),
      street(rooms.make<Street>()),
      vorlspawn(rooms.make<VorlSpawn>()),
      tick(rooms.make<Tick>()),
      march(rooms.make<March>()),
      view(rooms.make<View>()),
      coins(rooms.make<Coins>()),
      countdowns(rooms.make<Countdowns>()),
      bosssteps(rooms.make<BossSteps>()),
      presses(rooms.make<Presses>()),
      keys(rooms.make<Keys>()),
      health(rooms.make<Health>()),
      walking(rooms.make<Walking>()),
      score(rooms.make<Score>()),
      ragesky(rooms.make<RageSky>()),
      hud(rooms.make<Hud>()),
      pause(rooms.make<Pause>()),
      sounds(rooms.make<Sounds>()),
      story(rooms.make<Story>()),
      cinema(rooms.make<Cinema>()),
      tutorial(rooms.make<Tutorial>()),
      helppages(rooms.make<HelpPages>()),
      checkpoints(rooms.make<Checkpoints>()),
      stageend(rooms.make<StageEnd>()),
      feats(rooms.make<Feats>()),
      ruins(rooms.make<Ruins>()),
      vehicles(rooms.make<Vehicles>()),
      traffic(rooms.make<Traffic>()),
      crowd(rooms.make<Crowd>()),
      deaths(rooms.make<Deaths>()),
      enemyfire(rooms.make<EnemyFire>()),
      waves(rooms.make<Waves>()),
      drops(rooms.make<Drops>()),
      potions(rooms.make<Potions>()),
      effects(rooms.make<Effects>()),
      skills(rooms.make<Skills>()),
      targets(rooms.make<Targets>()),
      volleys(rooms.make<Volleys>()),
      holds(rooms.make<Holds>()),
      attacks(rooms.make<Attacks>()),
      strikes(rooms.make<Strikes>()),
      shots(rooms.make<Shots>()),
      fight(rooms.make<BossFight>()),
      bossbar(rooms.make<BossBar>()),
      defeat(rooms.make<BossDefeat>()),
      puzzle(rooms.make<Puzzle>()) {}

void ingamescript::awake() { battle = this; }

void ingamescript::start() { setup.run(); }

void ingamescript::update() {
    sounds.watchMusic();
    keys.update();
}

void ingamescript::quitting() {
    if (object.started()) stageend.closeGame();  // before that the last battle's hand-over still stands
}

}  // namespace battle
