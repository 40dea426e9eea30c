#include "engine/services/gameservices.h"

#include <algorithm>
#include <chrono>
#include <deque>
#include <future>
#include <thread>
#include <utility>

#include "engine/application/log.h"
#include "engine/input/input.h"
#include "engine/services/localservices.h"

namespace engine {
namespace {

using Time = std::chrono::steady_clock;

constexpr std::chrono::seconds longestClosing{5}, anHour{3600};
constexpr long long longestRest = 6000;  // in logic frames, as all below

struct Call {
    long long dueFrame;
    std::packaged_task<void()> work;  // empty once it has begun
    std::function<void()> answer;
    std::future<void> done = work.get_future();
};

long long frame = 0, lastPress = -longestRest;
std::deque<Call> underWay;  // only the first one's work has begun

// Never destroyed: the work that a closing game no longer waits for may still use it.
std::unique_ptr<GameServices>& current = *new std::unique_ptr<GameServices>;

// Who has pressed nothing for a minute is not playing, whatever stands on the screen.
void countPlayTime() {
    if (std::ranges::none_of(Key::all(), Input::pressed)) return;
    if (frame - lastPress < longestRest) GameServices::playTime += static_cast<std::uint64_t>(frame - lastPress);
    lastPress = frame;
}

// False while its work goes on.
bool answerFirst(Time::duration patience) {
    Call& first = underWay.front();
    if (first.work.valid()) std::thread(std::move(first.work)).detach();
    if (first.done.wait_for(patience) != std::future_status::ready) return false;
    Call call = std::move(first);
    underWay.pop_front();
    call.done.get();
    call.answer();
    return true;
}

}  // namespace

GameServices& GameServices::client() {
    if (!current) current = std::make_unique<LocalServices>();
    return *current;
}

void GameServices::deliverAnswers() {
    ++frame;
    countPlayTime();
    while (!underWay.empty() && underWay.front().dueFrame <= frame)
        if (!answerFirst(punctual ? anHour : Time::duration())) return;
}

void GameServices::finish() {
    const Time::time_point end = Time::now() + longestClosing;
    while (!underWay.empty())
        if (!answerFirst(end - Time::now())) return warn("The game services are too slow to wait for");
}

void GameServices::reset() {
    if (!underWay.empty() && !underWay.front().work.valid()) underWay.front().done.wait();
    underWay.clear();
    current.reset();
    playTime = 0;
    accountsGame = false;
    lastPress = frame - longestRest;
}

void GameServices::enqueue(int frames, std::function<void()> work, std::function<void()> answer) {
    underWay.push_back({frame + std::max(1, frames), std::packaged_task<void()>(std::move(work)), std::move(answer)});
}

}  // namespace engine
