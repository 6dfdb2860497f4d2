// What the testers' panel offers in a kitchen: to win and lose, and to have the guests served.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/kitchen/places/IPlace.h"
#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

// Stands for what has broken a limit when nothing has.
class DummyLimitFixable final : public Engine::Referable, public ILoseByLimitFixable {
public:
    void FixLoseByLimit(LevelLimitType) override {}
};

class KitchenDebugGroup final : public BaseDebugOptionsGroup {
public:
    List Options() override;
    void Init() override;
    void DeInit() override;

private:
    void LoseLevelByLimit();
    void AutoplayLevel();
    void PlayBySelf();
    void CompleteVisitorOrders();

    static inline bool _isAutoplayActive = false;  // also in the next level
    DummyLimitFixable _fixable;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
