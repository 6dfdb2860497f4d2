#include "game/core/version/VersionController.h"

#include "engine/app/Runtime.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/app/ForceUpdateWindow.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

void VersionInfo::Describe(Engine::Fields<VersionInfo>& f) {
    f.Element("version");
    f.Value("value", &VersionInfo::Value);
}
void VersionConfigInfo::Describe(Engine::Fields<VersionConfigInfo>& f) {
    f.Element("info");
    f.Value("deprecated", &VersionConfigInfo::Deprecated);
    f.Value("optional_update_recommended", &VersionConfigInfo::IsUpdateRecommended);
}
void VersionConfig::Describe(Engine::Fields<VersionConfig>& f) {
    f.Element("root");
    f.Value("version", &VersionConfig::Version);
    f.Value("info", &VersionConfig::Info);
}

void VersionController::Init() {
    StateControllerOf::Init();
    ReloadCurrentConfig();
}

void VersionController::Reset() {
    StateControllerOf::Reset();
    _lastConfigVersion.clear();
    _forceDeprecatedFlag = false;
}

void VersionController::ReloadCurrentConfig() {
    if (Tarvik::IConfigsLoader::Exists())
        _config = Tarvik::IConfigsLoader::Current().GetLatest<VersionConfig>();
    std::string before = std::exchange(_lastConfigVersion, Version());
    if (!before.empty() && before != _lastConfigVersion)
        Tarvik::EventManager::Fire(Config_VersionUpdated{_lastConfigVersion});
}

// Static, as the controllers are made anew with every reload.
static bool IsUpdateNoticeShown = false;

bool VersionController::NeedShowForceUpdateWindow() const {
    return IsDeprecated() || (IsUpdateRecommended() && !IsUpdateNoticeShown) || _forceDeprecatedFlag;
}

void VersionController::ShowForceUpdateWindow(Engine::Callback<> onCloseOptionalWindow) {
    ForceUpdateReason reason = ForceUpdateReason::DeprecatedClientVersion;
    if (_forceDeprecatedFlag)
        reason = ForceUpdateReason::SaveFromFuture;
    else if (!IsDeprecated() && IsUpdateRecommended())
        reason = ForceUpdateReason::NewerVersionRecommended;
    const bool isOptional = reason == ForceUpdateReason::NewerVersionRecommended;
    if (isOptional) {
        IsUpdateNoticeShown = true;
        Engine::Runtime::Current().AtEnd([] { IsUpdateNoticeShown = false; });
    }
    if (!isOptional) onCloseOptionalWindow = {};
    const std::string storeLink = Owner().Get<DefsController>().GetAppStoreLink();
    WindowManager::Current().ShowWindow<ForceUpdateWindow>(
        [=](ForceUpdateWindow& window) { window.Setup(storeLink, reason, onCloseOptionalWindow); });
}

}  // namespace Zadodir
