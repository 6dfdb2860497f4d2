#include "game/room/RoomNextLevelButton.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/EpisodesButton.h"
#include "game/room/tasks/TaskManager.h"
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
    if (e.Ui != Engine::Ref<BaseUI>(this) || !Finger) return;
    Finger->SetActive(false);
    _pointing.Stop();
    _pointing = Run(PointAtIt());
}
Engine::Task RoomNextLevelButton::PointAtIt() {
    co_await Engine::Seconds(FingerDelay);
    // Who has stars for a task, or can open another restaurant, is shown the way there instead.
    const auto tasks = TaskManager::Instance();
    const auto restaurants = UiManager::FindUi<EpisodesButton>();
    const bool isNeededElsewhere =
        (tasks && tasks->IsAnyTaskAffordable()) || (restaurants && restaurants->IsActiveAttention());
    if (!isNeededElsewhere) Finger->SetActive(true);
}

void RoomNextLevelButton::OnClick() {
    _pointing.Stop();
    if (Finger) Finger->SetActive(false);
    if (const Engine::Ref<BaseLevelManager> level = LevelManager()) level->ShowStartLevelWindow();
}

}  // namespace Zadodir
