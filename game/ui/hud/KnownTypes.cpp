// Registers the classes of this folder that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/hud/AttentionMark.h"
#include "game/ui/hud/BaseLayoutUI.h"
#include "game/ui/hud/BaseUI.h"
#include "game/ui/hud/CurrencyUI.h"
#include "game/ui/hud/EventIconsScrollView.h"
#include "game/ui/hud/MovingUIElement.h"

namespace Zadodir {

void RegisterUiHudTypes() {
    ADD_TYPES(AttentionMark, BaseUI, BaseLayoutUI, ScrollLayoutUI, BaseLayoutElementUI, CurrencyUI,
              EventIconsScrollView, MovingUIElement);
}

}  // namespace Zadodir
