#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// What hurts and heals the vorl, and its death. Every change of health goes through kurangihpvorl.
class Health : public Room {
public:
    FIELD(float, vorlhp, 0);
    FIELD(float, vorlhptemp, 0);  // the maximum
    FIELD(bool, vorldead, false);
    FIELD(bool, donereasu, false);  // the battle's one resurrection was used
    FIELD(bool, vorlpiledriverinvulnerable, false);
    FIELD(bool, vorlraininvulnerable, false);
    Obj objvorldead;  // the corpse

    void kurangihpvorl(int change);  // below 0 hurts, above 0 heals
    void healvorlhpsolo(int bypass) { kurangihpvorl(bypass); }
    bool cekpredamagevorl(Object& obje);  // an enemy shot touches the vorl; true when it missed
    static bool checkifthisbulletreflectable(std::string_view namae);
    static bool cekthisbulletdestroyable(const Object& obje);
    static void reflectthisbullet(Object& obje);
    static void sparkle(std::string_view color);  // on the vorl, to show a heal
    void govorldeathsound();
    void recordDistance() const;  // writes how far it came in a battle that was not won

private:
    bool invulnerable() const;
    bool resurrect();
    void vorlmati();
    float armour() const;
    void takeHit(Object& shot, int damage);
};

}  // namespace battle
