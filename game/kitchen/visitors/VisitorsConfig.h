// The config of all guests, and of the restaurants to which they come.
#pragma once

#include "engine/core/OrderedMap.h"
#include "framework/configs/IConfig.h"
#include "game/core/basics/KitchenTypes.h"

namespace Zadodir {

struct VisitorInfo {
    std::string Name;
    VisitorType Type = VisitorType::Default;
    int32_t Price = 0;         // in gems, for a premium guest
    std::string EndEpisodeId;  // the guest's `CustomerInfo::UserId` in the comments on a finished restaurant

    bool IsNonDefaultType() const { return Type == VisitorType::Special || IsPremium(); }
    bool IsPremium() const { return CanBuy() || Type == VisitorType::PremiumExternal; }
    bool CanBuy() const { return Type == VisitorType::Premium; }
    static void Describe(Engine::Fields<VisitorInfo>& f);
};

struct RestaurantVisitorInfo {
    std::string Name;

    static void Describe(Engine::Fields<RestaurantVisitorInfo>& f);
};

struct RestaurantVisitorsInfo {
    std::vector<RestaurantVisitorInfo> Visitors;

    static void Describe(Engine::Fields<RestaurantVisitorsInfo>& f);
};

struct RestaurantsVisitorsInfo {
    int32_t MaxVisitorsPerRestaurant = 0;
    Engine::OrderedMap<std::string, RestaurantVisitorsInfo> VisitorsPerRestaurant;

    static void Describe(Engine::Fields<RestaurantsVisitorsInfo>& f);
};

struct VisitorsConfig final : Tarvik::Config<VisitorsConfig> {
    std::vector<VisitorInfo> VisitorInfos;
    RestaurantsVisitorsInfo RestaurantsVisitors;
    // The names in RestaurantsVisitors, by restaurant.
    Engine::OrderedMap<std::string, std::vector<std::string>> VisitorsPerRestaurant;

    static void Describe(Engine::Fields<VisitorsConfig>& f);
    void OnAfterParsing();
    bool Load(Engine::XmlNode root) override;  // true only if there are restaurants and each has guests
};

}  // namespace Zadodir
