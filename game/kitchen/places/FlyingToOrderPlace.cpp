#include "game/kitchen/places/FlyingToOrderPlace.h"

#include "game/core/scenes/starters/KitchenStarter.h"

namespace Zadodir {

void FlyingOrdersPool::Init(Engine::Ref<KitchenStarter> kitchenStarter) {
    _ks = kitchenStarter;
    Initialize(Owner().GetBelow<FlyingPlacePoolItem>(Engine::Inactive::Include), &Owner(), "FlyingPlace",
               PreheatCount);
}

void FlyingOrdersPool::InitPoolItem(FlyingPlacePoolItem& item) {
    item.FlyingPlace()->Init(*_ks);
    item.FlyingPlace()->PoolItem = &item;
}

}  // namespace Zadodir
