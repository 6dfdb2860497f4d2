// Carries a finished dish to the visitor who has ordered it.
#pragma once

#include "game/core/basics/Pool.h"

namespace Zadodir {

class KitchenStarter;
class FlyingPlacePoolItem;

class FlyingToOrderPlace : public Engine::Component {
public:
    Engine::Ref<FlyingPlacePoolItem> PoolItem;  // goes back when it has arrived

    virtual void Init(KitchenStarter& /*starter*/) {}
};

class FlyingPlacePoolItem final : public PoolItemBase<FlyingPlacePoolItem> {
public:
    Engine::Ref<FlyingToOrderPlace> FlyingPlace() const { return Get<FlyingToOrderPlace>(); }
};

class FlyingOrdersPool final : public Pool<FlyingPlacePoolItem> {
public:
    static constexpr int PreheatCount = 12;

    // The template lies below the pool.
    void Init(Engine::Ref<KitchenStarter> kitchenStarter);

protected:
    void InitPoolItem(FlyingPlacePoolItem& item) override;

private:
    Engine::Ref<KitchenStarter> _ks;
};

}  // namespace Zadodir
