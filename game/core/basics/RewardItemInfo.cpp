#include "game/core/basics/RewardItemInfo.h"

namespace Zadodir {

void RewardItemInfo::Describe(Engine::Fields<RewardItemInfo>& f) {
    f.Element("reward");
    f.Value("name", &RewardItemInfo::Name).Json("Name");
    f.Value("type", &RewardItemInfo::Type).Json("Type");
    f.Value("value", &RewardItemInfo::Value).Json("Value");
    f.Value("DifficultyGrade", &RewardItemInfo::DifficultyGrade).JsonOnly();
    f.Value("Purchased", &RewardItemInfo::Purchased).JsonOnly();
}

void UniqueRewardInfo::Describe(Engine::Fields<UniqueRewardInfo>& f) {
    f.Element("unique_reward");
    f.Value("name", &UniqueRewardInfo::Name);
    f.List("reward", &UniqueRewardInfo::Rewards);
}

}  // namespace Zadodir
