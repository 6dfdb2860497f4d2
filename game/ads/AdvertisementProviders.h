// The providers of adverts: the `AdSystem` with the game's own adverts, a network that pays for its adverts,
// and a wrapper that chooses between them.
#pragma once

#include "engine/platform/Json.h"
#include "game/ads/AdSystemShow.h"
#include "game/ads/IAdvertisementProvider.h"
#include "services/adverts/VideoNetwork.h"

namespace Zadodir {

class AdSystemAdvertisementProvider final : public IAdvertisementProvider {
public:
    AdSystemAdvertisementProvider();

    bool TrackInHistory = true;  // counts the adverts in the history of the `AdSystem`

    bool IsInitialized() const override { return true; }
    bool IsRewardedVideoAvailable() const override { return _adSystem->IsRewardedVideoReady(); }
    bool IsInterstitialReady() const override { return _adSystem->IsInterstitialReady(); }

    void Init(const std::shared_ptr<const AdsConfig>&) override { _adSystem->Init(); }
    void Destroy() override;
    void ClearState() override {}
    void LoadInterstitial() override { _adSystem->LoadInterstitial(); }
    bool CanShowAd(AdType adType, const std::string& placementName) const override;
    void ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                const Rewards& rewards) override;
    void SetAdSegment(const std::string&, const std::string&) override {}
    void OnAppPause(bool) override {}

private:
    Engine::Ref<Tarvik::IAdSystem> _adSystem;
    AdSystemShow _show;
};

// A video of the network. It has ended when the network has both closed it and reported whether it was
// watched.
class RewardedVideoState final : public Services::VideoNetwork::Viewer {
public:
    RewardedVideoState(std::string placementName, IAdvertisementProvider::OnFinish onFinish);

    void UpdateImpressionData(const Engine::Json& data) override { _lastImpressionData = data; }
    void OnRewarded() override;
    void OnFail() override;
    void OnClosed() override;
    void Kill() { _onFinish = {}; }  // drops the callback; a watched video still counts

private:
    void TryFinish(const char* call);

    std::string _placementName;
    IAdvertisementProvider::OnFinish _onFinish;
    bool _isWatched = false, _isClosed = false, _isRewarded = false, _isCompleted = false;
    Engine::Json _lastImpressionData = Engine::Json::NewObject();
};

class VungleAdvertisementProvider final : public IAdvertisementProvider {
public:
    bool IsInitialized() const override;
    bool IsRewardedVideoAvailable() const override;
    bool IsInterstitialReady() const override { return false; }

    void Init(const std::shared_ptr<const AdsConfig>& config) override;
    void Destroy() override;
    void ClearState() override;
    void LoadInterstitial() override {}
    bool CanShowAd(AdType adType, const std::string& placementName) const override;
    void ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                const Rewards& rewards) override;
    void SetAdSegment(const std::string&, const std::string&) override {}
    void OnAppPause(bool inPause) override;

private:
    void LoadVideo();

    std::unique_ptr<RewardedVideoState> _state;
};

// Shows adverts of the network. The `AdSystem` shows one of its own instead if the network has none, or if
// the `AdSystem` is next in turn.
class AdSystemAdvertisementProviderWrapper final : public IAdvertisementProvider {
public:
    using Provider = std::unique_ptr<IAdvertisementProvider>;

    explicit AdSystemAdvertisementProviderWrapper(Provider thirdParty);

    const IAdvertisementProvider& AdSystemProvider() const { return _adSystemProvider; }
    const IAdvertisementProvider& ThirdPartyProvider() const { return *_thirdPartyProvider; }

    bool IsInitialized() const override;
    bool IsRewardedVideoAvailable() const override;
    bool IsInterstitialReady() const override;

    void Init(const std::shared_ptr<const AdsConfig>& config) override;
    void Destroy() override;
    void ClearState() override;
    void LoadInterstitial() override;
    bool CanShowAd(AdType adType, const std::string& placementName) const override;
    void ShowAd(AdType adType, const OnFinish& onFinish, const std::string& source,
                const Rewards& rewards) override;
    void SetAdSegment(const std::string& segmentName, const std::string& segmentValue) override;
    void OnAppPause(bool inPause) override;

private:
    bool IsHouseNext(AdType adType) const;

    Provider _thirdPartyProvider;
    AdSystemAdvertisementProvider _adSystemProvider;
    Engine::Ref<Tarvik::IAdSystem> _adSystem;
};

}  // namespace Zadodir
