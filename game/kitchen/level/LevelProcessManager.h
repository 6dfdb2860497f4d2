// Runs one kitchen level from its start to its end: what ends it, what wins it and what it earns lies with its
// handlers, which are chosen by the level's config.
#pragma once

#include "framework/app/EngineContext.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/BaseManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelTargetHandler.h"
#include "game/kitchen/level/LevelTypeHandler.h"

namespace Zadodir {

class ILoseByLimitFixable;
struct FoodModel;

class LevelProcessManager final : public SceneManager<LevelProcessManager> {
public:
    Tarvik::MBCallback& UpdateCallbackTool;  // what the level does every frame, its timers among it

    explicit LevelProcessManager(Tarvik::MBCallback& updateCallbackTool);
    ~LevelProcessManager() override;
    void DeInit() override;

    void SetupHandlers();  // when the managers that they ask are there
    void StartLevel();

    // ---- How it stands
    bool IsLevelActive() const { return _isLevelActive; }  // from its start to its end
    bool IsWinLevel() const { return _isWinLevel; }
    bool IsCurrentLevelActive() const;  // what is served still counts
    Engine::Ref<BaseLevelTypeHandler> CurLevelTypeHandler() const { return _typeHandler.get(); }
    int32_t CurLevelTarget() const { return _targetHandler ? _targetHandler->Target() : 0; }
    int32_t CurLevelTargetProgress() const { return _targetHandler ? _targetHandler->Progress() : 0; }
    bool IsCompleteLevelTarget() const { return _targetHandler && _targetHandler->IsCompleteLevelTarget(); }
    // The goal is reached: whoever leaves now has won, unless a limit was broken and there was no second chance.
    bool IsWon() const { return IsCompleteLevelTarget() && CurLevelTarget() > 0 && !_isLimitBroken; }
    int32_t ServedDishesCount() const { return _servedDishes ? _servedDishes->ServedDishes : 0; }
    int32_t ServedVisitorsCount() const { return _servedVisitors ? _servedVisitors->ServedVisitors : 0; }
    std::vector<std::string> LastGuests() const {  // each of them once, the last first
        return _servedVisitors ? _servedVisitors->Names : std::vector<std::string>();
    }
    LevelOutcome Outcome() const;
    int32_t TotalComboMoney() const { return _softCurrency ? _softCurrency->TotalComboMoney : 0; }
    int32_t EarnedMoney() const { return _softCurrency ? _softCurrency->SoftCurrencyReward.Value : 0; }
    int32_t CalculateMoneyForFoods(const std::vector<FoodModel>& foods) const;

    // ---- The end. Only the first one counts.
    void StartCompleteLevel(bool limit);  // by its result, or lost by a limit
    void StartLoseLevel(LevelFinishReason loseReason) { CompleteLevel(false, loseReason); }
    void LeaveLevel(bool tryShowWarning);  // the player wants to go
    void CompleteLevel(bool win, LevelFinishReason finishReason);
    void StartCompleteLevelWithTripleTap();  // lost, and straight on to the next try
    void StartCompleteLevelWithRecommendation(BoosterType boosterType);

    // ---- The last chance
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
    bool _isLimitBroken = false;  // and not mended
    Tarvik::Subscriptions _subscriptions, _lastChances;
};

}  // namespace Zadodir
