// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/blog/BlogTasksSpriteSetup.h"
#include "game/meta/blog/windows/BlogButton.h"
#include "game/meta/blog/windows/BlogEndEpisodeWindow.h"
#include "game/meta/blog/windows/BlogProgressPanel.h"
#include "game/meta/blog/windows/BlogProgressRewardView.h"
#include "game/meta/blog/windows/BlogTaskButtonsGroup.h"
#include "game/meta/blog/windows/BlogTaskIconsGroup.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/blog/windows/BlogTasksPanel.h"
#include "game/meta/blog/windows/BlogWindow.h"
#include "game/meta/blog/windows/SoftToBlogXpIndicator.h"

namespace Zadodir {

void RegisterMetaBlogWindowsTypes() {
    ADD_TYPES(BlogButton, BlogCooldownTimer, BlogEndEpisodeWindow, BlogProgressPanel, BlogProgressRewardView,
              BlogTaskButtonsGroup, BlogTaskIcon, BlogTaskIconsGroup, BlogTaskItemView, BlogTasksPanel,
              BlogTasksSpriteSetup, BlogWindow, BlogXpRewardTarget, SoftToBlogXpIndicator);
}

}  // namespace Zadodir
