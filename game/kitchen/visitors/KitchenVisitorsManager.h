// Sends the guests of a level to free seats.
#pragma once

#include <deque>
#include <optional>

#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/visitors/VisitorsHolder.h"

namespace Zadodir {

class KitchenVisitorsManager final : public CommonVisitorsManager {
public:
    static Engine::Ref<KitchenVisitorsManager> Instance() { return FindManager<KitchenVisitorsManager>(); }

    static constexpr int MaxMissedVisitors = 8;  // at most this many guests wait for a free seat

    explicit KitchenVisitorsManager(KitchenStarter& starter);

    bool SpawnActive() const { return !_spawnPaused && !_spawnPausedTutorial; }
    Engine::Ref<Zadodir::VisitorsHolder> VisitorsHolder() const { return _starter->VisitorsHolder; }
    // The orders of the next guests. A new list is made when this one is empty.
    const std::deque<OrderModel>& LevelOrders() const { return _levelOrders; }
    std::optional<Tarvik::TimeDelta> VisitorSpawnTime() const;
    bool IsAnybodyLeftToServe() const;  // true if guests still come, or one waits for food
    // In seconds. Each call takes the next value from the level's list, if there is one.
    float GetNewVisitorSpawnTime();

    void StartLevel();
    void StopSpawnVisitor();  // Visitor_LastVisitorLeft is fired when all seats are free
    void PauseSpawnVisitor(bool tutorial);
    // The next guest is due at once, unless spawning is still paused for the other value of `tutorial`.
    void ResumeSpawnVisitor(bool tutorial);
    // Stops the spawning, sends all guests away, and resolves when all seats are free.
    Engine::Promise<> FinishVisitors(bool tutorial);

    void PauseVisitors();
    void ResumeVisitors();
    bool SpawnSpecialOrderVisitor(bool force, bool pauseTimer,
                                  Engine::Ref<VisitorOrderController> orderController,
                                  const std::vector<std::string>& aliases);
    void Cheat_CompleteOrder() { VisitorsHolder()->Cheat_CompleteNextOrderItem(); }

private:
    void OnSpawnerTick();
    bool SpawnNext();
    bool SpawnVisitor();
    bool AreTheLastOnTheirWay() const;
    void StartTicker(void (KitchenVisitorsManager::*onEnd)());
    void StopSpawning(bool tutorial);
    void ResumeAfterStart() { ResumeSpawnVisitor(false); }
    Engine::Promise<> IsAllVisitorsLeft() const;
    void FireWhenLastHasLeft();
    Engine::Task RetryMissed();

    Engine::Ref<KitchenStarter> _starter;
    Engine::TaskHandle _retries;
    int _missedSpawnCount = 0;
    Engine::Owned<CallbackTimer> _spawnTicker;
    std::deque<float> _spawnTimes;
    bool _spawnPaused = false, _spawnPausedTutorial = false;
    std::deque<OrderModel> _levelOrders;
    bool _toldOfNoOrders = false;
};

}  // namespace Zadodir
