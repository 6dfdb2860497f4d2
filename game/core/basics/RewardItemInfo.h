// A reward as configs and saved states name it.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/RewardItemType.h"

namespace Zadodir {

struct RewardItemInfo {
    std::string Name;  // of the currency, booster, avatar …
    RewardItemType Type = RewardItemType::Unknown;
    int32_t Value = 0;
    Zadodir::DifficultyGrade DifficultyGrade = Zadodir::DifficultyGrade::Easy;  // of the level that gave it
    bool Purchased = false;

    // The same kind of the same thing, however much of it.
    bool IsEqualType(const RewardItemInfo& other) const { return Type == other.Type && Name == other.Name; }

    static void Describe(Engine::Fields<RewardItemInfo>& f);
};

// Rewards that belong together, for features that ask for them by name.
struct UniqueRewardInfo {
    std::string Name;
    std::vector<RewardItemInfo> Rewards;

    static void Describe(Engine::Fields<UniqueRewardInfo>& f);
};

}  // namespace Zadodir
