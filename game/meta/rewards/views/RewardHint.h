// A hint bubble that lists rewards in rows, and a holder that shows one such hint at a time.
#pragma once

#include "game/meta/rewards/views/HintView.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"

namespace Zadodir {

class RewardHint final : public RewardItemViewsHolder {
public:
    Engine::Ref<Engine::Object> RewardRawPrefab;
    Engine::Ref<Engine::Object> RawsParent;
    Engine::Ref<Zadodir::HintView> HintView;

    const Items& Rewards() const { return _rewards; }
    using RewardItemViewsHolder::Init;
    void Init(const Items& rewardItems) override;
    void Show() { HintView->Show(); }
    void Hide(bool force) { HintView->Hide(force); }
    void ResetHolderItems() override;

    static void Describe(Engine::Fields<RewardHint>& f);

private:
    std::vector<Engine::Ref<Engine::Object>> _rewardRaws;
    Items _rewards;
};

class RewardHintsHolder final : public Engine::Component {
public:
    Engine::Ref<RewardHint> RewardHintPrefab;
    bool InFront = true;  // true: the hints are drawn in front of the holder's siblings
    // Hints stay between the left and right edges of `Within`, which may be absent.
    Engine::Ref<Engine::Object> Within;

    // Shows `rewards` in a hint at the position of `rewardView`, and hides the other hints.
    void ShowRewardHint(Engine::Ref<Engine::Object> rewardView, const RewardHint::Items& rewards);
    void Hide(bool force);

    static void Describe(Engine::Fields<RewardHintsHolder>& f);

private:
    void KeepWithin(Engine::Object& hint) const;

    std::vector<std::pair<Engine::Ref<Engine::Object>, Engine::Ref<RewardHint>>> _rewardHints;
};

}  // namespace Zadodir
