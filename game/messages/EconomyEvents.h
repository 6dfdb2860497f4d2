// What happens to the player's energy, currencies and rewards.
#pragma once

#include <string>

#include "engine/core/Referable.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

class BaseRewardItemView;
enum class CurrencyType : int32_t;

// ---- Energy

struct EnergyChanged {
    int32_t Energy;
    int32_t ChangeAmount;  // what was to be added, even when it didn't fit; below 0 what was really taken
    bool IsEnergyMax;
    bool IsPurchased;
    int32_t PriceHard;
};
struct EnergyTick {               // every second while it refills
    Tarvik::TimeDelta TimeDelta;  // until the next one
};
struct EnergyDepleted {  // a level can't start
    int32_t CurrentAmount;
};

struct EndlessEnergy_Changed {
    Tarvik::TimeDelta RemainingTime;
    Tarvik::TimeDelta ChangeAmount;

    bool Enabled() const { return !RemainingTime.IsZero(); }
};
struct EndlessEnergyTick {        // every second
    Tarvik::TimeDelta TimeDelta;  // that is left
};

// ---- Currencies

struct CurrencyChanged {
    CurrencyType Type;
    int32_t Value;
    int32_t ChangeAmount;  // the full price, even when the player had less
    std::string Reason;    // for reports: where it came from or went
};

// ---- Rewards

struct DailyRewardClaimed {};

struct RewardWindow_ShowItemsAnimStarted {};
struct RewardItemShown {
    Engine::Ref<BaseRewardItemView> RewardItemView;
};
struct RewardWindow_ShowItemsAnimCompleted {};
struct RewardWindow_PlayItemsAnimCompleted {};  // they have flown to where they count

}  // namespace Zadodir
