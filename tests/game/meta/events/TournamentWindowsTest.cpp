#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/KitchenEvents.h"
#include "game/meta/events/star_tournament/StarTournamentController.h"
#include "game/meta/events/star_tournament/StarTournamentManager.h"
#include "game/meta/events/star_tournament/windows/StarTournamentRatingWindow.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/hud/TournamentScoreAnimation.h"
#include "game/meta/events/tournaments/hud/TournamentUI.h"
#include "game/meta/events/tournaments/windows/RankChange.h"
#include "game/meta/events/tournaments/windows/SegmentedProgressBar.h"
#include "game/meta/events/tournaments/windows/TournamentRatingItem.h"
#include "game/meta/events/tournaments/windows/TournamentRewardWindow.h"
#include "game/tools/ShownTournament.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/PlainGame.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;
using Tarvik::TimeDelta;

// ---- Changes of rank ---------------------------------------------------------------------------------

TEST(RankChange, TheFartherTheWayTheFasterTheRow) {
    struct Case {
        int Previous;
        float Speed, Seconds;
    };
    for (const Case& way : {Case{2, 250, 0.4f}, Case{7, 500, 1.2f}, Case{25, 1500, 1.6f}}) {
        const RankChange change(way.Previous, 1, 40, 100, 0, {});
        EXPECT_FLOAT_EQ(change.Speed(), way.Speed) << way.Previous;
        const float distance = static_cast<float>(way.Previous - 1) * 100;
        EXPECT_NEAR(distance / change.Speed(), way.Seconds, 0.001f) << way.Previous;
        EXPECT_FLOAT_EQ(change.PlayerOffset(0), -distance) << "drawn where it was";
        EXPECT_NEAR(change.PlayerOffset(change.Length()), 0, 0.01f);
    }
}

TEST(RankChange, ThoseWhoArePassedMakeWayOneAfterTheOther) {
    const RankChange up(5, 2, 6, 100, 10, {});
    for (const float time : {0.f, RankChange::DelayBeforeAnimation}) {
        EXPECT_FLOAT_EQ(up.PlayerOffset(time), -330);
        for (int place = 1; place <= 6; ++place)
            EXPECT_FLOAT_EQ(up.OffsetOf(place, time), place >= 3 && place <= 5 ? 110 : 0) << place;
    }
    const float half = RankChange::DelayBeforeAnimation + 0.5f;
    EXPECT_LT(up.OffsetOf(5, half), up.OffsetOf(3, half)) << "the lowest first";
    EXPECT_GT(up.PlayerScale(half), 1.01f);
    for (int place = 1; place <= 6; ++place) EXPECT_FLOAT_EQ(up.OffsetOf(place, up.Length()), 0) << place;
    EXPECT_NEAR(up.PlayerScale(up.Length()), 1, 0.001f);

    const RankChange down(2, 5, 6, 100, 10, {});
    EXPECT_FLOAT_EQ(down.PlayerOffset(0), 330);
    EXPECT_FLOAT_EQ(down.OffsetOf(2, 0), -110);
    EXPECT_FLOAT_EQ(down.OffsetOf(5, 0), 0);
    EXPECT_EQ(RankChange(900, 6, 6, 100, 10, {}).Length(), 0) << "the list ends at the same place";
}

// ---- Bars, gifts and colours -------------------------------------------------------------------------

TEST(SegmentedProgressBar, FillsWhatItsStretchesSay) {
    using Segments = std::vector<SegmentedProgressBar::Segment>;
    const Segments in{{0, 10}, {10, 20}}, out{{0, 0.3f}, {0.3f, 1}}, nothing{{0, 0}, {0, 0}};
    for (const auto& [progress, fill] : {std::pair{5.f, 0.15f}, {10.f, 0.3f}, {15.f, 0.65f}, {20.f, 1.f}})
        EXPECT_FLOAT_EQ(SegmentedProgressBar::FillAt(progress, in, out), fill) << progress;
    EXPECT_EQ(SegmentedProgressBar::FillAt(0, nothing, out), 1) << "there is nothing to reach";
}

using TournamentGifts = PlainGame;
TEST_F(TournamentGifts, AreAsLargeAsWhatWasReached) {
    using Window = TournamentRewardWindow;
    const auto final = [](int32_t rank, int32_t level) {
        return Window::ConvertToBoxType(
            std::max(Window::GetFinalIndividualRewardBoxType(rank), Window::GetGroupRewardBoxType(level)));
    };
    EXPECT_EQ(final(2, 3), GiftBoxType::Big);
    EXPECT_EQ(final(7, -1), GiftBoxType::Small);
    EXPECT_EQ(final(4, 0), GiftBoxType::Medium);
    EXPECT_EQ(Window::ConvertToBoxType(Window::GetGroupRewardBoxType(5)), GiftBoxType::Small);

    using Star = StarTournamentRatingWindow;
    const std::vector<std::string> skins{"state_3", "state_2", "state_1", "state_4"};
    const std::pair<int32_t, GiftBoxType> places[]{{0, GiftBoxType::Big},
                                                   {1, GiftBoxType::Big},
                                                   {2, GiftBoxType::Medium},
                                                   {3, GiftBoxType::Small},
                                                   {9, GiftBoxType::Small}};
    for (const auto& [rank, box] : places) EXPECT_EQ(Star::GiftBoxFromRank(rank, skins), box) << rank;
    EXPECT_EQ(Star::GiftBoxFromRank(1, {}), GiftBoxType::Small);
    EXPECT_EQ(Star::GiftBoxFromRank(1, {"state_large"}), GiftBoxType::Small);
}

TEST(RatingColors, FallBackToThoseOfEverybody) {
    RatingColors colors;
    for (const char* type : {"generic", "player", "rank_1"}) colors.Schemes.push_back({.Type = type});
    const auto typeFor = [&](bool isSelf, int32_t rank) {
        return colors.Find(RatingColors::TypeOf(isSelf, rank))->Type;
    };
    EXPECT_EQ(typeFor(true, 1), "player");
    EXPECT_EQ(typeFor(false, 1), "rank_1");
    EXPECT_EQ(typeFor(false, 2), "generic");
    EXPECT_EQ(typeFor(false, 9), "generic");
}

// ---- Rooms and kitchens ------------------------------------------------------------------------------

namespace {

const std::string Words = " + Text + TextWrapper\n";

struct OfTournaments : RestaurantGame {
    void TearDown() override { Engine::Device::Current().Network = Engine::Reachability::LocalNetwork; }
};

}  // namespace

TEST_F(OfTournaments, TheIconSaysHowTheTournamentStands) {
    OpenRoom("",
             "Icon + TournamentUI Button=Icon AttentionMark=Mark + Image + Button + ButtonWrapper\n"
             "  Mark\n"
             "  TimerView + TournamentTimerView TimerBack=Back\n"
             "    Back + Image\n"
             "    TimerBlock\n"
             "      Sign + Image\n"
             "      Timer + Text + TimerView Text=Timer\n"
             "    StateIcon + Image\n"
             "    StateText + Text + LocaleText\n");
    Run(0.2f);
    const Ref<TournamentUI> icon = Find("Icon")->Get<TournamentUI>();
    EXPECT_FALSE(icon->IsActive()) << "there is none";
    icon->TimerView->RewardSprite = std::make_shared<Engine::Sprite>();

    ShownTournament& tournament = ShownTournament::Begin(6, 2);
    tournament.ClaimedLevel = 0;
    struct Case {
        bool IsOnline;
        double Seconds;
        int32_t ClaimedLevel;
        const char* Text;  // null: the remaining time is shown
    };
    const Case cases[]{{true, 9000, 0, nullptr},
                       {true, 9000, -1, nullptr},
                       {true, 0, 0, "UI.Events.Tournament.Scoring"},
                       {true, 0, -1, "UI.Events.Tournament.Reward"},
                       {false, 9000, 0, "UI.Events.Tournament.NoConnection"}};
    for (const Case& state : cases) {
        Engine::Device::Current().Network =
            state.IsOnline ? Engine::Reachability::LocalNetwork : Engine::Reachability::None;
        tournament.Remaining = TimeDelta::FromSec(state.Seconds);
        tournament.ClaimedLevel = state.ClaimedLevel;
        icon->UpdateUIView();
        EXPECT_TRUE(icon->IsActive());
        EXPECT_EQ(icon->AttentionMark->IsActive(), state.ClaimedLevel < 0);
        EXPECT_EQ(icon->TimerView->TimerBlock->IsActive(), state.Text == nullptr);
        EXPECT_EQ(icon->TimerView->Sign->IsActive(), !state.Text && state.ClaimedLevel == 0)
            << "a waiting reward takes the place of the stopwatch";
        EXPECT_EQ(icon->TimerView->StateText->Id.Value(), state.Text ? state.Text : "");
    }
}

TEST_F(OfTournaments, ALevelCountsWhatTheTournamentCounts) {
    OpenKitchen("",
                "Counter + TournamentScoreAnimation CounterIndicatorFab=Sample + Image\n"
                "  TargetIcon + Image\n"
                "  ScoreText" +
                    Words +
                    "  Sample + CanvasGroup + TournamentScoreIndicator FadeGroup=Sample MoneyText=Amount "
                    "TargetIcon=Sign\n"
                    "    Sign + Image\n"
                    "    Amount" +
                    Words);
    const Ref<TournamentScoreAnimation> counter = Find("Counter")->Get<TournamentScoreAnimation>();
    EXPECT_FALSE(counter->IsActive()) << "levels count for nothing";
    ShownTournament& tournament = ShownTournament::Begin(6, 2);
    for (const auto& [target, text] :
         {std::pair{TournamentTarget::Dishes, "4"}, {TournamentTarget::Visitors, "2"}}) {
        tournament.Target = target;
        counter->Begin();
        for (const bool isLast : {false, true, false, true})
            Tarvik::EventManager::Fire(Visitor_ItemCompleted{isLast, "Painter"});
        EXPECT_EQ(counter->ScoreText->Text()->GetText(), text);
    }
}

TEST_F(OfTournaments, TheSceneHearsWhatChanges) {
    OpenRoom("");
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    std::string heard;
    const auto hear = [&](Tarvik::EventBus<>& bus, char sign) {
        bus.Subscribe(this, [&heard, sign] { heard += sign; });
    };
    hear(tournament->OnEventStarted, 's');
    hear(tournament->OnTimeEnded, 't');
    hear(tournament->OnEventCompleted, 'c');
    hear(tournament->OnRatingUpdated, 'r');
    using enum TournamentStateEnum;
    for (const TournamentStateEnum state :
         {FirstScore, Active, ScoringLocked, EndWithReward, EndNoReward, Completed, Invalid})
        GameState::Instance().Get<TournamentsController>().OnEventStateChanged.Fire(state);
    EXPECT_EQ(heard, "sttcc");
    for (const char* type : {"star", "simple"})
        Tarvik::EventManager::Fire(Tournament_ScoresUpdated{"week", type});
    EXPECT_EQ(heard, "sttccr");
    EXPECT_FALSE(tournament->ShowTournamentStartWindow());
    EXPECT_FALSE(tournament->TryGetFinalReward());
}

// One tournament ends and another begins while the player stays in the room.
TEST_F(OfTournaments, EachTournamentHasItsOwnPictures) {
    for (const char* target : {"dishes", "visitors"})
        OtherBundles.push_back(
            {std::string("events_tournaments_") + target,
             {{"SpriteSetup_tournament.data", std::string("TournamentResourceSetup hint=") + target},
              {std::string(target) + ".template", std::string(target) + "\n"}}});
    OpenRoom("");
    const Ref<TournamentsManager> tournament = TournamentsManager::Instance();
    const auto state = std::static_pointer_cast<TournamentsControllerState>(
        GameState::Instance().Get<TournamentsController>().Save());
    std::string seen;
    for (const TournamentTarget target : {TournamentTarget::Dishes, TournamentTarget::Visitors}) {
        state->CurrentTournamentTarget = target;
        tournament->GetCustomHintWindow().Then([&](const TournamentsManager::View& hint) {
            seen += (hint ? hint->Root()->Name() : "none") + " ";
        });
        Run(1);
    }
    EXPECT_EQ(seen, "dishes visitors ");
}

TEST_F(OfTournaments, TheSceneHearsOfStarTournamentsAndTheirRounds) {
    OpenRoom("");
    const Ref<StarTournamentManager> tournament = StarTournamentManager::Instance();
    std::string heard;
    const std::pair<Tarvik::EventBus<>&, char> buses[]{
        {tournament->OnEventStarted, 's'},       {tournament->OnTimeEnded, 't'},
        {tournament->OnEventCompleted, 'c'},     {tournament->OnSubTournamentStarted, 'S'},
        {tournament->OnSubTournamentEnded, 'E'}, {tournament->OnSubTournamentTimeEnded, 'T'},
        {tournament->OnRatingUpdated, 'r'}};
    for (const auto& [bus, sign] : buses) bus.Subscribe(this, [&heard, sign] { heard += sign; });
    StarTournamentController& stars = GameState::Instance().Get<StarTournamentController>();
    for (const auto& state : Engine::TableOf<StarTournamentStateEnum>().Rows)
        stars.OnEventStateChanged.Fire(static_cast<StarTournamentStateEnum>(state.Value));
    EXPECT_EQ(heard, "sStcc") << "it is active while a round runs";
    for (const auto& state : Engine::TableOf<TournamentStateEnum>().Rows)
        stars.OnSubTournamentStateChanged.Fire(static_cast<TournamentStateEnum>(state.Value));
    EXPECT_EQ(heard, "sStccSTEE");
    for (const char* type : {"star", "simple"})
        Tarvik::EventManager::Fire(Tournament_ScoresUpdated{"round", type});
    EXPECT_EQ(heard, "sStccSTEEr");
}
