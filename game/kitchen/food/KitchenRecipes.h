// The recipes of a kitchen; a data asset in the kitchen's own bundle.
//
//     KitchenRecipes
//       cooking
//         - {before=[Eggs_Raw] after=[Eggs_Ready]}
//         - {before=[Eggs_Ready] after=[Eggs_Burnt] timer=Burning}
//       dishes
//         - {first={food=Toast upper=[{food=Cheese upper=[{food=Ham}]} {food=Eggs_Ready}]}}
#pragma once

#include "engine/assets/DataAsset.h"
#include "game/kitchen/food/CombinationInfo.h"
#include "game/kitchen/food/DishBuildingInfo.h"

namespace Zadodir {

struct KitchenRecipes final : Engine::DataAsset {
    std::vector<StateModel> Cooking;        // if two recipes have the same `before`, the first one counts
    std::vector<DishBuildingModel> Dishes;  // which foods can lie on others

    static void Describe(Engine::Fields<KitchenRecipes>& f);
};

}  // namespace Zadodir
