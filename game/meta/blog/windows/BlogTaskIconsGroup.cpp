#include "game/meta/blog/windows/BlogTaskIconsGroup.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/rewards/views/RewardItemView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::FadeTo;
using Engine::Ref;
using ItemState = BlogTaskItemView::ItemState;

// ---- BlogTaskIcon ------------------------------------------------------------------------------------

void BlogTaskIcon::Describe(Engine::Fields<BlogTaskIcon>& f) {
    PARTS(f, DefaultIcon, EpisodeIcon, RewardIcon);
}

void BlogTaskIcon::Created() {
    GameComponent::Created();
    for (const auto& icon : {DefaultIcon, EpisodeIcon, RewardIcon}) icon->Owner().SetActive(true);
}

void BlogTaskIcon::Setup(BlogTaskType type) {
    using enum BlogTaskType;
    switch (type) {
        case ChangeImprovementVariant:
        case ChangeImprovementVariantInEpisode:
        case SpendCoins:
        case EarnCoins:
        case SpendEnergy:
        case EarnEnergy:
        case EarnPrestige:
            _activeIcon = RewardIcon;
            break;
        case ServeCustomersInEpisode:
            _activeIcon = EpisodeIcon;
            break;
        default:
            _activeIcon = DefaultIcon;
    }
    for (const auto& icon : {DefaultIcon, EpisodeIcon, RewardIcon}) icon->SetEnabled(icon == _activeIcon);
}

void BlogTaskIcon::SetupSprite(Sprite sprite) {
    ++_request;
    if (!_activeIcon) return;
    _activeIcon->SetEnabled(sprite != nullptr);
    _activeIcon->SetSprite(std::move(sprite));
}

void BlogTaskIcon::ShowWhenLoaded(const Engine::Promise<Sprite>& sprite) {
    SetupSprite(nullptr);
    Ref<BlogTaskIcon> self = this;
    const auto show = [self, request = _request](const Sprite& loaded) {
        if (self && self->_request == request) self->SetupSprite(loaded);
    };
    sprite.Then(show);
}

// ---- BlogTaskIconsGroup ------------------------------------------------------------------------------

void BlogTaskIconsGroup::Describe(Engine::Fields<BlogTaskIconsGroup>& f) {
    PARTS(f, Icon, GetRewardView, RefreshIcon, ProgressSlider, ProgressText, IconBack, CheckmarkImage,
          ProgressCheckmark);
    f.Value("back", &BlogTaskIconsGroup::DefaultBackSprite);
    f.Value("cooldown_back", &BlogTaskIconsGroup::CooldownBackSprite);
    f.Value("IconView", &BlogTaskIconsGroup::IconViewCanvasGroup).Required();
    f.Value("Buttons", &BlogTaskIconsGroup::ButtonsCanvasGroup).Required();
}

void BlogTaskIconsGroup::OnCreate(BlogTaskItemView& owner) {
    _owner = &owner;
    ProgressCheckmark->PlayFirstAnimation(false);
    _checkmarkAnimDuration = ProgressCheckmark->GetMaxTime();
    ProgressCheckmark->Owner().SetActive(false);
}

void BlogTaskIconsGroup::Init(const std::shared_ptr<RewardItem>& rewardItem, int32_t progress,
                              int32_t maxProgress) {
    if (rewardItem) GetRewardView->Init(rewardItem);
    UpdateProgressView(progress, maxProgress);
}

void BlogTaskIconsGroup::DeInit() {
    Icon->SetupSprite(nullptr);
}

void BlogTaskIconsGroup::UpdateStateView(bool isSingularAction) {
    const ItemState state = _owner->State;
    const bool isWaiting = state == ItemState::WaitUntilNextTask;
    Icon->SetActive(state == ItemState::Default);
    GetRewardView->SetActive(state == ItemState::GetReward);
    RefreshIcon->SetActive(state == ItemState::SkipTask || isWaiting);
    IconBack->SetSprite(isWaiting ? CooldownBackSprite : DefaultBackSprite);
    ProgressSlider->Owner().SetActive(state == ItemState::Default && !isSingularAction);
}

// ---- Progress ----------------------------------------------------------------------------------------

void BlogTaskIconsGroup::UpdateProgressView(int32_t progress, int32_t maxProgress) {
    const bool isSingular = maxProgress == 1, isDone = progress >= maxProgress;
    const std::optional<int32_t> before = std::exchange(_prevProgress, progress);
    const bool wasSeenOpen = before && *before < maxProgress;
    ProgressSlider->Owner().SetActive(!isSingular);
    if (!isSingular) {
        ProgressSlider->Slider()->SetRange(0, static_cast<float>(maxProgress));
        ProgressSlider->Slider()->SetValue(static_cast<float>(progress));
        ProgressText->SetupText(Engine::Format("{0}/{1}", progress, maxProgress));
        ProgressText->Text()->SetAlpha(1);
        ProgressText->Owner().SetActive(!isDone);
        CheckmarkImage->SetActive(isDone);
    }
    if (isDone && wasSeenOpen) PlayShowGetRewardAnimation(isSingular);
}

// Fades the row over to its reward. If `isSingularAction` isn't set, the progress turns into a checkmark
// first.
void BlogTaskIconsGroup::PlayShowGetRewardAnimation(bool isSingularAction) {
    CheckmarkImage->SetActive(false);
    ProgressText->Owner().SetActive(true);
    TweenHelper::ReplaceSequence(this, _showGetRewardSeq);
    _owner->MakeButtonsInteractable(false);
    if (!isSingularAction) {
        const auto leaveText = [this] {
            ProgressText->Text()->SetAlpha(1);
            ProgressText->Owner().SetActive(false);
        };
        _showGetRewardSeq.Append(FadeTo(ProgressText->Text(), 0, 0.5f))
            .Call({this, leaveText})
            .Wait(0.3f)
            .Call({this, &BlogTaskIconsGroup::DrawCheckmark})
            .Wait(_checkmarkAnimDuration)
            .Call({this, &BlogTaskIconsGroup::ShowCheckmark})
            .Wait(0.2f);
    }
    const auto turn = [this] {
        _owner->UpdateStateView(true);
        _owner->RefreshButtonCanvasGroup->SetAlpha(1);
    };
    _showGetRewardSeq.Append(FadeTo(IconViewCanvasGroup, 0, 0.5f))
        .Join(FadeTo(ButtonsCanvasGroup, 0, 0.5f))
        .Join(FadeTo(_owner->RefreshButtonCanvasGroup, 0, 0.5f))
        .Call({this, turn})
        .Wait(0.3f)
        .Call({this, [this] { _owner->MakeButtonsInteractable(true); }})
        .Append(FadeTo(IconViewCanvasGroup, 1, 0.5f))
        .Join(FadeTo(ButtonsCanvasGroup, 1, 0.5f));
}

void BlogTaskIconsGroup::DrawCheckmark() {
    ProgressCheckmark->Owner().SetActive(true);
    ProgressCheckmark->PlayFirstAnimation(false);
}

void BlogTaskIconsGroup::ShowCheckmark() {
    ProgressCheckmark->Owner().SetActive(false);
    CheckmarkImage->SetActive(true);
}

void BlogTaskIconsGroup::StopGetRewardAnimation() {
    if (!IsGetRewardAnimPlaying()) return;
    _showGetRewardSeq.Kill();
    ShowCheckmark();
    ProgressText->Text()->SetAlpha(1);
    ProgressText->Owner().SetActive(false);
    for (const auto& group : {IconViewCanvasGroup, ButtonsCanvasGroup, _owner->RefreshButtonCanvasGroup})
        group->SetAlpha(1);
}

// Skips to the animation's end when the row is hidden.
void BlogTaskIconsGroup::Disabled() {
    if (!IsGetRewardAnimPlaying()) return;
    StopGetRewardAnimation();
    _owner->MakeButtonsInteractable(true);
    _owner->UpdateStateView(true);
}

}  // namespace Zadodir
