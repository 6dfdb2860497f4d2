// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/vanity/windows/VanityItemsSubWindow.h"
#include "game/meta/vanity/windows/VisitorAnimationsPreview.h"
#include "game/meta/vanity/windows/VisitorsSubWindow.h"

namespace Zadodir {

// The first call registers the window for avatars and frames with its tabs, grid, cells and
// details, the second the matching parts for visitors; this function registers no class that is
// missing from both lists.
void RegisterMetaVanityWindowsTypes() {
    ADD_TYPES(VanityItemsWindow, VanityItemsFilterTab, VanityItemsSubWindow, VanityItemsScrollView,
              VanityItemInfoView, VanitySelectableItem, AvatarFrameSelectableItem);
    ADD_TYPES(VisitorsSubWindow, VisitorsScrollView, VisitorInfoView, VisitorSelectableItem, VisitorItemView,
              VisitorAnimationsPreview, VisitorAnimationToggle, VisitorPreviewWindow);
}

}  // namespace Zadodir
