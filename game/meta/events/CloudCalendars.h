// Tells the local stand-in for the cloud when tournaments run, and how well its made-up competitors play.
#pragma once

#include "services/cloud/local/Calendar.h"

namespace Zadodir {

struct CloudCalendars {
    static std::optional<Services::CloudCalendar::Windows> Of(const std::string& name);
};

}  // namespace Zadodir
