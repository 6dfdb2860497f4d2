/*
 * Shows a soft currency reward as an animated pile and swaps the pile for separate coins when the
 * reward flies to its counter. `Init` freezes the pile and puts the coins back in their places,
 * hidden. `SetupDoubleCoins` may then let the pile grow. `GetFlyingAnimation` hides the pile,
 * shows the coins and joins one flight per coin into a sequence. `_isDouble` decides which list of
 * coins flies, so it has to be settled before the flight is built.
 */
#include "game/meta/rewards/views/SoftCurrencyRewardItemView.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/ui/hud/FlyingRewardTarget.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using namespace Engine;

// ---- SoftCurrency_CoinView

void SoftCurrency_CoinView::Created() {
    GameComponent::Created();
    RememberPlace();
}

// `Created` calls this once. Call it again after moving a coin on purpose, or the next
// `ResetPlace` takes the coin back to its old place.
void SoftCurrency_CoinView::RememberPlace() {
    _initialPosition = Owner().LocalPosition();
    _initialRotation = Owner().LocalRotation();
    _initialScale = Owner().LocalScale();
}

void SoftCurrency_CoinView::ResetPlace() {
    Owner().SetLocalPosition(_initialPosition);
    Owner().SetLocalRotation(_initialRotation);
    Owner().SetLocalScale(_initialScale);
}

// ---- SoftCurrencyRewardItemView

void SoftCurrencyRewardItemView::Describe(Fields<SoftCurrencyRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("Pile", &SoftCurrencyRewardItemView::Animation).Required();
    PARTS(f, CoinsRoot);
    f.List("coins", &SoftCurrencyRewardItemView::Coins);
    f.List("double_coins", &SoftCurrencyRewardItemView::DoubleCoins);
    f.Value("rotation_ease", &SoftCurrencyRewardItemView::CoinRotationEase);
    f.Value("scale_ease", &SoftCurrencyRewardItemView::CoinScaleEase);
    f.Value("delay_between_coins", &SoftCurrencyRewardItemView::DelayBetweenFlyingCoins);
    f.Value("double_by_default", &SoftCurrencyRewardItemView::DoubleCoinsByDefault);
}

void SoftCurrencyRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    // Without a base view there is no image to replace, so the pile and the coins stay untouched.
    if (!BaseRewardView) return;
    ShowBy(CoinsRoot);
    CoinsRoot->SetLocalScale({1, 1, 1});
    // The pile stands in for the plain reward image, so only one of them may be visible.
    BaseRewardView->RewardImage->Owner().SetActive(false);
    for (const CoinViews* coins : {&Coins, &DoubleCoins})
        for (const Ref<SoftCurrency_CoinView>& coin : *coins) {
            // An earlier flight leaves its coins at the counter, turned and scaled. Both lists are
            // reset, because the last flight may have used either one.
            coin->ResetPlace();
            coin->Hide();
        }
    _isDouble = DoubleCoinsByDefault;
    // `GetFlyingAnimation` switches the pile off, so a view that is used again has to switch it on
    // here.
    Animation->Owner().SetActive(true);
    Animation->PlayFirstAnimation(false);
    // The first frame is the single pile and the last frame the doubled one. With the time scale
    // at 0 the pile stays on the chosen frame until `SetupDoubleCoins` lets it run.
    _isDouble ? Animation->RewindToEndFrame() : Animation->RewindToStartFrame();
    Animation->SetupTimeScale(0);
}

// Call this after `Init`, which resets `_isDouble` and stops the pile, and before the flight is
// built, which picks the coins by `_isDouble`.
void SoftCurrencyRewardItemView::SetupDoubleCoins() {
    _isDouble = true;
    Animation->SetupTimeScale(1);
    SoundHelper::PlaySound(_doubleRewardSound);
}

// ---- Flying

Sequence SoftCurrencyRewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    return GetFlyingAnimation(FlyingRewardsHelper::GetRewardTarget(RewardItemInfo), startDelay,
                              autoHideTarget);
}

Sequence SoftCurrencyRewardItemView::GetFlyingAnimation(const Ref<FlyingRewardTarget>& target,
                                                        float startDelay, bool autoHideTarget) {
    // An empty sequence means that nothing can fly, so callers have to check `IsAlive`. `FlyCoin`
    // and `Land` rely on these checks and don't repeat them.
    if (!target || !BaseRewardView || !FlySettings) return {};
    // The swap from pile to coins happens at once, while the sequence is being built, and doesn't
    // wait for `startDelay`.
    Animation->Owner().SetActive(false);
    for (const Ref<SoftCurrency_CoinView>& coin : UsedCoins()) coin->Show();

    Sequence flight = BaseRewardView->PrepareFlyingAnimation(startDelay);
    // The coins are inserted from this time on, next to the wait that leads to `Land`. With a
    // start of 0, a move of 1 s, three coins and a delay of 0.1 s, the coins leave at 0, 0.1 and
    // 0.2 s. `Land` runs at 1 s, the last coin arrives at 1.2 s, and the target may hide at 1.7 s.
    float start = flight.Duration();
    flight.Call({this, [this] { LetFly(); }})
        .Wait(FlySettings->RewardMoveDuration)
        .Call({target.Get(), [self = Ref<SoftCurrencyRewardItemView>(this), target] {
                   if (self) self->Land(*target);
               }});
    for (const Ref<SoftCurrency_CoinView>& coin : UsedCoins()) {
        flight.Insert(start, FlyCoin(*coin, target));
        start += DelayBetweenFlyingCoins;
    }
    return flight.Wait(0.5f).Call({target.Get(), [target, autoHideTarget] {
                                       if (autoHideTarget) target->Hide(false);
                                   }});
}

Sequence SoftCurrencyRewardItemView::FlyCoin(SoftCurrency_CoinView& coin,
                                             const Ref<FlyingRewardTarget>& target) {
    Ref<Object> picture = &coin.Owner();
    // Both ends of the path are worked out while the sequence is built. If the target moves later,
    // the coin still flies to the old place.
    const Vec3 end = Canvas::PlaceOver(target->RewardTargetPosition(), target->Owner(), *picture);
    const float seconds = FlySettings->RewardMoveDuration;
    const auto land = [picture, target] {
        if (picture) picture->SetActive(false);
        target->OnFlyingItemAcquired();
    };
    return TweenHelper::CreateSequence(&coin)
        .Call({&coin,
               [picture] {
                   // This runs when the coin's own flight starts, so a waiting coin keeps its full
                   // size in the pile and then grows again on its way.
                   picture->SetLocalScale({0, 0, 1});
               }})
        .Append(MoveAlong(picture, FlySettings->ConstructPath(picture->Position(), end), seconds, 5)
                    .Ease(FlySettings->MovementEase))
        .Join(TurnTo(picture, 0, seconds).Ease(CoinRotationEase))
        .Join(ScaleTo(picture, 1, seconds).Ease(CoinScaleEase))
        .Call({target.Get(), land});
}

// Called when the first coin has arrived.
void SoftCurrencyRewardItemView::Land(FlyingRewardTarget& target) {
    BaseRewardView->Hide();
    RewardItemView::DoRewardCounterAction(target);
    // The effect is optional. For a single pile it gets half of the animation's longest time, so 2
    // s become 1 s.
    Ref<UiRewardCollectEffect> effect = target.RewardCollectEffect();
    if (effect && effect->Animation)
        effect->SetupDuration(_isDouble ? -1 : effect->Animation->GetMaxTime() / 2);
}

}  // namespace Zadodir
