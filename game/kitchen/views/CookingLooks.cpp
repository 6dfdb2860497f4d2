#include "game/kitchen/views/CookingLooks.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

void CookingLook::Describe(Engine::Fields<CookingLook>& f) {
    f.List("places", &CookingLook::CookingPlaces);
    f.Value("upgrade", &CookingLook::Upgrade);
    f.Value("idle_when_ready", &CookingLook::SetupIdleIfFoodReady);
    f.Value("changes_after_animation", &CookingLook::ChangeAfterCookingAnimation);
    f.Value("cooking_animation", &CookingLook::CookingAnimation);
}

void CookingLook::Init(KitchenStarter&) {
    auto upgrades = UpgradeManager::Instance();
    if (CookingPlaces.empty())
        if (Ref<BaseCookingPlace> place = Owner().GetAbove<BaseCookingPlace>()) CookingPlaces = {place};
    Prepare(upgrades ? upgrades->GetCurrentUpgradeLevel(Upgrade.Name) : -1);
    for (const Ref<BaseCookingPlace>& place : CookingPlaces) {
        place->OnCookingStarted.Subscribe(this, &CookingLook::OnStarted);
        place->OnCookingStopped.Subscribe(this, &CookingLook::OnStopped);
        place->OnStateChanged.Subscribe(this, &CookingLook::OnStateChanged);
    }
    Show(false);
    if (ChangeAfterCookingAnimation && CookingAnimation)
        CookingAnimation->OnCompleteAnimation.Subscribe(this, &CookingLook::ShowCooking);
}

void CookingLook::OnStarted() {
    if (!ChangeAfterCookingAnimation) Show(true);
}

void CookingLook::OnStopped() {
    if (std::none_of(CookingPlaces.begin(), CookingPlaces.end(),
                     [](const Ref<BaseCookingPlace>& place) { return place && place->IsCooking(); }))
        Show(false);
}

void CookingLook::OnStateChanged() {
    if (SetupIdleIfFoodReady &&
        std::all_of(CookingPlaces.begin(), CookingPlaces.end(),
                    [](const auto& place) { return !place || place->Place()->ContainsOnlyReady(); }))
        Show(false);
}

// ---- Objects

void CookingObjectView::Describe(Engine::Fields<CookingObjectView>& f) {
    f.Base<CookingLook>();
    f.List("objects", &CookingObjectView::LevelObjects);
}

void CookingObjectView::Prepare(int level) {
    for (const Ref<Engine::Object>& object : LevelObjects) {
        if (!object) continue;
        object->SetActive(false);
        _motion.HoldBelow(*object);
    }
    _current = AtLevel(LevelObjects, level);
}

void CookingObjectView::Show(bool cooking) {
    if (_current) _current->SetActive(cooking);
}

// ---- Pictures

void LevelCookingSprite::Describe(Engine::Fields<LevelCookingSprite>& f) {
    f.Value("cooking", &LevelCookingSprite::Cooking);
    f.Value("idle", &LevelCookingSprite::Idle);
}
void CookingStageDependentView::Describe(Engine::Fields<CookingStageDependentView>& f) {
    f.Base<CookingLook>();
    f.List("sprites", &CookingStageDependentView::LevelSprites);
}

void CookingStageDependentView::Prepare(int level) {
    _current = AtLevel(LevelSprites, level);
}

void CookingStageDependentView::Show(bool cooking) {
    if (LevelSprites.empty()) return;
    const auto& sprite = cooking && _current.Cooking ? _current.Cooking : _current.Idle;
    if (Ref<Engine::SpriteRenderer> picture = Get<Engine::SpriteRenderer>()) picture->SetSprite(sprite);
    if (Ref<Engine::Image> stretched = Get<Engine::Image>()) stretched->SetSprite(sprite);
}

}  // namespace Zadodir
