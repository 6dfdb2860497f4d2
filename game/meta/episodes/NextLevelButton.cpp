#include "game/meta/episodes/NextLevelButton.h"

#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/messages/AppEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

void NextLevelButton::Describe(Engine::Fields<NextLevelButton>& f) {
    f.Base<FlyingRewardTarget>();
    PARTS(f, Button, TextWrapper, NormalState, PrestigeState, DoublePrestigeImage, DifficultyGradeView);
}

Ref<BaseLevelManager> NextLevelButton::LevelManager() const {
    return BaseLevelManager::Instance();
}

void NextLevelButton::Init() {
    FlyingRewardTarget::Init();
    UpdateView();
    EventManager::Subscribe<UpdateProgress>(this, &NextLevelButton::OnProgressUpdate);
    EventManager::Subscribe<PrestigeModeStarted>(this, &NextLevelButton::OnPrestigeModeStarted);
    EventManager::Subscribe<PrestigeLevelChanged>(this, &NextLevelButton::OnPrestigeLevelChanged);
    EventManager::Subscribe<Settings_LanguageChanged>(this, &NextLevelButton::OnLanguageChanged);
    if (const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance())
        for (auto* changed : {&tournament->OnSubTournamentStarted, &tournament->OnSubTournamentEnded,
                              &tournament->OnEventCompleted})
            changed->Subscribe(this, &NextLevelButton::OnStarTournamentChanged);
}

void NextLevelButton::Destroyed() {
    FlyingRewardTarget::Destroyed();
    if (DifficultyGradeView) DifficultyGradeView->DeInit();
}

void NextLevelButton::OnPrestigeModeStarted() {
    NormalState->SetActive(false);
    PrestigeState->SetActive(true);
}
void NextLevelButton::OnPrestigeLevelChanged(const PrestigeLevelChanged& e) {
    UpdateView(e.Level);
}

void NextLevelButton::UpdateView() {
    if (const Ref<BaseLevelManager> level = LevelManager()) UpdateView(level->CurrentLevelId);
}

void NextLevelButton::UpdateView(const LevelId& levelId) {
    PrestigeState->SetActive(levelId.IsPrestigeLevel());
    NormalState->SetActive(!levelId.IsPrestigeLevel());
    Button->Button()->SetInteractable(levelId.IsValid());
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    DoublePrestigeImage->SetActive(tournament && tournament->IsTargetRestaurant(levelId.RestaurantName()));
    const Ref<BaseLevelManager> level = LevelManager();
    if (!level) return;
    if (const auto info = level->GetLevelInfoById(levelId)) DifficultyGradeView->Setup(*info);
    const char* name = levelId.IsPrestigeLevel() ? "PrestigeLevelNameFormat" : "NormalLevelNameFormat";
    TextWrapper->SetupText(LocaleController::TranslateFormat(
        std::string("Windows.StartLevelWindow.LevelNameFormat.") + name, levelId.LevelIndex + 1));
}

}  // namespace Zadodir
