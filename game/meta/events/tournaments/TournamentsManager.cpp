#include "game/meta/events/tournaments/TournamentsManager.h"

#include "game/messages/AccountEvents.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/windows/TournamentRewardWindow.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::Promise;
using Manager = TournamentsManager;

TournamentsController& Manager::Tc() {
    return GameState::Instance().Get<TournamentsController>();
}

Manager::TournamentsManager() {
    _subscriptions.When(Tc().OnEventStateChanged, this, &Manager::OnEventStateChanged);
    _subscriptions.When<Tournament_ScoresUpdated>(this, &Manager::OnScoresUpdated);
}

void Manager::OnEventStateChanged(const TournamentStateEnum& state) {
    switch (state) {
        case TournamentStateEnum::FirstScore:
            return OnEventStarted.Fire();
        case TournamentStateEnum::ScoringLocked:
        case TournamentStateEnum::EndWithReward:
            return OnTimeEnded.Fire();
        case TournamentStateEnum::EndNoReward:
        case TournamentStateEnum::Completed:
            return OnEventCompleted.Fire();
        default:
            return;
    }
}

void Manager::OnScoresUpdated(const Tournament_ScoresUpdated& e) {
    if (e.TournamentType == SimpleTournamentImplementation::TournamentTypeName) OnRatingUpdated.Fire();
}

// ---- State -------------------------------------------------------------------------------------------

bool Manager::HasActiveEventInState() const {
    return Tc().HasActiveEventInState();
}
bool Manager::IsEventActive() const {
    return Tc().IsEventActive();
}
bool Manager::IsContentReady() const {
    return Tc().IsEventContentReady();
}
bool Manager::IsEventIntroduced() const {
    return Tc().IsEventIntroduced();
}
TournamentStateEnum Manager::EventStateEnum() const {
    return Tc().CurrentState();
}
Engine::DateTime Manager::StartTime() const {
    const auto info = Tc().CurrentEventInfo();
    return info ? info->StartTime : Engine::DateTime();
}
Tarvik::TimeDelta Manager::RemainingTime() const {
    return Tc().GetRemainingTime();
}
TournamentTarget Manager::TournamentTarget() const {
    return Tc().CurrentTarget();
}

// ---- The player

bool Manager::CanEarnScores() const {
    return Tc().CanEarnScores();
}
int32_t Manager::PlayerScore() const {
    return Tc().PlayerScore();
}
int32_t Manager::PlayerLocalScore() const {
    return Tc().PlayerLocalScore();
}
int32_t Manager::MinScore() const {
    return Tc().MinScore();
}
int32_t Manager::PlayerRank() const {
    return Tc().PlayerRank();
}
int32_t Manager::SeenRank() const {
    return Tc().SeenRank();
}
void Manager::UpdateSeenRank() {
    Tc().UpdateSeenRank();
}
Manager::Division Manager::GetDivisionInfo() const {
    return Tc().GetDivisionInfo();
}
Manager::Player Manager::CreateLocalPlayerInfo(int32_t rank) const {
    return std::make_shared<PlayerInfo>(PlayerInfo::CreateLocalPlayerInfo(rank, PlayerScore()));
}

// ---- Prizes

bool Manager::CanClaimEntryReward() const {
    return Tc().CanClaimEntryReward();
}
bool Manager::IsEntryRewardClaimed() const {
    return Tc().IsEntryRewardClaimed();
}
bool Manager::CanClaimIndividualReward() const {
    return EventStateEnum() == TournamentStateEnum::EndWithReward && Tc().CanClaimIndividualReward();
}
bool Manager::HasUnreceivedGroupReward() const {
    return Tc().HasUnreceivedGroupReward();
}
bool Manager::HasUnrewardedProgress() const {
    return Tc().HasUnrewardedProgress();
}
bool Manager::HasRewardToTake() const {
    return HasUnreceivedGroupReward() || CanClaimIndividualReward();
}
Manager::Rewards Manager::GetEntryReward() const {
    return Tc().GetEntryReward();
}
Manager::Rewards Manager::GetIndividualRewardAtRank(int32_t rank) const {
    return Tc().GetIndividualRewardAtRank(rank);
}
Manager::Rewards Manager::GetGroupRewardByLevel(int32_t level) const {
    return Tc().GetGroupRewardByLevel(level);
}
int32_t Manager::GetGroupRewardScoreForLevel(int32_t level) const {
    return Tc().GetGroupRewardScoreForLevel(level);
}
int32_t Manager::GroupScore() const {
    return Tc().GroupScore();
}
int32_t Manager::ClaimedGroupReward() const {
    const auto& state = Tc().GetCurrentEventState();
    return state ? state->ClaimedGroupReward : -1;
}
int32_t Manager::AvailableGroupRewardLevel() const {
    return Tc().AvailableGroupRewardLevel();
}

// ---- Windows -----------------------------------------------------------------------------------------

bool Manager::ShowTournamentStartWindow() {
    return IsEventActive() && CommonWindowsHelper::TryShowTournamentStartWindow();
}

bool Manager::ShowTournamentRatingWindow() {
    if (!IsEventActive()) return false;
    Tc().RequestScoreUpdate();
    return CommonWindowsHelper::TryShowTournamentRatingWindow();
}

void Manager::ShowTournamentHintWindow(const Engine::Callback<>& onHide) {
    if (IsEventActive()) CommonWindowsHelper::TryShowTournamentHintWindow(onHide);
}

void Manager::ShowStartLevelWindow() {
    if (const auto windows = CommonWindowsHelper::Instance()) windows->TryShowStartLevelWindow();
}

void Manager::OnTournamentUIClick() {
    if (!HasActiveEventInState()) return;
    if (!EventSurroundings::IsOnline(GameState::Instance()))
        return CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::TournamentNoInternet);
    const bool isNew = EventStateEnum() == TournamentStateEnum::FirstScore || CanClaimEntryReward();
    isNew ? ShowTournamentStartWindow() : ShowTournamentRatingWindow();
}

void Manager::OnRatingWindowLeft() {
    if (EventStateEnum() == TournamentStateEnum::EndWithReward)
        TryGetFinalReward();
    else
        TryGetGroupReward();
}

void Manager::ApplyEventIntroduction() {
    Tc().ApplyEventIntroduction();
}

// ---- Claiming ----------------------------------------------------------------------------------------

bool Manager::TryGetEntryReward() {
    if (!Tc().ApplyEntryReward()) return false;
    CommonWindowsHelper::TryShowBoxRewardWindow("", GiftBoxType::Small, {},
                                                [self = Engine::Ref<Manager>(this)] {
                                                    if (self) self->ShowTournamentRatingWindow();
                                                });
    OnRewardClaimed.Fire();
    return true;
}

bool Manager::TryGetGroupReward() {
    if (!Tc().ApplyGroupReward()) return false;
    CommonWindowsHelper::TryShowTournamentGroupRewardWindow("");
    OnRewardClaimed.Fire();
    return true;
}

bool Manager::TryGetFinalReward() {
    if (!IsEventActive() || !RemainingTime().IsZero() || !HasUnrewardedProgress()) return false;
    const int32_t rank = PlayerRank(), level = AvailableGroupRewardLevel();
    const int32_t newLevel = level > ClaimedGroupReward() ? level : -1;
    if (!Tc().ApplyFinalReward()) return false;
    CommonWindowsHelper::TryShowTournamentFinalRewardWindow(
        "", [=](TournamentRewardWindow& window) { window.SetupFinalWindow(rank, newLevel); });
    OnRewardClaimed.Fire();
    return true;
}

// ---- Pictures ----------------------------------------------------------------------------------------

Promise<Manager::Setup> Manager::LoadSpriteSetup() {
    const Zadodir::TournamentTarget target = TournamentTarget();
    if (_setup && _setupTarget == target) return Promise<Setup>::Resolved(_setup);
    const auto keep = [=, self = Engine::Ref<Manager>(this)](const BundleDownloadManager::Bundle& bundle) {
        const Setup setup = BundleDownloadManager::TryGetAssetFromBundle<TournamentResourceSetup>(
            bundle, "SpriteSetup_tournament");
        if (self) {
            self->_setup = setup;
            self->_setupTarget = target;
        }
        return setup;
    };
    return Tc().GetContentBundleForCurrentEvent().Then(keep);
}

template <class T>
static Promise<T> PartOf(const Promise<Manager::Setup>& setup, T TournamentResourceSetup::*part) {
    return setup.Then([part](const Manager::Setup& loaded) { return loaded ? (*loaded).*part : T(); });
}

Promise<Manager::View> Manager::GetCustomBackground() {
    return PartOf(LoadSpriteSetup(), &TournamentResourceSetup::WindowBackground);
}
Promise<Manager::View> Manager::GetCustomHintWindow() {
    return PartOf(LoadSpriteSetup(), &TournamentResourceSetup::HintWindow);
}
Promise<Manager::Icon> Manager::GetTargetIcon() {
    return PartOf(LoadSpriteSetup(), &TournamentResourceSetup::TargetIcon);
}
Promise<Manager::Icon> Manager::GetStartWindowImage() {
    return PartOf(LoadSpriteSetup(), &TournamentResourceSetup::StartWindowImage);
}
Promise<Manager::Icon> Manager::GetTitleImage() {
    return PartOf(LoadSpriteSetup(), &TournamentResourceSetup::TitleImage);
}

// ---- For testers

void Manager::Cheat_AddScore(int32_t score) {
    Tc().Cheat_PostScore(score);
}
void Manager::Cheat_ForceRefresh() {
    Tc().Cheat_ForceRefresh();
}
void Manager::Cheat_ResetLeague() {
    Tc().Cheat_ResetLeague();
}

}  // namespace Zadodir
