/*
 * Decides when the house's own adverts may be shown, starts their shows in a window and reports
 * how they ended. Init loads the embedded config, and Update brings in a remote one and its files
 * while the internet is there. A show goes from the readiness check through Begin to the window
 * and ends in CloseInterstitialWindow or CloseRewardedWindow, which fire the closed event or try a
 * fallback first. `_showing` marks the show under way and keeps a second one from starting. Each
 * Init needs its own Destroy, as the users are counted.
 */
#include "framework/adsystem/AdSystem.h"

#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "engine/time/Clock.h"

namespace Tarvik {

using Engine::Device;

static bool IsInternetReachable() {
    return Device::Current().IsOnline();
}

AdSystem::AdSystem(AdSystemSettings settings) : _settings(std::move(settings)) {}

AdSystem::~AdSystem() {
    Release();
}

// ---- From beginning to end ----------------------------------------------------------------------------

void AdSystem::Init() {
    // Several users may share the system: the first Init does the work, and later ones only raise
    // the count that Destroy brings down.
    if (_users++ > 0) return;
    _deviceStateManager.LoadDeviceState();
    _runtimeStateHolder.State = {};
    _runtimeStateHolder.Helper = AdSystemHelper::Initialize({this, &AdSystem::Update});
    if (_settings.PreloadWindows) {
        _settings.Log(LogType::Log, "Tarvik.AdSystem.TryPreloadWindows");
        _windowManager.LoadAdWindow(*this);
    }
    // The embedded config becomes both the active config and the fallback. A remote config later
    // replaces only the active one, so a show with IsFallbackConfigUsed can still go back to the
    // embedded adverts.
    _resourceManager.LoadEmbeddedConfig([this](const std::shared_ptr<const AdConfig>& config) {
        ApplyConfig(config);
        _runtimeStateHolder.FallbackConfig = config;
    });
    if (Device::Current().IsEditor && _settings.ValidateEmbeddedResourcesInEditor)
        TryValidateEmbeddedResources();
    _runtimeStateHolder.State.ShouldLoadRemoteConfig = _settings.DownloadRemoteConfigImmediately;
}

// Needs the config that Init's callback has set. With the ids a, b, a, the third insert fails and
// the state of a becomes false; as states are kept by id, this holds for both adverts with that
// id.
void AdSystem::TryValidateEmbeddedResources() {
    std::set<std::string> known;
    for (const InterstitialConfig& ad : _runtimeStateHolder.Config->Interstitials) {
        _interstitialLogic.CreateAdUnitFromConfig(&ad, {}, false);
        if (known.insert(ad.Id).second) continue;
        _runtimeStateHolder.State.InterstitialState[ad.Id] = false;
        _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystem.TryValidateEmbeddedResources: duplicated interstitial id '{0}' found", ad.Id);
    }
}

// The validity states belong to the adverts of the old config, so they go with it. Otherwise an
// advert in the new config would inherit the state of an old one with the same id.
void AdSystem::ApplyConfig(std::shared_ptr<const AdConfig> config) {
    _runtimeStateHolder.Config = std::move(config);
    _runtimeStateHolder.State.InterstitialState.clear();
}

void AdSystem::Destroy() {
    // The test for 0 keeps a surplus Destroy from taking the count below zero. With two users, the
    // first call leaves 1 and returns; the second reaches 0 and releases.
    if (_users == 0 || --_users > 0) return;
    Release();
}

void AdSystem::Release() {
    // The destructor comes here too, so the helper may be lacking because Init was never called.
    if (_runtimeStateHolder.Helper) _runtimeStateHolder.Helper->Owner().Destroy();
    _windowManager.DestroyAllWindows();
    _resourceManager.TryAbortRemoteConfigRequest();
    _resourceManager.TryAbortRemoteResourceDownload();
}

// ---- Every frame --------------------------------------------------------------------------------------

void AdSystem::Update() {
    const bool isFeatureEnabled = _settings.IsFeatureEnabled();
    const bool isInternetReachable = PerformInternetReachableCheck();
    const float dt = Engine::Clock::Current().UnscaledDelta();
    _resourceManager.UpdateRemoteConfigDownloadTimer(dt);
    _resourceManager.UpdateRemoteResourceDownloadTimers(dt);
    // The connection check and the timers come before this line, so they go on while the feature
    // is off, the internet is gone or TestMode is set. Only the start of downloads is held back.
    if (!isFeatureEnabled || !isInternetReachable || TestMode) return;
    TryLoadRemoteConfig();
    _resourceManager.TryLoadRemoteResources();
}

// Acts only when the connection changes. WaitInternetBecameReachable is true while the internet is
// gone, so it equals `isReachable` just once per change. When the internet goes, false meets false
// and the flag becomes true; the next checks find true against false and return at once. When it
// comes back, true meets true, the flag becomes false again and the retry timers are set.
bool AdSystem::PerformInternetReachableCheck() {
    AdSystemRuntimeState& state = _runtimeStateHolder.State;
    const bool isReachable = IsInternetReachable();
    // The internet has neither gone nor come back since the last check.
    if (state.WaitInternetBecameReachable != isReachable) return isReachable;
    state.WaitInternetBecameReachable = !isReachable;
    if (!isReachable) {
        _settings.Log(
            LogType::Warning,
            "Tarvik.AdSystem.PerformInternetReachableCheck: internet not reachable, skip download & "
            "wait for internet to became reachable");
        return false;
    }
    const float delay = _settings.ConnectionRetryInterval.Sec();
    _settings.LogFormat(LogType::Warning,
                        "Tarvik.AdSystem.PerformInternetReachableCheck: internet became reachable, resume "
                        "download after {0} seconds",
                        delay);
    // The retry waits for the delay instead of starting in this same Update, which is why the
    // request flag is cleared as well. A remote config that is already loaded isn't asked for
    // again.
    if (!state.IsRemoteConfigLoaded) {
        state.ShouldLoadRemoteConfig = false;
        state.DownloadRemoteConfigTimer = delay;
    }
    // Files that are ready keep their state; the others share the same delay.
    for (const auto& [name, resourceState] : state.RemoteResources)
        if (!resourceState->Ready) resourceState->DownloadTimer = delay;
    return true;
}

void AdSystem::TryLoadRemoteConfig() {
    _resourceManager.TryLoadRemoteConfig(
        [this](std::shared_ptr<const AdConfig> config) { ApplyConfig(std::move(config)); });
}

void AdSystem::LoadInterstitial() {
    if (_settings.IsFeatureEnabled() || IsInternetReachable()) TryLoadRemoteConfig();
}

// ---- Readiness ----------------------------------------------------------------------------------------

bool AdSystem::IsInterstitialReady() {
    // TestMode skips the search for a matching advert but not the limits.
    return IsWithinLimits(_interstitialLogic) && (TestMode || _interstitialLogic.TryGetMatchingAds(false));
}

bool AdSystem::IsRewardedVideoReady() {
    // Unlike an interstitial, a rewarded video needs the internet to be ready. TestMode lifts that
    // condition as well as the need for a matching advert.
    return IsWithinLimits(_rewardedLogic) &&
           (TestMode || (IsInternetReachable() && _rewardedLogic.TryGetMatchingAds(false)));
}

// The history is flushed before the limit is read, so the answer rests on the flushed counts; this
// is why `history` isn't const. For a whale a limit that has been reached doesn't matter.
bool AdSystem::IsWithinLimits(AdSystemWatchHistory& history) const {
    if (!_settings.IsFeatureEnabled()) return false;
    history.TryFlushAdHistory();
    return IsPlayerWhale() || !history.IsInternalAdWatchLimitReached();
}

bool AdSystem::ShouldShowNextInterstitial() {
    return ShouldShowNext(_interstitialLogic, "ShouldShowNextInterstitial: next interstitial");
}

bool AdSystem::ShouldShowNextRewardedVideo() {
    return ShouldShowNext(_rewardedLogic, "ShouldShowNextRewardedVideo: next rewarded video");
}

// Tells whether the house's advert is due rather than another network's. Without internet the
// answer is yes whatever the history says, and so it is for a whale. It doesn't tell whether an
// advert can be shown: limits and matching adverts are checked by IsInterstitialReady and
// IsRewardedVideoReady.
bool AdSystem::ShouldShowNext(const AdSystemWatchHistory& history, std::string_view what) const {
    if (!_settings.IsFeatureEnabled()) return false;
    if (!IsInternetReachable()) {
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystem.{0} should use ad system because no internet available", what);
        return true;
    }
    return IsPlayerWhale() || history.ShouldShowAdBasedOnHistory();
}

// ---- Shows --------------------------------------------------------------------------------------------

bool AdSystem::TryShowInterstitial(const std::string& placementName, bool trackInHistory) {
    return ShowInterstitial({.PlacementName = placementName, .TrackInHistory = trackInHistory});
}

// Serves both the first try and the fallback. `show` is taken by value because IsOfflineWatch is
// filled in here. False means that no show has begun, and ShowFallback relies on this to fire the
// closed event itself.
bool AdSystem::ShowInterstitial(InterstitialShow show) {
    if (!_settings.IsFeatureEnabled() || IsShowing("ShowInterstitial")) return false;
    if (!IsInterstitialReady()) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystem.ShowInterstitial: interstitial for placement '{0}' is not ready",
                            show.PlacementName);
        return false;
    }
    _settings.LogFormat(LogType::Log, "Tarvik.AdSystem.ShowInterstitial: placement: '{0}'",
                        show.PlacementName);
    const Engine::Ref<IAdWindow> window = _windowManager.LoadAdWindow(*this);
    if (!window) return false;
    const AdSystemInterstitialLogic::Unit unit =
        TestMode ? std::make_shared<TestModeAdUnitState>(show.PlacementName)
                 : _interstitialLogic.CreateAdUnitForPlacement(show.PlacementName, show.IsFallbackConfigUsed);
    if (!unit) return false;
    // Asked once, before the window begins, so that the window and the history get the same answer
    // even if the connection changes in between.
    show.IsOfflineWatch = !IsInternetReachable();
    if (!Begin(window, [&] { return window->InitInterstitialLogic(*this, unit, show); })) return false;
    // Counted only after the window has accepted the advert, so a failed start uses up none of the
    // limits.
    if (show.TrackInHistory)
        _interstitialLogic.TrackAdWatched(unit->Id, unit->Placement, false, show.IsOfflineWatch);
    return true;
}

bool AdSystem::TryShowRewardedVideo(const std::string& placementName, bool trackInHistory,
                                    AdEventPropertiesFactory eventProperties) {
    if (!_settings.IsFeatureEnabled() || IsShowing("TryShowRewardedVideo")) return false;
    if (!IsRewardedVideoReady()) {
        _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystem.TryShowRewardedVideo: rewarded video for placement '{0}' is not ready",
            placementName);
        return false;
    }
    _settings.LogFormat(LogType::Log, "Tarvik.AdSystem.TryShowRewardedVideo: placement: '{0}'",
                        placementName);
    const Engine::Ref<IAdWindow> window = _windowManager.LoadAdWindow(*this);
    if (!window) return false;
    // The false asks for the active config. A rewarded video isn't taken from the fallback config;
    // if it fails to load, CloseRewardedWindow shows an interstitial from there instead.
    const AdSystemRewardedLogic::Unit unit =
        TestMode ? std::make_shared<TestModeAdUnitState>(placementName)
                 : _rewardedLogic.CreateAdUnitForPlacement(placementName, false);
    if (!unit) return false;
    const auto customData = SafeEventPropertiesCallback(std::move(eventProperties));
    const auto init = [&] {
        return window->InitRewardedLogic(*this, unit, customData, placementName, trackInHistory);
    };
    if (!Begin(window, init)) return false;
    // The last argument says that this was no offline watch: outside TestMode, a rewarded video is
    // ready only with internet.
    if (trackInHistory) _rewardedLogic.TrackAdWatched(unit->Id, unit->Placement, false, false);
    return true;
}

// Shows one advert by its id, past the feature switch, the limits and the readiness check, and
// makes no entry in the watch history. An unknown id shows nothing. The rule of one show at a time
// still holds.
void AdSystem::ForceShowInterstitial(const std::string& id) {
    if (IsShowing("ForceShowInterstitial")) return;
    const Engine::Ref<IAdWindow> window = _windowManager.LoadAdWindow(*this);
    const auto unit = CreateAdUnitWithId(_interstitialLogic, id);
    if (window && unit) Begin(window, [&] { return window->InitInterstitialLogic(*this, unit, {}); });
}

void AdSystem::ForceShowRewardedVideo(const std::string& id) {
    if (IsShowing("ForceShowRewardedVideo")) return;
    const Engine::Ref<IAdWindow> window = _windowManager.LoadAdWindow(*this);
    const auto unit = CreateAdUnitWithId(_rewardedLogic, id);
    const auto noData = [] { return AdEventProperties(); };
    if (window && unit)
        Begin(window, [&] { return window->InitRewardedLogic(*this, unit, noData, {}, false); });
}

// Searches the active config; if an id occurs twice, the first advert in the list is taken. Null
// means that there is none with this id.
template <class T>
std::shared_ptr<const IAdUnitState> AdSystem::CreateAdUnitWithId(const AdSystemCommonLogic<T>& logic,
                                                                 const std::string& id) const {
    for (const T& ad : logic.GetAdConfigs(false))
        if (ad.Id == id) return logic.CreateAdUnitFromConfig(&ad, {}, false);
    return nullptr;
}

// The guard in front of each Begin. It has to come before LoadAdWindow too, since a refused show
// must not reach for the window that the current one uses.
bool AdSystem::IsShowing(std::string_view caller) const {
    if (_showing)
        _settings.LogFormat(LogType::Error, "Tarvik.AdSystem.{0}: another advert is being shown", caller);
    return _showing.IsAlive();
}

// `_showing` is set before `init` runs because the close methods return at once when it is empty,
// so a close during `init` would otherwise be lost. If `init` refuses, the mark is taken back and
// the window released, which leaves the way free for the next show.
bool AdSystem::Begin(const Engine::Ref<IAdWindow>& window, const std::function<bool()>& init) {
    _showing = window;
    if (init()) return true;
    _showing = {};
    _windowManager.ReleaseAdWindow();
    return false;
}

// Wraps the game's callback so that the window can call it at any time. The result is empty if the
// AdSystem is gone by then, if there is no callback or if it throws a std::exception, which is
// logged. The Ref is tested before anything else because the log needs a living system.
AdEventPropertiesFactory AdSystem::SafeEventPropertiesCallback(AdEventPropertiesFactory eventProperties) {
    return [self = Engine::Ref<AdSystem>(this), eventProperties = std::move(eventProperties)] {
        if (!self) return AdEventProperties();
        self->Log(LogType::Log, "Tarvik.AdSystem.SafeEventPropertiesCallback");
        try {
            if (eventProperties) return eventProperties();
        } catch (const std::exception& failure) {
            self->LogFormat(LogType::Error,
                            "Tarvik.AdSystem.SafeEventPropertiesCallback: event handler exception: {0}",
                            failure.what());
        }
        return AdEventProperties();
    };
}

// ---- The window closes --------------------------------------------------------------------------------

float AdSystem::GetCloseInterstitialButtonShowDelay(bool isFallbackConfigUsed) const {
    // The flag picks the config that the advert came from, so its own rules decide the delay.
    return _runtimeStateHolder.ConfigOf(isFallbackConfigUsed).InterstitialRules.CloseButtonShowDelay;
}

float AdSystem::GetCloseRewardedVideoFallbackDelay(bool isFallbackConfigUsed) const {
    return _runtimeStateHolder.ConfigOf(isFallbackConfigUsed).RewardedRules.FallbackShowDelay;
}

void AdSystem::ConsumeAdUnit(const IAdUnitState& adUnit) {
    _settings.Log(LogType::Log, "Tarvik.AdSystem.ConsumeAdUnit");
    // An advert without an address is allowed: a click on it opens nothing and is no error.
    if (adUnit.Url.empty()) return;
    if (Engine::IsWebAddress(adUnit.Url)) return Device::Current().OpenLink(adUnit.Url);
    _settings.LogFormat(LogType::Error, "Tarvik.AdSystem.ConsumeAdUnit: '{0}' is no web address", adUnit.Url);
}

void AdSystem::ChangeBackgroundSoundMute(bool isMuted) {
    _settings.LogFormat(LogType::Log, "Tarvik.AdSystem.ChangeBackgroundSoundMute: isMuted = {0}", isMuted);
    if (_settings.BackgroundMuteCallback) TryTell([&] { _settings.BackgroundMuteCallback(isMuted); });
}

// Runs callbacks and analytics so that a std::exception from them ends as a log line instead of
// breaking off the close of a show. Exceptions of other types pass through.
void AdSystem::TryTell(const std::function<void()>& tell) const {
    try {
        tell();
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error, "Tarvik.AdSystem.TryTell: callback exception: {0}",
                            failure.what());
    }
}

void AdSystem::CloseInterstitialWindow(const InterstitialShow& show, bool loadingError,
                                       bool withVideoFallbackReward) {
    if (!_showing) return;  // the show has ended already
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystem.CloseInterstitialWindow: placementName = '{0}', trackInHistory = "
                        "{1}, loadingError = {2}, isFallbackConfigUsed = {3}, asRewardedVideoFallback = {4}, "
                        "withVideoFallbackReward = {5}",
                        show.PlacementName, show.TrackInHistory, loadingError, show.IsFallbackConfigUsed,
                        show.AsRewardedVideoFallback, withVideoFallbackReward);
    // Copied because `show` is a reference: listeners and the release of the window run before its
    // values are last used, and its owner may change or drop it by then.
    const InterstitialShow closed = show;
    // Emptied before the event fires, so that a listener can start the next show without being
    // refused by IsShowing. It also makes a second close of the same show return at the check
    // above.
    const Engine::Ref<IAdWindow> window = std::exchange(_showing, {});
    if (!loadingError || closed.IsFallbackConfigUsed || closed.AsRewardedVideoFallback) {
        FireClosedEvent(closed.AsRewardedVideoFallback, withVideoFallbackReward);
        return ReleaseWindow(window);
    }
    ReleaseWindow(window);
    _settings.Log(LogType::Warning,
                  "Tarvik.AdSystem.CloseInterstitialWindow: try to show interstitial from fallback config");
    ShowFallback(closed.PlacementName, closed.TrackInHistory, false);
}

void AdSystem::CloseRewardedWindow(const std::string& placementName, bool trackInHistory, bool withReward,
                                   bool loadingError) {
    if (!_showing) return;  // the show has ended already
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystem.CloseRewardedWindow: placementName = '{0}', trackInHistory = {1}, "
                        "withReward = {2}, loadingError = {3}",
                        placementName, trackInHistory, withReward, loadingError);
    const std::string placement = placementName;
    const Engine::Ref<IAdWindow> window = std::exchange(_showing, {});
    // After a loading error the event waits. The interstitial from ShowFallback takes over the
    // show, and its close fires the rewarded event because AsRewardedVideoFallback is set; whether
    // there is a reward is decided then.
    if (!loadingError) FireClosedEvent(true, withReward);
    ReleaseWindow(window);
    if (!loadingError) return;
    _settings.Log(LogType::Warning,
                  "Tarvik.AdSystem.CloseRewardedWindow: try to show interstitial from fallback config");
    ShowFallback(placement, trackInHistory, true);
}

// Releases the window, unless a listener of the closed event shows the next advert in it or has destroyed it.
void AdSystem::ReleaseWindow(const Engine::Ref<IAdWindow>& closed) {
    if (closed && !_showing) _windowManager.ReleaseAdWindow();
}

void AdSystem::ShowFallback(const std::string& placementName, bool trackInHistory,
                            bool asRewardedVideoFallback) {
    const bool isShown = ShowInterstitial({.PlacementName = placementName,
                                           .TrackInHistory = trackInHistory,
                                           .IsFallbackConfigUsed = true,
                                           .AsRewardedVideoFallback = asRewardedVideoFallback});
    if (!isShown)
        FireClosedEvent(asRewardedVideoFallback, false);  // the game still waits for the end of the show
}

void AdSystem::FireClosedEvent(bool isRewarded, bool withReward) {
    const std::string name = isRewarded ? "Tarvik.AdSystem.FireRewardedClosedEvent"
                                        : "Tarvik.AdSystem.FireInterstitialAdClosedEvent";
    _settings.Log(LogType::Log, name);
    // Given to Deliver to take a listener's exception, so that the close goes on and the window is
    // still released.
    auto failed = [&](const std::exception& failure) {
        _settings.LogFormat(LogType::Error, "{0}: event handler exception: {1}", name, failure.what());
    };
    if (isRewarded)
        OnRewardedVideoClosedEvent.Deliver(failed, withReward);
    else
        OnInterstitialAdClosedEvent.Deliver(failed);
}

// ---- Counts and analytics -----------------------------------------------------------------------------

int32_t AdSystem::TotalAdWatchedCount() const {
    // Adds the base count from MigrateUserProperties to the house's and third-party counts of both
    // kinds. With a base of 10, interstitials 3 and 4, rewarded videos 2 and 1, the total is 20.
    return _globalStateManager.State.TotalThirdPartyBaseCount + TotalAdInterstitialWatchedCount() +
           TotalAdRewardedWatchedCount();
}

int32_t AdSystem::TotalAdInterstitialWatchedCount() const {
    return _interstitialLogic.InternalWatchCount() + _interstitialLogic.ThirdPartyWatchCount();
}

int32_t AdSystem::TotalAdRewardedWatchedCount() const {
    return _rewardedLogic.InternalWatchCount() + _rewardedLogic.ThirdPartyWatchCount();
}

void AdSystem::TrackThirdPartyInterstitialWatched(const std::string& placementName) {
    // The id is empty because another network's advert has no entry in the house's config; the
    // true marks it as third-party.
    _interstitialLogic.TrackAdWatched({}, placementName, true, false);
}

void AdSystem::TrackThirdPartyRewardedWatched(const std::string& placementName) {
    _rewardedLogic.TrackAdWatched({}, placementName, true, false);
}

void AdSystem::MigrateUserProperties(int32_t adInterstitialWatched, int32_t adRewardedWatched,
                                     int32_t totalWatched) {
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystem.MigrateUserProperties: adInterstitialWatched: {0}, "
                        "adRewardedWatched: {1}, totalWatched: {2}",
                        adInterstitialWatched, adRewardedWatched, totalWatched);
    AdSystemGlobalState& state = _globalStateManager.State;
    // Replaces the stored counts instead of adding to them, so migrating again with the same
    // numbers doesn't count twice. The state is saved before the analytics hear of it.
    state.InterstitialHistory.TotalThirdPartyCount = adInterstitialWatched;
    state.RewardedHistory.TotalThirdPartyCount = adRewardedWatched;
    state.TotalThirdPartyBaseCount = totalWatched;
    _globalStateManager.SaveGlobalState();
    SetupUserProperties();
}

void AdSystem::SetupUserProperties() const {
    // The counts and the paying type are worked out inside TryTell, because PlayerPayingType calls
    // the game's callbacks and these may throw too.
    TryTell([this] {
        _analytics.SetupUserProperties(
            {TotalAdWatchedCount(), _interstitialLogic, _rewardedLogic, PlayerPayingType()});
    });
}

void AdSystem::SendInterstitialAdClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                                       bool loadingError, bool isOfflineWatch) {
    // The user properties go out before the event, so they already hold the present counts when it
    // is sent.
    SetupUserProperties();
    TryTell([&] {
        _analytics.SendInterstitialAdClosedEvent(unitState, _interstitialLogic, clickCount, loadingError,
                                                 isOfflineWatch);
    });
}

void AdSystem::SendRewardedClosedAnalyticsEvents(const IAdUnitState& unitState, int32_t clickCount,
                                                 const AdEventProperties& customData, bool loadingError) {
    SetupUserProperties();
    TryTell([&] {
        _analytics.SendRewardedClosedEvent(unitState, _rewardedLogic, clickCount, customData, loadingError);
    });
}

void AdSystem::SendThirdPartyInterstitialWatchEvents(const std::string& placementName,
                                                     const AdEventProperties& impressionData) {
    SetupUserProperties();
    TryTell([&] {
        _analytics.SendThirdPartyWatchEvents(AdSystemAnalytics::Interstitial, placementName,
                                             _interstitialLogic, impressionData);
    });
}

void AdSystem::SendThirdPartyRewardedWatchEvents(const std::string& placementName,
                                                 const AdEventProperties& impressionData) {
    SetupUserProperties();
    TryTell([&] {
        _analytics.SendThirdPartyWatchEvents(AdSystemAnalytics::RewardedVideo, placementName, _rewardedLogic,
                                             impressionData);
    });
}

// ---- The player ---------------------------------------------------------------------------------------

bool AdSystem::IsPlayerWhale() const {
    // The player must have spent more than the threshold: at 50, a player with 50 is no whale and
    // one with 51 is. The callback is tested first, since without it the amount is unknown and
    // nobody counts as a whale.
    const float whaleRevenue = _runtimeStateHolder.Config->WhaleRevenue;
    return _settings.TotalMoneySpentCallback && whaleRevenue >= 0 &&
           whaleRevenue < _settings.TotalMoneySpentCallback();
}

std::string AdSystem::PlayerPayingType() const {
    // Needs both callbacks, even where one would do. The whale test comes before the payer test,
    // so a whale isn't reported as merely paying.
    if (!_settings.IsPlayerPayerCallback || !_settings.TotalMoneySpentCallback) return "unknown";
    if (IsPlayerWhale()) return "whale";
    return _settings.IsPlayerPayerCallback() ? "paying" : "not_paying";
}

// ---- For the debug panel ------------------------------------------------------------------------------

DebugContainer AdSystem::CollectDebugInfo() {
    DebugContainer info;
    info.IsFeatureEnabled = _settings.IsFeatureEnabled();
    info.ConfigType = _runtimeStateHolder.State.IsRemoteConfigLoaded ? "remote" : "local";
    // Both configs are read directly here, so this needs an Init that has loaded the embedded
    // config.
    info.ConfigVersion = _runtimeStateHolder.Config->Version;
    info.FallbackConfigVersion = _runtimeStateHolder.FallbackConfig->Version;
    CollectAdUnits(_interstitialLogic, "interstitial", info);
    CollectAdUnits(_rewardedLogic, "rewarded_video", info);
    auto addLimits = [&info](const char* type, const AdSystemWatchHistory& history) {
        info.Limits.push_back(
            {type, history.InternalCurrentDayWatchCount(), history.InternalCurrentWeekWatchCount()});
    };
    addLimits("Interstitial", _interstitialLogic);
    addLimits("Reward", _rewardedLogic);
    info.PlayerPayingType = PlayerPayingType();
    info.IsPlayerWhale = IsPlayerWhale();
    if (_settings.TotalMoneySpentCallback) info.PlayerTotalMoneySpent = _settings.TotalMoneySpentCallback();
    return info;
}

// Lists the adverts of the active config, also those that can't be shown now. The next one is
// chosen among the matching adverts alone and recognised by its address, not its id, so of two
// adverts with the same id only one is marked.
template <class T>
void AdSystem::CollectAdUnits(const AdSystemCommonLogic<T>& logic, std::string_view type,
                              DebugContainer& container) const {
    typename AdSystemCommonLogic<T>::Ads matching;
    std::vector<int32_t> watchCounts;
    logic.GetAllMatchingAds(matching, false);
    const size_t next = logic.GetLessWatchedAdIndex(matching, watchCounts);
    const auto& validity = logic.AdConfigsState();
    for (const T& ad : logic.GetAdConfigs(false)) {
        DebugContainer::AdUnitState unit{.Id = ad.Id, .Type = std::string(type)};
        // Has to be decided at compile time, since RewardedConfig has no Image and a plain `if`
        // wouldn't compile.
        if constexpr (std::is_same_v<T, InterstitialConfig>)
            if (!ad.Image.empty()) unit.Resources.push_back(CollectResource(ad.Image, FileKind::Image));
        if (!ad.Video.empty()) unit.Resources.push_back(CollectResource(ad.Video, FileKind::Video));
        // An advert without a recorded state keeps the default of IsValid.
        if (const auto known = validity.find(ad.Id); known != validity.end()) unit.IsValid = known->second;
        // The comparison with the size covers an empty list, where no advert is next.
        unit.ShouldBeNext = next < matching.size() && matching[next] == &ad;
        unit.WatchCount = logic.GetCurrentDayAdWatchCountById(ad.Id);
        container.AdUnits.push_back(std::move(unit));
    }
}

DebugContainer::AdUnitResourceState AdSystem::CollectResource(const std::string& fileName,
                                                              FileKind fileKind) const {
    DebugContainer::AdUnitResourceState resource{
        .FileName = fileName, .IsEmbedded = AdSystemResourceManager::IsResourceEmbedded(fileName, fileKind)};
    const auto* found = _runtimeStateHolder.State.RemoteResources.Find(fileName);
    // An embedded file needs no download, and an unknown one has no state to report.
    if (!found || resource.IsEmbedded) return resource;
    const RemoteResourceState& state = **found;
    resource.IsDownloaded = state.Ready;
    if (state.Ready) return resource;
    // A running request hides an older error, and an error hides the countdown. With neither, a
    // timer at 3.27 gives "Download timer: 3.3".
    resource.RequestState = state.Request ? "In progress"
                            : !state.LatestError.empty()
                                ? state.LatestError
                                : Engine::Format("Download timer: {0:F1}", state.DownloadTimer);
    return resource;
}

}  // namespace Tarvik
