// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/hud/ComboView.h"
#include "game/kitchen/hud/GoalUI.h"
#include "game/kitchen/hud/GoneDuringPause.h"
#include "game/kitchen/hud/KitchenCounterAnimation.h"
#include "game/kitchen/hud/KitchenImprovementPointsUI.h"
#include "game/kitchen/hud/KitchenLikesUI.h"
#include "game/kitchen/hud/KitchenTopUI.h"
#include "game/kitchen/hud/KitchenVersion.h"
#include "game/kitchen/hud/LevelLimitView.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/hud/LevelTypeUI.h"
#include "game/kitchen/hud/LimitsUI.h"
#include "game/kitchen/hud/TastyTimeTitleView.h"

namespace Zadodir {

// A new class in this folder needs both its header above and an entry here before content can name
// it through this function.
void RegisterKitchenHudTypes() {
    ADD_TYPES(LevelLimitAssetsHolder, LevelLimitView, LimitView, LimitsUI);
    ADD_TYPES(LevelTargetAssetsHolder, LevelTargetView, LevelTypeAssetsHolder, LevelTypeView, LevelTypeUI);
    // BaseKitchenCounterAnimation has no entry, so content names the derived ComboMoneyAnimation
    // instead. KitchenCounterIndicator has its own, as it is the component that
    // CounterIndicatorFab refers to.
    ADD_TYPES(ComboView, ComboMoneyAnimation, KitchenCounterIndicator);
    ADD_TYPES(KitchenImprovementPointsUI, KitchenLikesUI, KitchenTopUI, KitchenTopUICenterOffset,
              KitchenPauseButton, GoalUI, GoalReachedView, OrdersUI, EarnedMoneyUI, TastyTimeTitleView,
              GoneDuringPause, GoneOnceRead, KitchenVersion);
}

}  // namespace Zadodir
