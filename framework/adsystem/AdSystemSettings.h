// The advert module's settings and its callbacks into the game, fixed when the module is built.
#pragma once

#include <functional>
#include <span>
#include <string>

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Text.h"
#include "framework/analytics/AnalyticsValue.h"
#include "framework/logger/LogTypes.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

using AdEventValue = AnalyticsValue;
using AdEventProperties = AnalyticsProperties;
using AdEventPropertiesFactory = std::function<AdEventProperties()>;

// Every callback starts out empty, and the methods below differ in how they take that.
// RemoteFolder and IsFeatureEnabled have an answer for a missing callback, but Log and LogFormat
// call theirs directly, so both log callbacks must be set before anything is logged; an empty
// std::function throws when called.
struct AdSystemSettings {
    bool DownloadRemoteConfigImmediately = true;
    TimeDelta RemoteConfigFailRetryInterval;
    TimeDelta RemoteConfigSuccessRetryInterval;
    TimeDelta RemoteResourceFailRetryInterval;
    TimeDelta ConnectionRetryInterval;  // how long downloads wait once the network has come back
    bool UseETagCaching = true;
    std::function<std::string()> UrlCallback;

    bool PreloadWindows = true;
    bool CacheWindows = true;
    bool ValidateEmbeddedResourcesInEditor = true;
    std::function<bool()> IsFeatureEnabledCallback;
    std::function<std::string(const std::string& text)> TranslateCallback;

    std::function<void(LogType, std::string_view message)> LogCallback;
    std::function<void(LogType, std::string_view format, std::span<const Engine::TextArgument>)>
        LogFormatCallback;

    using EventCallback = std::function<void(const std::string& name, const AdEventProperties&)>;
    EventCallback AmplitudeLogEventCallback;
    EventCallback AppsFlyerLogEventCallback;
    std::function<void(const std::string& name, const std::string& value)> SetUserPropertyCallback;

    std::function<void(bool isMuted)> BackgroundMuteCallback;
    std::function<bool()> IsSoundOffCallback;
    // Receives the whole global state as JSON. SaveGlobalState catches a std::exception thrown
    // from here and logs it as a failed save.
    std::function<void(const std::string& json)> SaveCallback;
    std::function<Engine::DateTime()> GameTimeCallback;
    std::function<bool()> IsPlayerPayerCallback;
    std::function<float()> TotalMoneySpentCallback;
    std::function<bool(const std::string& appId)> IsAppInstalledCallback;

    // Asks the callback afresh each time, so the result can change while the game runs. It is
    // empty if there is no callback.
    std::string RemoteFolder() const { return UrlCallback ? UrlCallback() : std::string(); }
    // A missing callback counts as enabled.
    bool IsFeatureEnabled() const { return !IsFeatureEnabledCallback || IsFeatureEnabledCallback(); }

    void Log(LogType type, std::string_view message) const { LogCallback(type, message); }
    template <class... Args>
    void LogFormat(LogType type, std::string_view format, const Args&... args) const {
        // Needs at least one argument, because an array cannot have zero elements; plain text goes
        // through Log. The list lives until this call returns, so the callback must not keep the
        // span. With the format "'{0}': {1}" and the arguments path and reason, the list has two
        // elements, path first.
        const Engine::TextArgument list[] = {Engine::TextArgument(args)...};
        LogFormatCallback(type, format, list);
    }
};

}  // namespace Tarvik
