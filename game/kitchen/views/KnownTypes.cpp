// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/views/CustomPlaceView.h"
#include "game/kitchen/views/FoodProviderView.h"
#include "game/kitchen/views/WaiterHandHandler.h"

namespace Zadodir {

void RegisterKitchenViewsTypes() {
    ADD_TYPES(CustomPlaceView, FoodProviderView, WaiterHandHandler);
}

}  // namespace Zadodir
