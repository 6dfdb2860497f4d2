/*
 * Turns watched adverts and the player's counts into analytics events and user properties, and
 * passes them to callbacks from the settings. The module's own adverts and those of other networks
 * both end in an Amplitude event, but only the latter also go on to AppsFlyer, and then only at
 * certain counts. Default properties are filled in first and the caller's extra ones are merged
 * after them. Counts are read from the history at the moment of the call, so a watch is included
 * only if it was recorded beforehand. A callback that is not set drops its events without a log
 * line.
 */
#include "framework/adsystem/AdSystemAnalytics.h"

#include <algorithm>

#include "framework/adsystem/AdSystemWatchHistory.h"

namespace Tarvik {

// Replaces only the event name of an interstitial watched offline. Its ad_type property stays
// "Interstitial".
static constexpr const char* AdInterstitialOffline = "ad_interstitial_offline";
// Counts are compared for equality, not as thresholds: a total that went from 4 straight to 6
// would never produce the event for 5.
static constexpr int32_t AppsflyerWatchCountEvents[] = {1, 5, 10, 25, 50, 100};

// Holds the strings in which the two kinds of advert differ, so that one set of methods can serve
// both. The {0} in the AppsFlyer format is filled with a watch count.
struct AdSystemAnalytics::Kind {
    const char *AdType, *AmplitudeEvent, *AppsFlyerFormat;
};
// The values are matched to the fields by position and all have the same type, so swapping two
// would still compile and send wrong names.
const AdSystemAnalytics::Kind AdSystemAnalytics::Interstitial{"Interstitial", "ad_interstitial",
                                                              "ad_interstitial_{0}"};
const AdSystemAnalytics::Kind AdSystemAnalytics::RewardedVideo{"RewardedVideo", "ad_rewarded_video",
                                                               "ad_rewarded_video_{0}"};

// ---- The player's counts ------------------------------------------------------------------------------

void AdSystemAnalytics::SetupUserProperties(const Totals& totals) const {
    // The second ampersand is needed as well; without it, rewarded would be a copy.
    const auto &interstitials = totals.Interstitials, &rewarded = totals.Rewarded;
    // Counts become text here because user properties are sent as strings. With 3 watches in the
    // module and 2 from other networks, ad_interstitial_watched is "5" and
    // ad_module_interstitial_watched is "3". The overall total is taken as passed in, not added up
    // from these.
    auto set = [this](const char* name, int32_t count) { SetUserProperty(name, Engine::ToText(count)); };
    set("ad_watched_total", totals.TotalAdWatchedCount);
    set("ad_interstitial_watched", interstitials.InternalWatchCount() + interstitials.ThirdPartyWatchCount());
    set("ad_module_interstitial_watched", interstitials.InternalWatchCount());
    set("ad_interstitial_offline_watched", interstitials.InternalWatchOfflineCount());
    set("ad_rewarded_watched", rewarded.InternalWatchCount() + rewarded.ThirdPartyWatchCount());
    set("ad_module_rewarded_watched", rewarded.InternalWatchCount());
    SetUserProperty("ad_module_user_paying", totals.PlayerPayingType);
}

void AdSystemAnalytics::SetUserProperty(const std::string& name, const std::string& value) const {
    // Tested before logging, so a logged property is one that is about to be handed to the
    // callback.
    if (!_settings.SetUserPropertyCallback) return;
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemAnalytics.SetUserProperty: propertyName: '{0}', propertyValue: '{1}'",
                        name, value);
    _settings.SetUserPropertyCallback(name, value);
}

// ---- The module's own adverts -------------------------------------------------------------------------

AdEventProperties AdSystemAnalytics::InternalProperties(const Kind& kind, const IAdUnitState& unitState,
                                                        const AdSystemWatchHistory& history,
                                                        int32_t clickCount, bool loadingError) {
    AdEventProperties properties;
    // Counts today's watches at this placement only, while daily_count further down is read
    // without regard to placement.
    properties.Set("daily_watch_count", history.GetCurrentDayAdWatchCountByPlacement(unitState.Placement));
    properties.Set("ad_type", kind.AdType);
    properties.Set("ad_placement", unitState.Placement);
    properties.Set("creative_id", unitState.Id);
    properties.Set("creative_type", unitState.Type);
    // Separates the module's own adverts from those of other networks, which share the same
    // Amplitude event names but send false here.
    properties.Set("ad_module", true);
    properties.Set("Click", clickCount);
    properties.Set("loading_error", loadingError);
    properties.Set("ad_module_version", unitState.Version);
    properties.Set("daily_count", history.InternalCurrentDayWatchCount());
    properties.Set("weekly_count", history.InternalCurrentWeekWatchCount());
    return properties;
}

void AdSystemAnalytics::SendInterstitialAdClosedEvent(const IAdUnitState& unitState,
                                                      const AdSystemWatchHistory& history, int32_t clickCount,
                                                      bool loadingError, bool isOfflineWatch) const {
    SendAmplitudeWatchEvent(isOfflineWatch ? AdInterstitialOffline : Interstitial.AmplitudeEvent,
                            InternalProperties(Interstitial, unitState, history, clickCount, loadingError));
}

void AdSystemAnalytics::SendRewardedClosedEvent(const IAdUnitState& unitState,
                                                const AdSystemWatchHistory& history, int32_t clickCount,
                                                const AdEventProperties& customData,
                                                bool loadingError) const {
    AdEventProperties properties =
        InternalProperties(RewardedVideo, unitState, history, clickCount, loadingError);
    // Must follow the defaults, because keys already present win. If the custom data holds its own
    // "ad_type", that value is dropped with a warning and "RewardedVideo" is sent.
    SafeAddAdditionalParameters(customData, properties);
    SendAmplitudeWatchEvent(RewardedVideo.AmplitudeEvent, properties);
}

// ---- Adverts of other networks ------------------------------------------------------------------------

void AdSystemAnalytics::SendThirdPartyWatchEvents(const Kind& kind, const std::string& placementName,
                                                  const AdSystemWatchHistory& history,
                                                  const AdEventProperties& impressionData) const {
    AdEventProperties properties;
    properties.Set("daily_watch_count", history.GetCurrentDayAdWatchCountByPlacement(placementName));
    properties.Set("ad_type", kind.AdType);
    properties.Set("ad_placement", placementName);
    properties.Set("ad_module", false);
    SafeAddAdditionalParameters(impressionData, properties);
    SendAmplitudeWatchEvent(kind.AmplitudeEvent, properties);
    // Uses the count of other networks' adverts alone, so watching the module's own adverts does
    // not move the player towards the next AppsFlyer event.
    SendAppsflyerWatchEvent(kind.AppsFlyerFormat, history.ThirdPartyWatchCount());
}

// ---- Sending ------------------------------------------------------------------------------------------

void AdSystemAnalytics::SafeAddAdditionalParameters(const AdEventProperties& fromContainer,
                                                    AdEventProperties& toContainer) const {
    for (const auto& [key, value] : fromContainer) {
        // The first value set for a key stays. A clash costs only that one entry; the rest are
        // still merged and the event is still sent.
        if (!toContainer.Contains(key))
            toContainer.Set(key, value);
        else
            _settings.LogFormat(LogType::Warning,
                                "Tarvik.AdSystemAnalytics.SafeAddAdditionalParameters: key '{0}' is "
                                "duplicated in custom & default event properties",
                                key);
    }
}

void AdSystemAnalytics::SendAmplitudeWatchEvent(const std::string& eventName,
                                                const AdEventProperties& parameters) const {
    if (!_settings.AmplitudeLogEventCallback) return;
    _settings.LogFormat(LogType::Log, "Tarvik.AdSystemAnalytics.SendAmplitudeWatchEvent: '{0}'", eventName);
    _settings.AmplitudeLogEventCallback(eventName, parameters);
}

// Nothing here remembers what was sent, so a second call with the same count sends the event
// again. Call it once for each recorded watch.
void AdSystemAnalytics::SendAppsflyerWatchEvent(std::string_view eventNameFormat, int32_t parameter) const {
    if (!_settings.AppsFlyerLogEventCallback) return;
    const std::string eventName = Engine::Format(eventNameFormat, parameter);
    // Worked out before the log line so that skipped counts show up there too. For the rewarded
    // format, 10 is in the list and sends "ad_rewarded_video_10", while 11 is only logged as
    // "skip".
    const bool isSent =
        std::count(std::begin(AppsflyerWatchCountEvents), std::end(AppsflyerWatchCountEvents), parameter) > 0;
    _settings.LogFormat(LogType::Log, "Tarvik.AdSystemAnalytics.SendAppsflyerWatchEvent: '{0}' ({1} event)",
                        eventName, isSent ? "send" : "skip");
    // The event carries no parameters, since the count is already part of its name.
    if (isSent) _settings.AppsFlyerLogEventCallback(eventName, {});
}

}  // namespace Tarvik
