// Parts of a booster: they fill a bar, and those that make it full turn into a whole booster.
#pragma once

#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class BoosterPartProgressBar;
class TextWrapper;

class BoosterRewardItemView final : public CustomRewardItemView {
public:
    Engine::Ref<Engine::Image> BoosterPartImage;
    Engine::Ref<Engine::Object> ViewsRoot;  // holds all that follow
    Engine::Ref<BoosterPartProgressBar> ProgressBar;
    Engine::Ref<Engine::Object> CheckmarkView, PlusOneView;
    Engine::Ref<TextWrapper> PlusOneText;

    bool IsFullBooster() const { return _isFullBooster; }
    // For those who explain it meanwhile.
    void PauseProgressAnimation() { _showSeq.Pause(); }
    void UnPauseProgressAnimation() { _showSeq.Play(); }

    void SetupPrefab(Engine::Ref<RewardItemView> rewardPrefab) override;
    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;

    static void Describe(Engine::Fields<BoosterRewardItemView>& f);

    void Destroyed() override;

private:
    void ResetViews();
    void ShowParts(int32_t value);
    void PlayProgress();
    void ShowCheckmark();
    void ShowWhole();

    BoosterType _boosterType = BoosterType::None;
    bool _isFullBooster = false;
    bool _gotNewBooster = false;  // these parts have made one
    Engine::Sequence _showSeq;
};

}  // namespace Zadodir
