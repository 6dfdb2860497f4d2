// Where adverts are offered: to whom, how often, and what they earn.
#pragma once

#include <optional>

#include "engine/core/OrderedMap.h"
#include "framework/configs/IConfig.h"
#include "game/ads/AdType.h"
#include "game/core/basics/LevelId.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/rewards/RewardPools.h"

namespace Zadodir {

struct AdIntervalInfo {
    Tarvik::TimeDelta Time;

    static void Describe(Engine::Fields<AdIntervalInfo>& f);
};

struct PlacementInfo {
    std::string Name;
    bool Enabled = false;
    int32_t DailyLimit = 0;
    Tarvik::TimeDelta MinInterval;  // after a watched one, unless there are Intervals
    AdType Type = AdType::Rewarded;
    bool ShowForPayers = false;
    std::string RawCountryData;
    bool SkipNextInterstitial = false;
    int32_t LevelsPerImpression = 0;  // to complete between two; 0: they don't matter
    std::optional<ConditionalValue> ProgressLevel, DaysSinceLastPlayed, PlayerBookings;
    std::vector<AdIntervalInfo> Intervals;    // after the day's first, second …
    std::vector<MultipleRewardPool> Rewards;  // for the day's first, second …

    PermittedValuesInfo CountryInfo{""};

    Tarvik::TimeDelta GetInterval(int32_t level) const;  // after that one of the day, counted from 0

    static void Describe(Engine::Fields<PlacementInfo>& f);
    void OnAfterParsing();
};

// A booster for a level that the player finds hard.
struct PreLevelBoostInfo {
    std::string AvailableTargetsRaw, AvailableDifficultiesRaw, AvailableLevelTypesRaw;
    int32_t MinAttempt = 0, MaxAttempt = 0;  // both 0: always
    std::vector<LevelTypeRewardPool> LevelTypeRewards;

    std::vector<LevelTarget> AvailableTargets;
    std::vector<DifficultyGrade> AvailableDifficulties;
    std::vector<LevelHandlerType> AvailableLevelTypes;

    bool IsLevelSupported(LevelTarget target, DifficultyGrade difficulty, LevelHandlerType levelType,
                          int32_t attempts) const;

    static void Describe(Engine::Fields<PreLevelBoostInfo>& f);
    void OnAfterParsing();
};

struct AdsConfig final : Tarvik::Config<AdsConfig> {
    Zadodir::PreLevelBoostInfo PreLevelBoostInfo;
    Engine::OrderedMap<std::string, std::string> Ids;  // for the networks that show them
    std::vector<PlacementInfo> Placements;

    const PlacementInfo* GetPlacement(std::string_view name) const;  // or nullptr

    static void Describe(Engine::Fields<AdsConfig>& f);
};

}  // namespace Zadodir
