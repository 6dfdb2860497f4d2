// Starts and finishes kitchen levels. Processors handle the differences between normal levels, prestige
// levels and those of events.
#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <vector>

#include "framework/utils/Collections.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class ILevelProcessor;
class ILoseByLimitFixable;
class RewardItem;

struct LevelOutcome {
    LevelId Level;
    int32_t Money = 0, ComboMoney = 0;  // Money includes ComboMoney
    int32_t Dishes = 0, Visitors = 0;

    bool operator==(const LevelOutcome&) const = default;
    static void Describe(Engine::Fields<LevelOutcome>& f);
};

// Saves what was paid for a level whose kitchen has not opened yet, and the results of a level that is won but not
// finished.
class LevelControllerState final : public BaseState {
public:
    LevelId PaidLevel;  // Empty unless a level is being started
    int32_t PaidEnergy = 0;
    // For each paid booster, how many of its parts had been given by a tutorial.
    Engine::OrderedMap<BoosterType, int32_t> PaidBoosters;
    BoosterType PaidAdBooster = BoosterType::None;
    LevelOutcome Won;  // the win that isn't finished yet; without a valid level if there is none

    static void Describe(Engine::Fields<LevelControllerState>& f);
};

class LevelController final : public StateControllerOf<LevelControllerState, BaseState> {
public:
    using RewardItems = std::vector<std::shared_ptr<RewardItem>>;

    explicit LevelController(GameState& owner);
    ~LevelController() override;

    LevelId CurLevelId;  // the level whose kitchen is open or opening; otherwise Empty
    std::vector<BoosterType> ActiveBoosters;
    bool IsFaile = false;  // the last level was lost; false again when a level starts

    bool BoosterActive(BoosterType type) const { return Tarvik::Contains(ActiveBoosters, type); }
    void RemoveBooster(BoosterType type) { std::erase(ActiveBoosters, type); }

    ILevelProcessor* GetLevelProcessor(const LevelId& level) const;
    ILevelProcessor* GetLevelProcessor(LevelHandlerType type) const;

    bool CanStartLevel(const LevelId& level) const;
    bool CanContinueOnWin() const { return CanContinueOnWin(CurLevelId); }
    bool CanContinueOnWin(const LevelId& level) const;
    bool ShouldWarnOnLeave(const LevelId& level) const;
    bool ShowLeaveWarning(const LevelId& level, BoosterType suggestedBooster,
                          Engine::Ref<ILoseByLimitFixable> fixable, LevelLimitType limit) const;
    bool HasUserControlledUpgrades(const LevelId& level) const;

    // Spends energy and boosters, but doesn't check CanStartLevel.
    void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& activeBoosters);
    void OnKitchenOpened();  // from now on, the costs are not given back
    void CancelStart();      // gives back the costs of a level whose kitchen has not opened
    void FinishLevel(bool win, const RewardItems& additionalReward, LevelFinishReason finishReason,
                     LevelLimitType lostLimitType);
    // Calls FinishLevel with the earned money as the additional reward.
    void FinishWonLevel(LevelFinishReason finishReason);
    // Saves that the level is won, with its results so far, in case the game is closed before the level ends.
    void NoteWin(const LevelOutcome& outcome);
    void TakeBackWin();  // undoes NoteWin when a limit is broken
    bool IsWinNoted() const { return State->Won.Level.IsValid(); }
    // Finishes a level that was already won when the game was closed. Called when a room opens.
    void FinishInterruptedWin();
    LevelOutcome Outcome() const;  // the results of the present or last level
    void ReturnFromLevel() { ReturnFromLevel(CurLevelId); }
    void ReturnFromLevel(const LevelId& level);

    // ---- The kitchen's opening, and rewards
    // Spends the energy, but cancels the start when the scene can't be loaded.
    void OpenKitchen(const std::string& restaurant);
    void AddLevelRewards(const LevelId& rewardLevel, const RewardItems& additionalReward);
    // Limits each energy reward to the energy that the player lacks, or removes it if none is lacking.
    void TryRecalculateEnergyValues(RewardItems& rewardItems) const;
    void AddStrikeEventLevelRewards(RewardItems rewardItems);

    void PostLoad() override;

private:
    bool TrySpendBooster(BoosterType type);
    void SpendEnergy();
    void ReportLevelResult(bool win, LevelLimitType lostLimitType) const;

    std::map<LevelHandlerType, std::unique_ptr<ILevelProcessor>> _processors;
    LevelOutcome _outcome;
};

}  // namespace Zadodir
