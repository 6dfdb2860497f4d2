/*
 * Ties the asset's two lists, cooking steps and dishes, to their keys.
 */
#include "game/kitchen/food/KitchenRecipes.h"

namespace Zadodir {

void KitchenRecipes::Describe(Engine::Fields<KitchenRecipes>& f) {
    f.List("cooking", &KitchenRecipes::Cooking);
    f.List("dishes", &KitchenRecipes::Dishes);
}

}  // namespace Zadodir
