/*
 * Wraps an ordinary reward view in a custom one and passes calls such as the glow and the flying
 * animation on to it. `SetupPrefab` must run before `Init`, because it creates the inner
 * `BaseRewardView` that `Init` fills and resets. The container at the end hands out these views
 * and reuses them, which is why `Init` restores position, scale and sorting each time.
 */
#include "game/meta/rewards/views/CustomRewardItemView.h"

#include "engine/ui/Canvas.h"
#include "framework/logger/Log.h"
#include "game/core/basics/ObjectTools.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"

namespace Zadodir {

using Engine::Ref;

void CustomRewardItemInfo::Describe(Engine::Fields<CustomRewardItemInfo>& f) {
    f.Value("type", &CustomRewardItemInfo::Type);
    f.Value("name", &CustomRewardItemInfo::Name);
}

void CustomRewardItemView::Describe(Engine::Fields<CustomRewardItemView>& f) {
    f.Value("stands_for", &CustomRewardItemView::CustomViewInfo);
    f.Value("FlySettings", &CustomRewardItemView::FlySettings);
    f.Value("override_settings", &CustomRewardItemView::OverrideSettings);
    f.Value("BaseRewardView", &CustomRewardItemView::BaseRewardView);
}

bool CustomRewardItemView::Fits(RewardItemType type, const std::string& name) const {
    // An empty `Name` makes the view fit every reward of its type; otherwise the name must match
    // as well.
    return CustomViewInfo.Type == type && (CustomViewInfo.Name.empty() || CustomViewInfo.Name == name);
}

void CustomRewardItemView::SetupPrefab(Ref<RewardItemView> rewardPrefab) {
    if (!Canvas) Canvas = Get<Engine::Canvas>();
    // A view that is already set, from the data or by an earlier call, is kept, so repeated calls
    // don't create a second one.
    if (BaseRewardView) return;
    // Without a prefab the error is logged and `BaseRewardView` stays null, a case that `Init` and
    // the forwarding methods below check for.
    if (rewardPrefab)
        BaseRewardView = &CreateInstance(*rewardPrefab, &Owner());
    else
        Tarvik::Log::TraceException(
            Engine::AbsentReference("CustomRewardItemView.Init: rewardPrefab is null"), true);
}

void CustomRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    if (BaseRewardView) {
        if (!BaseRewardView->RewardBehaviour)
            BaseRewardView->RewardBehaviour = BaseRewardView->Get<FlyingRewardBehaviour>();
        // With `OverrideSettings`, this view's settings are imported into the inner behaviour.
        // Otherwise `FlySettings` is pointed at the inner behaviour, so derived views use the same
        // settings for their own flights; it is null if there is none.
        if (OverrideSettings && FlySettings && BaseRewardView->RewardBehaviour)
            BaseRewardView->RewardBehaviour->ImportSettings(*FlySettings);
        else
            FlySettings = BaseRewardView->RewardBehaviour;
        BaseRewardView->Init(rewardItem);
        // Copied after the inner `Init`, so that it is the info of the new reward.
        RewardItemInfo = BaseRewardView->RewardItemInfo;
        // `LetFly` gives the canvas its own sorting order; at rest the view must be drawn in its
        // normal place again.
        if (BaseRewardView->Canvas) BaseRewardView->Canvas->SetOverridesSorting(false);
        BaseRewardView->Owner().SetLocalPosition({});
        BaseRewardView->Owner().SetLocalScale({1, 1, 1});  // an earlier flight may have scaled it down
    }
    Show();
}

// Chooses which object the show animation works on. Derived views call it after the base `Init`,
// and it does nothing when there is no animation.
void CustomRewardItemView::ShowBy(Ref<Engine::Object> part) {
    if (Ref<Zadodir::ShowRewardAnimation> animation = GetShowRewardAnimation())
        animation->RewardImageTransform = part;
}

// Runs at the start of a flight and needs `BaseRewardView`, which callers check beforehand. It
// raises the order to 99, so that the reward is drawn over canvases of a lower order in its
// sorting layer.
void CustomRewardItemView::LetFly() {
    BaseRewardView->Owner().SetLocalScale({1, 1, 1});
    if (!BaseRewardView->Canvas) return;
    Engine::Sorting front = BaseRewardView->Canvas->GetSorting();
    front.Order = 99;
    BaseRewardView->Canvas->SetSorting(front);
}

Ref<RewardCountView> CustomRewardItemView::ActiveCountView() const {
    return BaseRewardView ? BaseRewardView->ActiveCountView() : nullptr;
}
void CustomRewardItemView::ShowGlow() {
    if (BaseRewardView) BaseRewardView->ShowGlow();
}
void CustomRewardItemView::HideGlow() {
    if (BaseRewardView) BaseRewardView->HideGlow();
}
Engine::Sequence CustomRewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    // Without an inner view the result is an empty sequence, so callers test `IsAlive` before
    // adding to it.
    return BaseRewardView ? BaseRewardView->GetFlyingAnimation(startDelay, autoHideTarget)
                          : Engine::Sequence();
}
Ref<ShowRewardAnimation> CustomRewardItemView::GetShowRewardAnimation() const {
    return BaseRewardView ? BaseRewardView->GetShowRewardAnimation() : nullptr;
}
Ref<RewardEffect> CustomRewardItemView::GetRewardEffect() const {
    return BaseRewardView ? BaseRewardView->GetRewardEffect() : nullptr;
}

// ---- CustomRewardViewsContainer

Ref<CustomRewardItemView> CustomRewardViewsContainer::GetAvailableItem() {
    // Free views are handed out in the order they were created, and new ones are made only when
    // none is left. After three views and a reset, three calls reuse them and the fourth creates
    // another.
    if (!_availableItems.empty()) {
        Ref<CustomRewardItemView> item = _availableItems.front();
        _availableItems.pop_front();
        return item;
    }
    Ref<CustomRewardItemView> item = &CreateInstance(*_customViewPrefab, _owner);
    item->SetupPrefab(_viewPrefab);
    item->Hide();
    // The new view is recorded but not put among the free ones, since it goes straight to the
    // caller.
    _items.push_back(item);
    return item;
}

// Makes every created view free again without hiding or clearing it. References handed out earlier
// still point to the same views, so they shouldn't be used as separate items after this.
void CustomRewardViewsContainer::ResetActiveItems() {
    _availableItems.assign(_items.begin(), _items.end());
}

}  // namespace Zadodir
