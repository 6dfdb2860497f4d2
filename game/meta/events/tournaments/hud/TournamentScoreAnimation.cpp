#include "game/meta/events/tournaments/hud/TournamentScoreAnimation.h"

#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Tarvik::EventManager;

void TournamentScoreAnimation::Describe(Engine::Fields<TournamentScoreAnimation>& f) {
    f.Base<BaseKitchenCounterAnimation>();
    PARTS(f, TargetIcon, ScoreText);
}

void TournamentScoreAnimation::Created() {
    BaseKitchenCounterAnimation::Created();
    EventManager::Subscribe<Scene_Initialized>(this, &TournamentScoreAnimation::Begin);
}

void TournamentScoreAnimation::Begin() {
    const auto tournament = TournamentsManager::Instance();
    const bool counts = tournament && tournament->CanEarnScores();
    Owner().SetActive(counts);
    if (!counts) return;
    _target = tournament->TournamentTarget();
    _currentScore = 0;
    ScoreText->SetupText(_currentScore);
    TargetIcon->ShowWhenLoaded(tournament->GetTargetIcon());
    EventManager::Subscribe<Visitor_ItemCompleted>(this, &TournamentScoreAnimation::OnItemCompleted);
    EventManager::Subscribe<LevelFinished>(this, &TournamentScoreAnimation::OnLevelFinished);
}

void TournamentScoreAnimation::OnItemCompleted(const Visitor_ItemCompleted& e) {
    if (_target != TournamentTarget::Dishes && _target != TournamentTarget::Visitors)
        return Tarvik::Log::TraceErrorFormat(
            GameLogTag::Ui, "TournamentTargetAnimation: tournament target {0} is not supported",
            Engine::EnumName(_target));
    if (_target == TournamentTarget::Visitors && !e.IsLastDish) return;
    constexpr float Cooldown = 1;  // seconds
    ScoreText->SetupText(++_currentScore);
    Play(1, Cooldown);
}

void TournamentScoreAnimation::OnLevelFinished() {
    Owner().SetActive(false);
}

// ---- The indicator

void TournamentScoreIndicator::Describe(Engine::Fields<TournamentScoreIndicator>& f) {
    f.Base<KitchenCounterIndicator>();
    PARTS(f, TargetIcon);
}

void TournamentScoreIndicator::Init() {
    KitchenCounterIndicator::Init();
    if (const auto tournament = TournamentsManager::Instance())
        TargetIcon->ShowWhenLoaded(tournament->GetTargetIcon());
}

}  // namespace Zadodir
