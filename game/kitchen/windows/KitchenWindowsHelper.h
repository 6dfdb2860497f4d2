// Opens the windows of a kitchen. Its clock stands still until the last of them has hidden.
#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class ILoseByLimitFixable;

class KitchenWindowsHelper final : public CommonWindowsHelper {
public:
    static Engine::Ref<KitchenWindowsHelper> Instance() { return FindManager<KitchenWindowsHelper>(); }

    static constexpr float WinWindowShowDelay = 2;  // seconds from the last guest's leaving

    // ---- Only while the level runs
    static void TryShowPauseWindow();
    // The level is lost unless the player does something about it.
    static void TryShowLastChanceWindowByTime();
    static void TryShowLastChanceWindowByVisitor();
    static void TryShowLastChanceWindowByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);
    static void TryShowBoosterRecommendWindow(BoosterType boosterType);

    // ---- At any time
    void TryShowStartLevelWindow() override;
    void TryShowStartLevelWindowWithRecommendation(BoosterType boosterType) override;
    void TryShowWinWindow(float delay);  // all others hide at once
    static void TryShowTripleTapWindow(const Engine::Callback<>& onWindowShown);

protected:
    void OnWindowHide(const Window_Hide& e) override;

private:
    Engine::Sequence _winDelay;
};

}  // namespace Zadodir
