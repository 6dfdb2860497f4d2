// The level that is played or comes next, from its start in the room to the way back. What differs between normal
// levels, prestige levels and those of events is decided by their processors.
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

// What the player has reached in a level.
struct LevelOutcome {
    LevelId Level;
    int32_t Money = 0, ComboMoney = 0;  // that of combos is part of the rest
    int32_t Dishes = 0, Visitors = 0;   // that were served

    bool operator==(const LevelOutcome&) const = default;
    static void Describe(Engine::Fields<LevelOutcome>& f);
};

// What was paid for a level whose kitchen isn't there yet, and how one stands that is won, but not over.
class LevelControllerState final : public BaseState {
public:
    LevelId PaidLevel;  // Empty: nothing waits for a kitchen
    int32_t PaidEnergy = 0;
    Engine::OrderedMap<BoosterType, int32_t> PaidBoosters;  // with those of their parts that were a lesson's
    BoosterType PaidAdBooster = BoosterType::None;
    LevelOutcome Won;  // without a level: none is

    static void Describe(Engine::Fields<LevelControllerState>& f);
};

class LevelController final : public StateControllerOf<LevelControllerState, BaseState> {
public:
    using RewardItems = std::vector<std::shared_ptr<RewardItem>>;

    explicit LevelController(GameState& owner);
    ~LevelController() override;

    LevelId CurLevelId;                       // Empty outside of levels
    std::vector<BoosterType> ActiveBoosters;  // in this level
    bool IsFaile = false;                     // the last one was lost

    bool BoosterActive(BoosterType type) const { return Tarvik::Contains(ActiveBoosters, type); }
    void RemoveBooster(BoosterType type) { std::erase(ActiveBoosters, type); }

    // nullptr, and a line in the log, for none.
    ILevelProcessor* GetLevelProcessor(const LevelId& level) const;
    ILevelProcessor* GetLevelProcessor(LevelHandlerType type) const;

    // All false when the level is not valid.
    bool CanStartLevel(const LevelId& level) const;
    bool CanContinueOnWin() const { return CanContinueOnWin(CurLevelId); }
    bool CanContinueOnWin(const LevelId& level) const;
    bool ShouldWarnOnLeave(const LevelId& level) const;
    bool ShowLeaveWarning(const LevelId& level, BoosterType suggestedBooster,
                          Engine::Ref<ILoseByLimitFixable> fixable, LevelLimitType limit) const;
    bool HasUserControlledUpgrades(const LevelId& level) const;

    // Ask CanStartLevel first: energy and boosters are spent here, before the kitchen opens.
    void StartLevel(const LevelId& levelId, const std::vector<BoosterType>& activeBoosters);
    void OnKitchenOpened();  // now it is paid for good
    void CancelStart();      // the kitchen can't be opened, or the game was ended before: all is given back
    void FinishLevel(bool win, const RewardItems& additionalReward, LevelFinishReason finishReason,
                     LevelLimitType lostLimitType);
    void FinishWonLevel(LevelFinishReason finishReason);  // with all that was earned
    // The goal is reached. From here on the level is won, also when the game ends before it does.
    void NoteWin(const LevelOutcome& outcome);
    void TakeBackWin();  // a limit was broken since
    bool IsWinNoted() const { return State->Won.Level.IsValid(); }
    void FinishInterruptedWin();   // of the last start; in a room, where everybody hears of it
    LevelOutcome Outcome() const;  // of the level that is played or just finished
    void ReturnFromLevel() { ReturnFromLevel(CurLevelId); }
    void ReturnFromLevel(const LevelId& level);

    // ---- For the processors
    void OpenKitchen(const std::string& restaurant);  // ends the start when there is no energy for it
    void AddLevelRewards(const LevelId& rewardLevel, const RewardItems& additionalReward);
    // What doesn't fit into the store is not given.
    void TryRecalculateEnergyValues(RewardItems& rewardItems) const;
    void AddStrikeEventLevelRewards(RewardItems rewardItems);

    void PostLoad() override;

private:
    bool TrySpendBooster(BoosterType type);
    void SpendEnergy();
    void ReportLevelResult(bool win, LevelLimitType lostLimitType) const;

    std::map<LevelHandlerType, std::unique_ptr<ILevelProcessor>> _processors;
    LevelOutcome _outcome;  // of the last level
};

}  // namespace Zadodir
