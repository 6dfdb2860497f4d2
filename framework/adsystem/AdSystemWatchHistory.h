// Counts the interstitials, or the rewarded videos, that the player has watched: the house's own ("internal")
// and those of other networks ("third party").
#pragma once

#include "framework/adsystem/AdSystemRuntimeState.h"
#include "framework/adsystem/AdSystemStateManagers.h"

namespace Tarvik {

class AdSystemWatchHistory {
public:
    AdSystemWatchHistory(const AdSystemSettings& settings, AdSystemGlobalStateManager& globalStateManager,
                         AdSystemRuntimeStateHolder& runtimeStateHolder)
        : Settings(settings),
          _globalStateManager(globalStateManager),
          _runtimeStateHolder(runtimeStateHolder) {}
    virtual ~AdSystemWatchHistory() = default;

    int32_t InternalCurrentDayWatchCount() const;
    int32_t InternalCurrentWeekWatchCount() const;
    int32_t InternalWatchCount() const;  // leaves out adverts that were shown offline
    int32_t InternalWatchOfflineCount() const;
    int32_t ThirdPartyWatchCount() const;
    int32_t GetCurrentDayAdWatchCountByPlacement(const std::string& placementName) const;
    int32_t GetCurrentDayAdWatchCountById(const std::string& id) const;

    bool IsPlayerPayer() const;
    bool IsInternalAdWatchLimitReached() const;
    bool ShouldShowAdBasedOnHistory() const;

    void TrackAdWatched(const std::string& id, const std::string& placementName, bool isThirdParty,
                        bool isOfflineWatch);
    // If the date has changed, begins a new day, and when due a new week, for interstitials and rewarded
    // videos alike.
    void TryFlushAdHistory();

    virtual AdHistory& History() const = 0;
    virtual const AdCommonRules& AdRules() const = 0;

protected:
    virtual std::string_view ClassName() const = 0;
    AdSystemGlobalState& GlobalState() const { return _globalStateManager.State; }

    const AdSystemSettings& Settings;
    AdSystemGlobalStateManager& _globalStateManager;
    AdSystemRuntimeStateHolder& _runtimeStateHolder;

private:
    const AdRulesShowSettings& ShowSettings() const;
    void FlushWeeklyHistory(AdHistory& history) const;
    void FlushDailyHistory(AdHistory& history) const;
};

}  // namespace Tarvik
