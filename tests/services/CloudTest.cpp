#include <gmock/gmock.h>

#include "engine/core/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "services/cloud/local/Calendar.h"
#include "services/cloud/local/CloudFolder.h"
#include "services/signin/LocalSignIn.h"
#include "tests/services/CloudTalk.h"

using namespace Services;

namespace {

constexpr const char *Wrapper = "BrainCloudWrapper", *Entity = "BrainCloudCustomEntity",
                     *Board = "BrainCloudSocialLeaderboard", *Tournament = "BrainCloudTournament",
                     *Script = "BrainCloudScript", *Group = "BrainCloudGroup", *Friend = "BrainCloudFriend",
                     *Chat = "BrainCloudChat", *State = "BrainCloudPlayerState";

struct OfCloud : CloudTalk {
    void SignBothIn() {
        SignIn(Anna);
        SignIn(Ben);
    }
    static int64_t Now() {  // in milliseconds since 1970
        return (Engine::Clock::Current().UtcTicks() - Engine::DateTime::FromUnix(0).Ticks()) /
               Engine::TicksPerMillisecond;
    }
    int64_t CloudNow() {
        return Ask(Anna, Board, "GetGlobalLeaderboardPage",
                   "{'leaderboardId':'clock','sort':'HIGH_TO_LOW','startIndex':0,'endIndex':0}")
            .Find("server_time")
            ->AsInteger();
    }
    static std::string As(const char* kind, const std::string& user) {
        return Engine::Format("{{'userId':'{0}','token':'{1}'}}", user, LocalSignIn::TokenOf(kind, user));
    }
};

}  // namespace

// ---- Who is who --------------------------------------------------------------------------------------

TEST_F(OfCloud, KnowsADeviceAgain) {
    Play({{&Anna, Entity, "ReadSingleton", "{'entityType':'State'}", "40304"},
          {&Anna, Wrapper, "Reconnect", "{}", "700012"},
          {&Anna, Wrapper, "AuthenticateAnonymous", "{'create':false}", "700012"}});
    EXPECT_FALSE(Anna.IsAuthenticated());
    const std::string id = SignIn(Anna);
    EXPECT_TRUE(Anna.IsAuthenticated());
    const CloudIdentity identity = Anna.Identity();
    EXPECT_EQ(identity.AuthenticationType, CloudIdentity::Anonymous);

    Anna.Reset();
    EXPECT_FALSE(Anna.IsAuthenticated());
    EXPECT_EQ(Anna.Identity(), identity) << "it is kept on the device";
    Play({{&Anna, Wrapper, "Reconnect", "{}", "{'profileId':'@Anna'}"}});

    EXPECT_NE(SignIn(Ben), id);
    Ben.SetIdentity(identity);
    EXPECT_EQ(SignIn(Ben), id);
    Ben.SetIdentity({.ProfileId = id, .AnonymousId = "a guess"});
    Play({{&Ben, Wrapper, "AuthenticateAnonymous", "{}", "700012"}});
}

TEST_F(OfCloud, KnowsAnIdentityOnEveryDevice) {
    SignBothIn();
    const std::string anna = Anna.Identity().ProfileId;
    Play({
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", "{'userId':'anna','token':'guess'}",
         "500010"},
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "anna"), "{}"},
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "other"), "40211"},
        {&Ben, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "anna"), "40212"},
        {&Anna, "BrainCloudIdentity", "GetIdentities", "{}", "{'identities':{'Facebook':'anna'}}"},
        {&Ben, Wrapper, "AuthenticateFacebook", As("Facebook", "anna"), "{'profileId':'@Anna'}"},
    });
    EXPECT_EQ(Ben.Identity().ProfileId, anna);
    EXPECT_NE(Ben.Identity().AnonymousId, Anna.Identity().AnonymousId) << "each device has its own key";
    Ben.Reset();
    Play({{&Ben, Wrapper, "Reconnect", "{}", "{'authenticationType':'Facebook'}"},
          {&Ben, Wrapper, "AuthenticateApple", As("Apple", "ben"), "{'authenticationType':'Apple'}"}});
    EXPECT_NE(Ben.Identity().ProfileId, anna);
}

TEST_F(OfCloud, PutsADamagedRecordAsideAndLetsItsPlayerIn) {
    SignIn(Anna);
    Engine::FileSystem& files = Engine::FileSystem::Current();
    const std::string accounts = CloudFolder::Path() + "/accounts/",
                      path = accounts + Anna.Identity().ProfileId + ".json";
    const std::string damaged = "{\"keys\": [\"secret";
    files.Write(path, damaged);
    files.Write(accounts + "1.json", "{\"name\":\"somebody who has lost the keys\"}");
    Play({{&Anna, "BrainCloudPlayerState", "UpdateName", "{'name':'Anna'}", "40304"}});
    SignIn(Anna);
    EXPECT_TRUE(Anna.IsAuthenticated());
    EXPECT_EQ(files.Read(path + ".damaged"), damaged) << "somebody may still mend it";
}

TEST_F(OfCloud, WhoseRecordIsGoneBeginsAnew) {
    SignIn(Anna);
    CloudFolder::Delete("accounts", Anna.Identity().ProfileId);
    Play({{&Anna, "BrainCloudIdentity", "GetIdentities", "{}", "40304"}});
    EXPECT_FALSE(Anna.IsAuthenticated());
    SignIn(Anna);
    Play({{&Anna, State, "UpdateName", "{'name':'Anna'}", "{}"},
          {&Anna, Friend, "ListFriends", "{'friendPlatform':0,'includeSummaryData':false}", "{}"}});
}

// ---- Records -----------------------------------------------------------------------------------------

TEST_F(OfCloud, KeepsRecordsWithVersions) {
    SignBothIn();
    const auto write = [](int version, const char* data) {
        return Engine::Format(
            "{{'entityType':'State','version':{0},'jsonData':{{'v':{1}}},'jsonAcl':{{'other':0}}}}", version,
            data);
    };
    Play({
        {&Anna, Entity, "ReadSingleton", "{'entityType':'State'}", "40675"},
        {&Anna, Entity, "UpdateSingleton", write(1, "0"), "40344"},
        {&Anna, Entity, "UpdateSingleton", write(0, "1"), "{'version':1}"},
        {&Anna, Entity, "UpdateSingleton", write(0, "2"), "40344"},
        {&Anna, Entity, "UpdateSingleton", write(1, "3"), "{'version':2}"},
        {&Anna, Entity, "ReadSingleton", "{'entityType':'State'}", "{'version':2,'data':{'v':3}}"},
        {&Ben, Entity, "ReadSingleton", "{'entityType':'State'}", "40675"},
        {&Ben, Entity, "GetEntityPage",
         "{'entityType':'State','jsonContext':{'pagination':{'rowsPerPage':9}}}", "{'results':{'items':[]}}"},
        {&Ben, Entity, "ReadSingleton", "{'entityType':'../accounts'}", "40675"},
        {&Ben, Entity, "UpdateSingleton",
         "{'entityType':'Note','version':0,'jsonData':{},'jsonAcl':{'other':0},'timeToLive':'60000'}", "{}"},
        {&Ben, Entity, "ReadSingleton", "{'entityType':'Note'}", "{'version':1}"},
    });
    Ben.PassTime(61);
    Play({{&Ben, Entity, "ReadSingleton", "{'entityType':'Note'}", "40675"}});
}

TEST_F(OfCloud, ShowsPlayersToEachOther) {
    SignBothIn();
    Play({
        {&Anna, State, "UpdateName", "{'name':'Anna'}", "{}"},
        {&Anna, State, "UpdateUserPictureUrl", "{'url':'cat'}", "{}"},
        {&Anna, State, "UpdateSummaryFriendData", "{'jsonSummaryData':{'level':7}}", "{}"},
        {&Anna, State, "UpdateAttributes", "{'jsonAttributes':{'a':1},'wipeExisting':false}", "{}"},
        {&Ben, Friend, "AddFriends", "{'profileIds':['nobody']}", "700013"},
        {&Ben, Friend, "AddFriends", "{'profileIds':['@Anna','@Anna']}", "{}"},
        {&Ben, Friend, "ListFriends", "{'friendPlatform':0,'includeSummaryData':true}",
         "{'friends':[{'playerId':'@Anna','name':'Anna','summaryFriendData':{'level':7}}]}"},
        {&Ben, Script, "RunScript",
         "{'scriptName':'GetPlayerBrainCloudEntity','jsonScriptData':{'profile_id':'@Anna'}}",
         "{'success':true,'response':{'playerName':'Anna','countryCode':'US'}}"},
        {&Ben, Board, "PostScoreToLeaderboard", "{'leaderboardId':'b','score':5}", "{}"},
        {&Ben, Board, "GetSocialLeaderboard", "{'leaderboardId':'b','replaceName':false}",
         "{'social_leaderboard':[{'playerId':'@Ben','score':5},{'playerId':'@Anna','name':'Anna'}]}"},
        {&Anna, State, "UpdateAttributes", "{'jsonAttributes':{'b':2},'wipeExisting':false}", "{}"},
        {&Ben, Friend, "RemoveFriends", "{'profileIds':['@Anna']}", "{}"},
        {&Ben, Friend, "ListFriends", "{'friendPlatform':0,'includeSummaryData':false}", "{'friends':[]}"},
    });
    const Json anna = CloudFolder::Read("accounts", Anna.Identity().ProfileId);
    EXPECT_EQ(anna.Find("attributes")->ToText(), R"({"a":1,"b":2})");
}

// ---- Boards ------------------------------------------------------------------------------------------

TEST_F(OfCloud, AddsUpWhatIsPosted) {
    SignBothIn();
    const std::string post = "{'leaderboardId':'b','score':4}";
    const std::string page =
        "{'leaderboardId':'b','sort':'HIGH_TO_LOW','startIndex':0,'endIndex':1,'versionId':-1}";
    const std::string view =
        "{'leaderboardId':'b','sort':'HIGH_TO_LOW','beforeCount':0,'afterCount':0,'versionId':1}";
    Play({
        {&Anna, Board, "PostScoreToLeaderboard", post, "{}"},
        {&Ben, Board, "PostScoreToLeaderboard", "{'leaderboardId':'b','score':5}", "{}"},
        {&Anna, Board, "PostScoreToLeaderboard", post, "{}"},
        {&Ben, Board, "GetGlobalLeaderboardPageByVersion", page,
         "{'versionId':1,'moreAfter':true,'leaderboard':[{'playerId':'@Anna','score':8,'rank':1}]}"},
        {&Ben, Board, "GetGlobalLeaderboardViewByVersion", view,
         "{'moreBefore':true,'moreAfter':false,'leaderboard':[{'playerId':'@Ben','score':5,'rank':2}]}"},
        {&Ben, Board, "RemovePlayerScore", "{'leaderboardId':'b','versionId':-1}", "{'numScoresRemoved':1}"},
        {&Ben, Board, "GetGlobalLeaderboardViewByVersion", view, "{'leaderboard':[]}"},
    });
    const Json global =
        Ask(Anna, Board, "GetGlobalLeaderboardPage",
            "{'leaderboardId':'st_lb_global','sort':'HIGH_TO_LOW','startIndex':0,'endIndex':50}");
    EXPECT_EQ(global.Find("leaderboard")->GetItems().size(), 50) << "others are there already";
}

// Anna signs in to an account that has places of its own. One of the boards has ended by then, but its prizes
// are still due.
TEST_F(OfCloud, GivesPlacesToTheProfileThatThePlayerGoesOnWith) {
    SignBothIn();
    const int64_t hour = 3600 * 1000;
    CloudCalendar::Set("ended", {{Now() - hour, Now() + hour}, {Now() + 2 * hour, Now() + 9 * hour}});
    const struct {
        const char* Board;
        int Anna, Account, Kept;
    } cases[] = {
        {"only hers", 7, 0, 7}, {"she is ahead", 7, 5, 7}, {"she is behind", 3, 5, 5}, {"ended", 7, 0, 7}};
    const auto post = [&](LocalCloud& who, const char* board, int score) {
        if (score > 0)
            Ask(who, Board, "PostScoreToLeaderboard",
                Engine::Format("{{'leaderboardId':'{0}','score':{1}}}", board, score));
    };
    for (const auto& each : cases) {
        post(Anna, each.Board, each.Anna);
        post(Ben, each.Board, each.Account);
    }
    Ask(Ben, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "anna"));
    Anna.PassTime(3 * 3600);
    Ask(Anna, Wrapper, "AuthenticateFacebook", As("Facebook", "anna"));
    for (const auto& each : cases)
        Play({{&Anna, Board, "GetGlobalLeaderboardPageByVersion",
               Engine::Format("{{'leaderboardId':'{0}','versionId':1,'sort':'HIGH_TO_LOW','startIndex':0,"
                              "'endIndex':9}}",
                              each.Board),
               Engine::Format("{{'leaderboard':[{{'playerId':'@Ben','score':{0}}}]}}", each.Kept)}});
}

TEST_F(OfCloud, MakesBoardsThatBeginAnew) {
    SignIn(Anna);
    const auto post = [&](int score, const char* type) {
        return Engine::Format(
            "{{'leaderboardId':'{1}','score':{0},'leaderboardType':'{1}','rotationType':'DAILY',"
            "'rotationReset':{2},'retainedCount':2}}",
            score, type, Now() + 3600 * 1000);
    };
    const std::pair<const char*, int> types[] = {
        {"HIGH_VALUE", 7}, {"LOW_VALUE", 3}, {"LAST_VALUE", 3}, {"CUMULATIVE", 10}};
    for (const auto& [type, result] : types) {
        const std::string view = Engine::Format(
            "{{'leaderboardId':'{0}','sort':'HIGH_TO_LOW','beforeCount':0,'afterCount':0}}", type);
        Play({{&Anna, Board, "PostScoreToDynamicLeaderboardUTC", post(7, type), "{}"},
              {&Anna, Board, "PostScoreToDynamicLeaderboardUTC", post(3, type), "{}"},
              {&Anna, Board, "GetGlobalLeaderboardView", view,
               Engine::Format("{{'versionId':1,'leaderboard':[{{'score':{0}}}]}}", result)}});
    }
    Anna.PassTime(3601);
    Play({{&Anna, Board, "PostScoreToDynamicLeaderboardUTC", post(1, "CUMULATIVE"), "{}"},
          {&Anna, Board, "GetGlobalLeaderboardVersions", "{'leaderboardId':'CUMULATIVE'}",
           "{'versions':[{'versionId':1},{'versionId':2}]}"}});
}

TEST_F(OfCloud, PutsPlayersIntoDivisions) {
    SignBothIn();
    const std::string join =
        "{'divisionSetId':'League1_SubLeague1','tournamentCode':'PlayerTournamentTemplate','initialScore':0}";
    const auto post = [&](const char* division, double inDays = 0) {
        return Engine::Format(
            "{{'leaderboardId':'{0}','score':50,'time':{1},'sort':'HIGH_TO_LOW',"
            "'beforeCount':2147483647,'afterCount':2147483647,'initialScore':50}}",
            division, Now() + static_cast<int64_t>(inDays * 86400000));
    };
    const auto view = [](const char* division) {
        return Engine::Format("{{'leaderboardId':'{0}','sort':'HIGH_TO_LOW','beforeCount':9,'afterCount':9}}",
                              division);
    };
    Play({
        {&Anna, Tournament, "GetMyDivisions", "{}", "{'ACTIVE':{}}"},
        {&Anna, Tournament, "JoinDivision", "{'divisionSetId':'S','tournamentCode':'?','initialScore':0}",
         "40496"},
        {&Anna, Tournament, "JoinDivision", join, "{'leaderboardId':'League1_SubLeague1^1'}"},
        {&Ben, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1"), "40499"},
        {&Ben, Board, "GetGlobalLeaderboardView", view("League1_SubLeague1^1"), "40499"},
        {&Ben, Board, "GetGlobalLeaderboardView", view("League1_SubLeague1^9"), "40499"},
        {&Ben, Tournament, "JoinDivision", join, "{'leaderboardId':'League1_SubLeague1^1'}"},
        {&Ben, Tournament, "GetMyDivisions", "{}",
         "{'ACTIVE':{'League1_SubLeague1':['League1_SubLeague1^1']}}"},
        {&Anna, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1", 8), "40496"},
        {&Anna, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1", -8), "40496"},
    });
    const std::string whole = Engine::Replace(view("League1_SubLeague1^1"), ":9", ":2147483647");
    const Json before = Ask(Anna, Board, "GetGlobalLeaderboardView", whole);
    const size_t others = before.Find("leaderboard")->GetItems().size();
    EXPECT_THAT(others, testing::AllOf(testing::Gt(20), testing::Le(28)))
        << "some have no points to show yet";
    Ask(Ben, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1"));
    Ask(Anna, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1"));
    const Json result =
        Ask(Anna, Tournament, "PostTournamentScoreWithResultsUTC", post("League1_SubLeague1^1"));
    const Json::Items& scores = result.Find("scores")->GetItems();
    EXPECT_EQ(scores.size(), others + 2);
    const auto anna = std::ranges::find_if(scores, [&](const Json& each) {
        return each.Find("playerId")->AsText() == Anna.Identity().ProfileId;
    });
    ASSERT_NE(anna, scores.end());
    EXPECT_EQ(anna->Find("score")->AsInteger(), 100);

    Anna.PassTime(8 * 86400);
    Play({{&Anna, Tournament, "GetMyDivisions", "{}",
           "{'ACTIVE':{},'COMPLETE':{'League1_SubLeague1':['League1_SubLeague1^1']}}"},
          {&Anna, Tournament, "JoinDivision", join, "{'leaderboardId':'League1_SubLeague1^2'}"}});
}

// Two tournaments with a break between them, and a board that begins anew with the second.
TEST_F(OfCloud, RunsTournamentsByTheGamesCalendar) {
    SignIn(Anna);
    const int64_t hour = 3600 * 1000, now = Now();
    const std::vector<CloudCalendar::Window> windows = {{now - hour, now + hour},
                                                        {now + 2 * hour, now + 3 * hour}};
    CloudCalendar::Set("StarTournamentTemplate", windows);
    CloudCalendar::Set("st_lb_global", windows);
    const std::string join =
        "{'divisionSetId':'ST_League1','tournamentCode':'StarTournamentTemplate','initialScore':0}";
    const std::string post =
        Engine::Format("{{'leaderboardId':'ST_League1^1','score':5,'time':{0}}}", now + hour - 1000);
    const std::string view =
        "{'leaderboardId':'ST_League1^1','sort':'HIGH_TO_LOW','beforeCount':0,'afterCount':0}";
    const std::string top =
        "{'leaderboardId':'st_lb_global','sort':'HIGH_TO_LOW','startIndex':0,'endIndex':1}";
    Play({{&Anna, Tournament, "JoinDivision", join, "{'leaderboardId':'ST_League1^1'}"},
          {&Anna, Board, "GetGlobalLeaderboardPage", top, "{'versionId':1}"},
          {&Anna, Board, "PostScoreToLeaderboard", "{'leaderboardId':'st_lb_global','score':7}", "{}"}});
    Anna.PassTime(3600 + 60);
    Play({{&Anna, Tournament, "GetMyDivisions", "{}",
           "{'ACTIVE':{},'COMPLETE':{'ST_League1':['ST_League1^1']}}"},
          {&Anna, Tournament, "JoinDivision", join, "40496"},
          {&Anna, Tournament, "PostTournamentScoreUTC", post, "{}"}});
    Anna.PassTime(180);
    Play(
        {{&Anna, Tournament, "PostTournamentScoreUTC", post, "40496"},
         {&Anna, Board, "GetGlobalLeaderboardView", view, "{'leaderboard':[{'playerId':'@Anna','score':5}]}"},
         {&Anna, Board, "GetGlobalLeaderboardPage", top, "{'versionId':1}"}});
    Anna.PassTime(3600);
    Play({{&Anna, Tournament, "JoinDivision", join, "{'leaderboardId':'ST_League1^2'}"},
          {&Anna, Board, "GetGlobalLeaderboardPage", top, "{'versionId':2}"}});
}

// Anna wins points on each day of a tournament, Ben only at its beginning.
TEST_F(OfCloud, SetsPlayersAgainstOthersOfTheirKind) {
    SignBothIn();
    const int64_t day = 86400'000;
    std::vector<CloudCalendar::Window> weeks;
    for (int64_t i = 0; i < 12; ++i) weeks.push_back({Now() + i * 7 * day, Now() + (i * 7 + 6) * day, 2100});
    CloudCalendar::Set("PlayerTournamentTemplate", weeks);
    std::set<std::string> courses;
    for (size_t week = 1; week <= weeks.size(); ++week) {
        const std::string board = Engine::Format("L^{0}", week);
        for (LocalCloud* who : {&Anna, &Ben})
            Ask(*who, Tournament, "JoinDivision",
                "{'divisionSetId':'L','tournamentCode':'PlayerTournamentTemplate','initialScore':0}");
        const auto win = [&](LocalCloud& who, int64_t score) {
            Ask(who, Tournament, "PostTournamentScoreUTC",
                Engine::Format("{{'leaderboardId':'{0}','score':{1},'time':{2}}}", board, score, CloudNow()));
        };
        std::map<std::string, int64_t> ranks, scores;
        std::string course;
        const auto look = [&] {
            const Json page =
                Ask(Anna, Board, "GetGlobalLeaderboardPage",
                    Engine::Format("{{'leaderboardId':'{0}','sort':'HIGH_TO_LOW','startIndex':0,"
                                   "'endIndex':99}}",
                                   board));
            for (const Json& each : page.Find("leaderboard")->GetItems()) {
                const std::string& id = each.Find("playerId")->AsText();
                ranks[id] = each.Find("rank")->AsInteger();
                EXPECT_GE(each.Find("score")->AsInteger(), scores[id]) << "nobody loses points";
                scores[id] = each.Find("score")->AsInteger();
                course += each.Find("name")->AsText() + each.Find("score")->ToText();
            }
        };
        win(Ben, 100);
        int64_t early = 0;
        for (int i = 0; i < 6; ++i) {
            Anna.PassTime(86400 - 60);
            win(Anna, 240);
            look();
            if (i == 0) early = ranks[Ben.Identity().ProfileId];
        }
        EXPECT_LE(ranks[Anna.Identity().ProfileId], 10) << "in week " << week;
        EXPECT_GE(ranks[Anna.Identity().ProfileId], 2) << "in week " << week;
        EXPECT_LE(early, 20) << "in week " << week;
        EXPECT_GE(ranks[Ben.Identity().ProfileId], 24) << "in week " << week;
        EXPECT_EQ(scores.size(), 30);
        EXPECT_TRUE(courses.insert(course).second) << "no two weeks are alike";
        Anna.PassTime(86400 + 360);
    }
}

TEST_F(OfCloud, EndsATournamentAsTheCalendarSaysNow) {
    SignIn(Anna);
    const int64_t hour = 3600 * 1000, start = Now() - hour;
    const auto endAfter = [&](int64_t hours) {
        CloudCalendar::Set("StarTournamentTemplate", {{start, start + hours * hour}});
    };
    endAfter(2);
    const std::string board =
        Ask(Anna, Tournament, "JoinDivision",
            "{'divisionSetId':'S','tournamentCode':'StarTournamentTemplate','initialScore':0}")
            .Find("leaderboardId")
            ->AsText();
    endAfter(4);
    Anna.PassTime(2 * 3600);
    const std::string post =
        Engine::Format("{{'leaderboardId':'{0}','score':5,'time':{1}}}", board, start + 3 * hour);
    Play({{&Anna, Tournament, "PostTournamentScoreUTC", post, "{}"},
          {&Anna, Tournament, "GetMyDivisions", "{}", "{'ACTIVE':{'S':['S^1']}}"}});
    endAfter(2);
    Play({{&Anna, Tournament, "PostTournamentScoreUTC", post, "40496"},
          {&Anna, Tournament, "GetMyDivisions", "{}", "{'COMPLETE':{'S':['S^1']}}"}});
}

TEST_F(OfCloud, KeepsToATournamentUntilItsEnd) {
    CloudCalendar::Set("T", {{10, 20}, {18, 30}, {40, 50}});
    const std::pair<int64_t, int64_t> starts[] = {{9, -1}, {10, 10}, {19, 10}, {20, 18}, {35, 18}, {40, 40}};
    for (const auto& [now, start] : starts) {
        const auto window = CloudCalendar::Latest("T", now);
        EXPECT_EQ(window ? window->Start : -1, start) << now;
    }
}

// ---- Groups and talk ---------------------------------------------------------------------------------

TEST_F(OfCloud, RunsGroups) {
    SignBothIn();
    const auto script = [](const char* name, const char* input) {
        return Engine::Format("{{'scriptName':'clanevent/{0}','jsonScriptData':{1}}}", name, input);
    };
    const char* score = "{'group_id':'1','event_name':'fair','score':5000000000}";
    Play({
        {&Anna, Group, "CreateGroup",
         "{'name':'At five "
         "[tea','groupType':'Clan','isOpenGroup':false,'jsonSummaryData':{'countryCode':'US'}}",
         "{'groupId':'1','ownerId':'@Anna','memberCount':1,'summaryData':{'countryCode':'US'}}"},
        {&Ben, Group, "ListGroupsPage",
         "{'jsonContext':{'pagination':{'rowsPerPage':5,'pageNumber':1},'searchCriteria':{'name':{'$regex':'"
         "FIVE \\\\[T','$options':'i'},'summaryData.countryCode':'US'}}}",
         "{'results':{'items':[{'groupId':'1'}]}}"},
        {&Ben, Group, "JoinGroup", "{'groupId':'1'}", "{'joinResult':'REQUESTED'}"},
        {&Ben, Group, "GetMyGroups", "{}", "{'groups':[],'invited':[],'requested':[{'groupId':'1'}]}"},
        {&Ben, Group, "ApproveGroupJoinRequest", "{'groupId':'1','profileId':'@Ben','role':0}", "700013"},
        {&Anna, Group, "ApproveGroupJoinRequest", "{'groupId':'1','profileId':'@Ben','role':2}", "{}"},
        {&Ben, Group, "ReadGroup", "{'groupId':'1'}",
         "{'memberCount':2,'members':{'@Ben':{'role':'MEMBER'}}}"},
        {&Ben, Group, "UpdateGroupName", "{'groupId':'1','name':'Mine'}", "700013"},
        {&Anna, Group, "UpdateGroupName", "{'groupId':'1','name':'Tea'}", "{}"},
        {&Anna, Group, "UpdateGroupSummaryData", "{'groupId':'1','version':1,'jsonSummaryData':{}}", "40344"},
        {&Anna, Group, "UpdateGroupMember", "{'groupId':'1','profileId':'@Ben','role':1,'jsonAttributes':''}",
         "{}"},
        {&Ben, Group, "SetGroupOpen", "{'groupId':'1','isOpenGroup':true}", "{}"},

        {&Ben, Script, "RunScript", script("CreateGroupEventEntry", "{'group_id':'1','event_name':'fair'}"),
         "{'response':{'group_event_entry':{'members_count':2,'status':1}}}"},
        {&Ben, Script, "RunScript", script("PostGroupEventScores_Competitive", score),
         "{'response':{'group_leaderboard':'fair_groups','player_leaderboard':'fair_1_players'}}"},
        {&Anna, Script, "RunScript", script("PostGroupEventScores_Cooperative", score),
         "{'response':{'player_leaderboard':'fair_1_players'}}"},
        {&Anna, Script, "RunScript", script("PostGroupFinalScores", score), "{'response':{'status':200}}"},
        {&Ben, Board, "PostScoreToGroupLeaderboard",
         "{'leaderboardId':'fair_groups','groupId':'1','score':1}", "{}"},
        {&Ben, Board, "GetGroupLeaderboardViewByVersion",
         "{'leaderboardId':'fair_groups','groupId':'1','versionId':-1,'sort':'HIGH_TO_LOW','beforeCount':1,'"
         "afterCount':1}",
         "{'leaderboard':[{'groupId':'1','groupName':'Tea','score':5000000001}]}"},
        {&Ben, Board, "GetGroupSocialLeaderboard", "{'leaderboardId':'fair_1_players','groupId':'1'}",
         "{'leaderboard':[{'playerId':'@Anna','score':5000000000},{'playerId':'@Ben','score':5000000000}]}"},

        {&Anna, Group, "LeaveGroup", "{'groupId':'1'}", "{}"},
        {&Ben, Group, "ListGroupsWithMember", "{'profileId':'@Ben'}", "{'groups':[{'ownerId':'@Ben'}]}"},
        {&Ben, Group, "RemoveGroupMember", "{'groupId':'1','profileId':'@Ben'}", "700013"},
        {&Ben, Group, "DeleteGroup", "{'groupId':'1','version':-1}", "{}"},
        {&Ben, Group, "ReadGroup", "{'groupId':'1'}", "700013"},
    });
}

TEST_F(OfCloud, CarriesWhatPlayersSay) {
    SignBothIn();
    std::string heard;
    Ben.OnChatMessage = [&](const std::string& json) { heard += json; };
    int32_t end = 0;
    const std::string say = "{'channelId':'clan:1','jsonContent':{'text':'Hello'},'recordInHistory':true}";
    Play({{&Anna, Chat, "PostChatMessage", say, "700013"},
          {&Anna, Chat, "ChannelConnect", "{'channelId':'clan:1','maxReturn':10}", "{'messages':[]}"},
          {&Anna, Chat, "PostChatMessage", say, "{'msgId':'1'}"},
          {&Ben, Chat, "ChannelConnect", "{'channelId':'clan:1','maxReturn':10}",
           "{'messages':[{'msgId':'1','from':{'id':'@Anna'},'content':{'text':'Hello'}}]}"},
          {&Ben, Chat, "GetSubscribedChannels", "{'channelType':'clan'}",
           "{'channels':[{'id':'clan:1','code':'1','stats':{'memberCount':2,'messageCount':1}}]}"}});
    Ben.Call(
        "BrainCloudRTT", "EnableRTT", {{"connectionType", "WEBSOCKET"}}, [](auto&) {},
        [&](int32_t, int32_t code, auto&) { end = code; });
    Run(1);
    EXPECT_EQ(heard, "") << "that message is an old one";
    Play({{&Anna, Chat, "PostChatMessage", say, "{'msgId':'2'}"}});
    Run(1);
    EXPECT_TRUE(
        Holds(Json::Parse(heard), Read("{'service':'chat','operation':'INCOMING','data':{'msgId':'2'}}")));
    EXPECT_EQ(end, 0);
    Ben.OnChatMessage = [&](const std::string&) { throw Engine::Error("too long to show"); };
    Play({{&Anna, Chat, "PostChatMessage", say, "{'msgId':'3'}"}});
    Run(1);
    heard.clear();
    Ben.OnChatMessage = [&](const std::string& json) { heard += json; };
    Play({{&Anna, Chat, "PostChatMessage", say, "{'msgId':'4'}"}});
    Run(1);
    EXPECT_NE(heard, "") << "one that can't be shown doesn't end the talk";
    Engine::Device::Current().Network = Engine::Reachability::None;
    Run(1);
    EXPECT_EQ(end, CloudReason::NetworkTimeout);
    EXPECT_FALSE(Ben.IsRealTimeEnabled());
}

// Damages one JSON key of the cloud's records at a time, as files in a shared folder may hold anything.
TEST_F(OfCloud, AWrongLetterInARecordEndsNoGameAndKeepsNobodyOut) {
    SignBothIn();
    const CloudIdentity anna = Anna.Identity();
    const std::string post = "{'leaderboardId':'b','score':4}", versions = "{'leaderboardId':'b'}",
                      page = "{'leaderboardId':'b','sort':'HIGH_TO_LOW','startIndex':0,'endIndex':1}",
                      group = "{'groupId':'1'}", channel = "{'channelId':'clan:1','maxReturn':10}";
    const std::tuple<const char*, const char*, std::string> requests[] = {
        {Board, "PostScoreToLeaderboard", post},
        {Board, "GetGlobalLeaderboardPage", page},
        {Board, "GetGlobalLeaderboardVersions", versions},
        {Group, "ReadGroup", group},
        {Group, "GetMyGroups", "{}"},
        {Chat, "ChannelConnect", channel},
        {Chat, "GetSubscribedChannels", "{'channelType':'clan'}"},
        {"BrainCloudIdentity", "GetIdentities", "{}"},
        {Friend, "ListFriends", "{'friendPlatform':0,'includeSummaryData':false}"},
    };
    Ask(Anna, Group, "CreateGroup",
        "{'name':'Tea','groupType':'Clan','isOpenGroup':true,'jsonSummaryData':{}}");
    for (const auto& [service, operation, arguments] : requests) Ask(Anna, service, operation, arguments);
    Anna.PassTime(1);

    for (const char* kind : {"accounts", "boards", "groups", "channels", "clock"})
        for (const std::string& id : CloudFolder::Ids(kind)) {
            const Json record = CloudFolder::Read(kind, id);
            const std::string text = record.ToText(), end = "\":";
            for (size_t at = text.find(end); at != text.npos; at = text.find(end, at + 1)) {
                std::string damaged = text;
                damaged[at - 1] = '?';
                CloudFolder::Write(kind, id, Json::Parse(damaged));
                Anna.SetIdentity(anna);
                EXPECT_TRUE(Ask(Anna, Wrapper, "AuthenticateAnonymous").IsObject()) << damaged;
                for (const auto& [service, operation, arguments] : requests)
                    EXPECT_FALSE(Ask(Anna, service, operation, arguments).IsNull()) << operation << damaged;
                CloudFolder::Write(kind, id, record);
            }
        }
}

// ---- All else ----------------------------------------------------------------------------------------

TEST_F(OfCloud, ChecksNamesAndReceipts) {
    SignBothIn();
    const auto check = [](const char* text) {
        return Engine::Format(
            "{{'text':'{0}','languages':'en,ru','flagEmail':true,'flagPhone':true,'flagUrls':true}}", text);
    };
    const std::string receipt = "{'storeId':'amazon','jsonReceipt':{'receiptId':'r'}}";
    Play(
        {{&Anna, "BrainCloudProfanity", "ProfanityCheck", check("Anna 12"),
          "{'foundCount':0,'foundList':[]}"},
         {&Anna, "BrainCloudProfanity", "ProfanityCheck", check("anna@home"), "{'foundCount':1}"},
         {&Anna, "BrainCloudProfanity", "ProfanityCheck", check("FUCKUP"), "{'foundList':['fuck']}"},
         {&Anna, "BrainCloudAppStore", "VerifyPurchase", receipt,
          "{'transactionSummary':{'unprocessedCount':0,'transactionDetails':[{'transactionResultCode':0}]}}"},
         {&Ben, "BrainCloudAppStore", "VerifyPurchase", receipt,
          "{'transactionSummary':{'transactionDetails':[{'transactionResultCode':100}]}}"},
         {&Ben, "BrainCloudGlobalFile", "GetGlobalFileList", "{'folderPath':'../own','recurse':false}",
          "700013"}});
    std::filesystem::create_directories(CloudFolder::Path() + "/files/configs_1_2_6_android");
    Engine::FileSystem::Current().Write(CloudFolder::Path() + "/files/configs_1_2_6_android/main.zip", "123");
    Play({{&Ben, "BrainCloudGlobalFile", "GetGlobalFileList",
           "{'folderPath':'configs_1_2_6_android','recurse':false}",
           "{'fileList':{'files':{'main.zip':{'fileSize':3,'url':'configs_1_2_6_android/main.zip'}}}}"}});
}

TEST_F(OfCloud, DoesAllThatIsListed) {
    SignIn(Anna);
    for (const CloudOperation& each : CloudOperations()) {
        Json arguments = Json::NewObject();
        for (std::string_view name : Engine::Split(each.Arguments, ' '))
            if (!name.empty() && !name.ends_with('?')) arguments[name] = "";
        std::string problem;
        Anna.Call(
            std::string(each.Service), std::string(each.Name), arguments.GetMembers(), [](auto&) {},
            [&](int32_t, int32_t, const std::string& error) { problem = error; });
        Run(0.1f);
        EXPECT_EQ(problem.find("map::at"), problem.npos) << each.Service << "." << each.Name;
        Anna.Reset();
        SignIn(Anna);
    }
}
