#include "game/room/RoomNextLevelButton.h"

#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void RoomNextLevelButton::Init() {
    NextLevelButton::Init();
    Button->RemoveAllAndAddListener({this, &RoomNextLevelButton::OnClick});
}

void RoomNextLevelButton::OnClick() {
    if (const Engine::Ref<BaseLevelManager> level = LevelManager()) level->ShowStartLevelWindow();
}

}  // namespace Zadodir
