// Tells the cloud on the player's own machine when tournaments run, and how well made-up competitors play. A
// real cloud is set up with these dates by its operator.
#pragma once

#include "services/cloud/local/Calendar.h"

namespace Zadodir {

struct CloudCalendars {
    static std::optional<Services::CloudCalendar::Windows> Of(const std::string& name);
};

}  // namespace Zadodir
