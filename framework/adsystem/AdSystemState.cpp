/*
 * Ties the members of the saved types to the names they carry in the JSON. The types nest: the
 * global state holds two histories, and each history holds lists of entries, so one description
 * builds on another. The names are part of the saved data, so changing one cuts existing saves off
 * from that value.
 */
#include "framework/adsystem/AdSystemState.h"

namespace Tarvik {

void DailyHistoryEntry::Describe(Engine::Fields<DailyHistoryEntry>& f) {
    f.Value("Id", &DailyHistoryEntry::Id);
    f.Value("IsThirdParty", &DailyHistoryEntry::IsThirdParty);
    f.Value("IsOffline", &DailyHistoryEntry::IsOffline);
    f.Value("Placement", &DailyHistoryEntry::Placement);
}

void AdHistory::Describe(Engine::Fields<AdHistory>& f) {
    f.List("CurrentDayEntries", &AdHistory::CurrentDayEntries);
    f.List("CurrentWeekEntries", &AdHistory::CurrentWeekEntries);
    f.Value("TotalInternalCount", &AdHistory::TotalInternalCount);
    f.Value("TotalInternalOfflineCount", &AdHistory::TotalInternalOfflineCount);
    f.Value("TotalThirdPartyCount", &AdHistory::TotalThirdPartyCount);
}

void AdSystemGlobalState::Describe(Engine::Fields<AdSystemGlobalState>& f) {
    f.Value("CurrentDay", &AdSystemGlobalState::CurrentDay);
    f.Value("InterstitialHistory", &AdSystemGlobalState::InterstitialHistory);
    f.Value("RewardedHistory", &AdSystemGlobalState::RewardedHistory);
    f.Value("TotalThirdPartyBaseCount", &AdSystemGlobalState::TotalThirdPartyBaseCount);
}

// Stored apart from the global state, in a file on the device. ConfigBase64 holds encoded text,
// not readable JSON.
void AdSystemDeviceState::Describe(Engine::Fields<AdSystemDeviceState>& f) {
    f.Value("ConfigETagHash", &AdSystemDeviceState::ConfigETagHash);
    f.Value("ConfigBase64", &AdSystemDeviceState::ConfigBase64);
}

}  // namespace Tarvik
