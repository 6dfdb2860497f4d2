/*
 * Puts pooled food objects on a place and gives them back, in three layers. ReceiveFoods takes an
 * object for each food, stores it, shows it and then calls OnFoodAdd; FreePlace returns the
 * objects, clears the list and calls OnFreePlace. The view layer chooses between a single food and
 * a dish, and lets a custom view supply substitutes. The last layer turns the two hooks into game
 * events. Init has to run before food arrives, because it creates the parent object for the foods.
 */
#include "game/kitchen/places/PlaceBase.h"

#include "framework/app/GraphicsOrderer.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/food/DishBuildingInfo.h"
#include "game/kitchen/places/AnimationKitchenUtils.h"
#include "game/kitchen/views/CustomPlaceView.h"
#include "game/messages/KitchenEvents.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Tarvik::EventManager;

// ---- PlaceCommonBase

void PlaceCommonBase::Describe(Engine::Fields<PlaceCommonBase>& f) {
    f.Value("show_view", &PlaceCommonBase::ShowView);
}

void PlaceCommonBase::Init(KitchenStarter& starter) {
    FoodPoolGetterBase::Init(starter);
    _dishBuilding = starter.DishBuildingInfo;
    PlaceForFoods = Object::Create("FoodControllers", &Owner());
    PlaceForFoods->SetActive(ShowView);
}

bool PlaceCommonBase::CanCombine(const std::vector<FoodModel>& addFoods) const {
    // AbleToCombine refuses a food that already lies here, so a dish with cheese takes no second
    // cheese. The building info then decides whether the new foods fit the present ones; without
    // it nothing can be added.
    return !IsEmpty() && PlaceInfo.AbleToCombine(addFoods) && _dishBuilding &&
           _dishBuilding->IsAbleToAdd(Info().FoodModels(), addFoods);
}

bool PlaceCommonBase::CanCombine(const FoodModel& food) const {
    return !food.IsEmpty() && !IsEmpty() && PlaceInfo.AbleToCombine(food) && _dishBuilding &&
           _dishBuilding->IsAbleToAdd(Info().FoodModels(), food);
}

Ref<FoodController> PlaceCommonBase::Take(const FoodModel& food, bool isFlyingFood) {
    Ref<FoodController> taken = GetFood(food, PlaceForFoods);
    taken->IsFlyingFood = isFlyingFood;
    return taken;
}

void PlaceCommonBase::ReceiveFood(const FoodModel& food, bool isFlyingFood) {
    ReceiveFoods(std::vector{food}, isFlyingFood);
}

void PlaceCommonBase::ReceiveFoods(const std::vector<FoodModel>& foods, bool isFlyingFood) {
    // The loop and the hook work on a copy, so they see the same foods even if the caller's vector
    // changes meanwhile.
    const std::vector<FoodModel> added = foods;
    for (const FoodModel& food : added) {
        PlaceInfo.Item.Foods.push_back(Take(food, isFlyingFood));
        // Shown again after each food, with the list so far: of two foods put on an empty place,
        // the first is shown as a single food, then both as a dish.
        if (ShowView) Show(PlaceInfo.Item.Foods);
    }
    OnFoodAdd(added);
}

void PlaceCommonBase::FreePlace(bool callEvent) {
    // The hook needs the objects while they are still on the place, to hide their substitutes.
    OnReturnToPool(PlaceInfo.Item.Foods);
    // Read before the list is cleared, since the event below still has to name the removed foods.
    std::vector<FoodModel> models = PlaceInfo.Item.FoodModels();
    ReturnToPool(PlaceInfo.Item.Foods);
    PlaceInfo.Item.Clear();
    // Comes last, so that a subscriber finds the place empty and can fill it again at once.
    if (callEvent) OnFreePlace(models);
}

// ---- PlaceCommonViewBase

void PlaceCommonViewBase::Describe(Engine::Fields<PlaceCommonViewBase>& f) {
    f.Base<PlaceCommonBase>();
    f.Value("custom_view", &PlaceCommonViewBase::CustomView);
    f.Value("show_shake_animation", &PlaceCommonViewBase::ShowShakeAnimation);
}

void PlaceCommonViewBase::Init(KitchenStarter& starter) {
    PlaceCommonBase::Init(starter);
    _orderer = Get<Tarvik::GraphicsOrderer>();
    // Needs the parent that the base Init has just created.
    if (CustomView) CustomView->Owner().SetParent(PlaceForFoods);
}

void PlaceCommonViewBase::OnReturnToPool(const Controllers& foods) {
    // Ends a running shake before the foods leave, so that it doesn't carry on over an emptied
    // place.
    _shakeSequence.Complete();
    if (CustomView)
        for (const Ref<FoodController>& food : foods)
            if (food) CustomView->Hide(*food);
}

Ref<FoodController> PlaceCommonViewBase::FindCustomFoodController(const FoodController& food) const {
    return CustomView ? CustomView->FindCustomView(food) : nullptr;
}

void PlaceCommonViewBase::Show(const Controllers& foods) {
    if (foods.empty()) return;
    foods.size() > 1 ? ShowDish(foods) : ShowFood(foods);
    // Foods that arrive before InitFinished is set appear without a shake.
    if (ShowShakeAnimation && InitFinished) ShakeAnimStart();
}

void PlaceCommonViewBase::ShowFood(const Controllers& foods) {
    if (Ref<FoodController> substitute = FindCustomFoodController(*foods[0]))
        substitute->ShowFood({});
    else
        foods[0]->ShowFood(_orderer);
}

void PlaceCommonViewBase::ShowDish(const Controllers& foods) {
    // Each food gets the models of the whole dish, not just its own.
    const std::vector<FoodModel> models = Info().FoodModels();
    for (const Ref<FoodController>& food : foods) {
        if (Ref<FoodController> substitute = FindCustomFoodController(*food))
            substitute->ShowDish(models, {});
        else
            food->ShowDish(models, _orderer);
    }
}

void PlaceCommonViewBase::ShakeAnimStart() {
    if (ShowShakeAnimation) AnimationKitchenUtils::PlayShakeAnim(this, _shakeSequence, Motion, PlaceForFoods);
}

// ---- PlaceBase

void PlaceBase::ThrowToTrash() {
    // Fired before the place is freed, so subscribers can still read which foods are thrown away.
    EventManager::Fire(Kitchen_TrashFood{this});
    FreePlace(true);
}

void PlaceBase::FixLoseByLimit(LevelLimitType limitType) {
    if (limitType == LevelLimitType::burn || limitType == LevelLimitType::trash) FreePlace(true);
}

void PlaceBase::OnFoodAdd(const std::vector<FoodModel>& foods) {
    EventManager::Fire(PlaceBase_PlaceReceivedFood{{this}, foods});
    // Looks at everything on the place, not just the added foods, and follows the event about
    // their arrival.
    if (ContainsBurnt()) EventManager::Fire(Kitchen_BurnFood{this});
}

void PlaceBase::OnFreePlace(const std::vector<FoodModel>& foodModels) {
    EventManager::Fire(PlaceBase_PlaceFreed{{this}, foodModels});
}

}  // namespace Zadodir
