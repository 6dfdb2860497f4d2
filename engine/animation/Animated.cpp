#include "engine/animation/Animated.h"

#include "engine/core/Callback.h"
#include "engine/time/Clock.h"

namespace Engine {

Animated::~Animated() {
    StopAnimating();
}

void Animated::StartAnimating() {
    if (_place) return;
    auto& list = Animations::Current()._lists[static_cast<size_t>(_kind)];
    list.push_back(this);
    _place = list.size();
}

void Animated::StopAnimating() {
    if (_place) Animations::Current()._lists[static_cast<size_t>(_kind)][_place - 1] = nullptr;
    _place = 0;
}

void Animations::Step() {
    const float seconds = Clock::Current().Delta();
    for (auto& list : _lists) {
        for (size_t i = 0, count = list.size(); i < count; ++i) try {
                if (list[i] && !list[i]->_held) list[i]->Animate(seconds);
            } catch (const std::exception& failure) {
                LogListenerFailure(failure);
            }
        std::erase(list, nullptr);
        for (size_t i = 0; i < list.size(); ++i) list[i]->_place = i + 1;
    }
}

}  // namespace Engine
