// The strike events that there are: a chain of levels of one restaurant, to be won without a loss between them, with the
// kitchen that the event lends.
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
    std::vector<LevelUpgradeInfo> Upgrades;  // all that is there, whatever the player has bought

    const LevelUpgradeInfo* GetUpgradeByName(std::string_view name) const;  // nullptr when it isn't there
    static void Describe(Engine::Fields<StrikeLevelInfo>& f);
};

struct StrikeBalanceInfo {
    static constexpr const char* StrikeLevelPrefix = "Strike_";

    std::string Id;
    std::string EpisodeName;  // whose kitchen it is
    std::vector<StrikeLevelInfo> Levels;
    std::string StrikeEpisodeName;  // under which its levels are known

    static void Describe(Engine::Fields<StrikeBalanceInfo>& f);
    void OnAfterParsing();
};

struct StrikeEventInfo : BaseEventInfo {
    std::string BalanceId;
    std::vector<RewardItemInfo> Rewards;  // for all levels in a row

    void TakeMissing(const StrikeEventInfo& model);
    static void Describe(Engine::Fields<StrikeEventInfo>& f);
};

struct StrikeEventConfig final : BaseEventConfig<StrikeEventConfig, StrikeEventInfo> {
    using EventBalanceInfo = StrikeBalanceInfo;
    using EventLevelInfo = StrikeLevelInfo;

    std::vector<EventBalanceInfo> Balances;

    const EventBalanceInfo* GetBalanceById(std::string_view id) const;  // or nullptr
    static void Describe(Engine::Fields<StrikeEventConfig>& f);
};

}  // namespace Zadodir
