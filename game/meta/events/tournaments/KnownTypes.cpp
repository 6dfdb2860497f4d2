// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"

namespace Zadodir {

void RegisterMetaEventsTournamentsTypes() {
    ADD_TYPES(TournamentBackground, TournamentResourceSetup);
}

}  // namespace Zadodir
