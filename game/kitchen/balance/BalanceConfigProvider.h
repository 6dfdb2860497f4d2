// Gives the level generators what the configs say for one level, such as its dishes, their prices and the
// recommended upgrades.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/core/basics/LevelId.h"
#include "game/kitchen/balance/AutobalanceInfoProvider.h"
#include "game/kitchen/balance/BalanceInfo.h"

namespace Zadodir {

struct AliasInfo;
struct FoodInfo;
struct KitchenBalance;
struct LevelInfo;
struct MachineInfo;
struct UpgradeInfo;
struct UpgradeLevelInfo;
struct UpgradesInfo;

// For unknown names, the functions return null, false, 0, -1 or an empty list. Pointers are valid as long as
// the provider.
class BalanceConfigProvider {
public:
    using Names = std::vector<std::string>;

    BalanceConfigProvider(const LevelId& targetLevel,
                          std::shared_ptr<const AutobalanceInfoProvider> autobalanceInfo,
                          std::shared_ptr<const KitchenBalance> kitchenBalance, ComboInfo comboInfo,
                          Zadodir::BalanceInfo balanceInfo, std::shared_ptr<const UpgradesInfo> upgradesInfo);

    const LevelId& TargetLevel() const { return _targetLevel; }
    const LevelInfo* TargetLevelInfo() const;
    const Zadodir::AutobalanceInfo& AutobalanceInfo() const;
    const Zadodir::BalanceInfo& BalanceInfo() const { return _balanceInfo; }
    const std::vector<ComboStepInfo>& ComboSteps() const { return _comboInfo.ComboSteps; }
    Tarvik::TimeDelta ComboCooldown() const { return _comboInfo.Cooldown; }
    Tarvik::TimeDelta SpawnBlockTime() const;
    float GetDenOrderVariation() const;  // a random value between -DenOrderVariation and DenOrderVariation

    // ---- Dishes, foods and machines ------------------------------------------------------------------
    static bool IsNoneParameter(std::string_view parameter) {
        return parameter.empty() || parameter == "None";
    }
    const AliasInfo* GetAliasInfo(std::string_view aliasName) const;
    Names GetFoodsForAlias(std::string_view aliasName) const;
    const FoodInfo* GetFoodInfo(std::string_view foodName) const;
    const MachineInfo* GetMachineInfo(std::string_view machineName) const;
    Names GetAliasMachineNames(std::string_view aliasName) const;
    bool IsFoodUnlocked(std::string_view foodName) const;
    Names GetLevelActiveAliasNames() const;  // only dishes with all foods unlocked
    Names GetAllAliasesForFood(std::string_view foodName) const;
    int32_t GetFoodPrice(std::string_view foodName) const;
    int32_t GetAliasPrice(std::string_view aliasName) const;

    // ---- Upgrades ------------------------------------------------------------------------------------
    const UpgradeInfo* GetUpgradeInfo(std::string_view upgradeName) const;
    bool IsUpgradeUnlocked(std::string_view upgradeName) const;
    const FoodInfo* TryGetFoodForUpgrade(std::string_view upgradeName) const;
    Names GetUpgradableUpgradeNames() const;
    int32_t GetTotalUpgradeLevels(std::string_view upgradeName) const;
    const UpgradeLevelInfo* GetUpgradeLevelInfo(std::string_view upgradeName, int32_t upgradeLevel) const;
    // Upgrades with a level, other than their first, whose RecommendationLevel is `levelIndex`.
    Names GetRecommendedUpgradesForLevel(int32_t levelIndex) const;
    Names GetUnlockedUpgradesForLevel(int32_t levelIndex) const;
    // The upgrade's last level that is recommended at the target level or earlier, or else its first one.
    const UpgradeLevelInfo* GetRecommendedUpgradeLevelInfo(std::string_view upgradeName) const;
    // Like GetRecommendedUpgradeLevelInfo, but for a machine. Null unless the machine is unlocked at the target level.
    const UpgradeLevelInfo* GetCurRecommendedMachineLevelInfo(std::string_view machineName) const;

private:
    const UpgradeInfo* FindUpgrade(std::string_view upgradeName) const;
    template <class Fits>
    Names UpgradableNames(const Fits& fits) const;

    LevelId _targetLevel;
    std::shared_ptr<const KitchenBalance> _episodeInfo;  // never null, but may be empty
    std::shared_ptr<const UpgradesInfo> _upgradesInfo;
    std::shared_ptr<const AutobalanceInfoProvider> _autobalanceInfo;
    ComboInfo _comboInfo;
    Zadodir::BalanceInfo _balanceInfo;
};

}  // namespace Zadodir
