// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/kitchen/food/AnimatedFoodViews.h"
#include "game/kitchen/food/KitchenRecipes.h"
#include "game/kitchen/food/ObjectFoodViews.h"
#include "game/kitchen/food/SpriteFoodViews.h"

namespace Zadodir {

// A new view class must be added here before content can name it. Entry structs such as
// SpriteFoodViewInfo aren't listed, as they are read through the Describe of the view that holds
// them.
void RegisterKitchenFoodTypes() {
    ADD_TYPES(FoodController, KitchenRecipes);
    ADD_TYPES(SpriteFoodView, SpriteFoodViewGlowing, DependentSpriteFoodView, ObjectFoodView,
              MultipleObjectsFoodView, TemplateFoodView, AnimationFoodView, AnimationHideFoodView,
              EmptyFoodView, TransformFoodView);
    ADD_TYPES(SpriteDishView, SpriteDishDependView, AnimationDishDependView, TransformDishView);
    ADD_TYPES(SpriteOrderView, DependentSpriteOrderView, TransformOrderView);
}

}  // namespace Zadodir
