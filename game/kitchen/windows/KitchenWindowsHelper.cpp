#include "game/kitchen/windows/KitchenWindowsHelper.h"

#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/places/IPlace.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"
#include "game/kitchen/windows/PauseWindow.h"
#include "game/kitchen/windows/PostLevelBoosterRecommendationWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/TripleTapWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/WindowEvents.h"

namespace Zadodir {

void KitchenWindowsHelper::OnWindowHide(const Window_Hide& e) {
    CommonWindowsHelper::OnWindowHide(e);
    if (Engine::Ref<PauseController> pause = PauseController::Instance())
        pause->UnpauseBy(*e.WindowController);
}

// ---- During the level

static bool IsLevelActive() {
    auto level = LevelProcessManager::Instance();
    return level && level->IsLevelActive();
}

// A window that is still closing opens again only afterwards, when the level may have ended.
template <class T>
static void ShowInLevel(WindowManager::Init<T> init) {
    const auto initInLevel = [init = std::move(init)](T& window) {
        if (IsLevelActive()) init(window);
    };
    if (IsLevelActive()) CommonWindowsHelper::ShowWindow<T>(initInLevel);
}

void KitchenWindowsHelper::TryShowPauseWindow() {
    ShowInLevel<PauseWindow>([](PauseWindow& window) { window.Init(); });
}

void KitchenWindowsHelper::TryShowLastChanceWindowByTime() {
    ShowInLevel<LoseLastChanceWindow>([](LoseLastChanceWindow& window) {
        window.Init();
        window.InitLoseByTime();
    });
}
void KitchenWindowsHelper::TryShowLastChanceWindowByVisitor() {
    ShowInLevel<LoseLastChanceWindow>([](LoseLastChanceWindow& window) {
        window.Init();
        window.InitLoseByVisitor();
    });
}
void KitchenWindowsHelper::TryShowLastChanceWindowByLimit(LevelLimitType type,
                                                          Engine::Ref<ILoseByLimitFixable> fixable) {
    ShowInLevel<LoseLastChanceWindow>([type, fixable](LoseLastChanceWindow& window) {
        window.Init();
        window.InitLoseByLimit(type, fixable);
    });
}

void KitchenWindowsHelper::TryShowBoosterRecommendWindow(BoosterType boosterType) {
    ShowInLevel<PostLevelBoosterRecommendationWindow>(
        [boosterType](PostLevelBoosterRecommendationWindow& window) {
            window.Init();
            window.InitForBooster(boosterType);
        });
}

// ---- At any time

void KitchenWindowsHelper::TryShowStartLevelWindow() {
    ShowWindow<StartLevelWindow>([](StartLevelWindow& window) {
        window.SetupFromKitchen();
        window.Controller()->Show();
    });
}
void KitchenWindowsHelper::TryShowStartLevelWindowWithRecommendation(BoosterType boosterType) {
    ShowWindow<StartLevelWindow>([boosterType](StartLevelWindow& window) {
        window.SetupFromKitchen();
        window.SetupRecommendation(boosterType);
        window.Controller()->Show();
    });
}

void KitchenWindowsHelper::TryShowWinWindow(float delay) {
    TryToHideAllWindows();
    _winDelay.Kill();
    _winDelay = Engine::Sequence::New("KitchenWindowsHelper")
                    .Wait(delay)
                    .Call({this, [] {
                               ShowWindow<WinWindow>([](WinWindow& window) {
                                   window.Init();
                                   window.Controller()->Show();
                               });
                           }});
}

void KitchenWindowsHelper::TryShowTripleTapWindow(const Engine::Callback<>& onWindowShown) {
    ShowWindow<TripleTapWindow>([onWindowShown](TripleTapWindow& window) {
        window.Init();
        window.Controller()->Show();
        onWindowShown();
    });
}

}  // namespace Zadodir
