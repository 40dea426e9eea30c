#pragma once

#include "engine/engine.h"
#include "game/battle/ownstate.h"

namespace battle {

struct AttackKind;

// Every damaging collider of the vorl's side, from a claw to a meteor. Its kind, `isfireball`, decides
// how it flies (content/tables/attacks.yaml) and what its contacts do (impacts.yaml); a plain blow has none.
class hitcolliderscript : public Component, public OwnState {
public:
    FIELD(std::string, isfireball);
    FIELD(float, damage, 0);  // dealt as the next whole number up
    FIELD(int, burndamage, 0);
    FIELD(bool, isalazer, false);
    FIELD(bool, isaclaw, false);
    PART(mc1);
    List<int> targethit;  // the `buildingno` of what it has hit

    FIELD(float, spdx, 0);  // units a step
    FIELD(float, spdy, 0);
    FIELD(float, selama, 0);      // seconds left
    FIELD(int, tipemovement, 0);  // 0 straight, else an arc
    FIELD(float, gravity, 0);
    FIELD(int, dotoroad, 0);  // the lane on which a lobbed shot bursts
    float damagetemp = 0;     // of a fading wave, at its start

    // Trails.
    FIELD(float, fireballsparkletimer, 0);
    FIELD(float, sparkletimer, 0);
    FIELD(float, fireballrotation, 0);  // degrees
    int particletime = 1;
    int humanhitted = 0;  // how many a laser has killed

    void aim(Vec3 from, Vec3 to, float speed);   // turns it, and heads it there
    void head(Vec3 from, Vec3 to, float speed);  // sets its steps and their seconds

    // Each gives the object its kind and sends it on its way.
    void gogroundstomptimer(int damagee, float timee, int direction);
    void godoomterrawave(int damagee, float timee, int direction);
    void govasheerawave(int damagee, float timee, int direction);
    void gopowerupdamager();
    void gohadoken(int damagee);
    void gogoldchest(int damagee);
    void gobuildingfireballtimer(int damagee);
    void goezerwave(int damagee);
    void goerruptionmeteor(int damagee);
    void gofireballtimer(int damagee);
    void gooctogoo(int damagee);
    void gorocketsalvotimer(int damagee);
    void goacidblobtimer(int damagee);
    void goboilingup(int damagee);
    void gozrexblob(int damagee);
    void gomongoliskfire(int damagee);
    void gomongoliskstun(int damagee);
    void goballistabullet(int damagee);
    void godx02bullet(int damagee);
    void goshipfunnelshot(int damagee);
    void gotowerfunnelshoot(int damagee);
    void goboss2funnelshot(int damagee);
    void goturmoil(int damagee);
    void goclusterbomb(int damagee);
    void gozrexfireball(int damagee);
    void gozrexfirearc(int damagee);
    void gozrexlazer(int damagee);
    void goomegacannon(int damagee);
    void godactylstone(int damagee);
    void goscreeching(int damagee);
    void gogravityfield();
    void gofireground(int damagee, const std::string& tipee);
    void gocasualmissile(int damagee, const std::string& tipee);
    void goseed();

    void gotimer();                   // a short hit box: gone in 0.05 s
    void disableme();                 // switches its collider off, or on again
    void moveOn();                    // by one step
    void comeDown(float x);           // from the top of the screen
    void weaken(float fading);        // a wave, to a tenth of its first damage; it fades by as much each time
    void setTouching(bool touching);  // its collider and its body together

    int wholeDamage() const { return ceilwhole(damage); }
    const AttackKind& kind() const;

private:
    void entered(Object& other) override;
    void launch(std::string_view setter, float damagee);
    void groundwavetimer();
    void fireballtimer();
    void buildingfireballtimer();
    enum class Flight { none, ground, straight, arc } flight = Flight::none;
    Routine flightwait;
    bool passesEdges = false;
    mutable const AttackKind* knownKind = nullptr;
};

}  // namespace battle
