#include "game/meta/events/CloudCalendars.h"

#include "framework/configs/IConfigsLoader.h"
#include "game/meta/events/star_tournament/StarTournamentConfig.h"
#include "game/meta/events/tournaments/TournamentsConfig.h"

namespace Zadodir {

using Services::CloudCalendar;
using Windows = CloudCalendar::Windows;
using Tarvik::TimeDelta;

// The daily score of the best made-up competitors: that of a player who wins fifteen levels, each with two
// dozen dishes and sixteen guests. Prestige points are counted like dishes; star tournaments multiply them.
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

static Windows OfLeagues(const TournamentsConfig& config) {
    Windows windows;
    for (const TournamentEventInfo& event : config.Events) {
        windows.push_back(WindowOf(event, config.StartMarginTime, event.Target));
        windows.back().LeastScore = event.MinScore;
    }
    return windows;
}

static Windows OfStars(const StarTournamentConfig& config) {
    Windows windows;
    for (const StarTournamentEventInfo& event : config.Events) {
        float multiplier = 1;  // the best competitors play where points count most
        for (const SubTournamentInfo& part : event.Events)
            multiplier = std::max(multiplier, part.PointsMultiplier);
        windows.push_back(WindowOf(event, config.StartMarginTime, TournamentTarget::Prestige, multiplier));
    }
    return windows;
}

static Windows OfStarRounds(const StarTournamentConfig& config) {
    Windows windows;
    for (const StarTournamentEventInfo& event : config.Events)
        for (const SubTournamentInfo& part : event.Events)
            windows.push_back(WindowOf(part, {}, TournamentTarget::Prestige, part.PointsMultiplier));
    return windows;
}

template <class T>
static std::optional<Windows> From(Windows (*read)(const T&)) {
    const auto config =
        Tarvik::IConfigsLoader::Exists() ? Tarvik::IConfigsLoader::Current().GetLatest<T>() : nullptr;
    return config ? std::optional(read(*config)) : std::nullopt;
}

std::optional<Windows> CloudCalendars::Of(const std::string& name) {
    if (name == "PlayerTournamentTemplate") return From(&OfLeagues);
    if (name == "st_lb_global") return From(&OfStars);
    if (name == "StarTournamentTemplate") return From(&OfStarRounds);
    return std::nullopt;
}

}  // namespace Zadodir
