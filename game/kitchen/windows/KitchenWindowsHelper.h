// Opens the windows of a kitchen. Its clock stands still until the last of them has hidden.
#pragma once

#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class ILoseByLimitFixable;

class KitchenWindowsHelper final : public CommonWindowsHelper {
public:
    // While the level runs.
    void TryShowPauseWindow();
    // The level is lost unless the player does something about it.
    void TryShowLastChanceWindowByTime();
    void TryShowLastChanceWindowByVisitor();
    void TryShowLastChanceWindowByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);

    void TryShowStartLevelWindow() override;
    void TryShowStartLevelWindowWithRecommendation(BoosterType boosterType) override;
    void TryShowWinWindow(float delay);  // seconds
    void TryShowBoosterRecommendWindow(BoosterType boosterType);
    void TryShowTripleTapWindow(const Engine::Callback<>& onWindowShown);

protected:
    void OnWindowHide(const Window_Hide& e) override;
};

}  // namespace Zadodir
