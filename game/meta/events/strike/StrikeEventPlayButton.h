// The play button in the strike event's scene, with bubbles that show the wins in a row.
#pragma once

#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class BaseAnimationWrapper;
class ButtonWrapper;

class StrikeEventPlayButton final : public FlyingRewardTarget {
public:
    Engine::Ref<ButtonWrapper> Button;
    std::vector<Engine::Ref<BaseAnimationWrapper>> ProgressBubbles;

    RewardItemType Type() const override { return RewardItemType::Booster; }
    void Init() override;
    void SetupProgressIndicator(int32_t progress);
    void SetupProgressLostAnimation(int32_t lastProgress);
    void DelaySetupProgress(int32_t progress);

    static void Describe(Engine::Fields<StrikeEventPlayButton>& f);

private:
    static void RewindToEndFrame(BaseAnimationWrapper& animation);

    Engine::OwnedSequence _seq;
    float _defaultTimeScale = 0;
};

}  // namespace Zadodir
