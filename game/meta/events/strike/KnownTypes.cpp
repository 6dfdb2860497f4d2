// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/events/strike/StrikeEventButtons.h"
#include "game/meta/events/strike/StrikeEventMirvetteView.h"
#include "game/meta/events/strike/StrikeEventPlayButton.h"
#include "game/meta/events/strike/StrikeEventPosters.h"
#include "game/meta/events/strike/StrikeEventProgressDecor.h"
#include "game/meta/events/strike/StrikeEventStarter.h"
#include "game/meta/events/strike/StrikeEventUI.h"
#include "game/meta/events/strike/StrikeEventWindows.h"

namespace Zadodir {

void RegisterMetaEventsStrikeTypes() {
    ADD_TYPES(StrikeEventStarter, StrikeEventSpriteSetup, SpriteEventScenePoster, StrikeEventWindowPoster);
    ADD_TYPES(StrikeEventMirvetteView, StrikeEventPlayButton, StrikeEventProgressDecor,
              StrikeEventProgressDecorItem, StrikeEvent_KitchenBackSnapshot, StrikeEventRewardButton,
              StrikeEventBackButton, StrikeEventHintButton);
    ADD_TYPES(StrikeEventWindow, StrikeHintWindow, StrikeLeaveLevelWindow, StrikeEventUI);
}

}  // namespace Zadodir
