// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/CookingTimerHolder.h"
#include "game/kitchen/places/CookingTimerView.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/kitchen/places/KitchenPoolsHolder.h"
#include "game/kitchen/places/PlaceGroup.h"
#include "game/kitchen/places/TapListener.h"
#include "game/kitchen/places/TimerPoolsHolder.h"
#include "game/kitchen/places/TrashCan.h"

namespace Zadodir {

// Content can use a class by name once it is in one of these lists, so a new component needs an
// entry here and its header above. Bases such as PlaceBase and BaseCookingPlace have no entry.
void RegisterKitchenPlacesTypes() {
    ADD_TYPES(FoodPlace, PlaceGroup, CookingPlaceGroup, DishCombineGroup, FoodProvider, TapListener);
    ADD_TYPES(DefaultCookingPlace, SeparatedCookingPlace, CookingTimerHolder, CookingTimerView,
              CookingTimerParticles);
    ADD_TYPES(KitchenPoolsHolder, FoodPoolsHolder, TimerPoolsHolder, FlyingOrdersPool, FlyingPlacePoolItem,
              FlyingToOrderPlace, TrashCan);
}

}  // namespace Zadodir
