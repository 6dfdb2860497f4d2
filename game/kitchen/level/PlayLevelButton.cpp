#include "game/kitchen/level/PlayLevelButton.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void PlayLevelButton::Started() {
    Get<ButtonWrapper>()->AddListener({this, &PlayLevelButton::OnClick});
}

void PlayLevelButton::OnClick() {
    if (auto level = GameState::TryGetManager<BaseLevelManager>()) level->ShowStartLevelWindow();
}

}  // namespace Zadodir
