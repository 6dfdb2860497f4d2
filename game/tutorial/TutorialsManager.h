// Runs the tutorials of a scene, one at a time.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseManager.h"
#include "game/tutorial/TutorialHandlersBox.h"

namespace Zadodir {

class TutorialView;
struct TutorialInfo;
struct Tutorials_StateChanged;

// Instance() can be null, so static code such as IsAnyActive has to test it before use.
class TutorialsManager : public SceneManager<TutorialsManager> {
public:
    using Targets = BaseTutorialHandler::Targets;

    // Handlers are found by name and restaurant together, and the restaurant is also part of the
    // text keys. A changed value here must match the handlers, some of which spell it out as a
    // literal.
    static constexpr const char *CommonRestaurant = "Common", *DaybreakRestaurant = "Daybreak",
                                *TrattoriaRestaurant = "Trattoria", *FrostBarRestaurant = "FrostBar",
                                *GreenBowlRestaurant = "GreenBowl", *SandTerrace = "SandTerrace";
    // Filled with restaurant, tutorial name and step index, in this order. The keys of the
    // translations depend on it.
    static constexpr const char* LocaleIdFormat = "Tutorials.{0}.{1}.Step_{2}";

    // While true, TryStartTutorial refuses each new step without logging. A step already on screen
    // stays.
    bool SuppressTutorials = false;

    explicit TutorialsManager(std::string restaurantName = {});
    void Init();
    void DeInit() override;

    virtual bool IsActiveTutorial() const;  // also true while the view is still shown
    static bool IsAnyActive();              // false in scenes without tutorials
    // Null when no tutorial is active, and after DeInit.
    Engine::Ref<BaseTutorialHandler> ActiveTutorialHandler() const;
    static Engine::Ref<Zadodir::TutorialView> TutorialView();

    // ---- Progress
    static bool IsShownTutorial(const BaseTutorialHandler& handler) {
        return IsShownTutorial(handler.TutorialName(), handler.Restaurant());
    }
    // Needs no instance of this manager, since progress is kept by TutorialsController.
    static bool IsShownTutorial(const std::string& tutorialName, const std::string& restaurantName);
    static bool IsShownRequirementTutorials(const TutorialInfo& info);
    static int32_t GetLastShownStep(const std::string& tutorialName, const std::string& restaurantName);
    // Also absent while tutorials are switched off.
    std::optional<TutorialInfo> GetTutorialInfoByName(const std::string& name) const;

    // ---- The active tutorial
    // Shows the handler's present step.
    bool TryStartTutorial(BaseTutorialHandler& handler, const Targets& targets);
    void CompleteTutorial(Engine::Ref<BaseTutorialHandler> handler);
    void CompleteTutorial(const std::string& tutorialName, const std::string& restaurant);
    void HideCurrentTutorial();
    void ShowCurrentTutorial();
    void EndView();
    void AllowSkipTutorial();
    void KillOtherViews();
    // The window on top, already during its Window_Appear.
    Engine::Ref<WindowController> TopWindow() const;

    static std::string GetTextForBubble(const BaseTutorialHandler& handler, int32_t step);
    static std::string GetTextForBubble(const BaseTutorialHandler& handler, int32_t step,
                                        std::string_view argument);

protected:
    // Null after DeInit, so methods test it before use.
    Engine::Owned<TutorialHandlersBox> _handlers;

private:
    void InitTutorials();
    void OnStateChanged(const Tutorials_StateChanged& e);
    void OnProgress();

    const std::string _restaurantName;
    // The window of the latest Window_Appear. It may have been covered or closed since, which
    // TopWindow checks.
    Engine::Ref<WindowController> _newestWindow;
    // Declared last and so destroyed first, before the _newestWindow that one of its callbacks
    // writes.
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
