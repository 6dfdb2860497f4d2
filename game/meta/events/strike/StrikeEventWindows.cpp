#include "game/meta/events/strike/StrikeEventWindows.h"

#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/places/IPlace.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/events/strike/StrikeEventPosters.h"
#include "game/ui/text/TimerView.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;

// ---- StrikeEventWindow

void StrikeEventWindow::Describe(Engine::Fields<StrikeEventWindow>& f) {
    PARTS(f, Timer, OpenEventButton, Poster);
}

void StrikeEventWindow::Init() {
    OpenEventButton->RemoveAllAndAddListener({this, &StrikeEventWindow::OpenEvent});
    const auto event = StrikeEventManager::Instance();
    if (!event) return;
    _subscriptions.When(event->OnEventEnded, this, &StrikeEventWindow::OnEventEnded);
    Timer->Setup(event->RemainingTime(), 2, TimePrecision::Minutes, 1);
    Poster->Init();
}

void StrikeEventWindow::OpenEvent() {
    if (StrikeEventManager::Instance() && !StrikeEventManager::Instance()->TryOpenEventScene())
        Controller()->Hide();
}

void StrikeEventWindow::OnEventEnded() {
    OpenEventButton->RemoveAllListeners();
    Controller()->Hide();
    _subscriptions.End();
}

// ---- StrikeLeaveLevelWindow

void StrikeLeaveLevelWindow::Describe(Engine::Fields<StrikeLeaveLevelWindow>& f) {
    f.Base<LoseBoosterWindow>();
    PARTS(f, ContinueButton);
    f.Value("Streak", &StrikeLeaveLevelWindow::Streak);
}

void StrikeLeaveLevelWindow::Setup(Zadodir::BoosterType booster, Ref<ILoseByLimitFixable> fixable,
                                   LevelLimitType type) {
    constexpr auto None = Zadodir::BoosterType::None;
    // With `nonLimit`, giving up could count as leaving the level instead of losing it.
    LimitType = LevelLimitType::burn;
    ContinueButton->RemoveAllAndAddListener({this, &StrikeLeaveLevelWindow::GoOn});
    ContinueButton->Owner().SetActive(booster == None);
    if (Streak && StrikeEventManager::Instance())
        Streak->SetupText(LocaleController::TranslateFormat("Windows.Events.StrikeLeaveLevelWindow.Streak",
                                                            StrikeEventManager::Instance()->Progress()));
    Controller()->SetCanBeHiddenByPlayer(false);  // otherwise the back key would end the level
    if (const auto pause = PauseController::Instance()) pause->PauseBy(*this);
    if (booster == None || !fixable || type == LevelLimitType::nonLimit) return SetupByBooster(booster, {});
    const auto fix = [type, fixable] {
        if (const auto process = LevelProcessManager::Instance()) process->FixLoseByLimit(type, fixable);
    };
    SetupByBooster(Zadodir::BoosterType::SecondChance, {this, fix});
}

void StrikeLeaveLevelWindow::DeInitWindow() {
    LoseBoosterWindow::DeInitWindow();
    if (const auto pause = PauseController::Instance()) pause->UnpauseBy(*this);
}

}  // namespace Zadodir
