// Calculates the difficulty of generated levels of one kind, such as prestige levels.
#pragma once

#include "game/kitchen/balance/AutobalanceController.h"

namespace Zadodir {

enum class LevelFinishReason : int32_t;
struct AutobalanceInfo;
struct LevelInfo;

class BaseDifficultyProcessor {
public:
    BaseDifficultyProcessor(AutobalanceController& owner, LevelHandlerType levelType)
        : Owner(owner), LevelType(levelType) {}

    AutobalanceController& Owner;
    const LevelHandlerType LevelType;
    std::optional<DifficultyGenResult> LastDifficulty;

    // OnLevelStart returns whether the level is generated, OnLevelFinish whether a difficulty was saved.
    bool OnLevelStart(const LevelId& level, int32_t attempts);
    bool OnLevelFinish(const LevelId& level, bool won, bool boosterUsed, LevelFinishReason finishReason,
                       int32_t attemptsCount);
    std::optional<DifficultyGenResult> GenerateDifficulty(const LevelId& level, int32_t attempts);

    int32_t GetStepsHandicap(const LevelId& level) const;
    static bool IsLevelEligibleForAutobalance(const LevelInfo* levelInfo);

private:
    std::shared_ptr<const AutobalanceInfo> GetInfo(const LevelId& level) const;
    std::shared_ptr<const LevelInfo> GetLevelInfo(const LevelId& level) const;
    static int32_t HandicapOf(const LevelInfo& level, const AutobalanceInfo& info);
};

}  // namespace Zadodir
