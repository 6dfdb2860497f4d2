/*
 * Shows a booster reward either as a whole booster with a "+N" text, or as parts that fill a bar.
 * For parts, `ShowParts` prepares the bar and `PlayProgress` runs when the show animation
 * completes; if the parts finish a booster, the bar flips to a checkmark and the part picture
 * flips to the whole one. `_showSeq` owns that animation, and `GetFlyingAnimation` cuts it short
 * if the player collects early. Views are reused, so `Init` first undoes what earlier animations
 * left behind.
 */
#include "game/meta/rewards/views/BoosterRewardItemView.h"

#include "engine/core/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/meta/rewards/RewardAssetsHolder.h"
#include "game/meta/rewards/RewardItems.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/ShowRewardAnimation.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;

void BoosterRewardItemView::Describe(Fields<BoosterRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("PartImage", &BoosterRewardItemView::BoosterPartImage).Required();
    f.Value("Views", &BoosterRewardItemView::ViewsRoot).Required();
    PARTS(f, ProgressBar, PlusOneText);
    f.Value("Checkmark", &BoosterRewardItemView::CheckmarkView).Required();
    f.Value("PlusOne", &BoosterRewardItemView::PlusOneView).Required();
}

void BoosterRewardItemView::SetupPrefab(Ref<RewardItemView> rewardPrefab) {
    // Read before the base call, which creates `BaseRewardView`. The rearranging below must happen
    // only once, for a newly created view.
    const bool isNew = !BaseRewardView;
    CustomRewardItemView::SetupPrefab(rewardPrefab);
    if (!isNew || !BaseRewardView) return;
    // `BoosterPartImage` becomes a child of `BaseRewardView`, so that both fly together.
    Object& part = BoosterPartImage->Owner();
    part.SetParent(&BaseRewardView->Owner(), Keep::Local);
    // Placing the part picture right after the reward picture draws it just above that one, and
    // below the siblings that follow.
    part.SetSiblingIndex(BaseRewardView->RewardImage->Owner().SiblingIndex() + 1);
    Ref<Zadodir::ShowRewardAnimation> animation = BaseRewardView->Get<Zadodir::ShowRewardAnimation>();
    // Moved under the item that the show animation fades, so the bar, checkmark and text fade in
    // together with the reward.
    if (animation && animation->AlphaItem) ViewsRoot->SetParent(&animation->AlphaItem->Owner(), Keep::Local);
}

void BoosterRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    if (!BaseRewardView) return Show();
    // Comes after the null check because it uses `BaseRewardView`, and before the base `Init` so
    // that an old animation can't touch the new content.
    ResetViews();
    CustomRewardItemView::Init(rewardItem);
    ShowBy(&BaseRewardView->Owner());
    for (const Ref<RewardCountView>& count : BaseRewardView->CountViews) count->Hide();
    auto booster = std::dynamic_pointer_cast<BoosterRewardItem>(rewardItem);
    if (!booster) return;

    _boosterType = booster->BoosterType;
    _isFullBooster = booster->IsFullBooster;
    // Turned off until the new sprite is ready, so that the picture of an earlier booster isn't
    // seen.
    BoosterPartImage->SetEnabled(false);
    BoosterPartImage->ShowWhenLoaded(booster->Sprite());
    if (!_isFullBooster) return ShowParts(booster->Value());
    // The lower limit of 1 keeps the division below from dividing by zero. A value of 20 with 10
    // parts per booster gives "+2".
    const int32_t parts =
        std::max(GameState::Instance().Get<BoostersController>().BoosterPartsRequired(_boosterType), 1);
    PlusOneText->SetupText(Format("+{0}", booster->Value() / parts));
    PlusOneView->SetActive(true);
}

void BoosterRewardItemView::ResetViews() {
    _showSeq.Kill();
    _gotNewBooster = false;
    // An animation stopped halfway can leave the card turned or the pictures faded, so rotation
    // and alpha are restored here.
    BaseRewardView->Owner().SetLocalRotation({});
    for (const Ref<Image>& picture : {BaseRewardView->RewardImage, BoosterPartImage}) picture->SetAlpha(1);
    BaseRewardView->RewardImage->Owner().SetActive(false);
    BoosterPartImage->Owner().SetActive(true);
    ProgressBar->Owner().SetLocalRotation({});
    for (const Ref<Object>& view : {Ref<Object>(&ProgressBar->Owner()), CheckmarkView, PlusOneView})
        view->SetActive(false);
    // An earlier reward may have left `PlayProgress` as the action; a whole booster must not run
    // it.
    if (Ref<Zadodir::ShowRewardAnimation> animation = GetShowRewardAnimation())
        animation->SetOnCompleteAction({});
}

// ---- Parts becoming a booster

void BoosterRewardItemView::ShowParts(int32_t value) {
    ProgressBar->Init(_boosterType);
    Ref<Zadodir::ShowRewardAnimation> animation = GetShowRewardAnimation();
    if (!animation) return;
    ProgressBar->SetupPreviousProgress(value);
    const BoostersController& boosters = GameState::Instance().Get<BoostersController>();
    const int32_t parts = boosters.BoosterPartsRequired(_boosterType);
    // The amount is taken to include the new parts already. With 10 parts per booster and a gain
    // of 5, an amount of 12 gives 2 - 5, below zero, so a booster was completed; an amount of 8
    // gives 8 - 5, so it wasn't.
    _gotNewBooster = parts > 0 && boosters.GetBoosterPartsAmount(_boosterType) % parts - value < 0;
    animation->SetOnCompleteAction({this, &BoosterRewardItemView::PlayProgress});
}

// Turns an object about one axis, given as a pointer to a member of `Vec3`. The setter reads the
// rotation first, so the other two axes keep their values.
static Tween Flip(const Ref<Object>& object, float Vec3::*axis, float degrees, float seconds) {
    const auto get = [axis](Object& card) { return card.LocalRotation().*axis; };
    const auto set = [axis](Object& card, float angle) {
        Vec3 rotation = card.LocalRotation();
        rotation.*axis = angle;
        card.SetLocalRotation(rotation);
    };
    return TweenTo(object, get, set, degrees, seconds);
}

void BoosterRewardItemView::PlayProgress() {
    const auto& assets = GameState::Instance().Get<RewardsController>().RewardAssetsHolder();
    const BoosterAsset* asset = assets ? assets->BoosterAssetsHolder->BoosterAsset(_boosterType) : nullptr;
    // The whole booster's sprite is set while its image is still hidden, because `ShowWhole` only
    // makes that image active.
    BaseRewardView->SetupSprite(asset ? asset->Sprite : nullptr);

    TweenHelper::ReplaceSequence(this, _showSeq)
        .Wait(0.06f)
        .Append(ProgressBar->GetProgressAnimation(0.9f))
        .Wait(0.2f);
    // Without a new booster the sequence ends with the filled bar, and the part picture stays.
    if (!_gotNewBooster) return;
    PlusOneText->SetupText("+1");
    Ref<Object> view = &BaseRewardView->Owner();
    // Each flip has two halves. The old side turns to 90 degrees, where it is edge-on and can't be
    // seen, the content is swapped there, and the new side turns from -90 to 0.
    _showSeq.Append(Flip(&ProgressBar->Owner(), &Vec3::X, 90, 0.45f).Ease(Ease::InQuad))
        .Call({this, &BoosterRewardItemView::ShowCheckmark})
        .Append(Flip(CheckmarkView, &Vec3::X, 0, 0.35f).Ease(Ease::OutSine))
        .Wait(0.2f)
        .Append(Flip(view, &Vec3::Y, 90, 0.45f).Ease(Ease::InQuad))
        .Call({this, &BoosterRewardItemView::ShowWhole})
        .Append(Flip(view, &Vec3::Y, 0, 0.35f).Ease(Ease::OutSine));
}

void BoosterRewardItemView::ShowCheckmark() {
    ProgressBar->Owner().SetLocalRotation({});
    ProgressBar->Owner().SetActive(false);
    // Starting at -90 makes the checkmark edge-on too, so the swap isn't noticed and the turn goes
    // on in the same direction.
    CheckmarkView->SetLocalRotation({-90, 0, 0});
    CheckmarkView->SetActive(true);
}

void BoosterRewardItemView::ShowWhole() {
    // The jump from 90 to -90 happens while the card is edge-on, and keeps the new picture from
    // appearing mirrored.
    BaseRewardView->Owner().SetLocalRotation({0, -90, 0});
    BoosterPartImage->Owner().SetActive(false);
    BaseRewardView->RewardImage->Owner().SetActive(true);
    CheckmarkView->SetActive(false);
    PlusOneView->SetActive(true);
}

// ---- Flying

// If the player collects the rewards while parts are turning into a booster, the whole booster flies.
Sequence BoosterRewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    constexpr float Hurry = 0.5f;
    Sequence flight = CustomRewardItemView::GetFlyingAnimation(startDelay, autoHideTarget);
    // Only a progress animation that is still running needs the hurried ending; otherwise the
    // ordinary flight is enough.
    if (!flight.IsAlive() || !_showSeq.IsPlaying()) return flight;
    _showSeq.Kill();
    // Stopping the sequence may leave the card partly turned, so it is straightened during the
    // first half second of the flight.
    flight.Insert(0, Flip(&BaseRewardView->Owner(), &Vec3::Y, 0, Hurry));
    Ref<Image> whole = BaseRewardView->RewardImage, part = BoosterPartImage;
    // If the whole picture is already active, `ShowWhole` has run and there is nothing left to
    // fade.
    if (!_gotNewBooster || whole->Owner().IsActiveSelf()) return flight;
    whole->SetAlpha(0);
    whole->Owner().SetActive(true);
    const auto leavePart = [part] {
        // The alpha is restored as the part picture is hidden, so it doesn't stay transparent for
        // its next use.
        part->SetAlpha(1);
        part->Owner().SetActive(false);
    };
    // Both fades start at time 0, so the part picture turns into the whole booster while the view
    // is already flying.
    return flight.Insert(0, FadeTo(Ref<Graphic>(part), 0, Hurry))
        .Insert(0, FadeTo(Ref<Graphic>(whole), 1, Hurry))
        .CallAt(Hurry, {part.Get(), leavePart});
}

}  // namespace Zadodir
