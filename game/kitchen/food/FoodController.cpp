#include "game/kitchen/food/FoodController.h"

#include "framework/utils/GraphicsOrderer.h"

namespace Zadodir {

using Engine::Sorting;

void FoodController::Describe(Engine::Fields<FoodController>& f) {
    f.Value("food", &FoodController::Food);
    f.Value("onPlace", &FoodController::OnPlace);
    f.Value("inFlight", &FoodController::InFlight);
    f.Value("inBubble", &FoodController::InBubble);
}

// What lies on a dish is drawn above what it lies on.
static Sorting Above(Sorting sorting, const std::vector<FoodModel>& foods, const FoodModel& food) {
    for (size_t i = 0; i < foods.size() && !(foods[i] == food); ++i) ++sorting.Order;
    return sorting;
}

void FoodController::ShowDish(const std::vector<FoodModel>& foods,
                              Engine::Ref<Tarvik::GraphicsOrderer> orderer) {
    ShowLook(Above(IsFlyingFood ? InFlight : OnPlace, foods, Food));
    if (orderer) orderer->ReorderSprites();
}

void FoodController::ShowOrder(const std::vector<FoodModel>& foods) {
    ShowLook(Above(InBubble, foods, Food));
}

void FoodController::ShowLook(Sorting sorting) {
    for (const auto& look : Owner().Children()) {
        look->SetActive(true);
        for (const auto& drawable : look->AllBelow<Engine::Drawable>(Engine::Inactive::Include))
            drawable->SetSorting(sorting);
    }
}

void FoodController::HideAll() {
    for (const auto& look : Owner().Children()) look->SetActive(false);
}

}  // namespace Zadodir
