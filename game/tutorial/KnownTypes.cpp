// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/tutorial/ComesWithTutorial.h"
#include "game/tutorial/CustomTutorialViews.h"
#include "game/tutorial/HoleScreenView.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

void RegisterTutorialTypes() {
    ADD_TYPES(ComesWithTutorial, CustomTutorialBubble, EmptyTutorialView, HoleScreenView,
              LikeLevelTutorialView, MonologueHardLevelCharacterTutorialView, SponsorRewardTutorialView,
              UpgradeDialogHandlerTutorialView, WaiterTutorialView, TutorialBubbleView, TutorialCircleView,
              TutorialClickRect, TutorialCursorView, TutorialSettings, TutorialView);
}

}  // namespace Zadodir
