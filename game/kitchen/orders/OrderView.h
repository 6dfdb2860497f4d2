// A guest's bubble: the dishes that were ordered, and how long there still is to wait.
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
    Engine::Ref<ImageWrapper> Content;              // the bar itself
    Engine::Ref<AlphaAnimationImageWrapper> Frame;  // pulses when little is left

    void Init();
    void SetSliderValue(float value);  // from 1, all patience, to 0

    static void Describe(Engine::Fields<OrderSlider>& f);
};

// The heart that is lost to a guest who waits too long.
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
    Engine::Sequence _seq;
};

class OrderView final : public BaseKitchenComponent {
public:
    Engine::Curve AppearAnim = Engine::Curve::Line();
    float AppearDuration = 0.75f, DisappearDuration = 0.3f, DisappearScale = 1.5f;
    Engine::Ref<OrderLike> Like;

    using Items = std::vector<Engine::Ref<OrderItemController>>;
    Items Setup(const std::vector<OrderItemModel>& orderItems);  // those that show them
    bool CompleteItem(Engine::Ref<OrderItemController> item, Engine::Ref<IOrderItemCompleter> orderSender,
                      const FoodsItem& servedFoods);
    Engine::Promise<> FinishOrder();  // fails what is left; until the bubble is gone
    bool IsFree() const;

    void Show() override;
    void SliderProgress(const CallbackTimer& orderTimer);
    Engine::Ref<OrderSlider> Slider() const { return _slider; }

    static void Describe(Engine::Fields<OrderView>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    Engine::Promise<> Disappear();
    void Remind();  // whoever taps the guest, of what he wants
    void UpdateLikeProgress(float remainingTimePercent);

    Items _items;
    Engine::Ref<OrderSlider> _slider;
    Engine::Ref<SliderWrapper> _likeSlider;
    bool _likeLevel = false;  // the level is won by likes
    bool _wasAboveMiddleLastFrame = false;
    KitchenMotion _motion;
    Engine::Sequence _sequence, _hop;
};

// The bubble as its seat sees it.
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
