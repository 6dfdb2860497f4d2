#include "game/kitchen/balance/BalanceConfigProvider.h"

#include "engine/core/Random.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/basics/GameLogTag.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"

namespace Zadodir {

using Names = BalanceConfigProvider::Names;
using Tarvik::AddOnce;
using Tarvik::Log;

BalanceConfigProvider::BalanceConfigProvider(const LevelId& targetLevel,
                                             std::shared_ptr<const AutobalanceInfoProvider> autobalanceInfo,
                                             std::shared_ptr<const KitchenBalance> kitchenBalance,
                                             ComboInfo comboInfo, Zadodir::BalanceInfo balanceInfo,
                                             std::shared_ptr<const UpgradesInfo> upgradesInfo)
    : _targetLevel(targetLevel),
      _episodeInfo(std::make_shared<KitchenBalance>()),
      _upgradesInfo(std::make_shared<UpgradesInfo>()),
      _autobalanceInfo(std::make_shared<AutobalanceInfoProvider>(nullptr, nullptr)) {
    if (!targetLevel.IsValid())
        Log::TraceErrorFormat(GameLogTag::Autobalance,
                              "BalanceConfigProvider.Ctor: input level '{0}' is invalid", targetLevel);
    if (!kitchenBalance) {
        Log::TraceErrorFormat(GameLogTag::Autobalance,
                              "BalanceConfigProvider.Ctor: Kitchen balance for level  '{0}' is null",
                              targetLevel);
        return;
    }
    _episodeInfo = std::move(kitchenBalance);
    _comboInfo = std::move(comboInfo);
    _balanceInfo = balanceInfo;
    if (upgradesInfo) _upgradesInfo = std::move(upgradesInfo);
    if (autobalanceInfo) _autobalanceInfo = std::move(autobalanceInfo);
}

const LevelInfo* BalanceConfigProvider::TargetLevelInfo() const {
    const std::vector<LevelInfo>& levels = _episodeInfo->Levels;
    bool isThere =
        _targetLevel.LevelIndex >= 0 && _targetLevel.LevelIndex < static_cast<int32_t>(levels.size());
    return isThere ? &levels[_targetLevel.LevelIndex] : nullptr;
}
const AutobalanceInfo& BalanceConfigProvider::AutobalanceInfo() const {
    return _autobalanceInfo->Usable();
}
Tarvik::TimeDelta BalanceConfigProvider::SpawnBlockTime() const {
    return _episodeInfo->SpawnBlockTime;
}
float BalanceConfigProvider::GetDenOrderVariation() const {
    float variation = AutobalanceInfo().DenOrderVariation;
    return Engine::Random::Current().Float(-variation, variation);
}

// ---- Dishes, foods and machines ------------------------------------------------------------------------

template <class T>
static const T* FindByName(const std::vector<T>& all, std::string_view name) {
    for (const T& each : all)
        if (each.Name == name) return &each;
    return nullptr;
}
// A food for which the config names no upgrade belongs to the upgrade of its own name.
template <class T>
static const std::string& UpgradeOf(const T& foodOrMachine) {
    return BalanceConfigProvider::IsNoneParameter(foodOrMachine.Upgrade) ? foodOrMachine.Name
                                                                         : foodOrMachine.Upgrade;
}

const AliasInfo* BalanceConfigProvider::GetAliasInfo(std::string_view aliasName) const {
    return FindByName(_episodeInfo->Aliases, aliasName);
}
const FoodInfo* BalanceConfigProvider::GetFoodInfo(std::string_view foodName) const {
    return FindByName(_episodeInfo->Foods, foodName);
}
const MachineInfo* BalanceConfigProvider::GetMachineInfo(std::string_view machineName) const {
    return FindByName(_episodeInfo->Machines, machineName);
}

Names BalanceConfigProvider::GetFoodsForAlias(std::string_view aliasName) const {
    Names foods;
    if (const AliasInfo* alias = GetAliasInfo(aliasName))
        for (const AliasFoodIngredient& food : alias->Foods) foods.push_back(food.Name);
    return foods;
}

Names BalanceConfigProvider::GetAliasMachineNames(std::string_view aliasName) const {
    Names machines;
    for (const std::string& name : GetFoodsForAlias(aliasName)) {
        const FoodInfo* food = GetFoodInfo(name);
        if (food && !IsNoneParameter(food->Machine)) AddOnce(machines, food->Machine);
    }
    return machines;
}

bool BalanceConfigProvider::IsFoodUnlocked(std::string_view foodName) const {
    const FoodInfo* food = GetFoodInfo(foodName);
    return food && IsUpgradeUnlocked(UpgradeOf(*food));
}

Names BalanceConfigProvider::GetLevelActiveAliasNames() const {
    Names active;
    for (const AliasInfo& alias : _episodeInfo->Aliases) {
        auto isUnlocked = [this](const AliasFoodIngredient& food) { return IsFoodUnlocked(food.Name); };
        if (!alias.Foods.empty() && std::all_of(alias.Foods.begin(), alias.Foods.end(), isUnlocked))
            active.push_back(alias.Name);
    }
    return active;
}

Names BalanceConfigProvider::GetAllAliasesForFood(std::string_view foodName) const {
    Names names;
    for (const AliasInfo& alias : _episodeInfo->Aliases)
        if (FindByName(alias.Foods, foodName)) names.push_back(alias.Name);
    return names;
}

int32_t BalanceConfigProvider::GetFoodPrice(std::string_view foodName) const {
    const FoodInfo* food = GetFoodInfo(foodName);
    if (const UpgradeLevelInfo* level = food ? GetRecommendedUpgradeLevelInfo(food->Upgrade) : nullptr)
        return level->FoodPrice;
    Log::TraceErrorFormat(GameLogTag::Autobalance,
                          "BalanceConfigProvider.GetFoodPrice: Can't get upgradeLevelInfo for food  '{0}'",
                          foodName);
    return 0;
}

int32_t BalanceConfigProvider::GetAliasPrice(std::string_view aliasName) const {
    int32_t price = 0;
    if (!GetAliasInfo(aliasName))
        Log::TraceErrorFormat(GameLogTag::Autobalance,
                              "BalanceConfigProvider.GetAliasPrice: Can't get aliasInfo for alias  '{0}'",
                              aliasName);
    for (const std::string& food : GetFoodsForAlias(aliasName)) price += GetFoodPrice(food);
    return price;
}

// ---- Upgrades ------------------------------------------------------------------------------------------

const UpgradeInfo* BalanceConfigProvider::FindUpgrade(std::string_view upgradeName) const {
    return _upgradesInfo->GetUpgradeByName(upgradeName);
}

const UpgradeInfo* BalanceConfigProvider::GetUpgradeInfo(std::string_view upgradeName) const {
    const UpgradeInfo* upgrade = FindUpgrade(upgradeName);
    if (!upgrade)
        Log::TraceErrorFormat(GameLogTag::Autobalance,
                              "BalanceConfigProvider.GetUpgradeInfo: Can't get UpgradeInfo for name '{0}'",
                              upgradeName);
    return upgrade;
}

bool BalanceConfigProvider::IsUpgradeUnlocked(std::string_view upgradeName) const {
    const UpgradeInfo* upgrade = FindUpgrade(upgradeName);
    return upgrade && _targetLevel.LevelIndex >= upgrade->OpenLevel;
}

const FoodInfo* BalanceConfigProvider::TryGetFoodForUpgrade(std::string_view upgradeName) const {
    for (const FoodInfo& food : _episodeInfo->Foods)
        if (UpgradeOf(food) == upgradeName) return &food;
    return nullptr;
}

template <class Fits>
Names BalanceConfigProvider::UpgradableNames(const Fits& fits) const {
    Names names;
    for (const UpgradeInfo& upgrade : _upgradesInfo->Upgrades)
        if (upgrade.MaxLevel() > 0 && fits(upgrade)) names.push_back(upgrade.Name);
    return names;
}

Names BalanceConfigProvider::GetUpgradableUpgradeNames() const {
    return UpgradableNames([](const UpgradeInfo&) { return true; });
}
Names BalanceConfigProvider::GetRecommendedUpgradesForLevel(int32_t levelIndex) const {
    return UpgradableNames([levelIndex](const UpgradeInfo& upgrade) {
        return std::any_of(
            upgrade.Levels.begin() + 1, upgrade.Levels.end(),
            [levelIndex](const UpgradeLevelInfo& level) { return level.RecommendationLevel == levelIndex; });
    });
}
Names BalanceConfigProvider::GetUnlockedUpgradesForLevel(int32_t levelIndex) const {
    return UpgradableNames(
        [levelIndex](const UpgradeInfo& upgrade) { return upgrade.OpenLevel == levelIndex; });
}

int32_t BalanceConfigProvider::GetTotalUpgradeLevels(std::string_view upgradeName) const {
    const UpgradeInfo* upgrade = GetUpgradeInfo(upgradeName);
    return upgrade ? upgrade->MaxLevel() + 1 : -1;
}

const UpgradeLevelInfo* BalanceConfigProvider::GetUpgradeLevelInfo(std::string_view upgradeName,
                                                                   int32_t upgradeLevel) const {
    const UpgradeInfo* upgrade = GetUpgradeInfo(upgradeName);
    if (!upgrade) return nullptr;
    if (upgradeLevel >= 0 && upgradeLevel <= upgrade->MaxLevel()) return &upgrade->Levels[upgradeLevel];
    Log::TraceErrorFormat(
        GameLogTag::Autobalance,
        "BalanceConfigProvider.GetUpgradeLevelInfo: Invalid upgrade level '{0}' for upgrade '{1}'",
        upgradeLevel, upgradeName);
    return nullptr;
}

const UpgradeLevelInfo* BalanceConfigProvider::GetRecommendedUpgradeLevelInfo(
    std::string_view upgradeName) const {
    const UpgradeInfo* upgrade = GetUpgradeInfo(upgradeName);
    if (!upgrade || upgrade->Levels.empty()) return nullptr;
    const UpgradeLevelInfo* recommended = &upgrade->Levels[0];
    for (size_t i = 1; i < upgrade->Levels.size(); ++i) {
        int32_t from = upgrade->Levels[i].RecommendationLevel;
        if (from > _targetLevel.LevelIndex) break;
        if (from != -1) recommended = &upgrade->Levels[i];
    }
    return recommended;
}

const UpgradeLevelInfo* BalanceConfigProvider::GetCurRecommendedMachineLevelInfo(
    std::string_view machineName) const {
    const MachineInfo* machine = GetMachineInfo(machineName);
    if (!machine) return nullptr;
    const std::string& upgrade = machine->Upgrade.empty() ? machine->Name : machine->Upgrade;
    return IsUpgradeUnlocked(upgrade) ? GetRecommendedUpgradeLevelInfo(upgrade) : nullptr;
}

}  // namespace Zadodir
