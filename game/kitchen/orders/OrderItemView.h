// Shows one dish of an order, and a tick or coins when it is served.
#pragma once

#include "engine/time/Promise.h"
#include "engine/tween/Tween.h"
#include "game/core/sound/SoundId.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/KitchenStarter.h"

namespace Zadodir {

class FoodController;
class ImageWrapper;
class UiSkeletonWrapper;

class CommonOrderItemView : public BaseKitchenComponent {
public:
    using Foods = std::vector<Engine::Ref<FoodController>>;
    virtual void Show(const Foods& foods);

    void Init(KitchenStarter&) override {}
    void PostInit(KitchenStarter&) override {}
    using BaseKitchenComponent::Show;
};

class OrderItemView final : public CommonOrderItemView {
public:
    static constexpr const char* SkeletonAnimationName = "action";

    Engine::Ref<ImageWrapper> CompleteImage;                   // a tick
    Engine::Ref<ImageWrapper> TastyTimeImage;                  // a sign for "any dish"
    Engine::Ref<UiSkeletonWrapper> CompleteSkeletonAnimation;  // replaces the tick while income is doubled
    SoundId BubbleTipSound;

    void Show(const Foods& foods) override;
    Engine::Promise<> CompleteOrder();  // resolves when the tick or the coins have disappeared
    void FinishOrder();
    void ShowTastyTimeIcon();
    void HideTastyTimeIcon(Engine::Callback<> callback);

    static void Describe(Engine::Fields<OrderItemView>& f);
    void Disabled() override;
    using CommonOrderItemView::Show;

private:
    static bool IsDoubleIncomeActive();
    void PlayTick();
    void PlayDoubleIncome();
    void OnDoubleIncomeEnded();
    void ResetCompleteImage();
    void ResetCompleteSkeletonAnimation();

    KitchenMotion _motion;
    Engine::OwnedSequence _sequence, _sequenceTastyTime;
    Engine::Promise<> _completing = Engine::Promise<>::Resolved();
};

}  // namespace Zadodir
