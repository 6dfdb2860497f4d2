// The classes of this folder that files can name, and the places in the HUD to which they belong.
#include "engine/data/Type.h"
#include "game/meta/rewards/events/EventCustomRewardItemViews.h"
#include "game/meta/rewards/events/TournamentCustomRewardItemView.h"

namespace Zadodir {

void RegisterMetaRewardsEventsTypes() {
    ADD_TYPES(TournamentCustomRewardItemView, StrikeEventCustomRewardItemView,
              SubscribersEventCustomRewardItemView);
}

}  // namespace Zadodir
