// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/tournaments/windows/SegmentedProgressBar.h"
#include "game/meta/events/tournaments/windows/SimpleTournamentRatingView.h"
#include "game/meta/events/tournaments/windows/TournamentHintWindow.h"
#include "game/meta/events/tournaments/windows/TournamentRatingItem.h"
#include "game/meta/events/tournaments/windows/TournamentRatingWindow.h"
#include "game/meta/events/tournaments/windows/TournamentRewardWindow.h"
#include "game/meta/events/tournaments/windows/TournamentStartWindow.h"

namespace Zadodir {

void RegisterMetaEventsTournamentsWindowsTypes() {
    ADD_TYPES(TournamentHintWindow, TournamentRatingWindow, TournamentRewardWindow, TournamentStartWindow);
    ADD_TYPES(RatingColors, SegmentedProgressBar, SimpleTournamentRatingView, TournamentRatingItem);
}

}  // namespace Zadodir
