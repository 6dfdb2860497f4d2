// Reports watched adverts to the analytics services.
#pragma once

#include "framework/adsystem/AdSystemSettings.h"
#include "framework/adsystem/AdUnitState.h"

namespace Tarvik {

class AdSystemWatchHistory;

// Every method is const and the only field is a reference to the settings, so nothing is
// remembered between events. What an event needs to know about earlier watches comes in with the
// history that the caller passes.
class AdSystemAnalytics {
public:
    explicit AdSystemAnalytics(const AdSystemSettings& settings) : _settings(settings) {}

    struct Totals {
        int32_t TotalAdWatchedCount;
        // References, not copies: both histories must outlive the Totals object, and because of
        // them it can be built but not assigned to.
        const AdSystemWatchHistory &Interstitials, &Rewarded;
        std::string PlayerPayingType;
    };
    void SetupUserProperties(const Totals& totals) const;

    void SendInterstitialAdClosedEvent(const IAdUnitState& unitState, const AdSystemWatchHistory& history,
                                       int32_t clickCount, bool loadingError, bool isOfflineWatch) const;
    void SendRewardedClosedEvent(const IAdUnitState& unitState, const AdSystemWatchHistory& history,
                                 int32_t clickCount, const AdEventProperties& customData,
                                 bool loadingError) const;
    // Only declared here. A static member may be declared with a type that is still incomplete, so
    // code that sees just this header can pass Interstitial or RewardedVideo on, but can't look
    // inside them.
    struct Kind;
    static const Kind Interstitial, RewardedVideo;
    void SendThirdPartyWatchEvents(const Kind& kind, const std::string& placementName,
                                   const AdSystemWatchHistory& history,
                                   const AdEventProperties& impressionData) const;

private:
    void SetUserProperty(const std::string& name, const std::string& value) const;
    static AdEventProperties InternalProperties(const Kind& kind, const IAdUnitState& unitState,
                                                const AdSystemWatchHistory& history, int32_t clickCount,
                                                bool loadingError);
    void SafeAddAdditionalParameters(const AdEventProperties& fromContainer,
                                     AdEventProperties& toContainer) const;
    void SendAmplitudeWatchEvent(const std::string& eventName, const AdEventProperties& parameters) const;
    void SendAppsflyerWatchEvent(std::string_view eventNameFormat, int32_t parameter) const;

    // Kept by reference, so the settings must live longer than this object.
    const AdSystemSettings& _settings;
};

}  // namespace Tarvik
