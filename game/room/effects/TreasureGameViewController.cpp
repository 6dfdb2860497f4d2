/*
 * Runs the scene of a chest that is dug out step by step, and grants its reward.
 * TreasureGameAnimation drives one skeleton with its effect and sounds; the controller passes the
 * same step or end state to each of its animations. Two marks steer it: the hidden improvement
 * tells that the game has begun, the completed tutorial that it is over. In a first game, control
 * runs from PlayEffect to OnWindowHide, then through the tutorial to OnTutorialComplete,
 * GrantReward and ShowDialog. Init reads both marks to pick the state in which the scene starts.
 */
#include "game/room/effects/TreasureGameViewController.h"

#include "engine/object/Object.h"
#include "engine/particles/ParticleEffect.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/sound/SoundHelper.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/items/RoomItemController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- TreasureGameAnimation ---------------------------------------------------------------------------

void TreasureGameAnimation::StepSettings::Describe(Engine::Fields<StepSettings>& f) {
    f.Value("animation", &StepSettings::AnimationName);
    f.Value("loops", &StepSettings::IsLoop);
    f.Value("effect", &StepSettings::IsPlayEffect);
    f.Value("sound", &StepSettings::Sound);
}

void TreasureGameAnimation::Describe(Engine::Fields<TreasureGameAnimation>& f) {
    f.Value("Animation", &TreasureGameAnimation::Animation);
    f.List("steps", &TreasureGameAnimation::Steps);
    f.Value("effect", &TreasureGameAnimation::ChestEffect);
    f.Value("leaves", &TreasureGameAnimation::FadeWhenCompleted);
    f.Value("leaving", &TreasureGameAnimation::FadeAnimation);
}

void TreasureGameAnimation::Play(const std::string& animation, bool loops) {
    Animation->SetupAnimation(animation, loops);
    Animation->RewindToStartFrame();
    // SetupStartState leaves the skeleton paused, so the pause has to be lifted here.
    Animation->SetupPause(false);
}

void TreasureGameAnimation::PlayStepAnimation(int32_t stepNumber) {
    // The controller sends one step number to all its animations, so an animation with fewer steps
    // ignores the rest.
    if (stepNumber < 0 || stepNumber >= std::ssize(Steps)) return;
    const StepSettings& step = Steps[stepNumber];
    if (!Animation || step.AnimationName.empty()) return;
    Play(step.AnimationName, step.IsLoop);
    if (ChestEffect && step.IsPlayEffect) ChestEffect->Play();
    if (step.Sound.IsValid()) SoundHelper::PlaySound(step.Sound);
}

void TreasureGameAnimation::SetupCompleteState(bool rewindToEnd) {
    if (FadeWhenCompleted) {
        if (FadeAnimation.empty()) return Owner().SetActive(false);
        if (Animation) Play(FadeAnimation, false);
        if (ChestEffect) ChestEffect->Owner().SetActive(false);
    } else {
        // With three steps this plays step 2, including its effect and sound; with none it passes
        // -1, which PlayStepAnimation ignores.
        PlayStepAnimation(static_cast<int32_t>(Steps.size()) - 1);
    }
    // Shows the outcome at once, for a chest that was opened on an earlier visit.
    if (rewindToEnd && Animation) Animation->RewindToEndFrame();
}

void TreasureGameAnimation::SetupStartState() {
    if (Animation) {
        Animation->RewindToStartFrame();
        Animation->SetupPause(true);
    }
    if (ChestEffect) ChestEffect->Pause();
}

// ---- The game ----------------------------------------------------------------------------------------

void TreasureGameViewController::Describe(Engine::Fields<TreasureGameViewController>& f) {
    f.Base<BaseRoomItemImprovementEffect>();
    f.List("animations", &TreasureGameViewController::Animations).Required();
    f.List("targets", &TreasureGameViewController::Targets).Required();
}

bool TreasureGameViewController::IsHiddenImprovementOpened() {
    const auto improvements = ImprovementManager::Instance();
    // Without a manager the improvement counts as opened, so PlayEffect doesn't begin a game whose
    // start couldn't be recorded.
    return !improvements || improvements->IsImprovementOpened(FakeImprovName);
}
void TreasureGameViewController::OpenHiddenImprovement() {
    const auto improvements = ImprovementManager::Instance();
    if (improvements) improvements->SetupImprovement(FakeImprovName, "default_0", true);
}

void TreasureGameViewController::Init(RoomStarter& starter) {
    BaseRoomItemImprovementEffect::Init(starter);
    if (const Ref<RoomItemController> item = Owner().GetAbove<RoomItemController>())
        _improvement = item->Improvement;
    const Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    if (!tutorials) return;
    // The game hasn't begun: the scene waits on its first frame, and the reward will come through
    // OnTutorialComplete.
    if (!IsHiddenImprovementOpened()) {
        RewindToStart();
        EventManager::Subscribe<Tutorial_Complete>(this, &TreasureGameViewController::OnTutorialComplete);
        return;
    }
    _isLongDone = tutorials->IsShownTutorial(TutorialName, Restaurant);
    if (_isLongDone) return ShowComplete(true);
    // The tutorial was due on an earlier visit, but the player didn't complete it.
    const UnsaveGroup together;
    // This path hasn't subscribed to Tutorial_Complete, so it calls GrantReward itself. Once the
    // tutorial is marked as completed, the next Init ends at `_isLongDone` and doesn't grant the
    // reward again.
    tutorials->CompleteTutorial(TutorialName, Restaurant);
    ShowComplete(false);
    GrantReward();
}

void TreasureGameViewController::PlayEffect(bool force) {
    BaseRoomItemImprovementEffect::PlayEffect(force);
    const Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    if (!tutorials || tutorials->IsActiveTutorial() || IsHiddenImprovementOpened()) return StopEffect();
    // The effect stops at once, because the windows that follow an improvement wait for effects.
    _isForced = force;
    // Calls the base version, because this class's own StopEffect would also show the chest as
    // opened.
    BaseRoomItemImprovementEffect::StopEffect();
    EventManager::Subscribe<Window_Hide>(this, &TreasureGameViewController::OnWindowHide);
}

void TreasureGameViewController::OnWindowHide() {
    if (TutorialsManager::IsAnyActive()) return;  // waits for the next window to close
    // From here on, closing another window must not start the game again.
    EventManager::Unsubscribe<Window_Hide>(this, &TreasureGameViewController::OnWindowHide);
    // Opened before the tutorial is started, so that after a visit broken off in between, Init
    // still grants the reward.
    OpenHiddenImprovement();
    EventManager::Fire(Tutorial_TryStartTreasureGame{this, _isForced});
    // The event gives no answer, so an active tutorial is the sign that it has started. If there
    // is none, StopEffect moves the scene to its end state.
    if (TutorialsManager::IsAnyActive())
        EventManager::Fire(ScrollMoveToPointer{_improvement, _isForced});
    else
        StopEffect();
}

void TreasureGameViewController::SetupStepAnimation(int32_t stepIndex) {
    for (const Ref<TreasureGameAnimation>& animation : Animations)
        if (animation) animation->PlayStepAnimation(stepIndex);
}

void TreasureGameViewController::ShowComplete(bool rewindToEnd) {
    for (const Ref<TreasureGameAnimation>& animation : Animations)
        if (animation) animation->SetupCompleteState(rewindToEnd);
}
void TreasureGameViewController::StopEffect() {
    BaseRoomItemImprovementEffect::StopEffect();
    // For a chest opened long ago this jumps to the last frame; after a fresh game the closing
    // animation is played.
    ShowComplete(_isLongDone);
}
void TreasureGameViewController::RewindToStart() {
    for (const Ref<TreasureGameAnimation>& animation : Animations)
        if (animation) animation->SetupStartState();
}

// ---- The reward --------------------------------------------------------------------------------------

void TreasureGameViewController::OnTutorialComplete(const Tutorial_Complete& e) {
    if (e.TutorialName != TutorialName) return;
    // Unsubscribed before the reward, so that a repeated event can't grant it twice.
    EventManager::Unsubscribe<Tutorial_Complete>(this, &TreasureGameViewController::OnTutorialComplete);
    // Covers a tutorial that was completed without OnWindowHide having run.
    OpenHiddenImprovement();
    GrantReward();
    StopEffect();
}

void TreasureGameViewController::GrantReward() {
    GameState& state = GameState::Instance();
    const auto reward = state.Get<DefsController>().GetUniqueReward(RewardName);
    if (!reward) return ShowDialog();
    state.Get<RewardsController>().ReceiveRewards(reward->Rewards, "other");
    // The dialog is handed over as a callback, so that it can follow the reward window instead of
    // opening together with it.
    CommonWindowsHelper::TryShowCommonRewardWindow({this, &TreasureGameViewController::ShowDialog});
}

void TreasureGameViewController::ShowDialog() {
    if (const Ref<DialogManager> dialogs = DialogManager::Instance())
        dialogs->ShowDialog(Restaurant, DialogAfterTutorial);
}

}  // namespace Zadodir
