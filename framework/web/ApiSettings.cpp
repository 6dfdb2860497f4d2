/*
 * Chooses the mode whose server addresses are in use, and remembers a change of mode in the
 * device's storage. Construction and a change both go through `LoadMode`, which weighs the stored
 * choice against the setups. Lookups of addresses then use the mode it returned.
 */
#include "framework/web/ApiSettings.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "framework/app/ProjectContext.h"
#include "framework/utils/Collections.h"

namespace Tarvik {

// `_mode` has to be declared last in the class: `LoadMode` reads `_initialMode` and `_setups`, and
// members are initialized in the order of their declaration.
ApiSettings::ApiSettings(std::string initialMode, std::map<std::string, ApiSetup> setups)
    : _initialMode(std::move(initialMode)), _setups(std::move(setups)), _mode(LoadMode()) {}

void ApiSettings::SetCurrentMode(const std::string& mode) {
    // The modes on offer are those of the current mode's setup, not of the initial one. Other
    // modes are ignored without an error.
    if (!AvailableModes().contains(mode)) return;
    // Must be stored before `LoadMode` runs, which reads the choice back from the storage.
    ProjectContextResolver::DeviceStorage().SetString(ApiModePrefsKey, mode);
    _mode = LoadMode();
}

std::string ApiSettings::GetBaseUrl(const std::string& service) const {
    return GetOrDefault(SetupOf(_mode).ServicesBase, service);
}

std::string ApiSettings::LoadMode() const {
    // An initial mode that offers no others is fixed: a choice stored on the device earlier is
    // then not even read.
    if (SetupOf(_initialMode).AvailableModes.empty()) return _initialMode;
    std::string chosen = ProjectContextResolver::DeviceStorage().GetString(ApiModePrefsKey);
    // A stored mode may have lost its setup since it was saved. Falling back here keeps `SetupOf`
    // from throwing for it later.
    if (!_setups.contains(chosen)) return _initialMode;

    std::string listing = Engine::Format("New Api Mode is '{0}'", chosen);
    for (const auto& [service, address] : SetupOf(chosen).ServicesBase)
        listing += Engine::Format("\n'{0}' => '{1}'", service, address);
    Engine::Console::Log(listing);
    return chosen;
}

// The reference points into `_setups`, which isn't changed after construction, so it holds as long
// as this object does.
const ApiSetup& ApiSettings::SetupOf(const std::string& mode) const {
    auto setup = _setups.find(mode);
    if (setup == _setups.end()) throw Engine::Error("There is no service mode '" + mode + "'");
    return setup->second;
}

}  // namespace Tarvik
