// Knows whether this version of the game may still be played.
#pragma once

#include "engine/core/Callback.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/version/VersionConfig.h"

namespace Zadodir {

class VersionController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // The version of the configs.
    std::string Version() const { return _config ? _config->Version.Value : ""; }
    bool IsDeprecated() const { return _config && _config->Info.Deprecated; }
    bool IsUpdateRecommended() const { return _config && _config->Info.IsUpdateRecommended; }

    // Set when a newer version has written the player's progress: only an update helps then.
    void SetForceDeprecatedFlag(bool flag) { _forceDeprecatedFlag = flag; }
    bool NeedShowForceUpdateWindow() const;
    // Calls back when a recommended update was declined. A required one can't be declined.
    void ShowForceUpdateWindow(Engine::Callback<> onCloseOptionalWindow);

    void Init() override;
    void TryRefreshConfig() override { ReloadCurrentConfig(); }
    void Reset() override;

private:
    void ReloadCurrentConfig();

    std::shared_ptr<const VersionConfig> _config;
    std::string _lastConfigVersion;
    bool _forceDeprecatedFlag = false;
};

}  // namespace Zadodir
