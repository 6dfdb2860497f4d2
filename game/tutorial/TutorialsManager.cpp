/*
 * Connects the tutorial data, the handlers that teach and the view that shows their steps. Init
 * prepares a handler for each tutorial that is due, and changes of state or progress repeat that
 * pass. A handler then asks TryStartTutorial to show a step, which is recorded once it is on
 * screen, and CompleteTutorial stores the completion, shuts the handler down and closes its view.
 * Progress and view are reached through TutorialsController, the handlers through _handlers.
 * DeInit leaves _handlers null, so after it no tutorial can be prepared or completed by name.
 */
#include "game/tutorial/TutorialsManager.h"

#include "engine/core/Text.h"
#include "engine/object/Scene.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/GameState.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/handlers/CookingTutorials.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

static TutorialsController& Controller() {
    return GameState::Instance().Get<TutorialsController>();
}

TutorialsManager::TutorialsManager(std::string restaurantName)
    : _handlers(Engine::MakeOwned<TutorialHandlersBox>()), _restaurantName(std::move(restaurantName)) {}

void TutorialsManager::Init() {
    // Subscribed before InitTutorials lets the handlers make their own subscriptions, because a
    // handler that reacts to a new window may ask TopWindow for it.
    _subscriptions.When<Window_Appear>(
        this, [this](const Window_Appear& e) { _newestWindow = e.WindowController; });
    InitTutorials();
    KillOtherViews();
    _subscriptions.When<Tutorials_StateChanged>(this, &TutorialsManager::OnStateChanged);
    _subscriptions.When<UpdateProgress>(this, &TutorialsManager::OnProgress);
}

void TutorialsManager::DeInit() {
    BaseManager::DeInit();
    EndView();  // before the handlers are destroyed, as a custom view needs its handler to undo its changes
    // The member is null before the handlers shut down, so a call that comes back here meanwhile
    // finds no active handler. The box itself lives until the end of this statement.
    if (const auto handlers = std::exchange(_handlers, nullptr)) handlers->DeInit();
}

// ---- Preparing tutorials -----------------------------------------------------------------------------

void TutorialsManager::InitTutorials() {
    // Can run many times in a scene: from Init, when tutorials are switched on and after progress.
    // Each pass looks at the whole list again and skips what is shown already or needs a higher
    // level.
    const TutorialsController& controller = Controller();
    if (!controller.Enabled() || !_handlers) return;
    for (const TutorialInfo& info : controller.GetAllTutorials(_restaurantName)) {
        if (controller.IsShownTutorial(info) || !controller.IsRequiredLevelReached(info)) continue;
        const TutorialsController::Settings settings = controller.GetTutorialSettings(info);
        // No settings means no steps to show. The tutorial is passed over for now, and a later
        // pass can still pick it up.
        if (!settings) continue;
        // A tutorial that names a machine in its data needs no class of its own. The search
        // beforehand keeps a repeated pass from adding a second handler for the same name and
        // restaurant.
        if (!info.Machine.empty() && !_handlers->FindHandler(info.Name, info.Restaurant))
            _handlers->AddTutorialHandler(Engine::MakeOwned<MachineTutorialHandler>(info));
        if (const Ref<BaseTutorialHandler> handler = _handlers->FindHandler(info.Name, info.Restaurant))
            handler->Init(settings, info);
        else
            Log::TraceErrorFormat(GameLogTag::Manager, "TutorialHandler for {0}({1}) is null", info.Name,
                                  info.Restaurant);
    }
}

void TutorialsManager::OnStateChanged(const Tutorials_StateChanged& e) {
    // Switching off only shuts the tutorials down and keeps the box, so that switching on can
    // prepare the same handlers again.
    if (e.Enabled)
        InitTutorials();
    else if (_handlers)
        _handlers->DeInitTutorials();
}

// Prepares tutorials for the next level.
void TutorialsManager::OnProgress() {
    const SceneName scene = GameState::Instance().Get<SceneController>().GetCurrentScene();
    if (!Controller().Enabled() || !TutorialsController::CanLoadTutorialSettings(scene)) return;
    // Loading may outlast this manager or its scene. The callback therefore captures nothing, asks
    // for the present instance and scene, and repeats the checks made above.
    const auto arm = [] {
        const Ref<TutorialsManager> manager = TutorialsManager::Instance();
        const SceneName now = GameState::Instance().Get<SceneController>().GetCurrentScene();
        if (manager && Controller().Enabled() && TutorialsController::CanLoadTutorialSettings(now))
            manager->InitTutorials();
    };
    // A failed load is only logged, and the handlers stay as the last pass left them.
    Controller().LoadTutorials(scene).Then(arm).Catch(
        [](const std::exception& failure) { Log::TraceError(GameLogTag::Manager, failure.what()); });
}

// ---- The active tutorial -----------------------------------------------------------------------------

Ref<TutorialView> TutorialsManager::TutorialView() {
    return Controller().TutorialView();
}
Ref<BaseTutorialHandler> TutorialsManager::ActiveTutorialHandler() const {
    return _handlers ? _handlers->ActiveHandler() : nullptr;
}
bool TutorialsManager::IsActiveTutorial() const {
    // Inside the class the method TutorialView hides the type of the same name, hence the
    // qualified name here.
    const Ref<Zadodir::TutorialView> view = TutorialView();
    // Either half is enough. A view put away by HideCurrentTutorial no longer counts, but the
    // handler behind it still does.
    return (view && view->Owner().IsActive()) || ActiveTutorialHandler();
}
bool TutorialsManager::IsAnyActive() {
    const Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    return tutorials && tutorials->IsActiveTutorial();
}

bool TutorialsManager::TryStartTutorial(BaseTutorialHandler& handler, const Targets& targets) {
    if (SuppressTutorials) return false;
    // Logs the reason and, through the comma operator, yields false. Refusals that belong to
    // normal play return false without a log entry.
    const auto refuse = [](std::string_view why) { return Log::TraceError(GameLogTag::Manager, why), false; };
    if (!handler.TutorialSettings) return refuse("TutorialSettings is null");
    if (IsShownTutorial(handler)) return false;
    if (handler.IsActiveOtherTutorial())
        return refuse(Engine::Format("Trying to start a tutorial {0}, but another is already active",
                                     handler.TutorialName()));
    // Steps count from 0: with a StepCount of 3 the indexes 0 to 2 can be shown, and 3 is refused.
    if (handler.CurrentStepIndex >= handler.TutorialSettings->StepCount()) return false;
    const Ref<Zadodir::TutorialView> view = TutorialView();
    if (!view) return refuse("TutorialView is null");
    view->Show(handler, targets);
    // Comes after Show, so a refused step never counts as the last one shown.
    Controller().SetupLastShownStep(handler.TutorialName(), handler.CurrentStepIndex, handler.Restaurant());
    return true;
}

void TutorialsManager::CompleteTutorial(Ref<BaseTutorialHandler> handler) {
    if (!handler) return Log::TraceError(GameLogTag::Manager, "TutorialHandler is null");
    // Must be read before DeInitHandler, which may end the handler's activity. Only the active
    // tutorial closes the view: a booster tutorial completes its parent while its own first step
    // is on screen, and that step has to stay.
    const bool wasActive = ActiveTutorialHandler() == handler;
    Controller().CompleteTutorial(handler->TutorialName(), handler->Restaurant());
    handler->DeInitHandler();
    if (wasActive) EndView();
}

void TutorialsManager::CompleteTutorial(const std::string& tutorialName, const std::string& restaurant) {
    // An empty name is ignored quietly, while a name without a handler reaches the other overload
    // as null and is logged there.
    if (tutorialName.empty() || !_handlers) return;
    CompleteTutorial(_handlers->FindHandler(tutorialName, restaurant));
}

// ---- The view ----------------------------------------------------------------------------------------

void TutorialsManager::HideCurrentTutorial() {
    // Only deactivates the object, so ShowCurrentTutorial can bring the same step back. EndView is
    // the call that ends the display.
    if (const Ref<Zadodir::TutorialView> view = TutorialView()) view->Owner().SetActive(false);
}
void TutorialsManager::ShowCurrentTutorial() {
    if (const Ref<Zadodir::TutorialView> view = TutorialView()) view->Owner().SetActive(true);
}
void TutorialsManager::EndView() {
    if (const Ref<Zadodir::TutorialView> view = TutorialView()) view->Hide();
}
void TutorialsManager::AllowSkipTutorial() {
    if (const Ref<Zadodir::TutorialView> view = TutorialView()) view->ShowSkipButton();
}
Ref<WindowController> TutorialsManager::TopWindow() const {
    // The newest window wins while it can be used, even if WindowManager doesn't name it as
    // current yet. Once it is gone or blocked, WindowManager decides.
    const bool isOnTop = _newestWindow && _newestWindow->IsInteractable();
    return isOnTop ? _newestWindow : WindowManager::Current().CurrentWindow();
}
void TutorialsManager::KillOtherViews() {
    // Keeps just the view that TutorialsController knows. If it knows none, each view found in the
    // scene is destroyed.
    for (const Ref<Zadodir::TutorialView>& view : Engine::Scenes::Current().All<Zadodir::TutorialView>())
        if (view != TutorialView()) view->Owner().Destroy();
}

// ---- Queries -----------------------------------------------------------------------------------------

bool TutorialsManager::IsShownTutorial(const std::string& tutorialName, const std::string& restaurantName) {
    return Controller().IsShownTutorial(tutorialName, restaurantName);
}
bool TutorialsManager::IsShownRequirementTutorials(const TutorialInfo& info) {
    // A tutorial without requirements passes, as all_of is true for an empty list.
    return std::ranges::all_of(info.RequirementTutorials, [](const RequirementTutorialInfo& required) {
        return IsShownTutorial(required.Name, required.Restaurant);
    });
}
int32_t TutorialsManager::GetLastShownStep(const std::string& tutorialName,
                                           const std::string& restaurantName) {
    return Controller().GetLastShownStep(tutorialName, restaurantName);
}

std::optional<TutorialInfo> TutorialsManager::GetTutorialInfoByName(const std::string& name) const {
    if (!Controller().Enabled()) return {};
    // The first entry with this name wins. Its restaurant isn't compared, so a name should be
    // unique within the list for _restaurantName.
    for (TutorialInfo& info : Controller().GetAllTutorials(_restaurantName))
        if (info.Name == name) return std::move(info);
    return {};
}

// Builds the key of a step's text: step 0 of NoOvercook in Daybreak gives
// "Tutorials.Daybreak.NoOvercook.Step_0".
static std::string TextId(const BaseTutorialHandler& handler, int32_t step) {
    return Engine::Format(TutorialsManager::LocaleIdFormat, handler.Restaurant(), handler.TutorialName(),
                          step);
}
std::string TutorialsManager::GetTextForBubble(const BaseTutorialHandler& handler, int32_t step) {
    return LocaleController::Translate(TextId(handler, step));
}
std::string TutorialsManager::GetTextForBubble(const BaseTutorialHandler& handler, int32_t step,
                                               std::string_view argument) {
    // The argument goes into the translated text, not into its key.
    return LocaleController::TranslateFormat(TextId(handler, step), argument);
}

}  // namespace Zadodir
