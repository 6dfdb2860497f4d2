// Groups countries into tiers by the value of an advert there.
#pragma once

#include "framework/configs/IConfig.h"

namespace Zadodir {

struct CountryTierInfo {
    int32_t Index = 0;      // 1 is the tier where an advert is worth most
    std::string Countries;  // such as "de,fr"

    static void Describe(Engine::Fields<CountryTierInfo>& f);
};

struct AnalyticsConfig final : Tarvik::Config<AnalyticsConfig> {
    static constexpr int32_t LastTier = 3;  // for countries that aren't listed

    std::vector<CountryTierInfo> CountryTiers;

    int32_t GetCountryTier(const std::string& countryCode) const;  // `countryCode` must be in lower case
    std::vector<std::string> GetHighTierCountries() const;

    static void Describe(Engine::Fields<AnalyticsConfig>& f);
};

}  // namespace Zadodir
