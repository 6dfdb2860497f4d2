#include "game/kitchen/level/TripleTapManager.h"

#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/TripleTapController.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/messages/LevelEvents.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

static TripleTapController& Controller() {
    return GameState::Instance().Get<TripleTapController>();
}

TripleTapManager::TripleTapManager() {
    _subscriptions.When<LevelAttempt_LimitViolated>(this, &TripleTapManager::OnLimitViolated);
}

void TripleTapManager::OnLimitViolated(const LevelAttempt_LimitViolated& e) {
    if (e.LimitType == LevelLimitType::trash) Controller().OnTrashLimitViolated();
}

bool TripleTapManager::ShouldShowTripleTapWindow() const {
    return Controller().ShouldShowTripleTapWindow() && !TutorialsManager::IsAnyActive();
}

void TripleTapManager::TryShowTripleTapWindow() {
    KitchenWindowsHelper::TryShowTripleTapWindow({&Controller(), &TripleTapController::OnTutorialWasShown});
}

}  // namespace Zadodir
