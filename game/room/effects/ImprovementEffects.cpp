/*
 * Carries room effects from registration with `ImprovementEffectsManager` through playing or
 * waiting to their end. Effects that name an improvement react to the two events subscribed in
 * `Created`, while item effects are started or rewound through `Play`. In both cases the base
 * `StopEffect` sets the status and fires `ImprovementEffectStopped`, on which the manager starts
 * the next delayed effects. An override must therefore call the base version, or the effects that
 * wait for this one stay delayed.
 */
#include "game/room/effects/ImprovementEffects.h"

#include "engine/object/Object.h"
#include "engine/particles/ParticleEffect.h"
#include "framework/events/EventManager.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/RoomEvents.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

// ---- All effects -------------------------------------------------------------------------------------

void BaseImprovementEffect::Init(RoomStarter&) {
    if (auto effects = ImprovementEffectsManager::Instance()) effects->TryAddEffect(this);
}
void BaseImprovementEffect::Destroyed() {
    // An object can be destroyed when `GameState` is already gone, so this is checked before the
    // manager is looked up.
    if (!GameState::HasInstance()) return;
    if (auto effects = ImprovementEffectsManager::Instance()) effects->RemoveEndedEffects();
}
void BaseImprovementEffect::StopEffect() {
    // The status has to change before the event: the manager reads the statuses of its effects in
    // its handler, and one still marked `Playing` would hold back the delayed ones.
    _status = ImprovementEffectStatus::Stopped;
    EventManager::Fire(ImprovementEffectStopped{this});
}

void BaseRoomImprovementEffect::Describe(Engine::Fields<BaseRoomImprovementEffect>& f) {
    f.Value("improvement", &BaseRoomImprovementEffect::Improvement).Required();
    f.Value("all_variants", &BaseRoomImprovementEffect::AllVariants);
    f.Value("variant", &BaseRoomImprovementEffect::Variant);
}
void BaseRoomImprovementEffect::Created() {
    BaseImprovementEffect::Created();
    EventManager::Subscribe<Improvement_SetupImprovement>(this, &BaseRoomImprovementEffect::OnSetup);
    EventManager::Subscribe<ImprovementChanged>(this, &BaseRoomImprovementEffect::OnChanged);
}
void BaseRoomImprovementEffect::OnSetup(const Improvement_SetupImprovement& e) {
    // The variant isn't compared, so any setup of the item stops the effect. This happens to an
    // idle effect too, and `ImprovementEffectStopped` is fired for it as well.
    if (e.Name == Improvement) StopEffect();
}
void BaseRoomImprovementEffect::OnChanged(const ImprovementChanged& e) {
    if (e.Name == Improvement && (AllVariants || e.Variant == Variant)) OnImprovementChanged();
}

void BaseRoomItemImprovementEffect::Describe(Engine::Fields<BaseRoomItemImprovementEffect>& f) {
    f.Value("playing", &BaseRoomItemImprovementEffect::PlayingType);
    f.Value("priority", &BaseRoomItemImprovementEffect::Priority);
    f.Value("variant", &BaseRoomItemImprovementEffect::Variant);
}
void BaseRoomItemImprovementEffect::Play(const std::string& variant, bool force) {
    if (variant == Variant)
        PlayEffect(force);
    else
        RewindToStart();
}

// ---- Particles ---------------------------------------------------------------------------------------

void ImprovementEffect::Describe(Engine::Fields<ImprovementEffect>& f) {
    f.Base<BaseRoomImprovementEffect>();
    PARTS(f, Effect);
    f.Value("sound", &ImprovementEffect::Sound);
}
void ImprovementEffect::Started() {
    Effect->Stop();
}

void ImprovementEffect::OnImprovementChanged() {
    const auto manager = ImprovementManager::Instance();
    // `info` is null without a manager or without data for the item. The effect then starts at
    // once, as it does for an item with two or more variants.
    const auto info = manager ? manager->GetImprovementInfo(Improvement) : nullptr;
    // For an item with a single look, the particles come after the room's other effects.
    if (info && info->ImprovementVariants.size() < 2)
        DelayEffectStart();
    else
        StartEffect();
}

void ImprovementEffect::StartEffect() {
    BaseRoomImprovementEffect::StartEffect();
    // Particles that are still running aren't restarted and the sound isn't repeated, but the
    // effect already counts as `Playing` through the base call.
    if (Effect->IsPlaying()) return;
    Effect->Play();
    SoundHelper::PlaySound(Sound);
    _isComplete = false;
}

// The end of the particles is found by polling. `_isComplete` starts as true and only
// `StartEffect` clears it, so an effect that hasn't played reports no end, and a finished one
// isn't stopped again at every step.
void ImprovementEffect::Step() {
    if (_isComplete || Effect->IsPlaying()) return;
    _isComplete = true;
    StopEffect();
}

// ---- A skeleton --------------------------------------------------------------------------------------

void ImprovementAnimation::Describe(Engine::Fields<ImprovementAnimation>& f) {
    f.Base<BaseRoomImprovementEffect>();
    PARTS(f, Animation);
    f.Value("animation_name", &ImprovementAnimation::AnimationName).Required();
    f.List("hides", &ImprovementAnimation::HideTransforms);
}
void ImprovementAnimation::Started() {
    Animation->SetupAnimation(AnimationName, false);
    Animation->SetupPause(true);
    Animation->Owner().SetActive(false);
}
// The earlier state isn't remembered: an object that was inactive before the effect is active
// after it. Empty entries are skipped.
void ImprovementAnimation::ShowOthers(bool show) {
    for (const Engine::Ref<Engine::Object>& other : HideTransforms)
        if (other) other->SetActive(show);
}

void ImprovementAnimation::StartEffect() {
    BaseRoomImprovementEffect::StartEffect();
    Animation->Owner().SetActive(true);
    Animation->SetupAnimation(AnimationName, false);
    Animation->OnCompleteAnimation.Subscribe(this, &ImprovementAnimation::StopEffect);
    Animation->SetupPause(false);
    ShowOthers(false);
}
void ImprovementAnimation::StopEffect() {
    // Done first, so that the changes to the skeleton below can't call `StopEffect` again through
    // its completion event.
    Animation->OnCompleteAnimation.Unsubscribe(this, &ImprovementAnimation::StopEffect);
    Animation->SetupPause(true);
    // Must come before the owner is switched off, as only an active skeleton is rewound. An effect
    // that is stopped without having played skips this, because `Started` left its owner inactive.
    if (Animation->Owner().IsActive()) Animation->RewindToStartFrame();
    Animation->Owner().SetActive(false);
    ShowOthers(true);
    BaseRoomImprovementEffect::StopEffect();
}

}  // namespace Zadodir
