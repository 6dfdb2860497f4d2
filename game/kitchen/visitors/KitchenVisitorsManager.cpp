#include "game/kitchen/visitors/KitchenVisitorsManager.h"

#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;

// Seconds between two guests: the default for levels without a usable value, and the minimum.
static constexpr float DefaultSpawnTime = 5, LeastSpawnTime = 0.1f;

KitchenVisitorsManager::KitchenVisitorsManager(KitchenStarter& starter) : _starter(&starter) {
    _retries = Engine::Tasks::Current().Start(this, RetryMissed());
}

// ---- Time between guests

std::optional<Tarvik::TimeDelta> KitchenVisitorsManager::VisitorSpawnTime() const {
    auto level = KitchenLevelManager::Instance();
    auto info = level ? level->CurrentLevelInfo() : nullptr;
    return info ? std::optional(info->Spawn) : std::nullopt;
}

float KitchenVisitorsManager::GetNewVisitorSpawnTime() {
    if (_spawnTimes.empty())
        if (auto balance = AutobalanceManager::Instance())
            _spawnTimes.assign(balance->Spawns().begin(), balance->Spawns().end());
    float seconds;
    if (!_spawnTimes.empty()) {
        seconds = _spawnTimes.front();
        _spawnTimes.pop_front();
    } else {
        auto configured = VisitorSpawnTime();
        seconds = configured ? configured->Sec() : DefaultSpawnTime;
    }
    seconds = GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect().GetSpawnTime(
        seconds);
    return seconds > 0 && std::isfinite(seconds) ? std::max(seconds, LeastSpawnTime) : DefaultSpawnTime;
}

void KitchenVisitorsManager::StartTicker(void (KitchenVisitorsManager::*onEnd)()) {
    _spawnTicker = Engine::MakeOwned<CallbackTimer>(VisitorsHolder(), GetNewVisitorSpawnTime(),
                                                    Engine::Callback<>{this, onEnd});
}

void KitchenVisitorsManager::StartLevel() {
    if (!VisitorsHolder()) return;  // the kitchen has no seats
    StartTicker(&KitchenVisitorsManager::ResumeAfterStart);
}

void KitchenVisitorsManager::OnSpawnerTick() {
    StartTicker(&KitchenVisitorsManager::OnSpawnerTick);
    if (!SpawnNext()) _missedSpawnCount = std::min(_missedSpawnCount + 1, MaxMissedVisitors);
}

// Lets in guests who found no free seat when they were due, even while the game is paused.
Engine::Task KitchenVisitorsManager::RetryMissed() {
    while (true) {
        Ref<PauseController> pause = PauseController::Instance();
        const bool waits = !SpawnActive() || !pause || pause->CurTimeScale() <= 0;
        if (waits) {
            co_await Engine::Seconds(0.1f);
        }
        // SpawnNext may end the spawning, which sets the count to 0.
        if (_missedSpawnCount > 0 && SpawnNext()) _missedSpawnCount = std::max(_missedSpawnCount - 1, 0);
        co_await Engine::Seconds(0.2f);
    }
}

// ---- Next guest

bool KitchenVisitorsManager::SpawnNext() {
    if (_levelOrders.empty()) _levelOrders = OrderModelCreator::GetOrderModels(*_starter->FoodPoolsHolder);
    if (SpawnActive()) return SpawnVisitor();
    FireWhenLastHasLeft();
    return false;
}

bool KitchenVisitorsManager::SpawnVisitor() {
    if (_levelOrders.empty()) {
        if (!std::exchange(_toldOfNoOrders, true))
            Log::TraceError(GameLogTag::Visitor, this, "The level has no orders, so nobody comes");
        return false;
    }
    Ref<VisitorOrderController> seat = VisitorsHolder()->FreeOrder();
    if (!seat || AreTheLastOnTheirWay()) return false;
    OrderModel order = std::move(_levelOrders.front());
    _levelOrders.pop_front();
    if (order.IsEmpty())
        Log::TraceError(GameLogTag::Visitor, VisitorsHolder().Get(), "Order IsEmpty");
    else
        VisitorsHolder()->SpawnVisitor(seat, order, false, false);
    EventManager::Fire(LevelOrdersAmountChanged{static_cast<int32_t>(_levelOrders.size())});
    return true;
}

// VisitorsAmount() still includes the guests who are walking in.
bool KitchenVisitorsManager::AreTheLastOnTheirWay() const {
    const auto level = LevelProcessManager::Instance();
    if (!level) return false;
    const auto byVisitors = level->CurLevelTypeHandler().As<VisitorsLevelTypeHandler>();
    return byVisitors && std::ranges::count_if(VisitorsHolder()->VisitorOrderControllers(),
                                               [](const auto& seat) { return seat->IsComing(); }) >=
                             byVisitors->VisitorsAmount();
}

bool KitchenVisitorsManager::SpawnSpecialOrderVisitor(bool force, bool pauseTimer,
                                                      Ref<VisitorOrderController> orderController,
                                                      const std::vector<std::string>& aliases) {
    if (!orderController) return false;
    if (!orderController->IsFree()) {
        Log::TraceError(GameLogTag::Visitor, orderController.Get(), "Somebody sits there already");
        return false;
    }
    OrderModel order = OrderModelCreator::GetSpecialOrder(*_starter->FoodPoolsHolder, aliases);
    if (order.IsEmpty()) {
        Log::TraceError(GameLogTag::Visitor, VisitorsHolder().Get(), "Order IsEmpty");
        return false;
    }
    VisitorsHolder()->SpawnVisitor(orderController, order, force, pauseTimer);
    return true;
}

// ---- End and pauses

void KitchenVisitorsManager::StopSpawning(bool tutorial) {
    (tutorial ? _spawnPausedTutorial : _spawnPaused) = true;
    _missedSpawnCount = 0;
    if (_spawnTicker) _spawnTicker->RemoveTimer();
}

bool KitchenVisitorsManager::IsAnybodyLeftToServe() const {
    if (!_spawnPaused) return true;
    return VisitorsHolder() &&
           std::ranges::any_of(VisitorsHolder()->VisitorOrderControllers(),
                               [](const auto& seat) { return seat->IsComing() || !seat->IsFreeOrder(); });
}

Promise<> KitchenVisitorsManager::IsAllVisitorsLeft() const {
    return VisitorsHolder() ? VisitorsHolder()->IsAllVisitorsLeft() : Promise<>::Resolved();
}

void KitchenVisitorsManager::FireWhenLastHasLeft() {
    Ref<KitchenVisitorsManager> self = this;
    IsAllVisitorsLeft().Then([self] {
        if (self && !self->SpawnActive()) EventManager::Fire(Visitor_LastVisitorLeft{});
    });
}

void KitchenVisitorsManager::StopSpawnVisitor() {
    StopSpawning(false);
    FireWhenLastHasLeft();
}

void KitchenVisitorsManager::PauseSpawnVisitor(bool tutorial) {
    StopSpawning(tutorial);
}

void KitchenVisitorsManager::ResumeSpawnVisitor(bool tutorial) {
    (tutorial ? _spawnPausedTutorial : _spawnPaused) = false;
    if (_spawnTicker) _spawnTicker->RemoveTimer();
    if (SpawnActive() && VisitorsHolder()) OnSpawnerTick();
}

Promise<> KitchenVisitorsManager::FinishVisitors(bool tutorial) {
    StopSpawning(tutorial);
    if (VisitorsHolder()) VisitorsHolder()->CloseAllOrders();
    return IsAllVisitorsLeft();
}

void KitchenVisitorsManager::PauseVisitors() {
    if (!VisitorsHolder()) return;
    for (const Ref<VisitorOrderController>& seat : VisitorsHolder()->VisitorOrderControllers()) {
        seat->PauseWalkAnimation();
        if (seat->Timer()) seat->Timer()->PauseTimer();
    }
}

void KitchenVisitorsManager::ResumeVisitors() {
    if (!VisitorsHolder()) return;
    const bool isPatient = VisitorsHolder::AnyInLevelBoostActive();
    for (const Ref<VisitorOrderController>& seat : VisitorsHolder()->VisitorOrderControllers()) {
        seat->ResumeWalkAnimation();
        if (!isPatient) seat->PlayTimer();
    }
}

}  // namespace Zadodir
