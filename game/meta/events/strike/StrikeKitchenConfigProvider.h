// The kitchens of the strike event: those of the restaurants, with the event's levels and upgrades.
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
    // As it is when the player has won so many levels.
    struct Kitchen {
        std::shared_ptr<const KitchenBalance> Config;
        int32_t Progress = 0;
    };
    std::shared_ptr<KitchenBalance> LoadConfig(const StrikeBalanceInfo& balance) const;

    std::map<std::string, Kitchen> _loadedConfigs;  // by balance
    std::shared_ptr<NormalKitchenConfigProvider> _normalProvider;
};

}  // namespace Zadodir
