// Load and save the advert module's states. Failures are logged, and the module goes on with the state that it has.
#pragma once

#include "framework/adsystem/AdSystemSettings.h"
#include "framework/adsystem/AdSystemState.h"

namespace Tarvik {

// The watched adverts, as a text that the game keeps.
class AdSystemGlobalStateManager {
public:
    explicit AdSystemGlobalStateManager(const AdSystemSettings& settings) : _settings(settings) {}

    AdSystemGlobalState State;

    void LoadGlobalState(const std::string& json);
    void SaveGlobalState() const;

private:
    const AdSystemSettings& _settings;
};

// The latest config from the web, in a file of this device.
class AdSystemDeviceStateManager {
public:
    explicit AdSystemDeviceStateManager(const AdSystemSettings& settings) : _settings(settings) {}

    AdSystemDeviceState State;

    void LoadDeviceState();
    void SaveDeviceState() const;

    void SaveConfigTextToCache(const std::string& etag, const std::string& text);
    void ResetCachedConfig() { SaveConfigTextToCache({}, {}); }
    std::string TryGetCachedConfigText();  // empty when there is none
    std::string TryGetCachedConfigEtagHash() const;

private:
    const AdSystemSettings& _settings;
};

}  // namespace Tarvik
