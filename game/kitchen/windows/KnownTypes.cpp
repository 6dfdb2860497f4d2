// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/kitchen/windows/CheeringGuest.h"
#include "game/kitchen/windows/DifficultyGradeRewardView.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/DoubleRewardButton.h"
#include "game/kitchen/windows/HardLevelCharacter.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"
#include "game/kitchen/windows/PauseWindow.h"
#include "game/kitchen/windows/PostLevelBoosterRecommendationWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/StartLevelWindowViews.h"
#include "game/kitchen/windows/TripleTapWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/kitchen/windows/WinWindowTitleView.h"

namespace Zadodir {

void RegisterKitchenWindowsTypes() {
    ADD_TYPES(DifficultyGradeView, DifficultyGradeAnimationView, DifficultyGradeColorTextView, LastLevelView,
              NewMachineView, PrestigeLevelView, DifficultyGradeViewsGroup,
              StartLevelWindowDifficultyGradeView, StartLevelWindowDifficultyGradeAnimationView);
    ADD_TYPES(DifficultyGradeRewardView, HardLevelCharacter, MonologueHardLevelCharacter);
    ADD_TYPES(StartLevelWindow, StartLevelWindowLevelGoalsView, StartLevelWindowTimerView, WindowLevelLimits,
              ExplainedIcon, LoneBubble, StartLevelWindowWidgetsHolder);
    ADD_TYPES(PauseWindow, PauseViewPauseWindow, GiveUpPauseWindow, TripleTapWindow, LoseLastChanceWindow,
              PostLevelBoosterRecommendationWindow);
    ADD_TYPES(WinWindow, WinWindowTitleView, WinWindowTitleText, DoubleRewardButton, CheeringGuest);
}

}  // namespace Zadodir
