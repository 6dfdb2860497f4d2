#include "game/meta/upgrades/UpgradesInfo.h"

#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Engine::Fields;

void UpgradeLevelInfo::Describe(Fields<UpgradeLevelInfo>& f) {
    f.Element("level");
    f.Value("price_soft", &UpgradeLevelInfo::PriceSoft).KeepDefault();
    f.Value("price_hard", &UpgradeLevelInfo::PriceHard).KeepDefault();
    f.Value("complete_delivery_price", &UpgradeLevelInfo::CompleteDeliveryPrice).KeepDefault();
    f.Value("recom_level", &UpgradeLevelInfo::RecommendationLevel).KeepDefault();
    f.Value("food_price", &UpgradeLevelInfo::FoodPrice).KeepDefault();
    f.Value("cook_time", &UpgradeLevelInfo::CookingTime).Format("cmplx").KeepDefault();
    f.Value("overcook_time", &UpgradeLevelInfo::OvercookTime).Format("cmplx").KeepDefault();
    f.Value("portions", &UpgradeLevelInfo::Portions).KeepDefault();
    f.Value("delivery_duration", &UpgradeLevelInfo::DeliveryDuration).Format("cmplx");
}

std::string UpgradeLevelInfo::ToString() const {
    return "Level price :" + Engine::ToText(PriceSoft);
}

void UpgradeInfo::Describe(Fields<UpgradeInfo>& f) {
    f.Element("upgrade");
    f.Value("name", &UpgradeInfo::Name);
    f.Value("open_level", &UpgradeInfo::OpenLevel);
    f.Value("show_badge", &UpgradeInfo::ShowBadge);
    f.List("level", &UpgradeInfo::Levels);
}

bool UpgradeInfo::IsEfficiencyUpgrade() const {
    if (Levels.empty()) return false;
    const UpgradeLevelInfo& first = Levels[0];
    if (Levels.size() == 1)
        return first.Portions >= 1 || !first.CookingTime.IsZero() || !first.OvercookTime.IsZero();
    return std::any_of(Levels.begin() + 1, Levels.end(), [&](const UpgradeLevelInfo& level) {
        return level.Portions != first.Portions || level.CookingTime != first.CookingTime ||
               level.OvercookTime != first.OvercookTime;
    });
}

std::string UpgradeInfo::ToString() const {
    std::string text = Name;
    for (const UpgradeLevelInfo& level : Levels) text += " " + level.ToString();
    return text;
}

const UpgradeInfo* UpgradesInfo::GetUpgradeByName(std::string_view name) const {
    for (const UpgradeInfo& upgrade : Upgrades)
        if (upgrade.Equals(name)) return &upgrade;
    return nullptr;
}

void UpgradesInfo::Describe(Fields<UpgradesInfo>& f) {
    f.Element("upgrades");
    f.List("upgrade", &UpgradesInfo::Upgrades);
}

void UpgradesInfo::OnAfterParsing() {
    std::erase_if(Upgrades, [](const UpgradeInfo& upgrade) {
        if (upgrade.Levels.empty())
            Tarvik::Log::TraceErrorFormat(GameLogTag::State, "UpgradesInfo: upgrade '{0}' has no levels",
                                          upgrade.Name);
        return upgrade.Levels.empty();
    });
}

}  // namespace Zadodir
