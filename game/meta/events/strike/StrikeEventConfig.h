// The strike events. Each has a series of levels in the kitchen of one restaurant, with upgrades that the
// event lends.
#pragma once

#include <string_view>

#include "game/kitchen/level/LevelInfo.h"
#include "game/meta/events/BaseEventInfo.h"

namespace Zadodir {

struct LevelUpgradeInfo {
    std::string Name;
    int32_t Level = -1;

    bool Equals(std::string_view name) const { return Name == name; }
    static void Describe(Engine::Fields<LevelUpgradeInfo>& f);
};

struct StrikeLevelInfo {
    LevelInfo Level;
    // The only upgrades of the level; those that the player has bought don't count.
    std::vector<LevelUpgradeInfo> Upgrades;

    const LevelUpgradeInfo* GetUpgradeByName(std::string_view name) const;
    static void Describe(Engine::Fields<StrikeLevelInfo>& f);
};

struct StrikeBalanceInfo {
    static constexpr const char* StrikeLevelPrefix = "Strike_";

    std::string Id;
    std::string EpisodeName;
    std::vector<StrikeLevelInfo> Levels;
    std::string StrikeEpisodeName;  // the restaurant's name in the levels' ids

    static void Describe(Engine::Fields<StrikeBalanceInfo>& f);
    void OnAfterParsing();
};

struct StrikeEventInfo : BaseEventInfo {
    std::string BalanceId;
    std::vector<RewardItemInfo> Rewards;  // for winning all levels in a row

    void TakeMissing(const StrikeEventInfo& model);
    static void Describe(Engine::Fields<StrikeEventInfo>& f);
};

struct StrikeEventConfig final : BaseEventConfig<StrikeEventConfig, StrikeEventInfo> {
    using EventBalanceInfo = StrikeBalanceInfo;
    using EventLevelInfo = StrikeLevelInfo;

    std::vector<EventBalanceInfo> Balances;

    const EventBalanceInfo* GetBalanceById(std::string_view id) const;
    static void Describe(Engine::Fields<StrikeEventConfig>& f);
};

}  // namespace Zadodir
