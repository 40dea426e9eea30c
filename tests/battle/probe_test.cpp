#include <gtest/gtest.h>
#include "game/battle/bosses/fight.h"
#include "game/battle/cityobjects/buildingscript.h"
#include "game/battle/loop/health.h"
#include "game/battle/loop/story.h"
#include "game/battle/loop/tutorial.h"
#include "game/battle/loop/view.h"
#include "game/battle/loop/walking.h"
#include "game/battle/setup/lands.h"
#include "game/battle/vorl/vorlscript.h"
#include "game/battle/units/crowd.h"
#include "game/battle/units/humanscript.h"
#include "game/state/splashscript.h"
#include "tests/support/bossfight.h"
#include "tests/support/simpleplayer.h"
namespace tests { namespace {
using battle::battle;
bool covers(const List<Obj>& pieces) {
    float reached = battle::View::left();
    for (const Obj& piece : pieces)
        if (piece->active() && piece->x() <= reached + 0.001f) reached = std::max(reached, piece->x() + piece->sprite().width());
    return reached >= battle::View::right();
}
void reach(Player& p, const char* what) { for (int i = 0; i < 40000 && !p.holds(what); ++i) trample(p); }
TEST(Probe, Soak) {
  for (int seed = 1; seed <= 8; ++seed) {
    SmallBattle p(seed, 0, 0, std::string(seed % 2 ? "display 800 600" : "display 1280 720") + "\nset citycheckpointselected 1" + (seed > 4 ? "\nset vorllevel[0] 30\nset vorlskilllvl[0][0] 1\nset vorlskilllvl[0][1] 1\nset vorlskilllvl[0][2] 1\nset vorlskilllvl[0][3] 1\nset vorlskilllvl[0][4] 1" : ""));
    reach(p, "object btnstorynext");
    p.play("set vorlhptemp 900000\nset vorlhp 900000\nrun 0.5\nclick btnskipstory");
    int through = 0, gaps = 0, held = 0, ghost = 0, same = 0, longest = 0; std::string last, lb, whos; int kicks = 0, air = 0, airslash = 0, since = 0, stall = 0;
    p.afterFrame = [&] {
      if (!battle || !battle->fight.mcboss) return;
      auto& b = battle->fight.boss();
      if (b.hp < 3000) b.hp = 7000;
      const float d = b.object.x() - battle->mcvorl->x();
      if (d < 1) { if (!through++) printf("  through at %ld beha %s vorl %s\n", World::frame(), b.boss1beha.c_str(), battle->walking.vorlbeha.c_str()); }
      if (!covers(battle->lands.skylist) || !covers(battle->lands.citylist) || !covers(battle->lands.roadlist)) ++gaps;
      int touching = 0; std::string who;
      for (const Obj& h : battle->crowd.humanlist) if (h && h->get<battle::humanscript>().meonhugboss) ++touching, who += h->get<battle::humanscript>().tipe + ":" + h->get<battle::humanscript>().behavior + " ";
      if (battle->walking.bosshug > touching + (battle::theVorl().objtriggered == battle->fight.mcboss)) ++ghost;
      if (b.boss1beha == "kick" && last != "kick") { ++kicks; if (d > 3) ++air, whos = who; }
      if (b.boss1beha == "onslash" && last != "onslash" && d > 3) ++airslash;
      since = b.boss1beha == "holup" ? 0 : since + 1; stall = std::max(stall, since);
      if (d > 3 && battle->walking.cantwalk && !battle->cinematicmode) ++held;
      same = b.boss1beha == last ? same + 1 : 0; last = b.boss1beha; if (same > longest) longest = same, lb = last;
    };
    SimplePlayer hands(p);
    for (int i = 0; i < 1000; ++i) {
      if (seed % 4 < 2 || p.canClick("btnnumba1")) hands.act(); else p.run(0.25f);
      if (seed > 4 && i % 23 == 0) p.play("set vorlrage 500\nkey Alpha" + numText(1 + i / 23 % 5));
      if (i % 37 == 0) p.play("key Escape\nrun 0.7"), (void)(battle->gamepause && (p.play("key Escape"), true));
    }
    printf("kicks %d air %d airslash %d stall %d %.90s | ", kicks, air, airslash, stall, whos.c_str());
    printf("seed %d through %d gaps %d ghost %d held %d longest %d %s faults %d %s\n", seed, through, gaps, ghost, held, longest, lb.c_str(), World::faults(), World::lastFault().c_str());
  }
}
TEST(Probe, Never) {
  { SmallBattle p; for (int v = 0; v < 9; ++v) for (int s = 0; s < 11; ++s) { p.play("set vorlskinchoosen[" + numText(v) + "] " + numText(s)); openBattle(p, 0, v); p.run(1); }
    printf("skins faults %d %s\n", World::faults(), World::lastFault().c_str());
    openBattle(p, 0, 0); p.play("run 2\nkey BackQuote\nrun 1\nshot /tmp/audit3/x.png\nshot /tmp/audit3/fps.png");
    Object& o = Object::create("t"); for (const char* c : {"gamepadscript", "newssliderscript", "testgamepadscript"}) o.add(*ComponentType::named(c));
    p.play("run 0.1\nkey RightArrow\nrun 0.9"); printf("ticker %f\n", o.x());
    Obj l = battle->story.txtstoryname; l->label().size = 23; state::splashscript::texts.rescaletextsize = 0.1f; state::splashscript::texts.rescalethistext(l); printf("size %d\n", l->label().size);
    state::Secrets::ProcessAuthentication(true); state::splashscript::nohittingblack(); p.run(1);
    p.play("scene \"main menu\"\nrun 3\nshot /tmp/audit3/menu.png");
    printf("faults %d %s\n", World::faults(), World::lastFault().c_str()); }
  for (int seed = 1; seed < 25; ++seed) { SmallBattle p(seed, seed % 6); while (battle->lands.vorlpositionland < (seed % 6 ? 30 : 18)) trample(p);
    printf("%g/%d ", p.value("vorlcitycheckpoint[0][" + numText(seed % 6) + "]"), World::faults()); }
}
TEST(Probe, Die) {
  for (const char* when : {"cinematicphase == 1", "cinematicphase == 2", "object btnstorynext", "title", "puzzle", "drill", "both"}) {
    SmallBattle p(7, 0, 0, "set citycheckpointselected 1");
    const std::string w = when;
    reach(p, w.find(' ') != w.npos ? when : "object btnstorynext");
    if (w == "title") p.play("run 0.5\nclick btnstorynext\nuntil object mcbosstitle1 10");
    if (w == "puzzle" || w == "drill" || w == "both") {
      p.play("run 0.5\nclick btnskipstory");
      battle->fight.boss().kurangihpku(500, {}, false, false, "", -1);
      if (w != "both") p.until([&] { return p.canClick("btnnumba1"); }, 30);
    }
    if (w == "drill") p.play("set vorlhp 5\nuntil vorlhp <= 0 20"); else battle->health.kurangihpvorl(-999999);
    if (w == "both") battle->fight.boss().kurangihpku(50000, {}, false, false, "", -1);
    p.run(2); p.shot("/tmp/audit3/die" + std::to_string(w.size()) + w.back() + ".png");
    const bool left = p.until([] { return !battle; }, 30);
    printf("%s: left %d win %g dist %g reached %g faults %d %s\n", when, left, p.value("stagewin"), p.value("distancereached"), p.value("vorlcityreached[0]"), World::faults(), World::lastFault().c_str());
  }
}
TEST(Probe, PauseAtBanner) {
  BossArrival p; p.click("btnskipstory"); battle->fight.boss().kurangihpku(50000, {}, false, false, "", -1);
  p.play("until object mccompleted 10\nrun 1\nkey Escape\nrun 5\nshot /tmp/audit3/banner.png\nkey Escape\nrun 4\nshot /tmp/audit3/announce.png");
}
TEST(Probe, Tutorial) {
  for (int vorl : {0, 3}) {
  Player p(2); p.play("set cityselected 6\nset vorlused " + numText(vorl) + "\nscene ingame");
  SimplePlayer hands(p); int s = -1, t = -1, gaps = 0, fl = -1;
  p.afterFrame = [&] { if (!battle || !battle->mcvorl) return;
    if (!covers(battle->lands.skylist) || !covers(battle->lands.roadlist)) ++gaps;
    if (fl != battle->tutorial.flewtotimeportal) printf("[flight %d at %ld] ", fl = battle->tutorial.flewtotimeportal, World::frame());
    if (!battle->story.closed() && (s != battle->story.storyindex || t != battle->story.textindex)) printf("%d.%d@%ld ", s = battle->story.storyindex, t = battle->story.textindex, World::frame()); };
  bool ok = hands.playUntil([&] { return World::frame() > 500 && !battle; }, 300);
  printf("\nvorl %d ok %d end %ld gaps %d faults %d %s\n", vorl, ok, World::frame(), gaps, World::faults(), World::lastFault().c_str());
  }
}
}}
