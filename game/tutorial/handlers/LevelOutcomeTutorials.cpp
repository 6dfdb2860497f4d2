/*
 * Runs the tutorials around the end of a level: the last chance, the next try after a loss, hard
 * levels, and levels whose goal is likes. The handlers look at the level or subscribe to game
 * messages when they are initialised, start a step when the right window turns up, and register
 * with OnRelease what has to be put back. The last-chance handlers switch off the game's own
 * window, keep the call that opens it in a stored function, and make that call after the
 * explanation. The lost-level handler gathers its state across windows: the last-chance window
 * supplies the booster, LevelFinished confirms the loss, and the start window shows the result.
 */
#include "game/tutorial/handlers/LevelOutcomeTutorials.h"

#include "engine/core/Text.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/hud/KitchenTopUI.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/mechanics/SeparatePlacesAutoCooker.h"
#include "game/kitchen/views/LimitHoleView.h"
#include "game/kitchen/windows/LoseLastChanceWindow.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/kitchen/windows/WinWindow.h"
#include "game/messages/EconomyEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/tutorial/CustomTutorialViews.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

static BoostersController& Boosters() {
    return GameState::Instance().Get<BoostersController>();
}
// Gives null when there is no level manager, so callers test the result before they read the
// grade.
static std::shared_ptr<const LevelInfo> CurrentLevelInfo() {
    const Ref<BaseLevelManager> level = BaseLevelManager::Instance();
    return level ? level->CurrentLevelInfo() : nullptr;
}
// A window that comes back from behind another one may still be inactive during Window_Show.
static Ref<MonologueHardLevelCharacterTutorialView> Speaker(const Ref<StartLevelWindow>& window) {
    return window->Owner().GetBelow<MonologueHardLevelCharacterTutorialView>(Engine::Inactive::Include);
}

// ---- The last chance ---------------------------------------------------------------------------------

bool LastChanceTutorialHandler::TryExplain(const Ref<Engine::Object>& reason,
                                           std::initializer_list<BoosterType> gifts,
                                           std::function<void()> showLastChance) {
    // Must be stored before the next line, whose failure path already calls ShowLastChance and
    // takes the function from this field.
    _showLastChance = std::move(showLastChance);
    // A null reason, such as a goal view that isn't in the scene, is treated like a step that
    // can't start: the window opens at once and the result is false.
    if (!reason || !TryStartStep(0, At(reason))) return ShowLastChance(), false;
    const Ref<PauseController> pause = PauseController::Instance();
    pause->PauseBy(*this);
    // The pause is made and lifted with this handler as its key, so the two calls have to stay
    // paired.
    OnRelease([this, pause] {
        if (pause) pause->UnpauseBy(*this);
        // A tutorial that is skipped or given up still leaves the last chance. If the scene ends, so does this object.
        Engine::Tasks::Current().CallAfter(this, 0, {this, &LastChanceTutorialHandler::ShowLastChance});
    });
    // The gifts come after the step has begun, so a failed start hands out nothing. With an amount
    // of 2, two gift types mean two calls for 2 boosters each.
    for (BoosterType gift : gifts) Boosters().AddBoostersForTutorial(gift, BoostersAmount);
    WhenTapped([=, this] {
        LeadOn();
        ShowLastChance();
        HideUntilWindow();
        return true;
    });
    return true;
}

void LastChanceTutorialHandler::ShowLastChance() {
    // The field is emptied before the call. When the release follows a tap that has already opened
    // the window, it finds no function here, and the window isn't opened twice.
    const auto show = std::exchange(_showLastChance, {});
    // After a release this runs with a delay, and the level may have ended by then. In that case
    // the function is dropped unused.
    const Ref<LevelProcessManager> level = LevelProcessManager::Instance();
    if (show && level && level->IsLevelActive()) show();
}

// Must be called before the window with the last chance opens.
void LastChanceTutorialHandler::LeadOn() {
    When<Window_Show>([this] {
        const Ref<LoseLastChanceWindow> window = GetCurrentWindow<LoseLastChanceWindow>();
        // Other windows, or a step that doesn't start, give false. Nothing in the window is
        // changed before step 1 runs.
        if (!window || !ForceStartStep(1, At(window->BoosterButton))) return false;
        // The tutorial's bubble stands in the place of the cook's.
        const Ref<Engine::Object> bubble = window->Bubble;
        // The step has already begun here, so a window without a bubble still counts as handled.
        if (!bubble) return true;
        bubble->SetActive(false);
        OnRelease([bubble] {
            if (bubble) bubble->SetActive(true);
        });
        return true;
    });
    // Using the booster completes the tutorial, while closing the window without using it ends in
    // LetGo below.
    When<Level_LastChanceBoosterUsed>([this] { TryCompleteTutorial(true); });
    When<Window_Hide>([this](const Window_Hide& e) {
        if (Has<LoseLastChanceWindow>(e.WindowController)) LetGo();
    });
}

void LevelGoalNotReachedTutorialHandler::InitTutorial() {
    const Ref<LevelProcessManager> level = LevelProcessManager::Instance();
    if (!level) return;
    // Switched off at the start, well before time or guests can run out, and switched on again
    // when the handler is released.
    level->SetLastChanceWindowAppearance(false);
    // The manager is looked up again instead of being captured, so a release after it has gone
    // does nothing.
    OnRelease([] {
        if (const auto present = LevelProcessManager::Instance())
            present->SetLastChanceWindowAppearance(true);
    });
    // Both events share this code and differ in the member function they pass. The stored call
    // dereferences the level manager without a test of its own, because ShowLastChance tests it
    // just before.
    const auto explain = [this](void (LevelProcessManager::*showLastChance)()) {
        const Ref<LevelTargetView> goal = Engine::Scenes::Current().Get<LevelTargetView>();
        return TryExplain(goal ? &goal->Owner() : nullptr,
                          {BoosterType::AdditionalTime, BoosterType::AdditionalVisitors},
                          [showLastChance] { (*LevelProcessManager::Instance().*showLastChance)(); });
    };
    When<LevelAttempt_TimeLeft>([this, explain] {
        // Set before the explanation starts, because the text of step 1 is chosen by this flag
        // later.
        _isTimeOver = true;
        return explain(&LevelProcessManager::ShowLastChanceWindowByTime);
    });
    When<LevelAttempt_VisitorsLeft>([this, explain] {
        // Cleared explicitly, since an earlier event may have left it true.
        _isTimeOver = false;
        return explain(&LevelProcessManager::ShowLastChanceWindowByVisitor);
    });
}

std::string LevelGoalNotReachedTutorialHandler::GetTextForBubble() {
    // Step 1 after a timeout has its own text. Step 0, and step 1 after the guests have run out,
    // take the usual one.
    if (CurrentStepIndex != 1 || !_isTimeOver) return LastChanceTutorialHandler::GetTextForBubble();
    return LocaleController::Translate("Tutorials.Common.LevelGoalNotReached.Step_1_Time");
}

void LevelLimitViolatedTutorialHandler::InitTutorial() {
    if (const Ref<LimitHoleView> view = LimitHoleView::Instance()) {
        // The flag stays lowered until the release, which raises it again if the view still
        // exists. Without a view the subscription below is made all the same.
        view->ShowWhenLimitViolated = false;
        OnRelease([view] {
            if (view) view->ShowWhenLimitViolated = true;
        });
    }
    When<LevelAttempt_LimitViolated>([this](const LevelAttempt_LimitViolated& e) {
        // Stored before TryExplain, because the text of step 0 depends on it.
        _broken = e.LimitType;
        // Type and fixable are copied into the function, since it runs after the player's tap,
        // when the message may no longer exist.
        return TryExplain(e.TargetTransform, {BoosterType::SecondChance},
                          [type = e.LimitType, fixable = e.Fixable] {
                              LevelProcessManager::Instance()->ShowLastChanceWindowByLimit(type, fixable);
                          });
    });
}

std::string LevelLimitViolatedTutorialHandler::GetTextForBubble() {
    // Unknown is the value before a limit has been broken, and no text key is built from it. For
    // the limit burn the key below ends in Step_0_burn.
    if (CurrentStepIndex != 0 || _broken == LevelLimitType::Unknown)
        return LastChanceTutorialHandler::GetTextForBubble();
    return LocaleController::Translate("Tutorials.Common.LevelLimitViolated.Step_0_" +
                                       Engine::EnumName(_broken));
}

// ---- After a lost level --------------------------------------------------------------------------------

void LevelLostTutorialHandler::Init() {
    // Drops what was left from an earlier level, so an old recommendation can't start the
    // tutorial.
    _recommendedBooster = BoosterType::None;
    _isLost = false;
    When<Window_Show>([this] {
        if (GetCurrentWindow<LoseLastChanceWindow>()) OnLastChance();
        const Ref<StartLevelWindow> window = GetCurrentWindow<StartLevelWindow>();
        // The flag is cleared only by a successful start. If the start fails, the next start
        // window tries again.
        if (_isLost && window) _isLost = !TryStartTutorial(window);
    });
    When<LevelFinished>([this](const LevelFinished& e) {
        // A loss counts only if the last-chance window has supplied a booster before. Other finish
        // reasons leave the flag as it is.
        if (_recommendedBooster != BoosterType::None && e.FinishReason == LevelFinishReason::LevelLost &&
            !IsActiveOtherTutorial())
            _isLost = true;
    });
    OnRelease([] { Boosters().PostLevelRecommendationEnabled = true; });
}

void LevelLostTutorialHandler::OnLastChance() {
    const Ref<BoosterManager> boosters = BoosterManager::Instance();
    const BoosterType type = boosters ? boosters->GetRecommendedBooster() : BoosterType::None;
    const bool isKnown = type != BoosterType::None && Boosters().IsBoosterUnlocked(type);
    // Runs whenever the last-chance window is shown, so the latest recommendation counts. A locked
    // booster is stored as None, which also erases an earlier one.
    _recommendedBooster = isKnown ? type : BoosterType::None;
    if (isKnown) Boosters().PostLevelRecommendationEnabled = false;  // this tutorial makes the recommendation
}

bool LevelLostTutorialHandler::TryStartTutorial(const Ref<StartLevelWindow>& window) {
    const auto& buttons = window->BoosterLayout->BoosterButtons();
    const auto found =
        std::ranges::find_if(buttons, [&](auto& each) { return each->BoosterType == _recommendedBooster; });
    const Ref<BoosterManager> boosters = BoosterManager::Instance();
    const auto level = CurrentLevelInfo();
    // These tests stand before the gift, so a missing button, manager or level gives nothing away.
    if (found == buttons.end() || !boosters || !level) return false;
    // The constant is 5 + 1/6 minutes, which is 5 minutes and 10 seconds.
    boosters->AddEndlessBoosterForTutorial(_recommendedBooster,
                                           Tarvik::TimeDelta::FromMin(RecommendedBoosterMinutes));
    const Ref<SelectableBoosterButton> button = *found;
    const bool isHard = level->DifficultyGrade > DifficultyGrade::Normal;
    const Ref<MonologueHardLevelCharacterTutorialView> speaker = isHard ? Speaker(window) : nullptr;
    if (speaker) speaker->Init(GetTextForBubble());
    // A level above Normal goes straight to step 1 and lets the character speak, while a normal
    // one begins with step 0. The speaker was initialised before this test, so a failed start has
    // to undo that.
    if (!(isHard ? ForceStartStep(1, At(button)) : TryStartStep(0, At(button)))) {
        if (speaker) speaker->Deinit();
        return false;
    }
    // Covers an end without a tap. After a tap the speaker receives Deinit there and once more
    // here.
    OnRelease([speaker] {
        if (speaker) speaker->Deinit();
    });
    button->Setup(_recommendedBooster, level);
    WhenTapped([=, this] {
        if (speaker) speaker->Deinit();
        ForceStartStep(1);
        TryCompleteTutorial(false);
    });
    return true;
}

std::string LevelLostTutorialHandler::GetTextForBubble() {
    if (_recommendedBooster == BoosterType::None) return BaseTutorialHandler::GetTextForBubble();
    const std::string name = LocaleController::Translate(
        Engine::Format("Windows.ShopWindow.Boosters.{0}.Name", Engine::EnumName(_recommendedBooster)));
    // Step 0 is passed whatever the current step is, so both steps share one text. For
    // AdditionalTime the name comes from the key Windows.ShopWindow.Boosters.AdditionalTime.Name.
    return TutorialsManager::GetTextForBubble(*this, 0, name);
}

// ---- Hard levels -------------------------------------------------------------------------------------

void HardLevelTutorialHandler::InitTutorial() {
    When<RewardWindow_ShowItemsAnimCompleted>([this] {
        const auto level = CurrentLevelInfo();
        const Ref<WinWindow> window = GetCurrentWindow<WinWindow>();
        const Ref<NextLevelButton> next = WinWindow::NextButton();
        // The grade must match exactly, so the Hard handler leaves SuperHard levels to the derived
        // one. TryStartStep stands last because it has an effect and must not run if another test
        // fails.
        if (!window || !level || level->DifficultyGrade != LevelDifficulty || !next || !TryStartStep(0))
            return false;
        // The two buttons part ways here: Continue gives the tutorial up, and the next-level
        // button leads on to the start window.
        WhenClicked(window->ContinueButton, [this] { LetGo(); });
        WhenClicked(next->Button, [this] {
            HideUntilWindow();
            When<Window_Appear>([this](const Window_Appear& e) {
                const Ref<StartLevelWindow> window = e.WindowController->Get<StartLevelWindow>();
                if (!window) return false;
                // Step 1 waits for the end of the window's animation instead of pointing at parts
                // that may still be moving.
                WhenDone(window->AnimationDone, [this, window] { OnStartLevelWindow(window); });
                return true;
            });
            return true;
        });
        PointWhenShown(next);
        return true;
    });
}

void HardLevelTutorialHandler::OnStartLevelWindow(const Ref<StartLevelWindow>& window) {
    // The window may have been closed during its animation, hence the test for null.
    if (!window || !TryStartStep(1, At(window->BoosterLayout, window->UpgradeButton))) return;
    if (const Ref<MonologueHardLevelCharacterTutorialView> speaker = Speaker(window)) {
        speaker->Init(GetTextForBubble());
        OnRelease([speaker] {
            if (speaker) speaker->Deinit();
        });
    }
    WhenTapped([this] { TryCompleteTutorial(false); });
}

// ---- Likes -------------------------------------------------------------------------------------------

void LikeLevelTutorialHandler::InitTutorial() {
    const Ref<KitchenLevelManager> level = KitchenLevelManager::Instance();
    const Ref<KitchenTopUI> hud = Engine::Scenes::Current().Get<KitchenTopUI>();
    const auto target = level ? level->TargetInfo() : nullptr;
    // Levels with another goal leave the handler idle, with nothing changed in the kitchen.
    if (!target || target->Type != LevelTarget::like || !hud) return;
    const Targets goal = At(hud->LevelTargetView);
    if (!TryStartStep(0, goal)) return;
    if (const auto juice = FindUnlockedMechanic<SeparatePlacesAutoCooker>("JuiceMachine"))
        for (const Ref<BaseCookingPlace>& place : juice->CookingPlaces->FryPlaces) MakeReady(*place);
    PauseLevel();
    FinishVisitors();
    hud->Hide(true);
    // Brings the HUD back if the tutorial ends before the tap that would show it. The IsShown test
    // avoids showing it twice.
    OnRelease([hud] {
        if (hud && !hud->IsShown()) hud->Show(true);
    });
    // Taps are listened to only after 3 seconds, so a hasty tap can't skip the explanation.
    After(DelayBeforeSkip, {this, [=, this] {
                                WhenTapped([=, this] {
                                    // The order matters: if the tutorial can be completed, no
                                    // further step starts. Otherwise the tap moves on to step 1
                                    // and brings back the HUD, whose goal view is then targeted
                                    // anew.
                                    if (TryCompleteTutorial(false) || !TryStartStep(1, goal)) return;
                                    hud->Show(true);
                                    UpdateNextFrame(goal);
                                });
                            }});
}

}  // namespace Zadodir
