// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/tutorial/HoleScreenView.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

void RegisterTutorialTypes() {
    ADD_TYPES(HoleScreenView, TutorialBubbleView, TutorialCircleView, TutorialClickRect, TutorialCursorView,
              TutorialSettings, TutorialView);
}

}  // namespace Zadodir
