// The classes of this folder that files can name.
#include "game/app/GameTypes.h"

#include "game/analytics/GAManager.h"

namespace Zadodir {

void RegisterAnalyticsTypes() {
    ADD_TYPES(GAManager);
}

}  // namespace Zadodir
