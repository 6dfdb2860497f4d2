// Two classes that load and save the advert module's states. Failures are logged, not thrown.
#pragma once

#include "framework/adsystem/AdSystemSettings.h"
#include "framework/adsystem/AdSystemState.h"

namespace Tarvik {

// Reads and writes the history of watched adverts as a JSON text, which the game stores.
class AdSystemGlobalStateManager {
public:
    explicit AdSystemGlobalStateManager(const AdSystemSettings& settings) : _settings(settings) {}

    AdSystemGlobalState State;

    void LoadGlobalState(const std::string& json);
    void SaveGlobalState() const;

private:
    const AdSystemSettings& _settings;
};

// Keeps the latest advert config from the web in a file on this device.
class AdSystemDeviceStateManager {
public:
    explicit AdSystemDeviceStateManager(const AdSystemSettings& settings) : _settings(settings) {}

    AdSystemDeviceState State;

    void LoadDeviceState();
    void SaveDeviceState() const;

    void SaveConfigTextToCache(const std::string& etag, const std::string& text);
    void ResetCachedConfig() { SaveConfigTextToCache({}, {}); }
    std::string TryGetCachedConfigText();
    std::string TryGetCachedConfigEtagHash() const;

private:
    const AdSystemSettings& _settings;
};

}  // namespace Tarvik
