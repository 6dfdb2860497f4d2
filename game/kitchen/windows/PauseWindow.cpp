#include "game/kitchen/windows/PauseWindow.h"

#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Tarvik::Log;

// ---- The pages of the window

void PauseViewPauseWindow::Describe(Engine::Fields<PauseViewPauseWindow>& f) {
    PARTS(f, Continue, GiveUp);
}

Engine::Ref<BoosterLayout> PauseViewPauseWindow::BoosterLayout() const {
    return Owner().GetBelow<Zadodir::BoosterLayout>(Engine::Inactive::Include);
}

void PauseViewPauseWindow::Init(const std::shared_ptr<const LevelInfo>& levelInfo) {
    if (BoosterLayout()) BoosterLayout()->Init(levelInfo);
}

void PauseViewPauseWindow::UseBoosters() {
    auto boosters = BoosterManager::Instance();
    if (!boosters || !BoosterLayout()) return;
    for (BoosterType type : BoosterLayout()->ActiveBoosters()) boosters->TryUseBooster(type);
    BoosterLayout()->TryLockBoosters();
}

void PauseViewPauseWindow::RemoveAllListeners() {
    Continue->RemoveAllListeners();
    GiveUp->RemoveAllListeners();
}

void GiveUpPauseWindow::Describe(Engine::Fields<GiveUpPauseWindow>& f) {
    PARTS(f, Yes, No, TargetProgress);
    f.Value("Losses", &GiveUpPauseWindow::Losses);
}

void GiveUpPauseWindow::Init() {
    auto process = LevelProcessManager::Instance();
    if (!process)
        return Log::TraceError(GameLogTag::GameState, "GiveUpPauseWindow.Init: KitchenManager is null");
    auto level = KitchenLevelManager::Instance();
    auto target = level ? level->TargetInfo() : nullptr;
    if (auto view = Owner().GetBelow<LevelTargetView>(Engine::Inactive::Include))
        view->SetupSpriteByType(target ? target->Type : LevelTarget::Unknown);
    TargetProgress->SetupText(Engine::Format("<color=#de3e40>{0}<color=#374763>/{1}",
                                             process->CurLevelTargetProgress(),
                                             target ? DifficultyDataUtil::GetDiffEffGoalNum(*target) : 0));
    if (Losses) ShowLosses(*Losses);
}

static int32_t CountLostBoosters() {
    const auto boosters = BoosterManager::Instance();
    if (!boosters) return 0;
    return static_cast<int32_t>(
        std::ranges::count_if(GameState::Instance().Get<LevelController>().ActiveBoosters,
                              [&](BoosterType type) { return !boosters->IsFreeNow(type); }));
}

void GiveUpPauseWindow::ShowLosses(TextWrapper& text) {
    const auto process = LevelProcessManager::Instance();
    const auto level = KitchenLevelManager::Instance();
    const bool keepsCoins = !process || !level || level->CurrentLevelId.IsPrestigeLevel();
    const int32_t coins = keepsCoins ? 0 : process->EarnedMoney(), boosters = CountLostBoosters();
    text.Owner().SetActive(coins > 0 || boosters > 0);
    const auto say = [&](const char* id, auto... counts) {
        text.SetupText(
            LocaleController::TranslateFormat(std::string("Windows.PauseWindow.") + id, counts...));
    };
    if (coins > 0 && boosters > 0)
        say("LostCoinsAndBoosters", coins, boosters);
    else if (coins > 0)
        say("LostCoins", coins);
    else if (boosters > 0)
        say("LostBoosters", boosters);
}

void GiveUpPauseWindow::RemoveAllListeners() {
    Yes->RemoveAllListeners();
    No->RemoveAllListeners();
}

// ---- PauseWindow

void PauseWindow::Describe(Engine::Fields<PauseWindow>& f) {
    PARTS(f, PauseView, GiveUp);
}

static bool IsWon() {
    const auto process = LevelProcessManager::Instance();
    return process && process->IsWon();
}

void PauseWindow::ShowPage(bool isPause) {
    PauseView->SetActive(isPause);
    GiveUp->SetActive(!isPause);
}

void PauseWindow::InitWindow() {
    ShowPage(true);
    if (auto level = KitchenLevelManager::Instance()) PauseView->Init(level->CurrentLevelInfo());
    PauseView->Continue->RemoveAllAndAddListener({this, &PauseWindow::OnContinue}, true);
    PauseView->GiveUp->RemoveAllAndAddListener({this, &PauseWindow::OnGiveUp});
    if (const auto words = PauseView->GiveUp->Owner().GetBelow<LocaleText>(Engine::Inactive::Include))
        words->SetupId(IsWon() ? "Windows.PauseWindow.Finish" : "Windows.PauseWindow.GiveUp");
    GiveUp->Init();
    // It appears under the finger that has pressed PauseView->GiveUp.
    GiveUp->Yes->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    GiveUp->Yes->RemoveAllAndAddListener({this, &PauseWindow::OnYes}, true);
    GiveUp->No->RemoveAllAndAddListener({this, &PauseWindow::OnNo});
    // The phone may have rung just when the player gave up.
    const auto close = [this] { Controller()->HideWhenSeen(); };
    _subscriptions.When<LevelFinished>(this, close);
    _subscriptions.When<StrikeLevelLost>(this, close);
}

void PauseWindow::DeInitWindow() {
    PauseView->RemoveAllListeners();
    GiveUp->RemoveAllListeners();
}

void PauseWindow::OnContinue() {
    Controller()->Hide();
    auto process = LevelProcessManager::Instance();
    if (process && process->IsLevelActive()) PauseView->UseBoosters();
}

void PauseWindow::OnGiveUp() {
    auto level = KitchenLevelManager::Instance();
    if (!IsWon() && (!level || !level->ShouldWarnOnLeave())) return ShowPage(false);
    Controller()->Hide();
    if (auto process = LevelProcessManager::Instance()) process->LeaveLevel(true);
}

void PauseWindow::OnYes() {
    if (auto publisher = VelkManager::Instance()) publisher->OnShowAdPlaque("pause", false);
    Controller()->Hidden().Then([] {
        if (auto process = LevelProcessManager::Instance()) process->LeaveLevel(false);
    });
    Controller()->Hide();
}

void PauseWindow::OnNo() {
    Controller()->Hide();
}

}  // namespace Zadodir
