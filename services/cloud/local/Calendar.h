// The calendar of the cloud's stand-in: when tournaments run and boards begin anew. It asks the function that
// was given to Use, by a tournament's code or a board's id, unless Set has been called with that name:
//
//     CloudCalendar::Use([](const std::string& name) { … });
//     CloudCalendar::Set("PlayerTournamentTemplate", {{start, end}, {nextStart, nextEnd}});
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Services {

struct CloudCalendar {
    struct Window {
        int64_t Start, End;      // milliseconds since 1970
        int64_t BestScore = 0;   // the best made-up player's final score, roughly; 0: the board's usual one
        int64_t LeastScore = 0;  // a division leaves out made-up players with a lower score
    };

    using Windows = std::vector<Window>;
    // Returns no value for a name that it doesn't know.
    using Source = std::function<std::optional<Windows>(const std::string& name)>;

    static void Use(const Source& source);
    static void Set(const std::string& name, Windows windows);
    static bool Has(const std::string& name);
    // If two windows are running, the earlier one. If none is running, the latest one that is over.
    static std::optional<Window> Latest(const std::string& name, int64_t now);
    // The window with this start, as the calendar has it now: its end may have been changed.
    static std::optional<Window> StartingAt(const std::string& name, int64_t start);
};

}  // namespace Services
