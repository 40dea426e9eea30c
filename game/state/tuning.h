#pragma once

#include "engine/engine.h"

namespace state {

// The constants of the game's balance, each filled from the row of its name in tables/tuning or
// tables/tuningrows. Durations and intervals are seconds.
struct Tuning {
    // Levels, sound and screen.
    float expperlevel{}, soundbalancer{}, uiscreenruler{};
    int maxlevel{};

    // The pet; the two timers are minutes.
    float hungermax{}, hungerreduceper{}, hungerreducepertimer{}, happinesmax{}, happyreduceper{},
        happyreducepertimer{}, happyincrease{}, poopmax{}, poopperfood{}, poopperpoop{}, eatingprize{}, poopprize{},
        happyprize{}, meatper{};
    int tamameatheal{};

    // Every battle.
    float burnedtick{}, burnedduration{}, funnelshotdistance{}, meatheal{};
    int lazerbeamburnstructuredamage{};

    // Ragezilla.
    float rageregen{}, reflectmissilechance{}, skillrageshieldregentime{}, skillrageshieldhpregen{},
        skillrageshieldmpregen{}, skillsuckymaxdamagebonus{}, skillsuckymaxdamageduration{};
    int clawcost{}, ragezillazapcost{}, voidsuckheal{};

    // Azurath.
    float aquaregen{}, iceshardatkspd{}, rainduration{}, blizzardduration{}, ningenaspd{}, ningenhpregenrate{},
        ningenhpregentime{}, skillningenhealazurathhp{}, skillningenhealazurathmp{};
    int ningenrange{}, hailcost{};

    // Doomterra.
    float elfaspd{}, mountainduration{}, skillrapierhealhp{};
    int manaregen{}, treestompcost{};

    // Vetteris.
    float coatregen{}, burneraspd{}, turretaspd{}, lazeraspd{}, overloadduration{}, orbicularlazerduration{};
    int vetteristuskcost{};

    // Nullisar.
    float paracskillpertemp{};
    int paracopteradodgechance{}, acidblobamount{};

    // Nebular.
    float nebularhealtick{}, nebularhealcost{}, darkvacuumhealtick{}, holeinspaceduration{}, holeinspacearmor{},
        holeinspacarmorduration{}, omnipotentduration{};
    int voidrockfragment{};

    // Goldking.
    float goldkinglazerduration{}, goldkingflailduration{};
    int punchcost{}, spearcost{};

    // Ano.
    float ladybugaspd{}, batduration{}, dragonsapphireduration{};
    int hadokencost{};

    // Ezer.
    float gateofnuduration{}, lightofnuduration{}, vanguardduration{}, ezertakenheal{}, obeliskas{};
    int ezerlazercost{};

    List<float> scoremultiplier;         // [stage]
    List<float> particledelayerquality;  // [effect quality]: divides the number of particles
    List<float> turretcoatrestored, cannoncoatrestored, topcannoncoatrestored, burnercoatrestored;  // [level]

    List<List<float>> skinnumba;  // [vorl][skin]
    List<List<int>> decoreffect;  // [vorl]: its decorations (16 for vorl 1, else 15), then the twelve stickers
    List<int> stickereffect;      // [sticker - 1]
    int stickereffect1{}, stickereffect2{}, stickereffect3{}, stickereffect4{}, stickereffect5{}, stickereffect6{},
        stickereffect7{}, stickereffect8{}, stickereffect9{}, stickereffect10{}, stickereffect11{}, stickereffect12{};

    void load();

    static float constant(std::string_view name);  // both throw Missing
    static Data row(std::string_view name);
};

}  // namespace state
