// A number that appears for a moment, such as the money earned by a combo.
#pragma once

#include <vector>

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/sound/SoundId.h"

namespace Engine {
class CanvasGroup;
}

namespace Zadodir {

class TextWrapper;
struct Combo_StepChanged;

class KitchenCounterIndicator : public GameComponent {
public:
    Engine::Ref<Engine::CanvasGroup> FadeGroup;
    Engine::Ref<TextWrapper> MoneyText;
    bool PlaySound = true;
    SoundId IndicatorSound{"Combo_Coins"};
    float Duration = 0.2f;  // seconds that each movement and each fade takes
    float Offset = -80;     // how far each movement goes up; negative: down
    Engine::Curve ScaleCurve{{{0, 0}, {0.7f, 1.2f}, {1, 1}}};

    // Stays true after the animation, until PlayHideAnimation is called.
    bool IsPlaying() const { return _isPlaying; }
    bool IsActive() const { return Owner().IsActiveSelf(); }

    virtual void Init();
    void ResetView();
    void SetupValue(int32_t money);
    void PlayAnimation(float cooldown, float startDelay);
    void PlayHideAnimation();

    static void Describe(Engine::Fields<KitchenCounterIndicator>& f);

private:
    void Begin();

    Engine::OwnedSequence _sequence;
    Engine::Vec3 _originLocalPosition;
    bool _isPlaying = false;
};

class BaseKitchenCounterAnimation : public GameComponent {
public:
    Engine::Ref<KitchenCounterIndicator> CounterIndicatorFab;

    void Play(int32_t deltaValue, float cooldown);

    static void Describe(Engine::Fields<BaseKitchenCounterAnimation>& f);
    void Created() override;

private:
    KitchenCounterIndicator& FreeIndicator();

    std::vector<Engine::Ref<KitchenCounterIndicator>> _cacheIndicators;
};

class ComboMoneyAnimation final : public BaseKitchenCounterAnimation {
public:
    void Created() override;

private:
    void OnStepChanged(const Combo_StepChanged& e);
};

}  // namespace Zadodir
