#include "game/kitchen/views/CustomPlaceView.h"

#include "game/core/state/GameState.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Ref;

void CustomPlaceView::Init(KitchenStarter&) {
    _foodControllers = Owner().AllBelow<FoodController>(Engine::Inactive::Include);
    for (const Ref<FoodController>& food : _foodControllers)
        food->GetUpgradeLevel = [](const std::string& upgrade) {
            auto upgrades = UpgradeManager::Instance();
            return upgrades ? upgrades->GetCurrentUpgradeLevel(upgrade) : -1;
        };
}

Ref<FoodController> CustomPlaceView::FindCustomView(const FoodController& food) {
    for (const Ref<FoodController>& own : _foodControllers)
        if (own && *own == food) return own;
    return {};
}

void CustomPlaceView::Hide(const FoodController& food) {
    if (Ref<FoodController> own = CustomPlaceView::FindCustomView(food)) own->HideAll();
}

// ---- CustomPlaceViewGroup

void CustomPlaceViewGroup::Describe(Engine::Fields<CustomPlaceViewGroup>& f) {
    f.List("views", &CustomPlaceViewGroup::CustomPlaceViews);
}

// Also initialises views that aren't active yet, which KitchenStarter leaves out.
void CustomPlaceViewGroup::Init(KitchenStarter& starter) {
    for (const Ref<CustomPlaceView>& view : CustomPlaceViews)
        if (view) view->Init(starter);
}
void CustomPlaceViewGroup::PostInit(KitchenStarter& starter) {
    for (const Ref<CustomPlaceView>& view : CustomPlaceViews)
        if (view) view->PostInit(starter);
}

Ref<FoodController> CustomPlaceViewGroup::FindCustomView(const FoodController& food) {
    std::erase_if(CustomPlaceViews,
                  [](const Ref<CustomPlaceView>& view) { return !view || !view->ActiveInHierarchy(); });
    for (const Ref<CustomPlaceView>& view : CustomPlaceViews)
        if (Ref<FoodController> found = view->FindCustomView(food)) return found;
    return {};
}

void CustomPlaceViewGroup::Hide(const FoodController& food) {
    for (const Ref<CustomPlaceView>& view : CustomPlaceViews)
        if (view) view->Hide(food);
}

}  // namespace Zadodir
