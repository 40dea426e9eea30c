
namespace battle {

// Narrows a beam to nothing, a tenth of its full width a step, and removes it.
class lazeranimationscript : public Component {
    void start() override {
        every(frameSeconds, [this] {
            float width = object.scale().y;
            if (runsOut(width, 0.1f)) object.destroy();
            else object.setScaleY(width);
        });
    }
};

COMPONENT(lazeranimationscript);

}  // namespace battle
