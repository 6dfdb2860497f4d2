// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/places/CookingTimerView.h"
#include "game/kitchen/places/FlyingToOrderPlace.h"
#include "game/kitchen/places/FoodPoolsHolder.h"
#include "game/kitchen/places/TimerPoolsHolder.h"

namespace Zadodir {

void RegisterKitchenPlacesTypes() {
    ADD_TYPES(CookingTimerView, FlyingToOrderPlace, FlyingPlacePoolItem, FlyingOrdersPool, FoodPoolsHolder,
              TimerPoolsHolder);
}

}  // namespace Zadodir
