#include "game/state/tuning.h"

namespace state {
namespace {

Data rowNamed(std::string_view table, std::string_view name) {
    for (const Data row : Content::table(table))
        if (row["name"].text() == name) return row;
    throw Missing("tables/" + std::string(table) + " has no row " + std::string(name));
}

void fill(float& field, std::string_view name) { field = Tuning::constant(name); }

void fill(int& field, std::string_view name) { field = rowNamed("tuning", name)["value"].whole(); }

void fill(List<float>& field, std::string_view name) { field = Tuning::row(name).numbers(); }

}  // namespace

float Tuning::constant(std::string_view name) { return rowNamed("tuning", name)["value"].number(); }

Data Tuning::row(std::string_view name) { return rowNamed("tuningrows", name)["values"]; }

void Tuning::load() {
    *this = {};
#define FILL(name) fill(name, #name)
    FILL(expperlevel), FILL(maxlevel), FILL(soundbalancer), FILL(uiscreenruler);
    FILL(hungermax), FILL(hungerreduceper), FILL(hungerreducepertimer), FILL(happinesmax), FILL(happyreduceper),
        FILL(happyreducepertimer), FILL(happyincrease), FILL(poopmax), FILL(poopperfood), FILL(poopperpoop),
        FILL(eatingprize), FILL(poopprize), FILL(happyprize), FILL(meatper), FILL(tamameatheal);
    FILL(burnedtick), FILL(burnedduration), FILL(funnelshotdistance), FILL(meatheal),
        FILL(lazerbeamburnstructuredamage);
    FILL(rageregen), FILL(reflectmissilechance), FILL(skillrageshieldregentime), FILL(skillrageshieldhpregen),
        FILL(skillrageshieldmpregen), FILL(skillsuckymaxdamagebonus), FILL(skillsuckymaxdamageduration), FILL(clawcost),
        FILL(ragezillazapcost), FILL(voidsuckheal);
    FILL(aquaregen), FILL(iceshardatkspd), FILL(rainduration), FILL(blizzardduration), FILL(ningenaspd),
        FILL(ningenhpregenrate), FILL(ningenhpregentime), FILL(skillningenhealazurathhp),
        FILL(skillningenhealazurathmp), FILL(ningenrange), FILL(hailcost);
    FILL(elfaspd), FILL(mountainduration), FILL(skillrapierhealhp), FILL(manaregen), FILL(treestompcost);
    FILL(coatregen), FILL(burneraspd), FILL(turretaspd), FILL(lazeraspd), FILL(overloadduration),
        FILL(orbicularlazerduration), FILL(vetteristuskcost);
    FILL(paracskillpertemp), FILL(paracopteradodgechance), FILL(acidblobamount);
    FILL(nebularhealtick), FILL(nebularhealcost), FILL(darkvacuumhealtick), FILL(holeinspaceduration),
        FILL(holeinspacearmor), FILL(holeinspacarmorduration), FILL(omnipotentduration), FILL(voidrockfragment);
    FILL(goldkinglazerduration), FILL(goldkingflailduration), FILL(punchcost), FILL(spearcost);
    FILL(ladybugaspd), FILL(batduration), FILL(dragonsapphireduration), FILL(hadokencost);
    FILL(gateofnuduration), FILL(lightofnuduration), FILL(vanguardduration), FILL(ezertakenheal), FILL(obeliskas),
        FILL(ezerlazercost);
    FILL(scoremultiplier), FILL(particledelayerquality), FILL(turretcoatrestored), FILL(cannoncoatrestored),
        FILL(topcannoncoatrestored), FILL(burnercoatrestored);
#undef FILL

    stickereffect = row("stickereffect").wholes();
    int sticker = 0;
    for (int* effect :
         {&stickereffect1, &stickereffect2, &stickereffect3, &stickereffect4, &stickereffect5, &stickereffect6,
          &stickereffect7, &stickereffect8, &stickereffect9, &stickereffect10, &stickereffect11, &stickereffect12})
        *effect = stickereffect[sticker++];

    for (const Data skins : Content::table("skins")) skinnumba.add(skins["skinnumba"].numbers());
    for (const Data decorations : Content::table("decorations")) {
        List<int> effects;
        for (const Data card : decorations) effects.add(card[0].whole());
        effects.insert(effects.end(), stickereffect.begin(), stickereffect.end());
        decoreffect.add(std::move(effects));
    }
}

CONTENT_CHECK(tuning) {
    try {
        Tuning().load();
    } catch (const Missing& missing) {
        check.complain(Content::table("tuning"), missing.what());
    }
}

}  // namespace state
