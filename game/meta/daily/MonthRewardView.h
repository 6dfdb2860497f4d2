// The progress of a month: a bar with four rewards. Likes fly to the bar when the progress grows.
#pragma once

#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/sound/SoundId.h"
#include "game/meta/daily/DailyRewardAvatarView.h"
#include "game/meta/daily/MonthRewardCheckpoint.h"

namespace Engine {
class Slider;
}

namespace Zadodir {

class AnimatedCounter;

class MonthRewardView final : public Engine::Component {
public:
    static constexpr float SequencesTimeScale = 1.8f, SkeletalAnimationsTimeScale = 1.3f;
    static constexpr float LikeFlyingDuration = 1, LikeDelay = 0.1f, LikeIconMoveDuration = 0.3f;
    static constexpr float ProgressResetAnimDuration = 0.75f, ProgressAnimDuration = 0.5f;
    static constexpr int LikeIconsCount = 10;

    Engine::Ref<DailyRewardAvatarView> AvatarView;
    Engine::Ref<Engine::Slider> ProgressBar;
    Engine::Ref<UiSkeletonWrapper> Flare;
    Engine::Ref<Engine::Image> PlayImage;  // the picture at the start of the bar
    std::shared_ptr<const Engine::Sprite> ProgressActiveSprite, ProgressRewindSprite;
    std::vector<Engine::Ref<MonthRewardCheckpoint>> Checkpoints;
    Engine::Ref<AnimatedCounter> LikesCounter;
    Engine::Ref<Engine::Image> LikeIcon;
    // `WhoseLikes` explains the likes; `NewRow` tells that the month was reset.
    Engine::Ref<Engine::Object> WhoseLikes, NewRow;
    std::vector<Engine::Ref<Engine::Object>> LikeIconPathPoints;
    SoundId LikesFlyingSound{"Hearts_Flying"}, PlayButtonPunchSound{"Play_Everyday_Reward"};
    SoundId ProgressSound{"Progress_Up"}, LoseProgressSound{"Progress_Down"};

    void Setup(bool afterReward);
    void DeInit();
    // True if a reward of the month is due, or if progress was lost.
    bool HasNews() const { return _rewardPending || IsLost(); }
    void ShowProgress(Engine::Callback<> onComplete);
    void SpeedUp(float multiplier);
    void SetPaused(bool paused);

    static void Describe(Engine::Fields<MonthRewardView>& f);

private:
    bool IsLost() const { return _lostProgress > 0 && _lostProgress != _progress; }
    void UpdateCheckpoints();
    void ShowLoss();
    void SendLikes();
    void DestroyLikes();
    void OnProgressShown();
    void PlayFlare();
    void OnFlareShown();
    void ShowCrown();
    void Finish();

    int32_t _progress = 0, _lostProgress = 0, _crownLevel = -1, _maxProgress = 0;
    int32_t _openedRewardIndex = -1;
    bool _rewardPending = false, _afterReward = false, _showsLikes = false;
    float _timeScaleMultiplier = 1;
    Engine::OwnedSequence _sequence, _likeIconMove;
    Engine::Callback<> _onComplete;
    std::optional<Engine::Vec3> _likeIconStartLocalPosition;
    std::vector<Engine::Ref<Engine::Object>> _likes;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
