// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/upgrades/windows/PuzzleEffects.h"
#include "game/meta/upgrades/windows/RoomUpgradeButtons.h"
#include "game/meta/upgrades/windows/UpgradeDeliveryViews.h"
#include "game/meta/upgrades/windows/UpgradeItem.h"
#include "game/meta/upgrades/windows/UpgradePanel.h"
#include "game/meta/upgrades/windows/UpgradeViews.h"
#include "game/meta/upgrades/windows/UpgradesDeliveryWindow.h"
#include "game/meta/upgrades/windows/UpgradesPuzzle.h"
#include "game/meta/upgrades/windows/UpgradesWindow.h"

namespace Zadodir {

void RegisterMetaUpgradesWindowsTypes() {
    ADD_TYPES(UpgradeGroupIcon, UpgradeValueBar, UpgradeValueView, UpgradeLevelIndicator,
              UpgradePanelLevelIndicator, UpgradeLockView, UpgradePortionsView, UpgradeStateChangeAnimation,
              UpgradeDeliveryTimer, UpgradeDeliveryButtons);
    ADD_TYPES(UpgradesWindow, UpgradeFilterTab, UpgradeItem, UpgradePanel, UpgradesDeliveryWindow,
              UpgradeDeliveryItem, UpgradeDeliveredItem, UpCookButton, UpgradeDeliveryUI);
    ADD_TYPES(UpgradesPuzzle, UpgradesPuzzleTab, UpgradePuzzleChunk, UpgradePuzzleChunkCompleteAnimation,
              PuzzleImageRevealAnimation, ParticleAssemblePuzzleEffect, PartialImage,
              PuzzleEmojiAppearAnimation);
}

}  // namespace Zadodir
