// When tournaments run and boards begin anew. Whoever runs a cloud enters that there. For this one the game does, from its
// own calendar:
//
//     CloudCalendar::Set("PlayerTournamentTemplate", {{start, end}, {nextStart, nextEnd}});
//
// A tournament that it says nothing of runs by the week, from Monday on.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Services {

struct CloudCalendar {
    struct Window {
        int64_t Start, End;  // milliseconds since 1970
    };

    // By a tournament's code or a board's id, the earliest first.
    static void Set(const std::string& name, std::vector<Window> windows);
    static bool Has(const std::string& name);
    // The latest that has begun, which may be over.
    static std::optional<Window> Latest(const std::string& name, int64_t now);
};

}  // namespace Services
