// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/star_tournament/StarTournamentResourceSetup.h"
#include "game/meta/events/star_tournament/StarTournamentUI.h"
#include "game/meta/events/star_tournament/SubTournamentTimerView.h"

namespace Zadodir {

void RegisterMetaEventsStarTournamentTypes() {
    ADD_TYPES(StarTournamentResourceSetup, StarTournamentUI, SubTournamentTimerView);
}

}  // namespace Zadodir
