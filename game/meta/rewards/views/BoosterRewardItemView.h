// Shows boosters as a reward. Parts fill a bar, and turn into a whole booster when the bar is full.
#pragma once

#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class BoosterPartProgressBar;
class TextWrapper;

class BoosterRewardItemView final : public CustomRewardItemView {
public:
    Engine::Ref<Engine::Image> BoosterPartImage;
    Engine::Ref<Engine::Object> ViewsRoot;
    Engine::Ref<BoosterPartProgressBar> ProgressBar;
    Engine::Ref<Engine::Object> CheckmarkView, PlusOneView;
    Engine::Ref<TextWrapper> PlusOneText;

    bool IsFullBooster() const { return _isFullBooster; }
    // Used by the tutorial that explains booster parts while the animation is paused.
    void PauseProgressAnimation() { _showSeq.Pause(); }
    void UnPauseProgressAnimation() { _showSeq.Play(); }

    void SetupPrefab(Engine::Ref<RewardItemView> rewardPrefab) override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;

    static void Describe(Engine::Fields<BoosterRewardItemView>& f);

private:
    void ResetViews();
    void ShowParts(int32_t value);
    void PlayProgress();
    void ShowCheckmark();
    void ShowWhole();

    BoosterType _boosterType = BoosterType::None;
    bool _isFullBooster = false;
    bool _gotNewBooster = false;
    Engine::OwnedSequence _showSeq;
};

}  // namespace Zadodir
