// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/meta/rewards/windows/GiftboxView.h"

namespace Zadodir {

void RegisterMetaRewardsWindowsTypes() {
    ADD_TYPES(CommonRewardWindow, BoxRewardWindow, RewardItemTitleView, AnimatedGiftboxView,
              StaticGiftBoxView);
}

}  // namespace Zadodir
