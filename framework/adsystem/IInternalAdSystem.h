// The advert module's interface for its own window.
#pragma once

#include "framework/adsystem/AdUnitState.h"
#include "framework/adsystem/IAdSystem.h"

namespace Tarvik {

// The circumstances of one interstitial; the window hands them back when it closes.
struct InterstitialShow {
    std::string PlacementName;
    bool TrackInHistory = false;
    bool IsFallbackConfigUsed = false;
    bool AsRewardedVideoFallback = false;  // the interstitial replaces a rewarded video that has failed
    bool IsOfflineWatch = false;
};

class IInternalAdSystem : public IAdSystem {
public:
    // Both return the seconds before the close button appears.
    virtual float GetCloseInterstitialButtonShowDelay(bool isFallbackConfigUsed) const = 0;
    virtual float GetCloseRewardedVideoFallbackDelay(bool isFallbackConfigUsed) const = 0;
    virtual void ConsumeAdUnit(const IAdUnitState& adUnit) = 0;  // opens the advert's link
    virtual void ChangeBackgroundSoundMute(bool isMuted) = 0;
    virtual bool IsSoundOff() const = 0;

    // A closing window calls Send… first and then Close…, in which a listener may already begin the next
    // show.
    virtual void SendInterstitialAdClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                                         bool loadingError, bool isOfflineWatch) = 0;
    virtual void CloseInterstitialWindow(const InterstitialShow& show, bool loadingError,
                                         bool withVideoFallbackReward) = 0;
    virtual void SendRewardedClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                                   const AdEventProperties& customData,
                                                   bool loadingError) = 0;
    virtual void CloseRewardedWindow(const std::string& placementName, bool trackInHistory, bool withReward,
                                     bool loadingError) = 0;
};

}  // namespace Tarvik
