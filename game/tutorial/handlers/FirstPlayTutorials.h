// Tutorials that lead the player to levels, tasks, other restaurants and premium looks.
#pragma once

#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class RoomItemTapListener;
class TaskItem;

class FirstStartKitchenTutorialHandler final : public BaseTutorialHandler {
public:
    FirstStartKitchenTutorialHandler() : BaseTutorialHandler("FirstStartKitchen", "Daybreak") {}

protected:
    void Init() override;

private:
    void OnRoom();
};

class FirstWinTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr float Delay = 2.8f;  // seconds to wait while the window celebrates

    FirstWinTutorialHandler() : BaseTutorialHandler("FirstWin", "Daybreak") {}

protected:
    void Init() override;
};

// Leads the player to the task `Clean`.
class FirstTaskTutorialHandler : public BaseTutorialHandler {
public:
    explicit FirstTaskTutorialHandler(std::string name = "FirstTask")
        : BaseTutorialHandler(std::move(name), "Daybreak") {}

protected:
    void Init() override;
    virtual bool TryStartTutorial();
    virtual void ShowCard();
    static std::vector<Engine::Ref<TaskItem>> Cards();
    bool TryStartAtStars();
};
// Leads the player to the last task in the list, if possible one that can be paid.
class FirstTask1TutorialHandler final : public FirstTaskTutorialHandler {
public:
    static constexpr float Delay = 3;  // seconds to wait for the cards

    FirstTask1TutorialHandler() : FirstTaskTutorialHandler("FirstTask1") {}

protected:
    bool TryStartTutorial() override { return TryStartAtStars(); }
    void ShowCard() override;
};

class FirstTaskGuideTutorialHandler : public BaseTutorialHandler {
public:
    explicit FirstTaskGuideTutorialHandler(std::string name = "FirstTaskGuide")
        : BaseTutorialHandler(std::move(name), "Daybreak") {}

protected:
    void Init() override;
    virtual bool IsDue() const { return true; }
};
class FirstTaskPrestigeTutorialHandler final : public FirstTaskGuideTutorialHandler {
public:
    FirstTaskPrestigeTutorialHandler() : FirstTaskGuideTutorialHandler("FirstTaskPrestige") {}

protected:
    bool IsDue() const override;
};

class SelectNewEpisodeTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr const char *FirstEpisode = "FrostBar", *SecondEpisode = "GreenBowl";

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
