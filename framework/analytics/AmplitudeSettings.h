// Settings of `AmplitudeWrapper`, which sends the game's events to the analytics service.
#pragma once

#include <functional>
#include <set>
#include <string>

#include "framework/logger/ExtendedLoggers.h"
#include "framework/web/WebRequestManager.h"

namespace Tarvik {

struct AmplitudeSettings {
    using Text = std::function<std::string()>;
    using Question = std::function<bool()>;

    std::string Host;  // address of the analytics service with its protocol; empty: nothing is sent
    Engine::Ref<WebRequestManager> RequestManager;
    // Gets the events when `Host` is empty. May be missing.
    std::function<void(const std::string& json)> StandIn;

    Text LocaleCodeSelector, ClientVerString;
    std::string DeviceId;

    // While IsCutoffEnabled() is true, AmplitudeWrapper::LogEvent sends only these events, unless
    // IsFirstTier() or IsPayer() is true.
    std::set<std::string> LimitedEvents = {
        "inapp_purchase_received", "ad_interstitial", "ad_interstitial_offline", "ad_rewarded_video",
        "start_session",           "end_session",     "braincloud_id_changed"};
    Question IsCutoffEnabled, IsFirstTier, IsPayer;

    LogInitializer::FormatCallback LogFormatCallback;

    static constexpr const char* UserIdPropertyKey = "braincloud_id";
};

}  // namespace Tarvik
