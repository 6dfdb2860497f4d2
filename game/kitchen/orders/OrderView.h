// A guest's bubble: the ordered dishes, and the bar of the guest's patience.
#pragma once

#include "engine/core/Curve.h"
#include "game/core/time/CallbackTimer.h"
#include "game/core/time/KitchenMotion.h"
#include "game/kitchen/orders/OrderItemController.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"

namespace Zadodir {

struct OrderModel;

// The bar of a guest's patience.
class OrderSlider final : public SliderWrapper {
public:
    Engine::Color FullColor{0.35f, 0.75f, 0.2f}, LowColor{0.93f, 0.29f, 0.29f};
    Engine::Ref<ImageWrapper> Content;
    Engine::Ref<AlphaAnimationImageWrapper> Frame;  // pulses when little patience is left

    void Init();
    void SetSliderValue(float value);  // from 1, full patience, to 0

    static void Describe(Engine::Fields<OrderSlider>& f);
};

// A heart that disappears when the guest has waited too long to give a like.
class OrderLike final : public Engine::Component {
public:
    Engine::Ref<AlphaAnimationImageWrapper> Frame;

    void Init();
    void SetLikeActive(bool active);
    bool IsLikeActive() const { return _isActive; }

    static void Describe(Engine::Fields<OrderLike>& f);

private:
    void StopAnimation();
    void StartAnimation();
    void OnFrameEnded();

    Engine::Ref<ImageWrapper> _image;
    bool _isActive = false;
    KitchenMotion _motion;
    Engine::OwnedSequence _seq;
};

class OrderView final : public BaseKitchenComponent {
public:
    Engine::Curve AppearAnim = Engine::Curve::Line();
    float AppearDuration = 0.75f, DisappearDuration = 0.3f, DisappearScale = 1.5f;
    Engine::Ref<OrderLike> Like;

    using Items = std::vector<Engine::Ref<OrderItemController>>;
    Items Setup(const std::vector<OrderItemModel>& orderItems);  // returns the items that show the dishes
    bool CompleteItem(Engine::Ref<OrderItemController> item, Engine::Ref<IOrderItemCompleter> orderSender,
                      const FoodsItem& servedFoods);
    Engine::Promise<> FinishOrder();  // ends unserved items, and resolves when the bubble has gone
    bool IsFree() const;

    void Show() override;
    void SliderProgress(const CallbackTimer& orderTimer);
    Engine::Ref<OrderSlider> Slider() const { return _slider; }

    static void Describe(Engine::Fields<OrderView>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    Engine::Promise<> Disappear();
    void Remind();  // the bubble hops when the guest is tapped
    void UpdateLikeProgress(float remainingTimePercent);

    Items _items;
    Engine::Ref<OrderSlider> _slider;
    Engine::Ref<SliderWrapper> _likeSlider;
    bool _likeLevel = false;  // the level's goal is a number of likes
    bool _wasAboveMiddleLastFrame = false;
    KitchenMotion _motion;
    Engine::OwnedSequence _sequence, _hop;
};

// Gives a seat access to its bubble.
class OrderController final : public BaseKitchenComponent {
public:
    bool IsFree() const { return _orderView->IsFree(); }
    OrderView::Items Setup(const OrderModel& order);
    bool CompleteItem(Engine::Ref<OrderItemController> item, Engine::Ref<IOrderItemCompleter> orderSender,
                      const FoodsItem& servedFoods) {
        return _orderView->CompleteItem(item, orderSender, servedFoods);
    }
    void SliderProgress(const CallbackTimer& orderTimer) { _orderView->SliderProgress(orderTimer); }
    Engine::Ref<OrderSlider> Slider() const { return _orderView->Slider(); }
    Engine::Promise<> FinishOrder();

    void Init(KitchenStarter&) override { _orderView = Get<OrderView>(); }
    void PostInit(KitchenStarter&) override { Hide(); }

private:
    Engine::Ref<OrderView> _orderView;
};

}  // namespace Zadodir
