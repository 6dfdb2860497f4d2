#include "game/meta/account/RateDialogController.h"

#include "engine/platform/Device.h"
#include "game/core/configs/DefsController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/messages/LevelEvents.h"

namespace Zadodir {

void RateDialogControllerState::Describe(Engine::Fields<RateDialogControllerState>& f) {
    f.Base<BaseState>();
    f.Value("IsRated", &RateDialogControllerState::IsRated);
    f.Value("IsTechSupportOpened", &RateDialogControllerState::IsTechSupportOpened);
    f.Value("DeclineCount", &RateDialogControllerState::DeclineCount);
    f.Value("LastDeclinedEpisode", &RateDialogControllerState::LastDeclinedEpisode);
}

static const RateDialogInfo& Rules(const GameState& game) {
    return game.Get<DefsController>().RateDialogInfo();
}
static std::string CurrentEpisode(const GameState& game) {
    return game.Get<ProgressController>().CurrentEpisode().KitchenName;
}

// ---- May the player be asked?

bool RateDialogController::IsDeclinedTooOften() const {
    return State->DeclineCount >= Rules(Owner()).MaxDeclineCount;
}
bool RateDialogController::IsEnabled() const {
    return Owner().Get<DefsController>().FeaturesInfo().RateDialog && !State->IsRated &&
           !IsDeclinedTooOften();
}
bool RateDialogController::IsEnoughWinStreak() const {
    return _winStreak >= Rules(Owner()).MinWinStreak;
}
bool RateDialogController::HasEnoughProgress() const {
    return Owner().Get<ProgressController>().FinishedLevelsCount() >= Rules(Owner()).MinProgressLevel;
}
bool RateDialogController::IsDeclined() const {
    return _isDeclinedInSession || !IsEnoughWinStreak() || IsDeclinedTooOften() ||
           CurrentEpisode(Owner()) == State->LastDeclinedEpisode;
}
bool RateDialogController::CanShowRateDialog() const {
    return IsEnabled() && !IsDeclined() && IsEnoughWinStreak() && !State->IsTechSupportOpened &&
           HasEnoughProgress();
}
bool RateDialogController::IsNative() const {
    return Rules(Owner()).Native || _debugNativeRateDialog;
}
bool RateDialogController::HasAppStoreLink() const {
    return !Owner().Get<DefsController>().GetAppStoreLink().empty();
}

// ---- The player's answer

void RateDialogController::OnRatePressed() {
    State->IsRated = true;
    Owner().Save(false);
    if (HasAppStoreLink())
        Engine::Device::Current().OpenLink(Owner().Get<DefsController>().GetAppStoreLink());
}
void RateDialogController::OnDeclinePressed() {
    State->LastDeclinedEpisode = CurrentEpisode(Owner());
    ++State->DeclineCount;
    _isDeclinedInSession = true;
    _winStreak = 0;
    Owner().Save(false);
}
void RateDialogController::OnTechSupportPressed() {
    _isDeclinedInSession = true;
    State->IsTechSupportOpened = true;
    Owner().Save(false);
}

// ---- Wins in a row

void RateDialogController::CountWins() {
    _subscriptions.End();
    if (IsEnabled()) _subscriptions.When<LevelFinished>(this, &RateDialogController::OnLevelFinished);
}
void RateDialogController::OnLevelFinished(const LevelFinished& e) {
    _winStreak = e.Win ? _winStreak + 1 : 0;
}

void RateDialogController::PostLoad() {
    StateControllerOf::PostLoad();
    CountWins();
}
void RateDialogController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    CountWins();
}
void RateDialogController::Reset() {
    StateControllerOf::Reset();
    _subscriptions.End();
}

}  // namespace Zadodir
