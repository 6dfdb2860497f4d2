#include "game/tutorial/BaseTutorialHandler.h"

#include "engine/input/Input.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/ExitConfirmationWindow.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Referable;

Ref<TutorialsManager> BaseTutorialHandler::GetTutorialsManager() {
    return TutorialsManager::Instance();
}

bool BaseTutorialHandler::IsActiveOtherTutorial() const {
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    const Ref<BaseTutorialHandler> active = manager ? manager->ActiveTutorialHandler() : nullptr;
    return active && active.Get() != this;
}

std::string BaseTutorialHandler::GetTextForBubble() {
    return TutorialsManager::GetTextForBubble(*this, CurrentStepIndex);
}

// ---- Start and end -----------------------------------------------------------------------------------

void BaseTutorialHandler::Init(std::shared_ptr<const Zadodir::TutorialSettings> tutorial,
                               const TutorialInfo& info) {
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    if (!manager || TutorialSettings || info.Name != TutorialName() || info.Restaurant != Restaurant() ||
        !manager->IsShownRequirementTutorials(info))
        return;
    TutorialSettings = std::move(tutorial);
    if (!IsActiveOtherTutorial()) Init();
}

void BaseTutorialHandler::DeInitHandler() {
    if (!TutorialSettings) return;
    DeInit();
    Reset();
    TutorialSettings.reset();
}

void BaseTutorialHandler::DeInit() {
    _subscriptions.End();
    _attempt = Engine::MakeOwned<Referable>();
    const auto undo = std::exchange(_undo, {});
    for (size_t i = undo.size(); i-- > 0;) undo[i]();
}

void BaseTutorialHandler::Reset() {
    CurrentStepIndex = -1;
    _stepStartTime = -1;
    _tapCount = 0;
    _lostTime = 0;
    _targets.clear();
    _watch.reset();
}

// ---- Steps -------------------------------------------------------------------------------------------

bool BaseTutorialHandler::TryStartStep(int32_t index, const Targets& targets) {
    return CanStartStep(index) && StartStep(index, targets);
}
bool BaseTutorialHandler::ForceStartStep(int32_t index, const Targets& targets) {
    return !IsActiveOtherTutorial() && StartStep(index, targets);
}
void BaseTutorialHandler::UpdateCurrentTargets(const Targets& targets) {
    if (IsTutorialActive() && !IsActiveOtherTutorial()) StartStep(CurrentStepIndex, targets);
}
void BaseTutorialHandler::PointWhenShown(const Ref<BaseUI>& part) {
    if (part->IsShown() && !part->IsSequencePlaying()) return UpdateCurrentTargets(At(part));
    When<UiShown>([this, part, step = CurrentStepIndex](const UiShown& e) {
        if (CurrentStepIndex != step || e.Ui != part) return false;
        UpdateCurrentTargets(At(part));
        return true;
    });
}
void BaseTutorialHandler::UpdateNextFrame(const Targets& targets) {
    After(0, {this, [this, targets, step = CurrentStepIndex] {
                  if (step == CurrentStepIndex) UpdateCurrentTargets(targets);
              }});
}

bool BaseTutorialHandler::StartStep(int32_t index, const Targets& targets) {
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    if (!manager || manager->IsShownTutorial(*this)) return false;
    // Set before TryStartTutorial, as the view shows the step with this index.
    const int32_t before = std::exchange(CurrentStepIndex, index);
    if (!manager->TryStartTutorial(*this, targets)) {
        CurrentStepIndex = before;
        return false;
    }
    _targets = targets;
    std::erase_if(_targets, [](const Ref<Engine::Object>& target) { return !target; });
    _stepStartTime = Engine::Clock::Current().Now();
    _tapCount = 0;
    _lostTime = 0;
    _isHidden = _isCovered = false;
    _window = nullptr;
    _watch = Engine::MakeOwned<Tarvik::EveryFrameAsyncUpdater>(
        Engine::Callback<>(this, &BaseTutorialHandler::Watch));
    _isWindowKnown = false;
    _watch->Start();
    _isWindowKnown = false;  // the step's window may still open in this frame
    return true;
}

bool BaseTutorialHandler::TryCompleteTutorial(bool force) {
    if (!force && !IsLastStep()) return false;
    const UnsaveGroup together;  // also includes what subscribers of Tutorial_Complete save
    if (!IsActiveOtherTutorial()) HideTutorialView();
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    if (manager) manager->CompleteTutorial(this);
    Reset();
    Tarvik::EventManager::Fire(Tutorial_Complete{TutorialName()});
    return true;
}

void BaseTutorialHandler::HideTutorialView() {
    _isHidden = true;
    ShowOrHide();
}
void BaseTutorialHandler::ShowTutorialView() {
    _isHidden = false;
    ShowOrHide();
}
void BaseTutorialHandler::HideUntilWindow() {
    HideTutorialView();
    AfterReal(LostWindowTime, {this, [this, step = CurrentStepIndex] {
                                   if (_isHidden && CurrentStepIndex == step) LetGo();
                               }});
}
void BaseTutorialHandler::ShowOrHide() {
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    if (manager) _isHidden || _isCovered ? manager->HideCurrentTutorial() : manager->ShowCurrentTutorial();
}

// ---- Ways out ----------------------------------------------------------------------------------------

void BaseTutorialHandler::Watch() {
    CheckWindows();
    CheckSoftLock();
    if (_isHidden || !(_isCovered ? HasLostWindow() : HasLostTargets())) {
        _lostTime = 0;
        return;
    }
    _lostTime += Engine::Clock::Current().UnscaledDelta();
    if (_lostTime >= LostTargetTime) LetGo();
}

void BaseTutorialHandler::CheckSoftLock() {
    if (_stepStartTime < 0 || Engine::Clock::Current().Now() - _stepStartTime < SoftLockTimeSkip ||
        !Engine::Input::Current().IsPointerReleased() || ++_tapCount < SoftLockCountTaps)
        return;
    if (const Ref<TutorialsManager> manager = GetTutorialsManager()) manager->AllowSkipTutorial();
    _stepStartTime = -1;
    _tapCount = 0;
}

// Hides the step while a window that isn't its own is on top.
void BaseTutorialHandler::CheckWindows() {
    const Ref<WindowController> window = GetTutorialsManager()->TopWindow();
    const auto isThere = [&](const Ref<Engine::Object>& target) {
        if (!target) return false;
        if (target->IsBelow(window->Owner())) return true;
        const Ref<Engine::Canvas> hud = Engine::Canvas::Above(*target);
        return hud && hud->GetSorting() > Engine::Canvas::Above(window->Owner())->GetSorting();
    };
    if (!std::exchange(_isWindowKnown, true) && !HasLostWindow() && window &&
        !Has<ExitConfirmationWindow>(window) && (_targets.empty() || std::ranges::any_of(_targets, isThere)))
        _window = window;
    const bool isCovered = window && window != _window;
    if (std::exchange(_isCovered, isCovered) != isCovered) ShowOrHide();
}

bool BaseTutorialHandler::HasLostTargets() const {
    if (HasLostWindow()) return true;
    if (_targets.empty())  // a step with neither a window nor a bubble shows nothing
        return _isWindowKnown && !_window && !TutorialSettings->TutorialSteps[CurrentStepIndex].Bubble.Enable;
    return std::ranges::none_of(
        _targets, [](const Ref<Engine::Object>& target) { return target && target->IsActive(); });
}

bool BaseTutorialHandler::HasLostWindow() const {
    return _window && (_window->State() == WindowState::Hidden || _window->IsLeaving());
}

// After the step's window has begun to close, there is nothing for a next step to point at.
void BaseTutorialHandler::OnTutorialScreenTap() {
    if (!HasLostTargets()) _onScreenTap.Fire();
}

void BaseTutorialHandler::LetGo() {
    const Ref<TutorialsManager> manager = GetTutorialsManager();
    if (manager && IsTutorialActive()) manager->EndView();
    DeInit();
    Reset();
    if (manager && !IsActiveOtherTutorial()) Init();
}

// ---- Delayed calls -----------------------------------------------------------------------------------

Engine::TaskHandle BaseTutorialHandler::After(float seconds, Engine::Callback<> act) {
    return Engine::Tasks::Current().CallAfter(_attempt.get(), seconds, std::move(act));
}
void BaseTutorialHandler::AfterReal(float seconds, Engine::Callback<> act) {
    Engine::Tasks::Current().CallAfter(_attempt.get(), seconds, std::move(act), Engine::TimeKind::Real);
}

}  // namespace Zadodir
