#pragma once

#include "game/battle/ingamescript.h"

namespace battle {

// Builds the city land by land ahead of the view: road, skyline, sky, buildings and defenders.
// The small things of the pavement are the Street's; March takes everything away again.
class Lands : public Room {
public:
    FIELD(int, vorlpositionland, 0);  // the next land to be built
    FIELD(int, roadno, 0);
    FIELD(int, endlessroadke, 0);  // roads laid since the last endless checkpoint
    FIELD(List<Obj>, roadlist);    // left to right
    FIELD(List<Obj>, citylist);
    FIELD(List<Obj>, skylist);
    Obj objlastroad;

    // Heights above View::ground().
    float buildingposy = 1.2f, streetbuildingposymin = 0.95f, streetbuildingposymax = 1.1f;
    float carbuildingposymin = 0.42f, carbuildingposymax = 0.72f;

    // Each secret is placed at most once in a battle.
    FIELD(int, secretspawnchance, 30);
    bool donesecretoctopus = false, donesecrettotem = false, donesecretclownbooth = false, donesecrethawkman = false,
         donesecretunluckyluke = false, donesecretduckknight = false, donesecretheartymeteor = false;
    List<int> chesspiececreateper;  // the roads of the third city that get a chess piece

    void prepare();  // also moves on to the checkpoint, if the player chose it
    void generateland();
    Object& bossRoad() const;  // once the lands have run out
    bool rollSecret(bool& done) const;
    void fillBuilding(Object& building, int kind, int variant);  // its number, strength, size and order

private:
    struct Land;
    Object& layRoad(int index);
    void meetBoss(Object& road);
    int roadVariant(int index) const;
    void dressRoad(Object& road, int index, bool bare);
    void layBackdrop(float firstX);
    void laySky(float firstX);
    void placeStreetObjects(Land& land);
    void placeBuildings(Land& land);
    Obj obtainBuilding(Land& land, int kind, int slot, Vec3 at);
    Obj secretBuilding(int kind, Vec3 at);
    void populate(Land& land, Object& building, int kind, int variant);
    void spawnGroups(const Land& land);
    void spawnUnit(const Land& land, int kind);
    void spawnVehicle(const Land& land, int kind, int formationPlace);

    int jailbarindex = 0;
};

}  // namespace battle
