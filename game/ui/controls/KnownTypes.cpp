// Registers the classes of this folder that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/controls/BaseTab.h"
#include "game/ui/controls/ButtonPicture.h"
#include "game/ui/controls/LockView.h"
#include "game/ui/controls/MultiImageButton.h"
#include "game/ui/controls/ProgressBar.h"
#include "game/ui/controls/RadialProgressBar.h"
#include "game/ui/controls/ToggleSwitch.h"

namespace Zadodir {

void RegisterUiControlsTypes() {
    ADD_TYPES(MultiImageButton, MultiImageButtonWrapper, ProgressBar, RadialProgressBar, GraphicsLockView,
              AnimationLockView, BaseTab, ButtonPicture, ToggleSwitch);
}

}  // namespace Zadodir
