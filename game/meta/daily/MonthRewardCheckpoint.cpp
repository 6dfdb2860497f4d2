#include "game/meta/daily/MonthRewardCheckpoint.h"

#include "engine/input/Input.h"
#include "engine/object/Object.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/daily/DailyRewardWindow.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

void CheckpointViewInfo::Describe(Engine::Fields<CheckpointViewInfo>& f) {
    f.Value("state", &CheckpointViewInfo::State);
    f.Value("view", &CheckpointViewInfo::View).Required();
}

void CheckpointBoxView::Describe(Engine::Fields<CheckpointBoxView>& f) {
    f.Value("Image", &CheckpointBoxView::Image);
    f.List("sprites", &CheckpointBoxView::Sprites);
}

void CheckpointBoxView::Setup(int32_t index) {
    if (!Image) Image = Get<Engine::Image>();
    if (index < 0 || index >= std::ssize(Sprites)) return;
    Image->SetSprite(Sprites[static_cast<size_t>(index)]);
    Image->SetNativeSize();
}

// ---- The view ----------------------------------------------------------------------------------------

void MonthRewardCheckpoint::Describe(Engine::Fields<MonthRewardCheckpoint>& f) {
    PARTS(f, ShowButton, Day);
    f.Value("Hint", &MonthRewardCheckpoint::PopupView);
    f.List("views", &MonthRewardCheckpoint::ViewsInfo);
    f.Value("sound", &MonthRewardCheckpoint::HideCrownSound);
}

void MonthRewardCheckpoint::Setup(CheckpointState state, int32_t index, bool afterReward,
                                  int32_t openedRewardIndex) {
    DeInit();
    const std::string look = "state_" + std::to_string(index + 1);
    _crownHideAnimation = "crown_down_" + look;
    _canShowCheckmarkAnimation = afterReward && index == openedRewardIndex;
    for (const CheckpointViewInfo& info : ViewsInfo) info.View->SetActive(info.State == state);
    const Ref<UiSkeletonWrapper> animation = GetView<UiSkeletonWrapper>(state);
    if (state == CheckpointState::Crown && animation) {
        animation->SetupAnimation(_crownHideAnimation, false);
        animation->SetupSkin(look);
        animation->RewindToStartFrame();
        animation->SetupTimeScale(0);
    }
    if (state == CheckpointState::Checkmark && animation) {
        animation->PlayFirstAnimation(false);
        if (!_canShowCheckmarkAnimation) animation->RewindToEndFrame();
        animation->SetupTimeScale(0);
    }
    if (const auto box = GetView<CheckpointBoxView>(state)) box->Setup(index);
    _subscriptions.When<Window_Show>(this, &MonthRewardCheckpoint::OnWindow);
}

void MonthRewardCheckpoint::DeInit() {
    _subscriptions.End();
    _onCrownHidden = nullptr;
    if (ShowButton) ShowButton->RemoveAllListeners();
    HideRewards();
}

void MonthRewardCheckpoint::OnWindow(const Window_Show& e) {
    const bool isMine = e.WindowController && e.WindowController->Get<DailyRewardWindow>();
    if (!isMine || !std::exchange(_canShowCheckmarkAnimation, false)) return;
    if (const auto checkmark = GetView<UiSkeletonWrapper>(CheckpointState::Checkmark)) {
        checkmark->PlayFirstAnimation(false);
        checkmark->SetupTimeScale(SkeletalAnimationsTimeScale);
    }
}

void MonthRewardCheckpoint::ShowDay(int32_t day) {
    Day->SetupText(LocaleController::TranslateFormat(DailyRewardCard::DayCountTextFormatId, day));
}

// ---- The reward's hint -------------------------------------------------------------------------------

void MonthRewardCheckpoint::SetupRewards(const RewardsController::Items& rewards) {
    if (rewards.empty() || !PopupView) return;
    PopupView->Init(rewards);
    ShowButton->RemoveAllAndAddListener({this, &MonthRewardCheckpoint::ToggleRewards});
}

void MonthRewardCheckpoint::HideRewards() {
    if (PopupView) PopupView->Hide(true);
}

// A touch that closes the hint must not open it again.
void MonthRewardCheckpoint::Step() {
    if (PopupView && Engine::Input::Current().IsPointerPressed())
        _wasHintShown = PopupView->HintView->IsShown();
}

void MonthRewardCheckpoint::ToggleRewards() {
    if (_wasHintShown) return;
    Owner().SetSiblingIndex(SIZE_MAX);  // in front of the other checkpoints
    PopupView->Show();
}

// ---- The crown ---------------------------------------------------------------------------------------

void MonthRewardCheckpoint::HideCrown(float timeScaleMultiplier, Engine::Callback<> onHidden) {
    const auto crown = GetView<UiSkeletonWrapper>(CheckpointState::Crown);
    if (!crown || !crown->Owner().IsActive()) return onHidden();
    _onCrownHidden = std::move(onHidden);
    crown->SetupAnimation(_crownHideAnimation, false);
    crown->RewindToStartFrame();
    crown->SetupTimeScale(SkeletalAnimationsTimeScale * timeScaleMultiplier);
    _subscriptions.When(crown->OnCompleteAnimation, this, [this] {
        std::exchange(_onCrownHidden, nullptr)();
        return true;
    });
    SoundHelper::PlaySound(HideCrownSound);
}

void MonthRewardCheckpoint::SetTimeScale(float multiplier) {
    if (!_onCrownHidden) return;
    if (const auto crown = GetView<UiSkeletonWrapper>(CheckpointState::Crown))
        crown->SetupTimeScale(SkeletalAnimationsTimeScale * multiplier);
}

}  // namespace Zadodir
