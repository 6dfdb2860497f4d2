// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/upgrades/UpgradeLooks.h"

namespace Zadodir {

void RegisterKitchenUpgradesTypes() {
    ADD_TYPES(UpgradeRequirement, ConcreteUpgradeRequirement, KitchenUpgradeLockView, UpgradePositionModifier,
              UpgradeSpritePresenter, UpgradeAnimationPresenter, UpgradeSkinPresenter, UpgradeEffectView,
              UpgradeEffect);
}

}  // namespace Zadodir
