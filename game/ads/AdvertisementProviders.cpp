/*
 * Shows adverts from two sources, the game's own ad system and a video network, and combines them
 * in a wrapper that picks one for each request. A successful show first fires AdvertisementWatched
 * and then calls onFinish with the placement and true. The network reports its result and the
 * closing of the video as separate events, which RewardedVideoState gathers into one outcome. The
 * wrapper also tells the ad system about the adverts it passes to the other provider, since the ad
 * system is asked whose turn is next.
 */
#include "game/ads/AdvertisementProviders.h"

#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/ads/AdType.h"
#include "game/ads/AdvertisementController.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardItem.h"
#include "services/StandIn.h"
#include "services/adverts/SilentVideoNetwork.h"

namespace Zadodir {

using Tarvik::Log;

static void TellWatched(const std::string& source, AdType type, const Engine::Json& impressionData,
                        bool isInternal) {
    Tarvik::EventManager::Fire(AdvertisementWatched{source, type, impressionData, isInternal});
}

// ---- AdSystemAdvertisementProvider -------------------------------------------------------------------

AdSystemAdvertisementProvider::AdSystemAdvertisementProvider()
    : _adSystem(&AdvertisementController::AdSystem()), _show(*_adSystem) {
    // Both conditions must hold, so a build outside the editor never runs the ad system in test
    // mode.
    _adSystem->TestMode = Configs::IsEditor() && Configs::IsInt();
}

// The show was built on the ad system, so it is told to forget before that system is destroyed.
void AdSystemAdvertisementProvider::Destroy() {
    _show.Forget();
    _adSystem->Destroy();
}

// Each type is checked against its own kind of advert, so Unknown is always refused.
bool AdSystemAdvertisementProvider::CanShowAd(AdType adType, const std::string&) const {
    return (adType == AdType::Rewarded && IsRewardedVideoAvailable()) ||
           (adType == AdType::Interstitial && IsInterstitialReady());
}

// An Unknown type is dropped without calling onFinish. Otherwise a show that can't start reports
// false, and one that starts reports through the closed callback.
void AdSystemAdvertisementProvider::ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                                           const Rewards& rewards) {
    if (adType == AdType::Unknown) return;
    // The list is captured by value, which keeps the rewards alive for as long as the callback
    // exists.
    const auto properties = [rewards] {
        std::vector<RewardItemInfo> infos;
        for (const std::shared_ptr<RewardItem>& reward : rewards) infos.push_back(reward->ItemInfo());
        AnalyticsHelper::Properties named;
        AnalyticsHelper::LogRewardToProps(named, infos);
        return named;
    };
    // The captures are copies, because the advert may close after ShowAd has returned and its
    // reference parameters are gone.
    const auto closed = [adType, onFinish, source](bool success) {
        if (success) TellWatched(source, adType, Engine::Json::NewObject(), true);
        onFinish(source, success);
    };
    if (CanShowAd(adType, source)) {
        // The return keeps a started show from also reaching the failure call at the end.
        if (_show.TryStart(adType, source, TrackInHistory, properties, closed)) return;
        Log::TraceErrorFormat(
            GameLogTag::Ads,
            "AdSystemAdvertisementProvider.ShowAd: failed to show {0} for placement '{1}' without fallbacks",
            adType == AdType::Rewarded ? "rewarded video" : "interstitial", source);
    }
    onFinish(source, false);
}

// ---- VungleAdvertisementProvider ---------------------------------------------------------------------

RewardedVideoState::RewardedVideoState(std::string placementName, IAdvertisementProvider::OnFinish onFinish)
    : _placementName(std::move(placementName)), _onFinish(std::move(onFinish)) {}

void RewardedVideoState::OnRewarded() {
    // _isWatched only means that a result has arrived, which is why OnFail sets it too.
    // _isRewarded alone decides between success and failure.
    _isWatched = _isRewarded = true;
    TryFinish("OnRewarded");
}
void RewardedVideoState::OnFail() {
    _isWatched = true;
    TryFinish("OnFail");
}
void RewardedVideoState::OnClosed() {
    _isClosed = true;
    TryFinish("OnClosed");
}

void RewardedVideoState::TryFinish(const char* call) {
    Log::TraceFormat(GameLogTag::Ads, "[{0}] Call {1}", _placementName, call);
    // Both the result and the closing are needed, in either order. After OnRewarded alone
    // _isClosed is still false, so nothing happens; OnClosed then completes the show, and a
    // further event stops at _isCompleted. The exchange must stay last: it sets the flag, and
    // placed earlier it would mark the show as completed at the first event.
    if (!_isClosed || !_isWatched || std::exchange(_isCompleted, true)) return;
    // The values are copied, because a listener may show the next advert, which destroys this object.
    const auto [placement, onFinish, isRewarded] = std::tuple(_placementName, _onFinish, _isRewarded);
    if (isRewarded) TellWatched(placement, AdType::Rewarded, _lastImpressionData, false);
    onFinish(placement, isRewarded);
}

static Services::VideoNetwork& Network() {
    return Services::Provided<Services::VideoNetwork, Services::SilentVideoNetwork>();
}

bool VungleAdvertisementProvider::IsInitialized() const {
    return Network().IsInitialized();
}
bool VungleAdvertisementProvider::IsRewardedVideoAvailable() const {
    return Network().IsReady(Configs::Current().VunglePlacementId);
}

void VungleAdvertisementProvider::Init(const std::shared_ptr<const AdsConfig>&) {
    // LoadVideo is bound to this object by pointer, so the provider must stay alive while the
    // network may call it.
    Network().Init(Configs::Current().VungleAppId, {this, &VungleAdvertisementProvider::LoadVideo});
}
void VungleAdvertisementProvider::LoadVideo() {
    Network().Load(Configs::Current().VunglePlacementId);
}
void VungleAdvertisementProvider::Destroy() {
    Network().Destroy();
}
void VungleAdvertisementProvider::ClearState() {
    // There is no state before the first show. The object itself is kept, because Play was given a
    // plain pointer to it.
    if (_state) _state->Kill();
}
void VungleAdvertisementProvider::OnAppPause(bool inPause) {
    Network().OnAppPause(inPause);
}

// This provider offers rewarded videos only, so an interstitial is refused even when a video is
// ready.
bool VungleAdvertisementProvider::CanShowAd(AdType adType, const std::string&) const {
    return GameState::Instance().Get<NetworkController>().IsAvailable() && adType == AdType::Rewarded &&
           IsInitialized() && IsRewardedVideoAvailable();
}

void VungleAdvertisementProvider::ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                                         const Rewards&) {
    if (!CanShowAd(adType, source)) return;
    // The state must exist before Play, which receives a pointer to it while _state keeps the
    // ownership. Assigning it destroys the state of the previous show.
    _state = std::make_unique<RewardedVideoState>(source, onFinish);
    Network().Play(Configs::Current().VunglePlacementId, _state.get());
}

// ---- AdSystemAdvertisementProviderWrapper ------------------------------------------------------------

AdSystemAdvertisementProviderWrapper::AdSystemAdvertisementProviderWrapper(Provider thirdParty)
    : _thirdPartyProvider(std::move(thirdParty)), _adSystem(&AdvertisementController::AdSystem()) {
    // The wrapped provider can itself be one for the ad system, standing in for a network. Its own
    // history tracking is switched off, as ShowAd below reports its adverts as third-party ones.
    // For other providers the cast gives null and nothing changes.
    if (auto* house = dynamic_cast<AdSystemAdvertisementProvider*>(_thirdPartyProvider.get()))
        house->TrackInHistory = false;
}

// This and the next two answers hold if either provider says yes, and they don't look at the
// feature switch. CanShowAd does.
bool AdSystemAdvertisementProviderWrapper::IsInitialized() const {
    return _thirdPartyProvider->IsInitialized() || _adSystemProvider.IsInitialized();
}
bool AdSystemAdvertisementProviderWrapper::IsRewardedVideoAvailable() const {
    return _thirdPartyProvider->IsRewardedVideoAvailable() || _adSystemProvider.IsRewardedVideoAvailable();
}
bool AdSystemAdvertisementProviderWrapper::IsInterstitialReady() const {
    return _thirdPartyProvider->IsInterstitialReady() || _adSystemProvider.IsInterstitialReady();
}

// The ad system's provider is set up even while its feature is off. The switch is read anew at
// each use, so it can be turned on later without another Init.
void AdSystemAdvertisementProviderWrapper::Init(const std::shared_ptr<const AdsConfig>& config) {
    _thirdPartyProvider->Init(config);
    _adSystemProvider.Init(config);
}
void AdSystemAdvertisementProviderWrapper::Destroy() {
    _thirdPartyProvider->Destroy();
    _adSystemProvider.Destroy();
}
void AdSystemAdvertisementProviderWrapper::ClearState() {
    _thirdPartyProvider->ClearState();
    _adSystemProvider.ClearState();
}
void AdSystemAdvertisementProviderWrapper::SetAdSegment(const std::string& segmentName,
                                                        const std::string& segmentValue) {
    _thirdPartyProvider->SetAdSegment(segmentName, segmentValue);
    _adSystemProvider.SetAdSegment(segmentName, segmentValue);
}
void AdSystemAdvertisementProviderWrapper::OnAppPause(bool inPause) {
    _thirdPartyProvider->OnAppPause(inPause);
    _adSystemProvider.OnAppPause(inPause);
}

static bool IsHouseOpen() {
    return GameState::Instance().Get<DefsController>().FeaturesInfo().AdSystem;
}

void AdSystemAdvertisementProviderWrapper::LoadInterstitial() {
    _thirdPartyProvider->LoadInterstitial();
    if (IsHouseOpen()) _adSystemProvider.LoadInterstitial();
}

bool AdSystemAdvertisementProviderWrapper::CanShowAd(AdType adType, const std::string& placementName) const {
    return _thirdPartyProvider->CanShowAd(adType, placementName) ||
           (IsHouseOpen() && _adSystemProvider.CanShowAd(adType, placementName));
}

// Matters only when both sources can show the advert. Every type other than Interstitial is
// treated as a rewarded video.
bool AdSystemAdvertisementProviderWrapper::IsHouseNext(AdType adType) const {
    return adType == AdType::Interstitial ? _adSystem->ShouldShowNextInterstitial()
                                          : _adSystem->ShouldShowNextRewardedVideo();
}

void AdSystemAdvertisementProviderWrapper::ShowAd(AdType adType, const OnFinish& onFinish,
                                                  const std::string& source, const Rewards& rewards) {
    const bool network = _thirdPartyProvider->CanShowAd(adType, source);
    const bool house = _adSystemProvider.CanShowAd(adType, source);
    // With the feature on and both sources ready, IsHouseNext decides. If only the ad system is
    // ready, it is used without asking for the turn. With the feature off, the request goes to the
    // other provider or fails.
    if (IsHouseOpen() && house && (!network || IsHouseNext(adType)))
        return _adSystemProvider.ShowAd(adType, onFinish, source, rewards);
    if (!network) return onFinish(source, false);  // a network's provider wouldn't call `onFinish`
    // The rewards aren't passed on, so this provider gets an empty list.
    _thirdPartyProvider->ShowAd(adType, onFinish, source, {});
    // This is recorded as soon as ShowAd returns, without waiting for onFinish.
    if (adType == AdType::Rewarded) _adSystem->TrackThirdPartyRewardedWatched(source);
    if (adType == AdType::Interstitial) _adSystem->TrackThirdPartyInterstitialWatched(source);
}

}  // namespace Zadodir
