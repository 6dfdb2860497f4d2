#include "game/room/tasks/TaskCompleteActionsManager.h"

#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "framework/events/EventManager.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/RoomSnapshot.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/effects/ImprovementEffectsManager.h"
#include "game/room/ending/EndEpisodeWindow.h"
#include "game/room/tasks/ProgressUI.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

TaskCompleteActionsManager::TaskCompleteActionsManager() {
    _subscriptions.When<TaskCompleted>(this, &TaskCompleteActionsManager::OnTaskCompleted);
}
// ---- The sequence after a task -----------------------------------------------------------------------

std::function<void()> TaskCompleteActionsManager::GoOn(Step next) {
    return [self = Ref<TaskCompleteActionsManager>(this), next, sequence = _sequence] {
        if (self && self->_sequence == sequence) ((*self).*next)();
    };
}

static void HideHud() {
    if (const Ref<UiManager> hud = UiManager::Instance()) UiExtensions::Hide(hud->GetAllUi());
}

void TaskCompleteActionsManager::OnTaskCompleted() {
    ++_sequence;
    HideHud();
    const auto effects = ImprovementEffectsManager::Instance();
    if (!effects) return;
    _changeOfRoom.End();
    _changeOfRoom.When<Window_Hide>(this, &TaskCompleteActionsManager::KeepHudAway);
    effects->GetCompleteEffectsPromise().Then(GoOn(&TaskCompleteActionsManager::ShowProgress));
}

// While the room changes, a closing window must not bring back the HUD.
void TaskCompleteActionsManager::KeepHudAway(const Window_Hide& e) {
    if (e.WindowController) e.WindowController->Hidden().Then(&HideHud);
}

void TaskCompleteActionsManager::ShowProgress() {
    _changeOfRoom.End();
    const auto goOn = GoOn(&TaskCompleteActionsManager::TryShowRewardOrDialogWindow);
    // `ShowTemporarily` also handles the rest of the HUD.
    if (const Ref<ProgressUI> bar = UiManager::FindUi<ProgressUI>()) {
        bar->ShowTemporarily().Then(goOn);
        return;
    }
    if (const Ref<UiManager> hud = UiManager::Instance()) UiExtensions::OnWindowHidden(hud->GetAllUi());
    goOn();
}

void TaskCompleteActionsManager::TryShowRewardOrDialogWindow() {
    const Ref<DialogManager> dialogs = DialogManager::Instance();
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!dialogs || !tasks) return;
    if (TutorialsManager::IsAnyActive()) {
        Engine::Tasks::Current().Start(this, GoOnAfterTutorial());
    } else if (tasks->IsAllTasksCompleted()) {
        ShowEnding();
    } else if (!dialogs->TryShowNextDialog()) {
        tasks->TryShowRewardWindow();  // after a dialog, DialogWindow calls this
    }
}

// Checks in every frame, because a tutorial that is broken off fires no `Tutorial_Complete`.
Engine::Task TaskCompleteActionsManager::GoOnAfterTutorial() {
    const std::function<void()> goOn = GoOn(&TaskCompleteActionsManager::TryShowRewardOrDialogWindow);
    while (TutorialsManager::IsAnyActive()) {
        co_await Engine::NextFrame();
    }
    goOn();
}

// ---- The restaurant is finished ----------------------------------------------------------------------

bool TaskCompleteActionsManager::IsEndingDue() const {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    const Ref<RoomCompleteController> show = Engine::Scenes::Current().Get<RoomCompleteController>();
    return tasks && tasks->IsEndingDue() && show && !show->IsLocked();
}

void TaskCompleteActionsManager::ShowEnding() {
    _endOfShow.When<Window_Hide>(this, &TaskCompleteActionsManager::OnWindowHide);
    EventManager::Fire(EndEpisodeAnimationRequest{});
}

void TaskCompleteActionsManager::OnWindowHide(const Window_Hide& e) {
    if (!e.WindowController || !e.WindowController->Get<EndEpisodeWindow>()) return;
    _endOfShow.End();
    if (const Ref<TaskManager> tasks = TaskManager::Instance()) tasks->EndingSeen();
    const auto giveReward = [] {
        const Ref<TaskManager> tasks = TaskManager::Instance();
        if (tasks) tasks->TryShowRewardWindow();
    };
    const Ref<DialogManager> dialogs = DialogManager::Instance();
    if (dialogs && !dialogs->TryShowNextDialog(giveReward)) giveReward();
}

void EpisodeLocation::Describe(Engine::Fields<EpisodeLocation>& f) {
    f.Value("name", &EpisodeLocation::LocationName);
    f.Value("camera", &EpisodeLocation::CameraPosition);
}

void RoomCompleteController::Describe(Engine::Fields<RoomCompleteController>& f) {
    PARTS(f, RoomSnapshot);
    f.List("locations", &RoomCompleteController::EpisodeLocations);
    f.Value("camera", &RoomCompleteController::MainCamera).Required();
}

bool RoomCompleteController::IsLocked() const {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    return !tasks || !tasks->IsAllTasksCompleted() || !Owner().IsActive();
}

void RoomCompleteController::Init(RoomStarter&) {
    EventManager::Subscribe<EndEpisodeAnimationRequest>(this, &RoomCompleteController::OnEndEpisode);
    EventManager::Subscribe<TaskCompleted>(this, &RoomCompleteController::FetchAssets);
    RoomSnapshot->Owner().SetActive(!IsLocked());
    FetchAssets();
}

// Loads the pictures of the restaurant's ending if the ending is due, or downloads them when at most
// `LastTasks` tasks are left.
void RoomCompleteController::FetchAssets() {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!tasks) return;
    if (tasks->IsEndingDue())
        _assets.Get();
    else if (!tasks->IsAllTasksCompleted() &&
             tasks->Tasks().size() <= tasks->CompletedTasks().size() + LastTasks)
        Tarvik::IBundlesLoader::Current().DownloadBundle(AssetsBundle, Tarvik::DownloadingOpts::Background());
}

// If its pictures don't arrive within `AssetsPatience` seconds, the ending starts without them.
void RoomCompleteController::OnEndEpisode() {
    if (IsLocked()) return;
    Engine::Promise<SharedAssets> pictures;
    const auto show = [self = Ref<RoomCompleteController>(this)](const SharedAssets& assets) {
        if (self) self->Show(assets ? assets : std::make_shared<const EndEpisodeAssetsHolder>());
    };
    pictures.Then(show);
    _assets.Get().PassTo(pictures);
    Engine::Tasks::Current().CallAfter(this, AssetsPatience, [pictures] { pictures.Resolve(); });
}
void RoomCompleteController::Show(const SharedAssets& assets) {
    Assets = assets;
    RoomSnapshot->Owner().SetActive(true);
    if (const Ref<RoomLevelManager> level = RoomLevelManager::Instance()) level->TryShowEndWindow(*this);
}

}  // namespace Zadodir
