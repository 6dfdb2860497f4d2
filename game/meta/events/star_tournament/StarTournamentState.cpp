/*
 * Decides which phases of a star tournament count as running and which as scoring, and ties the
 * saved structures to the string keys they are stored under. The keys are the link to data already
 * saved, so a member can be renamed while its key must stay.
 */
#include "game/meta/events/star_tournament/StarTournamentState.h"

namespace Zadodir {

using enum StarTournamentStateEnum;

bool StarTournamentState::IsInActiveState() const {
    // The two end phases still count as active: `EndWithReward` (4) and `EndNoReward` (5) both
    // give true here.
    return CurrentState != Completed && CurrentState != Invalid;
}
bool StarTournamentState::IsInScoringState() const {
    // Relies on the numeric order of the enum: 0 to 3 pass, while `EndWithReward` (4) and
    // `Invalid` (-1) don't. A new phase must be numbered with this range in mind.
    return CurrentState >= Started && CurrentState <= InnerTournamentReward;
}

void StarTournamentState::Describe(Engine::Fields<StarTournamentState>& f) {
    f.Base<BaseEventState<StarTournamentStateEnum>>();
    f.Value("HasIntroduced", &StarTournamentState::HasIntroduced);
    f.Value("GlobalLeaderboardState", &StarTournamentState::GlobalLeaderboardState);
    f.Value("SubTournamentState", &StarTournamentState::SubTournamentState);
    f.List("FinishedSubTournaments", &StarTournamentState::FinishedSubTournaments);
    f.Value("TempScoreBuffer", &StarTournamentState::TempScoreBuffer);
    f.Value("InitialScore", &StarTournamentState::InitialScore);
}

void CompletedStarTournamentInfo::Describe(Engine::Fields<CompletedStarTournamentInfo>& f) {
    f.Value("Place", &CompletedStarTournamentInfo::Place);
    f.Value("EndTime", &CompletedStarTournamentInfo::EndTime);
}

void StarTournamentControllerState::Describe(Engine::Fields<StarTournamentControllerState>& f) {
    f.Base<BaseEventControllerState>();
    f.Value("HasStartedEventOnce", &StarTournamentControllerState::HasStartedEventOnce);
    f.Value("FinishedEventInfos", &StarTournamentControllerState::FinishedEventInfos);
}

void StarTournamentControllerLocalState::PostLoad() {
    TournamentLocalStorage::PostLoad();
    // Replaces a null left after loading, so later code can use the storage without a check.
    if (!LocalStorage) LocalStorage = std::make_shared<LeaderboardLocalStorage>();
}

void StarTournamentControllerLocalState::Describe(Engine::Fields<StarTournamentControllerLocalState>& f) {
    f.Base<TournamentLocalStorage>();
    f.Value("LocalStorage", &StarTournamentControllerLocalState::LocalStorage);
}

}  // namespace Zadodir
