// Shows the running combo: its step, a fire behind it, and a bar with the time left for the next dish.
#pragma once

#include "engine/tween/Tween.h"
#include "game/kitchen/KitchenStarter.h"

namespace Engine {
class ParticleEffect;
}

namespace Zadodir {

class TextWrapper;
class UiSkeletonWrapper;
struct Combo_StepChanged;
struct OnPauseChanged;

class ComboView final : public BaseCommonKitchenComponent {
public:
    static constexpr const char* CooldownBarAnimFormat = "progress_bar_{0}";

    Engine::Ref<UiSkeletonWrapper> CooldownBar;
    Engine::Ref<TextWrapper> StepText, ComboText;
    Engine::Ref<Engine::ParticleEffect> Fire;

    static void Describe(Engine::Fields<ComboView>& f);
    void Created() override;
    void Init(CommonKitchenStarter& starter) override;
    void PostInit(CommonKitchenStarter&) override {}
    void Started() override;

private:
    void OnStepChanged(const Combo_StepChanged& e);
    void OnLevelFinished();
    void OnPause(const OnPauseChanged& e);
    void SetupBar(int step, float cooldown);
    void PlayText();
    void ShowStep();
    void UpdateFire();
    void UpdateScale(bool force);

    int _currentStep = -1;  // -1: no combo is shown
    Engine::OwnedSequence _textSequence;
    Engine::OwnedTween _scale;
};

}  // namespace Zadodir
