// The classes of this folder that files can name.
#include "game/GameTypes.h"
#include "game/kitchen/windows/ComboView.h"
#include "game/kitchen/windows/DifficultyGradeRewardView.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/DoubleRewardButton.h"
#include "game/kitchen/windows/GoalUI.h"
#include "game/kitchen/windows/GoneDuringPause.h"
#include "game/kitchen/windows/HardLevelCharacter.h"
#include "game/kitchen/windows/KitchenCounterAnimation.h"
#include "game/kitchen/windows/KitchenImprovementPointsUI.h"
#include "game/kitchen/windows/KitchenLikesUI.h"
#include "game/kitchen/windows/KitchenTopUI.h"
#include "game/kitchen/windows/LevelLimitView.h"
#include "game/kitchen/windows/LevelTargetView.h"
#include "game/kitchen/windows/LevelTypeUI.h"
#include "game/kitchen/windows/LimitsUI.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"
#include "game/kitchen/windows/PauseWindow.h"
#include "game/kitchen/windows/PostLevelBoosterRecommendationWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/StartLevelWindowViews.h"
#include "game/kitchen/windows/TastyTimeTitleView.h"
#include "game/kitchen/windows/TripleTapWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/kitchen/windows/WinWindowTitleView.h"

namespace Zadodir {

void RegisterKitchenWindowsTypes() {
    ADD_TYPES(LevelLimitAssetsHolder, LevelLimitView, LimitView, LimitsUI);
    ADD_TYPES(LevelTargetAssetsHolder, LevelTargetView, LevelTypeAssetsHolder, LevelTypeView, LevelTypeUI);
    ADD_TYPES(ComboView, ComboMoneyAnimation, KitchenCounterIndicator);
    ADD_TYPES(DifficultyGradeView, DifficultyGradeAnimationView, DifficultyGradeColorTextView,
              DifficultyGradeViewsGroup, StartLevelWindowDifficultyGradeView,
              StartLevelWindowDifficultyGradeAnimationView);
    ADD_TYPES(DifficultyGradeRewardView, HardLevelCharacter, MonologueHardLevelCharacter);
    ADD_TYPES(KitchenImprovementPointsUI, KitchenLikesUI, KitchenTopUI, KitchenTopUICenterOffset,
              KitchenPauseButton, GoalUI, GoalReachedView, OrdersUI, EarnedMoneyUI, TastyTimeTitleView,
              GoneDuringPause, GoneOnceRead);
    ADD_TYPES(StartLevelWindow, StartLevelWindowLevelGoalsView, StartLevelWindowTimerView, WindowLevelLimits,
              LoneBubble, StartLevelWindowWidgetsHolder);
    ADD_TYPES(PauseWindow, PauseViewPauseWindow, GiveUpPauseWindow, TripleTapWindow, LoseLastChanceWindow,
              PostLevelBoosterRecommendationWindow);
    ADD_TYPES(WinWindow, WinWindowTitleView, WinWindowTitleText, DoubleRewardButton);
}

}  // namespace Zadodir
