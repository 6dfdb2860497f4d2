#include "game/core/basics/RewardItemInfo.h"

#include "framework/serializer/ConfigValue.h"

namespace Zadodir {

using Tarvik::WholeFormat;

void RewardItemInfo::Describe(Engine::Fields<RewardItemInfo>& f) {
    f.Element("reward");
    f.Value("name", &RewardItemInfo::Name).Json("Name");
    f.Value("type", &RewardItemInfo::Type).Json("Type");
    f.Value("value", &RewardItemInfo::Value).Json("Value").Format(WholeFormat::Positive);
    f.Value("DifficultyGrade", &RewardItemInfo::DifficultyGrade).JsonOnly();
    f.Value("Purchased", &RewardItemInfo::Purchased).JsonOnly();
}

void UniqueRewardInfo::Describe(Engine::Fields<UniqueRewardInfo>& f) {
    f.Element("unique_reward");
    f.Value("name", &UniqueRewardInfo::Name);
    f.List("reward", &UniqueRewardInfo::Rewards);
}

}  // namespace Zadodir
