#include "game/core/configs/DefsController.h"

#include "framework/configs/IConfigsLoader.h"
#include "game/core/configs/Configs.h"

namespace Zadodir {

void DefsController::TryRefreshConfig() {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    Tarvik::IConfigsLoader& loader = Tarvik::IConfigsLoader::Current();
    std::shared_ptr<const DefsConfig> config = loader.GetLatest<DefsConfig>();
    // One from the web that lists no restaurant would shut the player out of all.
    if (config && config->Restaurants.empty()) config = loader.GetEmbedded<DefsConfig>();
    SetConfig(std::move(config));
}

std::shared_ptr<const RestaurantInfo> DefsController::RestaurantInfo(std::string_view name) const {
    for (const auto& restaurant : RestaurantInfos())
        if (restaurant.Name == name) return {_config, &restaurant};
    return nullptr;
}

std::shared_ptr<const BoosterInfo> DefsController::GetBoosterInfo(BoosterType type) const {
    for (const BoosterInfo& booster : AllBoosters())
        if (booster.Type == type) return {_config, &booster};
    return nullptr;
}

std::shared_ptr<const UniqueRewardInfo> DefsController::GetUniqueReward(std::string_view name) const {
    for (const UniqueRewardInfo& reward : _config->UniqueRewards)
        if (reward.Name == name) return {_config, &reward};
    return nullptr;
}

std::string DefsController::GetAppStoreLink() const {
    const Zadodir::CommonInfo& links = CommonInfo();
    if (Configs::IsAndroid()) return Configs::IsAmazon() ? links.StoreLinkAmazon : links.StoreLinkGoogle;
    if (Configs::IsIos()) return links.StoreLinkApple;
    return Configs::IsUWP() ? links.StoreLinkMicrosoft : "";
}

}  // namespace Zadodir
