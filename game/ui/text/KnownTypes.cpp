// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/text/TitleWaveAnimation.h"
#include "game/ui/text/VersionLabel.h"
#include "game/ui/text/WarpedText.h"

namespace Zadodir {

void RegisterUiTextTypes() {
    ADD_TYPES(BaseCountView, AnimatedCounter, LocaleText, TimerView, TitleWaveAnimation, VersionLabel,
              WarpedText);
}

}  // namespace Zadodir
