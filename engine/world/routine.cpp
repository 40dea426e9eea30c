#include "engine/world/routine.h"

#include "engine/world/standstill.h"
#include "engine/world/world.h"

#include <deque>
#include <map>
#include <utility>

namespace engine {
namespace {

struct Slot {
    std::function<void()> step;
    Component* owner = nullptr;
    Object* object = nullptr;
    uint32_t activation = 0, life = 1;
    int period = 1;
    bool repeats = false, stopped = false;

    bool running() const { return !stopped && object->activation() == activation; }
};

// A slot is freed only when its turn comes, so a step can never pull itself away.
struct Timetable {
    std::deque<Slot> slots;
    std::vector<uint32_t> free, nextFrame, due;
    std::map<long, std::vector<uint32_t>> later;
    long lastRun = 0;
    Routine current;

    void schedule(uint32_t slot, int frames) {
        if (frames == 1 && lastRun == World::frame()) nextFrame.push_back(slot);
        else later[World::frame() + frames].push_back(slot);
    }
    bool held(uint32_t index) const { return slots[index].running() && Standstill::holds(*slots[index].object); }
    // A frame of standstill does not count for the waits that it holds.
    void putOffHeld() {
        for (const auto& [frame, waiting] : std::exchange(later, {}))
            for (const uint32_t index : waiting) later[frame + held(index)].push_back(index);
    }
    void release(uint32_t index) {
        ++slots[index].life;
        slots[index].step = nullptr;
        free.push_back(index);
    }
};
Timetable& timetable = *new Timetable;

}  // namespace

int framesOf(float seconds) { return std::max(1, static_cast<int>(std::ceil(seconds * 100.0 - 0.001))); }

bool Routine::running() const {
    return life != 0 && timetable.slots[slot].life == life && timetable.slots[slot].running();
}

void Routine::stop() const {
    if (running()) timetable.slots[slot].stopped = true;
}

void Routine::setPeriod(float seconds) const {
    if (running()) timetable.slots[slot].period = framesOf(seconds);
}

Routine Routine::current() { return timetable.current; }

Routine Routines::start(Component& owner, float seconds, bool repeats, std::function<void()> step) {
    if (!owner.object.alive() || !owner.object.active()) return {};
    if (timetable.free.empty()) {
        timetable.free.push_back(static_cast<uint32_t>(timetable.slots.size()));
        timetable.slots.emplace_back();
    }
    Routine handle;
    handle.slot = timetable.free.back();
    timetable.free.pop_back();
    Slot& slot = timetable.slots[handle.slot];
    handle.life = slot.life;
    slot = {std::move(step), &owner, &owner.object, owner.object.activation(), slot.life, framesOf(seconds), repeats};
    timetable.schedule(handle.slot, slot.period);
    return handle;
}

void Routines::runDue() {
    if (Standstill::on()) timetable.putOffHeld();

    // Those in `later` were started before those in `nextFrame`.
    std::vector<uint32_t>& due = timetable.due;
    due.clear();
    if (auto waiting = timetable.later.extract(World::frame()))
        due.assign(waiting.mapped().begin(), waiting.mapped().end());
    due.insert(due.end(), timetable.nextFrame.begin(), timetable.nextFrame.end());
    timetable.nextFrame.clear();
    timetable.lastRun = World::frame();

    for (const uint32_t index : due) {
        if (timetable.held(index)) {
            timetable.nextFrame.push_back(index);
            continue;
        }
        Slot& slot = timetable.slots[index];
        if (slot.running()) {
            timetable.current.slot = index;
            timetable.current.life = slot.life;
            World::guarded(*slot.object, slot.owner, slot.step);
        }
        if (slot.repeats && slot.running()) timetable.schedule(index, slot.period);
        else timetable.release(index);
    }
    timetable.current = {};
}

void Routines::forget() {
    for (const auto& [frame, waiting] : timetable.later)
        for (const uint32_t index : waiting) timetable.release(index);
    for (const uint32_t index : timetable.nextFrame) timetable.release(index);
    timetable.later.clear();
    timetable.nextFrame.clear();
    timetable.lastRun = 0;
}

}  // namespace engine
