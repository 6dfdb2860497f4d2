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

    static constexpr int MaxMissedVisitors = 8;  // who found no seat and come a little later

    explicit KitchenVisitorsManager(KitchenStarter& starter);
    void DeInit() override;

    bool SpawnActive() const { return !_spawnPaused && !_spawnPausedTutorial; }
    Engine::Ref<Zadodir::VisitorsHolder> VisitorsHolder() const { return _starter->VisitorsHolder; }
    const std::deque<OrderModel>& LevelOrders() const { return _levelOrders; }  // left of this round
    std::optional<Tarvik::TimeDelta> VisitorSpawnTime() const;                  // as the level's config says
    bool IsAnybodyLeftToServe() const;                                          // here, or still to come
    float GetNewVisitorSpawnTime();                                             // seconds; uses it up

    void StartLevel();
    void StopSpawnVisitor();  // the level wants no more; when all have gone, Visitor_LastVisitorLeft comes
    void PauseSpawnVisitor(bool tutorial);
    void ResumeSpawnVisitor(bool tutorial);  // somebody comes at once, unless the other one still holds
    Engine::Promise<> FinishVisitors(bool tutorial);  // sends everybody away; until they have gone

    void PauseVisitors();
    void ResumeVisitors();
    // Somebody with an order of his own, on this seat.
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
