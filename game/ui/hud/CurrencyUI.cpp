/*
 * Keeps a currency counter in step with the wallet and with rewards that fly to it. A
 * CurrencyChanged message makes it count to the new amount at once. For a flying reward,
 * SetupCounterAnimation first puts the counter back to the old amount, and StartAnimation later
 * counts up to the present one. A tap reports a click and opens the currency's store window.
 */
#include "game/ui/hud/CurrencyUI.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using namespace Engine;

void CurrencyUI::Describe(Fields<CurrencyUI>& f) {
    f.Base<FlyingRewardTarget>();
    f.Value("currency", &CurrencyUI::CurrencyType);
    f.Value("PlusIcon", &CurrencyUI::PlusIcon);
    f.Value("target_scale_ease", &CurrencyUI::TargetScaleEase);
    f.Value("target_anim_duration", &CurrencyUI::TargetAnimDuration);
}

void CurrencyUI::Init() {
    FlyingRewardTarget::Init();
    if (CountText()) {
        // Equal start and end values show the amount without counting.
        CountText()->SetupStartCount(CurrentValue());
        CountText()->SetupEndCount(CurrentValue());
    }
    if (!_button) _button = Get<ButtonWrapper>();
    // Init can run again, and one tap should still open the store once.
    if (_button) _button->RemoveAllAndAddListener({this, &CurrencyUI::OnClick});
    Tarvik::EventManager::Subscribe<CurrencyChanged>(this, &CurrencyUI::OnCurrencyChanged);
}

int CurrencyUI::CurrentValue() const {
    Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    return wallet ? wallet->GetCurrencyValue(CurrencyType) : 0;
}

Ref<AnimatedCounter> CurrencyUI::CountText() const {
    if (!_countText) _countText = Get<AnimatedCounter>();
    return _countText;
}

bool CurrencyUI::IsOfType(const RewardItemInfo& info) const {
    // The kind alone would match every currency, so the reward's name must also equal the enum
    // name of this one.
    return FlyingRewardTarget::IsOfType(info) && info.Name == EnumName(CurrencyType);
}

// ---- Getting more ------------------------------------------------------------------------------------

void CurrencyUI::OnClick() {
    const char* token = CurrencyType == Zadodir::CurrencyType::Soft   ? "1"
                        : CurrencyType == Zadodir::CurrencyType::Hard ? "2"
                                                                      : "";
    TellPublisher("self_button_click", {{"add_token_click", token}});
    if (Ref<CurrencyManager> wallet = CurrencyManager::Instance())
        wallet->ShowCurrencyStoreWindow(CurrencyType, -1);
}

void CurrencyUI::SetInteractable(bool enable) {
    if (PlusIcon) PlusIcon->SetActive(enable);
    // _button is null until Init has found it, and stays null on a counter without a button.
    if (_button && _button->Button()) _button->Button()->SetInteractable(enable);
}

// ---- Counting ----------------------------------------------------------------------------------------

void CurrencyUI::OnCurrencyChanged(const CurrencyChanged& e) {
    if (e.Type != CurrencyType) return;
    if (CountText()) {
        // Counts on from the counter's own value, so a change that comes during a count doesn't
        // jump back to an older start.
        CountText()->SetupStartCount(CountText()->Value);
        CountText()->SetupEndCount(e.Value);
        CountText()->StartAnimation(1, 1);
    }
    // Replaces a pulse still running, so that quick changes don't scale the object from two
    // sequences. One pulse takes 0.3 + 0.4 = 0.7 seconds.
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(ScaleTo(&Owner(), 1.2f, 0.3f))
        .Append(ScaleTo(&Owner(), 1, 0.4f));
}

void CurrencyUI::SetupCounterAnimation(int changeAmount) {
    if (!CountText()) return;
    // Ends a running count first, so that it can't overwrite the values set below.
    CountText()->ForceCompleteAnimation();
    // The wallet already holds the reward: with 150 in it and a change of 50, the counter starts
    // at 100 and ends at 150. A change of 0 shows the present amount.
    CountText()->SetupStartCount(CurrentValue() - changeAmount);
    CountText()->SetupEndCount(CurrentValue());
}

void CurrencyUI::OnFlyingItemAcquired() {
    RewardTarget->SetLocalScale({});
    // Shares _sequence with the pulse, because RewardTarget is the element's own object by default
    // and both would scale it.
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(ScaleTo(RewardTarget, 1, TargetAnimDuration).Ease(TargetScaleEase));
}

void CurrencyUI::StartAnimation() {
    PunchScale(&Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 3, .Elasticity = 1});
    if (!CountText()) return;
    // Reads the wallet again, as the amount may have changed since SetupCounterAnimation. The
    // start value set there stays.
    CountText()->SetupEndCount(CurrentValue());
    CountText()->StartAnimation(1, 1);
}

}  // namespace Zadodir
