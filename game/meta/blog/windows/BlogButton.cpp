#include "game/meta/blog/windows/BlogButton.h"

#include "engine/object/Object.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/windows/BlogWindow.h"
#include "game/publisher/PublisherStatistics.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// ---- BlogButton --------------------------------------------------------------------------------------

void BlogButton::Describe(Engine::Fields<BlogButton>& f) {
    f.Base<BaseLayoutElementUI>();
    PARTS(f, Button);
    f.Value("Attention", &BlogButton::AttentionIcon).Required();
}

Ref<BlogManager> BlogButton::GetBlogManager(bool traceWarningIfNotFound) {
    return GameState::TryGetManager<BlogManager>(traceWarningIfNotFound);
}

void BlogButton::Init() {
    BaseLayoutElementUI::Init();
    Button->RemoveAllAndAddListener({this, &BlogButton::OnButtonClick});
    GameState::Instance().Get<BlogController>().OnAvailabilityChanged.Subscribe(
        this, &BlogButton::UpdateButtonVisibility);
    const Ref<BlogManager> blog = GetBlogManager(true);
    if (blog) {
        blog->ProgressManager()->OnBlogProgressChanged.Subscribe(this, &BlogButton::UpdateAttention);
        blog->ProgressManager()->OnBlogProgressShow.Subscribe(this, &BlogButton::UpdateAttention);
        blog->TasksManager()->OnAddTaskProgress.Subscribe(this, &BlogButton::UpdateAttention);
    }
    EventManager::Subscribe<Window_Hide>(this, &BlogButton::OnWindowHide);
    UpdateButtonVisibility(blog && blog->IsAvailable());
    UpdateAttention();
}

void BlogButton::UpdateButtonVisibility(bool visible) {
    if (Owner().IsActiveSelf() != visible) Owner().SetActive(visible);
}

void BlogButton::SetInteractable(bool enable) {
    if (Button->Button()) Button->Button()->SetInteractable(enable);
}

void BlogButton::UpdateAttention() {
    if (const Ref<BlogManager> blog = GetBlogManager(false))
        AttentionIcon->SetActive(blog->ProgressManager()->IsAttention() ||
                                 blog->TasksManager()->IsAttention());
}

void BlogButton::OnWindowHide(const Window_Hide& e) {
    if (e.WindowController && e.WindowController->Get<BlogWindow>()) UpdateAttention();
}

void BlogButton::OnButtonClick() {
    TellPublisher("self_button_click", {{"blog_click", ""}});
    if (const Ref<BlogManager> blog = GetBlogManager(true)) blog->ShowBlogWindow();
}

// ---- BlogXpRewardTarget ------------------------------------------------------------------------------

void BlogXpRewardTarget::Describe(Engine::Fields<BlogXpRewardTarget>& f) {
    f.Base<FlyingRewardTarget>();
    PARTS(f, BlogButton);
    f.Value("target_scale_ease", &BlogXpRewardTarget::TargetScaleEase);
    f.Value("target_anim_duration", &BlogXpRewardTarget::TargetAnimDuration);
}

Engine::Vec3 BlogXpRewardTarget::RewardTargetPosition() const {
    return RewardTarget->Position() - BlogButton->CurrentHideOffset();
}

void BlogXpRewardTarget::OnFlyingItemAcquired() {
    RewardTarget->SetLocalScale({});
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(ScaleTo(RewardTarget, 1, TargetAnimDuration).Ease(TargetScaleEase));
}

}  // namespace Zadodir
