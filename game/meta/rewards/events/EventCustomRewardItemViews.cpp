/*
 * Fills two event views with the latest progress and builds the animation that takes them away
 * when the rewards are collected. `IsEventActive` compares the event's manager with the controller
 * kept in `GameState`, `Init` hands the numbers to `ShowSteps` of the base class, and
 * `GetFlyingAnimation` ends by shrinking the whole view. The subscribers view can also send its
 * reward picture to the HUD, and it records the step in `GameState` so that the same reward
 * doesn't fly twice.
 */
#include "game/meta/rewards/events/EventCustomRewardItemViews.h"

#include "engine/ui/Image.h"
#include "game/core/state/GameState.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventAssetsHolder.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/subscribers/SubscribersEventUI.h"
#include "game/meta/rewards/views/FlyingRewardBehaviour.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

using namespace Engine;

// ---- StrikeEventCustomRewardItemView

bool StrikeEventCustomRewardItemView::IsEventActive() const {
    auto event = StrikeEventManager::Instance();
    if (!event || !event->IsEventActive() || event->RemainingTime().IsZero()) return false;
    const StrikeEventController& state = GameState::Instance().Get<StrikeEventController>();
    // The view needs progress above what was last recorded. With `LastProgress` 2 and a progress
    // of 3 it is active; after a lost streak or with no change it is not.
    return event->Progress() > state.LastProgress &&
           state.CurrentEventState() != StrikeEventStateEnum::EndNoReward;
}

void StrikeEventCustomRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    EventStepsRewardView::Init(rewardItem);
    auto event = StrikeEventManager::Instance();
    if (!event) return;
    RewardImage->Owner().SetActive(true);
    // The bar starts at the recorded progress and moves to the current one, so going from 2 to 3
    // fills it from 0.4 to 0.6.
    ShowSteps(GameState::Instance().Get<StrikeEventController>().LastProgress, event->Progress(), Steps);
}

Sequence StrikeEventCustomRewardItemView::GetFlyingAnimation(float startDelay, bool /*autoHideTarget*/) {
    Sequence flight = PrepareFlight(startDelay);
    ShrinkAway(flight);
    return flight;
}

// ---- SubscribersEventCustomRewardItemView

void SubscribersEventCustomRewardItemView::Describe(Fields<SubscribersEventCustomRewardItemView>& f) {
    f.Base<EventStepsRewardView>();
    f.Value("Subscriber", &SubscribersEventCustomRewardItemView::SubscriberImage).Required();
    f.Value("assets_holder", &SubscribersEventCustomRewardItemView::AssetsHolder);
}

bool SubscribersEventCustomRewardItemView::IsEventActive() const {
    auto event = SubscribersEventManager::Instance();
    if (!event || !event->IsEventActive() || event->RemainingTime().IsZero()) return false;
    const SubscribersEventController& state = GameState::Instance().Get<SubscribersEventController>();
    // False only when the last step has been shown and the progress is full. With 4 steps that
    // means `LastShownWinWindowStep` is 3 and `EventProgress` has reached `MaxProgress`.
    return event->StepsAmount() != state.LastShownWinWindowStep + 1 ||
           event->EventProgress() < event->MaxProgress();
}

void SubscribersEventCustomRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    EventStepsRewardView::Init(rewardItem);
    auto event = SubscribersEventManager::Instance();
    if (!event) return;
    // Stored once, at the first `Init`, because a flight moves the picture. `FlyReward` needs this
    // value to put the picture back for the next use.
    if (!_rewardLocalPos) _rewardLocalPos = RewardImage->Owner().LocalPosition();
    const int32_t step = event->RewardToShowIndex();
    const int32_t progress = event->GetProgressAtStep(step - 1);
    if (AssetsHolder) {
        RewardImage->SetSprite(AssetsHolder->GetRewardSprite(step));
        SubscriberImage->SetSprite(AssetsHolder->GetSubscriberSprite(step));
    }
    RewardImage->Owner().SetActive(true);
    // The bar moves by one win. With a progress of 2 out of 5 it goes from 0.2 to 0.4 under the
    // text "2/5"; with 5 out of 5 it goes from 0.8 to 1 and the checkmark is used.
    ShowSteps(progress - 1, progress, event->GetWinsBetweenSteps(step - 1, step));
}

// Answers true once for each newly reached step, and changes the state as it does so. With
// `CurrentStep` and `RewardToShowIndex` both 2 and a last shown step of 1, it stores 2 and returns
// true; the next call returns false.
bool SubscribersEventCustomRewardItemView::TakeNewReward() {
    auto event = SubscribersEventManager::Instance();
    SubscribersEventController& state = GameState::Instance().Get<SubscribersEventController>();
    if (!event || event->CurrentStep() != event->RewardToShowIndex() ||
        state.LastShownWinWindowStep >= event->CurrentStep())
        return false;
    state.LastShownWinWindowStep = event->CurrentStep();
    return true;
}

Sequence SubscribersEventCustomRewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    Sequence flight = PrepareFlight(startDelay);
    // Stop before `TakeNewReward`, so that a step isn't marked as shown when there is no animation
    // to show it.
    if (!flight.IsAlive()) return flight;
    if (TakeNewReward()) {
        const Ref<SubscribersEventUI> hud = UiManager::FindUi<SubscribersEventUI>();
        if (hud && FlySettings) FlyReward(flight, hud, autoHideTarget);
    }
    ShrinkAway(flight);
    return flight;
}

void SubscribersEventCustomRewardItemView::FlyReward(const Sequence& flight,
                                                     const Ref<SubscribersEventUI>& hud,
                                                     bool autoHideTarget) {
    // The HUD is shown and its icon set up before the path is built, since `FlyTo` aims at that
    // icon.
    hud->Show(false);
    hud->InitIcon();
    Ref<Object> icon = &hud->RewardIcon->Owner(), picture = &RewardImage->Owner();
    // The HUD's own icon stays hidden until the picture lands on it, or the reward would be seen
    // in two places.
    icon->SetActive(false);
    const auto land = [this, picture, icon] {
        picture->SetLocalPosition(*_rewardLocalPos);
        picture->SetLocalScale({1, 1, 1});
        picture->SetActive(false);
        // This runs when the flight lands, well after the lambda was made, so the reference to the
        // icon is tested again.
        if (icon) icon->SetActive(true);
    };
    // The pause leaves the landed reward in view before the HUD hides and the rest of the view
    // shrinks.
    flight.Append(FlyTo(picture, *hud, *icon, *FlySettings)).Call({this, land}).Wait(0.6f);
    if (autoHideTarget) flight.Call({hud.Get(), [hud] { hud->Hide(false); }});
}

}  // namespace Zadodir
