/*
 * Runs a reward window from the hidden rewards to their arrival at the HUD counters. `Init` fills
 * the holder and hides the rewards, `ShowRewardsAnimation` lets them appear one by one, and
 * `PlayRewardsAnimation` raises the counters and sends the rewards there. Both build on the shared
 * `RewardsSequence`, to which derived windows append their own steps after calling the base
 * method. The counters are released by `LeaveTargets`, either a moment after the flights or when
 * the window closes. `CommonRewardWindow` adds a title and a button that starts the collecting.
 */
#include "game/meta/rewards/windows/BaseRewardWindow.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Layout.h"
#include "framework/events/EventManager.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/ui/hud/FlyingRewardTarget.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Sequence;
using Tarvik::EventManager;

// ---- BaseRewardWindow

void BaseRewardWindow::Describe(Engine::Fields<BaseRewardWindow>& f) {
    f.Value("delay_between_flying", &BaseRewardWindow::DelayBetweenFlyingRewards);
    f.Value("delay_between_show", &BaseRewardWindow::DelayBetweenShowRewards);
    f.Value("show_sound", &BaseRewardWindow::ShowRewardsSound);
    f.Value("collect_sound", &BaseRewardWindow::StartRewardingSound);
}

Ref<RewardItemViewsHolder> BaseRewardWindow::RewardHolder() const {
    // The search includes inactive objects and runs until it has found a holder, which is then
    // kept. The result may be null, so callers check it.
    if (!_holder) _holder = Owner().GetBelow<RewardItemViewsHolder>(Engine::Inactive::Include);
    return _holder;
}

void BaseRewardWindow::Init() {
    // The callbacks hold a reference and test it, because the controller may fire after the window
    // is gone.
    Ref<BaseRewardWindow> self = this;
    const auto shown = [self] {
        if (self) self->OnShow();
    };
    const auto hidden = [self] {
        if (self) self->OnHidden();
    };
    Controller()->Shown().Then(shown);
    Controller()->Hidden().Then(hidden);
    // A window without a holder still gets `OnShow` and `OnHidden`, since they are connected
    // above.
    if (!RewardHolder()) return;
    ReceiveRewards();
    PrepareRewards();
}

// Also undoes what an earlier collection has left behind: `PlayRewardsAnimation` switches the
// layout off, and `LeaveOnlyRewards` detaches the holder from the window's fading.
void BaseRewardWindow::PrepareRewards() {
    ArrangeRewards(true);
    if (auto group = RewardHolder()->Get<Engine::CanvasGroup>()) group->SetIgnoresParentGroups(false);
    for (const Ref<BaseRewardItemView>& view : RewardHolder()->ActiveItems()) {
        view->HideGlow();
        view->Owner().SetLocalScale({1, 1, 1});
        // A view without a show animation isn't hidden and is visible from the start.
        if (auto animation = view->GetShowRewardAnimation()) animation->Hide();
    }
}

void BaseRewardWindow::ReceiveRewards() {
    RewardHolder()->Init(GameState::Instance().Get<RewardsController>().ReceiveRewards(false));
}

void BaseRewardWindow::DeInit() {
    TweenHelper::ResetSequence(RewardsSequence);
    LeaveTargets(false);
    _hudInFront.Lower();
}
// Covers a window that is destroyed without `DeInit`. After `DeInit`, `_targets` is already empty
// and no counter is released twice.
void BaseRewardWindow::Destroyed() {
    LeaveTargets(false);
    _hudInFront.Lower();
}

void BaseRewardWindow::ArrangeRewards(bool arrange) {
    if (!RewardHolder()) return;
    if (auto row = RewardHolder()->Get<Engine::LayoutGroup>()) row->SetEnabled(arrange);
}

void BaseRewardWindow::HideWindow() {
    Controller()->HideWhenSeen();
}

// Call this after the sequence has been built, because a new sequence would drop the fade. It
// needs a canvas group on the window and one on the holder, and does nothing if either is missing.
void BaseRewardWindow::LeaveOnlyRewards() {
    const Ref<Engine::CanvasGroup> all = Get<Engine::CanvasGroup>();
    const Ref<Engine::CanvasGroup> rewards =
        RewardHolder() ? RewardHolder()->Get<Engine::CanvasGroup>() : nullptr;
    if (!all || !rewards) return;
    // The holder lies below the window, so it would fade with it if it followed its parent's
    // group.
    rewards->SetIgnoresParentGroups(true);
    // Inserted at time 0, the fade runs beside the steps that are already in the sequence and
    // doesn't delay them.
    RewardsSequence.Insert(0, Engine::FadeTo(all, 0, 0.2f));
}

void BaseRewardWindow::PopIn(const Ref<ButtonWrapper>& button) {
    button->Show();
    button->Owner().SetLocalScale({0, 0, 1});
    // This tween runs on its own and isn't part of `RewardsSequence`, so replacing the sequence
    // doesn't stop it.
    Engine::ScaleTo(&button->Owner(), 1, 0.25f).Ease(Engine::Ease::OutBack);
}

// ---- The rewards appear

static int PriorityOf(const RewardItemInfo& info) {
    using enum RewardItemType;
    static constexpr RewardItemType order[] = {Currency, Energy,  EndlessEnergy,  UpgradePoint,
                                               Avatar,   Booster, EndlessBooster, NoAds};
    // Smaller numbers come first. A type that isn't in the list gets the place after the last
    // entry, which is 8.
    const auto place = static_cast<int>(std::ranges::find(order, info.Type) - std::begin(order));
    // The offset puts other types behind each currency whose value isn't above `Prestige`. Energy
    // has place 1 and gets `Prestige` + 1, while a currency gets its own value, or 0 if its name
    // can't be parsed.
    if (info.Type != Currency) return place + static_cast<int>(CurrencyType::Prestige);
    CurrencyType currency;
    const bool isKnown =
        Tarvik::EnumFactory<CurrencyType>::TryParse(info.Name, currency, CurrencyType::Unknown, true);
    return place + (isKnown ? static_cast<int>(currency) : 0);
}

Sequence BaseRewardWindow::ShowView(BaseRewardItemView& view) {
    Ref<AnimatedCounter> counter =
        view.ActiveCountView() ? view.ActiveCountView()->AnimatedCounter() : nullptr;
    const auto count = [counter] {
        if (counter) counter->StartAnimation(1, 1);
    };
    if (counter) {
        const int32_t value = view.ActiveCountView()->Value;
        // The counter is set up now but starts only in `count`, which runs at the end of the show
        // animation if there is one.
        counter->SetupStartCount(0);
        counter->SetupEndCount(value);
    }
    Ref<RewardEffect> effect = view.GetRewardEffect();
    Ref<ShowRewardAnimation> animation = view.GetShowRewardAnimation();
    // Without an animation, the counter and the effect start at once, while the window's sequence
    // is still being built. The empty result tells the caller that there is nothing to insert.
    if (!animation) {
        count();
        if (effect) effect->Play();
        return {};
    }
    Sequence show = animation->CreateAnimation(&view);
    if (effect) {
        effect->Hide();
        // Time 0 is the start of this view's own animation, so the effect waits until the view's
        // turn comes.
        show.CallAt(0, {effect.Get(), [effect] { effect->Play(); }});
    }
    Ref<BaseRewardItemView> shown = &view;
    return show.Call({&view, [count, shown] {
                          count();
                          shown->ShowGlow();
                          EventManager::Fire(RewardItemShown{shown});
                      }});
}

void BaseRewardWindow::ShowRewardsAnimation(bool fireEndEvent) {
    TweenHelper::ReplaceSequence(this, RewardsSequence);
    EventManager::Fire(RewardWindow_ShowItemsAnimStarted{});
    RewardsSequence.Call({this, [sound = ShowRewardsSound] { SoundHelper::PlaySound(sound); }});
    if (RewardHolder()) {
        // Sorted before the loop, because the loop gives out the delays in the order of the items.
        RewardHolder()->SortActiveItems([](const BaseRewardItemView& a, const BaseRewardItemView& b) {
            return PriorityOf(a.RewardItemInfo) < PriorityOf(b.RewardItemInfo);
        });
        float delay = 0;
        for (const Ref<BaseRewardItemView>& view : RewardHolder()->ActiveItems()) {
            if (view->Canvas) {
                Engine::Sorting front = view->Canvas->GetSorting();
                front.Order = 100;
                view->Canvas->SetSorting(front);
            }
            Sequence show = ShowView(*view);
            // Skipped views don't use up a delay. If the second of three views has no animation,
            // the first starts at 0 and the third at 0.1 s.
            if (!show.IsAlive()) continue;
            RewardsSequence.Insert(delay, show);
            delay += DelayBetweenShowRewards;
        }
    }
    if (fireEndEvent)
        RewardsSequence.Call({this, [] { EventManager::Fire(RewardWindow_ShowItemsAnimCompleted{}); }});
}

// ---- The rewards fly to their counters

void BaseRewardWindow::ShowTargets() {
    Ref<UiManager> hud = UiManager::Instance();
    if (!hud || !RewardHolder()) return;
    // A wait left over from an earlier collection would otherwise hide the counters that are shown
    // here.
    _leaveSequence.Kill();
    for (const Ref<BaseRewardItemView>& view : RewardHolder()->ActiveItems())
        for (const Ref<FlyingRewardTarget>& target : hud->GetUiForReward(view->RewardItemInfo)) {
            RaiseHud(target->Owner());
            target->Show(false);
            // The player can't use a counter while rewards fly to it. `LeaveTargets` allows it
            // again.
            target->SetInteractable(false);
            if (auto* counter = dynamic_cast<IRewardCounterUi*>(target.Get()))
                counter->SetupCounterAnimation(view->RewardItemInfo.Value);
            _targets.push_back(target);
        }
}

// Ends the counting and hides the counters. If this window has closed (`isOpen` is false), all counters stay
// while another window is open, and `AutoShow` counters always stay.
void BaseRewardWindow::LeaveTargets(bool isOpen) {
    const bool isLast = !WindowManager::Exists() || !WindowManager::Current().CurrentWindow();
    _leaveSequence.Kill();
    // The list is emptied before the loop, so a second call has nothing left to release.
    for (const Ref<BaseUI>& target : std::exchange(_targets, {})) {
        if (!target) continue;
        if (auto* counter = dynamic_cast<IRewardCounterUi*>(target.Get())) counter->EndCounterAnimation();
        target->SetInteractable(true);
        if (isOpen || (isLast && target->Behaviour != WindowClosedUIBehaviour::AutoShow)) target->Hide(false);
    }
}

// The event comes first and the counters leave 0.4 s later. That wait has its own sequence, so
// steps that follow in `RewardsSequence`, such as hiding the window, aren't held up. If the window
// closes sooner, `DeInit` releases the counters.
void BaseRewardWindow::EndFlights(bool fireEndEvent) {
    if (fireEndEvent) EventManager::Fire(RewardWindow_PlayItemsAnimCompleted{});
    // Leaves the last counter some time to finish.
    _leaveSequence =
        TweenHelper::CreateSequence(this).Wait(0.4f).Call({this, [this] { LeaveTargets(true); }});
}

void BaseRewardWindow::PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) {
    SoundHelper::ChangeMusicVolumeTemporary(0.15f, 2.9f);
    SoundHelper::PlaySound(StartRewardingSound);
    // With `replaceSequence` false, a living sequence is kept and the flights are added behind its
    // present steps.
    if (replaceSequence || !RewardsSequence.IsAlive())
        TweenHelper::ReplaceSequence(this, RewardsSequence);
    else
        RewardsSequence.SetTimeScale(1);
    ArrangeRewards(false);
    // Taken before the wait, so the flights start beside it. The wait gives the sequence some
    // length even if nothing flies.
    const float start = RewardsSequence.Duration();
    RewardsSequence.Wait(0.1f);
    // Has to come before the flights are built, because a flight may read its target's position
    // while it is built.
    ShowTargets();
    float delay = 0;
    if (RewardHolder())
        for (const Ref<BaseRewardItemView>& view : RewardHolder()->ActiveItems()) {
            // All flights are inserted at the same time and carry their delay inside: 0, 0.15 and
            // 0.3 s for three views. The delay also grows for a view that has no flight. The flag
            // is false because `LeaveTargets` hides the counters.
            Sequence flight = view->GetFlyingAnimation(delay, false);
            if (flight.IsAlive()) RewardsSequence.Insert(start, flight);
            delay += DelayBetweenFlyingRewards;
        }
    RewardsSequence.Wait(0.1f).Call({this, [this, fireEndEvent] { EndFlights(fireEndEvent); }});
}

// ---- CommonRewardWindow

void CommonRewardWindow::Describe(Engine::Fields<CommonRewardWindow>& f) {
    f.Base<BaseRewardWindow>();
    PARTS(f, Title, CollectRewardButton);
}

// The new views need `PrepareRewards` again, or they would be visible before their animation. The
// window must have a holder.
void CommonRewardWindow::InitReward(const std::vector<std::shared_ptr<RewardItem>>& rewards) {
    RewardHolder()->Init(rewards);
    PrepareRewards();
}

void CommonRewardWindow::SetupHideAction(Engine::Callback<> action) {
    if (action) Controller()->Hidden().Then([action] { action(); });
}

void CommonRewardWindow::Init() {
    Title->SetupId(UsualTitleId);
    CollectRewardButton->Hide();
    BaseRewardWindow::Init();
}

void CommonRewardWindow::OnShow() {
    ShowRewardsAnimation(true);
    // Appended behind the show animation, so the button appears only after the last reward.
    RewardsSequence.Call({this, &CommonRewardWindow::AllowCollecting});
}

void CommonRewardWindow::AllowCollecting() {
    CollectRewardButton->RemoveAllAndAddListener({this, &CommonRewardWindow::Collect}, true);
    PopIn(CollectRewardButton);
}

// Collects the rewards, as soon as the button can.
void CommonRewardWindow::GoBack() {
    CollectRewardButton->OnClick().Fire();
}

void CommonRewardWindow::PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) {
    CollectRewardButton->Hide();
    BaseRewardWindow::PlayRewardsAnimation(replaceSequence, fireEndEvent);
    // Follows the base method, which replaces the sequence when collecting. A fade inserted
    // earlier would be lost.
    LeaveOnlyRewards();
    RewardsSequence.Call({this, &CommonRewardWindow::HideWindow});
}

}  // namespace Zadodir
