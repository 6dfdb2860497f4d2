#include "game/tutorial/handlers/KitchenFeatureTutorials.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/windows/KitchenTopUI.h"
#include "game/kitchen/windows/LevelTypeUI.h"

namespace Zadodir {

using Engine::Ref;

void TimerLevelTutorialHandler::InitTutorial() {
    const Ref<KitchenLevelManager> level = GameState::TryGetManager<KitchenLevelManager>();
    const Ref<KitchenTopUI> hud = Engine::Scenes::Current().Get<KitchenTopUI>();
    if (!level || level->LevelType() != LevelType::Time || !hud) return;
    const Targets clock{&hud->LevelTypeUI->LevelTypeView()->Owner()};
    if (!TryStartStep(0, clock)) return;
    PauseLevel();
    FinishVisitors();
    UpdateNextFrame(clock);
}

}  // namespace Zadodir
