#include "framework/adsystem/AdSystemWatchHistory.h"

#include <algorithm>

namespace Tarvik {

using Engine::DateTime;

namespace {

template <class Condition>
int32_t Count(const std::vector<DailyHistoryEntry>& entries, Condition condition) {
    return static_cast<int32_t>(std::count_if(entries.begin(), entries.end(), condition));
}
bool IsInternal(const DailyHistoryEntry& entry) {
    return !entry.IsThirdParty;
}
bool IsThirdParty(const DailyHistoryEntry& entry) {
    return entry.IsThirdParty;
}
bool IsInternalOffline(const DailyHistoryEntry& entry) {
    return !entry.IsThirdParty && entry.IsOffline;
}

// Weeks begin on Monday.
bool HasNewWeekBegun(DateTime since, DateTime today) {
    const int daysToMonday = (8 - since.DayOfWeek()) % 7;
    return today - since >= (daysToMonday ? daysToMonday : 7) * Engine::TicksPerDay;
}

}  // namespace

// ---- Counts -------------------------------------------------------------------------------------------

int32_t AdSystemWatchHistory::InternalCurrentDayWatchCount() const {
    return Count(History().CurrentDayEntries, IsInternal);
}

int32_t AdSystemWatchHistory::InternalCurrentWeekWatchCount() const {
    return Count(History().CurrentWeekEntries, IsInternal);
}

int32_t AdSystemWatchHistory::InternalWatchCount() const {
    return History().TotalInternalCount + InternalCurrentDayWatchCount() -
           Count(History().CurrentDayEntries, IsInternalOffline);
}

int32_t AdSystemWatchHistory::InternalWatchOfflineCount() const {
    return History().TotalInternalOfflineCount + Count(History().CurrentDayEntries, IsInternalOffline);
}

int32_t AdSystemWatchHistory::ThirdPartyWatchCount() const {
    return History().TotalThirdPartyCount + Count(History().CurrentDayEntries, IsThirdParty);
}

int32_t AdSystemWatchHistory::GetCurrentDayAdWatchCountByPlacement(const std::string& placementName) const {
    return Count(History().CurrentDayEntries,
                 [&](const DailyHistoryEntry& entry) { return entry.Placement == placementName; });
}

int32_t AdSystemWatchHistory::GetCurrentDayAdWatchCountById(const std::string& id) const {
    return Count(History().CurrentDayEntries, [&](const DailyHistoryEntry& entry) { return entry.Id == id; });
}

// ---- Rules --------------------------------------------------------------------------------------------

bool AdSystemWatchHistory::IsPlayerPayer() const {
    return Settings.IsPlayerPayerCallback && Settings.IsPlayerPayerCallback();
}

const AdRulesShowSettings& AdSystemWatchHistory::ShowSettings() const {
    return IsPlayerPayer() ? AdRules().Paying : AdRules().Normal;
}

bool AdSystemWatchHistory::IsInternalAdWatchLimitReached() const {
    const AdRulesShowSettings& limits = ShowSettings();
    auto isReached = [](int32_t limit, int32_t watched) { return limit >= 0 && watched >= limit; };
    return isReached(limits.DailyLimit, InternalCurrentDayWatchCount()) ||
           isReached(limits.WeeklyLimit, InternalCurrentWeekWatchCount());
}

bool AdSystemWatchHistory::ShouldShowAdBasedOnHistory() const {
    const std::vector<DailyHistoryEntry>& today = History().CurrentDayEntries;
    const auto latest = std::find_if(today.rbegin(), today.rend(), IsInternal);
    const bool isInternalAdAlreadyWatched = latest != today.rend();
    const auto thirdPartyCount = static_cast<int32_t>(latest - today.rbegin());
    const int32_t target =
        isInternalAdAlreadyWatched ? ShowSettings().NextShowCount : AdRules().FirstShowCount;
    const bool shouldShow = thirdPartyCount >= int64_t{target} - 1;
    Settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemCommonLogic.ShouldShowNextInterstitial ({0}): shouldShowBasedOnHistory: {1}, "
        "isInternalAdWatched: {2}, currentThirdPartyCount: {3}, targetThirdPartyCount: {4}",
        ClassName(), shouldShow, isInternalAdAlreadyWatched, thirdPartyCount, target);
    return shouldShow;
}

// ---- Recording ----------------------------------------------------------------------------------------

void AdSystemWatchHistory::TrackAdWatched(const std::string& id, const std::string& placementName,
                                          bool isThirdParty, bool isOfflineWatch) {
    Settings.LogFormat(LogType::Log, "Tarvik.AdSystemCommonLogic.TrackAdWatched ({0}): isThirdParty: {1}",
                       ClassName(), isThirdParty);
    TryFlushAdHistory();
    const DailyHistoryEntry entry{id, isThirdParty, isOfflineWatch, placementName};
    History().CurrentDayEntries.push_back(entry);
    History().CurrentWeekEntries.push_back(entry);
    _globalStateManager.SaveGlobalState();
}

void AdSystemWatchHistory::TryFlushAdHistory() {
    const DateTime today = Settings.GameTimeCallback().Date();
    AdSystemGlobalState& state = GlobalState();
    if (today.ToUnix() == state.CurrentDay) return;
    const bool isNewWeek = HasNewWeekBegun(DateTime::FromUnix(state.CurrentDay), today);
    for (AdHistory* history : {&state.InterstitialHistory, &state.RewardedHistory}) {
        if (isNewWeek) FlushWeeklyHistory(*history);
        FlushDailyHistory(*history);
    }
    state.CurrentDay = today.ToUnix();
}

void AdSystemWatchHistory::FlushWeeklyHistory(AdHistory& history) const {
    Settings.LogFormat(LogType::Log, "Tarvik.AdSystemCommonLogic.FlushWeeklyHistory ({0})", ClassName());
    history.CurrentWeekEntries.clear();
}

void AdSystemWatchHistory::FlushDailyHistory(AdHistory& history) const {
    Settings.LogFormat(LogType::Log, "Tarvik.AdSystemCommonLogic.FlushDailyHistory ({0})", ClassName());
    for (const DailyHistoryEntry& entry : history.CurrentDayEntries)
        ++(entry.IsThirdParty ? history.TotalThirdPartyCount
           : entry.IsOffline  ? history.TotalInternalOfflineCount
                              : history.TotalInternalCount);
    history.CurrentDayEntries.clear();
}

}  // namespace Tarvik
