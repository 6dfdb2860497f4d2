#include "game/meta/events/tournaments/TournamentsController.h"

#include "engine/core/Text.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentTargetHandler.h"

namespace Zadodir {

using enum TournamentStateEnum;

TournamentsController::TournamentsController(GameState& owner) : BaseEventController(owner) {
    MakeImplementation();
}
TournamentsController::~TournamentsController() = default;

Engine::Ref<SimpleTournamentImplementation> TournamentsController::Implementation() const {
    return _implementation.get();
}

// ---- The running tournament --------------------------------------------------------------------------

bool TournamentsController::IsUnlocked() const {
    return BaseEventController::IsUnlocked() && Owner().Get<DefsController>().FeaturesInfo().Tournaments;
}
bool TournamentsController::IsEventInActiveState() const {
    return State->EventState && State->EventState->IsInActiveState();
}
bool TournamentsController::CanEarnScores() const {
    return IsEventOn() && State->EventState->IsInScoringState();
}
TournamentStateEnum TournamentsController::CurrentState() const {
    return State->EventState ? State->EventState->CurrentState : Invalid;
}
int32_t TournamentsController::MinScore() const {
    const EventInfoRef info = CurrentEventInfo();
    return info ? info->MinScore : 0;
}
Tarvik::TimeDelta TournamentsController::GracePeriodDuration() {
    return Tarvik::TimeDelta::FromSpan(BaseTournamentImplementation::GracePeriod);
}

// ---- The player --------------------------------------------------------------------------------------

int32_t TournamentsController::PlayerRank() const {
    return State->EventState ? State->EventState->Rank : 0;
}
int32_t TournamentsController::SeenRank() const {
    return State->EventState ? State->EventState->PreviousRank : 0;
}
int32_t TournamentsController::PlayerLocalScore() const {
    return State->EventState ? State->EventState->LocalScore : 0;
}
int32_t TournamentsController::PlayerScore() const {
    return _implementation->PlayerScore();
}
void TournamentsController::SetVanityRank(int32_t rank) {
    State->VanityRank = rank;
    Owner().Save(false);
}
void TournamentsController::UpdateSeenRank() {
    if (IsEventActive()) State->EventState->PreviousRank = State->EventState->Rank;
}
PlayerInfo TournamentsController::CreateLocalPlayerInfo(int32_t rank) const {
    return PlayerInfo::CreateLocalPlayerInfo(rank, PlayerScore());
}

// ---- The division ------------------------------------------------------------------------------------

std::shared_ptr<TournamentDivision> TournamentsController::GetDivisionInfo() const {
    return _implementation->GetOrCreateDivisionInfo();
}
void TournamentsController::RequestScoreUpdate() {
    _implementation->RequestScoreUpdate();
}
int32_t TournamentsController::GroupScore() const {
    return _implementation->TotalGroupScore();
}
int32_t TournamentsController::GroupScoreTarget() const {
    return _implementation->MaxGroupTarget();
}
float TournamentsController::Progress() const {
    const auto target = static_cast<float>(GroupScoreTarget());
    return target > 0 ? std::nearbyint(static_cast<float>(GroupScore()) / target * 100) : 0;
}
std::string TournamentsController::GetProgress() const {
    const std::string level =
        State->EventState ? Engine::ToText(State->EventState->ClaimedGroupReward + 2) : std::string();
    return level + "_" + Engine::ToText(Progress());
}

// ---- Rewards -----------------------------------------------------------------------------------------

bool TournamentsController::IsEntryRewardClaimed() const {
    return _implementation->IsEntryRewardClaimed();
}
bool TournamentsController::CanClaimEntryReward() const {
    return _implementation->CanClaimEntryReward();
}
bool TournamentsController::CanClaimIndividualReward() const {
    return _implementation->CanClaimIndividualReward();
}
bool TournamentsController::HasUnreceivedGroupReward() const {
    return _implementation->HasUnreceivedGroupReward();
}
bool TournamentsController::HasUnrewardedProgress() const {
    return _implementation->HasUnrewardedProgress();
}
int32_t TournamentsController::AvailableGroupRewardLevel() const {
    return _implementation->GetAvailableGroupRewardLevel();
}
TournamentsController::Rewards TournamentsController::GetEntryReward() const {
    return _implementation->GetEntryReward();
}
TournamentsController::Rewards TournamentsController::GetIndividualRewardAtRank(int32_t rank) const {
    return _implementation->GetIndividualRewardForRank(rank);
}
TournamentsController::Rewards TournamentsController::GetGroupRewardByLevel(int32_t level) const {
    return _implementation->GetGroupRewardByLevel(level);
}
int32_t TournamentsController::GetGroupRewardScoreForLevel(int32_t level) const {
    return _implementation->GetGroupRewardScoreForLevel(level);
}
bool TournamentsController::ApplyEntryReward() {
    return _implementation->ApplyEntryReward();
}
bool TournamentsController::ApplyGroupReward() {
    return _implementation->ApplyGroupReward();
}
bool TournamentsController::ApplyFinalReward() {
    return _implementation->ApplyFinalReward();
}

// ---- What the player has seen ------------------------------------------------------------------------

bool TournamentsController::IsEventIntroduced() const {
    return State->EventState && State->EventState->HasIntroduced;
}
void TournamentsController::ApplyEventIntroduction() {
    if (!State->EventState) return;
    State->HasSeenIntroduction = true;
    State->EventState->HasIntroduced = true;
    Owner().Save(false);
}
Engine::Promise<BundleDownloadManager::Bundle> TournamentsController::GetContentBundleForCurrentEvent() {
    const std::string bundle = TournamentTargetHandler::Of(CurrentTarget()).ContentBundle;
    if (bundle.empty() || !BundleLoader) return Engine::Promise<BundleDownloadManager::Bundle>::Resolved();
    return BundleLoader->DownloadBundle(bundle);
}
std::vector<std::string> TournamentsController::GetBundlesForEvent() const {
    std::vector<std::string> bundles = EventBundles();
    const std::string ofTarget = TournamentTargetHandler::Of(CurrentTarget()).ContentBundle;
    if (!ofTarget.empty()) bundles.push_back(ofTarget);
    return bundles;
}

// ---- Start and end -----------------------------------------------------------------------------------

void TournamentsController::ChangeState(TournamentStateEnum newState) {
    if (newState == Active) State->HasStartedAnyTournament = true;
    ChangeEventState(newState);
}

void TournamentsController::SaveCurrentTarget() {
    const EventInfoRef info = CurrentEventInfo();
    if (!info) return;
    State->CurrentTournamentTarget = info->Target;
    Owner().Save(false);
}

void TournamentsController::UpdateActiveEvent() {
    _implementation->UpdateActiveEvent();
}

TournamentsController::EventInfoRef TournamentsController::GetEventToStart() const {
    return FindEventToStart(Config->StartMarginTime, [this](const TournamentEventInfo& info) {
        return TournamentTargetHandler::Of(info.Target).CanStartTournament(Owner());
    });
}

void TournamentsController::TryStartEvent() {
    const EventInfoRef info = GetEventToStart();
    if (!info) return;
    _implementation->StartEvent(info);
    UpdateEventInfo();
    DownloadEventContent();
    ReportToPublisher("activity_qualifid");
}

void TournamentsController::OnLevelFinished(const LevelFinished& e) {
    if (e.Win && CanEarnScores()) _implementation->OnLevelWon(e.CurLevelId);
}

// ---- The config --------------------------------------------------------------------------------------

void TournamentsController::ReloadCurrentConfig() {
    BaseEventController::ReloadCurrentConfig();
    _implementation->UpdateWrapper();
}

// Also drops all leagues except the player's own from the saved record of the event.
void TournamentsController::UpdateEventInfo() {
    BaseEventController::UpdateEventInfo();
    if (!CurrentEventInfo()) return;
    std::vector<TournamentLeagueInfo>& leagues = State->EventInfo->Leagues;
    if (const TournamentLeagueInfo* own = CurrentEventInfo()->GetLeagueInfo(State->EventState->LeagueIndex))
        leagues = std::vector{*own};
}

void TournamentsController::CheckCurrentEvent(bool canCleanup) {
    if (!canCleanup || !IsEventActive()) return;
    const int64_t age = Owner().Get<TimeController>().CleanInterpolatedTime() - CurrentEventInfo()->StartTime;
    if (age > OldTournamentThresholdDays * Engine::TicksPerDay) _implementation->FinishOldEvent();
}

// ---- Called by GameState -----------------------------------------------------------------------------

void TournamentsController::MakeImplementation() {
    _implementation.reset(new SimpleTournamentImplementation(
        *this, static_cast<float>(Config->PostScoreCooldown),
        static_cast<float>(Config->ReceiveScoreCooldown), UpdateInterval, EnableDebug()));
}

void TournamentsController::PostLoad() {
    MakeImplementation();  // created anew with the cooldowns of the loaded config
    BaseEventController::PostLoad();
    SaveCurrentTarget();
    Updater->Start();
    _subscriptions.When<LevelFinished>(this, &TournamentsController::OnLevelFinished);
}

void TournamentsController::Reset() {
    BaseEventController::Reset();
    OnEventStateChanged.RemoveAll();
}

// ---- For testers -------------------------------------------------------------------------------------

bool TournamentsController::EnableDebug() {
    return Configs::IsInt();
}
void TournamentsController::Cheat_PostScore(int32_t score) {
    _implementation->PostScores(score);
}
void TournamentsController::Cheat_ForceRefresh() {
    _implementation->ForceRefresh();
}
void TournamentsController::Cheat_ResetLeague() {
    State->CurrentLeague = 1;
    Owner().Save(false);
}
void TournamentsController::Cheat_AddTestPlayer() {
    const auto offline = std::dynamic_pointer_cast<DebugTournamentWrapper>(_implementation->Wrapper());
    if (offline) offline->Cheat_GenerateFakeCompetitor();
}

}  // namespace Zadodir
