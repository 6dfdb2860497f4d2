// The advert module's saved state: the adverts that were watched, for the player's saved game, and the latest config from
// the web, for this device.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Tarvik {

struct DailyHistoryEntry {
    std::string Id;             // empty for adverts of other networks and in test mode
    bool IsThirdParty = false;  // another network showed it
    bool IsOffline = false;
    std::string Placement;

    static void Describe(Engine::Fields<DailyHistoryEntry>& f);
};

struct AdHistory {
    std::vector<DailyHistoryEntry> CurrentDayEntries;   // the oldest first
    std::vector<DailyHistoryEntry> CurrentWeekEntries;  // those of the day as well
    int32_t TotalInternalCount = 0;                     // before the present day
    int32_t TotalInternalOfflineCount = 0;
    int32_t TotalThirdPartyCount = 0;

    static void Describe(Engine::Fields<AdHistory>& f);
};

struct AdSystemGlobalState {
    int64_t CurrentDay = 0;  // midnight of the present day, in seconds since 1970
    AdHistory InterstitialHistory;
    AdHistory RewardedHistory;
    int32_t TotalThirdPartyBaseCount = 0;  // adverts that were watched before the module began to count

    static void Describe(Engine::Fields<AdSystemGlobalState>& f);
};

struct AdSystemDeviceState {
    std::string ConfigETagHash;
    std::string ConfigBase64;

    static void Describe(Engine::Fields<AdSystemDeviceState>& f);
};

}  // namespace Tarvik
