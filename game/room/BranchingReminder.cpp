#include "game/room/BranchingReminder.h"

#include "engine/input/Input.h"
#include "engine/object/Object.h"
#include "engine/time/Clock.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/RoomNextLevelButton.h"
#include "game/room/tasks/TasksButton.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void BranchingReminder::Describe(Engine::Fields<BranchingReminder>& f) {
    f.Value("until_level", &BranchingReminder::MaxLevelIndex);
    f.Value("interval", &BranchingReminder::Interval);
    f.Value("time", &BranchingReminder::AnimDuration);
}

void BranchingReminder::Created() {
    EventManager::Subscribe<Scene_LoadCompleted>(this, &BranchingReminder::OnSceneLoaded);
    EventManager::Subscribe<Window_Appear>(this, &BranchingReminder::Reset);
}

void BranchingReminder::OnSceneLoaded(const Scene_LoadCompleted& e) {
    const Ref<RoomLevelManager> level = RoomLevelManager::Instance();
    _isOn = e.SceneName.Type == SceneType::Room && level && level->CurrentLevelId.LevelIndex < MaxLevelIndex;
    if (!_isOn) SwitchOff();
}

void BranchingReminder::SwitchOff() {
    Reset();
    _isOn = false;
}

void BranchingReminder::Reset() {
    _seq.Kill();
    if (_shaken) _shaken->Owner().SetLocalScale({1, 1, 1});
    _shaken = {};
    _waited = 0;
}

void BranchingReminder::Step() {
    if (!_isOn) return;
    const bool isBusy = Engine::Input::Current().IsAnythingDown() || WindowManager::Current().HasWindows();
    if (isBusy) return Reset();
    _waited += Engine::Clock::Current().Delta();
    if (_waited >= Interval && !_shaken) Remind();
}

void BranchingReminder::Remind() {
    if (TutorialsManager::IsAnyActive()) return;
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (tasks && tasks->IsAnyTaskAffordable())
        _shaken = UiManager::FindUi<TasksButton>();
    else
        _shaken = UiManager::FindUi<RoomNextLevelButton>();
    if (!_shaken) return;
    const Ref<Engine::Object> button = &_shaken->Owner();
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Append(PunchScale(button, {0.1f, 0.1f}, AnimDuration, {.Swings = 1}))
        .Wait(AnimDuration)
        .Loops(Engine::Endless);
}

}  // namespace Zadodir
