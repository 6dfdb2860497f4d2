/*
 * Turns a difficulty into serving rates by treating machines and the player's taps as resources
 * that the dishes share. Generate takes the dishes from GetDishes, weights the new ones, gives
 * each a time and a tapping load, and slows each down by the tapping of the whole menu.
 * AdjustFocus comes last, as it needs both the weights and the finished amounts. The AliasParams
 * records carry the values from step to step, and the generator itself keeps no state between
 * calls.
 */
#include "game/kitchen/balance/generators/DenSecGenerator.h"

#include <map>

#include "game/kitchen/balance/BalanceConfigProvider.h"
#include "game/kitchen/balance/generators/BalanceMath.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/meta/upgrades/UpgradesInfo.h"

namespace Zadodir {

// A difficulty equal to CTapTime gives exactly ATapTime, and the curve keeps the result within
// BTapTime of it however extreme the difficulty is.
float DenSecGenerator::CalcTapTime(float difficulty) const {
    const AutobalanceInfo& info = _config.AutobalanceInfo();
    return BalanceCurve(info.ATapTime, info.BTapTime, (info.CTapTime - difficulty) * info.DTapTime);
}

DenSecGeneratorResult DenSecGenerator::Generate(float difficulty) const {
    Aliases aliases;
    for (const std::string& dish : GetDishes())
        aliases.push_back({.Name = dish, .Machines = _config.GetAliasMachineNames(dish)});
    SetFocusWeights(aliases);
    SetTimes(aliases, CalcTapTime(difficulty));

    float total = 0;
    for (AliasParams& alias : aliases) {
        float others = 0;
        for (const AliasParams& other : aliases)
            if (&other != &alias) others += other.TapPerSec;
        // The divisor is 1 plus the tapping of all dishes. Two dishes of 3 s with one machine each
        // and taps of 0.5 s have a PerSec of 1/3 and a TapPerSec of 0.5, so each gets (1/3) / 2 =
        // 1/6 a second.
        alias.Amount = alias.PerSec * (1 / ((others + 1) + alias.TapPerSec));
        total += alias.Amount;
    }
    DenSecGeneratorResult result;
    for (const AliasParams& alias : aliases) result.AliasAmountsRaw.Set(alias.Name, alias.Amount);
    AdjustFocus(aliases, total);
    for (const AliasParams& alias : aliases) {
        result.AliasAmounts.Set(alias.Name, alias.Amount);
        // The sum is taken in thousandths: two amounts of 1/6 give 0.334.
        result.DenSec += std::nearbyint(alias.Amount * 1000) / 1000;
    }
    return result;
}

// A dish also needs all its machines, which may be unlocked later than its foods.
DenSecGenerator::Names DenSecGenerator::GetDishes() const {
    Names dishes = _config.GetLevelActiveAliasNames();
    // SetTimes dereferences the level info of each machine without a check and relies on this
    // filter. A dish without machines stays.
    std::erase_if(dishes, [this](const std::string& dish) {
        const Names machines = _config.GetAliasMachineNames(dish);
        return std::any_of(machines.begin(), machines.end(), [this](const std::string& machine) {
            return !_config.GetCurRecommendedMachineLevelInfo(machine);
        });
    });
    return dishes;
}

// ---- New dishes --------------------------------------------------------------------------------------

void DenSecGenerator::SetFocusWeights(Aliases& aliases) const {
    const AutobalanceInfo& info = _config.AutobalanceInfo();
    const int32_t level = _config.TargetLevel().LevelIndex;
    // The cap keeps level - age from going below 0: at level 2 a FocusLength of 5 becomes 3, with
    // ages 0 to 2.
    const int32_t length = std::min(info.FocusLength, level + 1);
    if (_config.TargetLevel().IsEventLevel() || length <= 0) return;

    // How many levels ago the recent upgrades were unlocked or recommended.
    std::map<std::string, int32_t, std::less<>> ages;
    // The loop goes from the target level back, and try_emplace keeps the first entry, so a name
    // found twice has its smallest age.
    for (int32_t age = 0; age < length; ++age) {
        for (const std::string& name : _config.GetRecommendedUpgradesForLevel(level - age))
            ages.try_emplace(name, age);
        if (level - age > 0)
            for (const std::string& name : _config.GetUnlockedUpgradesForLevel(level - age))
                ages.try_emplace(name, age);
    }
    for (AliasParams& alias : aliases)
        for (const std::string& name : _config.GetFoodsForAlias(alias.Name)) {
            const FoodInfo* food = _config.GetFoodInfo(name);
            if (!food) continue;
            const MachineInfo* machine = _config.GetMachineInfo(food->Machine);
            auto foodAge = ages.find(_config.IsNoneParameter(food->Upgrade) ? food->Name : food->Upgrade);
            auto machineAge = !machine                   ? ages.end()
                              : machine->Upgrade.empty() ? ages.find(machine->Name)
                                                         : ages.find(machine->Upgrade);
            // The first food that passes this check sets the weight of the whole dish.
            if (foodAge == ages.end() && machineAge == ages.end()) continue;
            float weight = foodAge == ages.end()      ? info.FocusMachine
                           : machineAge == ages.end() ? info.FocusFood
                                                      : std::max(info.FocusFood, info.FocusMachine);
            auto age = static_cast<float>((foodAge == ages.end() ? machineAge : foodAge)->second);
            // With a length of 4, an age of 2 and a FocusDecayCoef of 0.6, the weight is
            // multiplied by 1 - 0.4 * 2 / 4 = 0.8. Age 0 keeps the full weight.
            alias.FocusWeight = weight * (1 - (1 - info.FocusDecayCoef) * age / static_cast<float>(length));
            break;
        }
}

// Multiplies the amounts of new dishes by FocusWeight. If there are other dishes, the new ones get at most
// the share MaxFocus of `total`, and the others the rest.
void DenSecGenerator::AdjustFocus(Aliases& aliases, float total) const {
    auto isNew = [](const AliasParams& alias) { return alias.FocusWeight != 0; };
    if (std::none_of(aliases.begin(), aliases.end(), isNew) || !(total > 0)) return;
    float limit = std::all_of(aliases.begin(), aliases.end(), isNew) ? 1 : _config.AutobalanceInfo().MaxFocus;
    float newOnes = 0, others = 0;
    for (AliasParams& alias : aliases)
        isNew(alias) ? newOnes += alias.Amount *= alias.FocusWeight : others += alias.Amount;
    // With a total of 1, a MaxFocus of 0.5, new dishes at 0.8 after weighting and others at 0.6,
    // the share is 0.625. The new ones end at 0.5 and the others are scaled by 0.5 / 0.6, so the
    // total is kept.
    float share = newOnes >= limit * total ? (limit * total) / newOnes : 1;
    float rest = total - newOnes * share;
    for (AliasParams& alias : aliases) alias.Amount *= isNew(alias) ? share : others > 0 ? rest / others : 0;
}

// ---- Time for a dish ---------------------------------------------------------------------------------

void DenSecGenerator::AliasParams::SetTime(float seconds, float tapTime) {
    const float time = seconds > 0 ? seconds : tapTime;
    PerSec = time > 0 ? 1 / time : 0;
    // A dish counts as two taps for each machine and one more: with one machine and taps of 0.5 s
    // that is 1.5 s of tapping.
    TapPerSec = PerSec * ((2 * static_cast<float>(Machines.size()) + 1) * tapTime);
}

void DenSecGenerator::SetTimes(Aliases& aliases, float tapTime) const {
    std::map<std::string, int> uses;
    for (const AliasParams& alias : aliases)
        for (const std::string& machine : alias.Machines) ++uses[machine];

    float shortest = std::numeric_limits<float>::max();
    std::vector<AliasParams*> uncooked;
    for (AliasParams& alias : aliases) {
        float seconds = 0;
        for (const std::string& machine : alias.Machines) {
            const UpgradeLevelInfo* level = _config.GetCurRecommendedMachineLevelInfo(machine);
            // A machine's time is multiplied by the number of dishes that use it: 6 s for 2
            // portions, shared by 3 dishes, count as 9 s.
            seconds += level->CookingTime.Sec() / static_cast<float>(std::max(level->Portions, 1)) *
                       static_cast<float>(uses[machine]);
        }
        if (NearlyEqual(seconds, 0)) {
            uncooked.push_back(&alias);
            continue;
        }
        shortest = std::min(shortest, seconds);
        alias.SetTime(seconds, tapTime);
    }
    const AutobalanceInfo& info = _config.AutobalanceInfo();
    // Dishes without cooking time wait for this second pass because `shortest` is final only now.
    // If nothing is cooked, it still has its huge starting value and MinTimePerOne is used
    // instead.
    const bool isAnyCooked = uncooked.size() < aliases.size();
    for (AliasParams* alias : uncooked)
        alias->SetTime(isAnyCooked ? shortest * info.NoTimerCoef : info.MinTimePerOne, tapTime);
}

}  // namespace Zadodir
