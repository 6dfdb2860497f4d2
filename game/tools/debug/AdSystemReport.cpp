#include "game/tools/debug/AdSystemReport.h"

#include "engine/core/Text.h"
#include "framework/adsystem/IAdSystem.h"

namespace Zadodir {

template <class T>
static std::string OrNothing(const std::optional<T>& value) {
    return value ? Engine::Format("{0}", *value) : "";
}

std::string AdSystemReport(const Tarvik::DebugContainer& info, bool withAdUnits) {
    std::string report;
    const auto add = [&](std::string_view pattern, const auto&... values) {
        report += Engine::Format(pattern, values...) + "\n";
    };
    add("[AdSystemInfo]");
    add("Is feature enabled - '{0}'", info.IsFeatureEnabled);
    add("Config type - '{0}'", info.ConfigType);
    add("Config version - '{0}'", info.ConfigVersion);
    add("Fallback Config version - '{0}'", info.FallbackConfigVersion);
    add("Player paying type - '{0}'", info.PlayerPayingType);
    add("Is player whale - '{0}'", info.IsPlayerWhale);
    add("Player total money spent - '{0}'", OrNothing(info.PlayerTotalMoneySpent));
    for (const auto& limit : info.Limits)
        add("LimitInfo - Type: '{0}', DayWatchCount: '{1}', WeekWatchCount: '{2}'", limit.Type,
            limit.CurrentDayWatched, limit.CurrentWeekWatched);
    if (withAdUnits)
        for (const auto& unit : info.AdUnits) {
            add("AdUnit - Id: '{0}', Type: '{1}', IsValid: '{2}', ShouldBeNext: '{3}', WatchCount: '{4}'",
                unit.Id, unit.Type, OrNothing(unit.IsValid), unit.ShouldBeNext, unit.WatchCount);
            for (size_t i = 0; i < unit.Resources.size(); ++i) {
                const auto& resource = unit.Resources[i];
                add("AdUnit('{0}') Resource #{1} - FileName: '{2}',IsEmbedded: '{3}', IsDownloaded: {4}, "
                    "RequestState: {5}",
                    unit.Id, i, resource.FileName, resource.IsEmbedded, OrNothing(resource.IsDownloaded),
                    resource.RequestState);
            }
        }
    return report + "[End AdSystemInfo]";
}

}  // namespace Zadodir
