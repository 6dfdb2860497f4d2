#include "engine/platform/Device.h"
#include "game/cloud/CloudController.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/meta/events/star_tournament/LeaderboardWrapper.h"
#include "game/meta/events/tournaments/BaseTournamentWrapper.h"
#include "game/meta/events/tournaments/TournamentServiceHandler.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Calendar.h"
#include "services/cloud/local/CloudCall.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using Engine::Json;
using Services::CloudAnswers;
using Services::CloudFolder;

namespace {

struct OfTournamentCloud : PlainGame {
    static constexpr int64_t Hour = 3600 * 1000;
    static constexpr const char *Board = "st_lb_global", *Division = "S^1";

    Services::LocalCloud Cloud;
    std::shared_ptr<BaseTournamentState> State = std::make_shared<BaseTournamentState>();
    std::shared_ptr<LeaderboardState> Place = std::make_shared<LeaderboardState>();
    std::shared_ptr<LeaderboardLocalStorage> Known = std::make_shared<LeaderboardLocalStorage>();
    int64_t Begin = 0;

    void SetUp() override {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        GameState::TryCreate();
        Run(0.5f);
        Begin = Tarvik::TimeUtils::ConvertToUnixMsTimestamp(Now()) - Hour;
        BeginBoards(Begin);
        Place->LeaderboardName = Board;
    }
    static Engine::DateTime Now() {
        return GameState::Instance().Get<TimeController>().CleanInterpolatedTime();
    }
    static void BeginBoards(int64_t start) {
        for (const char* name : {"StarTournamentTemplate", Board})
            Services::CloudCalendar::Set(name, {{start, start + 24 * Hour}});
    }

    static std::unique_ptr<TournamentServiceHandler> Handler() {
        return std::make_unique<TournamentServiceHandler>(
            BrothwickContext::Instance().JsonSerializer(), 10.0f, 20.0f, [] { return "S"; },
            "StarTournamentTemplate");
    }
    std::shared_ptr<BaseTournamentWrapper> Tournament() const {
        auto info = std::make_shared<BaseEventInfo>();
        info->EndTime = Tarvik::TimeUtils::ConvertFromUnixMsTimestamp(Begin + 24 * Hour);
        return std::make_shared<BaseTournamentWrapper>(State, info,
                                                       std::make_shared<TournamentLocalStorage>());
    }
    std::unique_ptr<LeaderboardWrapper> Global(
        LeaderboardViewType view = LeaderboardViewType::TopAndPlayer) const {
        return std::make_unique<LeaderboardWrapper>(
            BrothwickContext::Instance().JsonSerializer(), Place, Known,
            LeaderboardWrapper::Settings{.ViewType = view,
                                         .PostScoreCooldown = 10,
                                         .ReceiveScoreCooldown = 20,
                                         .StartTime = Tarvik::TimeUtils::ConvertFromUnixMsTimestamp(Begin)});
    }

    static int64_t ScoreOn(const char* board) {
        const Json record = CloudFolder::Read("boards", board);
        const Json* own = record.Find("versions")
                              ->GetItems()
                              .back()
                              .Find("scores")
                              ->Find(GameState::Instance().Get<CloudController>().UserId());
        return own ? Services::NumberAt(*own, "score") : 0;
    }
    void Win(int32_t score) const {
        State->LocalScore += score;
        State->PendingScore += score;
    }
    void Join(TournamentServiceHandler& handler) {
        const auto found = handler.ReceiveDivisionLeaderboardId();
        EXPECT_TRUE(handler.IsJoinDivisionRequestInProgress());
        Run(0.5f);
        State->DivisionLeaderboard = found.Result().LeaderboardId;
        State->LeaderboardVersion = found.Result().LeaderboardVersion;
        EXPECT_FALSE(handler.IsJoinDivisionRequestInProgress());
    }
    void Answer(CloudAnswers answers) { Cloud.Mood.Answers = answers; }
};

}  // namespace

// ---- A division --------------------------------------------------------------------------------------

TEST_F(OfTournamentCloud, TheFirstScoreGoesToTheDivisionThatWasFound) {
    const auto handler = Handler();
    Join(*handler);
    EXPECT_EQ(State->DivisionLeaderboard, Division);
    EXPECT_EQ(State->LeaderboardVersion, 1);
    EXPECT_FALSE(handler->CanPassJoinDivisionCooldown());
    Join(*handler);
    EXPECT_EQ(State->DivisionLeaderboard, Division) << "nobody joins twice";

    Win(50);
    const auto tournament = Tournament();
    int32_t pendingWhenTold = 0;
    handler->PostScores(tournament).Then([&](const TournamentServiceHandler::Scores& scores) {
        EXPECT_TRUE(handler->IsPostScoresRequestInProgress());
        EXPECT_EQ(scores.Tournament, tournament);
        const std::string id = GameState::Instance().Get<CloudController>().UserId();
        EXPECT_EQ(std::ranges::count(scores.Players, id, &PlayerLeaderboardScore::playerId), 1);
        pendingWhenTold = State->PendingScore;
    });
    Win(7);  // while the first post is running
    Run(1);
    EXPECT_EQ(pendingWhenTold, 57);
    EXPECT_EQ(ScoreOn(Division) + State->PendingScore, 57);
    EXPECT_FALSE(handler->IsPostScoresRequestInProgress());
    EXPECT_FALSE(handler->CanPassPostCooldown());
    handler->ResetPostScoreCooldown();
    EXPECT_TRUE(handler->CanPassPostCooldown());
    EXPECT_FALSE(handler->CanPassJoinDivisionCooldown());

    const auto read = handler->UpdateDivisionScores(tournament);
    EXPECT_TRUE(handler->IsUpdateScoresInProgress());
    Run(0.5f);
    EXPECT_GE(read.Result().Players.size(), 2) << "others are there, too";
    EXPECT_FALSE(handler->CanPassUpdateScoresCooldown());
    handler->ForceUpdateInfo();
    EXPECT_TRUE(handler->CanPassUpdateScoresCooldown() && handler->CanPassJoinDivisionCooldown());
}

TEST_F(OfTournamentCloud, NothingIsLostOrCountedTwiceInADivision) {
    auto handler = Handler();
    Join(*handler);
    const auto post = [&](CloudAnswers answers) {
        Answer(answers);
        const auto posted = handler->PostScores(Tournament());
        Run(1);
        const bool isWaiting = handler->IsPostScoresRequestInProgress();
        Answer(CloudAnswers::Fine);
        Run(60);
        EXPECT_FALSE(handler->IsPostScoresRequestInProgress()) << Engine::EnumName(answers);
        EXPECT_FALSE(posted.IsPending());
        return isWaiting;
    };
    const auto expectAll = [&](const char* why) {
        post(CloudAnswers::Fine);
        EXPECT_EQ(State->PendingScore, 0) << why;
        EXPECT_EQ(ScoreOn(Division), State->LocalScore) << why;
    };
    Win(50);
    expectAll("at first");
    for (const CloudAnswers answers : {CloudAnswers::Failing, CloudAnswers::Garbled, CloudAnswers::Away}) {
        Win(10);
        post(answers);
        EXPECT_EQ(State->PendingScore, 10) << Engine::EnumName(answers);
        Win(1);
        expectAll(Engine::EnumName(answers).data());
    }
    Win(10);
    EXPECT_TRUE(post(CloudAnswers::Lost));
    EXPECT_EQ(ScoreOn(Division), State->LocalScore) << "it has arrived, but nobody has heard of it";
    EXPECT_EQ(State->PendingScore, 10);
    Win(5);
    expectAll("after a lost answer");

    Win(20);
    Answer(CloudAnswers::Lost);
    handler->PostScores(Tournament());
    Run(1);
    handler = Handler();  // as if the game had been killed while it waited for the answer
    Answer(CloudAnswers::Fine);
    expectAll("in the next game");

    Cloud.Mood.Count = 2;
    Win(20);
    expectAll("when each answer comes twice");
}

TEST_F(OfTournamentCloud, ALateAnswerToAPostChangesNothingMore) {
    const auto handler = Handler();
    Join(*handler);
    Win(1);
    handler->PostScores(Tournament());
    Run(1);
    Win(30);
    Cloud.Mood.Delay = 40;
    handler->PostScores(Tournament());
    Run(35);
    Cloud.Mood.Delay = 0;
    EXPECT_FALSE(handler->IsPostScoresRequestInProgress());
    handler->PostScores(Tournament());
    Run(1);
    Win(8);
    Run(10);
    EXPECT_EQ(State->PendingScore, 8);
    EXPECT_EQ(ScoreOn(Division), 31);
}

TEST_F(OfTournamentCloud, ScoresOfTheLastMinuteAreDatedWithinTheTournament) {
    const auto handler = Handler();
    Join(*handler);
    Win(5);
    Cloud.PassTime(23 * 3600 + 60);
    GameState::Instance().Get<TimeController>().PassServerTime(23 * 3600 + 60);
    handler->PostScores(Tournament());
    Run(1);
    EXPECT_EQ(ScoreOn(Division), 5);
}

TEST_F(OfTournamentCloud, WithoutATournamentOneWaitsLonger) {
    const auto handler = Handler();
    Services::CloudCalendar::Set("StarTournamentTemplate", {{Begin - 9 * Hour, Begin - 8 * Hour}});
    const auto refused = handler->ReceiveDivisionLeaderboardId();
    Run(1);
    EXPECT_EQ(refused.State(), Engine::PromiseState::Rejected);
    Run(57);
    EXPECT_FALSE(handler->CanPassJoinDivisionCooldown());
    Run(4);
    EXPECT_TRUE(handler->CanPassJoinDivisionCooldown()) << "after six cooldowns";
}

// ---- The leaderboard of all players ------------------------------------------------------------------

TEST_F(OfTournamentCloud, NothingIsLostOrCountedTwiceOnTheBoardForEverybody) {
    auto board = Global();
    int32_t all = 0;
    const auto win = [&](int32_t score, CloudAnswers answers, const char* why) {
        Answer(answers);
        all += score;
        board->AddScore(score, true, true);
        Run(2);
        Answer(CloudAnswers::Fine);
        Run(60);
        EXPECT_EQ(board->Score() + board->PendingScore(), all) << why;
    };
    const auto expectAll = [&](const char* why) {
        board->UpdateAndPostPending();
        Run(11);  // until the next post is allowed
        EXPECT_EQ(ScoreOn(Board), all) << why;
        EXPECT_EQ(board->Score(), all) << why;
        EXPECT_EQ(board->PendingScore(), 0) << why;
    };
    win(100, CloudAnswers::Fine, "at first");
    expectAll("at first");
    win(10, CloudAnswers::Failing, "refused");
    expectAll("refused");
    win(10, CloudAnswers::Lost, "lost");
    EXPECT_EQ(ScoreOn(Board), all);
    expectAll("lost");
    win(10, CloudAnswers::Lost, "lost, and then looked at");
    board->UpdateScores();
    Run(2);
    expectAll("lost, and then looked at");

    Answer(CloudAnswers::Lost);
    board->AddScore(30, true, true);
    all += 30;
    Run(1);
    board = Global();  // as if the game had been killed while it waited for the answer
    Answer(CloudAnswers::Fine);
    expectAll("in the next game");

    board->AddScore(5, true, true);
    board->AddScore(6, true, true);  // too early for a post of its own
    all += 11;
    Run(2);
    EXPECT_EQ(board->PendingScore(), 6);
    expectAll("both");
}

TEST_F(OfTournamentCloud, ThePlayerIsShownWhereverTheyAre) {
    auto board = Global();
    Cloud.PassTime(23 * 3600);
    board->AddScore(1, true, true);
    Run(2);
    const std::string id = GameState::Instance().Get<CloudController>().UserId();
    const auto ends = [&] { return board->ScoresDivision()->Places.back(); };
    EXPECT_EQ(board->ScoresDivision()->Places.size(), 51);
    EXPECT_EQ(ends()->BrainCloudId, id);
    EXPECT_EQ(board->PlayerRank(), ends()->Rank);
    EXPECT_EQ(board->PlayerRank(), 121);
    board->UpdateSeenRank();

    Run(11);
    board->AddScore(1'000'000, true, true);
    Run(2);
    EXPECT_EQ(board->PlayerRank(), 1);
    EXPECT_EQ(board->LastSeenRank(), 121);
    EXPECT_EQ(board->ScoresDivision()->Places.size(), 50);

    board = Global();
    EXPECT_EQ(board->ScoresDivision()->Places.size(), 50) << "as it was known last";
}

TEST_F(OfTournamentCloud, OddEntriesAreSkipped) {
    struct OddCloud final : Services::Cloud {
        void Initialize(const Services::CloudSettings&) override {}
        bool IsAuthenticated() const override { return true; }
        Services::CloudIdentity Identity() const override { return {.ProfileId = "me"}; }
        void SetIdentity(const Services::CloudIdentity&) override {}
        void Reset() override {}
        bool IsRealTimeEnabled() const override { return false; }
        void Send(const std::string&, const std::string&, const Json&, const Success& success,
                  const Failure&) override {
            success(
                R"({"status": 200, "data": {"versionId": 3, "versions": [{"versionId": 3}], "leaderboard": [
                {"playerId": "a", "rank": 1, "score": 99999999999, "summaryFriendData": {"daily_crown": "?"}},
                {"playerId": "a", "rank": 2, "score": 7},
                {"playerId": "me", "rank": 3, "score": 6}]}})");
        }
    } odd;
    const auto board = Global();
    board->UpdateScores();
    Run(0.2f);
    ASSERT_TRUE(board->ScoresDivision());
    EXPECT_EQ(board->ScoresDivision()->Places.size(), 2);
    EXPECT_EQ(board->ScoresDivision()->Places[0]->Scores, INT32_MAX);
    EXPECT_EQ(board->ScoresDivision()->Places[0]->CrownLevel, -1);
    EXPECT_EQ(board->PlayerRank(), 3);
    EXPECT_EQ(Place->LeaderboardVersion, 3);
}

TEST_F(OfTournamentCloud, WhatComesTooLateCountsForNoOtherTournament) {
    const auto board = Global();
    board->AddScore(40, true, true);
    Run(2);
    EXPECT_EQ(Place->LeaderboardVersion, 1);
    board->AddScore(5, false, false);
    Cloud.PassTime(48 * 3600);
    BeginBoards(Begin + 47 * Hour);
    Run(601);
    board->UpdateAndPostPending();
    Run(2);
    EXPECT_EQ(board->PendingScore(), 0);
    EXPECT_EQ(board->Score(), 40);
    EXPECT_EQ(Place->LeaderboardVersion, 1) << "the player's place is the one on the old board";

    // The board has no version from three years ago.
    for (const int64_t yearsAgo : {0, 3}) {
        Begin -= yearsAgo * 365 * 24 * Hour;
        *Place = {.LeaderboardName = Board, .PendingScore = 70};  // all points were won without a network
        const auto never = Global();
        never->UpdateAndPostPending();
        Run(2);
        EXPECT_EQ(never->PendingScore(), 0);
        EXPECT_LE(ScoreOn(Board), 40) << "that is of the tournament before";
    }
}
