// Testers' options for kitchens, such as winning, losing and serving guests.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/kitchen/places/IPlace.h"
#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

// Stands in for the place or guest that has broken a limit. When a tester breaks the limit, a second chance
// has nothing to undo in the kitchen.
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

    static inline bool _isAutoplayActive = false;  // static, so that it stays on in the next level
    DummyLimitFixable _fixable;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
