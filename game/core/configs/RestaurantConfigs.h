// Keeps the newest configs of a kind that has one file for each restaurant.
#pragma once

#include <map>
#include <memory>
#include <string>

#include "framework/configs/IConfigsLoader.h"
#include "framework/logger/Log.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

template <class T>
class RestaurantConfigs {
public:
    explicit RestaurantConfigs(const char* configName) : _configName(configName) {}

    void Refresh(const GameState& game) {
        _byRestaurant.clear();
        if (!Tarvik::IConfigsLoader::Exists()) return;
        for (const RestaurantInfo& restaurant : game.Get<DefsController>().RestaurantInfos()) {
            auto config = Tarvik::IConfigsLoader::Current().GetLatest<T>(restaurant.Name);
            if (config)
                _byRestaurant[restaurant.Name] = config;
            else
                Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::Configs,
                                              "Loading embedded {0} for '{1}' failed!", _configName,
                                              restaurant.Name);
        }
    }
    std::shared_ptr<const T> Find(const std::string& restaurantName) const {
        auto found = _byRestaurant.find(restaurantName);
        return found == _byRestaurant.end() ? nullptr : found->second;
    }

private:
    const char* _configName;
    std::map<std::string, std::shared_ptr<const T>> _byRestaurant;
};

}  // namespace Zadodir
