// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterAssetsHolder.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/boosters/BoosterWindow.h"
#include "game/kitchen/boosters/InLevelBoosters.h"
#include "game/kitchen/boosters/PlaceBoosterViews.h"
#include "game/kitchen/boosters/PreLevelAdBoostView.h"

namespace Zadodir {

// A class that is missing from these lists cannot be named in content, so a new component of this
// folder has to be added here. BaseInLevelBoostUI and BaseBoosterView are not listed: content
// names their derived classes, and a derived class with its own fields takes in those of its base
// through Describe, as TastyTimeBoostUI does.
void RegisterKitchenBoostersTypes() {
    ADD_TYPES(BoosterAssetsHolder, BoosterView, BoosterPieceView, BoosterInLevelView, BoosterAnimationView);
    ADD_TYPES(BoosterAmountView, FullBoosterAmountView, EndlessBoosterTimer, BoosterLockView,
              BoosterPartProgressBar);
    ADD_TYPES(SelectableBoosterButton, WindowSelectableBoosterButton, SelectableInLevelBoosterButton,
              BoosterLayout);
    ADD_TYPES(BoostRemainingTimeCounter, WaiterBoostUI, TastyTimeBoostUI, InLevelBoostBarView, BoosterUI);
    ADD_TYPES(BoosterWindow, BoosterHintWindow, BoosterHintPartView, PreLevelAdBoostView);
    ADD_TYPES(InstantCookingBoostView, NoOvercookBoostView, WaiterBoostView, DoubleCoinBoostView);
}

}  // namespace Zadodir
