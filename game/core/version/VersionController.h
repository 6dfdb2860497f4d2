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

    // Set when a newer version of the game has written the player's progress.
    void SetForceDeprecatedFlag(bool flag) { _forceDeprecatedFlag = flag; }
    bool NeedShowForceUpdateWindow() const;
    // If the update is only recommended, calls back when the window closes.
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
