#include "game/ads/AdSystemShow.h"

#include "game/ads/AdType.h"

namespace Zadodir {

bool AdSystemShow::TryStart(AdType type, const std::string& placement, bool trackInHistory,
                            const Tarvik::AdEventPropertiesFactory& eventProperties,
                            const Engine::Callback<bool>& closed) {
    // While an advert is shown, `Forget` would lose its callback.
    if (!_adSystem || type == AdType::Unknown || _adSystem->IsShowing()) return false;
    Forget();
    const bool isRewarded = type == AdType::Rewarded;
    _closed = closed;
    if (isRewarded)
        _adSystem->OnRewardedVideoClosedEvent.Add({this, &AdSystemShow::Finish});
    else
        _adSystem->OnInterstitialAdClosedEvent.Add({this, &AdSystemShow::OnInterstitialClosed});
    const bool isShown = isRewarded
                             ? _adSystem->TryShowRewardedVideo(placement, trackInHistory, eventProperties)
                             : _adSystem->TryShowInterstitial(placement, trackInHistory);
    if (!isShown) Forget();
    return isShown;
}

void AdSystemShow::Forget() {
    _closed = {};
    if (!_adSystem) return;
    _adSystem->OnRewardedVideoClosedEvent.Remove({this, &AdSystemShow::Finish});
    _adSystem->OnInterstitialAdClosedEvent.Remove({this, &AdSystemShow::OnInterstitialClosed});
}

void AdSystemShow::Finish(bool success) {
    const Engine::Callback<bool> closed = _closed;
    Forget();
    closed(success);
}

}  // namespace Zadodir
