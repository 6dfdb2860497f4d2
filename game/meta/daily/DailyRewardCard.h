// The card for one of the week's daily rewards. It turns over to show the reward.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/sound/SoundId.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class BaseRewardItemView;
class FlyingRewardsHelper;
class FlyingRewardTarget;
class RewardItemView;
class TextWrapper;
class UiSkeletonWrapper;

class DailyRewardCard final : public GameComponent {
public:
    static constexpr float SequencesTimeScale = 1.8f, CardAppearSpeedUpTimeScale = 4.5f;
    static constexpr const char* DayCountTextFormatId = "Windows.DailyRewardWindow.DayCounter";
    static constexpr const char* TomorrowTextId = "Windows.DailyRewardWindow.Tomorrow";

    Engine::Ref<Engine::Object> LockedView, UnlockedView;
    Engine::Ref<Engine::Image> CharImage;
    Engine::Ref<Zadodir::RewardItemView> RewardView;
    // Shown on a locked card: a guest, or tomorrow's reward.
    Engine::Ref<Engine::Object> Guest, Tomorrow;
    Engine::Ref<Zadodir::RewardItemView> TomorrowView;
    Engine::Ref<TextWrapper> DayCountText, RewardCountText;
    Engine::Ref<UiSkeletonWrapper> Checkmark;
    Engine::Curve RotationCurve = Engine::Curve::Line();
    SoundId CardTurnSound{"Card_Turn"};

    void Setup(int32_t dayIndex, const RewardItemInfo& reward, bool unlocked);
    void ShowAsTomorrow();  // must be called after `Setup`
    void DeInit();
    bool IsAlreadyReceived() const { return _received; }
    std::vector<Engine::Ref<FlyingRewardTarget>> UiForReward() const;

    void ShowReward(FlyingRewardsHelper& animHelper, Engine::Callback<> onRewardAppeared,
                    Engine::Callback<> onComplete);
    Engine::Sequence FlyReward();
    void ReceiveReward(Engine::Callback<> callback);
    void SpeedUp();
    void SetPaused(bool paused);

    static void Describe(Engine::Fields<DailyRewardCard>& f);

    void Destroyed() override { DeInit(); }

private:
    void ShowFaces();
    void TurnOver();
    void ShowAmount();
    float Greyness() const { return _greyness; }
    void SetGreyness(float amount);

    Engine::OwnedSequence _showRewardSeq, _receiveRewardSeq;
    bool _notHideAfterReceiveReward = false;
    bool _received = false;
    float _greyness = 0;
    RewardItemInfo _rewardInfo;
    Engine::Ref<BaseRewardItemView> _flyIcon;
};

}  // namespace Zadodir
