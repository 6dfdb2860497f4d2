// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/analytics/GAManager.h"

namespace Zadodir {

void RegisterAnalyticsTypes() {
    ADD_TYPES(GAManager);
}

}  // namespace Zadodir
