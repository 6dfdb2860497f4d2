// Tutorials outside the kitchen in the first minutes: the way to the first level, on after it, and the use of stars.
#pragma once

#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class RoomItemTapListener;
class StartLevelWindow;

class FirstStartKitchenTutorialHandler final : public BaseTutorialHandler {
public:
    FirstStartKitchenTutorialHandler() : BaseTutorialHandler("FirstStartKitchen", "Daybreak") {}

protected:
    void Init() override;

private:
    void OnRoom();
    void OnStartWindow(const Engine::Ref<StartLevelWindow>& window);
};

class FirstWinTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr float Delay = 2.8f;  // in seconds, while the window celebrates

    FirstWinTutorialHandler() : BaseTutorialHandler("FirstWin", "Daybreak") {}

protected:
    void Init() override;
};

// The tutorial of the task to sweep the floor.
class FirstTaskTutorialHandler : public BaseTutorialHandler {
public:
    explicit FirstTaskTutorialHandler(std::string name = "FirstTask")
        : BaseTutorialHandler(std::move(name), "Daybreak") {}

protected:
    void Init() override;
    virtual bool TryStartTutorial();
    virtual void ShowCard() { TryStartLastStep(true); }
    void TryStartLastStep(bool isFirstCard);
    bool TryStartAtStars();
};
// The tutorial of the second task, if the player hasn't opened the list of tasks again.
class FirstTask1TutorialHandler final : public FirstTaskTutorialHandler {
public:
    static constexpr float Delay = 3;  // in seconds, until the cards have appeared

    FirstTask1TutorialHandler() : FirstTaskTutorialHandler("FirstTask1") {}

protected:
    bool TryStartTutorial() override;
    void ShowCard() override;
};

class FirstTaskGuideTutorialHandler : public BaseTutorialHandler {
public:
    explicit FirstTaskGuideTutorialHandler(std::string name = "FirstTaskGuide")
        : BaseTutorialHandler(std::move(name), "Daybreak") {}

protected:
    void Init() override;
    virtual bool IsDue() const { return true; }
    virtual bool IsKnown() const;  // true if the player doesn't need the tutorial any more
};
class FirstTaskPrestigeTutorialHandler final : public FirstTaskGuideTutorialHandler {
public:
    FirstTaskPrestigeTutorialHandler() : FirstTaskGuideTutorialHandler("FirstTaskPrestige") {}

protected:
    bool IsDue() const override;
    bool IsKnown() const override { return false; }
};

class SelectNewEpisodeTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr const char *FirstEpisode = "FrostBar", *SecondEpisode = "GreenBowl";
    static constexpr float LookAtClosedOne = 1;  // in seconds

    SelectNewEpisodeTutorialHandler() : BaseTutorialHandler("SelectNewEpisode", "Daybreak") {}

protected:
    void Init() override;

private:
    void OnWindow(const Engine::Ref<WindowController>& controller);
};

class PremiumImprovementTutorialHandler final : public BaseTutorialHandler {
public:
    // The improvement and its task have the same name.
    static constexpr const char* ImprovementName = "WallPaint";

    PremiumImprovementTutorialHandler() : BaseTutorialHandler("PremiumImprovement", "Daybreak") {}

protected:
    void Init() override;

private:
    static bool IsAffordable();
    static Engine::Ref<Engine::Object> PremiumAnimation();
    void LockLongClick(bool lock);

    Engine::Ref<RoomItemTapListener> _listener;
};

}  // namespace Zadodir
