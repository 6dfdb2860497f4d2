/*
 * Fills a view with one reward and builds the sequence that flies it to its target. `Init` can be
 * called again on the same view: it clears the old picture, requests the new one and shows the
 * view. `GetFlyingAnimation` first lets the surrounding parts fade, then appends the flight, and
 * on landing hides the view and starts the target's reaction. `_shown` ties the two asynchronous
 * sides together, since a late picture is accepted only for the reward it names.
 */
#include "game/meta/rewards/views/RewardItemView.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/meta/rewards/views/FlyingRewardsHelper.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardEffects.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Sequence;

void RewardItemView::Describe(Engine::Fields<RewardItemView>& f) {
    f.Value("RewardBehaviour", &RewardItemView::RewardBehaviour);
    f.Value("Picture", &RewardItemView::RewardImage).Required();
    f.Value("Glow", &RewardItemView::GlowView);
    f.Value("show_glow_for_all_types", &RewardItemView::ShowGlowForAllTypes);
    f.List("counts", &RewardItemView::CountViews);
    f.Value("grades", &RewardItemView::DifficultyGradeViewsGroup);
    f.Value("ShowRewardAnimation", &RewardItemView::ShowRewardAnimation);
    f.Value("RewardEffect", &RewardItemView::RewardEffect);
}

// Returns the first shown view in list order, or an empty reference if none is shown.
Ref<RewardCountView> RewardItemView::ActiveCountView() const {
    for (const Ref<RewardCountView>& view : CountViews)
        if (view && view->IsShown()) return view;
    return {};
}
Ref<ShowRewardAnimation> RewardItemView::GetShowRewardAnimation() const {
    return ShowRewardAnimation;
}
Ref<RewardEffect> RewardItemView::GetRewardEffect() const {
    return RewardEffect;
}

void RewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    // These references are looked up only while empty, so values set from outside are kept and a
    // repeated `Init` doesn't search for what it has found.
    if (!Canvas) Canvas = Get<Engine::Canvas>();
    if (!RewardBehaviour) RewardBehaviour = Get<FlyingRewardBehaviour>();
    if (!ShowRewardAnimation) ShowRewardAnimation = Get<Zadodir::ShowRewardAnimation>();
    if (!RewardEffect) RewardEffect = Get<Zadodir::RewardEffect>();
    RewardItemInfo = rewardItem->ItemInfo();
    _shown = rewardItem;
    // Clears the picture before requesting the new one; in the other order, a picture that is
    // delivered at once would be wiped.
    SetupSprite(nullptr);
    Ref<RewardItemView> self = this;
    // If the view goes from reward A to B while A's picture loads, A's callback finds B in
    // `_shown` and does nothing. After `DeInit` it finds null, with the same result.
    const auto show = [self, rewardItem](const RewardItem::Icon& sprite) {
        if (self && self->_shown == rewardItem) self->SetupSprite(sprite);
    };
    rewardItem->Sprite().Then(show);
    for (const Ref<RewardCountView>& view : CountViews) view->Setup(RewardItemInfo);
    // Only stores the choice; the glow itself changes in `ShowGlow` and `HideGlow`.
    _isShowGlow = RewardItemInfo.Type == RewardItemType::UpgradePoint || ShowGlowForAllTypes;
    if (DifficultyGradeViewsGroup) DifficultyGradeViewsGroup->Setup(RewardItemInfo.DifficultyGrade);
    // An earlier flight may have faded out the parts around the picture.
    if (ShowRewardAnimation) ShowRewardAnimation->ShowAtOnce();
    // A view that is used again may have been hidden by its holder or at the end of a flight.
    Show();
}

void RewardItemView::SetupSprite(std::shared_ptr<const Engine::Sprite> sprite) {
    if (!RewardImage) return;
    // Without a sprite the image is switched off. This check must stay before the move, which
    // empties `sprite`.
    RewardImage->SetEnabled(sprite != nullptr);
    RewardImage->SetSprite(std::move(sprite));
}

void RewardItemView::DeInit() {
    if (DifficultyGradeViewsGroup) DifficultyGradeViewsGroup->DeInit();
    _flyingSeq.Kill();
    _shown = nullptr;
    SetupSprite(nullptr);
}

// May also switch the glow off, if the current reward has none.
void RewardItemView::ShowGlow() {
    if (GlowView) GlowView->SetActive(_isShowGlow);
}
void RewardItemView::HideGlow() {
    if (GlowView) GlowView->SetActive(false);
}

// ---- Flying ------------------------------------------------------------------------------------------

Sequence RewardItemView::PrepareFlyingAnimation(float startDelay) {
    // Replaces the view's earlier flight, so that two sequences don't drive the same parts.
    TweenHelper::ReplaceSequence(this, _flyingSeq);
    if (startDelay > 0) _flyingSeq.Wait(startDelay);
    if (RewardEffect) _flyingSeq.Call({RewardEffect.Get(), &Zadodir::RewardEffect::Play});
    // Without anything to fade, the sequence waits just as long, so views of both kinds start to
    // fly together. With a delay of 1, the parts are left at 1 + 0.5 = 1.5 seconds.
    if (ShowRewardAnimation && ShowRewardAnimation->AlphaItem)
        _flyingSeq.Append(Engine::FadeTo(ShowRewardAnimation->AlphaItem, 0, FadeTime));
    else
        _flyingSeq.Wait(FadeTime);
    return _flyingSeq.Call({this, &RewardItemView::LeaveParts});
}

void RewardItemView::LeaveParts() {
    // The order is raised only on a canvas that sorts by itself; others keep the order of their
    // parent.
    if (Canvas && Canvas->OverridesSorting()) {
        Engine::Sorting front = Canvas->GetSorting();
        front.Order = 101;
        Canvas->SetSorting(front);
    }
    HideGlow();
    for (const Ref<RewardCountView>& view : CountViews) view->Hide();
}

Sequence RewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    Ref<FlyingRewardTarget> target = FlyingRewardsHelper::GetRewardTarget(RewardItemInfo);
    // Returns before the preparation, so that without a target the parts stay visible and an
    // earlier flight isn't replaced.
    if (!target) return {};
    Sequence flight = PrepareFlyingAnimation(startDelay);
    // Without a behaviour the reward doesn't move, but the landing steps below still run.
    if (RewardBehaviour) flight.Append(RewardBehaviour->GetFlyingAnimation(target));
    Ref<RewardItemView> self = this;
    // The target is checked again, because it may have gone during the delay and the flight.
    const auto land = [self, target] {
        self->Hide();
        if (target) DoRewardCounterAction(*target);
    };
    const auto hideTarget = [target] { target->Hide(false); };
    // The pause leaves time to see the target react before it hides. It is added even without
    // `autoHideTarget`, so the length of the sequence doesn't depend on that flag.
    flight.Call({this, land}).Wait(0.5f);
    if (autoHideTarget) flight.Call({target.Get(), hideTarget});
    return flight;
}

void RewardItemView::DoRewardCounterAction(FlyingRewardTarget& target) {
    // Only some targets are counters; the collect effect is requested for the others too.
    if (auto* counter = dynamic_cast<IRewardCounterUi*>(&target)) counter->StartAnimation();
    target.PlayRewardCollectEffect();
}

}  // namespace Zadodir
