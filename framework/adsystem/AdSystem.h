// The advert module itself: decides whether an advert can be shown, shows it, and tells the game when it has
// closed.
#pragma once

#include "framework/adsystem/AdSystemAnalytics.h"
#include "framework/adsystem/AdSystemCommonLogic.h"
#include "framework/adsystem/AdSystemWindowManager.h"

namespace Tarvik {

// Ties the advert parts together behind one interface for the game and for the advert windows. The
// settings are built first and handed to the helpers. The global state, runtime state and resource
// managers are then given to both the interstitial and the rewarded logic, so the two kinds of
// advert are built on the same objects. Showing, closing and reporting are separate calls, and
// whether an advert is open is answered from a single window reference. Init and Destroy are meant
// to be called in pairs.
class AdSystem final : public IInternalAdSystem {
public:
    explicit AdSystem(AdSystemSettings settings);
    ~AdSystem() override;

    int32_t TotalAdWatchedCount() const override;
    int32_t TotalAdInterstitialWatchedCount() const override;
    int32_t TotalAdRewardedWatchedCount() const override;
    void LoadGlobalState(const std::string& json) override { _globalStateManager.LoadGlobalState(json); }
    void Init() override;
    void Destroy() override;
    void LoadInterstitial() override;
    bool IsInterstitialReady() override;
    bool IsRewardedVideoReady() override;
    // Answered from the window reference itself, so there is no separate flag that has to be kept
    // in step with it.
    bool IsShowing() const override { return _showing.IsAlive(); }
    bool ShouldShowNextInterstitial() override;
    bool ShouldShowNextRewardedVideo() override;
    bool TryShowInterstitial(const std::string& placementName, bool trackInHistory) override;
    // The event properties arrive as a factory rather than as finished values, so they can be
    // built later than this call. Interstitials have no such parameter.
    bool TryShowRewardedVideo(const std::string& placementName, bool trackInHistory,
                              AdEventPropertiesFactory eventProperties) override;
    void ForceShowInterstitial(const std::string& id) override;
    void ForceShowRewardedVideo(const std::string& id) override;
    void TrackThirdPartyInterstitialWatched(const std::string& placementName) override;
    void TrackThirdPartyRewardedWatched(const std::string& placementName) override;
    void SendThirdPartyInterstitialWatchEvents(const std::string& placementName,
                                               const AdEventProperties& impressionData) override;
    void SendThirdPartyRewardedWatchEvents(const std::string& placementName,
                                           const AdEventProperties& impressionData) override;
    void MigrateUserProperties(int32_t adInterstitialWatched, int32_t adRewardedWatched,
                               int32_t totalWatched) override;
    DebugContainer CollectDebugInfo() override;
    void Log(LogType type, std::string_view message) const override { _settings.Log(type, message); }

    float GetCloseInterstitialButtonShowDelay(bool isFallbackConfigUsed) const override;
    float GetCloseRewardedVideoFallbackDelay(bool isFallbackConfigUsed) const override;
    void ConsumeAdUnit(const IAdUnitState& adUnit) override;
    void ChangeBackgroundSoundMute(bool isMuted) override;
    // The callback is optional. Without one the sound counts as on, because the null test ends the
    // expression with false before anything is called.
    bool IsSoundOff() const override {
        return _settings.IsSoundOffCallback && _settings.IsSoundOffCallback();
    }
    // Reporting and closing are separate calls for both kinds of advert, so a caller that ends a
    // show has to pass loadingError to each of them.
    void SendInterstitialAdClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                                 bool loadingError, bool isOfflineWatch) override;
    // An interstitial can also stand in for a rewarded video, which is why closing one can carry a
    // reward.
    void CloseInterstitialWindow(const InterstitialShow& show, bool loadingError,
                                 bool withVideoFallbackReward) override;
    void SendRewardedClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                           const AdEventProperties& customData, bool loadingError) override;
    // Takes the placement and the history flag one by one, whereas the interstitial version gets
    // them inside its show object.
    void CloseRewardedWindow(const std::string& placementName, bool trackInHistory, bool withReward,
                             bool loadingError) override;

protected:
    // Hands the format and its arguments on separately, so the text is put together by the
    // callback and not here. The arguments are a span, which does not own them: a callback that
    // wants them after it returns must copy them.
    void LogFormatText(LogType type, std::string_view format,
                       std::span<const Engine::TextArgument> args) const override {
        _settings.LogFormatCallback(type, format, args);
    }

private:
    // ---- Every frame ------------------------------------------------------------------------------------
    void Update();
    bool PerformInternetReachableCheck();
    void TryValidateEmbeddedResources();
    void TryLoadRemoteConfig();
    void ApplyConfig(std::shared_ptr<const AdConfig> config);
    void Release();

    // ---- Shows ------------------------------------------------------------------------------------------
    bool IsWithinLimits(AdSystemWatchHistory& history) const;
    // Takes the history as const, unlike IsWithinLimits, which asks for one it may change. A
    // caller holding only a const history can therefore use this check but not that one.
    bool ShouldShowNext(const AdSystemWatchHistory& history, std::string_view what) const;
    bool ShowInterstitial(InterstitialShow show);
    void ShowFallback(const std::string& placementName, bool trackInHistory, bool asRewardedVideoFallback);
    // The result is shared and const: whoever receives it can keep the unit alive but cannot
    // change its state through this pointer.
    template <class T>
    std::shared_ptr<const IAdUnitState> CreateAdUnitWithId(const AdSystemCommonLogic<T>& logic,
                                                           const std::string& id) const;
    bool IsShowing(std::string_view caller) const;
    // Starts a show with `init`. If that returns false, so does Begin, and the window is released.
    bool Begin(const Engine::Ref<IAdWindow>& window, const std::function<bool()>& init);
    // Takes and returns the same type, so the result can be passed on wherever the game's own
    // factory would go.
    AdEventPropertiesFactory SafeEventPropertiesCallback(AdEventPropertiesFactory eventProperties);
    void ReleaseWindow(const Engine::Ref<IAdWindow>& closed);
    void FireClosedEvent(bool isRewarded, bool withReward);
    // Runs `tell`, which calls functions of the game, and logs what they throw.
    void TryTell(const std::function<void()>& tell) const;

    // ---- The player -------------------------------------------------------------------------------------
    bool IsPlayerWhale() const;
    std::string PlayerPayingType() const;
    void SetupUserProperties() const;

    template <class T>
    void CollectAdUnits(const AdSystemCommonLogic<T>& logic, std::string_view type,
                        DebugContainer& container) const;
    DebugContainer::AdUnitResourceState CollectResource(const std::string& fileName, FileKind fileKind) const;

    // Must stay the first member. Members are initialised in the order they are declared, and the
    // initialisers below read these settings.
    const AdSystemSettings _settings;
    AdSystemRuntimeStateHolder _runtimeStateHolder;
    AdSystemGlobalStateManager _globalStateManager{_settings};
    AdSystemDeviceStateManager _deviceStateManager{_settings};
    // Has to come after the device state manager and the runtime state holder, since it is built
    // from both. Destruction runs in reverse, so this goes before they do.
    AdSystemResourceManager _resourceManager{_settings, _deviceStateManager, _runtimeStateHolder};
    // Both logics receive the same three helpers, so they must stay below them. Moving one above
    // the resource manager would hand it an object that is not constructed yet.
    AdSystemInterstitialLogic _interstitialLogic{_settings, _globalStateManager, _resourceManager,
                                                 _runtimeStateHolder};
    AdSystemRewardedLogic _rewardedLogic{_settings, _globalStateManager, _resourceManager,
                                         _runtimeStateHolder};
    AdSystemWindowManager _windowManager{_settings};
    AdSystemAnalytics _analytics{_settings};
    int _users = 0;  // calls of Init that have had no Destroy yet
    Engine::Ref<IAdWindow> _showing;
};

}  // namespace Tarvik
