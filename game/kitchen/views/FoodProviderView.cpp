#include "game/kitchen/views/FoodProviderView.h"

#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/logger/Log.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/places/AnimationKitchenUtils.h"
#include "game/kitchen/places/FoodProvider.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;

void FoodProviderView::Describe(Engine::Fields<FoodProviderView>& f) {
    f.Value("animation_type", &FoodProviderView::AnimationType);
    f.Value("child_view", &FoodProviderView::ChildView);
}

void FoodProviderView::Setup(bool enable, FoodProvider& provider) {
    UpgradeLevel = provider.UpgradeLevel();
    if (enable) {
        Provider = &provider;
        FindTarget();
        UpdateAppearance();
        provider.OnFoodProvideAttempted.Subscribe(this, &FoodProviderView::OnFoodProvideAttempted);
    }
    SetupChildView(enable, provider);
    if (!enable) SetActive(false);
}

// Skips a ChildView that is this view itself, which would call Setup without end.
void FoodProviderView::SetupChildView(bool enable, FoodProvider& provider) {
    if (ChildView && ChildView.Get() != this) ChildView->Setup(enable, provider);
}

void FoodProviderView::OnFoodProvideAttempted(Ref<FoodProvider>) {
    if (AnimationType == ProviderAnimationType::Punch)
        AnimationKitchenUtils::PlayShakeAnim(this, _sequence, Motion, &Owner());
}

static void ReportMissing(const FoodProviderView& view, const char* part) {
    Tarvik::Log::TraceErrorFormat(GameLogTag::Kitchen, &view, "{0}.Setup: {1} has no {2}",
                                  view.GetType().Name, view.Owner().Name(), part);
}

// ---- Pictures

void SpriteFoodProviderView::Describe(Engine::Fields<SpriteFoodProviderView>& f) {
    f.Base<FoodProviderView>();
    f.Value("target", &SpriteFoodProviderView::TargetSprite);
    f.List("sprites", &SpriteFoodProviderView::LevelSprites);
}

void SpriteFoodProviderView::FindTarget() {
    if (!TargetSprite) TargetSprite = Get<Engine::SpriteRenderer>();
    if (!TargetSprite) ReportMissing(*this, "sprite renderer");
}

void SpriteFoodProviderView::UpdateAppearance() {
    if (TargetSprite && !LevelSprites.empty()) TargetSprite->SetSprite(AtLevel(LevelSprites, UpgradeLevel));
}

// ---- Animations

void BaseAnimationFoodProviderView::FindTarget() {
    if (!TargetAnimation) TargetAnimation = Get<BaseAnimationWrapper>();
    if (!TargetAnimation) return ReportMissing(*this, "animation");
    Motion.Hold(TargetAnimation->Animation());
}

void BaseAnimationFoodProviderView::SetupSkin() {
    if (TargetAnimation && !LevelSkins.empty()) TargetAnimation->SetupSkin(AtLevel(LevelSkins, UpgradeLevel));
}

void AnimationFoodProviderView::Describe(Engine::Fields<AnimationFoodProviderView>& f) {
    f.Base<FoodProviderView>();
    f.Value("target", &AnimationFoodProviderView::TargetAnimation);
    f.List("animations", &AnimationFoodProviderView::LevelAnimations);
    f.List("skins", &AnimationFoodProviderView::LevelSkins);
}

void AnimationFoodProviderView::UpdateAppearance() {
    if (!TargetAnimation) return;
    if (!LevelAnimations.empty())
        TargetAnimation->SetupAnimation(AtLevel(LevelAnimations, UpgradeLevel), false);
    SetupSkin();
    TargetAnimation->SetupPause(true);
}

void AnimationFoodProviderView::OnFoodProvideAttempted(Ref<FoodProvider> provider) {
    FoodProviderView::OnFoodProvideAttempted(provider);
    if (!ActiveInHierarchy() || !TargetAnimation) return;
    TargetAnimation->RewindToStartFrame();
    TargetAnimation->SetupPause(false);
}

// ---- Portions

void PortionsAnimsInfo::Describe(Engine::Fields<PortionsAnimsInfo>& f) {
    f.List("animations", &PortionsAnimsInfo::PortionsAnimations);
}
void AnimationFoodProviderPortionsView::Describe(Engine::Fields<AnimationFoodProviderPortionsView>& f) {
    f.Base<FoodProviderView>();
    f.Value("target", &AnimationFoodProviderPortionsView::TargetAnimation);
    f.List("levels", &AnimationFoodProviderPortionsView::LevelAnimations);
    f.List("skins", &AnimationFoodProviderPortionsView::LevelSkins);
}

void AnimationFoodProviderPortionsView::Setup(bool enable, FoodProvider& provider) {
    provider.OnFoodProvided.Subscribe(this, [this](Ref<FoodProvider>) {
        if (ActiveInHierarchy()) UpdatePortionAnim(false);
    });
    provider.OnFoodReceived.Subscribe(this, [this](Ref<FoodProvider>) { UpdatePortionAnim(true); });
    FoodProviderView::Setup(enable, provider);
}

void AnimationFoodProviderPortionsView::UpdateAppearance() {
    UpdatePortionAnim(true);
    SetupSkin();
}

void AnimationFoodProviderPortionsView::UpdatePortionAnim(bool startPaused) {
    if (!Provider || LevelAnimations.empty()) return;
    const std::vector<std::string>& animations = AtLevel(LevelAnimations, UpgradeLevel).PortionsAnimations;
    const int portions = static_cast<int>(Provider->FoodModels().size());
    if (std::exchange(_portionsAmount, portions) == portions || !TargetAnimation || animations.empty())
        return;
    TargetAnimation->SetupAnimation(AtLevel(animations, portions), false);
    const bool isMore = portions >= static_cast<int>(animations.size());
    if (startPaused && !isMore)
        TargetAnimation->RewindToEndFrame();
    else
        TargetAnimation->RewindToStartFrame();
    TargetAnimation->SetupPause(isMore || startPaused);
}

}  // namespace Zadodir
