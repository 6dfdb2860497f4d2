// Events for the start, progress and end of a level, for boosters, and for prestige levels.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Referable.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/LevelId.h"

namespace Engine {
class Object;
}

namespace Zadodir {

class ILoseByLimitFixable;
class RewardItem;
enum class BoosterType : int32_t;
enum class LevelFinishReason : int32_t;
enum class LevelLimitType : int32_t;

// ---- Start and end

struct LevelStarted {
    LevelId CurLevelId;
    std::vector<BoosterType> ActiveBoosters;
    int32_t AttemptNumber;  // counts this attempt, too
    bool HasAdBoost;
};

// Fired after the player's progress was updated, and before the rewards are given. A lost level of the Strike
// event fires `StrikeLevelLost` instead.
struct LevelFinished {
    LevelId CurLevelId;
    bool Win;
    LevelFinishReason FinishReason;
    int32_t AttemptCount;  // counts this attempt, too
    LevelLimitType LimitLossReason;
    // The coins counted in the level; empty after a loss.
    std::vector<std::shared_ptr<RewardItem>> AdditionalReward;
};

struct UpdateProgress {
    LevelId NextLevel;
};

// ---- The running level

// The remaining time, or the number of guests still to come.
struct LevelTypeProgress {
    std::string InfoToDisplay;
    float MaxValue, CurValue;
    bool CloseToEnd;
    bool RestaurantClosed;
};
struct LevelTargetProgressChanged {  // also fired if the value hasn't changed
    int32_t Progress;
};
struct LevelOrdersAmountChanged {
    int32_t OrdersLeft;
};

// The time or the guests have run out before the goal was reached.
struct LevelAttempt_TimeLeft {};
struct LevelAttempt_VisitorsLeft {};
// A limit was broken. The level is lost unless the player uses a second chance.
struct LevelAttempt_LimitViolated {
    LevelLimitType LimitType;
    Engine::Ref<ILoseByLimitFixable> Fixable;
    Engine::Ref<Engine::Object> TargetTransform;  // the object at which the limit was broken
};

// ---- Boosters

// Fired before the event of the booster's type, if there is one.
struct Booster_Activated {
    Zadodir::BoosterType BoosterType;
};
struct Booster_NoOvercook {};
struct Booster_DoubleIncome {};
struct Booster_InstantCooking {};
struct Booster_Waiter {
    bool Active;
    bool Paused;
};
struct Booster_TastyTime {
    bool Active;
    bool Paused;
};
struct Booster_SecondChance {
    LevelLimitType Type;  // the limit that was broken
};
struct Level_LastChanceBoosterUsed {
    LevelLimitType LimitType;
    Zadodir::BoosterType BoosterType;
};

struct Booster_Selected {  // a booster's button was set up, selected or deselected
    Zadodir::BoosterType BoosterType;
};
struct Booster_AmountChanged {
    Zadodir::BoosterType BoosterType;
    int32_t BoosterAmount;  // in whole boosters, not parts
    int32_t ChangeAmount;
    std::string Reason;  // what has changed the amount, such as "shop" or "tutorial"
};

// The time in which the booster can be used for free has begun, changed or ended.
struct Booster_EndlessChanged {
    Zadodir::BoosterType BoosterType;
    bool Active;
};
struct EndlessBooster_Tick {
    Zadodir::BoosterType BoosterType;
    Tarvik::TimeDelta TimeDelta;  // how long the booster is still free
};

// ---- Prestige

struct PrestigeLevelChanged {
    LevelId Level;
};
struct PrestigeModeStarted {};
struct PrestigeModeEnded {  // fired when a tester goes back to the restaurant's normal levels
    std::string Restaurant;
};

// ---- Never fired: Booster_Activated is used instead

struct Booster_AdditionalTime {};
struct Booster_AdditionalVisitors {};

}  // namespace Zadodir
