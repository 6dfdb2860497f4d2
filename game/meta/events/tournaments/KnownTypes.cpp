// The classes of this folder that files can name.
#include "game/app/GameTypes.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"
#include "game/meta/events/tournaments/TournamentScoreAnimation.h"
#include "game/meta/events/tournaments/TournamentUI.h"

namespace Zadodir {

void RegisterMetaEventsTournamentsTypes() {
    ADD_TYPES(TournamentBackground, TournamentResourceSetup, TournamentScoreAnimation, TournamentScoreIndicator,
              TournamentTimerView, TournamentUI);
}

}  // namespace Zadodir
