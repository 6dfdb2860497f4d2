// Makes the kitchen configs of the strike event from those of the restaurants, with the event's own levels.
#pragma once

#include "game/kitchen/level/KitchenConfigProvider.h"

namespace Zadodir {

struct StrikeBalanceInfo;

class StrikeKitchenConfigProvider final : public IKitchenConfigProvider {
public:
    explicit StrikeKitchenConfigProvider(std::shared_ptr<NormalKitchenConfigProvider> normalProvider)
        : _normalProvider(std::move(normalProvider)) {}

    void ReloadConfigs() override { _loadedConfigs.clear(); }
    std::shared_ptr<const KitchenBalance> TryGetConfig(const std::string& name) override;

private:
    // A kitchen with the upgrades for the level after `Progress` wins.
    struct Kitchen {
        std::shared_ptr<const KitchenBalance> Config;
        int32_t Progress = 0;
    };
    std::shared_ptr<KitchenBalance> LoadConfig(const StrikeBalanceInfo& balance) const;

    std::map<std::string, Kitchen> _loadedConfigs;  // by the id of the balance
    std::shared_ptr<NormalKitchenConfigProvider> _normalProvider;
};

}  // namespace Zadodir
