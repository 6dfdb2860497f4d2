// Shows the player's place in the present short tournament, and among all players.
#pragma once

#include "engine/graphics/Sprite.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class ButtonWrapper;
class LeaderboardRatingView;
class PlayerAppearance;
class StarTournamentManager;
class SubTournamentRatingView;
class SubTournamentTimerView;
class TextWrapper;
class TimerView;
enum class GiftBoxType : int32_t;

class StarTournamentRatingWindow final : public BaseWindow {
public:
    Engine::Ref<SubTournamentTimerView> TournamentTimer;
    Engine::Ref<TimerView> EventTimer;
    Engine::Ref<Engine::Object> EventTimerBlock;
    Engine::Ref<ButtonWrapper> HintButtonTournament, HintButtonLeaderboard;
    Engine::Ref<SubTournamentRatingView> SubTournamentRating;
    Engine::Ref<LeaderboardRatingView> LeaderboardRating;
    Engine::Ref<ButtonWrapper> LeaderboardTabButton, TournamentTabButton;
    Engine::Ref<Engine::Object> TournamentTab, LeaderboardTab;
    Engine::Ref<PlayerAppearance> PromoRewardView;
    Engine::Ref<Engine::Object> PromoReward;  // contains `PromoRewardView` and everything around it
    Engine::Ref<Engine::Object> RestOfTheWeekView;
    Engine::Ref<Engine::Image> RestOfTheWeekImage;
    Engine::Ref<TextWrapper> RestOfTheWeekNameText;
    Engine::Ref<ButtonWrapper> RestOfTheWeekButton;
    std::shared_ptr<const Engine::Sprite> ActiveTabButtonSprite, InactiveTabButtonSprite;

    void Init() override { Setup(false); }
    void Setup(bool moonTournament);  // `moonTournament`: starts with the leaderboard of all players
    void ShowTournamentTab() { ShowTab(false); }
    void ShowLeaderboardTab() { ShowTab(true); }

    // The size of the gift box that the ranking shows for `rank`. `prizeSkins`: a row's `PrizeAnimSkins`.
    static GiftBoxType GiftBoxFromRank(int32_t rank, const std::vector<std::string>& prizeSkins);

    static void Describe(Engine::Fields<StarTournamentRatingWindow>& f);

private:
    void ShowTab(bool moonTournament);
    void SetupTabButtons();
    void SetupPromoReward(const StarTournamentManager& tournament);
    void SetupRestaurantOfTheWeek(StarTournamentManager& tournament);
    void Report(const StarTournamentManager& tournament) const;
    void Watch(StarTournamentManager& tournament);

    void OnScoresUpdated();
    void OnSubTournamentEnded();
    void OnTimeEnded();
    void OnHintButtonClick(bool leaderboard);
    void OnTournamentHintClick() { OnHintButtonClick(false); }
    void OnLeaderboardHintClick() { OnHintButtonClick(true); }
    void GoToRestOfTheWeek();
    void OnWindowHide();
    void ClaimTournamentReward();
    void ClaimLeaderboardReward();
};

}  // namespace Zadodir
