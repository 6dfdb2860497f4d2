// When tournaments run and boards begin anew. Whoever runs a cloud enters that there. This one asks whoever has made it,
// by a tournament's code or a board's id, unless it was told:
//
//     CloudCalendar::Use([](const std::string& name) { … });
//     CloudCalendar::Set("PlayerTournamentTemplate", {{start, end}, {nextStart, nextEnd}});
//
// A tournament that it says nothing of runs by the week, from Monday on. Where players may begin a little early, the
// start is the earliest moment for that: what comes before it belongs to the time before.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Services {

struct CloudCalendar {
    struct Window {
        int64_t Start, End;      // milliseconds since 1970
        int64_t BestScore = 0;   // which the best of the others has in the end; 0: as always
        int64_t LeastScore = 0;  // with which somebody takes part
    };

    using Windows = std::vector<Window>;
    // None: it says nothing of it.
    using Source = std::function<std::optional<Windows>(const std::string& name)>;

    static void Use(const Source& source);
    static void Set(const std::string& name, Windows windows);
    static bool Has(const std::string& name);
    // The one that is running, the earlier of two, or else the latest that is over.
    static std::optional<Window> Latest(const std::string& name, int64_t now);
    // As it is now: its end may have been put off, or brought forward.
    static std::optional<Window> StartingAt(const std::string& name, int64_t start);
};

}  // namespace Services
