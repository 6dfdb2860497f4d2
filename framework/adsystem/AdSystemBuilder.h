// Builds the advert module from its settings and its callbacks into the game:
//
//     AdSystemBuilder builder;
//     builder.Remote.UrlCallback = [] { return "https://example.com/ads"; };
//     builder.Sound.BackgroundMuteCallback = …
//     std::unique_ptr<IAdSystem> adSystem = builder.Build();
//     adSystem->LoadGlobalState(saved);
//     adSystem->Init();
#pragma once

#include "framework/adsystem/AdSystemSettings.h"
#include "framework/adsystem/IAdSystem.h"

namespace Tarvik {

class AdSystemBuilder {
public:
    struct RemoteBuilder {
        bool DownloadConfigImmediately = true;
        TimeDelta ConfigFailRetryInterval = TimeDelta::FromMin(15);
        TimeDelta ConfigSuccessRetryInterval = TimeDelta::FromHours(1);
        TimeDelta RemoteResourceFailRetryInterval = TimeDelta::FromMin(3);
        TimeDelta ConnectionRetryInterval = TimeDelta::FromSec(3);
        bool UseETagCaching = true;
        // Required. Returns the web address of the folder with "adconfig.json" and the files that it names,
        // without a slash at the end. It is called before each download; an empty address means that nothing
        // can be downloaded now.
        std::function<std::string()> UrlCallback;
    } Remote;
    struct LoggingBuilder {  // without these callbacks, the console gets the messages
        std::function<void(LogType, std::string_view message)> LogCallback;
        std::function<void(LogType, std::string_view format, std::span<const Engine::TextArgument>)>
            LogFormatCallback;
    } Logging;
    struct AnalyticsBuilder {
        AdSystemSettings::EventCallback AmplitudeLogEventCallback;  // required
        AdSystemSettings::EventCallback AppsFlyerLogEventCallback;
        // Required.
        std::function<void(const std::string& name, const std::string& value)> SetUserPropertyCallback;
    } Analytics;
    struct SoundBuilder {
        // Required. True mutes all sounds except those of the advert's clip; false ends that.
        std::function<void(bool isMuted)> BackgroundMuteCallback;
        // Whether clips begin without their sound. If this callback is missing, they begin with it.
        std::function<bool()> IsSoundOffCallback;
    } Sound;
    struct BehaviourBuilder {
        bool PreloadWindows = true;
        bool CacheWindows = true;
        bool ValidateEmbeddedResourcesInEditor = true;
        std::function<bool()> IsFeatureEnabledCallback;  // without this callback, the module is on
        // Translates an advert's title and description into the player's language. Without this callback,
        // both are shown as they stand.
        std::function<std::string(const std::string& text)> TranslateCallback;
    } Behaviour;
    struct StateBuilder {
        // Required. Stores `json`, the history of watched adverts. At the next start,
        // IAdSystem::LoadGlobalState takes it back.
        std::function<void(const std::string& json)> SaveCallback;
    } State;
    struct GameTimeBuilder {
        // Gives the time in UTC. Without this callback, the engine's clock counts.
        std::function<Engine::DateTime()> GameTimeCallback;
    } Time;
    struct PlayerInfoBuilder {
        std::function<bool()> IsPlayerPayerCallback;
        // Gives what the player has paid in all, for a comparison with AdConfig::WhaleRevenue.
        std::function<float()> TotalMoneySpentCallback;
    } PlayerInfo;
    struct AppDetectionBuilder {
        // Without this callback, no app counts as installed.
        std::function<bool(const std::string& appId)> IsAppInstalledCallback;
    } AppDetection;

    // Required callbacks that are missing are logged, and the module does without them.
    std::unique_ptr<IAdSystem> Build() const;
};

}  // namespace Tarvik
