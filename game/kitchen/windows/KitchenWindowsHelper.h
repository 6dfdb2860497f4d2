// Opens windows in a kitchen, such as PauseWindow and WinWindow.
#pragma once

#include "engine/tween/Tween.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

class ILoseByLimitFixable;

class KitchenWindowsHelper final : public CommonWindowsHelper {
public:
    static Engine::Ref<KitchenWindowsHelper> Instance() { return FindManager<KitchenWindowsHelper>(); }

    static constexpr float WinWindowShowDelay = 2;  // seconds after the last guest has left

    // ---- Only during the level
    static void TryShowPauseWindow();
    static void TryShowLastChanceWindowByTime();
    static void TryShowLastChanceWindowByVisitor();
    static void TryShowLastChanceWindowByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);
    static void TryShowBoosterRecommendWindow(BoosterType boosterType);

    // ---- At any time
    void TryShowStartLevelWindow() override;
    void TryShowStartLevelWindowWithRecommendation(BoosterType boosterType) override;
    void TryShowWinWindow(float delay);  // opens the window after `delay` seconds
    static void TryShowTripleTapWindow(const Engine::Callback<>& onWindowShown);

protected:
    void OnWindowHide(const Window_Hide& e) override;

private:
    Engine::OwnedSequence _winDelay;
};

}  // namespace Zadodir
