/*
 * Draws a food, a dish part or a guest's wish as one sprite that the upgrade level selects. The
 * show methods store the food in Fc before they choose a sprite, because CurUpgradeLevel reads
 * through Fc and gives -1 without it. ViewComponent then supplies the wrapper and creates its
 * child object on first use. Views for a limited space first show the sprite as usual and then
 * shrink or enlarge it with FitInto. The Dependent classes replace only LevelSprite and inherit
 * placement and layers.
 */
#include "game/kitchen/food/SpriteFoodViews.h"

#include "engine/graphics/Sprite.h"
#include "engine/tween/LookTargets.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/state/GameState.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

using Engine::Sprite;
using SpritePtr = std::shared_ptr<const Sprite>;
using Foods = std::vector<FoodModel>;

void SpriteFoodViewInfo::Describe(Engine::Fields<SpriteFoodViewInfo>& f) {
    f.Value("upgrade", &SpriteFoodViewInfo::Upgrade);
    f.List("sprites", &SpriteFoodViewInfo::LevelSprites);
}

// Looks up twice: `level`, from the food's own upgrade, picks the entry, and the current level of
// the upgrade named in that entry picks the sprite. The result is null as long as there is no
// UpgradeManager.
static SpritePtr ByTwoUpgrades(const std::vector<SpriteFoodViewInfo>& levels, int level) {
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades) return nullptr;
    const SpriteFoodViewInfo& entry = AtLevel(levels, level);
    return AtLevel(entry.LevelSprites, upgrades->GetCurrentUpgradeLevel(entry.Upgrade.Name));
}

// Uses the smaller of the two ratios, which keeps the proportions and stays within both limits. A
// sprite of 330 x 140 in a space of 165 x 140 gives min(0.5, 1) = 0.5. Small sprites are enlarged,
// as the scale isn't capped at 1. Without a sprite or with an empty size, the scale stays as it
// was, which also avoids a division by zero.
static void FitInto(SpriteWrapper& view, const SpritePtr& measured, float maxWidth, float maxHeight) {
    if (!measured || measured->Size.X <= 0 || measured->Size.Y <= 0) return;
    const float scale = std::min(maxWidth / measured->Size.X, maxHeight / measured->Size.Y);
    view.Owner().SetLocalScale({scale, scale, 1});
}

// ---- Foods -------------------------------------------------------------------------------------------

void SpriteFoodView::Describe(Engine::Fields<SpriteFoodView>& f) {
    f.List("sprites", &SpriteFoodView::LevelSprites);
    f.Value("order", &SpriteFoodView::SortingOrder);
    f.Value("offset", &SpriteFoodView::Offset);
    f.Value("mid_layer", &SpriteFoodView::NeedMidLayer);
}

SpritePtr SpriteFoodView::LevelSprite() const {
    return AtLevel(LevelSprites, CurUpgradeLevel());
}

void SpriteFoodView::ShowFood(FoodController& food) {
    Fc = &food;
    SpriteWrapper& view = ViewComponent();
    // Passes the view's own layer and order on every show, so a caller that wants others must call
    // SetupOrderInLayer afterwards.
    view.SetupSprite(LevelSprite(), NeedMidLayer ? "Kitchen/Mid" : FoodLayer, SortingOrder);
    view.Owner().SetLocalPosition(Offset);
    // Removes the scale that FitInto set if the food was last shown in an order.
    view.Owner().SetLocalScale({1, 1, 1});
}

void SpriteFoodView::ShowFoodInOrder(FoodController& food, float maxWidth, float maxHeight) {
    Fc = &food;
    // A virtual call, so a glowing food pulses in orders too. It resets the scale to 1, so FitInto
    // has to come after it.
    ShowFood(food);
    FitInto(ViewComponent(), LevelSprite(), maxWidth, maxHeight);
}

void SpriteFoodViewGlowing::ShowFood(FoodController& food) {
    SpriteFoodView::ShowFood(food);
    SpriteWrapper& view = ViewComponent();
    // A food can be shown again while it is visible. The running pulse then continues instead of
    // being joined by a second one.
    if (view.Sequence.IsAlive()) return;
    _motion.Hold(view.CreateSequence()
                     .Append(ColorTo(view.SpriteComponent(), {1, 0, 0, 1}, 1))
                     .Append(ColorTo(view.SpriteComponent(), {1, 1, 1, 1}, 1))
                     .Loops(Engine::Endless));
}

void SpriteFoodViewGlowing::Hide() {
    SpriteFoodView::Hide();
    // Fc is empty until the first show. Returning here keeps ViewComponent from creating a child
    // object just to hide it.
    if (!Fc) return;
    SpriteWrapper& view = ViewComponent();
    view.Sequence.Kill();
    // The pulse can be stopped at any shade of red, so the colour is set back to white for the
    // next show.
    view.SpriteComponent()->SetColor({1, 1, 1, 1});
}

void DependentSpriteFoodView::Describe(Engine::Fields<DependentSpriteFoodView>& f) {
    f.Base<SpriteFoodView>();
    f.List("levels", &DependentSpriteFoodView::Levels);
}

// ShowFood and ShowFoodInOrder both get their sprite through this override, so the fitted size
// matches the sprite that is drawn.
SpritePtr DependentSpriteFoodView::LevelSprite() const {
    return ByTwoUpgrades(Levels, CurUpgradeLevel());
}

// ---- Dishes ------------------------------------------------------------------------------------------

void SpriteDishView::Describe(Engine::Fields<SpriteDishView>& f) {
    f.List("sprites", &SpriteDishView::LevelSprites);
    f.Value("order", &SpriteDishView::SortingOrder);
}

void SpriteDishView::ShowDish(FoodController& food, const Foods&) {
    Fc = &food;
    SpriteWrapper& view = ViewComponent();
    view.SetupSprite(AtLevel(LevelSprites, CurUpgradeLevel()), FoodLayer, SortingOrder);
    view.Owner().SetLocalPosition({});
}

void SpriteDishView::ShowDishOrder(FoodController& food, const Foods& foods, float maxWidth,
                                   float maxHeight) {
    ShowDish(food, foods);
    FitInto(ViewComponent(), AtLevel(LevelSprites, CurUpgradeLevel()), maxWidth, maxHeight);
}

void FoodDependedSpriteView::Describe(Engine::Fields<FoodDependedSpriteView>& f) {
    f.List("foods", &FoodDependedSpriteView::Foods);
    f.List("sprites", &FoodDependedSpriteView::LevelSprites);
}

void SpriteDishDependView::Describe(Engine::Fields<SpriteDishDependView>& f) {
    f.List("looks", &SpriteDishDependView::DependedSpriteViews);
    f.Value("order", &SpriteDishDependView::SortingOrder);
}

void SpriteDishDependView::ShowDish(FoodController& food, const Foods& foods) {
    Fc = &food;
    // The order of the entries matters: with [Cheese] before [Cheese, Ham], the second would never
    // be chosen. Specific looks belong first, and one without foods belongs last.
    auto look = std::find_if(DependedSpriteViews.begin(), DependedSpriteViews.end(),
                             [&](const auto& each) { return HasFoods(foods, each.Foods); });
    if (look == DependedSpriteViews.end()) return;
    // If the level has no sprite, the one from the last show stays, just as when no look fits.
    if (SpritePtr sprite = AtLevel(look->LevelSprites, CurUpgradeLevel()))
        ViewComponent().SetupSprite(sprite, FoodLayer, SortingOrder);
}

void SpriteDishDependView::ShowDishOrder(FoodController& food, const Foods& foods, float maxWidth,
                                         float maxHeight) {
    ShowDish(food, foods);
    // All looks get the scale that fits the first one, so that added foods don't make the dish smaller.
    if (!DependedSpriteViews.empty())
        FitInto(ViewComponent(), AtLevel(DependedSpriteViews.front().LevelSprites, CurUpgradeLevel()),
                maxWidth, maxHeight);
}

// ---- Wishes ------------------------------------------------------------------------------------------

void SpriteOrderView::Describe(Engine::Fields<SpriteOrderView>& f) {
    f.List("sprites", &SpriteOrderView::LevelSprites);
    f.Value("order", &SpriteOrderView::SortingOrder);
    f.Value("offset", &SpriteOrderView::Offset);
    f.Value("scale", &SpriteOrderView::Scale);
    f.Value("turn", &SpriteOrderView::Rotation);
}

SpritePtr SpriteOrderView::LevelSprite() const {
    return AtLevel(LevelSprites, CurUpgradeLevel());
}

// Unlike the food and dish views, this one takes its size from the configured Scale and isn't
// fitted to a maximum width and height.
void SpriteOrderView::ShowOrder(FoodController& food, const Foods&) {
    Fc = &food;
    SpriteWrapper& view = ViewComponent();
    view.SetupSprite(LevelSprite(), FoodLayer, SortingOrder);
    view.Owner().SetLocalPosition(Offset);
    view.Owner().SetLocalScale({Scale, Scale, Scale});
    view.Owner().SetRotation(Rotation);
    Owner().SetActive(true);
}

void DependentSpriteOrderView::Describe(Engine::Fields<DependentSpriteOrderView>& f) {
    f.Base<SpriteOrderView>();
    f.List("levels", &DependentSpriteOrderView::Levels);
}

// The inherited ShowOrder calls this after it has set Fc, which CurUpgradeLevel needs.
SpritePtr DependentSpriteOrderView::LevelSprite() const {
    return ByTwoUpgrades(Levels, CurUpgradeLevel());
}

}  // namespace Zadodir
