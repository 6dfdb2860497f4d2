#include "game/meta/events/CloudCalendars.h"

#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"
#include "services/cloud/local/Calendar.h"

namespace Zadodir {

using Services::CloudCalendar;
using Tarvik::TimeDelta;

// What somebody collects in a day who wins fifteen levels: in each, two dozen dishes go to sixteen guests. Prestige points are
// dishes, and more in the restaurant of the week.
static constexpr std::pair<TournamentTarget, float> BestADay[] = {{TournamentTarget::Dishes, 360},
                                                                  {TournamentTarget::Levels, 15},
                                                                  {TournamentTarget::Visitors, 240},
                                                                  {TournamentTarget::Prestige, 360}};

static CloudCalendar::Window WindowOf(const BaseEventInfo& event, TimeDelta margin, TournamentTarget target,
                                      float multiplier = 1) {
    const TimeDelta duration = event.GetDuration();
    const Engine::DateTime start = event.StartTime - (duration > margin ? margin.Span : 0);
    const auto best = std::ranges::find(BestADay, target, &std::pair<TournamentTarget, float>::first);
    const float bestADay = best == std::end(BestADay) ? 0 : best->second * multiplier;
    return {.Start = Tarvik::TimeUtils::ConvertToUnixMsTimestamp(start),
            .End = Tarvik::TimeUtils::ConvertToUnixMsTimestamp(event.EndTime),
            .BestScore = static_cast<int64_t>(bestADay * duration.Hours() / 24)};
}

void CloudCalendars::Enter(const TournamentsConfig& config) {
    std::vector<CloudCalendar::Window> windows;
    for (const TournamentEventInfo& event : config.Events) {
        windows.push_back(WindowOf(event, config.StartMarginTime, event.Target));
        windows.back().LeastScore = event.MinScore;
    }
    CloudCalendar::Set("PlayerTournamentTemplate", std::move(windows));
}

void CloudCalendars::Enter(const StarTournamentConfig& config) {
    std::vector<CloudCalendar::Window> whole, parts;
    for (const StarTournamentEventInfo& event : config.Events) {
        float multiplier = 1;  // the best are always where most is to be won
        for (const SubTournamentInfo& part : event.Events) {
            parts.push_back(WindowOf(part, {}, TournamentTarget::Prestige, part.PointsMultiplier));
            multiplier = std::max(multiplier, part.PointsMultiplier);
        }
        whole.push_back(WindowOf(event, config.StartMarginTime, TournamentTarget::Prestige, multiplier));
    }
    CloudCalendar::Set("st_lb_global", std::move(whole));
    CloudCalendar::Set("StarTournamentTemplate", std::move(parts));
}

}  // namespace Zadodir
