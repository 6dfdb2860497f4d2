/*
 * Runs the tutorials about the upgrades puzzle, the look of a room item, the blog, the chest in
 * the shop, and running out of energy. The handlers subscribe to window, scene, level and upgrade
 * messages, and move from step to step as the player opens windows and taps the targets. What one
 * message has taught is kept in fields or captured values until a later one needs it, such as the
 * maxed-out upgrade and the open upgrades window. Managers and windows are mostly looked up when a
 * message arrives and tested for null. A handler that reports false leaves its step for a later
 * message.
 */
#include "game/tutorial/handlers/MetaTutorials.h"

#include "engine/object/Scene.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/windows/BlogButton.h"
#include "game/meta/blog/windows/BlogProgressPanel.h"
#include "game/meta/blog/windows/BlogWindow.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/energy/EnergyWindow.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/meta/shop/windows/ShopWindow.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/windows/UpgradesPuzzle.h"
#include "game/meta/upgrades/windows/UpgradesWindow.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/improvements/ImprovementWindow.h"
#include "game/room/items/RoomItemController.h"
#include "game/room/items/TapProvider.h"
#include "game/tutorial/CustomTutorialViews.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"

namespace Zadodir {

using Engine::Ref;

// ---- Pieces of the upgrades puzzle -------------------------------------------------------------------

void PuzzleChunkUnlockedTutorialHandler::Init() {
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    const auto info = level ? level->CurrentLevelInfo() : nullptr;
    if (!info) return;
    _currentLevel = level->CurrentLevelId;
    // Registered before the early returns below, so the fields are cleared however far Init gets.
    OnRelease([this] {
        if (_dialog) _dialog->Deinit();
        _dialog = nullptr;
        _upgradesWindow = nullptr;
        _maxedOutUpgrade.reset();
        _isPuzzleTabSelected = false;
    });
    // The conditions are checked again in the start window of another level.
    When<Window_Show>([this](const Window_Show& e) {
        const Ref<BaseLevelManager> now = BaseLevelManager::Instance();
        // The start window of the same level, as in a second try, changes nothing. Only a
        // different level id leads to a new check.
        if (!Has<StartLevelWindow>(e.WindowController) || !now || now->CurrentLevelId == _currentLevel)
            return;
        // DeInit has to come first, so that Init doesn't add a second set of subscriptions to the
        // old one.
        DeInit();
        Init();
    });
    // In harder levels just the subscription above remains, and the handler waits for the next
    // level.
    if (info->DifficultyGrade > DifficultyGrade::Normal) return;
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    // A player who has already been shown a piece of the puzzle needs no explanation, so the
    // tutorial is completed without a step.
    if (upgrades && !upgrades->GetShownPuzzleChunks().empty()) {
        TryCompleteTutorial(true);
        return;
    }
    When<Window_Show>([this](const Window_Show& e) {
        if (!Has<UpgradesWindow>(e.WindowController)) return;
        _upgradesWindow = e.WindowController->Get<UpgradesWindow>();
        TryStartTutorial();
    });
    When<Window_Hide>([this](const Window_Hide& e) {
        // A closed window must not be kept, since TryStartTutorial takes a window in this field
        // for an open one.
        if (Has<UpgradesWindow>(e.WindowController)) _upgradesWindow = nullptr;
    });
    When<Upgrade_PuzzleTabSelected>([this] { _isPuzzleTabSelected = true; });
    When<Upgrade_FilterTabSelected>([this] { _isPuzzleTabSelected = false; });
    FindMaxedOutUpgrade();
}

void PuzzleChunkUnlockedTutorialHandler::FindMaxedOutUpgrade() {
    if (const Ref<UpgradeManager> upgrades = UpgradeManager::Instance())
        for (const Upgrade& upgrade : upgrades->GetUpgradesInfo())
            if (upgrades->IsUpgradeOpened(upgrade) && upgrades->IsMaxUpgradeLevel(upgrade->Name)) {
                // The first opened upgrade at its highest level is enough. The search ends here,
                // and no delivery is waited for.
                _maxedOutUpgrade = upgrade;
                TryStartTutorial();
                return;
            }
    When<Upgrade_DeliveryComplete>([this](const Upgrade_DeliveryComplete& e) {
        const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
        // Deliveries that don't reach the highest level report false, and the wait goes on.
        if (!upgrades || !upgrades->IsMaxUpgradeLevel(e.UpgradeInfo->Name)) return false;
        _maxedOutUpgrade = e.UpgradeInfo;
        TryStartTutorial();
        return true;
    });
}

bool PuzzleChunkUnlockedTutorialHandler::TryStartTutorial() {
    // Called when a maxed-out upgrade is found and when the upgrades window is shown. The two may
    // come in either order, and the later one makes the start possible.
    if (!_maxedOutUpgrade || !_upgradesWindow || IsTutorialActive() || IsActiveOtherTutorial()) return false;
    _dialog = _upgradesWindow->TutorialUpgradeDialogHandler;
    if (!_dialog) return false;
    _dialog->Init();
    _dialog->ResetDialogCharacterCanvas();  // the character stays under the tutorial's dark sheet at first
    // With the puzzle tab already selected, step 0 would ask for a tap that has been made, so it
    // is left out.
    if (_isPuzzleTabSelected) return StartSecondStep(), true;
    const Ref<UpgradesPuzzleTab> tab = _upgradesWindow->UpgradesPuzzleTab;
    // The dialog was initialised above, so a failed start has to close it again.
    if (!TryStartStep(0, At(tab))) return _dialog->Deinit(), false;
    SpeakForStep();
    WhenClicked(tab->Get<ButtonWrapper>(), [this] { StartSecondStep(); });
    UpdateNextFrame(At(tab));
    return true;
}

void PuzzleChunkUnlockedTutorialHandler::StartSecondStep() {
    const Ref<UpgradesPuzzle> puzzle = _upgradesWindow ? _upgradesWindow->UpgradesPuzzleView : nullptr;
    // An index above 0 means that step 1 has already begun, and a second call must not repeat it.
    if (!UpgradeManager::Instance() || !puzzle || CurrentStepIndex > 0) return;
    // Pieces are matched by the name of their upgrade. Those without an upgrade are passed over by
    // the first half of the test.
    const auto shown = std::ranges::find_if(puzzle->Chunks, [this](const Ref<UpgradePuzzleChunk>& each) {
        return each->Upgrade() && each->Upgrade()->Name == _maxedOutUpgrade->Name;
    });
    if (shown == puzzle->Chunks.end()) return;
    const Targets chunk = At(*shown);
    After(0, {this, [this, chunk] {
                  // The index is tested again because the start was put off and another call may
                  // have been quicker. The start is forced because step 0 may have been left out.
                  if (CurrentStepIndex > 0 || !ForceStartStep(1, chunk)) return;
                  SpeakForStep();
                  // Ends the state set up in TryStartTutorial, where the character stays under the
                  // dark sheet.
                  _dialog->OverwriteDialogCharacterCanvas();
                  When<Upgrade_PuzzleChunkClick>([this, chunk](const Upgrade_PuzzleChunkClick& e) {
                      // A tap on a locked piece or on that of another upgrade reports false, so
                      // the tutorial keeps waiting for the right one.
                      if (!e.IsPuzzleChunkUnlocked || !e.Info || e.Info->Name != _maxedOutUpgrade->Name ||
                          !TryStartStep(2, chunk))
                          return false;
                      SpeakForStep();
                      WhenTapped([this] { TryCompleteTutorial(false); });
                      return true;
                  });
              }});
}

void PuzzleChunkUnlockedTutorialHandler::SpeakForStep() {
    // Must run after the step has started, because text and emotion both follow the current index.
    // TutorEmotions therefore needs entries for steps 0, 1 and 2.
    _dialog->SetupText(GetTextForBubble());
    _dialog->SetupEmotion(TutorEmotions[CurrentStepIndex]);
}

// ---- Another variant ---------------------------------------------------------------------------------

static Ref<RoomItemController> FindItem(std::string_view improvement) {
    // Returns the first item in the scene with this improvement, or null if there is none.
    for (const Ref<RoomItemController>& item : Engine::Scenes::Current().All<RoomItemController>())
        if (item->Improvement == improvement) return item;
    return nullptr;
}

void ChangeStyleTutorialHandler::Init() {
    const Ref<ImprovementManager> improvements = ImprovementManager::Instance();
    // _hasBegun keeps a later Init of the same object from starting the tutorial over again.
    if (!improvements || !improvements->GetImprovementState(ImprovementName) || !CanStartStep(0) || _hasBegun)
        return;
    After(0, {this, [this] {
                  if (!TryStartStep(0)) return;
                  // Set only once step 0 is running, so that a failed start leaves the next Init
                  // free to try.
                  _hasBegun = true;
                  WhenTapped([this] {
                      const Ref<RoomItemController> item = FindItem(ImprovementName);
                      // If the item isn't in the scene, the tap reports false and step 0 stays.
                      if (CurrentStepIndex != 0 || !item || !TryStartStep(1, At(item))) return false;
                      ChooseLook();
                      return true;
                  });
              }});
}

void ChangeStyleTutorialHandler::ChooseLook() {
    if (const Ref<TapProvider> taps = Engine::Scenes::Current().Get<TapProvider>())
        When(taps->ChangeableClickedEventBus, [this] {
            // A tap on a changeable item during step 1 makes the view point at its target once
            // more.
            if (CurrentStepIndex == 1) GetTutorialsManager()->TutorialView()->PointAgain();
        });
    When<Window_Show>([this] {
        const Ref<ImprovementWindow> window = GetCurrentWindow<ImprovementWindow>();
        // The third variant has index 2, so a window with fewer than 3 items can't be used.
        if (!window || window->Items().size() < 3) return false;
        const Ref<ImprovementVariantButton> third = window->Items()[2];
        const ImprovementItemState* wall =
            ImprovementManager::Instance()->GetImprovementState(ImprovementName);
        if (wall && third->ImprovementVariant() && wall->SelectedVariant == third->ImprovementVariant()->Name)
            return SkipTutorial(), true;  // the player has already chosen the third variant
        if (!TryStartStep(2, At(third))) return false;
        When<Improvement_SelectVariant>([=, this] {
            // Accept joins the targets here, and the tutorial is completed by a click on it, not
            // by the choice of a variant.
            if (!TryStartStep(3, At(third, window->Accept))) return false;
            WhenClicked(window->Accept, [this] { TryCompleteTutorial(false); });
            return true;
        });
        return true;
    });
}

// ---- The blog ----------------------------------------------------------------------------------------

void BlogUnlockTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        if (e.SceneType != SceneType::Room) return;
        const Ref<BlogButton> button = FindUi<BlogButton>();
        // A button that is still hidden or being animated is no target yet. The tutorial then
        // waits for a UiShown message instead.
        if (button && button->IsShown() && !button->IsSequencePlaying()) {
            TryStartTutorial(button);
            return;
        }
        // For other parts of the UI the cast gives null, which TryStartTutorial turns into false.
        When<UiShown>([this](const UiShown& shown) { return TryStartTutorial(shown.Ui.As<BlogButton>()); });
    });
    // If the player opens the blog before the first step, the tutorial begins with the second.
    const auto point = [this](const Targets& targets) {
        if (IsActiveOtherTutorial()) return;
        // There are three cases: without an active tutorial step 1 is forced, in step 1 only the
        // targets are replaced, and otherwise the tutorial tries to move on to step 1.
        if (!IsTutorialActive())
            ForceStartStep(1, targets);
        else if (CurrentStepIndex == 1)
            UpdateCurrentTargets(targets);
        else
            TryStartStep(1, targets);
    };
    // Starts step 1 without targets while the window is still appearing. Window_Show then supplies
    // the progress slider through the second case above.
    When<Window_Appear>([point](const Window_Appear& e) {
        if (Has<BlogWindow>(e.WindowController)) point({});
    });
    When<Window_Show>([point](const Window_Show& e) {
        if (Has<BlogWindow>(e.WindowController))
            point(At(e.WindowController->Get<BlogWindow>()->BlogProgressPanel->ProgressSlider));
    });
    WhenTapped([this] {
        const Ref<BlogWindow> window = GetCurrentWindow<BlogWindow>();
        if (!window) return;
        // The first tap in step 1 leads to the new customer, and a tap in another step tries to
        // complete the tutorial. Taps outside the blog window are ignored.
        if (CurrentStepIndex == 1)
            TryStartStep(2, At(window->BlogProgressPanel->NewCustomerRoot));
        else
            TryCompleteTutorial(false);
    });
}

bool BlogUnlockTutorialHandler::TryStartTutorial(const Ref<BlogButton>& button) {
    return button && GameState::Instance().Get<BlogController>().IsAvailable() && !IsTutorialActive() &&
           TryStartStep(0, At(button));
}

// ---- The chest in the shop ---------------------------------------------------------------------------

static Ref<CurrencyUI> GemCounter() {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!hud) return nullptr;
    // The HUD can hold counters for several currencies, so the one for Hard is picked out. Without
    // it the result is null.
    const auto found = hud->GetUi<CurrencyUI>(
        [](const CurrencyUI& counter) { return counter.CurrencyType == CurrencyType::Hard; });
    return found.empty() ? nullptr : found.front();
}

void SponsorRewardTutorialHandler::Init() {
    When<Scene_LoadCompleted>([this](const Scene_LoadCompleted& e) {
        // Reports false for other scenes and for a start that wasn't possible, which leaves the
        // attempt to a later load of the room.
        return e.SceneType == SceneType::Room && TryStartTutorial();
    });
}

std::string SponsorRewardTutorialHandler::GetTextForBubble() {
    // The base text is used as a format string, and the sign of the hard currency is put in.
    return Engine::Format(BaseTutorialHandler::GetTextForBubble(), TextFormatHelper::Hard);
}

bool SponsorRewardTutorialHandler::TryStartTutorial() {
    constexpr auto chest = AdPlacementType::SponsorChest;
    const auto adverts = AdvertisementManager::Instance();
    if (IsTutorialActive() || WindowManager::Current().CurrentWindow() || !adverts ||
        !adverts->CanShowAd(chest))
        return false;
    // One watched advert is enough to show that the player knows the chest, so the tutorial is
    // skipped.
    if (adverts->GetAdTotalWatchCount(chest) >= 1) return SkipTutorial(), true;
    const auto shop = adverts->GetPlacementHandler<SponsorRewardPlacementHandler>();
    const Engine::DateTime unlocked = shop ? shop->UnlockedTime() : Engine::DateTime();
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    // A default time stands for a missing handler or a chest without an unlock time. Otherwise a
    // full day must have passed: unlocked on Monday at 10:00, the tutorial is refused on Tuesday
    // at 9:59 and may start at 10:00.
    if (unlocked == Engine::DateTime() || now < unlocked + Engine::TicksPerDay) return false;

    const Ref<CurrencyUI> gems = GemCounter();
    if (!gems || !TryStartStep(0, At(gems))) return false;
    WhenClicked(gems->Get<ButtonWrapper>(), [this] { return HideUntilWindow(), true; });
    When<Window_Show>([this] { return PointAtChest(); });
    return true;
}

bool SponsorRewardTutorialHandler::PointAtChest() {
    const Ref<ShopWindow> shop = GetCurrentWindow<ShopWindow>();
    if (!shop) return false;
    const Ref<ShopAdView> chest = shop->MainPage->Chest();
    // A shop without a chest completes the tutorial, since there is nothing left to point at.
    if (!chest) return TryCompleteTutorial(true), true;
    // The shop window counts as handled even if step 1 doesn't start, so true is returned in both
    // cases.
    if (TryStartStep(1, At(chest))) WhenClicked(chest->BuyButton, [this] { TryCompleteTutorial(false); });
    return true;
}

// ---- Energy ------------------------------------------------------------------------------------------

bool OutOfEnergyTutorialHandler::IsOutOfEnergy() {
    // Measured by whether a level can be started, not by comparing an amount of energy with zero.
    return !GameState::Instance().Get<EnergyController>().CanStartLevel();
}

void OutOfEnergyTutorialHandler::Init() {
    When<LevelFinished>([this](const LevelFinished& e) {
        // A cheat counts as a win, and leaving the level counts as a loss. Other finish reasons
        // are ignored.
        const bool hasWon =
            e.FinishReason == LevelFinishReason::LevelWon || e.FinishReason == LevelFinishReason::Cheat;
        const bool hasLost =
            e.FinishReason == LevelFinishReason::LevelLost || e.FinishReason == LevelFinishReason::PlayerLeft;
        if (!e.CurLevelId.IsNormalLevel() || !IsOutOfEnergy() ||
            !GameState::Instance().Get<LevelController>().CanContinueOnWin() || !(hasWon || hasLost))
            return false;
        // A loss needs nothing more here, because the handler for the start window below doesn't
        // depend on step 0.
        if (hasWon) WaitForNextLevel();
        return true;
    });
    When<Window_Show>([this] {
        const Ref<StartLevelWindow> window = GetCurrentWindow<StartLevelWindow>();
        // The step is forced because the player may arrive without step 0, for example after a
        // loss.
        if (!window || !IsOutOfEnergy() || !ForceStartStep(1, At(window->GetEnergyButton))) return false;
        WhenClicked(window->GetEnergyButton, [this] {
            // Subscribed during the click, before the tutorial hides, so that the energy window is
            // noticed when it is shown.
            When<Window_Show>([this] { return OfferFreePackage(); });
            HideUntilWindow();
            return true;
        });
        return true;
    });
}

void OutOfEnergyTutorialHandler::WaitForNextLevel() {
    When<RewardWindow_ShowItemsAnimCompleted>([this] {
        const Ref<WinWindow> window = GetCurrentWindow<WinWindow>();
        const Ref<NextLevelButton> next = WinWindow::NextButton();
        // Step 0 begins without a target, and the pointer is set below for the time when the
        // button is shown.
        if (!window || !next || !TryStartStep(0)) return false;
        WhenClicked(window->ContinueButton, [this] { LetGo(); });
        WhenClicked(next->Button, [this] { return HideUntilWindow(), true; });
        PointWhenShown(next);
        return true;
    });
}

bool OutOfEnergyTutorialHandler::OfferFreePackage() {
    const Ref<EnergyWindow> window = GetCurrentWindow<EnergyWindow>();
    if (!window) return false;
    // The offer uses the second package in the list. With one package or none the view is null,
    // and the tutorial is completed below.
    const Ref<EnergyPackageView> view =
        window->EnergyPackageViews.size() > 1 ? window->EnergyPackageViews[1] : nullptr;
    const Ref<EnergyManager> energy = EnergyManager::Instance();
    if (!view || !energy || !energy->GetEnergyPackage(view->Name)) return TryCompleteTutorial(true), true;
    if (!TryStartStep(2, At(view->BuyEnergyByHard))) return true;
    // Made free only after step 2 has begun. The release takes this back, so the free offer lasts
    // no longer than the tutorial.
    view->SetFree(true);
    OnRelease([view] {
        if (view) view->SetFree(false);
    });
    WhenClicked(view->BuyEnergyByHard, [this] { TryCompleteTutorial(false); });
    return true;
}

}  // namespace Zadodir
