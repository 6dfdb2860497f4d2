// The kitchens of the strike event.
#pragma once

#include "game/kitchen/level/KitchenConfigProvider.h"

namespace Zadodir {

// There are none yet.
class StrikeKitchenConfigProvider final : public IKitchenConfigProvider {
public:
    explicit StrikeKitchenConfigProvider(std::shared_ptr<NormalKitchenConfigProvider> normalProvider)
        : _normalProvider(std::move(normalProvider)) {}

    void ReloadConfigs() override {}
    std::shared_ptr<const KitchenBalance> TryGetConfig(const std::string&) override { return nullptr; }

private:
    std::shared_ptr<NormalKitchenConfigProvider> _normalProvider;
};

}  // namespace Zadodir
