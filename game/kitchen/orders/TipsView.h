// Shows a happy guest's tip: one coin, or up to three with a good combo.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class UiSkeletonWrapper;

class TipsView final : public BaseKitchenComponent {
public:
    static inline int ComboStepIndex = 0;  // the combo step that the next tips are for

    Engine::Ref<UiSkeletonWrapper> AnimationWrapper;

    void ShowTips();
    void DisplayTips(bool isActive);

    static void Describe(Engine::Fields<TipsView>& f);
    void Init(KitchenStarter&) override { DisplayTips(false); }
    void PostInit(KitchenStarter&) override {}

private:
    void ShowFirstFrame();
    void Play(int count);
    void OnCompleteAnimation();

    KitchenMotion _motion;
    Engine::OwnedSequence _sequence;
    int _leftToPlay = 0;
};

}  // namespace Zadodir
