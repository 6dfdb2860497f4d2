#include "game/cloud/boards/LeaderboardService.h"
#include "game/cloud/boards/TournamentService.h"
#include "tests/services/CloudTalk.h"

using namespace Zadodir;
using Engine::Json;

namespace {

// The game is Ben's. Anna is somewhere else.
struct OfCloudServices : CloudTalk {
    Tarvik::LibraryJsonSerializer Serializer;

    OfCloudServices() {
        SignIn(Anna);
        SignIn(Ben);
        Ask(Anna, "BrainCloudPlayerState", "UpdateName", "{'name':'Anna'}");
    }
    std::string IdOf(const Services::LocalCloud& player) { return player.Identity().ProfileId; }

    template <class T>
    auto Answer(const Engine::Promise<T>& promise) {
        Run(0.2f);
        return promise.Result();
    }
    template <class T>
    int32_t Refusal(const Engine::Promise<T>& promise) {
        try {
            Answer(promise);
        } catch (const BrainCloudException& refusal) {
            return refusal.Code;
        }
        return 0;
    }
    // "Anna 8, Ben 5"
    template <class Score>
    static std::string Told(const std::vector<Score>& scores) {
        std::string told;
        for (const Score& each : scores)
            told += Engine::Format("{0}{1} {2}", told.empty() ? "" : ", ",
                                   each.name.empty() ? "Ben" : each.name, Shown(each.score));
        return told;
    }
    static std::string Shown(const std::optional<int64_t>& score) {
        return score ? Engine::ToText(*score) : "-";
    }
};

}  // namespace

TEST_F(OfCloudServices, BoardsShowWhoIsWhere) {
    const LeaderboardService boards(Serializer);
    const auto down = SortOrder::HIGH_TO_LOW, up = SortOrder::LOW_TO_HIGH;
    Ask(Anna, "BrainCloudPlayerState", "UpdateSummaryFriendData", "{'jsonSummaryData':{'level':[7]}}");
    Ask(Anna, "BrainCloudSocialLeaderboard", "PostScoreToLeaderboard", "{'leaderboardId':'b','score':8}");
    Answer(boards.PostScoreToLeaderboard("b", 5'000'000'000));
    Answer(boards.PostScoreToLeaderboard("b", -4'999'999'995));

    const PlayerLeaderboard page =
        Answer(boards.GetPlayerGlobalLeaderboardPageByVersion("b", 0, 9, -1, down));
    EXPECT_EQ(Told(page.leaderboard), "Anna 8, Ben 5");
    EXPECT_EQ(page.versionId, 1);
    EXPECT_EQ(page.leaderboard[1].playerId, IdOf(Ben));
    EXPECT_EQ(page.leaderboard[1].rank, 2);
    EXPECT_EQ(page.leaderboard[0].summaryFriendData.ToText(), "{\"level\":[7]}") << "odd as it is";
    EXPECT_EQ(Told(Answer(boards.GetLatestPlayerGlobalLeaderboardPage("b", 0, 1, up)).leaderboard), "Ben 5");
    EXPECT_EQ(Told(Answer(boards.GetLatestPlayerGlobalLeaderboardView("b", 0, 0, down)).leaderboard),
              "Ben 5");
    const PlayerLeaderboard view = Answer(boards.GetPlayerGlobalLeaderboardViewByVersion("b", 1, 0, 1, down));
    EXPECT_EQ(Told(view.leaderboard), "Anna 8, Ben 5");
    EXPECT_EQ(Refusal(boards.GetPlayerGlobalLeaderboardViewByVersion("b", 1, 0, 2, down)),
              Services::CloudReason::Refused);

    Ask(Ben, "BrainCloudFriend", "AddFriends", "{'profileIds':['" + IdOf(Anna) + "']}");
    EXPECT_EQ(Answer(boards.RemovePlayerScore("b", -1)).numScoresRemoved, 1);
    EXPECT_EQ(Told(Answer(boards.GetLatestSocialLeaderboard("b")).social_leaderboard), "Anna 8, Ben -");
    EXPECT_EQ(Told(Answer(boards.GetSocialLeaderboardByVersion("b", 1)).social_leaderboard), "Anna 8, Ben -");
}

TEST_F(OfCloudServices, BoardsAreMadeByTheFirstPost) {
    const LeaderboardService boards(Serializer);
    for (int64_t score : {7, 3}) {
        Answer(boards.PostScoreToDynamicLeaderboard("best", score));
        Answer(boards.PostScoreToDynamicLeaderboard("daily", score, LeaderboardType::CUMULATIVE,
                                                    RotationType::DAILY, Engine::DateTime({.Year = 2000}),
                                                    2));
    }
    const auto scoreOn = [&](const char* board) {
        return Told(Answer(boards.GetLatestPlayerGlobalLeaderboardView(board, 0, 0, SortOrder::HIGH_TO_LOW))
                        .leaderboard);
    };
    EXPECT_EQ(scoreOn("best"), "Ben 7");
    EXPECT_EQ(scoreOn("daily"), "Ben 3") << "its first day was over long ago";
    Ben.PassTime(86400);
    const LeaderboardVersions versions = Answer(boards.GetGlobalLeaderboardVersions("daily"));
    ASSERT_EQ(versions.versions.size(), 2u) << "no more are kept";
    EXPECT_EQ(versions.versions.back().versionId, 3);
    EXPECT_EQ(versions.rotationType, "DAILY");
}

TEST_F(OfCloudServices, TournamentsPutPlayersIntoDivisions) {
    const TournamentService tournaments(Serializer);
    const LeaderboardService boards(Serializer);
    const auto now = [] { return Engine::DateTime(Engine::Clock::Current().UtcTicks()); };
    const std::string set = "League1_SubLeague1";
    EXPECT_FALSE(Answer(tournaments.GetMyDivisions()).ACTIVE.Contains(set));
    EXPECT_EQ(Refusal(tournaments.JoinDivision(set, "NoTemplate", 0)),
              Services::CloudReason::TournamentNotAssociated);
    const std::string division = Answer(tournaments.JoinDivision(set, "PlayerTournamentTemplate", 0));
    EXPECT_EQ(*Answer(tournaments.GetMyDivisions()).ACTIVE.Find(set), std::vector{division});
    EXPECT_EQ(Answer(boards.GetGlobalLeaderboardVersions(division)).versions.front().versionId, 1);

    Answer(tournaments.PostTournamentScore(division, 50, now()));
    const auto all =
        Answer(tournaments.PostTournamentScoreWithResults(division, 60, now(), SortOrder::HIGH_TO_LOW))
            .scores;
    EXPECT_EQ(all.size(), 30u);
    const auto own = std::ranges::find(all, IdOf(Ben), &PlayerLeaderboardScore::playerId);
    ASSERT_NE(own, all.end());
    EXPECT_EQ(own->score, 110);
    EXPECT_EQ(own->rank, own - all.begin() + 1);
    Json note;
    note["dish"] = "tea";
    const auto alone = Answer(
        tournaments.PostTournamentScoreWithResults(division, 1, now(), SortOrder::HIGH_TO_LOW, 0, 0, note));
    ASSERT_EQ(alone.scores.size(), 1u);
    EXPECT_EQ(alone.scores[0].data.ToText(), note.ToText());

    EXPECT_EQ(Refusal(tournaments.PostTournamentScore(division, 1, now() + 8 * Engine::TicksPerDay)),
              Services::CloudReason::TournamentNotAssociated);
    EXPECT_EQ(Refusal(tournaments.PostTournamentScore(set + "^77", 1, now())),
              Services::CloudReason::NotInDivision);
}
