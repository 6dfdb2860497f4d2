#include "game/kitchen/views/LimitHoleView.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/hud/LevelLimitView.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/tutorial/HoleScreenView.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Inactive;
using Engine::Ref;

void LimitHoleView::Describe(Engine::Fields<LimitHoleView>& f) {
    f.Value("show_when_violated", &LimitHoleView::ShowWhenLimitViolated);
    PARTS(f, CircleRoot);
}

void LimitHoleView::Init() {
    CommonUIElement::Init();
    _instance = this;
    Owner().SetActive(false);
    using Tarvik::EventManager;
    EventManager::Subscribe<LevelAttempt_LimitViolated>(this, &LimitHoleView::OnLimitViolated);
    EventManager::Subscribe<Window_TopWindowChanged>(this, &LimitHoleView::MakeWayForWindows);
    EventManager::Subscribe<Window_Hide>(this, &LimitHoleView::MakeWayForWindows);
    EventManager::Subscribe<LevelFinished>(this, &LimitHoleView::End);
    EventManager::Subscribe<StrikeLevelLost>(this, &LimitHoleView::End);
}

void LimitHoleView::OnLimitViolated(const LevelAttempt_LimitViolated& e) {
    if (!ShowWhenLimitViolated) return;
    GameState::Instance().Get<PauseController>().PauseBy(*this);
    Show(e.LimitType, e.Fixable, e.TargetTransform);
}

void LimitHoleView::Show(LevelLimitType type, Ref<ILoseByLimitFixable> fixable,
                         Ref<Engine::Object> targetTransform) {
    _limitType = type;
    _limitFixable = fixable;
    if (!_holeScreen) _holeScreen = Owner().GetBelow<HoleScreenView>(Inactive::Include);
    if (!_limitView) _limitView = Owner().GetBelow<LevelLimitView>(Inactive::Include);

    _holeScreen->ClearHoles();
    const HoleScreenState hole = _holeScreen->SetupHole(targetTransform, {1, 1}, {});
    CircleRoot->SetAnchoredPosition(hole.AnchoredPosition);
    CircleRoot->SetLocalScale({hole.Scale.X, hole.Scale.Y, 1});
    _limitView->SetupLimitSprite(type, true);
    _isShowing = true;
    Play();
}

void LimitHoleView::Play() {
    Owner().SetActive(true);
    PlayRing();
    PulseIcon();
}

// Hides while a window is open, such as the pause window, and starts again after it.
void LimitHoleView::MakeWayForWindows() {
    const bool isFree = !WindowManager::Current().CurrentWindow();
    if (!_isShowing || isFree == Owner().IsActiveSelf()) return;
    isFree ? Play() : Owner().SetActive(false);
}

void LimitHoleView::PlayRing() {
    Ref<UiSkeletonWrapper> ring = CircleRoot->GetBelow<UiSkeletonWrapper>(Inactive::Include);
    ring->SetupAnimation("circles_1", false);
    ring->RewindToStartFrame();
    ring->OnCompleteAnimation.Subscribe(this, &LimitHoleView::OnRingCompleted);
}

void LimitHoleView::PulseIcon() {
    Ref<Engine::Image> image = _limitView->Image();
    Ref<Engine::Object> icon = &_limitView->Owner();
    TweenHelper::ReplaceSequence(this, _seq);
    image->SetAlpha(0);
    icon->SetLocalScale({0.8f, 0.8f, 1});
    _seq.Append(Engine::FadeTo(image, 1, 0.6f))
        .Join(Engine::ScaleTo(icon, 1.2f, 0.6f))
        .Append(Engine::ScaleTo(icon, 1, 0.6f))
        .Append(Engine::FadeTo(image, 0, 0.6f));
}

void LimitHoleView::OnRingCompleted() {
    try {
        if (auto process = LevelProcessManager::Instance())
            process->ShowLastChanceWindowByLimit(_limitType, _limitFixable);
    } catch (const std::exception& failure) {  // the pause must end in any case
        Tarvik::Log::TraceException(failure, true);
    }
    End();
}

void LimitHoleView::End() {
    _isShowing = false;
    GameState::Instance().Get<PauseController>().UnpauseBy(*this);
    Owner().SetActive(false);
}

}  // namespace Zadodir
