#include "engine/services/gameservices.h"

#include <algorithm>
#include <deque>

#include "engine/services/localservices.h"

namespace engine {
namespace {

struct Answer {
    long long dueFrame;
    std::function<void()> give;
};

long long frame = 0;
std::deque<Answer> underWay;
std::unique_ptr<GameServices> current;

}  // namespace

GameServices& GameServices::client() {
    if (!current) current = std::make_unique<LocalServices>();
    return *current;
}

void GameServices::deliverAnswers() {
    ++frame;
    while (!underWay.empty() && underWay.front().dueFrame <= frame) {
        const Answer answer = std::move(underWay.front());
        underWay.pop_front();
        answer.give();
    }
}

void GameServices::finish() {
    while (!underWay.empty()) deliverAnswers();
}

void GameServices::reset() {
    underWay.clear();
    current.reset();
}

void GameServices::answerLater(int frames, std::function<void()> answer) {
    underWay.push_back({frame + std::max(1, frames), std::move(answer)});
}

}  // namespace engine
