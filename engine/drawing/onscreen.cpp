#include "engine/drawing/onscreen.h"

#include "engine/drawing/camera.h"

namespace engine {
namespace {

constexpr Vec2 designedHalfView{6.4f, 3.6f};
std::vector<Ref<OnScreen>> all;

const bool declared = ComponentType::of<OnScreen>().declare("onscreen", []() -> Component* { return new OnScreen; });

}  // namespace

void OnScreen::awake() {
    designedAt = object.localPosition();
    designedScale = object.scale();
    std::erase_if(all, [](const Ref<OnScreen>& one) { return !one; });
    all.emplace_back(this);
    place();
}

void OnScreen::placeAll() {
    for (const Ref<OnScreen>& one : all)
        if (one) one->place();
}

void OnScreen::place() {
    const Vec2 half{Camera::halfWidth(), Camera::halfHeight()};
    if (half == placedFor) return;
    placedFor = half;
    const float wide = half.x / designedHalfView.x, high = half.y / designedHalfView.y;
    const float size = fit == "contain" ? std::min(wide, high) : fit == "cover" ? std::max(wide, high) : 1;
    object.setScale(designedScale * size);
    object.setLocalPosition(
        {corner.x * half.x + designedAt.x * size, corner.y * half.y + designedAt.y * size, designedAt.z});
}

}  // namespace engine
