/*
 * Teaches boosters in three places. In the start window a handler points at the booster's button,
 * gives the player some of that booster, and leads on to the play button, whose click completes
 * the tutorial. In a level that runs with the booster, a single step is shown over the paused
 * kitchen. In the reward window, a step explains booster parts while their progress animation is
 * held. Each handler waits until its target is really there, and changes the game only after
 * TryStartStep has accepted the first step.
 */
#include "game/tutorial/handlers/BoosterTutorials.h"

#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/mechanics/DefaultFryingMechanic.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/rewards/views/BoosterRewardItemView.h"
#include "game/meta/rewards/views/RewardItemViewsHolder.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

using Engine::Ref;

// ---- In the start window -----------------------------------------------------------------------------

void BaseBoosterTutorialHandler::Init() {
    When<Window_Show>([this] { LookAtWindow(); });
    // The window may already be open when the handler is prepared, and then no Window_Show would
    // come. This looks once without waiting for the event.
    After(0, {this, &BaseBoosterTutorialHandler::LookAtWindow});
}

void BaseBoosterTutorialHandler::LookAtWindow() {
    const Ref<EnergyManager> energy = EnergyManager::Instance();
    const Ref<StartLevelWindow> window = GetCurrentWindow<StartLevelWindow>();
    if (!energy || !energy->CanStartLevel() || !window || !window->Controller()->IsVisible()) return;
    WhenDone(window->AnimationDone, [this, window] {
        // Checked again because the window may have closed, or a tutorial may have begun, while
        // the animation ran.
        if (window && !IsTutorialActive()) TryStartFirstStep(window);
    });
}

void BaseBoosterTutorialHandler::TryStartFirstStep(const Ref<StartLevelWindow>& window) {
    if (!BoosterManager::Instance() || !BoosterManager::Instance()->IsBoosterUnlocked(BoosterType)) return;
    const auto& buttons = window->BoosterLayout->BoosterButtons();
    const auto found =
        std::ranges::find_if(buttons, [&](auto& each) { return each->BoosterType == BoosterType; });
    const bool isOffered = found != buttons.end() && (*found)->Owner().IsActive();
    // TryStartStep comes last in the condition, so nothing is shown for a button that is missing
    // or inactive. What follows, the gift included, happens only once the step is on screen.
    if (!isOffered || !TryStartStep(0, At(*found))) return;
    const Ref<SelectableBoosterButton> booster = *found;
    const Ref<TutorialsManager> tutorials = GetTutorialsManager();
    // The parent's lesson is covered by this one: NoOvercook, for example, completes BurnLimit,
    // unless that has been shown already.
    if (!tutorials->IsShownTutorial(ParentTutorial, Restaurant()))
        tutorials->CompleteTutorial(ParentTutorial, Restaurant());
    AddEndlessBooster();
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    // Sets the button up again after the gift, as it was set up before the player owned these
    // boosters.
    booster->Setup(BoosterType, level ? level->CurrentLevelInfo() : nullptr);
    // Tutorials with three steps explain the booster in the middle one.
    const auto goOn = [=, this] {
        // With two steps the last index is 1, and the first tap leads to the play button. With
        // three it is 2; while that is refused, the tap shows step 1.
        if (!TryStartLastStep(window, booster)) TryStartStep(1, At(booster));
    };
    WhenTapped(goOn);
}

void BaseBoosterTutorialHandler::AddEndlessBooster() {
    BoostersController& boosters = GameState::Instance().Get<BoostersController>();
    // The default count of 2 gives two boosters. A count of 0 gives a free period instead, 130
    // seconds by default.
    if (BoosterCount >= 1) return boosters.AddBoostersForTutorial(BoosterType, BoosterCount);
    boosters.AddEndlessBoosterForTutorial(
        BoosterType, Tarvik::TimeDelta::FromSec(static_cast<float>(EndlessBoosterDuration)));
}

bool BaseBoosterTutorialHandler::TryStartLastStep(const Ref<StartLevelWindow>& window,
                                                  const Ref<SelectableBoosterButton>& booster) {
    if (!TryStartStep(TutorialSettings->StepCount() - 1, At(window->PlayButton))) return false;
    // Selects the booster for the player, so that the level begins with it when play is clicked.
    booster->SetSelected(true);
    WhenClicked(window->PlayButton, [this] { TryCompleteTutorial(false); });
    return true;
}

// ---- In the level ------------------------------------------------------------------------------------

bool BaseBooster_KitchenTutorialHandler::TryStartTutorial(const Targets& targets) {
    // The order matters: TryStartStep shows something, so it runs only when the booster is active.
    // The level is paused after that, and a refusal leaves it running.
    if (!BoosterManager::Instance() || !BoosterManager::Instance()->IsBoosterActive(BoosterType) ||
        !TryStartStep(0, targets))
        return false;
    PauseLevel();
    FinishVisitors();
    WhenTapped([this] { TryCompleteTutorial(false); });
    return true;
}

bool InstantCooking_KitchenTutorialHandler::TryStartTutorial(const Targets&) {
    const auto eggs = FindUnlockedMechanic<DefaultFryingMechanic>("FriedEggsMachine");
    if (!eggs || eggs->CookingPlaces->FryPlaces.empty()) return false;
    const Ref<BaseCookingPlace> pan = eggs->CookingPlaces->FryPlaces.front();
    if (!BaseBooster_KitchenTutorialHandler::TryStartTutorial(At(pan))) return false;
    // Has to be subscribed before the tap below is fired, or the arrival of the eggs could be
    // missed. Timers are paused only if the food landed in the pan that the step points at.
    When<PlaceBase_PlaceReceivedFood>([=, this](const PlaceBase_PlaceReceivedFood& e) {
        if (e.Place == pan->Place()) PauseCookingTimers({pan});
        return true;
    });
    // Fires the provider's own tap event, so the eggs take the same way as after a tap by the
    // player.
    eggs->CookingFoodProvider->OnTap.Fire(eggs->CookingFoodProvider);
    return true;
}

// ---- Parts -------------------------------------------------------------------------------------------

void BoosterPartsTutorialHandler::Init() {
    When<RewardWindow_ShowItemsAnimCompleted>([this] {
        const Ref<BaseRewardWindow> window = GetCurrentWindow<BaseRewardWindow>();
        if (!window || !window->RewardHolder()) return false;
        Ref<BoosterRewardItemView> parts;
        // The loop doesn't stop at a match, so with several kinds of parts the last one shown is
        // explained.
        for (const Ref<BaseRewardItemView>& view : window->RewardHolder()->ActiveItems())
            if (auto booster = view.As<BoosterRewardItemView>(); booster && !booster->IsFullBooster())
                parts = booster;
        if (!parts || !TryStartStep(0, At(parts))) return false;
        parts->PauseProgressAnimation();
        // Registered right after the pause, so that the two stay paired. The view may be gone by
        // then, hence the test.
        OnRelease([parts] {
            if (parts) parts->UnPauseProgressAnimation();
        });
        WhenTapped([this] { TryCompleteTutorial(false); });
        return true;
    });
}

}  // namespace Zadodir
