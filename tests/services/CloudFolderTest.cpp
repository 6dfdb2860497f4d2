#include "services/cloud/local/CloudFolder.h"

#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <random>

#include "engine/core/DateTime.h"
#include "tests/services/CloudTalk.h"

using namespace Services;
using Engine::Json;

namespace {

struct OfMoods : CloudTalk {
    int Successes = 0;
    std::vector<int32_t> Failures;

    void Ask(float seconds = 1) {
        Anna.Call(
            "BrainCloudFriend", "ListFriends", {{"friendPlatform", 0}, {"includeSummaryData", false}},
            [&](auto&) { ++Successes; }, [&](int32_t, int32_t code, auto&) { Failures.push_back(code); });
        Run(seconds);
    }
};

struct OfTwoGames : testing::Test {
    TempFolder Folder;
    std::atomic<int>& Posted =
        *new (mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
            std::atomic<int>;

    void SetUp() override { CloudFolder::Use(Folder / "cloud"); }
    void TearDown() override { CloudFolder::Use({}); }

    // Starts a process with a game of its own, which posts one point after the other until the process is
    // killed.
    pid_t Start(const std::string& device) {
        const pid_t child = fork();
        if (child != 0) return child;
        prctl(PR_SET_PDEATHSIG, SIGKILL);  // kills the child when the test program ends
        Engine::ConsoleCapture quiet;
        Engine::Runtime game({.Headless = true, .DataFolder = Folder / device});
        LocalCloud cloud;
        cloud.SetIdentity({.ProfileId = "me", .AnonymousId = "my key"});
        const auto ask = [&](const char* service, const char* operation, Cloud::Arguments arguments) {
            bool done = false;
            cloud.Call(
                service, operation, arguments, [&](auto&) { done = true; }, [](auto...) {});
            game.Frame(0.05f);
            return done;
        };
        while (!ask("BrainCloudWrapper", "AuthenticateAnonymous", {})) {
        }
        while (true)
            if (ask("BrainCloudSocialLeaderboard", "PostScoreToLeaderboard",
                    {{"leaderboardId", "b"}, {"score", 1}}))
                ++Posted;
    }
    static void Kill(pid_t child) {
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }
};

}  // namespace

TEST_F(OfMoods, FailAsAsked) {
    SignIn(Anna);
    Anna.Moods["BrainCloudFriend"] = {.Answers = CloudAnswers::Failing, .Code = 40303};
    Ask();
    EXPECT_EQ(Failures, std::vector{40303});
    Ask();
    EXPECT_EQ(Failures.back(), 40303) << "the session is closed, but the mood comes first";
    SignIn(Anna);
    Anna.Moods.clear();

    Anna.Mood = {.Delay = 3, .Count = 2};
    Ask(2);
    EXPECT_EQ(Successes, 0);
    Run(2);
    EXPECT_EQ(Successes, 2);
    Anna.Mood = {.Answers = CloudAnswers::Lost};
    Ask(60);
    EXPECT_EQ(Successes, 2);
    Anna.Mood = {.Answers = CloudAnswers::Away};
    Ask(60);
    EXPECT_EQ(Failures.back(), CloudReason::NetworkTimeout);
    Anna.Mood = {.Delay = 3};
    Ask();
    Anna.Reset();
    Run(10);
    EXPECT_EQ(Successes, 2) << "nobody waits for that one any more";
}

TEST_F(OfTwoGames, LoseNothingWhenTheyAreKilled) {
    constexpr int Kills = 60;
    std::minstd_rand chance(3);
    pid_t games[] = {Start("one"), Start("two")};
    for (int i = 0; i < Kills; ++i) {
        const int before = Posted;
        for (int waited = 0; Posted < before + 4 && waited < 50000; ++waited) usleep(100);
        ASSERT_GE(Posted, before + 4) << "something keeps the others out after " << i << " kills";
        usleep(chance() % 2000);
        Kill(games[i % 2]);
        games[i % 2] = Start(i % 2 ? "two" : "one");
    }
    for (pid_t game : games) Kill(game);
    Engine::Runtime game({.Headless = true, .DataFolder = Folder / "three"});
    const Json board = CloudFolder::Read("boards", "b");
    const int64_t score =
        board.Find("versions")->GetItems().at(0).Find("scores")->Find("me")->Find("score")->AsInteger();
    EXPECT_GE(score, Posted);
    EXPECT_LE(score, Posted + Kills + 2) << "of each killed one the last may have arrived unheard";
}

TEST_F(OfTwoGames, NeverWaitForOneThatStandsStill) {
    Engine::Runtime game({.Headless = true, .DataFolder = Folder / "one"});
    const pid_t child = fork();
    if (child == 0) {
        const CloudFolder::Lock lock;
        Posted = 1;
        while (true) pause();
    }
    while (Posted == 0) usleep(100);
    EXPECT_THROW(CloudFolder::Lock(), Engine::Error);
    Kill(child);
    EXPECT_NO_THROW(CloudFolder::Lock());
}

TEST_F(OfTwoGames, ChangeNothingWithoutALock) {
    Engine::Runtime game({.Headless = true, .DataFolder = Folder / "one"});
    std::filesystem::create_directories(Folder / "cloud/lock");  // keeps the lock's file from being made
    EXPECT_THROW(CloudFolder::Lock(), Engine::Error);
}

TEST_F(OfTwoGames, NamesStayInsideTheFolder) {
    Engine::Runtime game({.Headless = true, .DataFolder = Folder / "one"});
    for (const std::string id : {"../../one/save", "", "a%41", "Ä b/c^7", "."}) {
        Json record;
        record["id"] = id;
        CloudFolder::Write("some/../kind", id, record);
        EXPECT_EQ(CloudFolder::Read("some/../kind", id).Find("id")->AsText(), id);
    }
    EXPECT_EQ(CloudFolder::Ids("some/../kind").size(), 5);
    for (const std::string& id : CloudFolder::Ids("some/../kind"))
        EXPECT_EQ(CloudFolder::Read("some/../kind", id).Find("id")->AsText(), id);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(Folder.Path), {}), 2);
}
