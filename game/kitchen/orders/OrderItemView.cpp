/*
 * Plays the endings of a dish and the tasty-time image that can lie over it. CompleteOrder chooses
 * between a tick and a skeleton animation; both lead to FinishOrder, which hides them and resolves
 * the promise that CompleteOrder handed out. Show and Disabled call FinishOrder as well, so an
 * ending that is cut short still releases its waiter. The endings and the tasty-time image have
 * separate sequences, so starting one doesn't stop the other.
 */
#include "game/kitchen/orders/OrderItemView.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/food/FoodController.h"
#include "game/messages/KitchenEvents.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

using Engine::Ease;
using Engine::Promise;
using Engine::Ref;
using Engine::ScaleTo;

// Two passes are needed because each controller is given the models of the whole dish, not only
// its own. Null controllers are skipped in both.
void CommonOrderItemView::Show(const Foods& foods) {
    std::vector<FoodModel> models;
    for (const Ref<FoodController>& food : foods)
        if (food) models.push_back(food->Food);
    for (const Ref<FoodController>& food : foods)
        if (food) food->ShowOrder(models);
}

void OrderItemView::Describe(Engine::Fields<OrderItemView>& f) {
    f.Value("complete_image", &OrderItemView::CompleteImage);
    f.Value("tasty_time_image", &OrderItemView::TastyTimeImage);
    f.Value("complete_animation", &OrderItemView::CompleteSkeletonAnimation);
    f.Value("sound", &OrderItemView::BubbleTipSound);
}

void OrderItemView::Show(const Foods& foods) {
    CommonOrderItemView::Show(foods);
    FinishOrder();
    TweenHelper::ResetSequence(_sequenceTastyTime);
    Zadodir::SetActive(TastyTimeImage, false);
    Owner().SetActive(true);
}

void OrderItemView::Disabled() {
    CommonOrderItemView::Disabled();
    FinishOrder();
}

void OrderItemView::FinishOrder() {
    ResetCompleteImage();
    ResetCompleteSkeletonAnimation();
    _completing.Resolve();  // also when the animation was interrupted
}

// Leaves the tick at scale zero, which PlayTick relies on: its first tween grows the tick from
// there to 1.
void OrderItemView::ResetCompleteImage() {
    TweenHelper::ResetSequence(_sequence);
    if (!CompleteImage) return;
    CompleteImage->Owner().SetLocalScale({});
    CompleteImage->Owner().SetActive(false);
}

void OrderItemView::ResetCompleteSkeletonAnimation() {
    if (!CompleteSkeletonAnimation) return;
    // Unsubscribed before the tracks are cleared, so that clearing them can't lead to
    // OnDoubleIncomeEnded and a new shrinking tween.
    CompleteSkeletonAnimation->OnCompleteAnimation.Unsubscribe(this, &OrderItemView::OnDoubleIncomeEnded);
    if (CompleteSkeletonAnimation->IsPlaybackStateActive()) CompleteSkeletonAnimation->ClearTracks();
    CompleteSkeletonAnimation->Owner().SetActive(false);
}

bool OrderItemView::IsDoubleIncomeActive() {
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType::DoubleIncome);
}

Promise<> OrderItemView::CompleteOrder() {
    Zadodir::SetActive(TastyTimeImage, false);
    // If an earlier ending is still running, its waiter is released here; once the promise is
    // replaced, nothing could resolve the old one.
    _completing.Resolve();
    _completing = Promise<>();
    // Taken before playing starts, because either ending may call FinishOrder at once. The caller
    // then simply gets a promise that is already resolved.
    Promise<> done = _completing;
    if (BubbleTipSound.IsValid()) SoundHelper::PlaySound(BubbleTipSound);
    // Without a skeleton, doubled income falls back to the tick.
    if (IsDoubleIncomeActive() && CompleteSkeletonAnimation)
        PlayDoubleIncome();
    else
        PlayTick();
    return done;
}

void OrderItemView::PlayTick() {
    Zadodir::SetActive(CompleteSkeletonAnimation, false);
    Zadodir::SetActive(CompleteImage, true);
    TweenHelper::ReplaceSequence(this, _sequence);
    Tarvik::EventManager::Fire(Kitchen_StartCompleteOrderItem{});
    // With no tick to animate, the dish ends here, but only after the event has been fired.
    if (!CompleteImage) return FinishOrder();
    Ref<Engine::Object> tick = &CompleteImage->Owner();
    // The durations add up to 0.5 + 0.7 = 1.2, and only then does FinishOrder resolve the promise.
    _sequence.Append(ScaleTo(tick, 1, 0.5f).Ease(Ease::OutBack))
        .Append(ScaleTo(tick, 0, 0.7f).Ease(Ease::InBack))
        .Call({this, &OrderItemView::FinishOrder});
    _motion.Hold(_sequence);
}

void OrderItemView::PlayDoubleIncome() {
    Zadodir::SetActive(CompleteImage, false);
    Engine::Object& animation = CompleteSkeletonAnimation->Owner();
    // OnDoubleIncomeEnded shrinks this parent to 0. Unless it is set back to full size, the
    // animation would be invisible the next time.
    if (animation.Parent()) animation.Parent()->SetLocalScale({1, 1, 1});
    animation.SetActive(true);
    CompleteSkeletonAnimation->SetupAnimation(SkeletonAnimationName, false);
    Ref<Engine::SkeletonState> state = CompleteSkeletonAnimation->PlaybackState();
    if (!state || !state->Current()) return FinishOrder();  // nothing would call OnDoubleIncomeEnded
    CompleteSkeletonAnimation->OnCompleteAnimation.Subscribe(this, &OrderItemView::OnDoubleIncomeEnded);
    _motion.Hold(CompleteSkeletonAnimation->Animation());
}

void OrderItemView::OnDoubleIncomeEnded() {
    CompleteSkeletonAnimation->OnCompleteAnimation.Unsubscribe(this, &OrderItemView::OnDoubleIncomeEnded);
    TweenHelper::ReplaceSequence(this, _sequence);
    // The parent is scaled, not the skeleton's own object, so the two methods must keep using the
    // same object.
    _sequence.Append(ScaleTo(CompleteSkeletonAnimation->Owner().Parent(), 0, 0.7f))
        .Call({this, &OrderItemView::FinishOrder});
    _motion.Hold(_sequence);
}

// The icon's animations aren't paused with the game.
void OrderItemView::ShowTastyTimeIcon() {
    if (!TastyTimeImage) return;
    Ref<Engine::Object> image = &TastyTimeImage->Owner();
    image->SetActive(true);
    TweenHelper::ReplaceSequence(this, _sequenceTastyTime);
    // Set after the old sequence is replaced, so a show or hide that was still running can't
    // change it again. The image then overshoots to 1.1 and settles at 1.
    image->SetLocalScale({});
    _sequenceTastyTime.Append(ScaleTo(image, 1.1f, 0.3f)).Append(ScaleTo(image, 1, 0.2f));
}

void OrderItemView::HideTastyTimeIcon(Engine::Callback<> callback) {
    // The caller may be waiting for the callback, so it is called even when there is nothing to
    // hide.
    if (!TastyTimeImage) return callback();
    Ref<Engine::Object> image = &TastyTimeImage->Owner();
    TweenHelper::ReplaceSequence(this, _sequenceTastyTime);
    image->SetLocalScale({1, 1, 1});
    _sequenceTastyTime.Append(ScaleTo(image, 1.1f, 0.3f))
        .Append(ScaleTo(image, 0, 0.2f))
        .Call({this, [image, callback] {
                   // The image may be gone when the tween ends, so it is checked again; the
                   // callback runs either way.
                   if (image) image->SetActive(false);
                   callback();
               }});
}

}  // namespace Zadodir
