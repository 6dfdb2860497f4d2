// Shows the ranking and the group rewards of the player's division in the league tournament.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class BaseGiftboxView;
class ButtonWrapper;
class RewardHint;
class SegmentedProgressBar;
class SimpleTournamentRatingView;
class TextWrapper;
class TournamentTimerView;
class TournamentsManager;
struct Window_TopWindowChanged;

class TournamentRatingWindow final : public BaseWindow {
public:
    Engine::Ref<SimpleTournamentRatingView> RatingView;
    Engine::Ref<TextWrapper> HeaderText;
    Engine::Ref<Engine::Image> HeaderImage, GroupTargetIcon;
    Engine::Ref<TournamentTimerView> Timer;
    Engine::Ref<Engine::Object> TimerPlace;
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<ButtonWrapper> HintButton;
    // The next three lists have an entry for each level of the group rewards.
    std::vector<Engine::Ref<TextWrapper>> GroupRewardTexts;
    std::vector<Engine::Ref<BaseGiftboxView>> GroupRewardButtons;
    std::vector<Engine::Ref<RewardHint>> GroupRewardHints;
    Engine::Ref<SegmentedProgressBar> GroupProgressBar;

    void Init() override { Setup(); }
    void Setup();
    void DeInit() override;

    static void Describe(Engine::Fields<TournamentRatingWindow>& f);

private:
    void Fill(TournamentsManager& tournament);
    void UpdateGroupProgressBar();
    void ShowGroupReward(const TournamentsManager& tournament, int32_t level);
    void OnGroupRewardClick(int32_t level);
    void OnTopWindowChanged(const Window_TopWindowChanged& e);
    void OnScoresUpdated();
    void OnTimeEnded();
    void OnHintButtonClick();
    void TryClaimFinalReward();

    int32_t _lastGroupScore = -1;  // the group score that was drawn last; -1: none yet
    Tarvik::Subscriptions _nameFirst;
};

}  // namespace Zadodir
