#include "game/kitchen/windows/KitchenWindowsHelper.h"

#include "game/core/state/GameState.h"
#include "game/events/WindowEvents.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/PauseController.h"
#include "game/kitchen/places/IPlace.h"

namespace Zadodir {

void KitchenWindowsHelper::OnWindowHide(const Window_Hide& e) {
    if (Engine::Ref<PauseController> pause = PauseController::Instance())
        pause->UnpauseBy(*e.WindowController);
}

// Their windows are still to come. Until then a level that has run out ends as it stands.
static void EndLevel() {
    if (auto level = GameState::TryGetManager<LevelProcessManager>()) level->StartCompleteLevel(true);
}

void KitchenWindowsHelper::TryShowPauseWindow() {}
void KitchenWindowsHelper::TryShowLastChanceWindowByTime() {
    EndLevel();
}
void KitchenWindowsHelper::TryShowLastChanceWindowByVisitor() {
    EndLevel();
}
void KitchenWindowsHelper::TryShowLastChanceWindowByLimit(LevelLimitType, Engine::Ref<ILoseByLimitFixable>) {
    EndLevel();
}

static void LeaveKitchen() {
    if (auto level = GameState::TryGetManager<KitchenLevelManager>()) level->ExitLevel();
}

void KitchenWindowsHelper::TryShowStartLevelWindow() {
    LeaveKitchen();
}
void KitchenWindowsHelper::TryShowStartLevelWindowWithRecommendation(BoosterType) {
    LeaveKitchen();
}
void KitchenWindowsHelper::TryShowWinWindow(float) {
    LeaveKitchen();
}
void KitchenWindowsHelper::TryShowBoosterRecommendWindow(BoosterType) {}
void KitchenWindowsHelper::TryShowTripleTapWindow(const Engine::Callback<>&) {}

}  // namespace Zadodir
