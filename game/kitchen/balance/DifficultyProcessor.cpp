#include "game/kitchen/balance/DifficultyProcessor.h"

#include "engine/core/Random.h"
#include "framework/utils/WrapperException.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/AutobalanceInfoProvider.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelInfo.h"

namespace Zadodir {

std::shared_ptr<const LevelInfo> BaseDifficultyProcessor::GetLevelInfo(const LevelId& level) const {
    return Owner.Owner().Get<KitchenController>().GetLevelInfoById(level);
}

// Null for settings with which no difficulty can be calculated.
std::shared_ptr<const AutobalanceInfo> BaseDifficultyProcessor::GetInfo(const LevelId& level) const {
    auto provider = Owner.GetAutobalanceInfo(level.RestaurantName(), LevelType);
    if (!provider || !provider->HasDifficulty()) return nullptr;
    return {provider, &provider->Usable()};
}

bool BaseDifficultyProcessor::IsLevelEligibleForAutobalance(const LevelInfo* levelInfo) {
    return levelInfo && levelInfo->Orders.empty();
}

int32_t BaseDifficultyProcessor::GetStepsHandicap(const LevelId& level) const {
    auto info = GetInfo(level);
    auto levelInfo = GetLevelInfo(level);
    return info && levelInfo ? HandicapOf(*levelInfo, *info) : 0;
}

int32_t BaseDifficultyProcessor::HandicapOf(const LevelInfo& level, const AutobalanceInfo& info) {
    switch (level.TargetInfo ? level.TargetInfo->Type : LevelTarget::Unknown) {
        case LevelTarget::dish:
            return level.HasClock() ? info.StepsHandicapDishesTime : info.StepsHandicapDishes;
        case LevelTarget::like:
            return level.HasClock() ? info.StepsHandicapLikesTime : info.StepsHandicapLikes;
        case LevelTarget::money:
            return level.HasClock() ? info.StepsHandicapMoneyTime : info.StepsHandicapMoney;
        case LevelTarget::Unknown:
            break;
    }
    return 0;
}

bool BaseDifficultyProcessor::OnLevelStart(const LevelId& level, int32_t attempts) {
    if (!IsLevelEligibleForAutobalance(GetLevelInfo(level).get())) return false;
    LastDifficulty = GenerateDifficulty(level, attempts);
    return true;
}

std::optional<DifficultyGenResult> BaseDifficultyProcessor::GenerateDifficulty(const LevelId& level,
                                                                               int32_t attempts) {
    const AutobalanceState* state = Owner.GetOrCreateState(AutobalanceController::GetStateKey(level));
    const auto info = GetInfo(level);
    const auto levelInfo = GetLevelInfo(level);
    if (!state || !info || !levelInfo) {
        Tarvik::Log::TraceException(
            Tarvik::WrapperException(
                "BaseDifficultyProcessor.GenerateDifficulty: cannot find config for level " +
                level.ToString()),
            false);
        return std::nullopt;
    }
    const bool isHard = levelInfo->DifficultyGrade >= DifficultyGrade::Hard;
    float upper = info->DifficultyMax;
    if (levelInfo->DifficultyGrade == DifficultyGrade::SuperHard)
        upper += info->DifficultyStepSize * static_cast<float>(info->SuperhardOffset);
    float base = state->GetDifficulty(Owner.GetInitDifficulty());
    if (Owner.DifficultyMode == DifficultyMode::PerLevelOnly && Owner.OverrideDifficulty > 0)
        base = Owner.OverrideDifficulty;

    const auto steps =
        static_cast<float>(levelInfo->Steps) - static_cast<float>(HandicapOf(*levelInfo, *info));
    const float retries = levelInfo->HasClock() ? 0 : static_cast<float>(1 - attempts);
    float difficulty = levelInfo->OverrideDifficulty >= 0
                           ? levelInfo->OverrideDifficulty
                           : info->DifficultyStepSize * (steps + retries) + base;
    difficulty = difficulty < info->DifficultyMin ? info->DifficultyMin : std::min(difficulty, upper);
    if (attempts >= 2 && Engine::Random::Current().Float(0, 1) <
                             (isHard ? info->HardLevelChanceHard : info->HardLevelChance)) {
        difficulty = info->DifficultyStepSize * steps + base;
        attempts = 1;
    }
    return DifficultyGenResult{level, difficulty, base, attempts};
}

bool BaseDifficultyProcessor::OnLevelFinish(const LevelId& level, bool won, bool boosterUsed,
                                            LevelFinishReason finishReason, int32_t attemptsCount) {
    if (finishReason == LevelFinishReason::Cheat || !level.IsValid() || !won) return false;
    const auto levelInfo = GetLevelInfo(level);
    if (!IsLevelEligibleForAutobalance(levelInfo.get())) return false;
    if (attemptsCount == 1 && (levelInfo->Steps < 0 || boosterUsed)) return false;
    if (Owner.DifficultyMode != DifficultyMode::Normal) return false;
    AutobalanceState* state = Owner.GetOrCreateState(AutobalanceController::GetStateKey(level));
    const auto info = GetInfo(level);
    if (!state || !info) return false;

    const float steps = static_cast<float>(levelInfo->Steps) -
                        static_cast<float>(attemptsCount + HandicapOf(*levelInfo, *info) - 1);
    // LastDifficulty is absent if the game was closed before the win was counted. SavedDifficulty is then
    // still as it was when the level began.
    const float base =
        LastDifficulty ? LastDifficulty->BaseDifficulty : state->GetDifficulty(Owner.GetInitDifficulty());
    state->SaveDifficultyValue(std::max(info->DifficultyStepSize * steps + base, info->DifficultyMin),
                               info->SavedSteps);
    return true;
}

}  // namespace Zadodir
