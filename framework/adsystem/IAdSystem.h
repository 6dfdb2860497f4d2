// The advert module: shows the house's own adverts, one at a time, between those of other networks.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "framework/adsystem/AdSystemSettings.h"

namespace Tarvik {

struct DebugContainer {
    struct AdUnitResourceState {
        std::string FileName;
        bool IsEmbedded = false;
        std::optional<bool> IsDownloaded;
        std::string RequestState;
    };
    struct AdUnitState {
        std::string Id;
        std::string Type;  // "interstitial" or "rewarded_video"
        std::vector<AdUnitResourceState> Resources;
        // Whether the advert could be made ready for a show; empty: not tried yet.
        std::optional<bool> IsValid;
        bool ShouldBeNext = false;
        int32_t WatchCount = 0;  // today
    };
    struct LimitsInfo {
        std::string Type;
        int32_t CurrentDayWatched = 0;
        int32_t CurrentWeekWatched = 0;
    };

    bool IsFeatureEnabled = false;
    std::string ConfigType;  // "remote" or "local"
    std::string ConfigVersion;
    std::string FallbackConfigVersion;
    std::vector<AdUnitState> AdUnits;
    std::vector<LimitsInfo> Limits;
    std::string PlayerPayingType;
    bool IsPlayerWhale = false;
    std::optional<float> PlayerTotalMoneySpent;
};

class IAdSystem : public Engine::Referable {
public:
    bool TestMode = false;

    // A show ends with one of these events, unless Destroy ends it. The value of OnRewardedVideoClosedEvent
    // tells whether the reward is earned.
    Engine::Listeners<> OnInterstitialAdClosedEvent;
    Engine::Listeners<bool> OnRewardedVideoClosedEvent;

    virtual int32_t TotalAdWatchedCount() const = 0;
    virtual int32_t TotalAdInterstitialWatchedCount() const = 0;
    virtual int32_t TotalAdRewardedWatchedCount() const = 0;

    virtual void LoadGlobalState(const std::string& json) = 0;
    // Init can be called more than once: the module runs until Destroy was called as often. After that, Init
    // starts it again.
    virtual void Init() = 0;
    virtual void Destroy() = 0;

    virtual void LoadInterstitial() = 0;
    virtual bool IsInterstitialReady() = 0;
    virtual bool IsRewardedVideoReady() = 0;
    virtual bool IsShowing() const { return false; }
    // Whether the next advert should be the module's and not another network's.
    virtual bool ShouldShowNextInterstitial() = 0;
    virtual bool ShouldShowNextRewardedVideo() = 0;
    // False when no show begins.
    virtual bool TryShowInterstitial(const std::string& placementName, bool trackInHistory) = 0;
    // `eventProperties` is called when the video closes; its properties join the analytics event.
    virtual bool TryShowRewardedVideo(const std::string& placementName, bool trackInHistory,
                                      AdEventPropertiesFactory eventProperties) = 0;
    // Show the advert with this id whatever the rules say, and leave it out of the history.
    virtual void ForceShowInterstitial(const std::string& id) = 0;
    virtual void ForceShowRewardedVideo(const std::string& id) = 0;

    // To be called when another network has shown an advert.
    virtual void TrackThirdPartyInterstitialWatched(const std::string& placementName) = 0;
    virtual void TrackThirdPartyRewardedWatched(const std::string& placementName) = 0;
    virtual void SendThirdPartyInterstitialWatchEvents(const std::string& placementName,
                                                       const AdEventProperties& impressionData) = 0;
    virtual void SendThirdPartyRewardedWatchEvents(const std::string& placementName,
                                                   const AdEventProperties& impressionData) = 0;
    // Takes over the counts of adverts that the player watched before this module was first switched on.
    virtual void MigrateUserProperties(int32_t adInterstitialWatched, int32_t adRewardedWatched,
                                       int32_t totalWatched) = 0;

    virtual DebugContainer CollectDebugInfo() = 0;

    virtual void Log(LogType type, std::string_view message) const = 0;
    template <class... Args>
    void LogFormat(LogType type, std::string_view format, const Args&... args) const {
        const Engine::TextArgument list[] = {Engine::TextArgument(args)...};
        LogFormatText(type, format, list);
    }

protected:
    virtual void LogFormatText(LogType type, std::string_view format,
                               std::span<const Engine::TextArgument> args) const = 0;
};

}  // namespace Tarvik
