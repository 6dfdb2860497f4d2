// Runs a kitchen level from start to end.
#pragma once

#include "framework/app/EngineContext.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/BaseManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelTargetHandler.h"
#include "game/kitchen/level/LevelTypeHandler.h"

namespace Zadodir {

class KitchenLevelManager;

class ILoseByLimitFixable;
struct FoodModel;

class LevelProcessManager final : public SceneManager<LevelProcessManager> {
public:
    Tarvik::MBCallback& UpdateCallbackTool;  // calls back every frame, for example for timers

    explicit LevelProcessManager(Tarvik::MBCallback& updateCallbackTool);
    ~LevelProcessManager() override;
    void DeInit() override;

    void SetupHandlers();  // call this after KitchenLevelManager and AutobalanceManager are added
    void StartLevel();

    // ---- The level's state
    bool IsLevelActive() const { return _isLevelActive; }
    bool IsWinLevel() const { return _isWinLevel; }
    bool IsCurrentLevelActive() const;  // false while the time is over: served dishes don't count then
    Engine::Ref<BaseLevelTypeHandler> CurLevelTypeHandler() const { return _typeHandler.get(); }
    int32_t CurLevelTarget() const { return _targetHandler ? _targetHandler->Target() : 0; }
    int32_t CurLevelTargetProgress() const { return _targetHandler ? _targetHandler->Progress() : 0; }
    bool IsCompleteLevelTarget() const { return _targetHandler && _targetHandler->IsCompleteLevelTarget(); }
    // True if the goal is reached and no limit is broken: a player who leaves now has won.
    bool IsWon() const { return IsCompleteLevelTarget() && CurLevelTarget() > 0 && !_isLimitBroken; }
    int32_t ServedDishesCount() const { return _servedDishes ? _servedDishes->ServedDishes : 0; }
    int32_t ServedVisitorsCount() const { return _servedVisitors ? _servedVisitors->ServedVisitors : 0; }
    // The names of the served guests without duplicates, the last guest first.
    std::vector<std::string> LastGuests() const {
        return _servedVisitors ? _servedVisitors->Names : std::vector<std::string>();
    }
    LevelOutcome Outcome() const;
    int32_t TotalComboMoney() const { return _softCurrency ? _softCurrency->TotalComboMoney : 0; }
    int32_t EarnedMoney() const { return _softCurrency ? _softCurrency->SoftCurrencyReward.Value : 0; }
    int32_t CalculateMoneyForFoods(const std::vector<FoodModel>& foods) const;

    // ---- The end of the level. These do nothing when the level has already ended.
    // With `limit`, the level is lost. Otherwise the goal decides.
    void StartCompleteLevel(bool limit);
    void StartLoseLevel(LevelFinishReason loseReason) { CompleteLevel(false, loseReason); }
    // Wins the level if IsWon, and otherwise loses it. With `tryShowWarning`, a window may warn the player
    // before a loss.
    void LeaveLevel(bool tryShowWarning);
    void CompleteLevel(bool win, LevelFinishReason finishReason);
    void StartCompleteLevelWithTripleTap();  // loses the level and opens the start window for the next try
    void StartCompleteLevelWithRecommendation(BoosterType boosterType);

    // ---- The last chance before a loss
    void FixLoseByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);
    void SetLastChanceWindowAppearance(bool allow);
    void ShowLastChanceWindowByTime();
    void ShowLastChanceWindowByVisitor();
    void ShowLastChanceWindowByLimit(LevelLimitType type, Engine::Ref<ILoseByLimitFixable> fixable);

    void ShowPauseWindow();
    void PauseUpdateLevelHandler();
    void ContinueUpdateLevelHandler();
    void UpdateTypeProgress();

    // ---- For testers
    void DebugMaxProgress();
    void DebugSetupLevelTime(float seconds);
    void DebugLoseByTarget();

private:
    void SetupLevelType(LevelType levelType);
    void SetupLevelTarget(LevelTarget type);
    void SetupLevelLimits(const std::vector<LevelLimitType>& limits);
    void OnLimitViolated();
    void NoteWin();
    void FinishLevel(bool win, LevelFinishReason finishReason);
    void DeInitHandlers();
    void ShowEndLevelWindow(bool win);
    void OnLevelFail();
    void LoseAndStartAgain(std::function<void(KitchenLevelManager&)> showStartWindow);
    void AfterVisitorsLeft(Engine::Callback<> step);
    void OnAppFocus(bool focus);

    Engine::Owned<BaseLevelTypeHandler> _typeHandler;
    Engine::Owned<BaseLevelTargetHandler> _targetHandler;
    std::vector<Engine::Owned<BaseLevelLimitHandler>> _limitHandlers;
    Engine::Owned<SoftCurrencyHandler> _softCurrency;
    Engine::Owned<ServedDishHandler> _servedDishes;
    Engine::Owned<ServedVisitorsHandler> _servedVisitors;
    bool _isLevelActive = false;
    bool _isWinLevel = false;
    bool _isLimitBroken = false;  // a limit was broken, and no second chance has undone this
    Tarvik::Subscriptions _subscriptions, _lastChances;
};

}  // namespace Zadodir
