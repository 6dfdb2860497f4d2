// Where a scene offers adverts for rewards, and what a watched one is good for.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"

namespace Zadodir {

NAMED_ENUM(AdPlacementType, Energy = 0, DoubleReward = 1, UpgradeSkip = 2, PreLevelBoost = 3,
           PostLevelBoost = 4, SponsorChest = 5, InterstitialEndOfLevel = 6, TaskWindowReward = 7,
           BlogTaskSkip = 8, BlogTaskGetX2Reward = 9, BlogTaskCooldownSkip = 10)

class IAdPlacementHandler : public Engine::Referable {
public:
    virtual void Init() {}
    virtual void DeInit() {}
};

// An upgrade on its way comes sooner.
class UpgradeSkipPlacementHandler final : public IAdPlacementHandler {
public:
    bool IsUpgradeSkipFeatureAvailable() const { return false; }  // until adverts have rules of their own
    void OnUpgradeSkipAdComplete(const std::string& upgradeName, bool success);
};

class AdvertisementManager final : public BaseManager {
public:
    AdvertisementManager();

    // Until adverts have rules of their own, each can be shown at any time.
    bool CanShowAd(AdPlacementType /*type*/) const { return true; }
    Tarvik::TimeDelta GetRemainingCooldown(AdPlacementType /*type*/) const { return {}; }

    // For an advert that the player has watched.
    void TryRequestReward_UpgradeSkip(const std::string& upgradeName);

    template <class T>
    Engine::Ref<T> GetPlacementHandler() const {
        for (const auto& handler : _placementHandlers)
            if (T* fit = dynamic_cast<T*>(handler.get())) return fit;
        return {};
    }

private:
    std::vector<std::unique_ptr<IAdPlacementHandler>> _placementHandlers;
};

}  // namespace Zadodir
