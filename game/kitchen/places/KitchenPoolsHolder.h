// Where a kitchen's pools lie: foods, cooking timers and dishes that fly.
#pragma once

#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class KitchenPoolsHolder final : public BaseKitchenComponent {
public:
    Engine::Ref<Zadodir::FoodPoolsHolder> FoodPoolsHolder() const;
    Engine::Ref<Zadodir::TimerPoolsHolder> TimerPoolsHolder() const;
    Engine::Ref<Zadodir::FlyingOrdersPool> FlyingOrdersPool() const;

    void Init(KitchenStarter& starter) override;  // once; the starter makes sure of it
    void PostInit(KitchenStarter&) override {}

private:
    bool _isInit = false;
};

}  // namespace Zadodir
