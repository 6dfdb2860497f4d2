// The league tournaments that there are.
#pragma once

#include "game/meta/events/BaseEventInfo.h"
#include "game/meta/events/tournaments/TournamentTarget.h"

namespace Zadodir {

struct TournamentsConfig {
    struct EventInfo : BaseEventInfo {
        TournamentTarget Target = TournamentTarget::Unknown;
    };
};

}  // namespace Zadodir
