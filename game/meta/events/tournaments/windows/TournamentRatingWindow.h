// How the player stands in the league tournament, and what all of the division reach together.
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
    Engine::Ref<Engine::Object> TimerPlace;  // while there is time left
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<ButtonWrapper> HintButton;
    // One for each level of the gifts for all.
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

    int32_t _lastGroupScore = -1;  // as it was last drawn; -1: not at all
    Tarvik::Subscriptions _subscriptions, _nameFirst;
};

}  // namespace Zadodir
