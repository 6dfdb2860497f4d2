// Tutorials about upgrades: buying the first one, using it in the kitchen, and reminders.
#pragma once

#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class StartLevelWindow;
class UpgradeDialogHandlerTutorialView;
class UpgradesWindow;

class FirstUpgradeTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr const char* UpgradeName = "FriedEggsPan";
    static constexpr const char* Emotions[] = {"", "happy", "happy", "thinking", "happy", "extra", "extra"};

    FirstUpgradeTutorialHandler() : BaseTutorialHandler("FirstUpgrade", "Daybreak") {}

protected:
    void Init() override;

private:
    bool TryStartTutorial(const Engine::Ref<StartLevelWindow>& window);
    bool OnUpgradesWindow(const Engine::Ref<StartLevelWindow>& startWindow);
    void LeadThrough(const Engine::Ref<UpgradesWindow>& window,
                     const Engine::Ref<StartLevelWindow>& startWindow);
    void SpeakForStep();

    Engine::Ref<UpgradeDialogHandlerTutorialView> _dialog;
};

// Lets the player fry in two pans at once.
class FirstUpgrade_KitchenTutorialHandler final : public BaseCookingTutorialHandler {
public:
    FirstUpgrade_KitchenTutorialHandler() : BaseCookingTutorialHandler("FirstUpgrade_Kitchen", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// Points at the upgrades button, but only after LevelController or LoseBoosterWindow has saved a value with
// the tutorial's name on the device.
class UpgradePromptTutorialHandler : public BaseTutorialHandler {
public:
    using BaseTutorialHandler::BaseTutorialHandler;

protected:
    void Init() override;

private:
    void TryPoint(const Engine::Ref<StartLevelWindow>& window);
};
struct FirstFaileUpgradeTutorialHandler final : UpgradePromptTutorialHandler {
    FirstFaileUpgradeTutorialHandler() : UpgradePromptTutorialHandler("FirstFaileUpgrade", "Daybreak") {}
};
struct FirstFaileUpgrade1TutorialHandler final : UpgradePromptTutorialHandler {
    FirstFaileUpgrade1TutorialHandler() : UpgradePromptTutorialHandler("FirstFaileUpgrade1", "Daybreak") {}
};
struct FirstFaileUpgrade2TutorialHandler final : UpgradePromptTutorialHandler {
    FirstFaileUpgrade2TutorialHandler() : UpgradePromptTutorialHandler("FirstFaileUpgrade2", "Daybreak") {}
};
struct FirstAdditionalTimeTutorialHandler final : UpgradePromptTutorialHandler {
    FirstAdditionalTimeTutorialHandler() : UpgradePromptTutorialHandler("FirstAdditionalTime", "Common") {}
};
struct FirstAdditionalVisitorsTutorialHandler final : UpgradePromptTutorialHandler {
    FirstAdditionalVisitorsTutorialHandler()
        : UpgradePromptTutorialHandler("FirstAdditionalVisitors", "Common") {}
};

}  // namespace Zadodir
