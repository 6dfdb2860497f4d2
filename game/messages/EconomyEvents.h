// Events for the player's energy, money and rewards.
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
    // Below 0 for a loss. A gain is the full amount, even if not all of it fitted.
    int32_t ChangeAmount;
    bool IsEnergyMax;
    bool IsPurchased;
    int32_t PriceHard;
};
struct EnergyTick {               // fired every second while energy refills
    Tarvik::TimeDelta TimeDelta;  // time until some energy is added
};
struct EnergyDepleted {  // there is too little energy to start a level
    int32_t CurrentAmount;
};

struct EndlessEnergy_Changed {
    Tarvik::TimeDelta RemainingTime;
    Tarvik::TimeDelta ChangeAmount;

    bool Enabled() const { return !RemainingTime.IsZero(); }
};
struct EndlessEnergyTick {        // fired every second while energy is endless
    Tarvik::TimeDelta TimeDelta;  // the remaining time
};

// ---- Currencies

struct CurrencyChanged {
    CurrencyType Type;
    int32_t Value;
    int32_t ChangeAmount;  // below 0 for a payment
    std::string Reason;    // the source or use of the money, for reports
};

// ---- Rewards

struct DailyRewardClaimed {};

struct RewardWindow_ShowItemsAnimStarted {};
struct RewardItemShown {
    Engine::Ref<BaseRewardItemView> RewardItemView;
};
struct RewardWindow_ShowItemsAnimCompleted {};
struct RewardWindow_PlayItemsAnimCompleted {};  // the rewards have flown to their counters

}  // namespace Zadodir
