#include "game/kitchen/boosters/BoosterView.h"

#include "engine/object/Object.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/skeleton/SkeletonState.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/messages/KitchenEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- BoosterView -------------------------------------------------------------------------------------

void BoosterView::SetupInactiveView(BoosterType type) {
    SetupSpriteByType(type);
    if (const BoosterAsset* asset = GetAssetByType(type)) SetupSprite(asset->InactiveSprite);
}

void BoosterView::ShowAnimation(Ref<UiSkeletonWrapper> skeleton, bool show) {
    if (Image()) Image()->SetEnabled(!show);
    skeleton->Owner().SetActive(show);
}

// All boosters share their animations, and each has a skin of its own.
void BoosterView::SetupSkeleton(Ref<UiSkeletonWrapper> skeleton, BoosterType type) {
    const BoosterAsset* asset = GetAssetByType(type);
    if (!asset || !asset->Animation) return;
    skeleton->SetupSkeletonData(asset->Animation);
    const std::string skin = Engine::EnumName(type);
    if (asset->Animation->FindSkin(skin)) skeleton->SetupSkin(skin);
}

void BoosterPieceView::SetupView(BoosterType type) {
    SetupSpriteByType(type);
    if (const BoosterAsset* asset = GetAssetByType(type)) SetupSprite(asset->PartSprite);
}

// ---- In the level ------------------------------------------------------------------------------------

void BoosterInLevelView::Describe(Engine::Fields<BoosterInLevelView>& f) {
    f.Base<BoosterView>();
    f.Value("click_animation", &BoosterInLevelView::ClickAnimation);
    PARTS(f, SkeletalGraphic);
}

void BoosterInLevelView::SetAnimationActive(bool active) {
    ShowAnimation(SkeletalGraphic, active);
    if (active) return;
    SkeletalGraphic->OnCompleteAnimation.Unsubscribe(this, &BoosterInLevelView::OnClickEnd);
    _isClickRunning = false;
}

void BoosterInLevelView::SetupDefaultView(BoosterType type) {
    SetupSkeleton(SkeletalGraphic, type);
    SetAnimationActive(true);
}

void BoosterInLevelView::SetupInactiveView(BoosterType type) {
    SetAnimationActive(false);
    BoosterView::SetupInactiveView(type);
}

void BoosterInLevelView::OnSelectView(BoosterType type) {
    SetupSkeleton(SkeletalGraphic, type);
    if (_isClickRunning) return;
    SetAnimationActive(true);
    SkeletalGraphic->SetupAnimation(ClickAnimation, false);
    const auto seconds =
        static_cast<float>(GameState::Instance().Get<BoostersController>().GetBoostTime(type));
    SkeletalGraphic->SetupPause(false);
    SkeletalGraphic->SetupTimeScale(seconds > 0 ? SkeletalGraphic->GetMaxTime() / seconds : 1);
    UpdatePause();
    SkeletalGraphic->OnCompleteAnimation.Subscribe(this, &BoosterInLevelView::OnClickEnd);
    _isClickRunning = true;
    EventManager::Subscribe<OnPauseChanged>(this, &BoosterInLevelView::UpdatePause);
}

void BoosterInLevelView::Hold(bool hold) {
    _isHeld = hold;
    UpdatePause();
}
void BoosterInLevelView::UpdatePause() {
    auto pause = PauseController::Instance();
    SkeletalGraphic->SetupPause(_isHeld || (pause && pause->IsPaused()));
}

// ---- In windows --------------------------------------------------------------------------------------

void BoosterAnimationView::Describe(Engine::Fields<BoosterAnimationView>& f) {
    f.Base<BoosterView>();
    PARTS(f, SkeletalGraphic);
}

void BoosterAnimationView::Created() {
    BoosterView::Created();
    ShowAnimation(SkeletalGraphic, true);
}

bool BoosterAnimationView::Change(BoosterAnimationState state, BoosterType type) {
    if (_state == state && _type == type) return false;
    _state = state;
    _type = type;
    SkeletalGraphic->OnCompleteAnimation.Unsubscribe(this, &BoosterAnimationView::ResumeFlare);
    return true;
}

void BoosterAnimationView::SetupDefaultView(BoosterType type) {
    if (!Change(BoosterAnimationState::DefaultView, type)) return;
    ShowAnimation(SkeletalGraphic, true);
    SetupSkeleton(SkeletalGraphic, type);
    SkeletalGraphic->SetupAnimation(IdleAnimation, false);
    SkeletalGraphic->RewindToStartFrame();
    SkeletalGraphic->SetupPause(true);
    RestartFlare();
}

void BoosterAnimationView::SetupInactiveView(BoosterType type) {
    if (!Change(BoosterAnimationState::InactiveView, type)) return;
    PauseFlare();
    ShowAnimation(SkeletalGraphic, false);
    BoosterView::SetupInactiveView(type);
}

void BoosterAnimationView::OnSelectView(BoosterType type) {
    if (!Change(BoosterAnimationState::SelectedView, type)) return;
    ShowAnimation(SkeletalGraphic, true);
    SetupSkeleton(SkeletalGraphic, type);
    PauseFlare();
    SkeletalGraphic->SetupPause(false);
    SkeletalGraphic->SetupTimeScale(1);
    SkeletalGraphic->SetupAnimation(ClickAnimation, false);
    SkeletalGraphic->OnCompleteAnimation.Subscribe(this, &BoosterAnimationView::ResumeFlare);
}

float BoosterAnimationView::AnimationSeconds() const {
    auto state = SkeletalGraphic->PlaybackState();
    return state && state->Current() ? state->Current()->End() : 0;
}

void BoosterAnimationView::RestartFlare() {
    _isFlarePaused = false;
    if (_flare.IsAlive()) return _flare.Restart();
    if (!Owner().IsActive()) return;
    _flare = TweenHelper::CreateSequence(this)
                 .Wait(FlareInterval)
                 .Call({this, &BoosterAnimationView::Flare})
                 .Loops(Engine::Endless)
                 .AutoKill(false);
}

void BoosterAnimationView::PauseFlare() {
    _isFlarePaused = true;
    _flare.Pause();
}

void BoosterAnimationView::ResumeFlare() {
    SkeletalGraphic->OnCompleteAnimation.Unsubscribe(this, &BoosterAnimationView::ResumeFlare);
    if (_flare.IsAlive()) {
        _isFlarePaused = false;
        _flare.Play();
    } else {
        RestartFlare();
    }
}

void BoosterAnimationView::Flare() {
    if (_isFlarePaused) return;
    SkeletalGraphic->SetupPause(false);
    SkeletalGraphic->SetupTimeScale(1);
    SkeletalGraphic->SetupAnimation(IdleAnimation, false);
}

void BoosterAnimationView::Enabled() {
    if (_state == BoosterAnimationState::DefaultView) RestartFlare();
}

void BoosterAnimationView::Disabled() {
    TweenHelper::ResetSequence(_flare);
}

}  // namespace Zadodir
