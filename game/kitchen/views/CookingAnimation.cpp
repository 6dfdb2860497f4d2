#include "game/kitchen/views/CookingAnimation.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

// ---- MachineAnimation

void MachineAnimation::Init(KitchenStarter&) {
    if (!Animation) Animation = Owner().GetBelow<BaseAnimationWrapper>(Engine::Inactive::Include);
    if (!Animation) throw Engine::Error("The machine animation " + Owner().Name() + " has no skeleton");
    Animation->SetupTimeScale(Animation->TimeScale());
    Animation->SetupPause(true);
    _motion.Hold(Animation->Animation());
}

void MachineAnimation::Step() {
    if (!Animation) return;
    LayerSettings.TryFindAndSetupLayer(*Animation);
    if (_remainingTime <= 0 || _motion.IsPaused()) return;
    _remainingTime -= Engine::Clock::Current().Delta();
    if (_remainingTime <= 0) StartAnimation();
}

void MachineAnimation::TriggerAnimationStart() {
    _remainingTime = DelayBeforePlayingAnim;
    if (_remainingTime <= 0) return StartAnimation();
    Animation->SetupPause(true);
}

void MachineAnimation::StartAnimation() {
    Animation->SetupPause(false);
}

void MachineAnimation::StopAnimation() {
    _remainingTime = 0;
    Animation->RewindToStartFrame();
    Animation->SetupPause(true);
}

// ---- AnimationVariant

void AnimationVariant::Describe(Engine::Fields<AnimationVariant>& f) {
    f.List("foods", &AnimationVariant::Foods);
    f.List("animations", &AnimationVariant::LevelAnimations);
    f.List("skins", &AnimationVariant::LevelSkins);
}

void AnimationVariant::Apply(BaseAnimationWrapper& animation, const UpgradeModel& upgrade) const {
    auto upgrades = UpgradeManager::Instance();
    const int level = upgrades ? upgrades->GetCurrentUpgradeLevel(upgrade.Name) : 0;
    if (!LevelSkins.empty()) animation.SetupSkin(AtLevel(LevelSkins, level));
    if (!LevelAnimations.empty()) animation.SetupAnimation(AtLevel(LevelAnimations, level), false);
}

// ---- CookingAnimation

void CookingAnimation::Describe(Engine::Fields<CookingAnimation>& f) {
    f.List("places", &CookingAnimation::CookingPlaces);
    f.Value("animation", &CookingAnimation::Animation);
    f.Value("adaptive", &CookingAnimation::AdaptiveAnimationSpeed);
    f.Value("rewinds_after_change", &CookingAnimation::RewindToStartAfterStateChanged);
    f.Value("layers", &CookingAnimation::LayerSettings);
    f.Value("delay", &CookingAnimation::DelayBeforePlayingAnim);
}

void CookingAnimation::Init(KitchenStarter& starter) {
    MachineAnimation::Init(starter);
    if (CookingPlaces.empty())
        if (Ref<BaseCookingPlace> place = Owner().GetAbove<BaseCookingPlace>()) CookingPlaces = {place};
    if (GameState::Instance().Get<LevelController>().BoosterActive(BoosterType::InstantCooking)) {
        IsInstaCookActive = true;
        return StopAnimation();
    }
    for (const Ref<BaseCookingPlace>& place : CookingPlaces) {
        place->OnCookingStarted.Subscribe(this, &CookingAnimation::OnStartCooking);
        place->OnCookingStopped.Subscribe(this, &CookingAnimation::OnStopCooking);
        place->OnStateChanged.Subscribe(this, &CookingAnimation::OnStateChanged);
    }
    Tarvik::EventManager::Subscribe<Booster_InstantCooking>(this, &CookingAnimation::OnBoosterActivate);
}

float CookingAnimation::CalculateRateScale(const BaseCookingPlace& place) const {
    const float time = place.CookingTime().Sec() - DelayBeforePlayingAnim;
    const float length = Animation->GetMaxTime();
    return time > 0 && length > 0 ? length / time : 1;
}

void CookingAnimation::OnStartCooking(Ref<BaseCookingPlace> place) {
    if (_isPlaying || !ActiveInHierarchy()) return;
    if (IsInstaCookActive) return StopAnimation();
    if (AdaptiveAnimationSpeed) {
        Animation->SetupPause(false);
        Animation->SetupTimeScale(CalculateRateScale(*place));
    }
    TriggerAnimationStart();
    _isPlaying = true;
}

void CookingAnimation::OnStopCooking() {
    auto cooks = [](const Ref<BaseCookingPlace>& place) { return place && place->IsCooking(); };
    if (!_isPlaying || std::any_of(CookingPlaces.begin(), CookingPlaces.end(), cooks)) return;
    StopAnimation();
    _isPlaying = false;
}

void CookingAnimation::OnStateChanged(const FoodPlaceState& e) {
    if (RewindToStartAfterStateChanged && e.State != CookingState::Raw) StopAnimation();
}

void CookingAnimationDependingFoods::Describe(Engine::Fields<CookingAnimationDependingFoods>& f) {
    f.Base<CookingAnimation>();
    f.Value("upgrade", &CookingAnimationDependingFoods::Upgrade);
    f.List("variants", &CookingAnimationDependingFoods::AnimationVariants);
}

static const AnimationVariant* FindVariant(const std::vector<AnimationVariant>& variants,
                                           const std::vector<FoodModel>& foods) {
    for (const FoodModel& food : foods)
        for (const AnimationVariant& variant : variants)
            if (FoodModelUtils::FoodsContains(variant.Foods, food)) return &variant;
    return nullptr;
}

void CookingAnimationDependingFoods::OnStartCooking(Ref<BaseCookingPlace> place) {
    const AnimationVariant* variant = FindVariant(AnimationVariants, place->Place()->FoodModels());
    if (variant) variant->Apply(*Animation, Upgrade);
    CookingAnimation::OnStartCooking(place);
}

// ---- CookingSwitchAnimation

void CookingSwitchAnimation::Describe(Engine::Fields<CookingSwitchAnimation>& f) {
    f.Value("upgrade", &CookingSwitchAnimation::Upgrade);
    f.List("variants", &CookingSwitchAnimation::Variants);
    f.List("places", &CookingSwitchAnimation::CookingPlaces);
    f.Value("animation", &CookingSwitchAnimation::Animation);
    f.Value("layers", &CookingSwitchAnimation::LayerSettings);
    f.Value("delay", &CookingSwitchAnimation::DelayBeforePlayingAnim);
}

void CookingSwitchAnimation::Init(KitchenStarter& starter) {
    MachineAnimation::Init(starter);
    ApplyVariant(0);
    for (const Ref<BaseCookingPlace>& place : CookingPlaces)
        place->OnStateChanged.Subscribe(this, &CookingSwitchAnimation::OnStateChanged);
}

void CookingSwitchAnimation::ApplyVariant(size_t index) {
    if (index < Variants.size()) Variants[index].Apply(*Animation, Upgrade);
}

void CookingSwitchAnimation::OnStateChanged(const FoodPlaceState& e) {
    if (e.State == CookingState::Free) ApplyVariant(1);
    if (e.State == CookingState::Raw) ApplyVariant(0);
    _isPlaying = false;
    TriggerAnimationStart();
}

void CookingSwitchAnimation::StartAnimation() {
    MachineAnimation::StartAnimation();
    Animation->OnCompleteAnimation.Subscribe(this, &CookingSwitchAnimation::OnComplete);
    _isPlaying = true;
}

void CookingSwitchAnimation::OnComplete() {
    Animation->OnCompleteAnimation.Unsubscribe(this, &CookingSwitchAnimation::OnComplete);
    _isPlaying = false;
}

// ---- PlaceFillAnimation

void PlaceFillAnimation::Describe(Engine::Fields<PlaceFillAnimation>& f) {
    f.List("places", &PlaceFillAnimation::Places);
    f.Value("animation", &PlaceFillAnimation::Animation);
    f.Value("layers", &PlaceFillAnimation::LayerSettings);
    f.Value("delay", &PlaceFillAnimation::DelayBeforePlayingAnim);
}

void PlaceFillAnimation::Init(KitchenStarter& starter) {
    MachineAnimation::Init(starter);
    for (const Ref<FoodPlace>& place : Places) {
        place->OnFoodPlaced.Subscribe(this, &PlaceFillAnimation::OnFoodPlaced);
        place->OnPlaceFreed.Subscribe(this, &PlaceFillAnimation::End);
    }
}

void PlaceFillAnimation::OnFoodPlaced() {
    if (_isPlaying || !ActiveInHierarchy()) return;
    _isPlaying = true;
    Animation->Initialize(false);  // makes sure that OnCompleteAnimation is fired
    Animation->OnCompleteAnimation.Subscribe(this, &PlaceFillAnimation::End);
    TriggerAnimationStart();
}

void PlaceFillAnimation::End() {
    if (!std::exchange(_isPlaying, false)) return;
    Animation->OnCompleteAnimation.Unsubscribe(this, &PlaceFillAnimation::End);
    StopAnimation();
}

}  // namespace Zadodir
