// A hint that lists rewards in rows, and a holder that has one for each thing that can be tapped.
#pragma once

#include "game/meta/rewards/views/HintView.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"

namespace Zadodir {

class RewardHint final : public RewardItemViewsHolder {
public:
    Engine::Ref<Engine::Object> RewardRawPrefab;  // a sample of a row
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
    std::vector<Engine::Ref<Engine::Object>> _rewardRaws;  // they only grow more
    Items _rewards;
};

class RewardHintsHolder final : public Engine::Component {
public:
    Engine::Ref<RewardHint> RewardHintPrefab;
    bool InFront = true;                 // of all that stands beside
    Engine::Ref<Engine::Object> Within;  // no hint sticks out of it to the sides; may be absent

    // Beside what was tapped. The others close.
    void ShowRewardHint(Engine::Ref<Engine::Object> rewardView, const RewardHint::Items& rewards);
    void Hide(bool force);

    static void Describe(Engine::Fields<RewardHintsHolder>& f);

private:
    void KeepWithin(Engine::Object& hint) const;

    std::vector<std::pair<Engine::Ref<Engine::Object>, Engine::Ref<RewardHint>>> _rewardHints;
};

}  // namespace Zadodir
