// Decides when the next guest of a level comes, and what he orders.
#pragma once

#include <deque>
#include <optional>

#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/visitors/VisitorsHolder.h"

namespace Zadodir {

class KitchenVisitorsManager final : public CommonVisitorsManager {
public:
    static Engine::Ref<KitchenVisitorsManager> Instance() { return FindManager<KitchenVisitorsManager>(); }

    static constexpr int MaxMissedVisitors = 8;  // at most this many guests who found no free seat come later

    explicit KitchenVisitorsManager(KitchenStarter& starter);
    void DeInit() override;

    bool SpawnActive() const { return !_spawnPaused && !_spawnPausedTutorial; }
    Engine::Ref<Zadodir::VisitorsHolder> VisitorsHolder() const { return _starter->VisitorsHolder; }
    // The remaining orders, before the list starts again.
    const std::deque<OrderModel>& LevelOrders() const { return _levelOrders; }
    std::optional<Tarvik::TimeDelta> VisitorSpawnTime() const;  // the config's value for this level
    bool IsAnybodyLeftToServe() const;                          // guests who are here or still to come
    float GetNewVisitorSpawnTime();  // in seconds; takes the next value from the list

    void StartLevel();
    void StopSpawnVisitor();  // when all guests have left, Visitor_LastVisitorLeft is fired
    void PauseSpawnVisitor(bool tutorial);
    // A guest comes at once, unless spawning is still paused for the other value of `tutorial`.
    void ResumeSpawnVisitor(bool tutorial);
    Engine::Promise<> FinishVisitors(bool tutorial);  // sends all guests away; resolves when they have left

    void PauseVisitors();
    void ResumeVisitors();
    // Lets a guest with a special order come to this seat.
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
