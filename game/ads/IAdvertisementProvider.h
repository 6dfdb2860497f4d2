// What shows the adverts of the game's placements. Whoever connects a network of adverts writes one of these.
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
    using OnFinish = Engine::Callback<const std::string&, bool>;  // the placement, and whether it was watched

    virtual bool IsInitialized() const = 0;
    virtual bool IsRewardedVideoAvailable() const = 0;
    virtual bool IsInterstitialReady() const = 0;

    virtual void Init(const std::shared_ptr<const AdsConfig>& config) = 0;
    virtual void Destroy() = 0;
    virtual void ClearState() = 0;  // nobody waits for the advert under way any more
    virtual void LoadInterstitial() = 0;
    virtual bool CanShowAd(AdType adType, const std::string& placementName) const = 0;
    virtual void ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                        const Rewards& rewards) = 0;
    virtual void SetAdSegment(const std::string& segmentName, const std::string& segmentValue) = 0;
    virtual void OnAppPause(bool inPause) = 0;
};

// For a game whose publisher shows all adverts: the player has seen one before a placement is asked for, so there is
// none left to show here.
class PublisherAdvertisementProvider final : public IAdvertisementProvider {
public:
    bool IsInitialized() const override { return _isInitialized; }
    bool IsRewardedVideoAvailable() const override { return _isInitialized; }
    bool IsInterstitialReady() const override { return true; }

    void Init(const std::shared_ptr<const AdsConfig>&) override { _isInitialized = true; }
    void Destroy() override { _isInitialized = false; }
    void ClearState() override {}
    void LoadInterstitial() override {}
    bool CanShowAd(AdType, const std::string&) const override { return _isInitialized; }
    void ShowAd(AdType, const OnFinish&, const std::string&, const Rewards&) override {}
    void SetAdSegment(const std::string&, const std::string&) override {}
    void OnAppPause(bool) override {}

private:
    bool _isInitialized = false;
};

}  // namespace Zadodir
