// A kitchen level from the config: its goal and limits, its clock, its orders and rewards.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/utils/TimeDelta.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

struct LevelLimitInfo {
    LevelLimitType Type = LevelLimitType::Unknown;

    static void Describe(Engine::Fields<LevelLimitInfo>& f);
};

struct LevelTargetInfo {
    static constexpr LevelLimitType LimitsOrder[] = {LevelLimitType::visitor, LevelLimitType::trash,
                                                     LevelLimitType::burn};

    std::vector<LevelLimitInfo> LimitsInternal;  // the limits as the config lists them
    LevelTarget Type = LevelTarget::money;
    int32_t Count = 0;
    std::vector<LevelLimitType> Limits;  // LimitsInternal in the order of LimitsOrder, without duplicates

    static void Describe(Engine::Fields<LevelTargetInfo>& f);
    void OnAfterParsing();
};

// The order of one guest.
struct LevelOrderInfo {
    std::vector<std::string> Aliases;

    static void Describe(Engine::Fields<LevelOrderInfo>& f);
};

struct LevelInfo {
    LevelId Id;
    Tarvik::TimeDelta Time;  // zero: the level ends with its last guest
    Tarvik::TimeDelta Wait;
    Tarvik::TimeDelta Spawn;
    // For generated levels: how much harder the level is than those that the player has won last, in units of
    // AutobalanceInfo::DifficultyStepSize.
    int32_t Steps = -999;
    float DensityOrder = -1;
    float MinComboLevel = -1, MaxComboLevel = -1;
    float OverrideDifficulty = -1;
    std::optional<LevelTargetInfo> TargetInfo;
    BoosterType RecommendedBooster = BoosterType::None;
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Normal;
    std::vector<LevelOrderInfo> Orders;  // if empty, orders are generated
    std::vector<RewardItemInfo> RewardInfos;
    std::vector<RewardItemInfo> DifficultRewards;

    bool HasClock() const { return Time > Tarvik::TimeDelta::Zero; }
    const char* RewardSource() const { return Id.IsNormalLevel() ? "level_win" : "live_ops"; }
    std::string TargetIconMarkup() const;

    static void Describe(Engine::Fields<LevelInfo>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
