// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/rewards/RewardAssetsHolder.h"

namespace Zadodir {

void RegisterMetaRewardsTypes() {
    ADD_TYPES(RewardAssetsHolder);
}

}  // namespace Zadodir
