/*
 * Sets up the upper HUD for the current level and takes it away when the level ends.
 * KitchenTopUI::Init collects its parts from the objects below it, prepares the boosters and
 * limits, then fills in the goal from the level's target and shows itself. The pause button and
 * the centre offset are independent components that do their own setup.
 */
#include "game/kitchen/hud/KitchenTopUI.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/kitchen/balance/DifficultyEffect.h"
#include "game/kitchen/boosters/InLevelBoosters.h"
#include "game/kitchen/hud/GoalUI.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/hud/LevelTypeUI.h"
#include "game/kitchen/hud/LimitsUI.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

// ---- KitchenPauseButton

void KitchenPauseButton::Init(CommonKitchenStarter&) {
    // Replaces earlier listeners, so a repeated Init doesn't make one click open the window twice.
    Get<ButtonWrapper>()->RemoveAllAndAddListener({this, &KitchenPauseButton::OnClick});
}

void KitchenPauseButton::OnClick() {
    if (auto level = LevelProcessManager::Instance()) level->ShowPauseWindow();
}

// ---- KitchenTopUI

void KitchenTopUI::Init() {
    BaseUI::Init();
    auto find = [this]<class T>(Engine::Ref<T>& part) {
        // Parts may be switched off at this moment, so inactive objects are searched too.
        part = Owner().GetBelow<T>(Engine::Inactive::Include);
    };
    find(GoalUi), find(LimitsUi), find(LevelTypeUI), find(PauseButton), find(LevelTargetView);
    auto level = KitchenLevelManager::Instance();
    // Stops before the subscription and Show, leaving the parts found but not set up.
    if (!LevelProcessManager::Instance() || !level)
        return Tarvik::Log::TraceError(GameLogTag::Kitchen,
                                       "LevelProcessManager.Init: KitchenManager is null!");

    for (const auto& booster : Owner().AllBelow<BoosterUI>(Engine::Inactive::Include)) booster->Init();
    Boosts = Owner().AllBelow<BaseInLevelBoostUI>(Engine::Inactive::Include);
    for (const auto& boost : Boosts) boost->Init();
    LimitsUi->Setup();
    auto target = level->TargetInfo();
    const LevelTarget type = target ? target->Type : LevelTarget::Unknown;
    LevelTargetView->SetupSpriteByType(type);
    // A type without an asset keeps the bar's present sprite.
    if (const LevelTargetAsset* asset = LevelTargetView->GetAssetByType(type))
        GoalUi->ProgressBarSprite->SetSprite(asset->ProgressBarSprite);
    // The goal is adjusted by the difficulty effect, so it can differ from the number in the
    // target. Without a target it is 0, for which GoalUI shows an empty bar.
    GoalUi->SetGoal(target ? DifficultyDataUtil::GetDiffEffGoalNum(*target) : 0);
    EventManager::Subscribe<LevelFinished>(this, &KitchenTopUI::OnLevelFinished);
    Show(true);
}

void KitchenTopUI::Show(bool force) {
    if (!_isLevelOver) BaseUI::Show(force);
}

void KitchenTopUI::OnLevelFinished() {
    // Set before hiding, so that a later call of Show can't bring the HUD back over the end of the
    // level.
    _isLevelOver = true;
    Hide(false);
}

// ---- KitchenTopUICenterOffset

void KitchenTopUICenterOffset::Describe(Engine::Fields<KitchenTopUICenterOffset>& f) {
    PARTS(f, PauseButton);
    f.Value("initial_position", &KitchenTopUICenterOffset::InitialPosition);
    f.Value("min_distance", &KitchenTopUICenterOffset::MinDistance);
}

void KitchenTopUICenterOffset::CalculateOffset() {
    // The button may have another parent, so its world position is converted to the space that
    // SetLocalPosition uses.
    const float pause = Owner().Parent()->PointFromWorld(PauseButton->Position()).X;
    Engine::Vec3 place = InitialPosition;
    // With an initial X of 100, a button at 150 and a MinDistance of 80, X becomes 70. With the
    // button at 300 it stays 100.
    place.X = std::min(place.X, pause - MinDistance);
    Owner().SetLocalPosition(place);
}

}  // namespace Zadodir
