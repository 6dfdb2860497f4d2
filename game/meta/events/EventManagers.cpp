#include "game/meta/events/EventManagers.h"

#include "game/core/scenes/CommonStarter.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/tournaments/TournamentsManager.h"

namespace Zadodir {

void AddEventManagers(SceneStarter& scene) {
    ManagerResolver& managers = GameState::Instance().ManagerResolver();
    managers.AddManager(std::make_unique<SubscribersEventManager>(), &scene);
    managers.AddManager(std::make_unique<TournamentsManager>(), &scene);
    managers.AddManager(std::make_unique<StarTournamentManager>(), &scene);
}

}  // namespace Zadodir
