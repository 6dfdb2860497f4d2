#include "game/meta/events/strike/StrikeEventProgressDecor.h"

#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"

namespace Zadodir {

static constexpr const char *Appear = "Decor_appear", *Disappear = "Decor_disappear";

// ---- StrikeEventProgressDecorItem

void StrikeEventProgressDecorItem::Describe(Engine::Fields<StrikeEventProgressDecorItem>& f) {
    PARTS(f, Animator);
    f.Value("ParticleEffect", &StrikeEventProgressDecorItem::ParticleEffect);
    f.Value("appear_delay", &StrikeEventProgressDecorItem::AppearDelay);
    f.Value("effect_delay", &StrikeEventProgressDecorItem::EffectDelay);
}

void StrikeEventProgressDecorItem::Setup(bool isEnabled, bool isNew, bool isHide) {
    Owner().SetActive(isEnabled);
    Animator->SetEnabled(false);
    ShowEffect(false);
    if (isEnabled && isNew)
        ShowSequence();
    else if (isEnabled)
        Play(Appear, 1);
    else if (isHide)
        HideSequence();
}

void StrikeEventProgressDecorItem::ShowEffect(bool show) {
    if (!ParticleEffect) return;
    ParticleEffect->Owner().SetActive(show);
    if (!show) return;
    ParticleEffect->Stop();
    ParticleEffect->Play();
}

void StrikeEventProgressDecorItem::Play(const char* state, float from) {
    Owner().SetActive(true);
    Animator->SetEnabled(true);
    Animator->Play(state, from);
}

void StrikeEventProgressDecorItem::PlayLater(const char* state) {
    TweenHelper::ReplaceSequence(this, _sequence).Wait(AppearDelay).Call({this, [this, state] {
                                                                              _currentAnim = state;
                                                                              Play(state, 0);
                                                                          }});
}

void StrikeEventProgressDecorItem::ShowSequence() {
    // Holds the first frame of `Appear` until `AppearDelay` is over.
    Play(Appear, 0);
    Animator->SetEnabled(false);
    Animator->Advance(0);
    PlayLater(Appear);
    _sequence.Wait(EffectDelay).Call({this, [this] { ShowEffect(true); }});
}

void StrikeEventProgressDecorItem::HideSequence() {
    Play(Appear, 1);
    PlayLater(Disappear);
    _sequence.Wait(3).Call({this, [this] { Owner().SetActive(false); }});
}

void StrikeEventProgressDecorItem::SkipAnimation() {
    TweenHelper::ResetSequence(_sequence, Engine::Callbacks::Run);
    if (_currentAnim.empty()) return;
    Animator->Play(_currentAnim, 1);
    Animator->SetEnabled(false);
    Animator->Advance(0.01f);
}

// ---- StrikeEventProgressDecor

void StrikeEventProgressDecor::Describe(Engine::Fields<StrikeEventProgressDecor>& f) {
    f.List("items", &StrikeEventProgressDecor::DecorObjects);
}

void StrikeEventProgressDecor::Created() {
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &StrikeEventProgressDecor::Setup);
}

void StrikeEventProgressDecor::Setup() {
    const auto event = StrikeEventManager::Instance();
    if (!event || !event->IsEventActive()) return;
    const int32_t now = event->Progress(), last = event->LastProgress();
    for (int32_t i = 0; i < static_cast<int32_t>(DecorObjects.size()); ++i)
        DecorObjects[static_cast<size_t>(i)]->Setup(i < now, i + 1 == now && last < now,
                                                    i < last && now < last);
}

void StrikeEventProgressDecor::SkipAllAnimations() {
    for (const auto& item : DecorObjects) item->SkipAnimation();
}

// ---- StrikeEvent_KitchenBackSnapshot

void StrikeEvent_KitchenBackSnapshot::Describe(Engine::Fields<StrikeEvent_KitchenBackSnapshot>& f) {
    f.List("decors", &StrikeEvent_KitchenBackSnapshot::ProgressDecors);
}

void StrikeEvent_KitchenBackSnapshot::TakeScreenshot(const KitchenBack_Snapshot& request) {
    for (const auto& decor : ProgressDecors) decor->SkipAllAnimations();
    KitchenBackSnapshot::TakeScreenshot(request);
}

}  // namespace Zadodir
