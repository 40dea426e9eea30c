// What attack objects, movers, pick-ups and enemy shots ask of the skills of vorls 1 to 8 and of the armaments.
// Those have no rules of their own yet: an ending shows a plain explosion, so that no shot stays
// hanging, and the rest does nothing.
#pragma once

#include "engine/engine.h"

namespace battle {

// Endings.
void destroythisrocketsalvo(Object& rocket);
void createanonamatksplash(Object& shot);
void createnebularrockexplosion(Vec3 at, int damage, bool turunan, const std::string& kind, int burndamage);
void createballistacluster(Vec3 at, float damage);
void createclusterbombbomb(Vec3 at, float damage);
void createtopcannonexplosion(Vec3 at, int damage);
void createtopcannonlazer(Vec3 from, Vec3 to, int damage);
void createmoonspearsplash(Vec3 at, int damage);
void createseedblast(Vec3 at);

// News for a skill.
inline void cekblizzarddestroyed(Vec3 /*at*/, float /*damage*/) {}
inline void createspacejawrock(Object& /*from*/, Vec3 /*to*/, const std::string& /*variant*/, Object& /*owner*/) {}
inline void vorldoneboomerang() {}
inline void spawnseed(Vec3 /*at*/, bool /*fromVorl*/) {}
inline void takeseed(int /*kind*/, Vec3 /*at*/, Object& /*seed*/) {}
inline void increasedoomterraarrow() {}
inline void healnebularrock() {}
inline void createburnerash(Vec3 /*at*/) {}
inline void creategoldpillar(Vec3 /*at*/, int /*damage*/) {}
inline void creategoldchestwave(Vec3 /*at*/, int /*damage*/) {}
inline void openthisgoldchest(Object& /*chest*/) {}
inline void createturmoil(Vec3 /*at*/) {}
inline void createerruptionmeteor() {}
inline void createningenhere(Vec3 /*at*/) {}

// Shields and allies that an enemy shot touches.
inline void kurangiezerobeliskhp(Object& /*obelisk*/, int /*damage*/) {}
inline void kurangidormantcoathp(Object& /*coat*/, int /*damage*/) {}
inline void turnoffmagneticorb() {}
inline void gotkicked(Object& /*ally*/) {}
inline void kurangihpsummon(Object& /*ally*/, int /*change*/) {}

// Grabbers: the hunt of the kidnapping saucer, and the tongue, snake or hand that fetches a held person.
inline void gokidnapufohunt(Object& /*saucer*/, Object& /*human*/) {}
void reachForHuman(Object& grabber, std::string_view tipe, Object& human);

}  // namespace battle
