// One tutorial: what it waits for, what its steps point at, and when it is over.
//
//     void MuffinsTutorialHandler::InitTutorial() {
//         ...
//         if (!TryStartStep(0, {&oven->Owner(), &seat->Owner()})) return;
//         When(oven->Place()->OnTap, [this] { TryCompleteTutorial(false); });
//     }
//
// What it hears, waits for and changes by way of the members below is undone when it goes, however it goes.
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

    static constexpr float SoftLockTimeSkip = 4;  // seconds, and then
    static constexpr int SoftLockCountTaps = 1;   // so many taps offer a way out
    static constexpr float LostTargetTime = 1;    // seconds without anything to point at
    static constexpr float LostWindowTime = 5;    // seconds until the window must be there

    BaseTutorialHandler(std::string tutorialName, std::string restaurant)
        : _tutorialName(std::move(tutorialName)), _restaurant(std::move(restaurant)) {}

    std::shared_ptr<const Zadodir::TutorialSettings> TutorialSettings;  // while it is armed
    int32_t CurrentStepIndex = -1;

    const std::string& TutorialName() const { return _tutorialName; }
    const std::string& Restaurant() const { return _restaurant; }
    virtual void OnTutorialScreenTap() { _onScreenTap.Fire(); }  // beside the holes
    virtual std::string GetTextForBubble();
    bool LeadsTo(const Engine::Ref<Engine::Object>& tapped) const;

    bool IsTutorialActive() const { return CurrentStepIndex >= 0; }
    bool IsActiveOtherTutorial() const;
    static Engine::Ref<TutorialsManager> GetTutorialsManager();

    // ---- For the manager
    void Init(std::shared_ptr<const Zadodir::TutorialSettings> tutorial, const TutorialInfo& info);
    void StartIfWaiting();  // it was armed while another one ran
    void DeInitHandler();
    void SkipTutorial() { TryCompleteTutorial(true); }

protected:
    // ---- For each tutorial
    virtual void Init() = 0;  // begins to listen
    // Ends all that it hears and waits for, and undoes what it changed. More than once does no harm.
    virtual void DeInit();

    // ---- Steps, one after the other
    bool CanStartStep(int32_t index) const { return IsNextStep(index) && !IsActiveOtherTutorial(); }
    bool IsNextStep(int32_t index) const { return index == CurrentStepIndex + 1; }
    bool TryStartStep(int32_t index, const Targets& targets = {});
    bool ForceStartStep(int32_t index, const Targets& targets = {});  // whichever comes next
    void UpdateCurrentTargets(const Targets& targets = {});           // draws the step anew
    void UpdateNextFrame(const Targets& targets);                     // when they have found their places
    void PointWhenShown(const Engine::Ref<BaseUI>& part);             // of the HUD, which may still come out
    void RepeatLastStep() { StartStep(CurrentStepIndex, _targets); }
    bool IsLastStep() const {
        return TutorialSettings && TutorialSettings->StepCount() == CurrentStepIndex + 1;
    }
    bool TryCompleteTutorial(bool force);  // only the last step ends it without force
    // What all its words are about. Whoever taps that needs no more of them.
    void LeadTo(const Targets& aims) { _aims = aims; }
    void HideTutorialView();  // the step stays
    void ShowTutorialView();
    void HideUntilWindow();  // in which the next step begins; without one it lets go
    void LetGo();            // unfinished; it begins anew when there is a reason

    // ---- What it hears. An `act` that answers true has heard enough.
    template <class T, class Act>
    void When(Act act) {
        _subscriptions.When<T>(this, std::move(act));
    }
    template <class... Values, class Act>
    void When(Tarvik::EventBus<Values...>& bus, Act act) {
        _subscriptions.When(bus, this, std::move(act));
    }
    template <class Act>
    void WhenTapped(Act act) {  // beside the holes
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
    Engine::TaskHandle After(float seconds, Engine::Callback<> act);  // of game time
    void AfterReal(float seconds, Engine::Callback<> act);            // whatever the game does meanwhile
    Engine::TaskHandle Run(Engine::Task task) {
        return Engine::Tasks::Current().Start(_attempt.get(), std::move(task));
    }
    // What has to be as it was when the tutorial goes.
    void OnRelease(std::function<void()> undo) { _undo.push_back(std::move(undo)); }

    // What a step points at; what is missing gets a hole without size.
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
    bool _isWaiting = false;  // for another tutorial to end
    Tarvik::Subscriptions _subscriptions;
    // Owns what it waits for.
    Engine::Owned<Engine::Referable> _attempt = Engine::MakeOwned<Engine::Referable>();
    Tarvik::EventBus<> _onScreenTap;
    std::vector<std::function<void()>> _undo;

    // ---- The present step
    Targets _targets, _aims;
    float _stepStartTime = -1;  // until the way out is offered
    int _tapCount = 0;
    float _lostTime = 0;
    bool _isHidden = false;   // by the tutorial itself
    bool _isCovered = false;  // by a window that it isn't about
    bool _isWindowKnown = false;
    Engine::Ref<WindowController> _window;  // on top when the step began
    Engine::Owned<Tarvik::EveryFrameAsyncUpdater> _watch;
};

}  // namespace Zadodir
