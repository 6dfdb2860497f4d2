/*
 * Runs a guest's bubble, from opening with the ordered dishes to fading away. OrderController
 * forwards to OrderView, whose Init collects the item controllers and sliders and so must run
 * before Setup deals out the dishes. SliderProgress passes on the share of time left, to the
 * patience bar and, on levels with a like goal, to the like bar and the heart. FinishOrder waits
 * for the active items to end before Disappear plays, and OrderController hides itself after that.
 */
#include "game/kitchen/orders/OrderView.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/orders/OrderModel.h"
#include "game/kitchen/places/TapListener.h"

namespace Zadodir {

using Engine::Ease;
using Engine::Inactive;
using Engine::Promise;
using Engine::Ref;
using Engine::ScaleTo;
using Tarvik::Log;

// ---- OrderSlider

void OrderSlider::Describe(Engine::Fields<OrderSlider>& f) {
    f.Value("full_color", &OrderSlider::FullColor);
    f.Value("low_color", &OrderSlider::LowColor);
    f.Value("content", &OrderSlider::Content);
    f.Value("frame", &OrderSlider::Frame);
}

void OrderSlider::Init() {
    SetSliderValue(1);
    if (Frame) Frame->Owner().SetActive(false);
}

void OrderSlider::SetSliderValue(float value) {
    if (Content) {
        // The colour is full from 0.35 up and low from 0.1 down. In between t rises by 4 per unit:
        // 0.225 gives 0.125 * 4 = 0.5, an even mix. Near 0.35 it approaches 0.25 * 4 = 1, so the
        // colour doesn't jump there.
        const float t = value < 0.35f ? std::clamp((value - 0.1f) * 4, 0.0f, 1.0f) : 1;
        Content->SetColor(Engine::Lerp(LowColor, FullColor, t));
    }
    if (Slider()) Slider()->SetValue(value);
    if (!Frame) return;
    const bool warns = value < 0.25f;
    // Goes on only when the value has crossed 0.25. Otherwise each update below it would restart
    // the loop, and the pulse would never get beyond its beginning.
    if (Frame->Owner().IsActiveSelf() == warns) return;
    Frame->Owner().SetActive(warns);
    if (warns) Frame->RestartAnimationLoop();
}

// ---- OrderLike

void OrderLike::Describe(Engine::Fields<OrderLike>& f) {
    f.Value("frame", &OrderLike::Frame);
}

void OrderLike::Init() {
    _image = Owner().GetBelow<ImageWrapper>(Inactive::Include);
    // `_isActive` starts as false, so this first call gets past the early return and puts the
    // heart into its resting state.
    SetLikeActive(true);
}

void OrderLike::SetLikeActive(bool active) {
    if (_isActive == active) return;
    _isActive = active;
    // An active like is the heart at rest, so activating stops the animation, and deactivating
    // starts the one that makes the heart vanish.
    active ? StopAnimation() : StartAnimation();
}

void OrderLike::StopAnimation() {
    TweenHelper::ResetSequence(_seq);
    if (_image) {
        // The animation may have stopped anywhere between full and faded, so alpha and scale are
        // both put back.
        _image->SetColor(_image->Color().WithAlpha(1));
        _image->Owner().SetLocalScale({1, 1, 1});
    }
    if (Frame) Frame->Owner().SetActive(false);
}

void OrderLike::StartAnimation() {
    if (_image) {
        TweenHelper::ReplaceSequence(this, _seq);
        // Inserting at 0 lets the growth run beside the wait and the fade. The heart grows from 0
        // to 0.5 and fades from 0.3 to 0.5, so both end together.
        _seq.Wait(0.3f)
            .Append(Engine::FadeTo(Ref<Engine::Graphic>(_image->Image()), 0, 0.2f).Ease(Ease::OutSine))
            .Insert(0, ScaleTo(&_image->Owner(), 1.5f, 0.5f).Ease(Ease::InBack));
        _motion.Hold(_seq);
    }
    if (!Frame) return;
    Frame->Owner().SetActive(true);
    Frame->PlayAnimationOnce({this, &OrderLike::OnFrameEnded});
}

void OrderLike::OnFrameEnded() {
    if (Frame) Frame->Owner().SetActive(false);
}

// ---- OrderView

void OrderView::Describe(Engine::Fields<OrderView>& f) {
    f.Value("appear_anim", &OrderView::AppearAnim);
    f.Value("appear_duration", &OrderView::AppearDuration);
    f.Value("disappear_duration", &OrderView::DisappearDuration);
    f.Value("disappear_scale", &OrderView::DisappearScale);
    f.Value("like", &OrderView::Like);
}

void OrderView::Init(KitchenStarter&) {
    _slider = Owner().GetBelow<OrderSlider>(Inactive::Include);
    // The patience bar is a SliderWrapper too and so may be in this list. It is passed over, and
    // the first other slider becomes the like bar.
    for (const Ref<SliderWrapper>& slider : Owner().AllBelow<SliderWrapper>(Inactive::Include))
        if (!_likeSlider && slider != _slider) _likeSlider = slider;
    _items = Owner().AllBelow<OrderItemController>(Inactive::Include);
    auto level = KitchenLevelManager::Instance();
    _likeLevel = level && level->TargetInfo() && level->TargetInfo()->Type == LevelTarget::like;
    if (const auto guest = Owner().GetBelow<TapListener>(Inactive::Include))
        guest->OnTap.Subscribe(this, &OrderView::Remind);
    if (_slider) _slider->Init();
    if (Like) {
        Like->Init();
        Like->Owner().SetActive(_likeLevel);
    }
    if (_likeSlider) _likeSlider->Owner().SetActive(_likeLevel);
}

// A null item counts as free, and so does a bubble without items.
bool OrderView::IsFree() const {
    return std::all_of(_items.begin(), _items.end(),
                       [](const auto& item) { return !item || item->IsFree(); });
}

OrderView::Items OrderView::Setup(const std::vector<OrderItemModel>& orderItems) {
    if (orderItems.size() > _items.size())
        Log::TraceErrorFormat(GameLogTag::Visitor, this,
                              "An order of {0} dishes is cut to the {1} that a bubble shows",
                              orderItems.size(), _items.size());
    Items shown;
    // Dish i goes to item i. With three items and two dishes, the third item is switched off and
    // two are returned; dishes beyond the last item are dropped.
    for (size_t i = 0; i < _items.size(); ++i) {
        if (i >= orderItems.size()) {
            _items[i]->SetActive(false);
            continue;
        }
        _items[i]->Setup(orderItems[i]);
        shown.push_back(_items[i]);
    }
    Show();
    return shown;
}

bool OrderView::CompleteItem(Ref<OrderItemController> item, Ref<IOrderItemCompleter> orderSender,
                             const FoodsItem& servedFoods) {
    // An item that isn't in this bubble is refused before anything is served to it.
    return item && std::count(_items.begin(), _items.end(), item) &&
           item->CompleteOrderItem(orderSender, servedFoods);
}

Promise<> OrderView::FinishOrder() {
    std::vector<Promise<>> endings;
    // Loops over a copy, so the loop stays valid even if finishing an item leads to a change of
    // `_items`.
    for (const Ref<OrderItemController>& item : Items(_items)) {
        if (!item || !item->Owner().IsActive()) continue;
        // An item whose dish was just served ends by itself, with its animation.
        const Promise<>& completing = item->CurrentlyCompletingOrderItem();
        endings.push_back(completing.IsPending() ? completing : item->FinishOrder());
    }
    // The bubble may be gone before its items have ended. The reference is then null, and a
    // resolved promise lets the chain finish.
    Ref<OrderView> self = this;
    return Engine::All(endings).Then([self] { return self ? self->Disappear() : Promise<>::Resolved(); });
}

void OrderView::Show() {
    BaseKitchenComponent::Show();
    TweenHelper::ReplaceSequence(this, _sequence);
    Ref<Engine::Object> bubble = &Owner();
    // The present scale is the one to grow to, so it must be read before it is set to zero.
    const float target = bubble->LocalScale().X;
    bubble->SetLocalScale({});
    _sequence.Append(ScaleTo(bubble, target, AppearDuration).Ease(AppearAnim));
    _motion.Hold(_sequence);
    SoundHelper::PlaySound(SoundId("Bubble_Appear"));
}

void OrderView::Remind() {
    // The hop has its own sequence, so a tap doesn't break off the bubble's appearing or
    // disappearing.
    TweenHelper::ReplaceSequence(this, _hop);
    _hop.Append(Engine::PunchMove(&Owner(), {0, 28}, 0.4f, {.Swings = 2}));
    _motion.Hold(_hop);
    SoundHelper::PlaySound(SoundId("Bubble_Appear"));
}

Promise<> OrderView::Disappear() {
    TweenHelper::ReplaceSequence(this, _sequence);
    Ref<Engine::Object> bubble = &Owner();
    const Engine::Vec3 scale = bubble->LocalScale();
    Ref<Engine::CanvasGroup> group = bubble->Get<Engine::CanvasGroup>();
    // An empty bubble would shrink while it fades out, so the first item is shown again.
    const auto isShown = [](const auto& item) { return item && item->Owner().IsActiveSelf(); };
    if (!_items.empty() && _items.front() && std::ranges::none_of(_items, isShown))
        _items.front()->SetActive(true);
    Promise<> hidden;
    if (group) _sequence.Append(Engine::FadeTo(group, 0, DisappearDuration).Ease(Ease::OutSine));
    // Joined to the fade, so both run at the same time. Without a canvas group the bubble only
    // changes its scale.
    _sequence.Join(ScaleTo(bubble, DisappearScale, DisappearDuration).Ease(Ease::OutSine));
    _sequence.Call({this, [bubble, group, scale, hidden] {
                        // Show takes its target from the bubble's scale. If DisappearScale were
                        // left in place, the next bubble would open at 1.5 times the size by
                        // default, and with alpha 0 it couldn't be seen.
                        if (group) group->SetAlpha(1);
                        bubble->SetLocalScale(scale);
                        hidden.Resolve();
                    }});
    _motion.Hold(_sequence);
    return hidden;
}

void OrderView::SliderProgress(const CallbackTimer& orderTimer) {
    const float left = orderTimer.TimerState().NormalizedTimeToEnd();
    if (_slider) _slider->SetSliderValue(left);
    if (_likeLevel) UpdateLikeProgress(left);
}

void OrderView::UpdateLikeProgress(float remainingTimePercent) {
    if (_likeSlider && _likeSlider->Slider())
        _likeSlider->Slider()->SetValue((remainingTimePercent - 0.5f) * 2);
    const bool aboveMiddle = remainingTimePercent > 0.5f;
    // Besides the frames above the middle, this lets through the first frame at or below it, which
    // passes false and starts the heart's animation. Later frames are skipped until the value is
    // above the middle again.
    if (Like && (aboveMiddle || _wasAboveMiddleLastFrame)) Like->SetLikeActive(aboveMiddle);
    _wasAboveMiddleLastFrame = aboveMiddle;
}

// ---- OrderController

OrderView::Items OrderController::Setup(const OrderModel& order) {
    // PostInit has hidden this object, so it is shown before the bubble starts its opening
    // animation.
    Show();
    return _orderView->Setup(order.OrderItems);
}

Promise<> OrderController::FinishOrder() {
    Promise<> finished = _orderView->FinishOrder();
    Ref<OrderController> self = this;
    // Hiding is a side branch that logs its own failures. The caller gets the original promise and
    // can add steps of its own.
    finished
        .Then([self] {
            if (self) self->Hide();
        })
        .Catch([](const std::exception& failure) { Log::TracePromiseException(failure); });
    return finished;
}

}  // namespace Zadodir
