// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"

namespace Zadodir {

void RegisterMetaEventsTournamentsTypes() {
    ADD_TYPES(TournamentBackground, TournamentResourceSetup);
}

}  // namespace Zadodir
