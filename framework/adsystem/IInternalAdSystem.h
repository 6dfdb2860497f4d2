// The advert module's interface for its own window.
#pragma once

#include "framework/adsystem/AdUnitState.h"
#include "framework/adsystem/IAdSystem.h"

namespace Tarvik {

// The circumstances of one interstitial. The window passes them on to CloseInterstitialWindow.
struct InterstitialShow {
    std::string PlacementName;
    bool TrackInHistory = false;
    bool IsFallbackConfigUsed = false;
    bool AsRewardedVideoFallback = false;  // the interstitial replaces a rewarded video that has failed
    bool IsOfflineWatch = false;
};

class IInternalAdSystem : public IAdSystem {
public:
    // Delays of the close button, in seconds.
    virtual float GetCloseInterstitialButtonShowDelay(bool isFallbackConfigUsed) const = 0;
    virtual float GetCloseRewardedVideoFallbackDelay(bool isFallbackConfigUsed) const = 0;
    virtual void ConsumeAdUnit(const IAdUnitState& adUnit) = 0;  // opens the advert's link
    virtual void ChangeBackgroundSoundMute(bool isMuted) = 0;
    virtual bool IsSoundOff() const = 0;

    // The window first calls Send…, then Close…, inside which the next show may already begin.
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
