// The config of adverts: on which occasions they are offered, to which players, and how often.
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
    Tarvik::TimeDelta MinInterval;  // the wait after a watched advert, unless `Intervals` has entries
    AdType Type = AdType::Rewarded;
    bool ShowForPayers = false;
    std::string RawCountryData;
    bool SkipNextInterstitial = false;
    // More levels than this must be completed between two adverts of a day. 0: any number.
    int32_t LevelsPerImpression = 0;
    std::optional<ConditionalValue> ProgressLevel, DaysSinceLastPlayed, PlayerBookings;
    std::vector<AdIntervalInfo> Intervals;    // the waits after the first, second … advert of a day
    std::vector<MultipleRewardPool> Rewards;  // the rewards for the first, second … advert of a day

    PermittedValuesInfo CountryInfo{""};

    // `level` is the index of the last watched advert of the day, from 0.
    Tarvik::TimeDelta GetInterval(int32_t level) const;

    static void Describe(Engine::Fields<PlacementInfo>& f);
    void OnAfterParsing();
};

// The levels for which a booster is offered in return for an advert, and the boosters of which one is drawn.
struct PreLevelBoostInfo {
    std::string AvailableTargetsRaw, AvailableDifficultiesRaw, AvailableLevelTypesRaw;
    int32_t MinAttempt = 0, MaxAttempt = 0;  // both 0: any number of attempts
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
    Engine::OrderedMap<std::string, std::string> Ids;  // ids at an advert network; nothing reads them
    std::vector<PlacementInfo> Placements;

    const PlacementInfo* GetPlacement(std::string_view name) const;

    static void Describe(Engine::Fields<AdsConfig>& f);
};

}  // namespace Zadodir
