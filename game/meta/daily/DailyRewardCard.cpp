#include "game/meta/daily/DailyRewardCard.h"

#include "engine/core/Text.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/RewardItemView.h"
#include "game/ui/hud/FlyingRewardTarget.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Engine::Sequence;
using Engine::Vec3;

static constexpr Vec3 Upright{}, OnEdge{0, 90, 0};

void DailyRewardCard::Describe(Engine::Fields<DailyRewardCard>& f) {
    PARTS(f, LockedView, UnlockedView, Guest, Tomorrow, Checkmark);
    f.Value("Character", &DailyRewardCard::CharImage).Required();
    f.Value("Reward", &DailyRewardCard::RewardView).Required();
    f.Value("TomorrowReward", &DailyRewardCard::TomorrowView).Required();
    f.Value("Day", &DailyRewardCard::DayCountText).Required();
    f.Value("Amount", &DailyRewardCard::RewardCountText).Required();
    f.Value("rotation_curve", &DailyRewardCard::RotationCurve);
    f.Value("turn_sound", &DailyRewardCard::CardTurnSound);
}

void DailyRewardCard::Setup(int32_t dayIndex, const RewardItemInfo& reward, bool unlocked) {
    DeInit();
    _rewardInfo = reward;
    _received = unlocked;
    DayCountText->SetupText(Engine::Format(LocaleController::Translate(DayCountTextFormatId), dayIndex + 1));
    SetGreyness(unlocked ? 0 : 1);
    ShowFaces();
    if (const auto item = RewardsController::ConvertRewardInfoToRewardItem(reward)) RewardView->Init(item);
    RewardView->HideGlow();
    Checkmark->PlayFirstAnimation(false);
    Checkmark->RewindToEndFrame();
    Checkmark->SetupPause(true);
    ShowAmount();
    Guest->SetActive(true);
    Tomorrow->SetActive(false);
}

void DailyRewardCard::ShowAsTomorrow() {
    Guest->SetActive(false);
    Tomorrow->SetActive(true);
    DayCountText->SetupText(LocaleController::Translate(TomorrowTextId));
    if (const auto item = RewardsController::ConvertRewardInfoToRewardItem(_rewardInfo))
        TomorrowView->Init(item);
}

void DailyRewardCard::DeInit() {
    _showRewardSeq.Kill();
    _receiveRewardSeq.Kill();
    if (_flyIcon) _flyIcon->Hide();
    _flyIcon = nullptr;
}

void DailyRewardCard::ShowFaces() {
    LockedView->SetActive(!_received);
    UnlockedView->SetActive(_received);
    LockedView->SetLocalRotation(Upright);
    UnlockedView->SetLocalRotation(Upright);
}

void DailyRewardCard::ShowAmount() {
    const std::string value = std::to_string(_rewardInfo.Value);
    const bool isEndless = _rewardInfo.Type == RewardItemType::EndlessBooster ||
                           _rewardInfo.Type == RewardItemType::EndlessEnergy;
    if (isEndless)
        RewardCountText->SetupText(
            {"∞ ", Engine::Format(LocaleController::Translate(BaseCountView::MinCountLocaleFormat), value)});
    else
        RewardCountText->SetupText(value);
}

void DailyRewardCard::SetGreyness(float amount) {
    _greyness = amount;
    GreyOut(*CharImage, amount);
}

std::vector<Ref<FlyingRewardTarget>> DailyRewardCard::UiForReward() const {
    const Ref<UiManager> hud = UiManager::Instance();
    return hud ? hud->GetUiForReward(_rewardInfo) : std::vector<Ref<FlyingRewardTarget>>();
}

// ---- Opening -----------------------------------------------------------------------------------------

void DailyRewardCard::ShowReward(FlyingRewardsHelper& animHelper, Engine::Callback<> onRewardAppeared,
                                 Engine::Callback<> onComplete) {
    if (std::exchange(_received, true)) return;
    Checkmark->RewindToStartFrame();
    Checkmark->SetupPause(true);
    _flyIcon = animHelper.SpawnFlyIcon(_rewardInfo, RewardView->Owner().Position(), 0);
    if (_flyIcon) _flyIcon->Owner().SetLocalScale({0, 0, 1});
    const Ref<DailyRewardCard> card = this;
    const auto turn = [](const Ref<Object>& face, Vec3 to, float seconds) {
        return Engine::TweenTo(face, &Object::LocalRotation, &Object::SetLocalRotation, to, seconds);
    };
    TweenHelper::ReplaceSequence(this, _showRewardSeq)
        .TimeScale(SequencesTimeScale)
        .Wait(0.2f)
        .Append(Engine::TweenTo(card, &DailyRewardCard::Greyness, &DailyRewardCard::SetGreyness, 0, 0.5f))
        .Wait(0.5f)
        .Call({this, [sound = CardTurnSound] { SoundHelper::PlaySound(sound); }})
        .Append(turn(LockedView, OnEdge, 0.6f).Ease(RotationCurve))
        .Call({this, &DailyRewardCard::TurnOver})
        .Append(turn(UnlockedView, Upright, 0.4f))
        .Call(onRewardAppeared)
        .Append(PunchScale(&RewardView->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 5}));
    if (_flyIcon) _showRewardSeq.Join(ScaleTo(&_flyIcon->Owner(), 1, 0.5f).Ease(Engine::Ease::OutBack));
    _showRewardSeq.Call(onComplete);
}

void DailyRewardCard::TurnOver() {
    ShowFaces();
    UnlockedView->SetLocalRotation(OnEdge);
    for (const Ref<FlyingRewardTarget>& target : UiForReward()) {
        target->Show(false);
        target->SetInteractable(false);
    }
    RewardView->ShowGlow();
}

Sequence DailyRewardCard::FlyReward() {
    if (!_flyIcon) return {};
    const Sequence flight = _flyIcon->GetFlyingAnimation(0, false);
    if (flight.IsAlive()) return flight;
    return TweenHelper::CreateSequence(this).Append(ScaleTo(&_flyIcon->Owner(), 0, 0.4f)).Wait(0.5f);
}

void DailyRewardCard::ReceiveReward(Engine::Callback<> callback) {
    ShowFaces();
    if (const auto daily = DailyRewardManager::Instance()) daily->ClaimDailyReward();
    const auto stamp = [this] {
        Checkmark->SetupPause(false);
        Checkmark->PlayFirstAnimation(false);
    };
    const auto leave = [this] {
        if (_flyIcon && !_notHideAfterReceiveReward) _flyIcon->Hide();
    };
    _notHideAfterReceiveReward = false;
    TweenHelper::ReplaceSequence(this, _receiveRewardSeq)
        .TimeScale(SequencesTimeScale)
        .Wait(0.2f)
        .Call({this, stamp})
        .Wait(0.2f)
        .Call(callback)
        .Call({this, leave});
}

void DailyRewardCard::SetPaused(bool paused) {
    TweenHelper::SetPaused(_showRewardSeq, paused);
    TweenHelper::SetPaused(_receiveRewardSeq, paused);
}

void DailyRewardCard::SpeedUp() {
    if (_showRewardSeq.IsPlaying())
        return _showRewardSeq.SetTimeScale(SequencesTimeScale * CardAppearSpeedUpTimeScale);
    if (!_receiveRewardSeq.IsPlaying()) return;
    _notHideAfterReceiveReward = true;  // the picture of the reward may still be flying
    _receiveRewardSeq.Complete(Engine::Callbacks::Run);
}

}  // namespace Zadodir
