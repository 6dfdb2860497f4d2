// The classes of this folder that files can name.
#include "game/GameTypes.h"

#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/food/KitchenRecipes.h"

namespace Zadodir {

void RegisterKitchenFoodTypes() {
    ADD_TYPES(FoodController, KitchenRecipes);
}

}  // namespace Zadodir
