#include "game/kitchen/level/PlayLevelButton.h"

#include "game/core/player/ProgressController.h"
#include "game/core/scenes/loading/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void PlayLevelButton::Started() {
    Get<ButtonWrapper>()->AddListener({this, &PlayLevelButton::OnClick});
}

bool PlayLevelButton::StartNextLevel() {
    const LoadingService& loading = BrothwickContext::Instance().LoadingService();
    if (loading.LoadingInProcess() && loading.LastTargetScene().Type == SceneType::Kitchen)
        return false;  // a hasty second tap
    const ProgressController& progress = GameState::Instance().ProgressController();
    const LevelId level = progress.GetCurrentEpisodeLevel(progress.CurrentEpisode().KitchenName);
    LevelController& levels = GameState::Instance().LevelController();
    if (!levels.CanStartLevel(level)) return false;
    levels.StartLevel(level, {});
    return true;
}

void LeaveLevelButton::Started() {
    Get<ButtonWrapper>()->AddListener({this, &LeaveLevelButton::OnClick});
}

void LeaveLevelButton::OnClick() {
    if (auto level = GameState::TryGetManager<LevelProcessManager>()) level->LeaveLevel(true);
}

}  // namespace Zadodir
