#include <gmock/gmock.h>

#include "framework/events/EventManager.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AppEvents.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/inbox/InboxController.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Entities.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateTime;
using Engine::Json;
using Tarvik::EventManager;
using Tarvik::TimeDelta;
using testing::ElementsAre;

namespace {

// Looked up anew on every call, so no test keeps a reference across Restart().
InboxController& Inbox() {
    return GameState::Instance().Get<InboxController>();
}
// The game's own time, which Pass() moves. At() and Letter() count from it, so the tests don't
// depend on the date on which they run.
DateTime Now() {
    return GameState::Instance().Get<TimeController>().InterpolatedTime();
}

struct OfLetters : PlainGame {
    Services::LocalCloud Cloud;

    void SetUp() override {
        // Has to be shipped before TryCreate(). The order A, B, C matters to the test of
        // restaurant letters, and the interval of ten minutes to the one that waits 601 seconds.
        ShipConfig("Main/DefsConfig",
                   "<root><common inbox_update_interval='10m'/><features braincloud_inbox='true'/>"
                   "<restaurant name='A'/><restaurant name='B'/><restaurant name='C'/></root>");
        GameState::TryCreate();
    }
    // Takes the attributes of one message per string. `from`, `title_id` and `message_body_id` are
    // already there and must not be given again, since XML forbids an attribute twice in one
    // element. An empty string thus makes a message without an id.
    void Ship(const std::vector<std::string>& letters) {
        std::string all;
        for (const std::string& letter : letters)
            all += "<message from='Rosa' title_id='T' message_body_id='B' " + letter + "/>";
        ShipConfig("Main/InboxConfig",
                   "<root finished_episode_letter_level='6'><messages>" + all + "</messages></root>");
        Restart();
    }
    // Saves first, so what was read or remembered before the reload can be expected after it.
    static void Restart() {
        GameState::Instance().Save(true);
        GameState::Instance().Reload();
    }
    void Pass(float hours) {
        // The fraction of a second is cut off: 0.3 hours become 1080 seconds, which is 18 minutes.
        GameState::Instance().Get<TimeController>().AddSeconds(static_cast<int>(hours * 3600));
        Game.Frame(0.02f);
        GameState::Instance().TryRefreshConfigs();  // as on the way to another scene
    }
    static std::vector<std::string> New() {
        // Letters begin and expire in this update, so asking is not without effect. Without it the
        // list would still be the one from before Pass().
        Inbox().UpdateActiveMessages();
        std::vector<std::string> ids;
        for (const auto& letter : Inbox().GetActiveMessages()) ids.push_back(letter->Id);
        return ids;
    }
    static std::vector<std::string> Old() {
        std::vector<std::string> ids;
        for (const auto& letter : Inbox().GetArchivedMessages()) ids.push_back(letter->Id);
        return ids;
    }
    // Seconds are dropped, so the result may lie up to a minute earlier than asked. Tests
    // therefore keep well away from the exact limits, which IsInTime() is tested for directly.
    static std::string At(float hoursFromNow) {
        return (Now() + TimeDelta::FromHours(hoursFromNow).Span).ToText("yyyy-MM-dd HH-mm");
    }
};

}  // namespace

// `After` is in ticks, so both limits are tried to the tick: the start itself is outside, one tick
// later is inside, and the end is outside again. An empty duration means no end, tried here with
// 900 days.
TEST_F(OfLetters, ShowFromTheirStartToTheirEnd) {
    const DateTime start({.Year = 2026, .Month = 3, .Day = 1, .Hour = 10});
    const TimeDelta twoHours = TimeDelta::FromHours(2);
    struct Case {
        const char* What;
        int64_t After;
        TimeDelta Duration;
        bool Is;
    };
    for (const Case& c :
         {Case{"at its very start", 0, twoHours, false}, Case{"right after", 1, twoHours, true},
          Case{"to the last moment", twoHours.Span - 1, twoHours, true},
          Case{"and no longer", twoHours.Span, twoHours, false},
          Case{"without end", 900 * Engine::TicksPerDay, {}, true}})
        EXPECT_EQ(InboxController::IsInTime(start + c.After, start, c.Duration), c.Is) << c.What;
    EXPECT_FALSE(InboxController::IsInTime(start, {}, {})) << "without a start it has to be delivered";
}

TEST_F(OfLetters, AreWelcomedOnceAndStayAmongTheOldOnes) {
    // The second "open" is a duplicate and the last message has no id. Both are reported, and the
    // others still arrive. "later" runs from five to eight hours from now.
    Ship({"id='welcome_message' force_show='true'", "id='open' start_time='2020-01-01'",
          "id='later' start_time='" + At(5) + "' duration='3'", "id='open' start_time='2020-01-01'", ""});
    EXPECT_TRUE(Console.Has("duplicate items found: open"));
    EXPECT_TRUE(Console.Has("message item is null or has empty Id"));
    EXPECT_THAT(New(), ElementsAre("welcome_message", "open"));
    EXPECT_TRUE(Inbox().HasImportantUnreadMessages());
    // Read in the opposite order to the one shown, because the list of old letters is expected in
    // the order of reading. An unknown id such as "nobody" must change nothing.
    Inbox().SetMessageAsRead("open");
    Inbox().SetMessageAsRead("welcome_message");
    Inbox().SetMessageAsRead("nobody");
    EXPECT_FALSE(Inbox().HasUnreadMessages());

    // Six hours on, "later" has begun. It is unread but lacks `force_show`, so it doesn't count as
    // important. Three more hours make nine, past its end at eight.
    Pass(6);
    EXPECT_THAT(New(), ElementsAre("later"));
    EXPECT_FALSE(Inbox().HasImportantUnreadMessages());
    Pass(3);
    EXPECT_THAT(New(), ElementsAre()) << "too late";
    Restart();
    EXPECT_THAT(New(), ElementsAre());
    // "later" ran out unread and so isn't among the old ones.
    EXPECT_THAT(Old(), ElementsAre("open", "welcome_message"));
}

// Once shown unasked, unread letters with `force_show` must wait before they may do so again. A
// newly added one lifts the wait at once. Otherwise it lasts more than 18 minutes and at most 24
// (18 + 6), and a restart doesn't shorten it.
TEST_F(OfLetters, LeftLyingLetThePlayerGoOnForAWhile) {
    Ship({"id='old' start_time='2020-01-01' force_show='true'", "id='ordinary' start_time='2020-01-01'",
          "id='new' force_show='true'"});
    EXPECT_TRUE(Inbox().CanShowUnasked());
    Inbox().RememberShownUnasked();
    EXPECT_FALSE(Inbox().CanShowUnasked());
    Inbox().AddMessageOnce("new");
    Inbox().UpdateActiveMessages();
    EXPECT_TRUE(Inbox().CanShowUnasked());
    Inbox().RememberShownUnasked();
    Restart();
    Pass(0.3);
    EXPECT_FALSE(Inbox().CanShowUnasked());
    Pass(0.1);
    EXPECT_TRUE(Inbox().CanShowUnasked());
}

TEST_F(OfLetters, FleetingOnesGoAndComeBackOnlyWhenTheyAreDelivered) {
    // "update_letter" has no start and comes with the version event, while the other two began an
    // hour ago. "endless" has no duration, so time alone would never remove it.
    Ship({"id='update_letter' fleet='true' duration='24'",
          "id='fair' fleet='true' duration='48' start_time='" + At(-1) + "'",
          "id='endless' fleet='true' start_time='" + At(-1) + "'"});
    EventManager::Fire(GameVersionChanged{"1.2.6", "1.3.0"});
    EXPECT_THAT(New(), ElementsAre("update_letter", "fair", "endless"));
    for (const char* id : {"update_letter", "fair", "endless"}) Inbox().SetMessageAsRead(id);
    // "fair" is about two hours into its 48 here, so it is gone because it was read and not
    // because it ran out.
    Pass(1);
    EXPECT_THAT(New(), ElementsAre());
    // Neither a change in the fourth part of the version nor an empty earlier version counts as an
    // update. A change in the third part does, and brings back the letter that was already read.
    EventManager::Fire(GameVersionChanged{"1.3.0", "1.3.0.1"});
    EventManager::Fire(GameVersionChanged{"", "1.3.0"});
    EXPECT_THAT(New(), ElementsAre()) << "that was no update";
    EventManager::Fire(GameVersionChanged{"1.3.0", "1.3.1"});
    EXPECT_THAT(New(), ElementsAre("update_letter"));
    // A hundred hours are far beyond the 24 of its duration, yet the unread letter stays.
    // "endless" is still in its time and doesn't return either.
    Pass(100);
    EXPECT_THAT(New(), ElementsAre("update_letter")) << "until it is read; no other has come back";
}

TEST_F(OfLetters, ComeFromTheRestaurantsThatThePlayerHasLeft) {
    Ship({"id='a_letter'", "id='c_letter'"});
    // Every restaurant is unlocked and completed, so B is passed over later for the reasons given
    // there and not for want of progress.
    for (const char* name : {"A", "B", "C"}) {
        ShipKitchen(name, "<levels><level wait='30s' spawn='5s'/></levels>");
        GameState::Instance().Get<ProgressController>().Cheat_UnlockEpisode(name);
        GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode(name);
    }
    // Reports a finished level in B and returns the new letters that follow from it.
    const auto win = [](int32_t level, bool isWon = true) {
        EventManager::Fire(LevelFinished{{"B", level}, isWon, {}, 1, {}, {}});
        return New();
    };
    // Level 5 is below `finished_episode_letter_level`, which Ship() sets to 6, and a lost level 6
    // doesn't count. From 6 on, a win brings one letter at a time, first that of A, then that of
    // C. The win at 8 finds none left.
    EXPECT_THAT(win(5), ElementsAre());
    EXPECT_THAT(win(6, false), ElementsAre());
    EXPECT_THAT(win(6), ElementsAre("a_letter"));
    Inbox().SetMessageAsRead("a_letter");
    EXPECT_THAT(win(7), ElementsAre("c_letter")) << "B has none, and is where the player is";
    EXPECT_THAT(win(8), ElementsAre("c_letter"));
}

// ---- From the servers --------------------------------------------------------------------------------

namespace {

// Adds letters that lie on the server as entities. Send() puts them there, LogIn() makes the game
// fetch them, and Waiting() counts those that are left.
struct OfServerLetters : OfLetters {
    void SetUp() override {
        OfLetters::SetUp();
        Cloud.SetIdentity({.ProfileId = "me"});
        Cloud.Moods["BrainCloudWrapper"] = {};  // logging in works, whatever `Cloud.Mood` says
    }
    // By default a letter began an hour ago, lasts a day and suits any player. An empty `user`
    // addresses everybody. Tests change single fields of the result before sending it.
    static Json Letter(const std::string& id, const std::string& user, float from = -1, float hours = 24) {
        Json payload;
        payload["Id"] = id;
        payload["From"] = "Rosa";
        payload["Start"] = (Now() + TimeDelta::FromHours(from).Span).ToIso();
        // Whole days only: 24 hours give "1.00:00:00", while anything below 24 would give a
        // duration of zero.
        payload["Duration"]["Span"] = std::to_string(static_cast<int>(hours) / 24) + ".00:00:00";
        payload["MessageType"] = 1;
        payload["TitleTexts"]["en"] = "Hello";
        payload["MessageTexts"]["en"] = "How are you?";
        payload["Action"]["ActionType"] = "Reward";
        payload["Action"]["Rewards"].Add(Json::Parse(R"({"Name":"Soft","Type":"Currency","Value":5})"));
        Json letter;
        // The entity has an id of its own. New() and SetMessageAsRead() work with the `Id` in the
        // payload.
        letter["message_id"] = "on_server_" + id;
        letter["target_user_id"] = user;
        letter["min_level"] = 0;
        letter["min_version"] = 0;
        letter["max_version"] = 2000000000;
        // Empty lists of countries and languages exclude nobody, whereas the platform is named
        // explicitly.
        letter["target_country"] = Json::NewList();
        letter["target_language"] = Json::NewList();
        letter["target_platform"].Add("ANDROID");
        letter["payload"] = payload;
        return letter;
    }
    static void Send(const Json& letter) { Services::PublishEntity("letter_entity", letter); }
    static size_t Waiting() { return Services::CloudFolder::Ids("entities-letter_entity").size(); }
    // Authenticates with the cloud, gives it a few frames to answer and then fires the success
    // event by hand, with the server time in milliseconds. The last Wait() leaves about a second
    // for the letters to arrive, so slower answers need a further Wait().
    void LogIn() {
        Cloud.Call(
            "BrainCloudWrapper", "AuthenticateAnonymous", {}, [](auto&) {}, [](auto...) { FAIL(); });
        Wait(0.1f);
        EventManager::Fire(BrainCloudLoginSuccess{{.id = "me", .server_time = Now().ToUnix() * 1000}});
        Wait();
    }
    // Answers and timers move on only with frames, so waiting means running them in steps of 0.1
    // seconds.
    void Wait(float seconds = 1) {
        for (; seconds > 0; seconds -= 0.1f) Game.Frame(0.1f);
    }
};

}  // namespace

TEST_F(OfServerLetters, ReachWhomTheyAreFor) {
    // Four letters each miss on a single condition: language, level, version or platform. "yours"
    // misses because it is addressed to another player.
    Json french = Letter("french", ""), expert = Letter("expert", ""), old = Letter("old", ""),
         apple = Letter("apple", "");
    french["target_language"].Add("fr");
    expert["min_level"] = 10;
    old["max_version"] = 100000000;
    apple["target_platform"] = Json::Parse(R"(["IOS"])");
    for (const Json& letter :
         {french, expert, old, apple, Letter("all", ""), Letter("mine", "me"), Letter("yours", "you")})
        Send(letter);
    Ship({});
    LogIn();
    EXPECT_THAT(New(), ElementsAre("all", "mine"));
    const auto letter = Inbox().GetMessageInfoById("mine");
    EXPECT_EQ(letter->MessageType, MessageType::Letter);
    EXPECT_EQ(letter->Action->Rewards.at(0).Value, 5);
    EXPECT_EQ(letter->Duration, TimeDelta::FromHours(24));
    GameState::Instance().Get<LocaleController>().SetCurrentLocale(Engine::SystemLanguage::French);
    // Just over the 600 seconds of `inbox_update_interval`. No login happens in between, so the
    // regular check has to find the letter that suits the new language.
    Wait(601);
    EXPECT_THAT(New(), ElementsAre("all", "mine", "french")) << "in ten minutes somebody looks again";
}

TEST_F(OfServerLetters, ToOnePlayerStayThereUntilTheyAreRead) {
    Ship({"id='read' start_time='2020-01-01'"});
    Inbox().SetMessageAsRead("read");
    GameState::Instance().Save(true);
    // "now" is valid, "early" begins in five hours, "over" ended 26 hours ago (50 - 24), and
    // "read" has an id that was read before. The login takes the last two off the server.
    Send(Letter("now", "me"));
    Send(Letter("early", "me", 5));
    Send(Letter("over", "me", -50));
    Send(Letter("read", "me"));
    LogIn();
    EXPECT_THAT(New(), ElementsAre("now"));
    EXPECT_EQ(Waiting(), 2) << "one is unread, the other is too early";
    const auto progress = GameState::Instance().SaveGlobalOnlyWithDocument();
    GameState::Instance().ReplaceSave(*progress);  // as if it came from the player's other device
    // The replaced save doesn't hold the letter. It can come back only because an unread letter to
    // one player stays on the server.
    EXPECT_THAT(New(), ElementsAre());
    LogIn();
    EXPECT_THAT(New(), ElementsAre("now"));
    Inbox().SetMessageAsRead("now");
    // Reading alone isn't what is checked: the count is taken after the next login, when just
    // "early" is left.
    LogIn();
    EXPECT_EQ(Waiting(), 1);
    Pass(6);
    LogIn();
    EXPECT_THAT(New(), ElementsAre("early"));
}

TEST_F(OfServerLetters, AllArriveOnce) {
    Ship({});
    for (int i = 0; i < 60; ++i) Send(Letter("letter" + std::to_string(i), ""));
    // 63 letters are sent and 61 arrive. One of these two has a start that is no date, the other
    // has no message text. "last" is sent after them to show that a bad letter doesn't hold up
    // those behind it.
    Json broken = Letter("broken", ""), empty = Letter("empty", "");
    broken["payload"]["Start"] = "soon";
    empty["payload"]["MessageTexts"] = Json::NewObject();
    Send(broken);
    Send(empty);
    Send(Letter("last", ""));
    for (int times : {1, 2}) {
        // The second login, with the other `Count`, must not add any letter twice.
        Cloud.Mood.Count = times;
        LogIn();
        EXPECT_EQ(New().size(), 61);
    }
    EXPECT_TRUE(Console.Has("payload.Start can't be"));
    EXPECT_EQ(New().back(), "last");
    // New() returns a copy of the ids, and the loop walks that one copy, so marking letters as
    // read doesn't disturb it.
    for (const std::string& id : New()) Inbox().SetMessageAsRead(id);
    LogIn();
    EXPECT_THAT(New(), ElementsAre());
}

TEST_F(OfServerLetters, WaitForABetterMoment) {
    Ship({});
    Send(Letter("one", "me"));
    using enum Services::CloudAnswers;
    // Neither kind of trouble may lose the letter: it stays on the server for the last login of
    // this test.
    for (Services::CloudAnswers answers : {Lost, Failing}) {
        Cloud.Mood.Answers = answers;
        LogIn();
        EXPECT_THAT(New(), ElementsAre());
    }
    EXPECT_TRUE(Console.Has("BrainCloudCustomEntity.GetEntityPage: status: 500"));
    // Replaces the whole mood, so the answers are no longer failing, just late. The delay is
    // longer than LogIn() waits, and the reload falls in between. The late answer must then have
    // no effect on the new game.
    Cloud.Mood = {.Delay = 5};
    LogIn();
    GameState::Instance().Reload();  // before the answer arrives
    Wait(10);
    EXPECT_THAT(New(), ElementsAre());
    LogIn();
    Wait(10);
    EXPECT_THAT(New(), ElementsAre("one"));
}
