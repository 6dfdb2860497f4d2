#include "game/room/items/LockController.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Object.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/controls/LockView.h"

namespace Zadodir {

using Tarvik::EventManager;

void LockController::Describe(Engine::Fields<LockController>& f) {
    f.List("tasks", &LockController::TasksToUnlock);
    f.List("fog", &LockController::Fog);
    f.Value("text_back", &LockController::TextBack);
    f.Value("text", &LockController::Text);
    f.Value("after_reward", &LockController::OpenAfterReward);
    f.List("starts", &LockController::StartAnimationsWhenUnlocked);
    f.Value("scroll_to", &LockController::StartPos);
}

bool LockController::IsLocked() const {
    const auto tasks = TaskManager::Instance();
    return !tasks || std::ranges::any_of(TasksToUnlock, [&](const std::string& task) {
        return !tasks->IsTaskCompleted(task);
    });
}

void LockController::Init(RoomStarter&) {
    _lockView = Owner().GetBelow<LockView>(Engine::Inactive::Include);
    if (StartPos == Engine::Vec2()) StartPos = Owner().Position().XY();
}

void LockController::PostInit(RoomStarter&) {
    ShowLocked(IsLocked());
    EventManager::Subscribe<TaskCompleted>(this, &LockController::OnTaskCompleted);
    EventManager::Subscribe<RewardWindow_PlayItemsAnimCompleted>(this, &LockController::OnRewardsSeen);
}

void LockController::ShowLocked(bool isLocked) {
    for (const auto& fog : Fog) fog->Owner().SetActive(isLocked);
    if (TextBack) TextBack->Owner().SetActive(isLocked);
    if (Text) Text->Owner().SetActive(isLocked);
    for (const auto& animation : StartAnimationsWhenUnlocked) animation->SetupPause(isLocked);
    if (!_lockView) return;
    _lockView->Owner().SetActive(isLocked);
    if (isLocked) _lockView->SetupLockedState();
}

void LockController::SetAlpha(float alpha) {
    for (const auto& fog : Fog) fog->SetAlpha(alpha);
    if (TextBack) TextBack->SetAlpha(alpha);
    if (Text) Text->SetAlpha(alpha);
}

void LockController::ReInit() {
    TweenHelper::ResetSequence(_sequence);
    SetAlpha(1);
    ShowLocked(IsLocked());
}

void LockController::OnTaskCompleted() {
    if (OpenAfterReward)
        _isCanShow = true;
    else
        TryUnlock();
}
void LockController::OnRewardsSeen() {
    if (_isCanShow) TryUnlock();
}

void LockController::TryUnlock() {
    if (!Owner().IsActive() || !_lockView || !_lockView->Owner().IsActive() || IsLocked()) return;
    EventManager::Fire(ScrollMoveTo{StartPos.X, StartPos.Y, false});
    TweenHelper::ReplaceSequence(this, _sequence);
    StartEffect();
    _lockView->PlayUnlockAnimation();
    constexpr float fogTime = 2, textTime = 1.67f;
    for (const auto& fog : Fog) _sequence.Join(FadeTo(fog, 0, fogTime));
    if (TextBack) _sequence.Join(FadeTo(TextBack, 0, textTime));
    if (Text) _sequence.Join(FadeTo(Text, 0, textTime));
    _sequence.CallAt(fogTime, {this, [this] {
                                   ShowLocked(IsLocked());
                                   StopEffect();
                               }});
}

}  // namespace Zadodir
