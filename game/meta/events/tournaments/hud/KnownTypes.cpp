// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/tournaments/hud/TournamentScoreAnimation.h"
#include "game/meta/events/tournaments/hud/TournamentUI.h"

namespace Zadodir {

void RegisterMetaEventsTournamentsHudTypes() {
    ADD_TYPES(TournamentScoreAnimation, TournamentScoreIndicator, TournamentTimerView, TournamentUI);
}

}  // namespace Zadodir
