#include "game/meta/daily/MonthRewardView.h"

#include "engine/core/Random.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/rewards/views/RewardPopupView.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Object;
using Engine::Ref;
using Engine::Slider;

void MonthRewardView::Describe(Engine::Fields<MonthRewardView>& f) {
    f.Value("Avatar", &MonthRewardView::AvatarView).Required();
    PARTS(f, ProgressBar, Flare, PlayImage, LikesCounter, LikeIcon, WhoseLikes, NewRow);
    f.Value("active_sprite", &MonthRewardView::ProgressActiveSprite);
    f.Value("rewind_sprite", &MonthRewardView::ProgressRewindSprite);
    f.List("checkpoints", &MonthRewardView::Checkpoints);
    f.List("path", &MonthRewardView::LikeIconPathPoints);
}

// ---- Setting up --------------------------------------------------------------------------------------

void MonthRewardView::Setup(bool afterReward) {
    const Ref<DailyRewardManager> daily = DailyRewardManager::Instance();
    if (!daily) return;
    DeInit();
    _crownLevel = daily->CrownLevel();
    _progress = daily->MonthProgress();
    _lostProgress = daily->LostMonthlyProgress();
    _maxProgress = daily->MaxMonthlyProgress();
    _openedRewardIndex = daily->GetObtainedMonthlyRewardLevel();
    _rewardPending = daily->GetClaimedMonthlyRewardLevel() < _openedRewardIndex;
    _afterReward = afterReward;

    const bool movesOn = !afterReward && (daily->CanClaimDailyReward() || _rewardPending);
    PlayImage->SetSprite(IsLost() ? ProgressRewindSprite : ProgressActiveSprite);
    ProgressBar->SetRange(0, static_cast<float>(std::max(_maxProgress, 1)));
    ProgressBar->SetValue(static_cast<float>(IsLost() ? _lostProgress : _progress - (movesOn ? 1 : 0)));
    UpdateCheckpoints();

    _showsLikes = movesOn && !IsLost();
    LikesCounter->SetActive(_showsLikes);
    LikeIcon->Owner().SetActive(_showsLikes);
    WhoseLikes->SetActive(!IsLost());
    NewRow->SetActive(IsLost());
    LikesCounter->SetupStartCount(Engine::Random::Current().Int(80, 250));
    Flare->Owner().SetActive(false);
}

void MonthRewardView::UpdateCheckpoints() {
    const Ref<DailyRewardManager> daily = DailyRewardManager::Instance();
    for (int32_t i = 0; i < std::ssize(Checkpoints); ++i) {
        const Ref<MonthRewardCheckpoint>& point = Checkpoints[static_cast<size_t>(i)];
        const bool isClaimed = i <= daily->GetClaimedMonthlyRewardLevel();
        const CheckpointState state = isClaimed         ? CheckpointState::Checkmark
                                      : i > _crownLevel ? CheckpointState::Crown
                                                        : CheckpointState::Box;
        point->Setup(state, i, _afterReward, _openedRewardIndex);
        point->ShowDay(daily->DayOfMonthlyReward(i));
        if (isClaimed) continue;
        point->SetupRewards(GameState::Instance().Get<RewardsController>().ConvertRewardInfosToRewardItems(
            daily->GetMonthlyReward(i), "daily_reward"));
    }
}

void MonthRewardView::DeInit() {
    _sequence.Kill();
    _likeIconMove.Kill();
    _onComplete = nullptr;
    LikesCounter->SetupEndAnimationCallback({});
    LikesCounter->Sequence.Kill();
    _subscriptions.End();
    DestroyLikes();
    AvatarView->DeInit();
    for (const Ref<MonthRewardCheckpoint>& point : Checkpoints) point->DeInit();
    if (!_likeIconStartLocalPosition) _likeIconStartLocalPosition = LikeIcon->Owner().LocalPosition();
    LikeIcon->Owner().SetLocalPosition(*_likeIconStartLocalPosition);
}

// ---- Progress ----------------------------------------------------------------------------------------

void MonthRewardView::ShowProgress(Engine::Callback<> onComplete) {
    _timeScaleMultiplier = 1;
    _onComplete = std::move(onComplete);
    RewardPopupView::InstantHideAll();
    for (const Ref<MonthRewardCheckpoint>& point : Checkpoints) point->HideRewards();
    if (IsLost()) return ShowLoss();
    TweenHelper::ReplaceSequence(this, _sequence).TimeScale(SequencesTimeScale);
    if (_showsLikes) SendLikes();
    const auto arrive = [this] {
        DestroyLikes();
        SoundHelper::PlaySound(PlayButtonPunchSound);
    };
    _sequence.Call({this, arrive})
        .Append(PunchScale(&PlayImage->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 6}))
        .Join(Engine::TweenTo(ProgressBar, &Slider::Value, &Slider::SetValue, static_cast<float>(_progress),
                              ProgressAnimDuration));
    // The month may have been reset since `Setup`.
    _rewardPending = _rewardPending && DailyRewardManager::Instance() &&
                     DailyRewardManager::Instance()->ClaimMonthlyReward();
    _sequence.Call({this, &MonthRewardView::OnProgressShown});
}

void MonthRewardView::SendLikes() {
    const Ref<Object> icon = &LikeIcon->Owner();
    const auto leave = [this, icon] {
        const Ref<Object> counter = &LikesCounter->Owner();
        LikesCounter->SetActive(false);
        _likeIconMove = TweenHelper::CreateSequence(this)
                            .Append(MoveTo(icon, counter->Position(), LikeIconMoveDuration))
                            .Call({this, [icon] { icon->SetActive(false); }});
    };
    LikesCounter->SetupEndCount(0);
    LikesCounter->SetupEndAnimationCallback({this, leave});
    LikesCounter->StartAnimation(1.9f, SequencesTimeScale);
    _sequence.Call({this, [this] { SoundHelper::PlaySound(LikesFlyingSound); }});
    std::vector<Engine::Vec3> path;
    for (const Ref<Object>& point : LikeIconPathPoints) path.push_back(point->Position());
    for (int i = 0; i < LikeIconsCount; ++i) {
        const Ref<Object> like = icon->Copy(icon->Parent());
        _likes.push_back(like);
        const float start = static_cast<float>(i) * LikeDelay;
        _sequence.Insert(start, MoveAlong(like, path, LikeFlyingDuration).Ease(Engine::Ease::Linear));
        _sequence.Insert(start + LikeFlyingDuration - 0.1f, ScaleTo(like, 0, 0.1f));
    }
}

void MonthRewardView::DestroyLikes() {
    for (const Ref<Object>& like : std::exchange(_likes, {}))
        if (like) like->Destroy();
}

void MonthRewardView::ShowLoss() {
    const auto goOn = [this] { PlayImage->SetSprite(ProgressActiveSprite); };
    TweenHelper::ReplaceSequence(this, _sequence)
        .TimeScale(SequencesTimeScale * _timeScaleMultiplier)
        .Call({this, [this] { SoundHelper::PlaySound(LoseProgressSound); }})
        .Append(Engine::TweenTo(ProgressBar, &Slider::Value, &Slider::SetValue, static_cast<float>(_progress),
                                ProgressResetAnimDuration))
        .Call({this, goOn})
        .Append(PunchScale(&PlayImage->Owner(), {0.15f, 0.15f}, 0.5f, {.Swings = 5}))
        .Call({this, [this] { std::exchange(_onComplete, nullptr)(); }});
}

// ---- Rewards -----------------------------------------------------------------------------------------

void MonthRewardView::OnProgressShown() {
    if (!_rewardPending) return std::exchange(_onComplete, nullptr)();
    _timeScaleMultiplier = 1;
    PlayFlare();
}

// The flare runs along the filled part of the bar. The shorter that part, the more of the animation's
// beginning is skipped.
void MonthRewardView::PlayFlare() {
    Flare->Owner().SetActive(true);
    Flare->PlayFirstAnimation(false);
    const float end = Flare->GetMaxTime();
    Flare->RewindToTime((end - ProgressBar->Value() / ProgressBar->Max() * end) * 0.5f);
    Flare->SetupTimeScale(SkeletalAnimationsTimeScale * _timeScaleMultiplier);
    _subscriptions.When(Flare->OnCompleteAnimation, this, &MonthRewardView::OnFlareShown);
    SoundHelper::PlaySound(ProgressSound);
}

void MonthRewardView::OnFlareShown() {
    _subscriptions.End();
    Flare->Owner().SetActive(false);
    if (_crownLevel >= _openedRewardIndex || _openedRewardIndex >= std::ssize(Checkpoints)) return Finish();
    Checkpoints[static_cast<size_t>(_openedRewardIndex)]->HideCrown(_timeScaleMultiplier,
                                                                    {this, &MonthRewardView::ShowCrown});
}

void MonthRewardView::ShowCrown() {
    AvatarView->AdvanceCrownLevel(_timeScaleMultiplier, {this, &MonthRewardView::Finish});
}

void MonthRewardView::Finish() {
    const Engine::Callback<> done = std::exchange(_onComplete, nullptr);
    if (DailyRewardManager::Instance()) DailyRewardManager::Instance()->ShowMonthlyRewardWindow();
    done();
}

void MonthRewardView::SetPaused(bool paused) {
    TweenHelper::SetPaused(_sequence, paused);
    TweenHelper::SetPaused(_likeIconMove, paused);
    if (LikesCounter) TweenHelper::SetPaused(LikesCounter->Sequence, paused);
    if (AvatarView) AvatarView->SetPaused(paused);
}

void MonthRewardView::SpeedUp(float multiplier) {
    _timeScaleMultiplier = multiplier;
    _sequence.SetTimeScale(SequencesTimeScale * multiplier);
    LikesCounter->Sequence.SetTimeScale(SequencesTimeScale * multiplier);
    if (Flare->Owner().IsActive()) Flare->SetupTimeScale(SkeletalAnimationsTimeScale * multiplier);
    for (const Ref<MonthRewardCheckpoint>& point : Checkpoints) point->SetTimeScale(multiplier);
    AvatarView->SetTimeScale(multiplier);
}

}  // namespace Zadodir
