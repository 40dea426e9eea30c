#include "tests/benches/crowds.h"

#include "engine/drawing/painter.h"
#include "tests/support/stage.h"

#include <sys/resource.h>

#include <chrono>
#include <cstdio>
#include <ctime>

namespace tests {
namespace {

const Template shot{"exampleshot"}, target{"exampletarget"};
const Template dot{"exampledot"}, blast{"exampleblast"}, house{"examplehouse"}, pulser{"examplepulse"};
constexpr Vec3 worldSize{12.8f, 7.2f};
constexpr int frames = 1000;
long contacts = 0, pulses = 0;

// Each slot has a stream of its own, so that the count of contacts does not depend on the order of steps.
struct Slot {
    const Template* kind;
    Obj parent;
    uint64_t stream;

    double draw() { return static_cast<double>(stream = stream * 16807 % 2147483647) / 2147483647; }
    Object& fill(double lifeSeconds);
};

// Flies straight, turns round at the world's edges, and hands its slot to a fresh copy when its life is over.
class drifter : public Component {
public:
    Slot* slot = nullptr;
    double x = 0, y = 0, speedX = 0, speedY = 0, lifeSeconds = 0;

    void awake() override {
        every(0.01f, [this] { step(); });
    }
    void entered(Object&) override { contacts += slot->kind == &shot || slot->kind == &blast; }
    void pulse() { ++pulses; }

private:
    static void advance(double& place, double& speed, double edge) {
        place += speed * 0.01;
        if (place >= 0 && place <= edge) return;
        place = place < 0 ? -place : 2 * edge - place;
        speed = -speed;
    }

    void step() {
        advance(x, speedX, 12.8);
        advance(y, speedY, 7.2);
        object.moveTo(static_cast<float>(x), static_cast<float>(y));
        lifeSeconds -= 0.01;
        if (lifeSeconds > 0) return;
        object.destroy();
        slot->fill(0.995);
    }
};
COMPONENT(drifter);
OPERATION(drifter, pulse);

Object& Slot::fill(double lifeSeconds) {
    const double x = 12.8 * draw(), y = 7.2 * draw();
    Object& object = spawn(*kind, {static_cast<float>(x), static_cast<float>(y)}, *parent);
    drifter& script = object.add<drifter>();
    script.slot = this;
    script.x = x;
    script.y = y;
    script.speedX = 4 * draw() - 2;
    script.speedY = 4 * draw() - 2;
    script.lifeSeconds = lifeSeconds;
    return object;
}

// The lives are staggered, so that a hundredth of the crowd is replaced in each frame.
std::vector<Slot> fillWorld(int count, const Template& (*kindOf)(int), bool ownParents) {
    std::vector<Slot> slots(count);
    uint64_t seed = 12345;
    Obj parent;
    for (int i = 0; i < count; ++i) {
        seed = seed * 48271 % 2147483647;
        if (ownParents || !parent) parent = Object::create("slot", worldSize * 0.5f);
        slots[i] = {&kindOf(i), parent, seed};
        slots[i].fill((37 * i % 100 + 0.5) * 0.01);
    }
    return slots;
}

template <class Work>
double millisecondsOf(Work work) {
    const auto begun = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begun).count();
}

double percentile(std::vector<double> times, size_t percent) {
    std::ranges::sort(times);
    return times[times.size() * percent / 100];
}

long peakMegabytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss / 1024;
}

}  // namespace

void benchHeavy(int objects) {
    Stage stage;
    Camera::object().moveTo(worldSize.x / 2, worldSize.y / 2);
    const auto kindOf = [](int i) -> const Template& {
        return i % 100 == 0 ? blast : i % 10 == 0 ? house : i % 6 == 1 ? pulser : dot;
    };
    const std::vector<Slot> slots = fillWorld(objects, kindOf, false);

    std::vector<double> logic, sorting, painting;
    Drawing drawing;
    Image canvas;
    for (int frame = 0; frame < frames; ++frame) {
        logic.push_back(millisecondsOf(World::step));
        if (frame % 10 != 0) continue;
        sorting.push_back(millisecondsOf([&] {
            World::beforePicture();
            drawWorld(drawing, 1280, 720);
        }));
        painting.push_back(millisecondsOf([&] { paintInSoftware(drawing, canvas); }));
    }
    std::printf(
        "heavy %d: logic frame %.3f ms, slowest hundredth %.3f ms; picture %.3f ms, and %.3f ms to paint it "
        "without a graphics card; %ld entered, %ld events; %ld MB\n",
        objects, percentile(logic, 50), percentile(logic, 99), percentile(sorting, 50), percentile(painting, 50),
        contacts, pulses, peakMegabytes());
}

void benchLoad(int count) {
    Stage stage;
    const std::vector<Slot> slots = fillWorld(
        count, [](int i) -> const Template& { return i % 10 == 0 ? shot : target; }, true);

    // Contacts come before routines in a logic frame, and this load counts them from the first move on.
    const auto switchColliders = [&slots](bool on) {
        for (const Slot& slot : slots) slot.parent->child(0).collider().setEnabled(on);
    };
    switchColliders(false);
    stage.step();
    switchColliders(true);

    const std::clock_t begun = std::clock();
    stage.step(frames);
    const double milliseconds = 1000.0 * static_cast<double>(std::clock() - begun) / CLOCKS_PER_SEC / frames;
    std::printf("load %d: %.3f ms a frame, %ld entered, %ld MB\n", count, milliseconds, contacts, peakMegabytes());
}

}  // namespace tests
