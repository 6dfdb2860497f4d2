#include "game/room/tasks/TaskRewardWindow.h"

#include "engine/object/Object.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Canvas.h"
#include "game/core/basics/TweenHelper.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/tasks/ProgressUI.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowScale.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Vec3;

void TaskRewardWindow::Describe(Engine::Fields<TaskRewardWindow>& f) {
    f.Base<BoxRewardWindow>();
    f.Value("box_ease", &TaskRewardWindow::BoxMovementEase);
    f.Value("Bow1", &TaskRewardWindow::BezierControlPoint0).Required();
    f.Value("Bow2", &TaskRewardWindow::BezierControlPoint1).Required();
}

Ref<ProgressUI> TaskRewardWindow::Bar() {
    return UiManager::FindUi<ProgressUI>();
}

void TaskRewardWindow::Setup(const std::string& localeId, GiftBoxType boxType) {
    Engine::Object& box = *BoxAnimationRoot;
    if (!_default) _default = Place{box.LocalPosition(), box.LocalScale()};
    const Ref<ProgressUI> bar = Bar();
    const Ref<TaskManager> tasks = TaskManager::Instance();
    _comesFromBar = bar && tasks;
    if (!_comesFromBar) {
        if (!bar)
            Tarvik::Log::TraceError(GameLogTag::Window, "TaskRewardWindow.Setup(): progressUI is null!");
        return BoxRewardWindow::Setup(localeId, boxType);
    }
    bar->ShowFromRewardWindow();
    // The last claimed reward in the list is the one that was just granted.
    Ref<TaskRewardView> source;
    GiftBoxType type = GiftBoxType::Small;
    const std::vector<TaskRewardInfo> rewards = tasks->TaskRewards();
    for (const auto& [name, view] : bar->TaskRewardsView->RewardViews()) {
        if (!tasks->IsMilestoneRewarded(name)) break;
        source = view;
        const auto place = std::ranges::find(rewards, name, &TaskRewardInfo::RewardName);
        type = tasks->GetBoxTypeFromRewardIndex(static_cast<int32_t>(place - rewards.begin()));
    }
    BoxRewardWindow::Setup(localeId, type);
    if (source) {
        // The window has this scale once it is shown, and the box's start depends on it.
        const float scale = WindowScale(Owner());
        Owner().SetLocalScale({scale, scale, 1});
        const Ref<Engine::Object> start = source->AnimationStartPoint;
        box.SetPosition(Engine::Canvas::PlaceOver(start->Position(), *start, box));
        box.SetLocalScale(start->LocalScale());
    }
    Box()->SetupAnimation(CurrentSkin + "_jump", false);
    Box()->SetupTimeScale(0);
}

void TaskRewardWindow::OnShow() {
    if (!_comesFromBar) return BoxRewardWindow::OnShow();
    const Ref<Engine::Object> box = BoxAnimationRoot;
    const Vec3 end = box->Parent()->PointToWorld(_default->Position);
    TweenHelper::ReplaceSequence(this, _boxSequence);
    _boxSequence.Wait(0.2f)
        .Append(MoveAlong(box, {BezierControlPoint0->Position(), BezierControlPoint1->Position(), end}, 0.8f)
                    .Ease(BoxMovementEase))
        .Join(ScaleTo(box, _default->Scale.XY(), 0.8f).Ease(BoxMovementEase))
        .Call({this, [this] {
                   Box()->OnCompleteAnimation.Subscribe(this, &TaskRewardWindow::Land);
                   Box()->SetupTimeScale(1);
               }});
}

void TaskRewardWindow::Land() {
    Box()->OnCompleteAnimation.Unsubscribe(this, &TaskRewardWindow::Land);
    Box()->SetupAnimation(CurrentSkin + "_idle", true);
    if (const Ref<ProgressUI> bar = Bar(); bar && bar->IsShown()) bar->Hide(false);
    OfferOpening();
}

void TaskRewardWindow::OnHidden() {
    BoxRewardWindow::OnHidden();
    _boxSequence.Kill();
    BoxAnimationRoot->SetLocalPosition(_default->Position);
    BoxAnimationRoot->SetLocalScale(_default->Scale);
    if (const auto dialogs = DialogManager::Instance()) dialogs->TryShowNextDialog();
}

void TaskRewardWindow::UpdateUiState(bool isShown) {
    const Ref<UiManager> hud = UiManager::Instance();
    if (!isShown || !hud) return BoxRewardWindow::UpdateUiState(isShown);
    UiExtensions::Hide(hud->GetAllUi([](const BaseUI& ui) { return !dynamic_cast<const ProgressUI*>(&ui); }));
}

}  // namespace Zadodir
