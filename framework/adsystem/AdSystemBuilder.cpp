/*
 * Turns the builder's grouped options into one flat settings object and hands it to a new
 * AdSystem. Build copies the values and callbacks, fills some of the missing optional callbacks
 * with defaults, and last reports the required ones that are absent. Logging gets its defaults
 * before that check, because the check itself reports through the settings. The console writer at
 * the top serves both log defaults.
 */
#include "framework/adsystem/AdSystemBuilder.h"

#include "engine/platform/Console.h"
#include "engine/time/Clock.h"
#include "framework/adsystem/AdSystem.h"
#include "framework/logger/Log.h"

namespace Tarvik {

namespace {

void WriteToConsole(LogType type, std::string_view message) {
    if (type == LogType::Log)
        Engine::Console::Log(message);
    else if (type == LogType::Warning)
        Engine::Console::Warning(message);
    else
        Engine::Console::Error(message);
}

}  // namespace

// The builder is only read and its callbacks are copied, so Build can be called again and then
// gives another module with settings of its own.
std::unique_ptr<IAdSystem> AdSystemBuilder::Build() const {
    AdSystemSettings settings;
    settings.DownloadRemoteConfigImmediately = Remote.DownloadConfigImmediately;
    settings.RemoteConfigFailRetryInterval = Remote.ConfigFailRetryInterval;
    settings.RemoteConfigSuccessRetryInterval = Remote.ConfigSuccessRetryInterval;
    settings.RemoteResourceFailRetryInterval = Remote.RemoteResourceFailRetryInterval;
    settings.ConnectionRetryInterval = Remote.ConnectionRetryInterval;
    settings.UseETagCaching = Remote.UseETagCaching;
    settings.UrlCallback = Remote.UrlCallback;
    settings.PreloadWindows = Behaviour.PreloadWindows;
    settings.CacheWindows = Behaviour.CacheWindows;
    settings.ValidateEmbeddedResourcesInEditor = Behaviour.ValidateEmbeddedResourcesInEditor;
    settings.IsFeatureEnabledCallback = Behaviour.IsFeatureEnabledCallback;
    settings.TranslateCallback = Behaviour.TranslateCallback;
    // With a default in place, users of the settings need no test for an empty callback: FillUnit
    // in AdSystemCommonLogic calls this one directly.
    if (!settings.TranslateCallback)
        settings.TranslateCallback = [](const std::string& text) { return text; };
    settings.AmplitudeLogEventCallback = Analytics.AmplitudeLogEventCallback;
    settings.AppsFlyerLogEventCallback = Analytics.AppsFlyerLogEventCallback;
    settings.SetUserPropertyCallback = Analytics.SetUserPropertyCallback;
    settings.BackgroundMuteCallback = Sound.BackgroundMuteCallback;
    settings.IsSoundOffCallback = Sound.IsSoundOffCallback;
    settings.SaveCallback = State.SaveCallback;
    settings.IsPlayerPayerCallback = PlayerInfo.IsPlayerPayerCallback;
    settings.TotalMoneySpentCallback = PlayerInfo.TotalMoneySpentCallback;

    settings.LogCallback = Logging.LogCallback ? Logging.LogCallback : &WriteToConsole;
    settings.LogFormatCallback = Logging.LogFormatCallback;
    // Tested apart from LogCallback: if only LogCallback is given, this default still writes the
    // formatted messages to the console and not to that callback.
    if (!settings.LogFormatCallback)
        settings.LogFormatCallback = [](LogType type, std::string_view format,
                                        std::span<const Engine::TextArgument> args) {
            WriteToConsole(type, Log::FillText(format, args));
        };
    settings.GameTimeCallback = Time.GameTimeCallback;
    if (!settings.GameTimeCallback) settings.GameTimeCallback = [] { return Engine::Clock::Current().Utc(); };
    settings.IsAppInstalledCallback = AppDetection.IsAppInstalledCallback;
    if (!settings.IsAppInstalledCallback)
        settings.IsAppInstalledCallback = [](const std::string&) { return false; };

    // A generic lambda, since the callbacks differ in type. It only logs, so Build goes on and
    // returns a module even if all the required callbacks are missing.
    auto require = [&settings](const auto& callback, std::string_view name) {
        if (!callback)
            settings.Log(LogType::Error,
                         "Tarvik.AdSystem: " + std::string(name) + " is required, provide it");
    };
    require(Remote.UrlCallback, "Remote.UrlCallback");
    require(Analytics.AmplitudeLogEventCallback, "Analytics.AmplitudeLogEventCallback");
    require(Analytics.SetUserPropertyCallback, "Analytics.SetUserPropertyCallback");
    require(Sound.BackgroundMuteCallback, "Sound.BackgroundMuteCallback");
    require(State.SaveCallback, "State.SaveCallback");

    // The settings are moved from here, and `require` refers to them, so no further check may
    // follow this line.
    return std::make_unique<AdSystem>(std::move(settings));
}

}  // namespace Tarvik
