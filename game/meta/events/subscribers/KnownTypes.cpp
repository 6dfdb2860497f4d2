// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/subscribers/SubscribersEventAssetsHolder.h"
#include "game/meta/events/subscribers/SubscribersEventUI.h"
#include "game/meta/events/subscribers/SubscribersEventWindow.h"

namespace Zadodir {

void RegisterMetaEventsSubscribersTypes() {
    ADD_TYPES(SubscribersEventAssetsHolder, SubscribersEventUI, SubscribersEventUIAttention,
              SubscribersEventProgressWidget, SubscribersEventWindow, SubscribersEventRewardsHolder,
              SubscribersEventRewardView, SubscribersEventSubscriberView);
}

}  // namespace Zadodir
