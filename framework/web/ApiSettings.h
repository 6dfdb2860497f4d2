// The addresses of servers for each mode, such as "live" or "test". The game doesn't use it yet.
#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/core/OrderedMap.h"

namespace Tarvik {

struct ApiSetup {
    Engine::OrderedMap<std::string, std::string> ServicesBase;  // addresses by service
    std::set<std::string> AvailableModes;
};

class ApiSettings {
public:
    static constexpr const char* ApiModePrefsKey = "api_mode";

    // Throws when the initial mode has no setup.
    ApiSettings(std::string initialMode, std::map<std::string, ApiSetup> setups);

    const std::string& CurrentMode() const { return _mode; }
    void SetCurrentMode(const std::string& mode);  // kept on the device; only an available mode can be chosen
    const std::set<std::string>& AvailableModes() const { return SetupOf(_mode).AvailableModes; }
    std::string GetBaseUrl(const std::string& service) const;

private:
    std::string LoadMode() const;
    const ApiSetup& SetupOf(const std::string& mode) const;

    std::string _initialMode;
    std::map<std::string, ApiSetup> _setups;
    std::string _mode;
};

}  // namespace Tarvik
