#include "game/kitchen/level/LevelProcessManager.h"

#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceManager.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/places/IPlace.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/kitchen/windows/KitchenWindowsHelper.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;
using Tarvik::Log;

LevelProcessManager::LevelProcessManager(Tarvik::MBCallback& updateCallbackTool)
    : UpdateCallbackTool(updateCallbackTool) {
    _subscriptions.When(Tarvik::EngineContext::Instance().OnFocus, this, &LevelProcessManager::OnAppFocus);
    _subscriptions.When<LevelAttempt_LimitViolated>(this, &LevelProcessManager::OnLimitViolated);
    SetLastChanceWindowAppearance(true);
}

LevelProcessManager::~LevelProcessManager() = default;

void LevelProcessManager::DeInit() {
    BaseManager::DeInit();
    DeInitHandlers();
    SetLastChanceWindowAppearance(false);
}

// ---- Set-up ------------------------------------------------------------------------------------------

void LevelProcessManager::SetupHandlers() {
    Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    auto target = level ? level->TargetInfo() : nullptr;
    if (!target) return;
    SetupLevelType(level->LevelType());
    SetupLevelTarget(target->Type);
    SetupLevelLimits(DifficultyDataUtil::GetDiffEffLimitsList(*target));
    auto isActive = [this] { return IsCurrentLevelActive(); };
    _softCurrency = Engine::MakeOwned<SoftCurrencyHandler>(isActive);
    _servedDishes = Engine::MakeOwned<ServedDishHandler>(isActive);
    _servedVisitors = Engine::MakeOwned<ServedVisitorsHandler>(isActive);
}

void LevelProcessManager::SetupLevelType(LevelType levelType) {
    const auto effect = GameState::Instance().Get<DifficultyIntegralController>().GetCurDiffcultyEffect();
    Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    if (levelType == LevelType::Time) {
        auto balance = AutobalanceManager::Instance();
        auto info = level ? level->CurrentLevelInfo() : nullptr;
        const Tarvik::TimeDelta length = balance ? balance->Timer() : info ? info->Time : Tarvik::TimeDelta();
        auto kitchen = level ? level->KitchenBalance() : nullptr;
        _typeHandler = Engine::MakeOwned<TimeLevelTypeHandler>(effect.GetGameTime(length.Sec()),
                                                               kitchen ? kitchen->SpawnBlockTime.Sec() : 0);
    } else if (levelType == LevelType::Visitors) {
        const int32_t visitors = level ? level->VisitorsAmount() : 0;
        _typeHandler =
            Engine::MakeOwned<VisitorsLevelTypeHandler>(visitors >= 1 ? effect.GetGameVisitors(visitors) : 0);
    } else {
        Log::TraceErrorFormat(GameLogTag::Manager, "Unsupported level type: {0}",
                              Engine::EnumName(levelType));
    }
}

void LevelProcessManager::SetupLevelTarget(LevelTarget type) {
    auto isActive = [this] { return IsCurrentLevelActive(); };
    switch (type) {
        case LevelTarget::dish:
            _targetHandler = Engine::MakeOwned<DishLevelTargetHandler>(isActive);
            break;
        case LevelTarget::like:
            _targetHandler = Engine::MakeOwned<LikeLevelTargetHandler>(isActive);
            break;
        case LevelTarget::money:
            _targetHandler = Engine::MakeOwned<MoneyTargetHandler>(isActive);
            break;
        default:
            Log::TraceErrorFormat(GameLogTag::Manager, "Unsupported level target type: {0}",
                                  Engine::EnumName(type));
    }
}

void LevelProcessManager::SetupLevelLimits(const std::vector<LevelLimitType>& limits) {
    _limitHandlers.clear();
    for (LevelLimitType limit : limits) {
        switch (limit) {
            case LevelLimitType::burn:
                _limitHandlers.push_back(Engine::MakeOwned<BurnLevelLimitHandler>());
                break;
            case LevelLimitType::visitor:
                _limitHandlers.push_back(Engine::MakeOwned<VisitorLevelLimitHandler>());
                break;
            case LevelLimitType::trash:
                _limitHandlers.push_back(Engine::MakeOwned<TrashLevelLimitHandler>());
                break;
            default:
                Log::TraceErrorFormat(GameLogTag::Manager, "Unsupported level limit type: {0}",
                                      Engine::EnumName(limit));
        }
    }
}

void LevelProcessManager::StartLevel() {
    ContinueUpdateLevelHandler();
    UpdateTypeProgress();
    _isLevelActive = true;
    _isLimitBroken = false;
    UpdateCallbackTool.AddUpdateCallback({this, &LevelProcessManager::NoteWin});
    if (auto visitors = KitchenVisitorsManager::Instance()) visitors->StartLevel();
}

// ---- The running level -------------------------------------------------------------------------------

bool LevelProcessManager::IsCurrentLevelActive() const {
    return _typeHandler && _typeHandler->IsLevelActive();
}

LevelOutcome LevelProcessManager::Outcome() const {
    return {.Level = GameState::Instance().Get<LevelController>().CurLevelId,
            .Money = EarnedMoney(),
            .ComboMoney = TotalComboMoney(),
            .Dishes = ServedDishesCount(),
            .Visitors = ServedVisitorsCount()};
}

void LevelProcessManager::OnLimitViolated() {
    _isLimitBroken = true;
    GameState::Instance().Get<LevelController>().TakeBackWin();
}

// Called every frame, as the results can still grow after the goal is reached.
void LevelProcessManager::NoteWin() {
    if (_isLevelActive && IsWon()) GameState::Instance().Get<LevelController>().NoteWin(Outcome());
}

int32_t LevelProcessManager::CalculateMoneyForFoods(const std::vector<FoodModel>& foods) const {
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades) return 0;
    int32_t money = 0;
    for (const FoodModel& food : foods)
        if (auto level = upgrades->GetCurrentUpgradeLevelInfo(food)) money += level->FoodPrice;
    auto boosters = BoosterManager::Instance();
    return boosters && boosters->IsBoosterActive(BoosterType::DoubleIncome) ? 2 * money : money;
}

void LevelProcessManager::PauseUpdateLevelHandler() {
    if (_typeHandler)
        UpdateCallbackTool.RemoveUpdateCallback({_typeHandler.get(), &BaseLevelTypeHandler::Update});
}
void LevelProcessManager::ContinueUpdateLevelHandler() {
    PauseUpdateLevelHandler();
    if (_typeHandler)
        UpdateCallbackTool.AddUpdateCallback({_typeHandler.get(), &BaseLevelTypeHandler::Update});
}
void LevelProcessManager::UpdateTypeProgress() {
    if (_typeHandler) _typeHandler->FireStatus();
}

void LevelProcessManager::OnAppFocus(bool focus) {
    if (!focus && _isLevelActive && !TutorialsManager::IsAnyActive() && !CommonWindowsHelper::HasAnyWindows())
        ShowPauseWindow();
}

void LevelProcessManager::ShowPauseWindow() {
    KitchenWindowsHelper::TryShowPauseWindow();
}

// ---- The last chance ---------------------------------------------------------------------------------

void LevelProcessManager::FixLoseByLimit(LevelLimitType type, Ref<ILoseByLimitFixable> fixable) {
    _isLimitBroken = false;
    if (fixable) fixable->FixLoseByLimit(type);
    EventManager::Fire(Booster_SecondChance{type});
}

void LevelProcessManager::SetLastChanceWindowAppearance(bool allow) {
    _lastChances.End();
    if (!allow) return;
    _lastChances.When<LevelAttempt_TimeLeft>(this, &LevelProcessManager::ShowLastChanceWindowByTime);
    _lastChances.When<LevelAttempt_VisitorsLeft>(this, &LevelProcessManager::ShowLastChanceWindowByVisitor);
}

static void CountLoss(LevelLimitType type) {
    GameState::Instance().Get<ProgressController>().CountLevelAttempt(false, type);
}

void LevelProcessManager::ShowLastChanceWindowByTime() {
    CountLoss(LevelLimitType::nonLimit);
    KitchenWindowsHelper::TryShowLastChanceWindowByTime();
}
void LevelProcessManager::ShowLastChanceWindowByVisitor() {
    CountLoss(LevelLimitType::nonLimit);
    KitchenWindowsHelper::TryShowLastChanceWindowByVisitor();
}
void LevelProcessManager::ShowLastChanceWindowByLimit(LevelLimitType type, Ref<ILoseByLimitFixable> fixable) {
    CountLoss(type);
    KitchenWindowsHelper::TryShowLastChanceWindowByLimit(type, fixable);
}

// ---- The end -----------------------------------------------------------------------------------------

void LevelProcessManager::StartCompleteLevel(bool limit) {
    const bool win = IsCompleteLevelTarget() && !limit;
    CompleteLevel(win, win ? LevelFinishReason::LevelWon : LevelFinishReason::LevelLost);
}

void LevelProcessManager::LeaveLevel(bool tryShowWarning) {
    if (!_isLevelActive) return;
    if (IsWon()) return StartCompleteLevel(false);
    LevelController& levels = GameState::Instance().Get<LevelController>();
    const LevelId level = levels.CurLevelId;
    if (tryShowWarning && levels.ShouldWarnOnLeave(level) &&
        levels.ShowLeaveWarning(level, BoosterType::None, {}, LevelLimitType::nonLimit))
        return;
    CompleteLevel(false, LevelFinishReason::PlayerLeft);
}

void LevelProcessManager::CompleteLevel(bool win, LevelFinishReason finishReason) {
    if (!_isLevelActive) return;
    FinishLevel(win, finishReason);
    ShowEndLevelWindow(win);
    GameState::Instance().Get<DifficultyIntegralController>().UpdateByFinish(win);
}

void LevelProcessManager::StartCompleteLevelWithTripleTap() {
    LoseAndStartAgain([](KitchenLevelManager& level) { level.ShowStartLevelWindow(); });
}

void LevelProcessManager::StartCompleteLevelWithRecommendation(BoosterType boosterType) {
    LoseAndStartAgain([boosterType](KitchenLevelManager& level) {
        level.ShowStartLevelWindowWithRecommendation(boosterType);
    });
}

void LevelProcessManager::LoseAndStartAgain(std::function<void(KitchenLevelManager&)> showStartWindow) {
    if (!_isLevelActive) return;
    FinishLevel(false, LevelFinishReason::LevelLost);
    AfterVisitorsLeft({this, [show = std::move(showStartWindow)] {
                           if (Ref<KitchenLevelManager> level = KitchenLevelManager::Instance()) show(*level);
                       }});
}

void LevelProcessManager::FinishLevel(bool win, LevelFinishReason finishReason) {
    _isLevelActive = false;
    PauseUpdateLevelHandler();
    GameState& state = GameState::Instance();
    // A failure must not keep the player in the level.
    try {
        UnsaveGroup changes = state.BeginGroupSave();
        LevelController& levels = state.Get<LevelController>();
        auto lost = std::find_if(_limitHandlers.begin(), _limitHandlers.end(),
                                 [](const auto& handler) { return handler->IsLost(); });
        if (win)
            levels.FinishWonLevel(finishReason);
        else
            levels.FinishLevel(
                false, {}, finishReason,
                lost == _limitHandlers.end() ? LevelLimitType::nonLimit : (*lost)->LimitType());
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    // Called after the UnsaveGroup has ended, as nothing is saved inside it.
    state.SaveAndUpload(true);
    DeInitHandlers();
    _isWinLevel = win;
}

void LevelProcessManager::DeInitHandlers() {
    UpdateCallbackTool.RemoveUpdateCallback({this, &LevelProcessManager::NoteWin});
    PauseUpdateLevelHandler();
    if (_typeHandler) _typeHandler->DeInit();
    if (_targetHandler) _targetHandler->DeInit();
    if (_softCurrency) _softCurrency->DeInit();
    if (_servedDishes) _servedDishes->DeInit();
    if (_servedVisitors) _servedVisitors->DeInit();
    for (const auto& handler : _limitHandlers) handler->DeInit();
}

void LevelProcessManager::AfterVisitorsLeft(Engine::Callback<> step) {
    auto left = Engine::Promise<>::Resolved();
    try {
        if (auto visitors = KitchenVisitorsManager::Instance()) left = visitors->FinishVisitors(false);
    } catch (const std::exception& failure) {
        // `left` is still resolved, so `step` is called anyway.
        Log::TraceException(failure, true);
    }
    left.Then([step] { step(); }).Catch([](const std::exception& failure) {
        Log::TracePromiseException(failure);
    });
}

void LevelProcessManager::ShowEndLevelWindow(bool win) {
    AfterVisitorsLeft({this, [this, win] {
                           if (!win)
                               OnLevelFail();
                           else if (const auto windows = KitchenWindowsHelper::Instance())
                               windows->TryShowWinWindow(KitchenWindowsHelper::WinWindowShowDelay);
                       }});
}

void LevelProcessManager::OnLevelFail() {
    Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    if (!level) return;
    level->CanContinue() ? level->ShowStartLevelWindow() : level->ExitLevel();
}

// ---- For testers -------------------------------------------------------------------------------------

void LevelProcessManager::DebugMaxProgress() {
    if (_targetHandler) _targetHandler->DebugMaxProgress();
}
void LevelProcessManager::DebugSetupLevelTime(float seconds) {
    if (auto* clock = dynamic_cast<TimeLevelTypeHandler*>(_typeHandler.get()))
        clock->DebugSetupLevelTime(seconds);
}
void LevelProcessManager::DebugLoseByTarget() {
    DebugSetupLevelTime(0);
    if (auto* visitors = dynamic_cast<VisitorsLevelTypeHandler*>(_typeHandler.get()))
        visitors->DebugFreeVisitors();
}

}  // namespace Zadodir
