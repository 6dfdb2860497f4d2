// The classes of this folder that files can name.
#include "game/app/GameTypes.h"

#include "game/ads/AdSystemPopupCommonAnimation.h"

namespace Zadodir {

void RegisterAdsTypes() {
    ADD_TYPES(AdSystemPopupCommonAnimation);
}

}  // namespace Zadodir
