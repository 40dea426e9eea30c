#include "engine/drawing/sprite.h"

#include "engine/content/content.h"
#include "engine/world/blueprint.h"

namespace engine {
namespace {

Picture readPicture(Data data) {
    Picture picture;
    picture.name = data["name"].text();
    picture.size = data["size"].point().xy();
    picture.pivot = data["pivot"].point({0.5f, 0}).xy();
    picture.page = data["page"].whole(-1);
    const Data rect = data["rect"], box = data["box"];
    picture.rect = {rect[0].number(), rect[1].number(), rect[0].number() + rect[2].number(),
                    rect[1].number() + rect[3].number()};
    picture.box = {box[0].number(), box[1].number(), box[2].number(), box[3].number()};
    for (const Data point : data["outline"]) picture.outline.push_back(point.point().xy());
    return picture;
}

}  // namespace

const Picture* Picture::numbered(int number) {
    static const Data all = Content::pictures();
    static std::vector<std::unique_ptr<Picture>> pictures(all.size());
    if (number < 0 || number >= static_cast<int>(pictures.size())) return nullptr;
    if (!pictures[number]) pictures[number] = std::make_unique<Picture>(readPicture(all[number]));
    return pictures[number].get();
}

void Sprite::setPicture(const Template& from) {
    const std::optional<Sprite>& other = from.blueprint().sprite;
    picture = other ? other->picture : nullptr;
}

Box Sprite::box() const {
    const Vec2 pivot = picture ? picture->pivot : Vec2{0.5f, 0};
    return {-pivot.x * width(), -pivot.y * height(), (1 - pivot.x) * width(), (1 - pivot.y) * height()};
}

}  // namespace engine
