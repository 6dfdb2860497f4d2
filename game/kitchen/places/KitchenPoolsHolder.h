// Finds the kitchen's pools, which keep food, cooking timers and flying dishes ready for use.
#pragma once

#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class KitchenPoolsHolder final : public BaseKitchenComponent {
public:
    Engine::Ref<Zadodir::FoodPoolsHolder> FoodPoolsHolder() const;
    Engine::Ref<Zadodir::TimerPoolsHolder> TimerPoolsHolder() const;
    Engine::Ref<Zadodir::FlyingOrdersPool> FlyingOrdersPool() const;

    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    bool _isInit = false;
};

}  // namespace Zadodir
