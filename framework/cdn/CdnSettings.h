// The servers that the game downloads from. Each mode, such as one for tests, has a list of its own.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "framework/app/ProjectContext.h"
#include "framework/utils/EnumFactory.h"

namespace Tarvik {

struct CdnKeys {
    static constexpr const char *PrefsKey = "cdn_mode", *PrefsKeyBundles = "cdn_mode_bundles",
                                *PrefsKeyConfigs = "cdn_mode_configs",
                                *PrefsDisableCdnConfigs = "cdn_configs_disable";
};

template <class TMode>
class CdnSettings {
public:
    using BaseCdnsByType = std::map<TMode, std::vector<std::string>>;

    CdnSettings(BaseCdnsByType baseCdns, TMode initialMode, bool isChangeEnabled)
        : _baseCdns(std::move(baseCdns)), _initialMode(initialMode), _isChangeEnabled(isChangeEnabled) {}

    TMode CurrentMode() const { return _mode; }
    TMode CurrentBundlesMode() const { return _bundlesMode; }
    TMode CurrentConfigsMode() const { return _configsMode; }
    // Without `isChangeEnabled` these three setters change nothing. A new mode is kept on the device.
    void SetCurrentMode(TMode mode) { Set(CdnKeys::PrefsKey, _mode, mode); }
    void SetCurrentBundlesMode(TMode mode) { Set(CdnKeys::PrefsKeyBundles, _bundlesMode, mode); }
    void SetCurrentConfigsMode(TMode mode) { Set(CdnKeys::PrefsKeyConfigs, _configsMode, mode); }

    const std::vector<std::string>& BaseCdns() const { return ServersOf(_mode); }
    const std::vector<std::string>& BaseBundlesCdns() const { return ServersOf(_bundlesMode); }
    const std::vector<std::string>& BaseConfigsCdns() const { return ServersOf(_configsMode); }
    std::string OriginCdn() const { return BaseCdns().empty() ? "" : BaseCdns().front(); }

    std::vector<TMode> AvailableModes() const { return OthersThan(_mode); }
    std::vector<TMode> AvailableBundlesModes() const { return OthersThan(_bundlesMode); }
    std::vector<TMode> AvailableConfigsModes() const { return OthersThan(_configsMode); }

    // The key is named the wrong way round: under "cdn_configs_disable", true means active.
    bool CdnConfigsLoadIsActive() const {
        return ProjectContextResolver::DeviceStorage().GetBool(CdnKeys::PrefsDisableCdnConfigs);
    }
    void SetCdnConfigsLoadIsActive(bool active) {
        ProjectContextResolver::DeviceStorage().SetBool(CdnKeys::PrefsDisableCdnConfigs, active);
    }

private:
    TMode Load(const char* key) const {
        if (!_isChangeEnabled) return _initialMode;
        std::string chosen = ProjectContextResolver::DeviceStorage().GetString(key);
        return chosen.empty() ? _initialMode : EnumFactory<TMode>::Parse(chosen, _initialMode);
    }
    void Set(const char* key, TMode& current, TMode mode) {
        if (!_isChangeEnabled) return;
        ProjectContextResolver::DeviceStorage().SetString(key, Engine::EnumName(mode));
        current = Load(key);
    }
    const std::vector<std::string>& ServersOf(TMode mode) const {
        static const std::vector<std::string> none;
        auto servers = _baseCdns.find(mode);
        return servers == _baseCdns.end() ? none : servers->second;
    }
    std::vector<TMode> OthersThan(TMode current) const {
        std::vector<TMode> modes;
        for (const auto& [mode, servers] : _baseCdns)
            if (_isChangeEnabled && mode != current) modes.push_back(mode);
        return modes;
    }

    BaseCdnsByType _baseCdns;
    TMode _initialMode;
    bool _isChangeEnabled;
    TMode _mode = Load(CdnKeys::PrefsKey), _bundlesMode = Load(CdnKeys::PrefsKeyBundles),
          _configsMode = Load(CdnKeys::PrefsKeyConfigs);
};

}  // namespace Tarvik
