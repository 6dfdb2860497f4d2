// Tells a scene which adverts its buttons may offer, and grants the rewards. `AdAllowance::Watch` shows the
// adverts.
#pragma once

#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"
#include "game/ads/AdType.h"
#include "game/ads/PlacementHandlers.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

class AdvertisementManager final : public SceneManager<AdvertisementManager> {
public:
    using OnComplete = Engine::Callback<bool>;

    AdvertisementManager();
    void Init();
    void DeInit() override;

    static const std::string& GetPlacementName(AdPlacementType type);

    // ---- Placements
    // Always true. `AdAllowance::IsOffered` tells whether an advert can be watched now.
    bool CanShowAd(AdPlacementType /*type*/) const { return true; }
    bool IsPlacementAvailable(AdPlacementType type) const;
    int32_t GetRemainingAdCount(AdPlacementType type) const;  // the adverts that are left for today
    int32_t GetAdTotalWatchCount(AdPlacementType type) const;
    int32_t GetCurrentLevel(AdPlacementType type) const;  // the number of adverts watched today
    Tarvik::TimeDelta GetRemainingCooldown(AdPlacementType type) const;
    // A reward that depends on chance is drawn anew with each call.
    std::vector<RewardItemInfo> GetPlaceReward(AdPlacementType type) const;

    // ---- A booster for the next level
    bool IsPreLevelAdBoostPlacementAvailable(const LevelId& level) const;
    BoosterType CurrentPreLevelAdBoost() const;
    bool HasEarnedPreLevelAdBoost(const LevelId& level) const;
    bool TryShowPreLevelAdBoost(const LevelId& level, const OnComplete& onFinish);

    // ---- After an advert. The reward is granted, if there is one, and `onComplete` is called at once.
    bool TryShowAd(AdPlacementType type, const OnComplete& onComplete);
    void TryRequestAd_Energy(const OnComplete& onComplete);
    void TryRequestReward_PostLevelBoost(const OnComplete& onComplete);
    bool TryShowInterstitialEndOfLevel(const OnComplete& onComplete);
    void TryRequestAd_SponsorChest(const OnComplete& onComplete);
    void TryRequestAd_DoubleReward(int32_t addCurrencyAmount, const OnComplete& onComplete);
    void TryRequestReward_UpgradeSkip(const std::string& upgradeName);
    void TryRequestAd_TaskWindowReward(const OnComplete& onComplete);

    template <class T>
    Engine::Ref<T> GetPlacementHandler() const {
        for (const auto& handler : _placementHandlers)
            if (T* fit = dynamic_cast<T*>(handler.get())) return fit;
        Tarvik::Log::TraceErrorFormat(
            GameLogTag::Manager,
            "AdvertisementManager.GetPlacementHandler: PlacementHandler {0} is not found",
            Tarvik::ShortTypeName(typeid(T)));
        return nullptr;
    }

private:
    std::vector<std::unique_ptr<IAdPlacementHandler>> _placementHandlers;
};

}  // namespace Zadodir
