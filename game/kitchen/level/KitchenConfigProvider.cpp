#include "game/kitchen/level/KitchenConfigProvider.h"

#include "framework/configs/IConfigsLoader.h"
#include "framework/logger/Log.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"

namespace Zadodir {

std::shared_ptr<const KitchenBalance> NormalKitchenConfigProvider::TryGetConfig(const std::string& name) {
    if (auto known = _loadedConfigs.find(name); known != _loadedConfigs.end()) return known->second;
    // The name becomes part of a file's path, and may come from a saved state.
    bool isFileName = !name.empty() && name.find_first_of("/\\:") == name.npos && name[0] != '.';
    std::shared_ptr<const KitchenBalanceConfig> config;
    if (isFileName && Tarvik::IConfigsLoader::Exists())
        config = Tarvik::IConfigsLoader::Current().GetLatest<KitchenBalanceConfig>(name);
    if (config && config->KitchenBalance) return _loadedConfigs[name] = {config, &*config->KitchenBalance};
    Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::Configs,
                                  "Loading embedded KitchenBalanceConfig for '{0}' failed!", name);
    return nullptr;
}

}  // namespace Zadodir
