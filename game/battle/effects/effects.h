#pragma once

#include "game/battle/effects/effect.h"
#include "game/battle/ingamescript.h"

namespace battle {

// Puffs, sparks, splinters and flames: one function for each. What they copy, how many and how they
// move is in content/tables/effects.yaml; the copies look after themselves.
class Effects : public Room {
public:
    static int quality();  // 4, 2 or 1 from the lowest setting to the highest: counts are divided by it
    static Vec2 mintarandomvelocity(float multiplier);

    // Destruction, debris and dust.
    void createdebrisrubble(Object& object, Vec3 hit, int pumpkin = 0);
    void createrockturmoil(Vec3 at, int jum);
    void createicedebris(Vec3 at, int jum);
    void createsmalldebris(Object& object, std::string_view tipe);
    void createfxdustlightinggenerator(Vec3 at);
    void createfxdustlighting1(Vec3 at);
    void createfxdustlighting2(Vec3 at);
    void createdebrisdusthere(Vec3 at);
    void createdusthere(Vec3 at);
    void createelectricsparkshere(Vec3 at);
    void createdebrisdustgenerator(Object& building);
    void makebuildingsmoke(Object& object);
    void makebuildingpaper(Object& building);
    void createfxsewerpop(Vec3 at);
    void createexplosion(Vec3 at);
    void createhawkmenfeather(Vec3 at, int sebanyak);
    void createheartymeteorheart(Vec3 at);
    void createheartymeteorline(Vec3 at);
    void createcannonlazersplash(Object& object, int tipe);
    void createroadholed(Vec3 at);
    void buildingdynamiteexplosionnow(Vec3 at);
    void createcarexplosion(Vec3 at, int damage);  // -1: the city's own damage

    // Fire and smoke.
    void createfire(Object& building);
    void createbuildingburnfx(Object& object, std::string_view tipe);
    void createburned(Object& object, int damage);
    void popdummyfireball(Object& object);
    void createbuildingfireball(Object& object);
    void createboilingrockdust(Vec3 at);
    void createburnerfire(Vec3 at);
    void createfireground(Object& object);
    void createlocomotivesmoke(Vec3 at);
    void createtrainsmoke(Vec3 at, int front);
    void createrocketmansmoke(Vec3 at, std::string_view color);

    // Weather and water.
    void createrainthunder();
    void createrainsplash(Vec3 at);
    void createblackcoardrop(Vec3 at, float jum);
    void createblackcoatsplash(Vec3 at);

    // Where attacks land.
    void createfireballexplosion(Vec3 at, int damage);  // -1: the battle's fireball damage
    void createomegacannonexplosion(Vec3 at, int damage);
    void createacidblobsplash(Object& attack);  // also removes the attack
    void createashfiresplash(Object& attack);
    void createezeratksplash(Object& attack);
    void createezeratkobelisksplash(Object& attack);
    void createlazerdissipates(Vec3 at);
    void createclawash(Vec3 at, std::string_view style);
    void createblockedattack(Vec3 at);
    void createiceshardzapashsolo(Vec3 at);
    void createseedlazerash(Vec3 at);

    // What attacks leave behind in flight.
    void createrocketsalvosmoke(Vec3 at, Vec3 target);
    void createtopcannonsmokelaunch(Vec3 at);
    void createtopcannonsmoke(Vec3 at);
    void createacidblobdrop(Vec3 at);
    void creataefireballfire(Vec3 start, Vec3 target);
    void createfirebalring(Vec3 at, float degrees);
    void createfirebalchain(Vec3 at, float degrees);
    void createfirebalthorn(Vec3 at, float degrees);
    void createboss1missiledusthere(Vec3 pos, bool alongTheGround = false);

    // Enemy shots.
    void createboss3atksplash(Vec3 at);
    void createcatapultexplosion(Vec3 at, int damage);
    void createimpenebtrable(Vec3 at);
    void creategoliathlaunch(Vec3 at);
    void createbulletsparkshere(Vec3 at, Object& bullet);

    // Armaments.
    void createslashalienshadow(Vec3 at, Object& source);
    void createufostomp(Vec3 at, int atk);

    // Skills and passives.
    void createvasheerafrenzyfx();
    void createblightenergytail(Vec3 start, Vec3 target);
    void createtimeportalcube(Object& portal);
    void createiceshardtogolemhere(Vec3 at);
    void createmidasonthis(Object& object);
    void createsinglemidasonthis(Vec3 at);
    void createvetteriswindfly(Vec3 at);
    void createpalletrockslide(Vec3 at, int slidedirection);

    // Bosses.
    void createbosspop(Vec3 at);
    void createbosspopspark();
    void createbossdeadwave(Vec3 at);
    void creategodvillaindeadlight();
    void createboss1heal(Vec3 at, std::string_view color);
    void createminigamebombexplosion(Object& object);
    void createminigamesplash(Vec3 at);
    void createboss2cratedestroyed(Vec3 at);
    void createboss2punchbroken(Vec3 at);
    void createboss2turretdestroyed(Vec3 at, int ke);
    void createboss2fakexeplosion(Vec3 at);

    // Deaths of special units.
    void createknightbanzaideath(Vec3 at);
    void createfruitpart(Vec3 at, int tipe);
    void createwaspdeath(Object& wasp);
    void destroythiswasp(Object& wasp);
    void createangeldeath(Object& unit);
    void createduckknightdie(Vec3 at);

    Obj objportal;  // the time portal that last drew cubes in
};

}  // namespace battle
