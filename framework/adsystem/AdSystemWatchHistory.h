// Counts the watched adverts of one kind, and decides about the next one: whether a limit is reached, and whether it is the
// module's turn among the other networks. Internal adverts are the module's own.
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
    void TryFlushAdHistory();  // moves the entries of past days to the totals, for both kinds of adverts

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
