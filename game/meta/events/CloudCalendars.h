// The cloud on the player's own machine learns from the game's configs when tournaments run, and how good others are in them.
// Whoever runs a real one enters that there.
#pragma once

#include "services/cloud/local/Calendar.h"

namespace Zadodir {

struct CloudCalendars {
    static std::optional<Services::CloudCalendar::Windows> Of(const std::string& name);
};

}  // namespace Zadodir
