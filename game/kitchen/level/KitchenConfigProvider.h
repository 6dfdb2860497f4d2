// Provides the kitchens' configs. Normal and prestige levels share one provider; event levels have another.
#pragma once

#include <map>
#include <memory>
#include <string>

namespace Zadodir {

struct KitchenBalance;

class IKitchenConfigProvider {
public:
    virtual ~IKitchenConfigProvider() = default;
    virtual void ReloadConfigs() = 0;  // drops the loaded configs, so that the newest ones are read next
    virtual std::shared_ptr<const KitchenBalance> TryGetConfig(const std::string& name) = 0;
};

class NormalKitchenConfigProvider final : public IKitchenConfigProvider {
public:
    void ReloadConfigs() override { _loadedConfigs.clear(); }
    std::shared_ptr<const KitchenBalance> TryGetConfig(const std::string& name) override;

private:
    std::map<std::string, std::shared_ptr<const KitchenBalance>> _loadedConfigs;
};

}  // namespace Zadodir
