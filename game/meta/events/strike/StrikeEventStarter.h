// Starts the strike event's own scene, and from there the levels of the event.
#pragma once

#include "game/core/scenes/CommonStarter.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class StrikeEventStarter final : public CommonStarter<StrikeEventStarter> {
public:
    void Init() override { InitManagers(); }
    void InitManagers() override;

    static void Describe(Engine::Fields<StrikeEventStarter>&) {}
};

class StrikeEventWindowsHelper final : public CommonWindowsHelper {
public:
    void TryShowStartLevelWindow() override;
};

class StrikeLevelManager final : public BaseLevelManager {
public:
    using BaseLevelManager::BaseLevelManager;

    void StartLevel(const LevelId& level, const std::vector<BoosterType>& activeBoosters) override;
};

}  // namespace Zadodir
