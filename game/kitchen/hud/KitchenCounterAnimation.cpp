/*
 * Shows amounts such as +50 that drop in, stay a while and fade. Play sends away the indicator
 * that is still marked as playing, takes a free one from a growing pool, and starts it with the
 * new amount. An indicator counts as free when its object is inactive, and ResetView, the last
 * step of both sequences, makes it so. Init must run once before an indicator is played, because
 * it records the place from which the movements start.
 */
#include "game/kitchen/hud/KitchenCounterAnimation.h"

#include "engine/core/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/KitchenEvents.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;

// ---- KitchenCounterIndicator

void KitchenCounterIndicator::Describe(Fields<KitchenCounterIndicator>& f) {
    PARTS(f, FadeGroup, MoneyText);
    f.Value("play_sound", &KitchenCounterIndicator::PlaySound);
    f.Value("sound", &KitchenCounterIndicator::IndicatorSound);
    f.Value("duration", &KitchenCounterIndicator::Duration);
    f.Value("offset", &KitchenCounterIndicator::Offset);
    f.Value("scale_curve", &KitchenCounterIndicator::ScaleCurve);
}

void KitchenCounterIndicator::Init() {
    // Every later reset returns to this place, so it has to be read before any animation has moved
    // the object.
    _originLocalPosition = Owner().LocalPosition();
    ResetView();
}

void KitchenCounterIndicator::ResetView() {
    Owner().SetLocalPosition(_originLocalPosition);
    Owner().SetLocalScale({0, 0, 1});
    FadeGroup->SetAlpha(0);
    Owner().SetActive(false);
}

void KitchenCounterIndicator::SetupValue(int32_t money) {
    MoneyText->SetupText(Format("+{0}", money));
}

// With a cooldown of 6 and a Duration of 0.2, the amount appears for 0.2 seconds, stays for 6 /
// 1.5 = 4 and fades for 0.2. It is thus gone before the cooldown ends, unless the cooldown is very
// short.
void KitchenCounterIndicator::PlayAnimation(float cooldown, float startDelay) {
    _isPlaying = true;
    TweenHelper::ReplaceSequence(this, _sequence)
        .Call({this, &KitchenCounterIndicator::Begin})
        .Append(MoveLocalYTo(&Owner(), _originLocalPosition.Y + Offset, Duration))
        .Join(ScaleTo(&Owner(), 1, Duration).Ease(ScaleCurve))
        .Join(FadeTo(FadeGroup, 1, Duration))
        .Wait(cooldown / 1.5f)
        .Append(FadeTo(FadeGroup, 0, Duration))
        .Call({this, &KitchenCounterIndicator::ResetView})
        .Delay(startDelay);
    // The indicator is active even before Begin is called, as FreeIndicator reuses inactive indicators.
    Owner().SetActive(true);
}

void KitchenCounterIndicator::Begin() {
    ResetView();
    // ResetView has just switched the object off.
    Owner().SetActive(true);
    if (PlaySound) SoundHelper::PlaySound(IndicatorSound);
}

// Moves on by another Offset from wherever the indicator is now: from -80 to -160 if it had fully
// appeared at a start of 0. The scale is set to 1 because the appearance may have been interrupted
// halfway.
void KitchenCounterIndicator::PlayHideAnimation() {
    _isPlaying = false;
    Owner().SetLocalScale({1, 1, 1});
    _sequence = TweenHelper::CreateSequence(this)
                    .Append(MoveLocalYTo(&Owner(), Owner().LocalPosition().Y + Offset, Duration))
                    .Append(FadeTo(FadeGroup, 0, Duration))
                    .Call({this, &KitchenCounterIndicator::ResetView});
}

// ---- BaseKitchenCounterAnimation

void BaseKitchenCounterAnimation::Describe(Fields<BaseKitchenCounterAnimation>& f) {
    PARTS(f, CounterIndicatorFab);
}

void BaseKitchenCounterAnimation::Created() {
    // The indicator in the layout only serves as a template for copies, so it isn't shown itself.
    Zadodir::SetActive(CounterIndicatorFab, false);
}

void BaseKitchenCounterAnimation::Play(int32_t deltaValue, float cooldown) {
    if (deltaValue <= 0) return;
    // At most one indicator is marked, since each Play clears the old mark before it sets a new
    // one. It may have finished long ago and be inactive; FreeIndicator can then return the same
    // one, and PlayAnimation replaces the hiding sequence just started.
    auto playing = std::ranges::find_if(_cacheIndicators, [](auto& each) { return each->IsPlaying(); });
    if (playing != _cacheIndicators.end()) (*playing)->PlayHideAnimation();
    KitchenCounterIndicator& indicator = FreeIndicator();
    indicator.SetupValue(deltaValue);
    indicator.PlayAnimation(cooldown, 0);
}

KitchenCounterIndicator& BaseKitchenCounterAnimation::FreeIndicator() {
    for (const Ref<KitchenCounterIndicator>& each : _cacheIndicators)
        if (!each->IsActive()) return *each;
    KitchenCounterIndicator& made =
        CreateInstance(*CounterIndicatorFab, CounterIndicatorFab->Owner().Parent());
    made.Init();
    _cacheIndicators.push_back(&made);
    return made;
}

// ---- ComboMoneyAnimation

void ComboMoneyAnimation::Created() {
    BaseKitchenCounterAnimation::Created();
    Tarvik::EventManager::Subscribe<Combo_StepChanged>(this, &ComboMoneyAnimation::OnStepChanged);
}

// Prestige levels pay no coins, which then only count as a goal.
static bool DoCoinsCount() {
    const auto level = KitchenLevelManager::Instance();
    // Without a level manager the coins count.
    if (!level || !level->CurrentLevelId.IsPrestigeLevel()) return true;
    const auto target = level->TargetInfo();
    return target && target->Type == LevelTarget::money;
}

void ComboMoneyAnimation::OnStepChanged(const Combo_StepChanged& e) {
    // Play ignores amounts of 0 or less, so a change of step that brings no money shows nothing.
    if (DoCoinsCount()) Play(e.Money, e.Cooldown);
}

}  // namespace Zadodir
