#pragma once

namespace battle {

// The rows of content/tables/buildingkinds.tsv and unitkinds.tsv that code speaks of.
struct BuildingKind {
    enum {
        townHouse = 0,
        checkpoint = 3,
        shieldedTower = 4,  // lasers and small shots cannot harm it
        westernHouse = 7,
        turret = 14,
        liftTower = 15,
        bossTurret = 16,  // no land has it: parts of bosses shoot as it does
        catapultTower = 18,
        burner = 21,
        stakes = 22,
        gattlingPlant = 29,
        popper = 30,
        chomper = 31,
        spiker = 32,
        plantEater = 33,
        prisonBar = 34,
        turretHouse = 35,
        redMarker = 38,
        hangingGoliath = 39,
        constructor = 40,
        turretHall = 41,
        bunker = 42,
        gate = 43,
        claw = 45,
        risingGoliath = 48,
        angelSword = 51,
        angelLight = 52,
        angelMeteor = 53,
        angelShield = 54,
        octopy = 59
    };
};

struct UnitKind {
    enum {
        rifleman = 0,
        policeCar = 1,
        rocketSoldier = 3,
        civilianCar = 4,
        rocketMan = 5,
        rocketLorry = 7,
        batteryCar = 8,
        turretCar = 9,
        containerCar = 10,
        armyChopper = 12,
        sheriff = 13,
        sheriffBalloon = 18,
        unluckyLuke = 22,
        hawkman = 23,
        ramCar = 24,
        knightZeppelin = 25,
        swordKnight = 26,
        bowKnight = 27,
        ramKnight = 28,
        mountedKnight = 29,
        mountedArcher = 30,
        smallZeppelin = 31,
        foodWagon = 32,
        wizard = 33,
        flyingPlant = 34,
        spinosaur = 35,
        steersaurArcher = 39,
        fruitCarrier = 41,
        spikeCarrier = 42,
        futurer = 43,
        troopCar = 44,
        carrier = 45,
        bitbot = 46,
        rocketter = 47,
        rocketCar = 48,
        gattlingPlane = 49,
        foodCrate = 50,
        lazerAngel = 52,
        blitzAngel = 53,
        godHand = 54,
        foodBall = 55,
        duckKnight = 56,
        heartyMeteor = 57,
        bat = 58,
        plainGhost = 59,
        timeGhost = 60,
        attackGhost = 61,
        foodGhost = 62
    };
};

}  // namespace battle
