/*
 * Runs the services for leaderboards, tournaments, groups, friends and chat against a local cloud
 * with two players. Ben's calls go through the services under test, while Anna's go straight to
 * the cloud as raw requests, so that Ben sees what somebody else has done. A service returns a
 * promise, and Answer runs the game briefly and takes the result, which throws if the cloud
 * refused. Ids, versions and scores build up within a test, so the order of the calls matters. The
 * chat tests also call Update over and over, because messages and reconnecting depend on it.
 */
#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/cloud/boards/LeaderboardService.h"
#include "game/cloud/boards/TournamentService.h"
#include "game/cloud/friends/ChatService.h"
#include "game/cloud/friends/FriendService.h"
#include "game/cloud/groups/CustomGroupService.h"
#include "game/cloud/groups/GroupService.h"
#include "services/cloud/local/Entities.h"
#include "tests/services/CloudTalk.h"

using namespace Zadodir;
using Engine::Json;

namespace {

// Ben plays this game; Anna plays on another device.
struct OfCloudServices : CloudTalk {
    Tarvik::LibraryJsonSerializer Serializer;

    // Both have to be signed in before anything is asked of them. Only Anna gets a name, and Told
    // relies on that.
    OfCloudServices() {
        SignIn(Anna);
        SignIn(Ben);
        Ask(Anna, "BrainCloudPlayerState", "UpdateName", "{'name':'Anna'}");
    }
    std::string IdOf(const Services::LocalCloud& player) { return player.Identity().ProfileId; }

    template <class T>
    auto Answer(const Engine::Promise<T>& promise) {
        // Result() throws the exception of a rejected promise, so a bare Answer(...) in a test
        // also checks that the call succeeded.
        Run(0.2f);
        return promise.Result();
    }
    template <class T>
    int32_t Refusal(const Engine::Promise<T>& promise) {
        // Gives the cloud's code for a refusal and 0 for success. Exceptions of other types pass
        // through and fail the test.
        try {
            Answer(promise);
        } catch (const BrainCloudException& refusal) {
            return refusal.Code;
        }
        return 0;
    }
    // The scores as a text, such as "Anna 8, Ben 5".
    template <class Score>
    static std::string Told(const std::vector<Score>& scores) {
        std::string told;
        for (const Score& each : scores)
            told += Engine::Format("{0}{1} {2}", told.empty() ? "" : ", ",
                                   each.name.empty() ? "Ben" : each.name, Shown(each.score));
        return told;
    }
    static std::string Shown(const std::optional<int64_t>& score) {
        // A player without a score is shown as "-", which differs from a score of 0.
        return score ? Engine::ToText(*score) : "-";
    }
};

}  // namespace

TEST_F(OfCloudServices, BoardsShowWhoIsWhere) {
    const LeaderboardService boards(Serializer);
    const auto down = SortOrder::HIGH_TO_LOW, up = SortOrder::LOW_TO_HIGH;
    Ask(Anna, "BrainCloudPlayerState", "UpdateSummaryFriendData", "{'jsonSummaryData':{'level':[7]}}");
    Ask(Anna, "BrainCloudSocialLeaderboard", "PostScoreToLeaderboard", "{'leaderboardId':'b','score':8}");
    // Neither number fits into 32 bits. The board adds them up: 5,000,000,000 - 4,999,999,995 = 5.
    Answer(boards.PostScoreToLeaderboard("b", 5'000'000'000));
    Answer(boards.PostScoreToLeaderboard("b", -4'999'999'995));

    const PlayerLeaderboard page =
        Answer(boards.GetPlayerGlobalLeaderboardPageByVersion("b", 0, 9, -1, down));
    EXPECT_EQ(Told(page.leaderboard), "Anna 8, Ben 5");
    EXPECT_EQ(page.versionId, 1);
    EXPECT_EQ(page.leaderboard[1].playerId, IdOf(Ben));
    EXPECT_EQ(page.leaderboard[1].rank, 2);
    EXPECT_EQ(page.leaderboard[0].summaryFriendData.ToText(), "{\"level\":[7]}") << "odd as it is";
    // Rising order puts Ben's 5 before Anna's 8, and this range holds just the first score.
    EXPECT_EQ(Told(Answer(boards.GetLatestPlayerGlobalLeaderboardPage("b", 0, 1, up)).leaderboard), "Ben 5");
    EXPECT_EQ(Told(Answer(boards.GetLatestPlayerGlobalLeaderboardView("b", 0, 0, down)).leaderboard),
              "Ben 5");
    const PlayerLeaderboard view = Answer(boards.GetPlayerGlobalLeaderboardViewByVersion("b", 1, 0, 1, down));
    EXPECT_EQ(Told(view.leaderboard), "Anna 8, Ben 5");
    // Differs from the call before only in the last number, 2 in place of 1, and is refused for
    // it.
    EXPECT_EQ(Refusal(boards.GetPlayerGlobalLeaderboardViewByVersion("b", 1, 0, 2, down)),
              Services::CloudReason::Refused);

    // The social boards list the player and his friends, so Anna has to be a friend to appear
    // there.
    Ask(Ben, "BrainCloudFriend", "AddFriends", "{'profileIds':['" + IdOf(Anna) + "']}");
    EXPECT_EQ(Answer(boards.RemovePlayerScore("b", -1)).numScoresRemoved, 1);
    // Ben stays on the list after his score is removed, only without a score.
    EXPECT_EQ(Told(Answer(boards.GetLatestSocialLeaderboard("b")).social_leaderboard), "Anna 8, Ben -");
    EXPECT_EQ(Told(Answer(boards.GetSocialLeaderboardByVersion("b", 1)).social_leaderboard), "Anna 8, Ben -");
}

TEST_F(OfCloudServices, BoardsAreMadeByTheFirstPost) {
    const LeaderboardService boards(Serializer);
    // "best" keeps the higher of the two scores, 7. "daily" adds scores up within a version, but
    // its first day began in 2000 and had ended, so the 3 went into the next version and stands
    // alone instead of making 10.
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
    // One more day, in seconds. It opens version 3, and as only two versions are kept, version 1
    // is gone.
    Ben.PassTime(86400);
    const LeaderboardVersions versions = Answer(boards.GetGlobalLeaderboardVersions("daily"));
    ASSERT_EQ(versions.versions.size(), 2u) << "no more are kept";
    EXPECT_EQ(versions.versions.back().versionId, 3);
    EXPECT_EQ(versions.rotationType, "DAILY");
}

TEST_F(OfCloudServices, TournamentsPutPlayersIntoDivisions) {
    const TournamentService tournaments(Serializer);
    const LeaderboardService boards(Serializer);
    const auto now = [] { return Engine::Clock::Current().Utc(); };
    const std::string set = "League1_SubLeague1";
    EXPECT_FALSE(Answer(tournaments.GetMyDivisions()).ACTIVE.Contains(set));
    EXPECT_EQ(Refusal(tournaments.JoinDivision(set, "NoTemplate", 0)),
              Services::CloudReason::TournamentNotAssociated);
    // The answer is the id of the division, which is also the id of its leaderboard, as the calls
    // below use it.
    const std::string division = Answer(tournaments.JoinDivision(set, "PlayerTournamentTemplate", 0));
    EXPECT_EQ(*Answer(tournaments.GetMyDivisions()).ACTIVE.Find(set), std::vector{division});
    EXPECT_EQ(Answer(boards.GetGlobalLeaderboardVersions(division)).versions.front().versionId, 1);

    Answer(tournaments.PostTournamentScore(division, 50, now()));
    const auto all =
        Answer(tournaments.PostTournamentScoreWithResults(division, 60, now(), SortOrder::HIGH_TO_LOW))
            .scores;
    // The division is full of other players, so Ben has to be looked up by his id.
    EXPECT_EQ(all.size(), 30u);
    const auto own = std::ranges::find(all, IdOf(Ben), &PlayerLeaderboardScore::playerId);
    ASSERT_NE(own, all.end());
    // Both posts count: 50 + 60. Ranks start at 1, hence the position in the list plus one.
    EXPECT_EQ(own->score, 110);
    EXPECT_EQ(own->rank, own - all.begin() + 1);
    Json note;
    note["dish"] = "tea";
    const auto alone = Answer(
        tournaments.PostTournamentScoreWithResults(division, 1, now(), SortOrder::HIGH_TO_LOW, 0, 0, note));
    ASSERT_EQ(alone.scores.size(), 1u);
    EXPECT_EQ(alone.scores[0].data.ToText(), note.ToText());

    // Eight days ahead lies outside the time of the tournament. The code is the same as for an
    // unknown template.
    EXPECT_EQ(Refusal(tournaments.PostTournamentScore(division, 1, now() + 8 * Engine::TicksPerDay)),
              Services::CloudReason::TournamentNotAssociated);
    // The set exists, but Ben never joined a division with this number.
    EXPECT_EQ(Refusal(tournaments.PostTournamentScore(set + "^77", 1, now())),
              Services::CloudReason::NotInDivision);
}

TEST(CloudSearches, AreWrittenAsTheCloudReadsThem) {
    using Search = SearchCriteria;
    // In names its field itself, while a comparison is only a condition and needs Field around it.
    // Without Field it stands bare, as the $lte below does.
    const Json a = Search::In("f", {"a", "b"}), b = Search::Field{"level", Search::GreaterOrEquals(5)};
    EXPECT_EQ(a.ToText(), R"({"f":{"$in":["a","b"]}})");
    // An empty list of conditions is written out as an empty list and not left out.
    EXPECT_EQ(Search::Or({}).ToText(), R"({"$or":[]})");
    EXPECT_EQ(Search::Or({a, Search::And({b, Search::LessOrEquals(-1)})}).ToText(),
              R"({"$or":[{"f":{"$in":["a","b"]}},{"$and":[{"level":{"$gte":5}},{"$lte":-1}]}]})");
}

// ---- Groups ------------------------------------------------------------------------------------------

TEST_F(OfCloudServices, GroupsAreFoundJoinedAndRun) {
    GroupService groups(Serializer);
    // Has to come before the event is fired, since the service learns the player's country from
    // the login and puts it into the groups he creates.
    groups.Init();
    Tarvik::EventManager::Fire(BrainCloudLoginSuccess{.UserInfo = {.countryCode = "US"}});
    Answer(groups.CreateGroup("Tea (at five)", 3, groups.DefaultGroupType, false, "English", "cup"));
    // Creating a group puts it into the cache under its id, but without the details, so HasInfo is
    // still false.
    const auto tea = groups.TryGetCachedGroup("1");
    ASSERT_TRUE(tea);
    EXPECT_EQ(tea->summaryData.countryCode, "US");
    EXPECT_FALSE(tea->HasInfo);

    // The group was created closed, so joining only leaves a request that Ben has to answer.
    Ask(Anna, "BrainCloudGroup", "JoinGroup", "{'groupId':'1'}");
    // Compares the pointers: the answer fills the cached record in place, which is why tea shows
    // the new details from here on.
    EXPECT_EQ(Answer(groups.RequestFullGroupInfo("1")), tea) << "everybody shares one record";
    EXPECT_EQ(tea->pendingMembers.Find(IdOf(Anna))->pendingReason, "REQUESTING");
    Answer(groups.RespondToGroupJoinRequest("1", IdOf(Anna), false));
    // The refusal has used up the first request, so Anna needs a second one before she can be
    // accepted.
    Ask(Anna, "BrainCloudGroup", "JoinGroup", "{'groupId':'1'}");
    Answer(groups.RespondToGroupJoinRequest("1", IdOf(Anna), true));
    Answer(groups.ChangeMemberRole("1", IdOf(Anna), GroupRole::Admin));
    EXPECT_EQ(Answer(groups.CreateEventEntry("1", "fair")).group_event_entry.status,
              GroupEventStatus::Started);
    // The new role and the event reach tea only through another request.
    Answer(groups.RequestFullGroupInfo("1"));
    EXPECT_EQ(tea->members.Find(IdOf(Anna))->role, "ADMIN");
    // Ben and Anna.
    EXPECT_EQ(tea->data.event_metadata.events.Find("fair")->members_count, 2);
    // The changes since creation have raised the version, so 1 is out of date. The next call
    // passes the version that has just been read.
    EXPECT_EQ(Refusal(groups.UpdateGroupSummary("1", 1, {})), Services::CloudReason::EntityVersionMismatch);
    Answer(groups.UpdateGroupSummary("1", int32_t(tea->version), {.language = "German"}));
    Answer(groups.SetGroupOpen("1", true));
    Answer(groups.UpdateGroupName("1", "Coffee"));
    const auto own = Answer(groups.GetMyGroups());
    ASSERT_EQ(own.groups.size(), 1u);
    EXPECT_EQ(own.groups[0].name, "Coffee");
    EXPECT_EQ(own.groups[0].summaryData.language, "German");
    // GetMyGroups returns records of its own and doesn't touch the cached one.
    EXPECT_EQ(tea->name, "Tea (at five)") << "until it is read again";

    Answer(groups.RemoveGroupMember("1", IdOf(Anna)));
    // Nobody has invited Anna here, and the call still succeeds.
    Answer(groups.CancelGroupInvitation("1", IdOf(Anna)));
    // The group was opened above, so joining takes effect at once, without a request.
    EXPECT_EQ(Answer(groups.JoinGroup("1")).joinResult, "JOINED");
    // Version -1 is accepted whatever the group's version is by now. Afterwards there is no group
    // left to leave.
    Answer(groups.DeleteGroup("1", -1));
    EXPECT_EQ(Refusal(groups.LeaveGroup("1")), Services::CloudReason::Refused);
}

TEST_F(OfCloudServices, GroupsAreKeptInMind) {
    GroupService groups(Serializer);
    // Anna creates these groups, so Ben can find them without being a member. Doubled braces in
    // the format stand for single ones in the text.
    for (const char* name : {"Tea (green)", "Tea (black)", "Coffee"})
        Ask(Anna, "BrainCloudGroup", "CreateGroup",
            Engine::Format("{{'name':'{0}','groupType':'Clan','isOpenGroup':true,'jsonSummaryData':{{"
                           "'countryCode':'US','minLevel':4}}}}",
                           name));
    const auto level = [](int32_t most) {
        Json criteria;
        criteria["summaryData.minLevel"] = SearchCriteria::LessOrEquals(most);
        return criteria;
    };
    Json byName;
    byName["name"] = 1;
    const GroupListKey search{"tea (", "US", 1, 10, level(4), byName};
    EXPECT_FALSE(groups.TryGetCachedAvailableGroups(search));
    Answer(groups.RequestAvailableGroups(search));
    // The key is built afresh, so the cached list is found by the values in the key and not by
    // identity.
    const auto found = groups.TryGetCachedAvailableGroups({"tea (", "US", 1, 10, level(4), byName});
    ASSERT_TRUE(found);
    ASSERT_EQ(found->size(), 2u);
    // The search ignores case and takes the bracket as plain text, so both teas match and "Coffee"
    // doesn't. Sorting by name puts "black" before "green".
    EXPECT_EQ(found->front()->name, "Tea (black)");
    // The page is part of the key, so page 2 counts as not asked for yet.
    EXPECT_FALSE(groups.TryGetCachedAvailableGroups({"tea (", "US", 2, 10, level(4), byName}));
    Answer(groups.RequestAvailableGroups({"", "", 1, 10, level(3)}));
    // The groups ask for level 4, above the limit of 3. An empty result is kept as a list, unlike
    // the missing one for a search that wasn't made.
    EXPECT_TRUE(groups.TryGetCachedAvailableGroups({"", "", 1, 10, level(3)})->empty());
    // Here the object with the name stands in the place of the criteria, and the request is turned
    // down by the call itself.
    EXPECT_THROW(groups.RequestAvailableGroups({"tea", "", 1, 10, byName}), Engine::Error);

    // The player's groups are requested at most once an hour, unless a request has failed or `again` is true.
    const auto count = [&](bool again) {
        try {
            Answer(groups.RequestPlayerGroups(again));
        } catch (const BrainCloudException&) {
        }
        return groups.GetCachedPlayerGroups().size();
    };
    Answer(groups.JoinGroup("1"));
    Ben.Mood.Answers = Services::CloudAnswers::Failing;
    // The request fails and nothing is cached. The failure doesn't start the hour, so the next
    // call asks again and finds one group.
    EXPECT_EQ(count(false), 0u);
    Ben.Mood = {};
    EXPECT_EQ(count(false), 1u);
    Answer(groups.JoinGroup("2"));
    // Ben is in two groups by now, but the answer from a moment ago still holds. Only the forced
    // request brings the second.
    EXPECT_EQ(count(false), 1u);
    EXPECT_EQ(count(true), 2u);
    // This request sets out while the cloud still works. A request of its own for the next call
    // would fail, so its success shows that it shares this one.
    groups.RequestPlayerGroups(true);
    Ben.Mood.Answers = Services::CloudAnswers::Failing;
    EXPECT_NO_THROW(Answer(groups.RequestPlayerGroups(false))) << "it waits for the one on its way";
    groups.ClearCache();
    EXPECT_TRUE(groups.GetCachedPlayerGroups().empty());
}

TEST_F(OfCloudServices, ServicesCanGoBeforeTheAnswerComes) {
    Ask(Anna, "BrainCloudGroup", "CreateGroup",
        "{'name':'Tea','groupType':'Clan','isOpenGroup':true,'jsonSummaryData':{}}");
    // Both services are temporaries and are gone at the end of their statements. The group still
    // arrives, while the connection to the channel ends as cancelled.
    const auto group = GroupService(Serializer).RequestFullGroupInfo("1");
    const auto talk = ChatService(Serializer).ConnectToChannel("clan:1", 9);
    EXPECT_EQ(Answer(group)->name, "Tea");
    EXPECT_THROW(Answer(talk), OperationCancelledException);
}

TEST_F(OfCloudServices, GroupsStandOnBoards) {
    GroupService groups(Serializer);
    const LeaderboardService boards(Serializer);
    const auto down = SortOrder::HIGH_TO_LOW;
    Answer(groups.CreateGroup("Tea", 0, "Clan", true, "", "cup"));
    const auto posted = Answer(boards.PostGroupEventScoresCompetitive("1", "fair", 5'000'000'000));
    // Both kinds of event share the board of the players, and only that one is compared.
    EXPECT_EQ(Answer(boards.PostGroupEventScoresCooperative("1", "fair", 1)).player_leaderboard,
              posted.player_leaderboard);
    Answer(boards.PostGroupEventScores("clanevent/PostGroupEventScores_Competitive", "1", "fair", 1));
    Answer(boards.PostGroupFinalScores("1", 7));
    // Three posts reach this board: the competitive 5,000,000,000, the 1 sent by the script's name
    // and the 1 posted directly. That makes 5,000,000,002. The final score of 7 goes elsewhere.
    const std::string board = posted.group_leaderboard;
    Answer(boards.PostScoreToGroupLeaderboard(board, "1", 1));
    for (const GroupLeaderboard& seen :
         {Answer(boards.GetLatestGroupGlobalLeaderboardPage(board, 0, 9, down)),
          Answer(boards.GetGroupGlobalLeaderboardPageAtVersion(board, 0, 9, 1, down)),
          Answer(boards.GetGroupLeaderboardViewByVersion(board, "1", 1, 1, 1, down))}) {
        ASSERT_EQ(seen.leaderboard.size(), 1u);
        EXPECT_EQ(seen.leaderboard[0].groupName, "Tea");
        EXPECT_EQ(seen.leaderboard[0].score, 5'000'000'002);
        EXPECT_EQ(seen.leaderboard[0].groupSummaryData.iconId, "cup");
    }
    Answer(groups.JoinGroup("1"));
    const std::string players = posted.player_leaderboard;
    // The players' board comes to the same sum by another way: 5,000,000,000 and 1 from the
    // script, and 1 from the cooperative event.
    EXPECT_EQ(Told(Answer(boards.GetLatestGroupSocialLeaderboard(players, "1")).leaderboard),
              "Ben 5000000002");
    EXPECT_EQ(Told(Answer(boards.GetGroupSocialLeaderboardByVersion(players, "1", 1)).leaderboard),
              "Ben 5000000002");
}

TEST_F(OfCloudServices, GroupsHaveARecordThatOthersWrite) {
    const CustomGroupService service(Serializer);
    // A record that doesn't exist gives an empty result and not an exception.
    EXPECT_FALSE(Answer(service.ReadGroupMetadata("1", "group")));
    // Two records are published for the same group, and the first one, with league 3, is the one
    // that is read.
    for (const char* league : {"3", "4"})
        Services::PublishEntity("group",
                                Read(Engine::Format("{{'group_id':'1','league':{0},'events':{{'fair':"
                                                    "{{'status':'started','score':9}}}}}}",
                                                    league)));
    const auto record = Answer(service.ReadGroupMetadata("1", "group"));
    ASSERT_TRUE(record);
    EXPECT_EQ(record->league, 3);
    EXPECT_EQ(record->events.Find("fair")->score, 9);
}

// ---- Friends and talk --------------------------------------------------------------------------------

TEST_F(OfCloudServices, FriendsComeAndGo) {
    const FriendService service(Serializer);
    Answer(service.AddFriends({IdOf(Anna)}));
    // An empty list of friends is accepted too.
    Answer(service.AddFriends({}));
    const PlayerFriends friends = Answer(service.ListFriends(FriendPlatform::All, true));
    ASSERT_EQ(friends.friends.size(), 1u);
    EXPECT_EQ(friends.friends[0].name, "Anna");
    EXPECT_EQ(friends.friends[0].playerId, IdOf(Anna));
    // Anna was added by her profile id, so a list limited to Facebook doesn't show her.
    EXPECT_TRUE(Answer(service.ListFriends(FriendPlatform::Facebook, false)).friends.empty());
    Answer(service.RemoveFriends({IdOf(Anna)}));
    EXPECT_TRUE(Answer(service.ListFriends(FriendPlatform::All, false)).friends.empty());
}

namespace {

struct OfChat : OfCloudServices, Engine::Referable {
    ChatService Chat{Serializer};
    std::string Heard;

    void SetUp() override {
        Tarvik::EventManager::Subscribe<NewChatMessage>(this, &OfChat::OnMessage);
        // Anna connects first, as she posts to this channel in the tests below.
        Ask(Anna, "BrainCloudChat", "ChannelConnect", "{'channelId':'clan:1','maxReturn':0}");
    }
    // Texts are joined without a separator, so one string shows which messages came, in what order
    // and how often.
    void OnMessage(const NewChatMessage& news) { Heard += news.Message.content.text; }
    void AnnaSays(const char* text) {
        Ask(Anna, "BrainCloudChat", "PostChatMessage",
            Engine::Format("{{'channelId':'clan:1','jsonContent':{{'text':'{0}'}},'recordInHistory':true}}",
                           text));
    }
    void Listen(float seconds) {
        // Update is called after every 0.05 seconds of game time, as a running game would do, so
        // the chat has many chances to deliver messages or try to reconnect.
        for (float passed = 0; passed < seconds; passed += 0.05f) {
            Run(0.05f);
            Chat.Update();
        }
    }
};

}  // namespace

TEST_F(OfChat, BringsWhatIsSaid) {
    AnnaSays("a");
    // What was said earlier comes as the answer to connecting and isn't announced as news, so "a"
    // is missing from Heard.
    const auto before = Answer(Chat.ConnectToChannel("clan:1", 10));
    ASSERT_EQ(before.size(), 1u);
    EXPECT_EQ(before[0].from.name, "Anna");
    AnnaSays("b");
    Answer(Chat.SendMessage("clan:1", "c", "text", {"1", "2"}));
    Listen(1);
    // Ben's own message comes back to him like those of others.
    EXPECT_EQ(Heard, "bc");
    const auto channels = Answer(Chat.GetSubscribedChannels("clan"));
    ASSERT_EQ(channels.size(), 1u);
    EXPECT_EQ(channels[0].stats.messageCount, 3);

    // Hands raw texts to the handler that the chat has set: first broken JSON, then an operation
    // it doesn't handle. Both end in the log and not in an exception.
    Ben.OnChatMessage("{'service'");
    EXPECT_TRUE(Console.Has("ChatService.OnChatMessage: failed to parse RTT message"));
    Ben.OnChatMessage(R"({"service":"chat","operation":"DELETE","data":{}})");
    EXPECT_TRUE(Console.Has("ChatService.OnChatMessage: unexpected RTT message"));
    Answer(Chat.DisconnectFromChannel("clan:1"));
    AnnaSays("d");
    Listen(1);
    EXPECT_EQ(Heard, "bc");
    Chat.Reset();
    // Reset takes the handler back, so the cloud no longer calls into the chat.
    EXPECT_FALSE(Ben.OnChatMessage);
}

// A failed attempt to reconnect is followed by others.
TEST_F(OfChat, FindsItsWayBackAndTellsWhatWasMissed) {
    AnnaSays("a");
    Answer(Chat.ConnectToChannel("clan:1", 10));
    Engine::Device::Current().Network = Engine::Reachability::None;
    // Long enough without a network for the live connection to be given up.
    Listen(20);
    EXPECT_FALSE(Ben.IsRealTimeEnabled());
    Ben.Mood.Answers = Services::CloudAnswers::Failing;
    // The network is back, but the cloud still refuses, so attempts to reconnect fail and "b"
    // stays unheard.
    Engine::Device::Current().Network = Engine::Reachability::LocalNetwork;
    AnnaSays("b");
    Listen(6);
    EXPECT_EQ(Heard, "");
    Ben.Mood = {};
    Listen(6);
    // The missed message is announced after reconnecting. "a" isn't repeated, since it was already
    // in the answer to the first connection.
    EXPECT_EQ(Heard, "b");
    AnnaSays("c");
    Listen(1);
    EXPECT_EQ(Heard, "bc");

    // Only the live connection is cut. As the channel is left before the chat has reconnected, "d"
    // must not be fetched for it.
    Ben.EndRealTime();
    AnnaSays("d");
    Answer(Chat.DisconnectFromChannel("clan:1"));
    Listen(6);
    EXPECT_EQ(Heard, "bc") << "nobody follows it any more";
}
