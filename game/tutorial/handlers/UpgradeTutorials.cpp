#include "game/tutorial/handlers/UpgradeTutorials.h"

#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/meta/upgrades/windows/UpgradePanel.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/meta/upgrades/windows/UpgradesWindow.h"
#include "game/publisher/VelkManager.h"
#include "game/tutorial/CustomTutorialViews.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using Engine::Ref;

// ---- The first upgrade -------------------------------------------------------------------------------

void FirstUpgradeTutorialHandler::Init() {
    When<Window_Show>([this] {
        const Ref<StartLevelWindow> window = GetCurrentWindow<StartLevelWindow>();
        if (!window) return;
        WhenDone(window->AnimationDone, [this, window] {
            const Ref<EnergyManager> energy = EnergyManager::Instance();
            if (window && energy && energy->CanStartLevel()) TryStartTutorial(window);
        });
    });
    OnRelease([this] {
        if (_dialog) _dialog->Deinit();
        _dialog = nullptr;
    });
}

bool FirstUpgradeTutorialHandler::TryStartTutorial(const Ref<StartLevelWindow>& window) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const UpgradeManager::Info pan = upgrades && upgrades->AreUpgradesUnlocked()
                                         ? upgrades->GetUpgradeInfo(std::string(UpgradeName))
                                         : nullptr;
    if (!pan || IsTutorialActive()) return false;
    const bool isBought = upgrades->GetCurrentUpgradeLevel(UpgradeName) >= 1 ||
                          !upgrades->IsCompleteDelivery(std::string(UpgradeName));
    if (isBought) return TryCompleteTutorial(true), false;
    const Ref<CurrencyManager> wallet = CurrencyManager::Instance();
    const int32_t coins = wallet ? wallet->GetCurrencyValue(CurrencyType::Soft) : 0;
    if (pan->Levels.size() < 2 || coins < pan->Levels[1].PriceSoft ||
        !upgrades->CheckGroup(pan, UpgradesGroup::Recommended) || !TryStartStep(0, At(window->UpgradeButton)))
        return false;
    // While the upgrades window appears, the step has no targets, so that nothing can be bought yet.
    When<Window_Appear>([this](const Window_Appear& e) {
        if (CurrentStepIndex == 0 && Has<UpgradesWindow>(e.WindowController)) UpdateCurrentTargets();
    });
    When<Window_Show>([this, window] { return OnUpgradesWindow(window); });
    return true;
}

bool FirstUpgradeTutorialHandler::OnUpgradesWindow(const Ref<StartLevelWindow>& startWindow) {
    const Ref<UpgradesWindow> window = GetCurrentWindow<UpgradesWindow>();
    if (!window) return false;
    const auto& tabs = window->UpgradeFilterTabs;
    const auto recommended =
        std::ranges::find(tabs, UpgradesGroup::Recommended,
                          [](const Ref<UpgradeFilterTab>& tab) { return tab->UpgradesGroup; });
    const Targets tab = recommended == tabs.end() ? Targets() : At(*recommended);
    const bool hasStarted = TryStartStep(1, tab);
    if (hasStarted) {
        _dialog = window->TutorialUpgradeDialogHandler;
        if (_dialog) _dialog->Init();
        SpeakForStep();
        LeadThrough(window, startWindow);
    }
    UpdateNextFrame(tab);
    window->TrySelectUpgradeItem(UpgradeName, true);
    return hasStarted;
}

void FirstUpgradeTutorialHandler::LeadThrough(const Ref<UpgradesWindow>& window,
                                              const Ref<StartLevelWindow>& startWindow) {
    const Ref<UpgradePanel> panel = window->UpgradePanel;
    const Ref<WindowController> controller = window->Controller();
    // In a step that only explains, a tap anywhere leads on.
    WhenTapped([=, this] {
        if (TryStartStep(6, At(controller->HideButton))) {
            SpeakForStep();
            When<Window_Hide>([=, this](const Window_Hide& e) {
                if (e.WindowController != controller || !startWindow ||
                    !TryStartStep(7, At(startWindow->PlayButton)))
                    return false;
                WhenClicked(startWindow->PlayButton, [this] { TryCompleteTutorial(false); });
                return true;
            });
        } else if (TryStartStep(4, At(panel->UpgradeDeliveryButtons->SpeedUpButton)) ||
                   TryStartStep(2, At(panel->UpgradeButton))) {
            SpeakForStep();
        }
    });
    When<Upgrade_DeliveryStart>([=, this](const Upgrade_DeliveryStart& e) {
        if (e.UpgradeInfo->Name != UpgradeName || !TryStartStep(3, At(panel->UpgradeDeliveryTimer)))
            return false;
        SpeakForStep();
        return true;
    });
    When<Upgrade_DeliveryComplete>([=, this](const Upgrade_DeliveryComplete& e) {
        const Ref<UpgradeValueView> last =
            panel->UpgradeValueViews.empty() ? nullptr : panel->UpgradeValueViews.back();
        if (e.UpgradeInfo->Name != UpgradeName || !ForceStartStep(5, At(last, panel->PortionsView)))
            return false;
        SpeakForStep();
        return true;
    });
}

void FirstUpgradeTutorialHandler::SpeakForStep() {
    if (!_dialog) return;
    _dialog->SetupText(GetTextForBubble());
    _dialog->SetupEmotion(Emotions[CurrentStepIndex]);
}

void FirstUpgrade_KitchenTutorialHandler::InitTutorial() {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const bool isNew =
        upgrades && upgrades->GetCurrentUpgradeLevel(FirstUpgradeTutorialHandler::UpgradeName) >= 1;
    // Another tutorial needs its guests, whom this one would send away.
    if (!eggs || !isNew || IsActiveOtherTutorial() || eggs->CookingPlaces->FryPlaces.size() < 2) return;
    WhenDone(FinishVisitors(), [=, this] {
        Run(ContinueUnlessBegun());
        if (!TryStartStep(0, At(eggs->CookingFoodProvider))) return;
        When(eggs->CookingPlaces->OnCookingStarted, [=, this] {
            const auto isBusy = [](const Ref<BaseCookingPlace>& pan) { return !pan->Place()->IsEmpty(); };
            if (std::ranges::count_if(eggs->CookingPlaces->FryPlaces, isBusy) < 2) return false;
            TryStartStep(1, At(eggs->CookingPlaces));
            return true;
        });
        When(eggs->CookingPlaces->OnCookingFinished,
             [this](const Ref<BaseCookingPlace>& pan) { PauseCookingTimers({pan}); });
        WhenTapped([this] { TryCompleteTutorial(false); });
    });
}

// ---- Reminders ---------------------------------------------------------------------------------------

void UpgradePromptTutorialHandler::Init() {
    // One tutorial before a level is enough.
    When<Tutorial_Complete>([this] {
        if (!IsTutorialActive() && WindowManager::Current().ActiveWindow<StartLevelWindow>()) DeInit();
    });
    When<Window_Show>([this] {
        const Ref<StartLevelWindow> window = GetCurrentWindow<StartLevelWindow>();
        if (!window) return;
        WhenDone(window->AnimationDone, [this, window] {
            if (window) TryPoint(window);
        });
    });
}

void UpgradePromptTutorialHandler::TryPoint(const Ref<StartLevelWindow>& window) {
    const Ref<TutorialsManager> tutorials = GetTutorialsManager();
    const auto info = tutorials ? tutorials->GetTutorialInfoByName(TutorialName()) : std::nullopt;
    const LevelId level =
        GameState::Instance().Get<ProgressController>().GetCurrentEpisodeLevel(Restaurant());
    const Ref<VelkManager> publisher = VelkManager::Instance();
    if (!info || std::max(level.LevelIndex, 0) < info->FromLevel || !publisher ||
        publisher->LoadOrSaveData(TutorialName()).empty())
        return;
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades || !upgrades->AreUpgradesUnlocked() || !upgrades->HasAnyPurchasableRecommendedUpgrades())
        return;
    if (!TryStartStep(0, At(window->UpgradeButton))) return;
    window->HideUpgradeTips();
    WhenClicked(window->UpgradeButton, [this] { TryCompleteTutorial(false); });
}

}  // namespace Zadodir
