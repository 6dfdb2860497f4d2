#include "game/room/RoomNextLevelButton.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/EpisodesButton.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

void RoomNextLevelButton::Describe(Engine::Fields<RoomNextLevelButton>& f) {
    f.Base<NextLevelButton>();
    f.Value("finger", &RoomNextLevelButton::Finger);
}

void RoomNextLevelButton::Init() {
    NextLevelButton::Init();
    if (Finger) Finger->SetActive(false);
    Tarvik::EventManager::Subscribe<UiShown>(this, &RoomNextLevelButton::OnUiShown);
    Button->RemoveAllAndAddListener({this, &RoomNextLevelButton::OnClick});
}

void RoomNextLevelButton::OnUiShown(const UiShown& e) {
    if (!Finger || e.Ui != Engine::Ref<BaseUI>(this)) return;
    Finger->SetActive(false);
    Run(PointAtIt());
}
// While a tutorial runs, its own hand points at something else.
Engine::Task RoomNextLevelButton::PointAtIt() {
    do {
        co_await Engine::Seconds(FingerDelay);
    } while (TutorialsManager::IsAnyActive());
    const Engine::Ref<EpisodesButton> map = UiManager::FindUi<EpisodesButton>();
    Finger->SetActive(!map || !map->IsInviting());
}

void RoomNextLevelButton::OnClick() {
    if (Finger) Finger->SetActive(false);
    if (const Engine::Ref<BaseLevelManager> level = LevelManager()) level->ShowStartLevelWindow();
}

}  // namespace Zadodir
