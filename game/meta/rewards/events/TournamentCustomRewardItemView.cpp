/*
 * Shows the latest change of the tournament score in one of two layouts, chosen by whether the
 * score before the change was below `MinScore`. Below it, a bar and an "earned/needed" text are
 * shown, with the reward if the minimum has now been reached; otherwise two counters run. On
 * collection, either the reward or a row of small icon copies flies to the tournament HUD. The
 * icon arrives through a callback, so the copies may not exist yet when the flight is built.
 */
#include "game/meta/rewards/events/TournamentCustomRewardItemView.h"

#include "engine/core/Text.h"
#include "engine/tween/Targets.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/events/tournaments/hud/TournamentUI.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/ui/hud/UiManager.h"
#include "game/ui/text/AnimatedCounter.h"
#include "game/ui/widgets/SliderWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;
using View = TournamentCustomRewardItemView;

void View::Describe(Fields<View>& f) {
    f.Base<EventProgressRewardView>();
    f.Value("Target", &View::TargetImage).Required();
    f.Value("IntroText", &View::IntroProgressText).Required();
    f.Value("Progress", &View::TournamentProgressRoot).Required();
    f.Value("Score", &View::ScoreCounter).Required();
    f.Value("Delta", &View::DeltaScoreCounter).Required();
    f.Value("DeltaRoot", &View::DeltaScoreRoot).Required();
    f.Value("RewardFlySettings", &View::RewardFlySettings);
    f.Value("Reward", &View::RewardView).Required();
    f.Value("icons", &View::FlyingScoreIconsAmount);
    f.Value("icons_interval", &View::FlyingIconsInterval);
}

static int32_t LastChange() {
    return GameState::Instance().Get<TournamentsController>().LastPlayerScoreChange;
}

bool View::IsEventActive() const {
    auto tournament = TournamentsManager::Instance();
    // A change of zero leaves nothing to animate, so the view is not used then.
    return tournament && tournament->CanEarnScores() && LastChange() != 0;
}

// ---- Content

void View::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    EventProgressRewardView::Init(rewardItem);
    auto tournament = TournamentsManager::Instance();
    if (!tournament) return;
    // Taken only at the first `Init`, before a flight has moved the reward; `FlyReward` returns it
    // to this place.
    if (!_rewardLocalPos) _rewardLocalPos = RewardView->LocalPosition();
    // The earlier score is worked out backwards. With a score of 12, a last change of 4 and a
    // minimum of 10, `before` is 8, so the intro layout is used and the reward is visible.
    const int32_t score = tournament->PlayerLocalScore(), before = score - LastChange();
    const int32_t needed = tournament->MinScore();
    // The icon may come after this view is gone, so the callback holds a reference and tests it
    // before use.
    tournament->GetTargetIcon().Then([self = Ref<View>(this)](const TournamentsManager::Icon& icon) {
        if (self) self->ShowIcon(icon);
    });
    const bool isNew = before < needed;
    IntroProgressText->Owner().SetActive(isNew);
    TournamentProgressRoot->SetActive(!isNew);
    ProgressBar->Owner().SetActive(isNew);
    RewardView->SetActive(isNew && score >= needed);
    isNew ? ShowIntro(before, score, needed) : ShowScore(before, score);
}

void View::ShowIcon(const std::shared_ptr<const Sprite>& icon) {
    TargetImage->SetSprite(icon);
    // The copies are made once and reused; a later `Init` only changes the sprite of the sample.
    if (!_spawnedScoreIcons.empty()) return;
    Ref<Object> sample = &TargetImage->Owner();
    std::vector<Ref<Object>> icons;
    // All copies are made before any of them is attached to the sample. Attaching each one
    // straight away would put it inside the next copy.
    for (int i = 0; i < FlyingScoreIconsAmount; ++i) icons.push_back(sample->Copy(sample->Parent()));
    for (const Ref<Object>& copy : icons) {
        copy->SetParent(sample);
        copy->SetLocalPosition({});
        copy->SetLocalScale({0, 0, 1});
        copy->SetActive(false);
    }
    _spawnedScoreIcons = std::move(icons);
}

void View::ShowIntro(int32_t before, int32_t score, int32_t needed) {
    IntroProgressText->SetupText(Format("{0}/{1}", score, needed));
    SetBar(Share(before, needed));
    // The text may read "12/10", but the bar stops at 1.
    const float share = std::clamp(Share(score, needed), 0.f, 1.f);
    WhenShown({this, [this, share] { FillBar(share, 1.2f); }});
}

// Two counters run together: from 8 to 12 the score counts up while the change counts down from 4
// to 0. Both wait for the show animation to finish.
void View::ShowScore(int32_t before, int32_t score) {
    SetBar(0);
    // A shrink left from an earlier use would otherwise go on working against the scale restored
    // on the next line.
    _hideDeltaCounterSeq.Kill();
    DeltaScoreRoot->SetLocalScale({1, 1, 1});
    DeltaScoreCounter->CountFormat = BaseCountView::PlusCountFormat;
    DeltaScoreCounter->SetupStartCount(score - before);
    DeltaScoreCounter->SetupEndCount(0);
    DeltaScoreCounter->SetupEndAnimationCallback({this, &View::HideDelta});
    ScoreCounter->SetupStartCount(before);
    ScoreCounter->SetupEndCount(score);
    WhenShown({this, [this] {
                   ScoreCounter->StartAnimation(1);
                   DeltaScoreCounter->StartAnimation(1);
               }});
}

void View::HideDelta() {
    _hideDeltaCounterSeq =
        TweenHelper::CreateSequence(this).Wait(0.5f).Append(ScaleTo(DeltaScoreRoot, 0, 0.5f));
}

// ---- Flying

Sequence View::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    Sequence flight = PrepareFlight(startDelay);
    if (!flight.IsAlive()) return flight;
    const Ref<TournamentUI> hud = UiManager::FindUi<TournamentUI>();
    // Without a visible reward the flight needs the icon copies, which are absent until `ShowIcon`
    // has run. With nothing to fly, the view just shrinks.
    const bool flies = RewardView->IsActiveSelf() || !_spawnedScoreIcons.empty();
    if (!hud || !FlySettings || !flies) {
        ShrinkAway(flight);
        return flight;
    }
    hud->TimerView->SetupRewardedView();
    hud->Show(false);
    RewardView->IsActiveSelf() ? FlyReward(flight, hud) : FlyScore(flight, hud);
    flight.Wait(0.6f);
    if (autoHideTarget) flight.Call({hud.Get(), [hud] { hud->Hide(false); }});
    return flight;
}

void View::FlyReward(const Sequence& flight, const Ref<TournamentUI>& hud) {
    Ref<Object> icon = &hud->TimerView->StateIcon->Owner();
    icon->SetActive(false);
    // The reward may have its own settings. The fallback to `FlySettings` relies on the caller
    // having checked that it isn't null.
    flight.Append(FlyTo(RewardView, *hud, *icon, RewardFlySettings ? *RewardFlySettings : *FlySettings))
        .Call({this, [this, icon] {
                   // Place, scale and visibility are put back before hiding, so that the view can
                   // be used for another reward.
                   RewardView->SetLocalPosition(*_rewardLocalPos);
                   RewardView->SetLocalScale({1, 1, 1});
                   RewardView->SetActive(false);
                   if (icon) icon->SetActive(true);
                   Hide();
               }});
}

void View::FlyScore(const Sequence& flight, const Ref<TournamentUI>& hud) {
    // Icons start from the current end of the flight, one interval apart, and may overlap in the
    // air. With the defaults, the three leave 0, 0.4 and 0.8 seconds after that point.
    float start = flight.Duration();
    for (const Ref<Object>& icon : _spawnedScoreIcons) {
        const auto land = [icon] {
            icon->SetLocalPosition({});
            icon->SetLocalScale({0, 0, 1});
            icon->SetActive(false);
        };
        flight.CallAt(start, {icon.Get(), [icon] { icon->SetActive(true); }})
            .Insert(start, FlyTo(icon, *hud, hud->Owner(), *FlySettings).Call({icon.Get(), land}));
        start += FlyingIconsInterval;
    }
    // `Hide` is added after the loop so that it follows the icons; the copies are children of the
    // target image and would vanish with the view.
    flight.Call({this, &View::Hide});
}

}  // namespace Zadodir
