// Base of tutorials: each defines what starts its steps, what they point at, and what ends them.
//
//     void MuffinsTutorialHandler::InitTutorial() {
//         ...
//         if (!TryStartStep(0, At(oven->CookingPlace, seats[0]))) return;
//         When(oven->CookingPlace->Place()->OnTap, [this] { TryCompleteTutorial(false); });
//     }
//
// Subscriptions and delayed calls made with the functions below end with the tutorial.
#pragma once

#include "engine/time/Task.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/TutorialSettings.h"
#include "game/tutorial/TutorialsConfig.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

class TutorialsManager;

class BaseTutorialHandler : public Engine::Referable {
public:
    using Targets = std::vector<Engine::Ref<Engine::Object>>;

    // When a step has lasted SoftLockTimeSkip seconds, SoftLockCountTaps further taps bring the skip button.
    static constexpr float SoftLockTimeSkip = 4;
    static constexpr int SoftLockCountTaps = 1;
    // A tutorial whose targets or window are gone is given up after so many seconds.
    static constexpr float LostTargetTime = 1;
    static constexpr float LostWindowTime = 5;  // seconds that HideUntilWindow waits

    BaseTutorialHandler(std::string tutorialName, std::string restaurant)
        : _tutorialName(std::move(tutorialName)), _restaurant(std::move(restaurant)) {}

    std::shared_ptr<const Zadodir::TutorialSettings> TutorialSettings;
    int32_t CurrentStepIndex = -1;

    const std::string& TutorialName() const { return _tutorialName; }
    const std::string& Restaurant() const { return _restaurant; }
    void OnTutorialScreenTap();  // called when TutorialView catches a tap
    virtual std::string GetTextForBubble();

    bool IsTutorialActive() const { return CurrentStepIndex >= 0; }
    bool IsActiveOtherTutorial() const;
    static Engine::Ref<TutorialsManager> GetTutorialsManager();

    // ---- Called by TutorialsManager
    void Init(std::shared_ptr<const Zadodir::TutorialSettings> tutorial, const TutorialInfo& info);
    void DeInitHandler();
    void SkipTutorial() { TryCompleteTutorial(true); }

protected:
    // ---- Defined by each tutorial
    virtual void Init() = 0;  // called when no other tutorial is active
    // Ends all subscriptions and delayed calls, and calls the functions given to OnRelease.
    virtual void DeInit();

    // ---- Steps
    bool CanStartStep(int32_t index) const { return IsNextStep(index) && !IsActiveOtherTutorial(); }
    bool IsNextStep(int32_t index) const { return index == CurrentStepIndex + 1; }
    bool TryStartStep(int32_t index, const Targets& targets = {});
    // Starts the step whatever the current step is.
    bool ForceStartStep(int32_t index, const Targets& targets = {});
    // Shows the current step again, with these targets.
    void UpdateCurrentTargets(const Targets& targets = {});
    // Calls UpdateCurrentTargets a moment later, unless another step has begun by then.
    void UpdateNextFrame(const Targets& targets);
    // Points at an element of the HUD as soon as it is fully shown.
    void PointWhenShown(const Engine::Ref<BaseUI>& part);
    void RepeatLastStep() { StartStep(CurrentStepIndex, _targets); }
    bool IsLastStep() const {
        return TutorialSettings && TutorialSettings->StepCount() == CurrentStepIndex + 1;
    }
    bool TryCompleteTutorial(bool force);  // unless forced, does nothing before the last step
    void HideTutorialView();               // the step stays active
    void ShowTutorialView();
    void HideUntilWindow();  // gives up the tutorial unless the view is shown again within LostWindowTime
    void LetGo();            // gives up this tutorial, which can start again later

    // ---- Subscriptions. A subscription ends when its `act` returns true.
    template <class T, class Act>
    void When(Act act) {
        _subscriptions.When<T>(this, std::move(act));
    }
    template <class... Values, class Act>
    void When(Tarvik::EventBus<Values...>& bus, Act act) {
        _subscriptions.When(bus, this, std::move(act));
    }
    template <class Act>
    void WhenTapped(Act act) {  // `act` is called when TutorialView catches a tap
        When(_onScreenTap, std::move(act));
    }
    template <class Act>
    void WhenClicked(const Engine::Ref<ButtonWrapper>& button, Act act) {
        if (button) When(button->OnClick(), std::move(act));
    }
    template <class T, class Act>
    void WhenDone(const Engine::Promise<T>& promise, Act act) {
        promise.Then([attempt = Engine::Ref<Engine::Referable>(_attempt.get()), act](const auto&... value) {
            if (!attempt) return;
            if constexpr (std::is_invocable_v<const Act&, decltype(value)...>)
                act(value...);
            else
                act();
        });
    }
    Engine::TaskHandle After(float seconds, Engine::Callback<> act);  // in game time
    void AfterReal(float seconds, Engine::Callback<> act);  // in real time, even while the game is paused
    Engine::TaskHandle Run(Engine::Task task) {
        return Engine::Tasks::Current().Start(_attempt.get(), std::move(task));
    }
    // `undo` is called by DeInit.
    void OnRelease(std::function<void()> undo) { _undo.push_back(std::move(undo)); }

    // The targets of a step; a missing one gets a hole without size.
    template <class... Parts>
    static Targets At(const Parts&... parts) {
        return {ObjectOf(parts)...};
    }

    template <class T>
    static Engine::Ref<T> FindUi() {
        return UiManager::FindUi<T>();
    }
    template <class T>
    static Engine::Ref<T> GetCurrentWindow() {
        const Engine::Ref<WindowController> window = WindowManager::Current().CurrentWindow();
        return window ? window->Get<T>() : nullptr;
    }
    template <class T>
    static bool Has(const Engine::Ref<WindowController>& window) {
        return window && window->Get<T>();
    }
    static bool IsNullAnyComponent(const std::vector<Engine::AnyRef>& components) {
        return !std::ranges::all_of(components, &Engine::AnyRef::IsAlive);
    }

private:
    static Engine::Ref<Engine::Object> ObjectOf(const Engine::Ref<Engine::Object>& object) { return object; }
    static Engine::Ref<Engine::Object> ObjectOf(const Engine::Ref<Engine::Component>& component) {
        return component ? &component->Owner() : nullptr;
    }

    bool StartStep(int32_t index, const Targets& targets);
    void Reset();
    void Watch();
    void CheckSoftLock();
    void CheckWindows();
    bool HasLostTargets() const;
    bool HasLostWindow() const;
    void ShowOrHide();

    const std::string _tutorialName, _restaurant;
    Tarvik::Subscriptions _subscriptions;
    // The delayed calls belong to this object, and end when DeInit replaces it.
    Engine::Owned<Engine::Referable> _attempt = Engine::MakeOwned<Engine::Referable>();
    Tarvik::EventBus<> _onScreenTap;
    std::vector<std::function<void()>> _undo;

    // ---- The present step
    Targets _targets;
    float _stepStartTime = -1;  // set to -1 when skipping is offered
    int _tapCount = 0;
    float _lostTime = 0;
    bool _isHidden = false;   // the tutorial has hidden its own view
    bool _isCovered = false;  // a window other than _window is on top
    bool _isWindowKnown = false;
    Engine::Ref<WindowController> _window;  // the window that the step belongs to, if any
    Engine::Owned<Tarvik::EveryFrameAsyncUpdater> _watch;
};

}  // namespace Zadodir
