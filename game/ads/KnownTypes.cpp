// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ads/AdSystemPopupCommonAnimation.h"

namespace Zadodir {

void RegisterAdsTypes() {
    ADD_TYPES(AdSystemPopupCommonAnimation);
}

}  // namespace Zadodir
