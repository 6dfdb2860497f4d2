// Holds the game's main config, `DefsConfig`.
#pragma once

#include <string_view>

#include "game/core/configs/DefsConfig.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class DefsController final : public StateControllerOf<BaseState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    void Init() override { TryRefreshConfig(); }
    void TryRefreshConfig() override;

    // A reference to a part of the old config may become invalid; a `shared_ptr` to a part keeps the old
    // config alive.
    void SetConfig(std::shared_ptr<const DefsConfig> config) {
        if (config) _config = std::move(config);
    }
    const std::shared_ptr<const DefsConfig>& Config() const { return _config; }

    const Zadodir::CommonInfo& CommonInfo() const { return _config->CommonInfo; }
    const Zadodir::FeaturesInfo& FeaturesInfo() const { return _config->FeaturesInfo; }
    const EndlessGameplayInfo& PrestigeLevelsInfo() const { return _config->EndlessGameplay; }
    const Zadodir::FtueInfo& FtueInfo() const { return _config->FtueInfo; }
    const Zadodir::LoginInfo& LoginInfo() const { return _config->LoginInfo; }
    const EpisodeUnlockInfo& UnlocksInfo() const { return _config->EpisodeUnlocks; }
    const Zadodir::DailyRewardInfo& DailyRewardInfo() const { return _config->DailyRewardInfo; }
    const Zadodir::EnergyInfo& EnergyInfo() const { return _config->EnergyInfo; }
    const Zadodir::RateDialogInfo& RateDialogInfo() const { return _config->RateDialogInfo; }
    const Zadodir::NotificationsInfo& NotificationsInfo() const { return _config->NotificationsInfo; }
    const std::vector<Zadodir::RestaurantInfo>& RestaurantInfos() const { return _config->Restaurants; }
    const std::vector<SoftPackageInfo>& SoftPackages() const { return _config->SoftPackages; }
    const std::vector<BoosterInfo>& AllBoosters() const { return _config->BoosterInfos; }

    const Zadodir::BalanceInfo* BalanceInfo() const { return Get(_config->Balance); }
    const Zadodir::AutobalanceInfo* AutobalanceInfo() const { return Get(_config->Autobalance); }
    const Zadodir::ComboInfo* ComboInfo() const { return Get(_config->ComboInfo); }

    std::shared_ptr<const Zadodir::RestaurantInfo> RestaurantInfo(std::string_view name) const;
    std::shared_ptr<const BoosterInfo> GetBoosterInfo(BoosterType type) const;
    std::shared_ptr<const UniqueRewardInfo> GetUniqueReward(std::string_view name) const;
    std::string GetAppStoreLink() const;

private:
    template <class T>
    static const T* Get(const std::optional<T>& part) {
        return part ? &*part : nullptr;
    }

    std::shared_ptr<const DefsConfig> _config = std::make_shared<DefsConfig>();
};

}  // namespace Zadodir
