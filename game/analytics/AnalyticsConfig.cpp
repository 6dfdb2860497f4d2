/*
 * Looks up a country's tier and lists the countries of tier 1, both from the `tier` entries of the
 * config.
 */
#include "game/analytics/AnalyticsConfig.h"

#include "engine/core/Text.h"

namespace Zadodir {

void CountryTierInfo::Describe(Engine::Fields<CountryTierInfo>& f) {
    f.Value("index", &CountryTierInfo::Index);
    f.Value("countries", &CountryTierInfo::Countries);
}

void AnalyticsConfig::Describe(Engine::Fields<AnalyticsConfig>& f) {
    f.Element("root");
    f.List("tier", &AnalyticsConfig::CountryTiers).Parent("countries");
}

int32_t AnalyticsConfig::GetCountryTier(const std::string& countryCode) const {
    // The first match in list order wins. If tier 1 holds "de,fr", then "fr" gives 1, and a code
    // found nowhere gives 3.
    for (const CountryTierInfo& tier : CountryTiers)
        if (tier.Countries.find(countryCode) != std::string::npos) return tier.Index;
    return LastTier;
}

std::vector<std::string> AnalyticsConfig::GetHighTierCountries() const {
    for (const CountryTierInfo& tier : CountryTiers)
        if (tier.Index == 1) {
            std::vector<std::string> countries;
            // Empty parts are dropped: "de,,fr" gives two countries.
            for (std::string_view country : Engine::Split(tier.Countries, ','))
                if (!country.empty()) countries.emplace_back(country);
            return countries;
        }
    return {};
}

}  // namespace Zadodir
