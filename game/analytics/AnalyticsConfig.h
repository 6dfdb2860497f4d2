// Sorts countries by what an advert there is worth.
#pragma once

#include "framework/configs/IConfig.h"

namespace Zadodir {

struct CountryTierInfo {
    int32_t Index = 0;      // 1 is worth the most
    std::string Countries;  // "de,fr,…"

    static void Describe(Engine::Fields<CountryTierInfo>& f);
};

struct AnalyticsConfig final : Tarvik::Config<AnalyticsConfig> {
    static constexpr int32_t LastTier = 3;  // of all countries that nobody lists

    std::vector<CountryTierInfo> CountryTiers;

    int32_t GetCountryTier(const std::string& countryCode) const;  // of a code in small letters
    std::vector<std::string> GetHighTierCountries() const;         // those of the first tier

    static void Describe(Engine::Fields<AnalyticsConfig>& f);
};

}  // namespace Zadodir
