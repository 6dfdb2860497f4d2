// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/star_tournament/windows/StarTournamentRatingViews.h"
#include "game/meta/events/star_tournament/windows/StarTournamentRatingWindow.h"
#include "game/meta/events/star_tournament/windows/StarTournamentWindows.h"

namespace Zadodir {

// Adds the four windows and the two ranking views of the star tournament to the known types. A new
// class in this folder needs its own entry in these lists.
void RegisterMetaEventsStarTournamentWindowsTypes() {
    ADD_TYPES(StarTournamentHintWindow, StarTournamentRatingWindow, StarTournamentRewardWindow,
              StarTournamentStartWindow);
    ADD_TYPES(LeaderboardRatingView, SubTournamentRatingView);
}

}  // namespace Zadodir
