// Registers this folder's components, so that scenes and templates can name them.
#include "engine/data/Type.h"
#include "game/kitchen/upgrades/UpgradeLooks.h"

namespace Zadodir {

void RegisterKitchenUpgradesTypes() {
    ADD_TYPES(UpgradeRequirement, ConcreteUpgradeRequirement, KitchenUpgradeLockView, UpgradePositionModifier,
              UpgradeSpritePresenter, UpgradeAnimationPresenter, UpgradeSkinPresenter, UpgradeEffectView,
              UpgradeEffect);
}

}  // namespace Zadodir
