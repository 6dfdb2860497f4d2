#include "game/kitchen/level/KitchenController.h"

#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenConfigProvider.h"
#include "game/meta/events/strike/StrikeKitchenConfigProvider.h"

namespace Zadodir {

using Tarvik::Log;

template <class T>
using Shared = KitchenController::Shared<T>;

// ---- Kitchens ----------------------------------------------------------------------------------------

void KitchenController::Init() {
    BaseStateController::Init();
    ReloadCurrentConfig();
    auto normal = std::make_shared<NormalKitchenConfigProvider>();
    _configProviders.Set(LevelHandlerType::Normal, normal);
    _configProviders.Set(LevelHandlerType::Prestige, normal);
    _configProviders.Set(LevelHandlerType::Strike, std::make_shared<StrikeKitchenConfigProvider>(normal));
}

void KitchenController::PostLoad() {
    BaseStateController::PostLoad();
    ReloadCurrentConfig();
}

void KitchenController::ReloadCurrentConfig() {
    for (auto& [type, provider] : _configProviders) provider->ReloadConfigs();
}

std::shared_ptr<IKitchenConfigProvider> KitchenController::GetProviderByType(LevelHandlerType type) const {
    if (const auto* provider = _configProviders.Find(type)) return *provider;
    Log::TraceErrorFormat(GameLogTag::State,
                          "KitchenController.GetProviderByType: cannot find provider for type '{0}'", type);
    return nullptr;
}

Shared<KitchenBalance> KitchenController::TryGetKitchenConfig(const std::string& restaurantName,
                                                              LevelHandlerType handlerType) const {
    std::shared_ptr<IKitchenConfigProvider> provider = GetProviderByType(handlerType);
    return provider ? provider->TryGetConfig(restaurantName) : nullptr;
}

Shared<KitchenBalance> KitchenController::TryGetKitchenConfig(const LevelId& levelId) const {
    if (!LevelId::CheckLevelValid(levelId, true)) return nullptr;
    return TryGetKitchenConfig(levelId.RestaurantName(), levelId.LevelType);
}

Shared<KitchenBalance> KitchenController::TryGetEpisodeConfig(const std::string& episodeName) const {
    if (episodeName.empty()) {
        Log::TraceError(GameLogTag::State,
                        "KitchenController.TryGetEpisodeConfig: episode name is null or empty");
        return nullptr;
    }
    Shared<KitchenBalance> kitchen = TryGetKitchenConfig(episodeName, LevelHandlerType::Normal);
    if (!kitchen)
        Log::TraceErrorFormat(GameLogTag::State,
                              "KitchenController.TryGetEpisodeConfig: can't get episode info by name {0} : "
                              "episode not found",
                              episodeName);
    return kitchen;
}

int32_t KitchenController::GetLevelsAmount(const std::string& episodeName) const {
    Shared<KitchenBalance> kitchen = TryGetEpisodeConfig(episodeName);
    return kitchen ? static_cast<int32_t>(kitchen->Levels.size()) : 0;
}

// ---- Parts of a kitchen ------------------------------------------------------------------------------

Shared<LevelInfo> KitchenController::GetLevelInfoById(const LevelId& levelId) const {
    if (!levelId.IsValid()) return nullptr;
    Shared<KitchenBalance> kitchen = TryGetKitchenConfig(levelId);
    if (!kitchen || levelId.LevelIndex >= static_cast<int32_t>(kitchen->Levels.size())) return nullptr;
    return {kitchen, &kitchen->Levels[levelId.LevelIndex]};
}

// The returned pointer also keeps the whole config alive.
template <class T>
static Shared<T> PartOf(const KitchenController& kitchens, const LevelId& level, T KitchenBalance::*part,
                        std::string_view complaint) {
    if (!LevelId::CheckLevelValid(level, true)) {
        Log::TraceError(GameLogTag::State, complaint);
        return nullptr;
    }
    Shared<KitchenBalance> kitchen = kitchens.TryGetKitchenConfig(level);
    return kitchen ? Shared<T>(kitchen, &((*kitchen).*part)) : nullptr;
}

Shared<std::vector<FoodInfo>> KitchenController::GetFoodInfos(const LevelId& targetLevel) const {
    return PartOf(*this, targetLevel, &KitchenBalance::Foods,
                  "KitchenController.GetFoodInfos: can't get food infos: input is invalid");
}
Shared<std::vector<MachineInfo>> KitchenController::GetMachinesInfo(const LevelId& targetLevel) const {
    return PartOf(*this, targetLevel, &KitchenBalance::Machines,
                  "KitchenController.GetMachinesInfo: can't get machine infos: input is invalid");
}
Shared<std::vector<AliasInfo>> KitchenController::GetAliasInfos(const LevelId& levelId) const {
    return PartOf(*this, levelId, &KitchenBalance::Aliases,
                  "KitchenController.GetAliasInfos: can't get alias infos: input is invalid");
}
Shared<UpgradesInfo> KitchenController::GetUpgradesInfo(const LevelId& targetLevel) const {
    auto upgrades = PartOf(*this, targetLevel, &KitchenBalance::UpgradesInfo,
                           "KitchenController.GetUpgradesInfos: can't get food infos: input is invalid");
    return upgrades && *upgrades ? Shared<UpgradesInfo>(upgrades, &**upgrades) : nullptr;
}

std::vector<Shared<UpgradeInfo>> KitchenController::GetUpgradableUpgrades(const LevelId& targetLevel) const {
    std::vector<Shared<UpgradeInfo>> upgradable;
    if (Shared<UpgradesInfo> upgrades = GetUpgradesInfo(targetLevel))
        for (const UpgradeInfo& upgrade : upgrades->Upgrades)
            if (upgrade.MaxLevel() > 0) upgradable.emplace_back(upgrades, &upgrade);
    return upgradable;
}

Shared<FoodInfo> KitchenController::GetFoodInfo(const std::string& foodName,
                                                const LevelId& targetLevel) const {
    if (foodName.empty() || !LevelId::CheckLevelValid(targetLevel, true)) {
        Log::TraceErrorFormat(
            GameLogTag::State,
            "KitchenController.GetFoodInfo: can't get food info for food name {0} for level "
            "{1}: input is invalid",
            foodName, targetLevel);
        return nullptr;
    }
    if (Shared<std::vector<FoodInfo>> foods = GetFoodInfos(targetLevel))
        for (const FoodInfo& food : *foods)
            if (food.Name == foodName) return {foods, &food};
    Log::TraceErrorFormat(GameLogTag::State,
                          "KitchenController.GetFoodInfo: can't get food info by name {0} : food not found",
                          foodName);
    return nullptr;
}

Shared<MachineInfo> KitchenController::GetMachineInfo(const std::string& machineName,
                                                      const LevelId& targetLevel) const {
    Shared<std::vector<MachineInfo>> machines = GetMachinesInfo(targetLevel);
    if (!machines || machineName.empty()) {
        Log::TraceErrorFormat(
            GameLogTag::State,
            "KitchenController.GetMachineInfo: can't get machine info by name {0}: input is invalid",
            machineName);
        return nullptr;
    }
    for (const MachineInfo& machine : *machines)
        if (machine.Equals(machineName)) return {machines, &machine};
    return nullptr;
}

}  // namespace Zadodir
