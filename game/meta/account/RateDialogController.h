// Decides when to ask the player to rate the game, and remembers the answers.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct LevelFinished;

class RateDialogControllerState final : public BaseState {
public:
    bool IsRated = false;
    bool IsTechSupportOpened = false;  // the player has opened the support instead of rating the game
    int32_t DeclineCount = 0;
    std::string LastDeclinedEpisode;

    static void Describe(Engine::Fields<RateDialogControllerState>& f);
};

class RateDialogController final : public StateControllerOf<RateDialogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    // False if the feature is off, the player has rated the game, or has declined too often.
    bool IsEnabled() const;
    bool IsEnoughWinStreak() const;
    bool HasEnoughProgress() const;
    bool IsDeclined() const;
    bool CanShowRateDialog() const;
    bool IsNative() const;  // true if the platform's dialog should ask instead of the game's window
    bool HasAppStoreLink() const;

    void OnRatePressed();
    void OnDeclinePressed();
    void OnTechSupportPressed();
    void DebugNativeRateDialog(bool isNative) { _debugNativeRateDialog = isNative; }

    void PostLoad() override;
    void Reset() override;
    void TryRefreshConfig() override;

private:
    bool IsDeclinedTooOften() const;
    void CountWins();
    void OnLevelFinished(const LevelFinished& e);

    int32_t _winStreak = 0;
    bool _isDeclinedInSession = false;
    bool _debugNativeRateDialog = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
