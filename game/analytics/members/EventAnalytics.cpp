#include "game/analytics/members/EventAnalytics.h"

#include "game/messages/LevelEvents.h"
#include "game/meta/events/star_tournament/LeaderboardWrapper.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/star_tournament/StarTournamentImplementation.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentsController.h"

namespace Zadodir {

static float Ratio(int32_t part, int32_t whole) {
    return whole == 0 ? 0 : static_cast<float>(part) / static_cast<float>(whole);
}

void LiveEventAnalyticsSubController::Init(AnalyticsController& owner) {
    BaseAnalyticsSubController::Init(owner);
    Listening.When<LevelFinished>(this, [this] { UpdateUserProperties(); });
}

static AnalyticsEvent Describe(const char* eventName, const std::string& eventId, const char* eventType,
                               Engine::DateTime startTime) {
    return {eventName,
            {{"event_id", eventId}, {"event_type", eventType}, {"start_date", startTime.ToIso()}},
            {},
            {}};
}
void LiveEventAnalyticsSubController::LogStart(const std::string& eventId, Engine::DateTime startTime) const {
    Log(Describe("event_start", eventId, EventType, startTime));
}
void LiveEventAnalyticsSubController::LogEnd(const std::string& eventId, Engine::DateTime startTime,
                                             bool isWon, float closeness) const {
    AnalyticsEvent event = Describe(isWon ? "event_won" : "event_losed", eventId, EventType, startTime);
    if (!isWon) event.EventProperties.emplace_back("closeness", closeness);
    Log(event);
}

// ---- Subscribers

void SubscribersEventAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<SubscribersEventController>().OnEventStateChanged, this,
                   &SubscribersEventAnalyticsSubController::OnEventStatusChanged);
}

void SubscribersEventAnalyticsSubController::UpdateUserProperties() {
    SetUserProperty("event_subscribers_stage", Get<SubscribersEventController>().CurrentStep() + 1);
}

void SubscribersEventAnalyticsSubController::OnEventStatusChanged(const SubEventStateEnum& newState) {
    UpdateUserProperties();
    const SubscribersEventController& event = Get<SubscribersEventController>();
    const auto info = event.CurrentEventInfo();
    if (!info) return;
    if (newState == SubEventStateEnum::Introduction) LogStart(info->Id, info->StartTime);
    if (newState != SubEventStateEnum::EndRewarded && newState != SubEventStateEnum::EndNoReward) return;
    const int32_t progress = event.EventProgress(), most = info->GetMaxProgress();
    LogEnd(info->Id, info->StartTime, progress == most, Ratio(progress, most));
}

// ---- Strike

void StrikeEventAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<StrikeEventController>().OnEventStateChanged, this,
                   &StrikeEventAnalyticsSubController::OnEventStatusChanged);
}

void StrikeEventAnalyticsSubController::UpdateUserProperties() {
    SetUserProperty("event_strike_stage", Get<StrikeEventController>().CurrentProgress());
}

void StrikeEventAnalyticsSubController::OnEventStatusChanged(const StrikeEventStateEnum& newState) {
    using enum StrikeEventStateEnum;
    UpdateUserProperties();
    const StrikeEventController& event = Get<StrikeEventController>();
    const auto info = event.CurrentEventInfo();
    if (!info) return;
    if (newState == Introduction) LogStart(info->Id, info->StartTime);
    if (newState == RewardPending || newState == EndNoReward)
        LogEnd(info->Id, info->StartTime, newState == RewardPending,
               Ratio(event.CurrentProgress(), StrikeEventController::UsualLevels));
}

// ---- League tournaments

void TournamentsAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<TournamentsController>().OnEventStateChanged, this,
                   &TournamentsAnalyticsSubController::OnEventStatusChanged);
}

void TournamentsAnalyticsSubController::UpdateUserProperties() {
    const TournamentsController& event = Get<TournamentsController>();
    const auto& state = event.GetCurrentEventState();
    const bool isIntroducing = state && state->CurrentState == TournamentStateEnum::FirstScore;
    if (!state || isIntroducing || !event.CurrentEventInfo() || !event.IsEventActive()) {
        SetUserProperty("event_tournament_group_id", isIntroducing ? "unqualified" : "");
        for (const char* name : {"event_tournament_position_individual", "event_tournament_position_group",
                                 "event_tournament_score_group", "event_tournament_score_group_target",
                                 "event_tournament_score_individual"})
            SetUserProperty(name, "");
        return;
    }
    const auto run = event.Implementation();
    SetUserProperty("event_tournament_group_id", state->DivisionLeaderboard);
    SetUserProperty("event_tournament_position_individual", state->Rank);
    SetUserProperty("event_tournament_position_group", run ? run->GetAvailableGroupRewardLevel() : -1);
    SetUserProperty("event_tournament_score_group", run ? run->TotalGroupScore() : 0);
    SetUserProperty("event_tournament_score_group_target", run ? run->MaxGroupTarget() : 0);
    SetUserProperty("event_tournament_score_individual", event.PlayerScore());
    event.ReportToPublisher("game_activity", {{"activity_progress", event.GetProgress()}});
}

void TournamentsAnalyticsSubController::OnEventStatusChanged(const TournamentStateEnum& newState) {
    using enum TournamentStateEnum;
    UpdateUserProperties();
    const TournamentsController& event = Get<TournamentsController>();
    const auto info = event.CurrentEventInfo();
    if (!info) return;
    if (newState == FirstScore) LogStart(info->Id, info->StartTime);
    if (newState != EndWithReward && newState != EndNoReward) return;
    const auto run = event.Implementation();
    LogEnd(info->Id, info->StartTime, newState == EndWithReward,
           run ? Ratio(run->TotalGroupScore(), run->MaxGroupTarget()) : 0);
}

// ---- Star tournaments

static float RankInSubTournament(const StarTournamentController& event) {
    const auto round = event.Round();
    return round ? static_cast<float>(round->PlayerRank()) : 0;
}

void StarTournamentsAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<StarTournamentController>().OnSubTournamentStateChanged, this,
                   &StarTournamentsAnalyticsSubController::OnEventStatusChanged);
    // `OnSubTournamentStateChanged` isn't fired when a short tournament starts.
    Listening.When(Get<StarTournamentController>().OnEventStateChanged, this,
                   [this](const StarTournamentStateEnum& newState) {
                       if (newState == StarTournamentStateEnum::Active)
                           OnEventStatusChanged(TournamentStateEnum::Active);
                   });
}

void StarTournamentsAnalyticsSubController::UpdateUserProperties() {
    const StarTournamentController& event = Get<StarTournamentController>();
    const auto round = event.Round();
    const bool isOn = round && event.GetSubTournamentInfo() && event.IsEventActive();
    using Value = AnalyticsEvent::Value;
    SetUserProperty("event_star_tournament_group_id", isOn ? round->DivisionLeaderboard() : "");
    SetUserProperty("event_star_tournament_position", isOn ? Value(round->PlayerRank()) : Value(""));
    SetUserProperty("event_star_tournament_score", isOn ? Value(round->LocalScore()) : Value(""));
}

void StarTournamentsAnalyticsSubController::OnEventStatusChanged(const TournamentStateEnum& newState) {
    using enum TournamentStateEnum;
    UpdateUserProperties();
    const StarTournamentController& event = Get<StarTournamentController>();
    const auto whole = event.CurrentEventInfo();
    const auto info = event.GetSubTournamentInfo();
    if (!whole || !info) return;
    const std::string id = whole->Id + "_" + info->Id;
    if (newState == Active) LogStart(id, info->StartTime);
    if (newState == EndWithReward || newState == EndNoReward)
        LogEnd(id, info->StartTime, newState == EndWithReward, RankInSubTournament(event));
}

void StarPathAnalyticsSubController::Init(AnalyticsController& owner) {
    LiveEventAnalyticsSubController::Init(owner);
    Listening.When(Get<StarTournamentController>().OnEventStateChanged, this,
                   &StarPathAnalyticsSubController::OnEventStatusChanged);
}

void StarPathAnalyticsSubController::UpdateUserProperties() {
    const StarTournamentController& event = Get<StarTournamentController>();
    const auto board = event.GlobalLeaderboard();
    const bool isOn = event.Round() && event.CurrentEventInfo() && event.IsEventActive();
    SetUserProperty("event_star_path_position", isOn ? AnalyticsEvent::Value(board ? board->PlayerRank() : 0)
                                                     : AnalyticsEvent::Value(""));
}

void StarPathAnalyticsSubController::OnEventStatusChanged(const StarTournamentStateEnum& newState) {
    using enum StarTournamentStateEnum;
    UpdateUserProperties();
    const StarTournamentController& event = Get<StarTournamentController>();
    const auto whole = event.CurrentEventInfo();
    if (!whole) return;
    if (newState == Started) LogStart(whole->Id, whole->StartTime);
    if (newState == EndWithReward || newState == EndNoReward)
        LogEnd(whole->Id, whole->StartTime, newState == EndWithReward, RankInSubTournament(event));
}

}  // namespace Zadodir
