// When to ask the player for a rating: after several wins in a row, and never those who have answered often enough.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct LevelFinished;

class RateDialogControllerState final : public BaseState {
public:
    bool IsRated = false;
    bool IsTechSupportOpened = false;  // the player has asked for help instead
    int32_t DeclineCount = 0;
    std::string LastDeclinedEpisode;

    static void Describe(Engine::Fields<RateDialogControllerState>& f);
};

class RateDialogController final : public StateControllerOf<RateDialogControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    bool IsEnabled() const;  // somebody may still be asked
    bool IsEnoughWinStreak() const;
    bool HasEnoughProgress() const;
    bool IsDeclined() const;
    bool CanShowRateDialog() const;
    bool IsNative() const;  // the platform asks itself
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

    int32_t _winStreak = 0;  // since the game was started
    bool _isDeclinedInSession = false;
    bool _debugNativeRateDialog = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
