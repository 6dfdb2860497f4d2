#include "game/kitchen/windows/StartLevelWindow.h"

#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/PreLevelAdBoostView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/HardLevelCharacter.h"
#include "game/kitchen/windows/StartLevelWindowViews.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/energy/EnergyUI.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/popups/PopupHandler.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

static constexpr float PanelSeconds = 0.5f, RestSeconds = 0.1f;

static std::string NameId(std::string_view id) {
    return "Windows.StartLevelWindow.LevelNameFormat." + std::string(id);
}

void StartLevelWindow::Describe(Engine::Fields<StartLevelWindow>& f) {
    PARTS(f, EpisodeName, EnergyText, LevelGoalsView, PlayButton, GetEnergyButton, UpgradeButton,
          UpgradeAttention, UpgradeFlare, DifficultyGradeViewsGroup, StartButtonImage, PlayButtonText,
          StartEnergyImage, FaileTip, GoalsBack, BoosterBack, ButtonsBack, BoosterLayout);
    f.Value("BoostsInfoButton", &StartLevelWindow::BoostsInfoButton);
    f.Value("UpgradeLock", &StartLevelWindow::UpgradeLock);
    f.List("hide_in_prestige_level", &StartLevelWindow::HideInPrestigeLevel);
    f.Value("normal_play_button", &StartLevelWindow::NormalPlayButtonSprite);
    f.Value("prestige_play_button", &StartLevelWindow::PrestigePlayButtonSprite);
    f.Value("WidgetsHolder", &StartLevelWindow::WidgetsHolder);
    f.Value("PreLevelAdBoostView", &StartLevelWindow::PreLevelAdBoostView);
}

// ---- Opening

void StartLevelWindow::SetupFromRoom() {
    if (!BaseLevelManager::Instance()) return;
    SetupWinFlag(true);
    Controller()->BackgroundHide = true;
    Setup();
    EventManager::Fire(Camera_CullingMask{"NotRenderInBackgroundCamera", false});
    Controller()->Hidden().Then([self = Ref<StartLevelWindow>(this)] {
        if (self && !self->_playLevel)
            EventManager::Fire(Camera_CullingMask{"NotRenderInBackgroundCamera", true});
    });
}

void StartLevelWindow::SetupFromKitchen() {
    auto process = LevelProcessManager::Instance();
    auto level = KitchenLevelManager::Instance();
    if (!process || !level) return;
    SetupWinFlag(process->IsWinLevel());
    // Taps that were meant for the kitchen could otherwise close the window or press its buttons.
    Controller()->BackgroundHide = false;
    Setup();
    for (const Ref<ButtonWrapper>& button : {UpgradeButton, Controller()->HideButton})
        if (button) button->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    _hideAction = {level.Get(), &KitchenLevelManager::ExitLevel};
    Controller()->Hidden().Then([self = Ref<StartLevelWindow>(this)] {
        if (self) self->_hideAction();
    });
}

void StartLevelWindow::SetupRecommendation(BoosterType boosterType) {
    BoosterLayout->ForceSelectBooster(boosterType, false);
}

std::vector<BoosterType> StartLevelWindow::ActiveBoosters() const {
    return BoosterLayout->ActiveBoosters();
}

void StartLevelWindow::SetupWinFlag(bool isWin) {
    for (const Ref<BaseDifficultyGradeView>& view : DifficultyGradeViewsGroup->Views)
        if (auto character = view.As<StartLevelWindowDifficultyGradeAnimationView>())
            character->SetupWinLevelFlag(isWin);
}

void StartLevelWindow::Setup() {
    Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    _levelId = level ? level->CurrentLevelId : LevelId::Empty;
    _playLevel = false;
    auto info = level ? level->CurrentLevelInfo() : nullptr;
    Controller()->SetCanBeHiddenByPlayer(true);

    BoosterLayout->Init(info);
    LevelGoalsView->Owner().SetActive(info != nullptr);
    if (info) LevelGoalsView->Init(*info);
    SetupLevelText();
    if (PreLevelAdBoostView) PreLevelAdBoostView->Setup(_levelId, {this, &StartLevelWindow::OnBoosterEarned});
    SetupUpgrades();
    DifficultyGradeViewsGroup->Setup(info);
    if (WidgetsHolder) WidgetsHolder->Init(info);
    SetupPlayButton();
    _subscriptions.When<EnergyChanged>(this, &StartLevelWindow::OnEnergyChanged);
    _subscriptions.When<EndlessEnergy_Changed>(this, &StartLevelWindow::OnEnergyChanged);
    PlayButton->RemoveAllAndAddListener({this, &StartLevelWindow::OnTapPlayButton});
    GetEnergyButton->RemoveAllAndAddListener({this, &StartLevelWindow::OnTapPlayButton});
    if (BoostsInfoButton)
        BoostsInfoButton->RemoveAllAndAddListener([] { CommonWindowsHelper::TryShowBoosterHintWindow(); });
    PlayOpening();
    Controller()->Shown().Then([self = Ref<StartLevelWindow>(this)] {
        if (self) self->UnpackUpgrades();
    });
}

void StartLevelWindow::SetupAgain() {
    TweenHelper::ResetSequence(_opening);
    AnimationDone = {};  // pending, so that tutorials wait for the next opening animation
    Controller()->Shown().Then([self = Ref<StartLevelWindow>(this)] {
        if (!self) return;
        const std::vector<BoosterType> picked = self->ActiveBoosters();
        self->Setup();
        for (const BoosterType type : picked) self->BoosterLayout->ForceSelectBooster(type, false);
    });
}

// ---- The window's parts

void StartLevelWindow::SetupUpgrades() {
    auto upgrades = UpgradeManager::Instance();
    UpgradeAttention->SetActive(upgrades && upgrades->AreUpgradesUnlocked() &&
                                upgrades->CanShowUpgradeAttention());
    UpgradeFlare->SetActive(upgrades && upgrades->HaveRecommendedUpgrades());

    UpgradeButton->Owner().SetActive(
        BaseLevelManager::Instance() &&
        BaseLevelManager::Instance()->IsLevelHasUserControlledUpgrades(_levelId));
    const bool areOpen = upgrades && upgrades->AreUpgradesUnlocked();
    UpgradeButton->Button()->SetInteractable(areOpen);
    UpgradeButton->RemoveAllAndAddListener({this, &StartLevelWindow::OnTapUpgrades});
    if (UpgradeLock) {
        UpgradeLock->Owner().SetActive(!areOpen);
        UpgradeLock->RemoveAllAndAddListener({this, &StartLevelWindow::SayWhenUpgradesOpen});
    }

    const bool hasTime = UpgradeActive(upgrades, UpgradesGroup::Time);
    const bool hasMoney = UpgradeActive(upgrades, UpgradesGroup::Money);
    if (auto text = FaileTip->GetBelow<TextWrapper>(Engine::Inactive::Include))
        text->SetupText(LocaleController::Translate(hasTime ? "Windows.StartLevelWindow.UpgradeMachines"
                                                            : "Windows.StartLevelWindow.UpgradeFoods"));
    FaileTip->SetActive((hasTime || hasMoney) && upgrades->AreUpgradesUnlocked() &&
                        GameState::Instance().Get<LevelController>().IsFaile);
}

void StartLevelWindow::HideUpgradeTips() {
    FaileTip->SetActive(false);
    const auto cook = Owner().GetBelow<MonologueHardLevelCharacter>(Engine::Inactive::Include);
    if (cook && cook->BubbleRoot) cook->BubbleRoot->SetActive(false);
}

bool StartLevelWindow::UpgradeActive(const Ref<UpgradeManager>& upgrades, UpgradesGroup group) const {
    if (!upgrades) return false;
    UpgradesController& seen = GameState::Instance().Get<UpgradesController>();
    return std::ranges::any_of(upgrades->GetUpgradesInfo(group), [&](const UpgradeManager::Info& upgrade) {
        return upgrades->IsUpgradeOpened(upgrade) &&
               !seen.IsShown(UpgradeMark::UpgradeInWindow, upgrade->Name, upgrades->RestaurantName());
    });
}

void StartLevelWindow::SetupLevelText() {
    if (_levelId.LevelType == LevelHandlerType::Prestige)
        return EpisodeName->SetupText(LocaleController::Translate(NameId("PrestigeLevel")));
    const auto strike = StrikeEventManager::Instance();
    if (_levelId.IsEventLevel() && strike)
        return EpisodeName->SetupText(
            LocaleController::TranslateFormat(NameId("StrikeLevelNameFormat"), strike->Progress() + 1));
    if (!_levelId.IsNormalLevel())
        return EpisodeName->SetupText(LocaleController::Translate(NameId("GenericLevel")));
    auto info = BaseLevelManager::Instance() ? BaseLevelManager::Instance()->CurrentLevelInfo() : nullptr;
    const DifficultyGrade grade = info ? info->DifficultyGrade : DifficultyGrade::Normal;
    const char* name = grade == DifficultyGrade::SuperHard ? "SuperHardLevelNameFormat"
                       : grade == DifficultyGrade::Hard    ? "HardLevelNameFormat"
                                                           : "NormalLevelNameFormat";
    EpisodeName->SetupText(LocaleController::TranslateFormat(NameId(name), _levelId.LevelIndex + 1));
}

void StartLevelWindow::SetupPlayButton() {
    Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    const bool canStart = level && level->CanStartLevel(_levelId);
    PlayButton->Owner().SetActive(canStart);
    GetEnergyButton->Owner().SetActive(!canStart);
    const bool isPrestige = _levelId.LevelType == LevelHandlerType::Prestige;
    for (const Ref<Engine::Object>& part : HideInPrestigeLevel)
        if (part && isPrestige) part->SetActive(false);
    StartButtonImage->SetSprite(isPrestige ? PrestigePlayButtonSprite : NormalPlayButtonSprite);
    PlayButtonText->SetActive(!isPrestige);

    auto energy = EnergyManager::Instance();
    const int32_t cost = energy ? energy->LevelStartCostEnergy() : 0;
    const bool isEndless = energy && energy->IsEndlessEnergy();
    const bool costsEnergy = !isPrestige && (isEndless || cost > 0);
    StartEnergyImage->SetActive(costsEnergy);
    EnergyText->SetupText(!costsEnergy ? "" : isEndless ? "∞" : "-" + std::to_string(cost));
}

// Starting the level takes energy, too.
void StartLevelWindow::OnEnergyChanged() {
    if (!_playLevel) SetupPlayButton();
}

// Once for each level that the player reaches, the panels appear one after the other.
void StartLevelWindow::PlayOpening() {
    if (!AnimationDone.IsPending()) AnimationDone = {};
    auto publisher = VelkManager::Instance();
    const std::string key = publisher ? publisher->GetLevelCustom() + "Animation" : "";
    const bool isNew = publisher && publisher->LoadOrSaveData(key).empty();
    if (isNew) publisher->LoadOrSaveData(key, "1");
    TweenHelper::ReplaceSequence(this, _opening);
    for (const Ref<Engine::Object>& panel : {GoalsBack, BoosterBack, ButtonsBack}) {
        panel->SetLocalScale(isNew ? Engine::Vec3{} : Engine::Vec3{1, 1, 1});
        if (isNew) _opening.Append(Engine::ScaleTo(panel, 1, PanelSeconds).Ease(Engine::Ease::OutBack));
    }
    _opening.Wait(RestSeconds).Call({this, [this] {
                                         // Tutorials that wait for this must not begin in a window that closes.
                                         if (!Controller()->IsLeaving()) AnimationDone.Resolve();
                                     }});
}

// The energy stays visible while the rest of the HUD is hidden.
void StartLevelWindow::UpdateUiState(bool isShown) {
    BaseWindow::UpdateUiState(isShown);
    const Ref<UiManager> hud = UiManager::Instance();
    if (isShown && hud) UiExtensions::Show(hud->GetUi<EnergyUI>());
}

void StartLevelWindow::DeInit() {
    TweenHelper::ResetSequence(_opening);
    AnimationDone = Engine::Promise<>::Resolved();
    ClearHideAction();
    _levelId = LevelId::Empty;
    for (const Ref<ButtonWrapper>& button : {PlayButton, GetEnergyButton, BoostsInfoButton})
        if (button) button->RemoveAllListeners();
    DifficultyGradeViewsGroup->DeInit();
}

// ---- What the player does

void StartLevelWindow::OnBoosterEarned() {
    if (auto adverts = AdvertisementManager::Instance())
        BoosterLayout->ForceSelectBooster(adverts->CurrentPreLevelAdBoost(), true);
}

void StartLevelWindow::OnTapPlayButton() {
    Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    if (!level || _playLevel || !LevelId::CheckLevelValid(_levelId, true)) return;
    if (!level->CanStartLevel(_levelId)) {
        if (auto energy = EnergyManager::Instance()) energy->ShowEnergyWindow(true);
        return SetupAgain();
    }
    if (UnpackUpgrades()) return;
    _playLevel = true;
    Controller()->SetCanBeHiddenByPlayer(false);
    ClearHideAction();
    level->StartLevel(_levelId, ActiveBoosters());
    Controller()->Hide();
}

void StartLevelWindow::SayWhenUpgradesOpen() {
    const int32_t level = GameState::Instance().Get<DefsController>().FtueInfo().UpgradesUnlockInfo.FromLevel;
    if (auto text = FaileTip->GetBelow<TextWrapper>(Engine::Inactive::Include))
        text->SetupText(
            LocaleController::TranslateFormat("Windows.StartLevelWindow.UpgradesLocked", level - 1));
    FaileTip->SetActive(true);
}

// Upgrades that have arrived only take effect when the player has unpacked them. Returns whether there are any.
bool StartLevelWindow::UnpackUpgrades() {
    const auto upgrades = UpgradeManager::Instance();
    if (!upgrades || !upgrades->HasArrivals() || PopupHandler::TutorialActive()) return false;
    upgrades->ShowDeliveryUpgradesWindow();
    SetupAgain();
    return true;
}

void StartLevelWindow::OnTapUpgrades() {
    CommonWindowsHelper::TryShowUpgradesWindow();
    SetupAgain();
}

}  // namespace Zadodir
