// Gives access to the kitchens' configs: levels, foods, dishes, machines and upgrades. What can't be found is
// null, empty or 0.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/OrderedMap.h"
#include "game/core/basics/LevelId.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct AliasInfo;
struct FoodInfo;
class IKitchenConfigProvider;
struct KitchenBalance;
struct LevelInfo;
struct MachineInfo;
struct UpgradeInfo;
struct UpgradesInfo;

class KitchenController final : public BaseStateController {
public:
    using BaseStateController::BaseStateController;
    template <class T>
    using Shared = std::shared_ptr<const T>;

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override { ReloadCurrentConfig(); }
    void ReloadCurrentConfig();

    std::shared_ptr<IKitchenConfigProvider> GetProviderByType(LevelHandlerType type) const;
    Shared<KitchenBalance> TryGetKitchenConfig(const LevelId& levelId) const;
    Shared<KitchenBalance> TryGetKitchenConfig(const std::string& restaurantName,
                                               LevelHandlerType handlerType) const;
    // An episode is a restaurant.
    Shared<KitchenBalance> TryGetEpisodeConfig(const std::string& episodeName) const;
    int32_t GetLevelsAmount(const std::string& episodeName) const;

    Shared<LevelInfo> GetLevelInfoById(const LevelId& levelId) const;

    // The level only tells which kitchen is meant.
    Shared<std::vector<FoodInfo>> GetFoodInfos(const LevelId& targetLevel) const;
    Shared<std::vector<MachineInfo>> GetMachinesInfo(const LevelId& targetLevel) const;
    Shared<std::vector<AliasInfo>> GetAliasInfos(const LevelId& levelId) const;
    Shared<UpgradesInfo> GetUpgradesInfo(const LevelId& targetLevel) const;
    std::vector<Shared<UpgradeInfo>> GetUpgradableUpgrades(const LevelId& targetLevel) const;
    Shared<FoodInfo> GetFoodInfo(const std::string& foodName, const LevelId& targetLevel) const;
    Shared<MachineInfo> GetMachineInfo(const std::string& machineName, const LevelId& targetLevel) const;

private:
    Engine::OrderedMap<LevelHandlerType, std::shared_ptr<IKitchenConfigProvider>> _configProviders;
};

}  // namespace Zadodir
