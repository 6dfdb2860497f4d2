// Shows the player's score in the league tournament after a won level.
#pragma once

#include "game/meta/rewards/events/EventProgressRewardView.h"

namespace Zadodir {

class AnimatedCounter;
class TournamentUI;

class TournamentCustomRewardItemView final : public EventProgressRewardView {
public:
    Engine::Ref<Engine::Image> TargetImage;  // the tournament's target, such as dishes
    Engine::Ref<TextWrapper> IntroProgressText;
    // The parent of the counters. Replaces `IntroProgressText` when the player already takes part.
    Engine::Ref<Engine::Object> TournamentProgressRoot;
    Engine::Ref<AnimatedCounter> ScoreCounter, DeltaScoreCounter;
    Engine::Ref<Engine::Object> DeltaScoreRoot;
    Engine::Ref<FlyingRewardBehaviour> RewardFlySettings;
    Engine::Ref<Engine::Object> RewardView;  // the reward for taking part
    int32_t FlyingScoreIconsAmount = 3;
    float FlyingIconsInterval = 0.4f;  // in seconds

    bool IsEventActive() const override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;

    static void Describe(Engine::Fields<TournamentCustomRewardItemView>& f);

private:
    void ShowIcon(const std::shared_ptr<const Engine::Sprite>& icon);
    void ShowIntro(int32_t before, int32_t score, int32_t needed);
    void ShowScore(int32_t before, int32_t score);
    void HideDelta();
    void FlyReward(const Engine::Sequence& flight, const Engine::Ref<TournamentUI>& hud);
    void FlyScore(const Engine::Sequence& flight, const Engine::Ref<TournamentUI>& hud);

    Engine::OwnedSequence _hideDeltaCounterSeq;
    std::optional<Engine::Vec3> _rewardLocalPos;
    std::vector<Engine::Ref<Engine::Object>> _spawnedScoreIcons;
};

}  // namespace Zadodir
