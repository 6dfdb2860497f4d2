#include "game/room/tasks/ImprovementPointsUI.h"

#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

int32_t ImprovementPointsUI::TaskPoints() const {
    auto tasks = TaskManager::Instance();
    return tasks ? tasks->TaskPoints() : 0;
}

void ImprovementPointsUI::Init() {
    FlyingRewardTarget::Init();
    _counter = Owner().GetBelow<TextWrapper>(Engine::Inactive::Include);
    ShowPoints(TaskPoints());
    Tarvik::EventManager::Subscribe<TaskPointsChanged>(this, &ImprovementPointsUI::OnPointsChanged);
}

void ImprovementPointsUI::ShowPoints(int32_t points) {
    if (_counter) _counter->SetupText(points);
}

void ImprovementPointsUI::OnPointsChanged(const TaskPointsChanged& e) {
    ShowPoints(e.Stars);
}

void ImprovementPointsUI::SetupCounterAnimation(int changeAmount) {
    const int32_t points = std::max(TaskPoints(), 0);
    ShowPoints(std::clamp(points - changeAmount, 0, points));
}

void ImprovementPointsUI::StartAnimation() {
    if (!_counter) return;
    _counter->ResetSequence();
    _counter->CreateSequence().Append(
        Engine::PunchScale(&_counter->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 3, .Elasticity = 1}));
    ShowPoints(TaskPoints());
}

}  // namespace Zadodir
