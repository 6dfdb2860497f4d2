// How levels start, go and end, and what boosters do.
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

// ---- A level

struct LevelStarted {
    LevelId CurLevelId;
    std::vector<BoosterType> ActiveBoosters;  // as the player chose them
    int32_t AttemptNumber;                    // this one included
    bool HasAdBoost;
};

// The player's progress has been brought up to date; the rewards are still to come.
struct LevelFinished {
    LevelId CurLevelId;
    bool Win;
    LevelFinishReason FinishReason;
    int32_t AttemptCount;  // this one included
    LevelLimitType LimitLossReason;
    // What was earned in the level; only after a win.
    std::vector<std::shared_ptr<RewardItem>> AdditionalReward;
};

// The next level to play is another one now.
struct UpdateProgress {
    LevelId NextLevel;
};

// ---- While it runs

// The clock of a time level, or the guests still to come.
struct LevelTypeProgress {
    std::string InfoToDisplay;
    float MaxValue, CurValue;
    bool CloseToEnd;
    bool RestaurantClosed;
};
struct LevelTargetProgressChanged {  // also for an unchanged value
    int32_t Progress;
};
struct LevelOrdersAmountChanged {
    int32_t OrdersLeft;
};

// The level is over and its goal not reached.
struct LevelAttempt_TimeLeft {};
struct LevelAttempt_VisitorsLeft {};
// The level is lost unless a second chance repairs what has happened.
struct LevelAttempt_LimitViolated {
    LevelLimitType LimitType;
    Engine::Ref<ILoseByLimitFixable> Fixable;
    Engine::Ref<Engine::Object> TargetTransform;  // where it happened
};

// ---- Boosters

// Comes before the booster's own record, for those that have one.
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
    LevelLimitType Type;  // the limit that is forgiven
};
// A booster from the window that opens when a level is lost.
struct Level_LastChanceBoosterUsed {
    LevelLimitType LimitType;  // nonLimit when time or guests had run out
    Zadodir::BoosterType BoosterType;
};

struct Booster_Selected {  // its button is on or off now, perhaps as before
    Zadodir::BoosterType BoosterType;
};
struct Booster_AmountChanged {
    Zadodir::BoosterType BoosterType;
    int32_t BoosterAmount;  // whole ones
    int32_t ChangeAmount;
    std::string Reason;  // for reports: where they came from, "default" for a use
};

// For a while a booster costs nothing.
struct Booster_EndlessChanged {
    Zadodir::BoosterType BoosterType;
    bool Active;
};
struct EndlessBooster_Tick {  // every second
    Zadodir::BoosterType BoosterType;
    Tarvik::TimeDelta TimeDelta;  // that is left
};

// ---- Prestige

struct PrestigeLevelChanged {
    LevelId Level;
};
struct PrestigeModeStarted {};
struct PrestigeModeEnded {  // a tester has gone back to its levels
    std::string Restaurant;
};

// ---- Nobody fires these: both travel as Booster_Activated.

struct Booster_AdditionalTime {};
struct Booster_AdditionalVisitors {};

}  // namespace Zadodir
