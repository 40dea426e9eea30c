#include <gtest/gtest.h>
#include "game/battle/units/effects.h"
#include "game/battle/units/enemyfire.h"
#include "tests/battle/shootingrange.h"
using namespace battle;
TEST(ZGallery, DISABLED_Look) {
    {
        tests::ShootingRange r;
        int i = 0;
        for (const char* n : {"createexplosion", "createcarexplosion", "rpgexplosion", "createdusthere", "createblockedattack", "bullethit2", "bullethit", "createfxdustlighting1", "createelectricsparkshere", "createfire", "createroadholed", "collapsecloud"}) {
            Effect::named(n).play(i < 4 ? r.ahead(1.5f + i * 2.2f, 3.6f) : i < 10 ? r.ahead(2 + (i - 4) * 1.3f, 1.7f) : r.ahead(3 + (i - 10) * 3, 0));
            ++i;
        }
        i = 0;
        for (int s : {3, 5, 7, 10, 12, 15}) { r.step(s); r.shot("/tmp/hits/g" + numText(i++) + ".png"); }
    }
    {
        tests::ShootingRange r;
        auto& h = r.building("small", 4, 300);
        r.step(2);
        h.kurangihpku(160, h.object.position() + Vec3{-0.4f, 1}, true, false, "fxclaw", 0);
        r.step(12); r.shot("/tmp/hits/h0.png");
        h.kurangihpku(160, h.object.position() + Vec3{-0.4f, 1}, true, false, "fxclaw", 0);
        int i = 1;
        for (int s : {6, 14, 20, 30}) { r.step(s); r.shot("/tmp/hits/h" + numText(i++) + ".png"); }
        r.run(3);
        i = 0;
        for (const char* k : {"mcbullet1","mcbullet2","mcbullet3","mcbullet4","mcbullet5","mcbullet6","mcbullet7","mcbullet8","fxbullet9","fxbullet10","fxbullet11","fxbullet12","fxbullet13","fxbullet14","fxbulletboss3","mctntmissile","fxflyingplantbomb","fxknightbanzai","fxchomperatk","fxbuildingfireball"}) { spawn(Template::named(k), r.ahead(2 + i % 7 * 1.1f, 4 - i / 7 * 0.8f)); ++i; }
        Object& m = Object::create("m", r.ahead(7, 1.6f));
        battle::battle->enemyfire.shootbullet(m, 1, 20, "building", m);
        m.moveBy(0, -1);
        battle::battle->enemyfire.shootbullet(m, 1, 40, "building", m);
        r.step(5); r.shot("/tmp/hits/h5.png");
    }
}
