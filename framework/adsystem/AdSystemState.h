// The advert module's saved state: the history of watched adverts, and the latest config from the web.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Tarvik {

struct DailyHistoryEntry {
    std::string Id;  // empty for adverts of other networks and in test mode
    bool IsThirdParty = false;
    bool IsOffline = false;
    std::string Placement;

    static void Describe(Engine::Fields<DailyHistoryEntry>& f);
};

struct AdHistory {
    std::vector<DailyHistoryEntry> CurrentDayEntries;   // the oldest first
    std::vector<DailyHistoryEntry> CurrentWeekEntries;  // includes the current day
    int32_t TotalInternalCount = 0;                     // the three totals leave out the current day
    int32_t TotalInternalOfflineCount = 0;
    int32_t TotalThirdPartyCount = 0;

    static void Describe(Engine::Fields<AdHistory>& f);
};

struct AdSystemGlobalState {
    int64_t CurrentDay = 0;  // when the day of the CurrentDayEntries began, in seconds since 1970
    AdHistory InterstitialHistory;
    AdHistory RewardedHistory;
    // Watched adverts that are in neither history. Set by IAdSystem::MigrateUserProperties.
    int32_t TotalThirdPartyBaseCount = 0;

    static void Describe(Engine::Fields<AdSystemGlobalState>& f);
};

struct AdSystemDeviceState {
    std::string ConfigETagHash;
    std::string ConfigBase64;

    static void Describe(Engine::Fields<AdSystemDeviceState>& f);
};

}  // namespace Tarvik
