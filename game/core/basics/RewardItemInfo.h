// A reward as configs and saved states write it.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/RewardItemType.h"

namespace Zadodir {

struct RewardItemInfo {
    std::string Name;  // the name of the currency, booster, avatar …
    RewardItemType Type = RewardItemType::Unknown;
    int32_t Value = 0;
    // For a reward from a level's `difficult_rewards`, the level's difficulty.
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Easy;
    bool Purchased = false;

    // Compares what the reward is, not how much of it.
    bool IsEqualType(const RewardItemInfo& other) const { return Type == other.Type && Name == other.Name; }

    static void Describe(Engine::Fields<RewardItemInfo>& f);
};

// A named group of rewards, which features ask for by its name.
struct UniqueRewardInfo {
    std::string Name;
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<UniqueRewardInfo>& f);
};

}  // namespace Zadodir
