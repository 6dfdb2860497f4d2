// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/rewards/views/BoosterRewardItemView.h"
#include "game/meta/rewards/views/CustomRewardItemView.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/LookRewardItemViews.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/meta/rewards/views/RewardHint.h"
#include "game/meta/rewards/views/RewardPopupView.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/meta/rewards/views/SoftCurrencyRewardItemView.h"

namespace Zadodir {

void RegisterMetaRewardsViewsTypes() {
    ADD_TYPES(RewardItemView, CustomRewardItemView, RewardItemViewsHolder, ShowRewardAnimation,
              FlyingRewardBehaviour, FlyingRewardsHelper, RewardEffect, UiRewardCollectEffect);
    ADD_TYPES(RewardCountView, RewardCountViewFormatted, PrestigeCountView, TimeCountView, RewardTimeView,
              BoosterPartCountView);
    ADD_TYPES(BoosterRewardItemView, SoftCurrencyRewardItemView, SoftCurrency_CoinView, StarRewardItemView,
              VisitorRewardItemView, AvatarHintRewardItemView, AvatarShopRewardView,
              VanityFrameRewardItemView);
    ADD_TYPES(RewardPopupView, HintView, BoosterHintView, RewardHint, RewardHintsHolder);
}

}  // namespace Zadodir
