#include "game/kitchen/level/LevelTypeHandler.h"

#include "framework/events/EventManager.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- TimeLevelTypeHandler

TimeLevelTypeHandler::TimeLevelTypeHandler(float levelTime, float visitorsBlockTime)
    : _levelTime(levelTime), _spawnVisitorsBlockTime(visitorsBlockTime), _levelTimer(levelTime) {
    _subscriptions.When<Booster_Activated>(this, &TimeLevelTypeHandler::OnBoosterActivated);
    PublishStatus();
}

void TimeLevelTypeHandler::DeInit() {
    _subscriptions.End();
    _levelTimer.reset();
    StopClockSound();
}

Tarvik::TimeDelta TimeLevelTypeHandler::LevelTimeLeft() const {
    return _levelTimer ? Tarvik::TimeDelta::FromSec(_levelTimer->Interval - _levelTimer->Timer)
                       : Tarvik::TimeDelta::Zero;
}

float TimeLevelTypeHandler::PublishStatus() const {
    if (!_levelTimer) return 0;
    const float left = _levelTimer->Interval - _levelTimer->Timer;
    EventManager::Fire(LevelTypeProgress{.InfoToDisplay = std::to_string(static_cast<int>(left)),
                                         .MaxValue = _levelTimer->Interval,
                                         .CurValue = left,
                                         .CloseToEnd = left < 11,
                                         .RestaurantClosed = left < 5});
    return left;
}

void TimeLevelTypeHandler::Update() {
    const float left = PublishStatus();
    if (Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance();
        visitors && visitors->SpawnActive() && left < _spawnVisitorsBlockTime)
        visitors->StopSpawnVisitor();
    auto level = LevelProcessManager::Instance();
    if (!level) return;
    Ref<PauseController> pause = PauseController::Instance();
    const bool isHeard = left > 0 && left <= StartClockSound && !(pause && pause->IsPaused());
    if (_clockSoundPlaying && left <= 0 && !level->IsWon()) SoundHelper::PlaySound(SoundId("Alarm"));
    isHeard ? PlayClockSound() : StopClockSound();
    if (!level->IsLevelActive() || !_levelTimer) return;
    if (BrothwickContext::Instance().LoadingService().LoadingInProcess())
        return;  // the kitchen is hidden by the loading screen
    if (!_levelTimer->Tick(pause ? pause->CurDeltaTime() : 0)) return;

    _isLevelActive = false;
    if (level->IsCompleteLevelTarget()) return level->StartCompleteLevel(false);
    // Keeps the clock at 0, as Tick has just begun a new interval.
    _levelTimer.emplace(0.0f);
    EventManager::Fire(LevelAttempt_TimeLeft{});
}

void TimeLevelTypeHandler::PlayClockSound() {
    if (std::exchange(_clockSoundPlaying, true)) return;
    SoundHelper::PlayInPool(_clockSound, this, true);
}
void TimeLevelTypeHandler::StopClockSound() {
    if (std::exchange(_clockSoundPlaying, false)) SoundHelper::StopInPool(this);
}

void TimeLevelTypeHandler::OnBoosterActivated(const Booster_Activated& e) {
    if (e.BoosterType != BoosterType::AdditionalTime && e.BoosterType != BoosterType::AdTime) return;
    _isLevelActive = true;
    _levelTimer.emplace(LevelTimeLeft().Sec() + static_cast<float>(AddedBy(e.BoosterType)));
    if (Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance())
        visitors->ResumeSpawnVisitor(false);
}

// ---- VisitorsLevelTypeHandler

VisitorsLevelTypeHandler::VisitorsLevelTypeHandler(int32_t visitorsAmount)
    : _visitorsAmount(visitorsAmount), _initAmount(visitorsAmount) {
    _subscriptions.When<Booster_Activated>(this, &VisitorsLevelTypeHandler::OnBoosterActivated);
    _subscriptions.When<Visitor_Spawned>(this, &VisitorsLevelTypeHandler::OnVisitorSpawned);
    FireStatus();
}

void VisitorsLevelTypeHandler::DeInit() {
    _subscriptions.End();
    _lastVisitor.End();
}

void VisitorsLevelTypeHandler::FireStatus() {
    _visitorsAmount = std::max(_visitorsAmount, 0);
    EventManager::Fire(LevelTypeProgress{.InfoToDisplay = std::to_string(_visitorsAmount),
                                         .MaxValue = static_cast<float>(_initAmount),
                                         .CurValue = static_cast<float>(_visitorsAmount),
                                         .CloseToEnd = _visitorsAmount < 4,
                                         .RestaurantClosed = _visitorsAmount < 1});
}

void VisitorsLevelTypeHandler::OnVisitorSpawned(const Visitor_Spawned& e) {
    if (e.VisitorOrderController && e.VisitorOrderController->IsSpecial()) return;
    if (--_visitorsAmount <= 0) {
        if (Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance())
            visitors->StopSpawnVisitor();
        _lastVisitor.When<Visitor_LastVisitorLeft>(this, &VisitorsLevelTypeHandler::OnLastVisitorLeft);
    }
    FireStatus();
}

void VisitorsLevelTypeHandler::OnLastVisitorLeft() {
    _lastVisitor.End();
    auto level = LevelProcessManager::Instance();
    if (!level) return;
    if (level->IsCompleteLevelTarget())
        level->StartCompleteLevel(false);
    else
        EventManager::Fire(LevelAttempt_VisitorsLeft{});
}

void VisitorsLevelTypeHandler::OnBoosterActivated(const Booster_Activated& e) {
    if (e.BoosterType != BoosterType::AdditionalVisitors && e.BoosterType != BoosterType::AdVisitor) return;
    _visitorsAmount += AddedBy(e.BoosterType);
    FireStatus();
    if (Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance())
        visitors->ResumeSpawnVisitor(false);
}

void VisitorsLevelTypeHandler::DebugFreeVisitors() {
    _visitorsAmount = 0;
    Ref<KitchenVisitorsManager> visitors = KitchenVisitorsManager::Instance();
    if (!visitors) return;
    Ref<VisitorsLevelTypeHandler> self = this;
    visitors->FinishVisitors(false).Then([self] {
        if (self) self->OnLastVisitorLeft();
    });
}

}  // namespace Zadodir
