// The classes of this folder that files can name, and the places in the HUD to which they belong.
#include "game/GameTypes.h"
#include "game/meta/rewards/events/EventCustomRewardItemViews.h"
#include "game/meta/rewards/events/TournamentCustomRewardItemView.h"
#include "game/meta/subscribers_event/SubscribersEventUI.h"
#include "game/meta/tournaments/TournamentUI.h"

namespace Zadodir {

void RegisterMetaRewardsEventsTypes() {
    ADD_TYPES(TournamentCustomRewardItemView, StrikeEventCustomRewardItemView,
              SubscribersEventCustomRewardItemView);
    ADD_TYPES(TournamentUI, TournamentTimerView, SubscribersEventUI, SubscribersEventAssetsHolder);
}

}  // namespace Zadodir
