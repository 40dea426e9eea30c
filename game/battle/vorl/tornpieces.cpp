#include "game/battle/vorl/tornpieces.h"

#include "game/battle/cityobjects/match.h"
#include "game/battle/effects/amount.h"
#include "game/battle/effects/effects.h"
#include "game/battle/effects/missilescript.h"
#include "game/battle/shots/attackkind.h"
#include "game/battle/vorl/targets.h"

namespace battle {

namespace {

const Template fxspacejawrock{"fxspacejawrock"}, fxaliensuck{"fxaliensuck"};

// Plants and flesh have no bricks in them, which the later looks are.
constexpr int softLooks = 3, allLooks = 5;

void dressBrick(Object& brick, const Object& source) {
    static const Match soft{Content::table("buildingblows")["soft"]};
    brick.setState(Random::below(soft(source.name()) ? softLooks : allLooks));
}

void dressMote(Object& mote) {
    mote.setState(Random::below(3));
    mote.sprite().color = Random::half()   ? Color::bytes(255, 0, 0)
                          : Random::half() ? Color::bytes(255, 235, 4)
                                           : Color::white;
}

const AttackSteps words{
    {"tearpieces", [](const Impact& impact) { createspacejawrock(impact.other, impact.at, "vorl", *battle->mcvorl); }}};

}  // namespace

void createspacejawrock(Object& obje, Vec3 targetpos, std::string_view tipe, Object& objme) {
    const Object& body = Targets::cektargetrealbody(obje);
    const Vec2 size = body.hasSprite() ? Vec2{body.sprite().width(), body.sprite().height()} : Vec2{};
    const bool motes = tipe == "pet";
    for (int left = ceilwhole(5.f / Effects::quality()); left > 0; --left) {
        const Vec3 from{obje.x() + size.x * (hundredths(10, 89) - 0.5f), obje.y() + size.y * hundredths(10, 89)};
        Object& piece = spawn(motes ? fxaliensuck : fxspacejawrock, from, objme);
        if (motes) dressMote(piece);
        else dressBrick(piece, obje);
        missilescript& mover = piece.get<missilescript>();
        mover.aim(from, targetpos, 0.05f);
        mover.gotimer();
    }
}

}  // namespace battle
