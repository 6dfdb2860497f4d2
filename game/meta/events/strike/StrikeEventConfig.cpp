#include "game/meta/events/strike/StrikeEventConfig.h"

namespace Zadodir {

using Engine::Fields;

void LevelUpgradeInfo::Describe(Fields<LevelUpgradeInfo>& f) {
    f.Value("name", &LevelUpgradeInfo::Name);
    f.Value("value", &LevelUpgradeInfo::Level).SkipDefault(-1);
}

void StrikeLevelInfo::Describe(Fields<StrikeLevelInfo>& f) {
    f.Value("level", &StrikeLevelInfo::Level);
    f.List("upgrade", &StrikeLevelInfo::Upgrades).Parent("upgrades");
}

void StrikeBalanceInfo::Describe(Fields<StrikeBalanceInfo>& f) {
    f.Value("balance_id", &StrikeBalanceInfo::Id);
    f.Value("episode", &StrikeBalanceInfo::EpisodeName);
    f.List("level", &StrikeBalanceInfo::Levels).Parent("level_info");
}

void StrikeEventInfo::Describe(Fields<StrikeEventInfo>& f) {
    f.Base<BaseEventInfo>();
    f.Value("balance_id", &StrikeEventInfo::BalanceId);
    f.List("reward", &StrikeEventInfo::Rewards).Parent("rewards");
}

void StrikeEventInfo::TakeMissing(const StrikeEventInfo& model) {
    if (Rewards.empty()) Rewards = model.Rewards;
}

void StrikeEventConfig::Describe(Fields<StrikeEventConfig>& f) {
    f.Base<BaseEventConfig>();
    f.List("balance", &StrikeEventConfig::Balances).Parent("balances");
}

void StrikeBalanceInfo::OnAfterParsing() {
    StrikeEpisodeName = StrikeLevelPrefix + EpisodeName;
    for (size_t i = 0; i < Levels.size(); ++i)
        Levels[i].Level.Id = LevelId(StrikeEpisodeName, static_cast<int32_t>(i), LevelHandlerType::Strike);
}

template <class T, class Name>
static const T* FindNamed(const std::vector<T>& list, Name T::*name, std::string_view wanted) {
    const auto found = wanted.empty() ? list.end() : std::ranges::find(list, wanted, name);
    return found == list.end() ? nullptr : &*found;
}

const LevelUpgradeInfo* StrikeLevelInfo::GetUpgradeByName(std::string_view name) const {
    return FindNamed(Upgrades, &LevelUpgradeInfo::Name, name);
}
const StrikeBalanceInfo* StrikeEventConfig::GetBalanceById(std::string_view id) const {
    return FindNamed(Balances, &StrikeBalanceInfo::Id, id);
}

}  // namespace Zadodir
