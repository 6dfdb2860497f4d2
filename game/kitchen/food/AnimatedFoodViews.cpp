/*
 * Plays skeleton animations for foods and dishes, and moves them between sorting layers as
 * playback goes on. The flag _wasShown guards the views: while it is set, another call to show or
 * hide doesn't restart the animation, and hiding clears it for the next use. Showing selects an
 * animation by upgrade level or by the foods in the dish, sets up the skeleton and starts at the
 * first or the last frame. Foods that fly, or that appear on a cooking place, can thus skip
 * straight to their final look.
 */
#include "game/kitchen/food/AnimatedFoodViews.h"

#include "engine/platform/Console.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/meta/upgrades/UpgradeManager.h"

namespace Zadodir {

// ---- LayerOrderAnimationTimeDepended

void LayerOrderAnimationTimeDepended::SettingsInfo::Describe(Engine::Fields<SettingsInfo>& f) {
    f.Value("time", &SettingsInfo::Time);
    f.Value("layer", &SettingsInfo::Layer);
    f.Value("order", &SettingsInfo::Order);
}
void LayerOrderAnimationTimeDepended::Describe(Engine::Fields<LayerOrderAnimationTimeDepended>& f) {
    f.List("settings", &LayerOrderAnimationTimeDepended::Settings);
}

// The last entry whose time has been reached wins, so Settings must be sorted by ascending time.
// With entries at 0, 0.5 and 1, a playback time of 0.7 selects the one at 0.5. Before the first
// time is reached, the layer stays as it is.
void LayerOrderAnimationTimeDepended::TryFindAndSetupLayer(BaseAnimationWrapper& animation) const {
    if (Settings.empty() || !animation.IsPlaybackStateActive()) return;
    const float time = animation.GetCurrentTime(0);
    const SettingsInfo* found = nullptr;
    for (const SettingsInfo& each : Settings)
        if (!each.IsEmpty() && each.Time <= time) found = &each;
    if (found) animation.SetupSortingLayer(found->Layer, found->Order);
}

// ---- Foods

static bool LiesInCookingPlace(const Engine::Component& view) {
    return view.Owner().GetAbove<BaseCookingPlace>().IsAlive();
}

void CommonAnimationFoodView::Describe(Engine::Fields<CommonAnimationFoodView>& f) {
    f.Value("data", &CommonAnimationFoodView::SkeletonData);
    f.List("animations", &CommonAnimationFoodView::Animations);
    f.List("skins", &CommonAnimationFoodView::Skins);
    f.List("offsets", &CommonAnimationFoodView::Offsets);
    f.Value("order", &CommonAnimationFoodView::SortingOrder);
    f.Value("speed", &CommonAnimationFoodView::TimeScale);
    f.Value("scale", &CommonAnimationFoodView::Scale);
    f.Value("complete_if_cooking", &CommonAnimationFoodView::CompleteIfCooking);
}

// Returns false, with the view untouched, if there are no animations. The skeleton data is handed
// over only on the first call; later calls initialize the same skeleton again, after which layer,
// speed, skin and animation are all set anew.
bool CommonAnimationFoodView::Play() {
    if (Animations.empty()) return false;
    SceneSkeletonWrapper& view = ViewComponent();
    if (_isInitialized)
        view.Initialize(true);
    else
        view.SetupSkeletonData(SkeletonData);
    _isInitialized = true;

    view.SetupSortingLayer(FoodLayer, SortingOrder);
    view.SetupTimeScale(TimeScale);
    if (!Skins.empty()) view.SetupSkin(AtLevel(Skins, SkinLevel()));
    view.SetupAnimation(AtLevel(Animations, AnimationLevel()), false);
    const Engine::Vec2 offset = AtLevel(Offsets, CurUpgradeLevel());
    view.Owner().SetLocalPosition({offset.X, offset.Y, 0});
    view.Owner().SetLocalScale({Scale, Scale, 1});
    const bool isFlying = Fc && Fc->IsFlyingFood;
    // A flying food goes to the end frame whatever CompleteIfCooking says; the flag matters only
    // on a cooking place.
    if (isFlying || (CompleteIfCooking && LiesInCookingPlace(*this)))
        view.RewindToEndFrame();
    else
        view.RewindToStartFrame();
    view.Show();
    // Sets the flag as well as returning it, so callers needn't mark the view as shown.
    return _wasShown = true;
}

void AnimationFoodView::Describe(Engine::Fields<AnimationFoodView>& f) {
    f.Base<CommonAnimationFoodView>();
    f.Value("use_custom_upgrades", &AnimationFoodView::UseCustomUpgrades);
    f.Value("upgrade_animations", &AnimationFoodView::UpgradeAnimations);
    f.Value("upgrade_skins", &AnimationFoodView::UpgradeSkins);
}

static int LevelOf(const UpgradeModel& upgrade) {
    auto upgrades = UpgradeManager::Instance();
    // Without an UpgradeManager the level is -1.
    return upgrades ? upgrades->GetCurrentUpgradeLevel(upgrade.Name) : -1;
}
int AnimationFoodView::AnimationLevel() const {
    return UseCustomUpgrades ? LevelOf(UpgradeAnimations) : CurUpgradeLevel();
}
int AnimationFoodView::SkinLevel() const {
    return UseCustomUpgrades ? LevelOf(UpgradeSkins) : CurUpgradeLevel();
}

void AnimationFoodView::ShowFood(FoodController& food) {
    // A repeated call must not restart an animation that is playing or resting at its end; Hide
    // makes the next call play again.
    if (_wasShown) return;
    Fc = &food;
    // The animation is held only after Play has succeeded, since before the first successful Play
    // the view has no skeleton data.
    if (Play()) _motion.Hold(ViewComponent().Animation());
}

void AnimationFoodView::Hide() {
    CommonAnimationFoodView::Hide();
    _wasShown = false;
}

// Plays nothing for a food that is already back in its pool.
void AnimationHideFoodView::Hide() {
    // Here _wasShown means that the hiding animation is running. A second Hide in that time
    // neither restarts it nor subscribes twice. Play comes last because it changes the view, which
    // may happen only if the other checks pass.
    if (_wasShown || !Fc || !Owner().IsActive() || !Play()) return;
    ViewComponent().OnCompleteAnimation.Subscribe(this, &AnimationHideFoodView::OnComplete);
}

void AnimationHideFoodView::OnComplete() {
    ViewComponent().OnCompleteAnimation.Unsubscribe(this, &AnimationHideFoodView::OnComplete);
    // The base method is needed here: this class's own Hide returns at once while _wasShown is
    // still set.
    CommonAnimationFoodView::Hide();
    _wasShown = false;
}

// ---- Dishes

void FoodDependedAnimationView::Describe(Engine::Fields<FoodDependedAnimationView>& f) {
    f.List("foods", &FoodDependedAnimationView::Foods);
    f.List("animations", &FoodDependedAnimationView::Animations);
}

void AnimationDishDependView::Describe(Engine::Fields<AnimationDishDependView>& f) {
    f.List("looks", &AnimationDishDependView::DependedAnimationView);
    f.Value("layers", &AnimationDishDependView::LayerOrderAnimationTimeDepended);
    f.Value("offset", &AnimationDishDependView::Offset);
    f.Value("data", &AnimationDishDependView::SkeletonData);
    f.Value("order", &AnimationDishDependView::SortingOrder);
    f.Value("speed", &AnimationDishDependView::TimeScale);
}

void AnimationDishDependView::Step() {
    // Repeated in each step, because the entry that applies changes with the playback time.
    if (_wasShown) LayerOrderAnimationTimeDepended.TryFindAndSetupLayer(ViewComponent());
}

// The first look that fits decides, even if it has no animation for the level; later looks aren't
// tried then. With two animations, level 1 gives the second and level 2 gives an empty string, for
// which ShowDish shows nothing. A negative level counts as 0.
std::string AnimationDishDependView::FindAnimation(const std::vector<FoodModel>& foods) const {
    const int level = std::max(CurUpgradeLevel(), 0);
    for (const FoodDependedAnimationView& look : DependedAnimationView)
        if (HasFoods(foods, look.Foods))
            return level < static_cast<int>(look.Animations.size()) ? look.Animations[level] : "";
    return "";
}

bool AnimationDishDependView::IsPlaying(const std::string& animation) {
    const auto state = ViewComponent().PlaybackState();
    const auto current = state ? state->Current() : nullptr;
    return current && current->Name() == animation;
}

void AnimationDishDependView::ShowDish(FoodController& food, const std::vector<FoodModel>& foods) {
    // Set before the check below, so that Fc follows the latest food even if the animation is
    // kept.
    Fc = &food;
    if (_wasShown) return;
    const std::string animation = FindAnimation(foods);
    if (animation.empty()) return;
    // A flying dish that already has the animation isn't set up again.
    if (food.IsFlyingFood && IsPlaying(animation))
        Engine::Console::Log("Animation is not ended yet! return");
    else
        Play(animation, food.IsFlyingFood || LiesInCookingPlace(*this));
    ViewComponent().Show();
    _wasShown = true;
    _motion.Hold(ViewComponent().Animation());
}

void AnimationDishDependView::Play(const std::string& animation, bool fromItsEnd) {
    SceneSkeletonWrapper& view = ViewComponent();
    if (_isInitialized) {
        view.Initialize(true);
    } else {
        // Offset, layer and speed are applied only on the first play, so later changes to these
        // fields have no effect here.
        view.Owner().SetLocalPosition({Offset.X, Offset.Y, 0});
        view.SetupSkeletonData(SkeletonData);
        view.SetupSortingLayer(FoodLayer, SortingOrder);
        view.SetupTimeScale(TimeScale);
        _isInitialized = true;
    }
    view.SetupAnimation(animation, false);
    fromItsEnd ? view.RewindToEndFrame() : view.RewindToStartFrame();
}

void AnimationDishDependView::Hide() {
    DishViewBase::Hide();
    _wasShown = false;
}

}  // namespace Zadodir
