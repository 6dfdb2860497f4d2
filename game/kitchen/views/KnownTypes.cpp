// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/views/ComplexPouringAnimation.h"
#include "game/kitchen/views/CookingLooks.h"
#include "game/kitchen/views/CustomPlaceView.h"
#include "game/kitchen/views/EmbersSpriteEffect.h"
#include "game/kitchen/views/FoodProviderView.h"
#include "game/kitchen/views/KitchenBack.h"
#include "game/kitchen/views/KitchenSound.h"
#include "game/kitchen/views/Knickknack.h"
#include "game/kitchen/views/LimitHoleView.h"
#include "game/kitchen/views/RestaurantClosedSign.h"
#include "game/kitchen/views/WaiterHandHandler.h"

namespace Zadodir {

void RegisterKitchenViewsTypes() {
    ADD_TYPES(CustomPlaceView, CustomPlaceViewGroup, WaiterHandHandler, KitchenSound, ComboSounds);
    ADD_TYPES(SpriteFoodProviderView, AnimationFoodProviderView, AnimationFoodProviderPortionsView);
    ADD_TYPES(CookingAnimation, CookingAnimationDependingFoods, CookingSwitchAnimation, PlaceFillAnimation,
              CookingObjectView, CookingStageDependentView);
    ADD_TYPES(ComplexPouringAnimationBehaviour, ComplexDrinkCupAnimation, ComplexDrinkPouringAnimation,
              ComplexAddingPouringAnimation);
    ADD_TYPES(KitchenBack, KitchenBackSnapshot, LimitHoleView, RestaurantClosedSign, EmbersSpriteEffect,
              Knickknack);
}

}  // namespace Zadodir
