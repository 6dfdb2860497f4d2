// The decoration of the event's scene: each level won adds some, and a loss removes it all.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/tween/Tween.h"
#include "game/kitchen/views/KitchenBack.h"

namespace Zadodir {

class StrikeEventProgressDecorItem final : public Engine::Component {
public:
    Engine::Ref<Engine::Animator> Animator;              // with the states Decor_appear and Decor_disappear
    Engine::Ref<Engine::ParticleEffect> ParticleEffect;  // may be absent
    float AppearDelay = 1.5f, EffectDelay = 0.5f;

    void Setup(bool isEnabled, bool isNew, bool isHide);
    void SkipAnimation();

    static void Describe(Engine::Fields<StrikeEventProgressDecorItem>& f);

private:
    void ShowSequence();
    void HideSequence();
    void Play(const char* state, float from);
    void PlayLater(const char* state);
    void ShowEffect(bool show);

    Engine::OwnedSequence _sequence;
    std::string _currentAnim;
};

class StrikeEventProgressDecor final : public Engine::Component {
public:
    std::vector<Engine::Ref<StrikeEventProgressDecorItem>> DecorObjects;

    void Setup();
    void SkipAllAnimations();

    static void Describe(Engine::Fields<StrikeEventProgressDecor>& f);

    void Created() override;
};

// Finishes the animations of `ProgressDecors` before taking the picture of the scene.
class StrikeEvent_KitchenBackSnapshot final : public KitchenBackSnapshot {
public:
    std::vector<Engine::Ref<StrikeEventProgressDecor>> ProgressDecors;

    void TakeScreenshot(const KitchenBack_Snapshot& request) override;

    static void Describe(Engine::Fields<StrikeEvent_KitchenBackSnapshot>& f);
};

}  // namespace Zadodir
