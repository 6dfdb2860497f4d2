// Chooses the advert module's next interstitial or rewarded video: of those that can be shown, the one that
// was watched least today.
#pragma once

#include "framework/adsystem/AdSystemResourceManager.h"
#include "framework/adsystem/AdSystemWatchHistory.h"

namespace Tarvik {

// Holds the steps of the choice that both kinds of advert share. A derived class supplies what
// differs: its list of configs, its watch history and rules, its validity map, the readiness test
// and the building of a unit. Units are handed out as shared pointers to const, so a unit can
// outlive the choice that made it, but not be changed through them.
template <class T>
class AdSystemCommonLogic : public AdSystemWatchHistory {
public:
    using Ads = std::vector<const T*>;  // usable as long as their config exists
    using ValidityMap = std::unordered_map<std::string, bool>;
    using Unit = std::shared_ptr<const IAdUnitState>;

    // The resource manager is kept by reference and must outlive this object.
    AdSystemCommonLogic(const AdSystemSettings& settings, AdSystemGlobalStateManager& globalStateManager,
                        const AdSystemResourceManager& resourceManager,
                        AdSystemRuntimeStateHolder& runtimeStateHolder)
        : AdSystemWatchHistory(settings, globalStateManager, runtimeStateHolder),
          _resourceManager(resourceManager) {}

    Unit CreateAdUnitForPlacement(const std::string& placementName, bool useFallbackConfig);
    const T* TryGetMatchingAds(bool useFallbackConfig);
    // Clears and fills the caller's container and returns a reference to that same container, so
    // the result lives no longer than the argument.
    const Ads& GetAllMatchingAds(Ads& container, bool useFallbackConfig) const;
    // Returns a position in allMatchingAds, which must not be empty. The second argument is only
    // working space, and its old content is lost.
    size_t GetLessWatchedAdIndex(const Ads& allMatchingAds, std::vector<int32_t>& watchCountContainer) const;

    // Gives write access although it is const, because the map belongs to the runtime state and
    // not to this object. An id without an entry means that no unit was built from it so far.
    virtual ValidityMap& AdConfigsState() const = 0;
    // Accepts a null config and returns null for it, as for an advert whose files can't be loaded.
    virtual Unit CreateAdUnitFromConfig(const T* adConfig, const std::string& placementName,
                                        bool useFallbackConfigVersion) const = 0;
    virtual const std::vector<T>& GetAdConfigs(bool useFallbackConfig) const = 0;

protected:
    virtual bool ValidateAdConfig(const T& config) const = 0;

    bool IsResourceReady(const std::string& fileName) const;
    void FillUnit(IAdUnitState& unit, const T& adConfig, const std::string& placementName,
                  const AdConfig& version) const;

    const AdSystemResourceManager& _resourceManager;

private:
    // TryGetMatchingAds reuses these lists from call to call.
    Ads _allMatchingAdsCache;
    // Entry i counts the watches of advert i in the list above. After a change of config that list
    // may hold dangling pointers until the next TryGetMatchingAds refills it, so nothing else
    // should read it.
    std::vector<int32_t> _watchCountCache;
};

class AdSystemInterstitialLogic final : public AdSystemCommonLogic<InterstitialConfig> {
public:
    using AdSystemCommonLogic::AdSystemCommonLogic;

    AdHistory& History() const override { return GlobalState().InterstitialHistory; }
    // The rules come from the main config even when the advert itself is taken from the fallback
    // config.
    const AdCommonRules& AdRules() const override { return _runtimeStateHolder.Config->InterstitialRules; }
    ValidityMap& AdConfigsState() const override { return _runtimeStateHolder.State.InterstitialState; }
    Unit CreateAdUnitFromConfig(const InterstitialConfig* adConfig, const std::string& placementName,
                                bool useFallbackConfigVersion) const override;
    const std::vector<InterstitialConfig>& GetAdConfigs(bool useFallbackConfig) const override {
        // CreateAdUnitFromConfig must get the same flag as this call, or the unit would carry the
        // version of the other config.
        return _runtimeStateHolder.ConfigOf(useFallbackConfig).Interstitials;
    }

protected:
    std::string_view ClassName() const override { return "AdSystemInterstitialLogic"; }
    bool ValidateAdConfig(const InterstitialConfig& config) const override;
};

class AdSystemRewardedLogic final : public AdSystemCommonLogic<RewardedConfig> {
public:
    using AdSystemCommonLogic::AdSystemCommonLogic;

    AdHistory& History() const override { return GlobalState().RewardedHistory; }
    const AdCommonRules& AdRules() const override { return _runtimeStateHolder.Config->RewardedRules; }
    ValidityMap& AdConfigsState() const override { return _runtimeStateHolder.State.RewardedState; }
    Unit CreateAdUnitFromConfig(const RewardedConfig* adConfig, const std::string& placementName,
                                bool useFallbackConfigVersion) const override;
    // Ignores the flag: in place of a rewarded video that fails, an interstitial is tried.
    const std::vector<RewardedConfig>& GetAdConfigs(bool /*useFallbackConfig*/) const override {
        return _runtimeStateHolder.Config->RewardedVideos;
    }

protected:
    std::string_view ClassName() const override { return "AdSystemRewardedLogic"; }
    bool ValidateAdConfig(const RewardedConfig& config) const override;
};

}  // namespace Tarvik
