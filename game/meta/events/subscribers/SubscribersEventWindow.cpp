#include "game/meta/events/subscribers/SubscribersEventWindow.h"

#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using enum SubsEventSceneType;

static float Ratio(int32_t part, int32_t whole) {
    return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 1;
}

// ---- Descriptions

void SubsEventSceneInfo::Describe(Engine::Fields<SubsEventSceneInfo>& f) {
    f.Value("type", &SubsEventSceneInfo::Type);
    f.Value("picture", &SubsEventSceneInfo::SceneSprite);
    f.Value("subscribers", &SubsEventSceneInfo::ShowSubscribers);
    f.Value("animation", &SubsEventSceneInfo::MirvetteAnimation);
    f.Value("bubble", &SubsEventSceneInfo::BubbleType);
    f.Value("text", &SubsEventSceneInfo::BubbleLocale);
    f.Value("nobody_yet", &SubsEventSceneInfo::NobodyYetLocale);
}

void SubsRewardAnimInfo::Describe(Engine::Fields<SubsRewardAnimInfo>& f) {
    f.Value("type", &SubsRewardAnimInfo::Type);
    f.Value("skin", &SubsRewardAnimInfo::Skin);
    f.Value("animation", &SubsRewardAnimInfo::IdleAnimation);
    f.Value("at", &SubsRewardAnimInfo::Position);
    f.Value("scale", &SubsRewardAnimInfo::Scale);
}

void SubscribersEventRewardView::Describe(Engine::Fields<SubscribersEventRewardView>& f) {
    PARTS(f, Animation, GiftFailed, Button, HintPlace);
    f.Value("Checkmark", &SubscribersEventRewardView::CheckmarkGO).Required();
    f.Value("Ready", &SubscribersEventRewardView::ReadyView).Required();
    f.List("look", &SubscribersEventRewardView::AnimInfos);
}

void SubscribersEventRewardsHolder::Describe(Engine::Fields<SubscribersEventRewardsHolder>& f) {
    f.Value("Hints", &SubscribersEventRewardsHolder::HintsHolder).Required();
    f.Value("Gift", &SubscribersEventRewardsHolder::RewardFab).Required();
}

void SubscribersEventSubscriberView::Describe(Engine::Fields<SubscribersEventSubscriberView>& f) {
    f.Value("delay", &SubscribersEventSubscriberView::DelayBeforeFade);
    f.Value("duration", &SubscribersEventSubscriberView::FadeDuration);
    f.Value("Silhouette", &SubscribersEventSubscriberView::SubSilhouette).Required();
    f.Value("Picture", &SubscribersEventSubscriberView::SubImage).Required();
}

void SubscribersEventWindow::Describe(Engine::Fields<SubscribersEventWindow>& f) {
    PARTS(f, ProgressBar, ProgressText, Scene, Mirvette, IntroBubble, NormalBubble, Timer, TimerBack,
          EventWonIcon);
    f.Value("BubbleText", &SubscribersEventWindow::BubbleLocale).Required();
    f.Value("active_timer", &SubscribersEventWindow::ActiveTimerSprite);
    f.Value("inactive_timer", &SubscribersEventWindow::InactiveTimerSprite);
    f.Value("big_timer_width", &SubscribersEventWindow::BigTimerWidth);
    f.Value("small_timer_width", &SubscribersEventWindow::SmallTimerWidth);
    f.Value("tiny_timer_width", &SubscribersEventWindow::TinyTimerWidth);
    f.Value("Gifts", &SubscribersEventWindow::RewardsHolder).Required();
    f.List("Subscribers", &SubscribersEventWindow::Subscribers);
    f.List("scene", &SubscribersEventWindow::Scenes);
}

// ---- The window

void SubscribersEventWindow::Init() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    ProgressBar->SetValue(Ratio(event->EventProgress(), event->MaxProgress()));
    ProgressText->SetupText(LocaleController::TranslateFormat("Windows.Events.SubscribersEventWindow.Levels",
                                                              event->EventProgress(), event->MaxProgress()));
    RewardsHolder->Init(*this);
    SetupEventWonIcon();
    InitScene(GetExpectedSceneType());
    InitTimer();
}

void SubscribersEventWindow::SetupEventWonIcon() {
    const auto event = SubscribersEventManager::Instance();
    EventWonIcon->Owner().SetActive(event && event->StepsAmount() > 0 &&
                                    event->RewardedStep() == event->StepsAmount() - 1);
}

SubsEventSceneType SubscribersEventWindow::GetExpectedSceneType() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return EventLost;
    if (event->ShouldShowStartWindow()) return Introduction;
    if (event->StepsAmount() > 0 && event->CurrentStep() == event->StepsAmount() - 1) return EventWon;
    const Tarvik::TimeDelta left = event->RemainingTime();
    if (left.IsZero()) return event->CurrentStep() >= 0 ? EventEnded : EventLost;
    return event->CurrentStep() < 0 && left.Hours() < 1 ? EventAlmostLost : EventProgress;
}

void SubscribersEventWindow::InitScene(SubsEventSceneType sceneType) {
    const auto scene = std::ranges::find(Scenes, sceneType, &SubsEventSceneInfo::Type);
    if (scene == Scenes.end() || !scene->SceneSprite) return;
    _currentScene = sceneType;
    Scene->SetSprite(scene->SceneSprite);
    Mirvette->SetupAnimation(scene->MirvetteAnimation, true);
    InitSubs(scene->ShowSubscribers);

    const bool hasOwnText = scene->BubbleType != SubsEventBubbleType::None;
    const bool isNobodyThere = scene->NobodyYetLocale.IsValid() && SubscribersEventManager::Instance() &&
                               SubscribersEventManager::Instance()->CurrentStep() < 0;
    const TextId& text = isNobodyThere ? scene->NobodyYetLocale : scene->BubbleLocale;
    IntroBubble->SetActive(scene->BubbleType == SubsEventBubbleType::Intro);
    NormalBubble->SetActive(scene->BubbleType != SubsEventBubbleType::Intro);
    BubbleLocale->SetupId(hasOwnText ? text.Value() : "Windows.Events.SubscribersEventWindow.Intro");
}

void SubscribersEventWindow::InitSubs(bool showSubs) {
    for (size_t i = 0; i < Subscribers.size(); ++i) {
        const bool hasStep = SubscribersEventManager::Instance() &&
                             static_cast<int32_t>(i) < SubscribersEventManager::Instance()->StepsAmount();
        Subscribers[i]->Owner().SetActive(showSubs && hasStep);
        if (showSubs && hasStep) Subscribers[i]->Init(*this, static_cast<int32_t>(i));
    }
}

void SubscribersEventWindow::InitTimer() {
    Timer->Setup(SubscribersEventManager::Instance()->RemainingTime(), 2, TimePrecision::Minutes, 1);
    Timer->OnTimerUpdated = {this, &SubscribersEventWindow::UpdateWindow};
    UpdateTimerView();
}

void SubscribersEventWindow::UpdateTimerView() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    TimerBack->SetSprite(event->RemainingTime().IsZero() ? InactiveTimerSprite : ActiveTimerSprite);
    const auto length =
        std::ranges::count_if(Timer->Text->GetText(), [](char c) { return (c & 0xC0) != 0x80; });
    const float width = length >= 4 ? BigTimerWidth : length == 3 ? SmallTimerWidth : TinyTimerWidth;
    Engine::Object& place = TimerBack->Owner();
    place.SetSize({width, place.LocalRect().Size().Y});
}

// Does nothing while the window is closed. Otherwise `OnEventWindowShown` could finish the event before the
// player has seen how it ended.
void SubscribersEventWindow::UpdateWindow() {
    if (!SubscribersEventManager::Instance() || !Controller()->IsInteractable()) return;
    UpdateTimerView();
    if (IsEndScene()) {
        Timer->OnTimerUpdated = {};
        return;
    }
    const SubsEventSceneType expected = GetExpectedSceneType();
    if (!IsSceneNeedUpdating(expected)) return;
    InitScene(expected);
    SetupEventWonIcon();
    RewardsHolder->UpdateRewardsView();
    if (IsEndScene()) SubscribersEventManager::Sc().OnEventWindowShown();
}

// The scenes of the running event don't replace the introduction, so that the player can read it.
bool SubscribersEventWindow::IsSceneNeedUpdating(SubsEventSceneType expected) const {
    const bool isJustOn = expected == EventProgress || expected == EventAlmostLost;
    return expected != _currentScene && !(_currentScene == Introduction && isJustOn);
}

// ---- The subscribers

void SubscribersEventSubscriberView::Init(const BaseWindow& owner, int32_t step) {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    const bool wasSeen = event->LastShownStep() >= step;
    SubSilhouette->Owner().SetActive(!wasSeen);
    SubImage->Owner().SetActive(wasSeen);
    SubImage->SetAlpha(1);
    if (wasSeen || event->CurrentStep() < step) return;

    SubImage->Owner().SetActive(true);
    SubImage->SetAlpha(0);
    Ref<SubscribersEventSubscriberView> self = this;
    owner.Controller()->Shown().Then([self] {
        if (self) self->SubAppearAnimation();
    });
}

void SubscribersEventSubscriberView::SubAppearAnimation() {
    TweenHelper::ReplaceSequence(this, _fadeSeq, Engine::Callbacks::Run);
    Ref<Engine::Image> outline = SubSilhouette;
    _fadeSeq.Wait(DelayBeforeFade)
        .Append(Engine::FadeTo(SubImage, 1, FadeDuration))
        .Join(Engine::FadeTo(SubSilhouette, 0, FadeDuration))
        .Call({this, [outline] {
                   outline->Owner().SetActive(false);
                   outline->SetAlpha(1);
               }});
}

void SubscribersEventSubscriberView::Disabled() {
    _fadeSeq.Complete(Engine::Callbacks::Run);
}

// ---- The gifts

Engine::Vec3 SubscribersEventRewardsHolder::GetRewardPosition(float progressRatio) const {
    return {(progressRatio - 0.5f) * Owner().LocalRect().Size().X, 0, 0};
}

void SubscribersEventRewardsHolder::Init(SubscribersEventWindow& owner) {
    HintsHolder->Hide(true);
    RewardFab->Owner().SetActive(false);
    const auto event = SubscribersEventManager::Instance();
    const auto steps = static_cast<size_t>(event ? event->StepsAmount() : 0);
    while (_rewards.size() < steps) _rewards.emplace_back(&CreateInstance(*RewardFab, &Owner()));

    for (size_t i = 0; i < _rewards.size(); ++i) {
        SubscribersEventRewardView& view = *_rewards[i];
        view.Owner().SetActive(i < steps);
        if (i >= steps) continue;
        const auto step = static_cast<int32_t>(i);
        const RewardHint::Items rewards =
            GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
                event->GetRewardAtStep(step), "event");
        const float place = Ratio(event->GetTotalWinsAtStep(step), event->MaxProgress());
        view.Init(owner, step, GetRewardPosition(place), event->GetRewardTypeFromStep(step));

        Ref<RewardHintsHolder> hints = HintsHolder;
        Ref<Engine::Object> gift = view.HintPlace;
        const auto preview = [hints, gift, rewards] { hints->ShowRewardHint(gift, rewards); };
        view.SetRewardPreviewAction(preview);
        if (step <= event->RewardedStep() + 1 && step <= event->CurrentStep() + 1) preview();
    }
}

void SubscribersEventRewardsHolder::UpdateRewardsView() {
    for (const Ref<SubscribersEventRewardView>& view : _rewards) view->UpdateView();
}

void SubscribersEventRewardView::Init(SubscribersEventWindow& owner, int32_t eventStep, Engine::Vec3 position,
                                      GiftBoxType type) {
    _owner = &owner;
    _eventStep = eventStep;
    const auto look = std::ranges::find(AnimInfos, type, &SubsRewardAnimInfo::Type);
    _currentAnim = look == AnimInfos.end() ? SubsRewardAnimInfo() : *look;
    Owner().SetLocalPosition(position);
    UpdateView();
}

void SubscribersEventRewardView::UpdateView() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    const bool isRewarded = event->RewardedStep() >= _eventStep,
               isReached = event->CurrentStep() >= _eventStep;
    GiftFailed->Owner().SetActive(!isReached && event->RemainingTime().IsZero());
    Animation->Owner().SetActive(!isRewarded);
    if (!isRewarded) SetupRewardAnimation(isReached);
    CheckmarkGO->SetActive(isRewarded);
    // Opening a gift grants all that are due, so only the latest one is marked.
    ReadyView->SetActive(!isRewarded && event->CurrentStep() == _eventStep);
    Button->RemoveAllListeners();
    if (isRewarded) return;
    if (isReached)
        Button->AddListener({this, &SubscribersEventRewardView::ShowRewardWindow});
    else
        Button->AddListener({this, &SubscribersEventRewardView::ShowRewardPreview});
}

void SubscribersEventRewardView::SetupRewardAnimation(bool startAnimation) {
    Animation->Owner().SetLocalPosition(_currentAnim.Position);
    Animation->Owner().SetLocalScale(_currentAnim.Scale);
    Animation->SetupSkin(_currentAnim.Skin);
    Animation->SetupAnimation(_currentAnim.IdleAnimation, true);
    Animation->RewindToStartFrame();
    Animation->SetupPause(!startAnimation);
}

void SubscribersEventRewardView::ShowRewardPreview() const {
    if (_previewAction) _previewAction();
}

void SubscribersEventRewardView::ShowRewardWindow() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    const auto onShown = [](BoxRewardWindow& window) {
        window.OnHideWindow.Subscribe({&window, [](const Ref<BoxRewardWindow>&) { OnRewardWindowHidden(); }});
    };
    Ref<SubscribersEventWindow> owner = _owner;
    if (event->TryShowRewardWindow(event->GetRewardTypeFromStep(event->CurrentStep()), onShown) && owner)
        owner->Controller()->Hide();
}

// Leads back to the event's window.
void SubscribersEventRewardView::OnRewardWindowHidden() {
    const auto event = SubscribersEventManager::Instance();
    if (!event) return;
    const Ref<WindowController> top = WindowManager::Current().CurrentWindow();
    const Ref<SubscribersEventWindow> window = top ? top->Get<SubscribersEventWindow>() : nullptr;
    if (!window) {
        event->TryShowEventWindow(false);
        return;
    }
    // The event may have been finished meanwhile. The window then keeps showing its end.
    if (event->LastShownStep() == SubscribersEventState::NeverShown) return;
    window->Init();
    event->TryFinishEvent();
}

}  // namespace Zadodir
