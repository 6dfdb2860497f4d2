#include "game/kitchen/visitors/VisitorsConfig.h"

namespace Zadodir {

using Engine::Fields;

void VisitorInfo::Describe(Fields<VisitorInfo>& f) {
    f.Element("visitor");
    f.Value("name", &VisitorInfo::Name).Custom({"VisitorName"});
    f.Value("type", &VisitorInfo::Type);
    f.Value("price", &VisitorInfo::Price);
    f.Value("end_episode_id", &VisitorInfo::EndEpisodeId);
}

void RestaurantVisitorInfo::Describe(Fields<RestaurantVisitorInfo>& f) {
    f.Element("visitor");
    f.Value("name", &RestaurantVisitorInfo::Name);
}

void RestaurantVisitorsInfo::Describe(Fields<RestaurantVisitorsInfo>& f) {
    f.Element("restaurant");
    f.List("visitor", &RestaurantVisitorsInfo::Visitors);
}

void RestaurantsVisitorsInfo::Describe(Fields<RestaurantsVisitorsInfo>& f) {
    f.Element("restaurants_visitors");
    f.Value("max_visitors_per_restaurant", &RestaurantsVisitorsInfo::MaxVisitorsPerRestaurant);
    f.Value("restaurant", &RestaurantsVisitorsInfo::VisitorsPerRestaurant);
}

void VisitorsConfig::Describe(Fields<VisitorsConfig>& f) {
    f.Element("root");
    f.List("visitor", &VisitorsConfig::VisitorInfos).Parent("visitors");
    f.Value("restaurants_visitors", &VisitorsConfig::RestaurantsVisitors);
}

void VisitorsConfig::OnAfterParsing() {
    VisitorsPerRestaurant.clear();
    for (const auto& [restaurant, visitors] : RestaurantsVisitors.VisitorsPerRestaurant) {
        std::vector<std::string>& names = VisitorsPerRestaurant[restaurant];
        for (const RestaurantVisitorInfo& visitor : visitors.Visitors) names.push_back(visitor.Name);
    }
}

bool VisitorsConfig::Load(Engine::XmlNode root) {
    return Config::Load(root) && !VisitorsPerRestaurant.empty() &&
           std::ranges::none_of(VisitorsPerRestaurant, [](const auto& each) { return each.second.empty(); });
}

}  // namespace Zadodir
