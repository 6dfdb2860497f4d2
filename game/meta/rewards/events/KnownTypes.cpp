// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/rewards/events/EventCustomRewardItemViews.h"
#include "game/meta/rewards/events/TournamentCustomRewardItemView.h"

namespace Zadodir {

void RegisterMetaRewardsEventsTypes() {
    ADD_TYPES(TournamentCustomRewardItemView, StrikeEventCustomRewardItemView,
              SubscribersEventCustomRewardItemView);
}

}  // namespace Zadodir
