/*
 * Puts a closed box in front of the usual reward window and uses one button for two steps. `Setup`
 * connects the button to `OpenBox`, which plays the opening and waits for its end. `OnBoxOpened`
 * then shows the rewards, and `AllowCollecting` connects the same button to `Collect`. The
 * button's listener is therefore what tells which step comes next.
 */
#include "game/meta/rewards/windows/BoxRewardWindow.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/EconomyEvents.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

void RewardItemTitleView::Setup(const std::string& localeId) {
    if (auto text = Get<LocaleText>())
        text->SetupId(LocaleController::CanTranslate(localeId) ? localeId : DefaultTitle);
}

void BoxRewardWindow::Describe(Engine::Fields<BoxRewardWindow>& f) {
    f.Base<BaseRewardWindow>();
    f.Value("Box", &BoxRewardWindow::BoxAnimationRoot).Required();
    PARTS(f, CollectRewardButton);
    f.Value("Title", &BoxRewardWindow::RewardItemTitleView).Required();
}

Engine::Ref<UiSkeletonWrapper> BoxRewardWindow::Box() {
    if (!_boxAnimation)
        _boxAnimation = BoxAnimationRoot->GetBelow<UiSkeletonWrapper>(Engine::Inactive::Include);
    return _boxAnimation;
}

// ---- The box is closed

void BoxRewardWindow::Init() {
    // Drops earlier listeners, so subscribe to `OnHideWindow` after `Init`.
    OnHideWindow.RemoveAll();
    BaseRewardWindow::Init();
    Setup(RewardItemTitleView::DefaultTitle, GiftBoxType::Small);
    // `Setup` has started the idle animation. It is stopped on its first frame here, and `OnShow`
    // lets it run.
    Box()->RewindToStartFrame();
    Box()->SetupTimeScale(0);
}

void BoxRewardWindow::Setup(const std::string& localeId, GiftBoxType boxType) {
    RewardItemTitleView->Setup(localeId);
    BoxAnimationRoot->SetActive(true);
    // The enum counts from 0 and the skins from 1. `Small` gives "state_1" with the animations
    // "state_1_idle" and "state_1_tap", and `Big` gives "state_3".
    CurrentSkin = "state_" + std::to_string(static_cast<int>(boxType) + 1);
    Box()->SetupSkin(CurrentSkin);
    Box()->SetupAnimation(CurrentSkin + "_idle", true);
    Box()->SetupTimeScale(1);
    Controller()->SetCanBeHiddenByPlayer(false);
    CollectRewardButton->Hide();
    CollectRewardButton->RemoveAllAndAddListener({this, &BoxRewardWindow::OpenBox}, true);
}

void BoxRewardWindow::OfferButton(const std::string& localeId) {
    if (auto label = CollectRewardButton->Owner().GetBelow<LocaleText>(Engine::Inactive::Include))
        label->SetupId(localeId);
    PopIn(CollectRewardButton);
}
void BoxRewardWindow::OfferOpening() {
    OfferButton("Windows.BaseRewardWindow.Open");
}

void BoxRewardWindow::OnShow() {
    OfferOpening();
    Box()->SetupTimeScale(1);
}

// Does what the button does, as soon as it is there.
void BoxRewardWindow::GoBack() {
    if (CollectRewardButton->Owner().IsActive()) CollectRewardButton->OnClick().Fire();
}

void BoxRewardWindow::OnHidden() {
    Box()->RewindToStartFrame();
    OnHideWindow.Fire(this);
}

// ---- Opening

void BoxRewardWindow::OpenBox() {
    Engine::ScaleTo(&CollectRewardButton->Owner(), 0, 0.15f).Ease(Engine::Ease::InBack);
    SoundHelper::PlaySound(BoxRewardSound);
    Box()->SetupAnimation(CurrentSkin + "_tap", false);
    Box()->OnCompleteAnimation.Subscribe(this, &BoxRewardWindow::OnBoxOpened);
}

void BoxRewardWindow::OnBoxOpened() {
    // The subscription is for one opening only. If it stayed, the end of a later animation would
    // show the rewards again.
    Box()->OnCompleteAnimation.Unsubscribe(this, &BoxRewardWindow::OnBoxOpened);
    ShowRewardsAnimation(true);
    BoxAnimationRoot->SetActive(false);
}

void BoxRewardWindow::ShowRewardsAnimation(bool fireEndEvent) {
    // Blocks the button until `AllowCollecting` has given it its new listener. `OpenBox` only
    // shrinks it.
    CollectRewardButton->Button()->SetInteractable(false);
    BaseRewardWindow::ShowRewardsAnimation(fireEndEvent);
    RewardsSequence.Call({this, &BoxRewardWindow::AllowCollecting});
}

void BoxRewardWindow::AllowCollecting() {
    CollectRewardButton->RemoveAllAndAddListener({this, &BoxRewardWindow::Collect}, true);
    CollectRewardButton->Button()->SetInteractable(true);
    OfferButton("Windows.BaseRewardWindow.Collect");
}

// ---- The rewards fly to their counters

void BoxRewardWindow::PlayRewardsAnimation(bool /*replaceSequence*/, bool fireEndEvent) {
    CollectRewardButton->Hide();
    // `replaceSequence` is ignored, since this method makes a new sequence itself. The base gets
    // false and keeps it, so the flights start after 0.3 s, when the 0.2 s fade of
    // `LeaveOnlyRewards` is over.
    TweenHelper::ReplaceSequence(this, RewardsSequence).Wait(0.3f);
    // The second false keeps the base from firing the end event, which `End` fires once the window
    // has been told to hide.
    BaseRewardWindow::PlayRewardsAnimation(false, false);
    LeaveOnlyRewards();
    RewardsSequence.Wait(0.2f).Call({this, [this, fireEndEvent] { End(fireEndEvent); }});
}

void BoxRewardWindow::End(bool fireEndEvent) {
    HideWindow();
    if (fireEndEvent) Tarvik::EventManager::Fire(RewardWindow_PlayItemsAnimCompleted{});
}

}  // namespace Zadodir
