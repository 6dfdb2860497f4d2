// The interface through which the game loads and shows adverts, its own or those of a network.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace Zadodir {

class RewardItem;
enum class AdType : int32_t;
struct AdsConfig;

class IAdvertisementProvider : public Engine::Referable {
public:
    using Rewards = std::vector<std::shared_ptr<RewardItem>>;
    // Called with the placement and whether the advert was watched.
    using OnFinish = Engine::Callback<const std::string&, bool>;

    virtual bool IsInitialized() const = 0;
    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual bool IsInterstitialReady() const = 0;

    virtual void Init(const std::shared_ptr<const AdsConfig>& config) = 0;
    virtual void Destroy() = 0;
    virtual void ClearState() = 0;  // drops the callback of a network's running advert
    virtual void LoadInterstitial() = 0;
    virtual bool CanShowAd(AdType adType, const std::string& placementName) const = 0;
    virtual void ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                        const Rewards& rewards) = 0;
    virtual void SetAdSegment(const std::string& segmentName, const std::string& segmentValue) = 0;
    virtual void OnAppPause(bool inPause) = 0;
};

}  // namespace Zadodir
