/*
 * Shows a pooled food through the views found below its object, and hides them when it goes back.
 * A dish without dish views is shown as a plain food, and an order falls back from order views to
 * dish views and then to food views. The views receive this controller and can read its state,
 * such as IsFlyingFood, while they set themselves up.
 */
#include "game/kitchen/food/FoodController.h"

#include "engine/tween/Targets.h"
#include "framework/app/GraphicsOrderer.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/food/FoodViewBase.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;
using Tarvik::GraphicsOrderer;

void FoodController::Describe(Engine::Fields<FoodController>& f) {
    f.Value("food", &FoodController::Food);
    f.Value("upgrade", &FoodController::Upgrade);
}

void FoodController::Created() {
    // Inactive views are included, as they would otherwise be missed for good: the lists are
    // filled only here.
    _foodViews = Owner().AllBelow<IFoodViewBase>(Inactive::Include);
    _dishViews = Owner().AllBelow<IDishViewBase>(Inactive::Include);
    _orderViews = Owner().AllBelow<IOrderViewBase>(Inactive::Include);
}

static void SetupOrder(IViewBase& view, const Ref<GraphicsOrderer>& orderer) {
    // Without an orderer the view keeps its own sorting.
    if (orderer) view.SetupOrderInLayer(orderer->SortingLayer, orderer->StartIndex);
}

void FoodController::ShowFood(Ref<GraphicsOrderer> orderer) {
    if (_foodViews.empty()) Tarvik::Log::TraceError(GameLogTag::Foods, this, "Can't display food");
    for (const Ref<IFoodViewBase>& view : _foodViews) {
        view->ShowFood(*this);
        // Must follow ShowFood, because showing can set a layer too, as
        // CommonAnimationFoodView::Play does.
        SetupOrder(*view, orderer);
    }
}

void FoodController::ShowDish(const std::vector<FoodModel>& foods, Ref<GraphicsOrderer> orderer) {
    if (_dishViews.empty()) return ShowFood(orderer);
    for (const Ref<IDishViewBase>& view : _dishViews) {
        view->ShowDish(*this, foods);
        SetupOrder(*view, orderer);
    }
}

void FoodController::ShowOrder(const std::vector<FoodModel>& foods, Ref<GraphicsOrderer> orderer) {
    for (const Ref<IOrderViewBase>& view : _orderViews) {
        view->ShowOrder(*this, foods);
        SetupOrder(*view, orderer);
    }
    // The checks run from left to right and stop at the first kind of view that exists, so the
    // error is logged only if there is none.
    if (_orderViews.empty() && !ShowDishOrder(foods) && !ShowFoodOrder())
        Tarvik::Log::TraceError(GameLogTag::Foods, this, "Can't display food in order");
}

bool FoodController::ShowDishOrder(const std::vector<FoodModel>& foods) {
    for (const Ref<IDishViewBase>& view : _dishViews)
        view->ShowDishOrder(*this, foods, MaxWidthOrder, MaxHeightOrder);
    // Tells whether there are dish views, not whether they showed anything.
    return !_dishViews.empty();
}

bool FoodController::ShowFoodOrder() {
    for (const Ref<IFoodViewBase>& view : _foodViews)
        view->ShowFoodInOrder(*this, MaxWidthOrder, MaxHeightOrder);
    return !_foodViews.empty();
}

void FoodController::HideAll() {
    for (const Ref<IFoodViewBase>& view : _foodViews) view->Hide();
    for (const Ref<IDishViewBase>& view : _dishViews) view->Hide();
    for (const Ref<IOrderViewBase>& view : _orderViews) view->Hide();
    // Cleared so that the next use from the pool doesn't start as a flying food.
    IsFlyingFood = false;
}

void FoodController::FlyIn(Engine::Vec3 from) {
    constexpr float Duration = 0.18f, Height = 90;
    Ref<Engine::Object> self = &Owner();
    // The goal is the current position, so the food must be placed there before this call.
    const Engine::Vec3 goal = self->Position();
    // The path peaks halfway across, above the higher end: from (0, 0) to (200, 100) it passes
    // (100, 190).
    const Engine::Vec3 top{(from.X + goal.X) / 2, std::max(from.Y, goal.Y) + Height, goal.Z};
    self->SetPosition(from);
    self->SetLocalScale({0.8f, 0.8f, 1});
    // The flight isn't paused with the game.
    TweenHelper::ReplaceSequence(this, _flight);
    _flight.Append(Engine::MoveAlong(self, {top, goal}, Duration))
        .Join(Engine::ScaleTo(self, 1, Duration).Ease(Engine::Ease::OutBack));
}

void FoodController::ReturnToPool() {
    // The flight ends first, so that it can't move an object that is already in the pool.
    TweenHelper::ResetSequence(_flight);
    PoolItemBase::ReturnToPool();
    // Comes after the return to the pool, so that AnimationHideFoodView finds its object inactive
    // and plays nothing.
    HideAll();
}

}  // namespace Zadodir
