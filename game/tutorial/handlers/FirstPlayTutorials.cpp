#include "game/tutorial/handlers/FirstPlayTutorials.h"

#include "engine/object/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/EpisodeItemView.h"
#include "game/meta/episodes/EpisodesButton.h"
#include "game/meta/episodes/EpisodesWindow.h"
#include "game/room/RoomNextLevelButton.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/dialogs/DialogWindow.h"
#include "game/room/improvements/ImprovementWindow.h"
#include "game/room/items/RoomItemAnimations.h"
#include "game/room/items/RoomItemController.h"
#include "game/room/items/TapProvider.h"
#include "game/room/tasks/ImprovementPointsUI.h"
#include "game/room/tasks/TaskManager.h"
#include "game/room/tasks/TasksButton.h"
#include "game/room/tasks/TasksWindow.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

// ---- The way to the first level ----------------------------------------------------------------------

static bool IsIntroShown() {
    const Ref<DialogManager> dialogs = DialogManager::Instance();
    return dialogs && dialogs->IsDialogShownAlready("Daybreak", "Intro");
}

void FirstStartKitchenTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        // A player who is in the kitchen needn't be led there.
        if (e.SceneType == SceneType::Kitchen) TryCompleteTutorial(true);
        if (e.SceneType == SceneType::Room && DialogManager::Instance()) OnRoom();
        return true;
    });
}

void FirstStartKitchenTutorialHandler::OnRoom() {
    if (IsIntroShown()) {
        const Ref<RoomNextLevelButton> play = FindUi<RoomNextLevelButton>();
        if (!play || !TryStartStep(0, At(play->TextWrapper))) return;
    } else {
        When<Window_Hide>([this](const Window_Hide& e) {
            if (Has<DialogWindow>(e.WindowController) && IsIntroShown()) TryStartStep(0);
        });
        When<UiShown>([this](const UiShown& e) {
            const Ref<RoomNextLevelButton> play = e.Ui.As<RoomNextLevelButton>();
            if (CurrentStepIndex == 0 && play) UpdateCurrentTargets(At(play->TextWrapper));
        });
    }
    When<Window_Appear>([this](const Window_Appear& e) {
        if (Has<StartLevelWindow>(e.WindowController)) TryStartStep(1);
    });
    When<Window_Show>([this](const Window_Show& e) {
        const Ref<StartLevelWindow> window = e.WindowController->Get<StartLevelWindow>();
        if (CurrentStepIndex != 1 || !window) return;
        // Not only at the end of the opening animation: the player may be quicker.
        UpdateCurrentTargets(At(window->PlayButton));
        WhenClicked(window->PlayButton, [this] { TryCompleteTutorial(true); });
    });
}

void FirstWinTutorialHandler::Init() {
    const auto point = [this] {
        const Ref<WinWindow> window = GetCurrentWindow<WinWindow>();
        if (!window || !window->ContinueButton->Button()->IsInteractable()) return;
        TryStartStep(0, At(window->ContinueButton));
        WhenClicked(window->ContinueButton, [this] { TryCompleteTutorial(true); });
    };
    When<Window_Show>([this, point] { AfterReal(Delay, {this, point}); });
}

// ---- The first task ----------------------------------------------------------------------------------

void FirstTaskTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        if (e.SceneType != SceneType::Room || !TryStartTutorial()) DeInit();
    });
    WhenTapped([this] {
        if (!TryStartStep(1, At(FindUi<ImprovementPointsUI>()))) TryStartStep(2, At(FindUi<TasksButton>()));
    });
    When<Window_Appear>([this](const Window_Appear& e) {
        if (CurrentStepIndex == 2 && Has<TasksWindow>(e.WindowController)) UpdateCurrentTargets();
    });
    When<Window_Show>([this](const Window_Show& e) {
        if (Has<TasksWindow>(e.WindowController)) ShowCard();
    });
    When<Window_Hide>([this](const Window_Hide& e) {
        if (IsTutorialActive() && Has<TasksWindow>(e.WindowController) && !TryCompleteTutorial(false))
            LetGo();
    });
}

bool FirstTaskTutorialHandler::TryStartAtStars() {
    const Ref<ImprovementPointsUI> stars = FindUi<ImprovementPointsUI>();
    return TaskManager::Instance() && stars && TryStartStep(0, At(stars));
}

bool FirstTaskTutorialHandler::TryStartTutorial() {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    if (!tasks || tasks->TaskPoints() <= 0) return false;
    const TaskManager::Infos active = tasks->GetActiveTasks(false);
    return std::ranges::any_of(active, [](auto& task) { return task->Equals("Clean"); }) && TryStartAtStars();
}

std::vector<Ref<TaskItem>> FirstTaskTutorialHandler::Cards() {
    const Ref<TasksWindow> window = GetCurrentWindow<TasksWindow>();
    return window ? window->ItemsHolder->TaskItems() : std::vector<Ref<TaskItem>>();
}
void FirstTaskTutorialHandler::ShowCard() {
    const auto cards = Cards();
    TryStartStep(3, cards.empty() ? Targets() : At(cards.front()));
}

// Without a task that can be paid, the last card's button leads to the level that brings more stars.
void FirstTask1TutorialHandler::ShowCard() {
    const auto isThere = [](const Ref<TaskItem>& card) { return card->Owner().IsActive(); };
    const auto canBePaid = [](const Ref<TaskItem>& card) {
        return card->PerformTaskButton->Owner().IsActive();
    };
    const auto point = [=, this] {
        if (!CanStartStep(3) || !GetCurrentWindow<TasksWindow>()) return;
        const auto cards = Cards();
        auto last = std::find_if(cards.rbegin(), cards.rend(), canBePaid);
        if (last == cards.rend()) last = std::find_if(cards.rbegin(), cards.rend(), isThere);
        if (last == cards.rend()) return SkipTutorial();  // all tasks are done
        const Engine::Object& card = (*last)->Owner();
        if (const auto list = card.GetAbove<Engine::ScrollView>()) list->ScrollTo(card.LocalRect(), card);
        TryStartStep(3, At(*last));
    };
    AfterReal(Delay, {this, point});
}

void FirstTaskGuideTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        if (e.SceneType != SceneType::Room) return DeInit();
        const Ref<TasksButton> button = FindUi<TasksButton>();
        const bool hasTasks = button && button->Owner().IsActiveSelf();
        if (!IsDue() || !hasTasks || !TryStartStep(0, At(button))) return;
        WhenClicked(button->Get<ButtonWrapper>(), [this] { TryCompleteTutorial(true); });
    });
}

bool FirstTaskPrestigeTutorialHandler::IsDue() const {
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    return level && level->CurrentLevelId.IsPrestigeLevel();
}

// ---- Another restaurant ------------------------------------------------------------------------------

static bool CanLeaveFor(const Ref<EpisodesButton>& button) {
    return button && button->IsShown() && button->IsActiveAttention() &&
           !WindowManager::Current().HasWindows();
}

void SelectNewEpisodeTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        if (e.SceneType != SceneType::Room) return true;
        const Ref<EpisodesButton> button = FindUi<EpisodesButton>();
        if (CanLeaveFor(button))
            TryStartStep(0, At(button));
        else
            When<UiShown>([this](const UiShown& shown) {
                const Ref<EpisodesButton> now = shown.Ui.As<EpisodesButton>();
                const Ref<TaskManager> tasks = TaskManager::Instance();
                // A reward for completed tasks comes first.
                if (CanLeaveFor(now) && tasks && !tasks->ShouldShowTaskRewardWindow())
                    TryStartStep(0, At(now));
            });
        When<Window_Appear>([this](const Window_Appear& appear) {
            if (Has<EpisodesWindow>(appear.WindowController)) OnWindow(appear.WindowController);
        });
        return true;
    });
}

void SelectNewEpisodeTutorialHandler::OnWindow(const Ref<WindowController>& controller) {
    TryStartStep(1);
    When(controller->Get<EpisodesWindow>()->OnShownEpisodesItems, [this](const EpisodesWindow::Items& items) {
        if (CurrentStepIndex != 1) return true;
        const auto find = [&](const char* name) {
            const auto found =
                std::ranges::find_if(items, [&](auto& each) { return each->EpisodeName == name; });
            return found == items.end() ? nullptr : *found;
        };
        const Ref<EpisodeItemView> first = find(FirstEpisode), second = find(SecondEpisode);
        if (!first || !second) return TryCompleteTutorial(true), true;
        UpdateCurrentTargets(At(first));
        WhenClicked(first->Button, [=, this] {
            if (!second) return TryCompleteTutorial(true), true;
            if (!TryStartStep(2, At(second))) return false;
            WhenClicked(second->Button, [this] { TryCompleteTutorial(false); });
            return true;
        });
        return true;
    });
}

// ---- Premium looks -----------------------------------------------------------------------------------

void PremiumImprovementTutorialHandler::Init() {
    When<ImprovementWindow_Shown>([this](const ImprovementWindow_Shown& e) {
        if (e.ImprovementName != ImprovementName) return;
        if (!IsAffordable() || !TryStartStep(0)) DeInit();
    });
    WhenTapped([this] {
        const Ref<ImprovementWindow> window = GetCurrentWindow<ImprovementWindow>();
        Ref<ImprovementVariantButton> premium;
        if (window)
            for (const Ref<ImprovementVariantButton>& item : window->Items())
                if (!premium && item->ImprovementVariant() && item->ImprovementVariant()->IsPremium())
                    premium = item;
        const Ref<ButtonWrapper> accept = window ? window->Accept : nullptr;
        if (TryStartStep(2, At(accept, accept))) return;
        if (!TryStartStep(1, At(premium))) return void(TryCompleteTutorial(false));
        // The present is chosen for the player, as this step takes no tap on it.
        if (premium) premium->OnClick().Fire();
    });
    When<ImprovementChanged>([this](const ImprovementChanged& e) {
        if (e.Name != ImprovementName) return;
        const Ref<Engine::Object> target = PremiumAnimation();
        if (!target) return SkipTutorial();  // another look was chosen than the present
        if (TryStartStep(3, At(target))) _listener = target->GetAbove<RoomItemTapListener>();
        LockLongClick(true);
    });
    When<RoomClickAnimation_Play>([this] {
        TryStartStep(4, At(PremiumAnimation()));
        LockLongClick(false);
    });
    OnRelease([this] {
        LockLongClick(false);
        _listener = nullptr;
    });
}

bool PremiumImprovementTutorialHandler::IsAffordable() {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    const TaskManager::Info task = tasks ? tasks->GetTaskInfo(ImprovementName) : nullptr;
    return task && !tasks->IsTaskCompleted(*task) && tasks->IsEnoughStars(*task);
}

Ref<Engine::Object> PremiumImprovementTutorialHandler::PremiumAnimation() {
    for (const Ref<RoomItemController>& item : Engine::Scenes::Current().All<RoomItemController>())
        if (item->Improvement == ImprovementName)
            if (const auto animation = item->Owner().GetBelow<RoomClickAnimation>())
                return &animation->Owner();
    return nullptr;
}

void PremiumImprovementTutorialHandler::LockLongClick(bool lock) {
    if (_listener) _listener->LongClickLocked = lock;
}

}  // namespace Zadodir
