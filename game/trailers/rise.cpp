#include "game/trailers/capture.h"
#include "game/ui/parentscript.h"

namespace trailers {

using ui::parentscript;

// The rows of `soundlist`.
enum RiseSound {
    wind,
    doomterra,
    birdFlap,
    title,
    cracked1,
    cracked2,
    cracked3,
    azurathShown,
    azurathSplash,
    iceChunk1,
    iceChunk2,
    step,
    horn,
    roar,
    debris1,
    debris2
};

// A monster climbs out of the ground and stamps two rows of pillars down. Its clip conducts the scene.
class trailerEAscript : public Component {
public:
    NEEDED_PART(mcmader);
    NEEDED_PART(mc4);
    PART(mcvorl);
    PART(mcvorl2);
    PART(mcvorl3);
    NEEDED_PART(mcslider);
    NEEDED_PART(mcsound);
    FIELD(List<std::string>, soundlist);
    FIELD(int, vorlke, 0);
    FIELD(int, stompindex, 0);

    void playsound(int ke);
    void trailerEAdone() { mcslider->setState(1); }
    void stompragezilla();

private:
    void start() override;
    void update() override;
    void sweepBeams();
    void driftClouds();
    float volumeOf(int ke) const;
    static void topple(const List<Obj>& row, std::initializer_list<int> pillars);

    List<Obj> mccloud, mcpebble, mcpillar1, mcpillar2, mclazer;
    float spde = 0;
};

COMPONENT(trailerEAscript);

static trailerEAscript& rise() { return Object::find("MADER")->get<trailerEAscript>(); }

RELAY(parentscript, trailerEAdone) { rise().trailerEAdone(); }
RELAY(parentscript, trailerEAstomp) { rise().stompragezilla(); }
RELAY(parentscript, playsoundtrailerwind) { rise().playsound(wind); }
RELAY(parentscript, playsoundtrailerdoomterra) { rise().playsound(doomterra); }
RELAY(parentscript, playsoundtrailerbirdflap) { rise().playsound(birdFlap); }
RELAY(parentscript, playsoundtrailertitle) {
    if (rise().vorlke != 1) rise().playsound(title);
}
RELAY(parentscript, playsoundtrailercracked1) { rise().playsound(cracked1); }
RELAY(parentscript, playsoundtrailercracked2) { rise().playsound(cracked2); }
RELAY(parentscript, playsoundtrailercracked3) { rise().playsound(cracked3); }
RELAY(parentscript, playsoundtrailerazurathshown) { rise().playsound(azurathShown); }
RELAY(parentscript, playsoundtrailerazurathsplash) { rise().playsound(azurathSplash); }
RELAY(parentscript, playsoundtrailerazurathicechunk1) { rise().playsound(iceChunk1); }
RELAY(parentscript, playsoundtrailerazurathicechunk2) { rise().playsound(iceChunk2); }
RELAY(parentscript, playsoundtrailerrogathstep) { rise().playsound(step); }
RELAY(parentscript, playsoundtrailerazurath) { rise().playsound(step); }
RELAY(parentscript, playsoundtrailerhorn) { rise().playsound(horn); }
RELAY(parentscript, playsoundtrailerrogath) { rise().playsound(roar); }
RELAY(parentscript, playsoundtrailerdebris1) { rise().playsound(debris1); }
RELAY(parentscript, playsoundtrailerdebris2) { rise().playsound(debris2); }

void trailerEAscript::start() {
    vorlke = 4;
    for (const Obj& child : mcmader->children()) {
        if (child->nameHas("mccloud")) mccloud.add(child);
        if (child->nameHas("mcpebble")) mcpebble.add(child);
        if (child->nameHas("mcpillar1-")) mcpillar1.add(child);
        if (child->nameHas("mcpillar2-")) mcpillar2.add(child);
    }
    for (const Obj& child : mc4->children()) {
        if (!child->nameHas("mcfx")) continue;
        mclazer.add(child);
        child->sprite().color.a = Random::between(30, 99) / 100.f;
        spde = Random::between(250, 499) / 1000.f;
    }
    every(frameSeconds, [this] {
        sweepBeams();
        driftClouds();
    });
}

void trailerEAscript::update() {
    if (Input::released("KeypadEnter"))
        (vorlke == 4 ? mc4 : vorlke == 3 ? mcvorl3 : vorlke == 2 ? mcvorl2 : mcvorl)->setState(1);
}

void trailerEAscript::sweepBeams() {
    const Box view = Camera::view();
    for (const Obj& beam : mclazer) {
        beam->moveBy(spde, -spde);
        if (beam->x() > view.right + 2 || beam->y() < view.bottom - 2)
            beam->moveTo(somewhereBetween(view.left - 8, view.right - 2), view.top + 2);
    }
}

void trailerEAscript::driftClouds() {
    const Box view = Camera::view();
    for (const Obj& cloud : mccloud) {
        cloud->moveBy(0.001f, 0);
        if (cloud->x() > view.right + 2) cloud->setX(view.left - 2);
    }
}

float trailerEAscript::volumeOf(int ke) const {
    if (ke == step) return (stompindex + 1) * 0.15f;
    return ke == doomterra ? 0.2f : ke == title ? 0.3f : 0.5f;
}

void trailerEAscript::playsound(int ke) {
    if (ke == wind) mcsound->sound().play();
    Sound::play({soundlist[ke]}, volumeOf(ke));
}

void trailerEAscript::stompragezilla() {
    ++stompindex;
    for (const Obj& pebble : mcpebble) {
        pebble->body().fixed = false;
        pebble->body().velocity = {Random::between(-100, 99) / 1000.f, Random::between(700, 849) * stompindex / 1000.f};
    }
    switch (stompindex) {
        case 2: return topple(mcpillar1, {0});
        case 3: playsound(debris1); return topple(mcpillar1, {1});
        case 4:
            playsound(debris2);
            topple(mcpillar1, {2});
            return topple(mcpillar2, {0, 1});
        case 5: topple(mcpillar1, {3, 4}); return topple(mcpillar2, {2, 3});
        default: return;
    }
}

// The body drops it from its stump, the clip tips it over.
void trailerEAscript::topple(const List<Obj>& row, std::initializer_list<int> pillars) {
    for (const int pillar : pillars) {
        row[pillar]->body().fixed = false;
        row[pillar]->setState(1);
    }
}

}  // namespace trailers
