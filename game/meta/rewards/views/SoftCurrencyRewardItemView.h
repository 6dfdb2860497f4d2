// A pile of coins that fly to their counter one after the other.
#pragma once

#include "engine/core/Curve.h"
#include "game/core/sound/SoundId.h"
#include "game/meta/rewards/views/CustomRewardItemView.h"

namespace Zadodir {

class UiSkeletonWrapper;

// One coin of the pile. It remembers its local place, so that it can fly away and be put back for
// the next reward.
class SoftCurrency_CoinView final : public GameComponent {
public:
    void ResetPlace();
    void RememberPlace();

    void Created() override;

private:
    // Filled by `RememberPlace`, which has to run before `ResetPlace` can restore anything useful.
    Engine::Vec3 _initialPosition, _initialRotation, _initialScale;
};

class SoftCurrencyRewardItemView final : public CustomRewardItemView {
public:
    using CoinViews = std::vector<Engine::Ref<SoftCurrency_CoinView>>;

    Engine::Ref<UiSkeletonWrapper> Animation;  // the pile, to which `SetupDoubleCoins` adds coins
    Engine::Ref<Engine::Object> CoinsRoot;
    // Just one of the lists flies: `DoubleCoins` if the reward is doubled, otherwise `Coins`. The
    // lists aren't added together, so `DoubleCoins` has to hold the coins of the whole doubled
    // pile.
    CoinViews Coins, DoubleCoins;
    Engine::Curve CoinRotationEase = Engine::Curve::Line(), CoinScaleEase = Engine::Curve::Line();
    // Delays each coin against the one before it. The fourth coin leaves 0.3 s after the first.
    float DelayBetweenFlyingCoins = 0.1f;  // in seconds
    bool DoubleCoinsByDefault = false;

    void SetupDoubleCoins();

    void Init(const std::shared_ptr<RewardItem>& rewardItem) override;
    Engine::Sequence GetFlyingAnimation(float startDelay, bool autoHideTarget) override;
    Engine::Sequence GetFlyingAnimation(const Engine::Ref<FlyingRewardTarget>& target, float startDelay,
                                        bool autoHideTarget);

    static void Describe(Engine::Fields<SoftCurrencyRewardItemView>& f);

private:
    const CoinViews& UsedCoins() const { return _isDouble ? DoubleCoins : Coins; }
    Engine::Sequence FlyCoin(SoftCurrency_CoinView& coin, const Engine::Ref<FlyingRewardTarget>& target);
    void Land(FlyingRewardTarget& target);

    SoundId _doubleRewardSound{"Flying_Soft"};
    // Set from `DoubleCoinsByDefault` in each complete `Init`, and turned on by
    // `SetupDoubleCoins`. Nothing else changes it.
    bool _isDouble = false;
};

}  // namespace Zadodir
