/*
 * Plays the game's logins through against a local cloud and a local sign-in, from the first
 * anonymous profile to accounts, failures and letters to the support. A test changes the state of
 * the device, the cloud or the sign-in, lets time pass with `Run`, and then looks at what came of
 * it. Two records carry many of the checks: events end up as short texts in `Heard`, and
 * operations asked of the cloud end up in `Asked`. Taking a record empties it, so an expectation
 * on `Take()` covers only the time since the last one, and a bare `Take()` discards what earlier
 * steps left behind. `Start` creates the game state or reloads the one that exists, which lets a
 * test close and reopen the game while the same cloud object lives on.
 */
#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "framework/app/ProjectContext.h"
#include "framework/events/EventManager.h"
#include "game/cloud/BrainCloudCountryCodeController.h"
#include "game/cloud/CloudController.h"
#include "game/cloud/PlayerStateController.h"
#include "game/cloud/login/CloudControllers.h"
#include "game/cloud/login/CrossCloudConnector.h"
#include "game/cloud/login/PlayerInfoService.h"
#include "game/core/configs/Configs.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/PlayerInfoController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AccountEvents.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/account/AuthManager.h"
#include "game/meta/account/HelpshiftController.h"
#include "game/meta/account/ProfileDelete.h"
#include "game/meta/inbox/InboxController.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Accounts.h"
#include "services/signin/LocalSignIn.h"
#include "services/support/LocalSupport.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DevicePlatform;
using Engine::Promise;
using Engine::Reachability;
using Services::CloudAnswers;
using Services::CloudReason;
using Services::SignInKind;
using testing::ElementsAre;

namespace {

// Stands in front of the cloud, so that tests see what the game requests.
struct Listening final : Services::Cloud {
    explicit Listening(Services::LocalCloud& real) : Real(real) {}

    Services::LocalCloud& Real;
    // Operation names in the order they were sent, without their service, since the last `Take()`.
    std::vector<std::string> Asked;
    std::string Languages;       // the languages of the last profanity check
    bool IsFacebookSure = true;  // if false, the cloud refuses logins with Facebook

    void Initialize(const Services::CloudSettings& settings) override { Real.Initialize(settings); }
    bool IsAuthenticated() const override { return Real.IsAuthenticated(); }
    Services::CloudIdentity Identity() const override { return Real.Identity(); }
    void SetIdentity(const Services::CloudIdentity& identity) override { Real.SetIdentity(identity); }
    void Reset() override { Real.Reset(); }
    bool IsRealTimeEnabled() const override { return Real.IsRealTimeEnabled(); }

    std::vector<std::string> Take() { return std::exchange(Asked, {}); }

private:
    // A request is noted before it is answered, so refused and unanswered ones are listed as well.
    void Send(const std::string& service, const std::string& operation, const Engine::Json& arguments,
              const Success& success, const Failure& failure) override {
        if (service != "BrainCloudCustomEntity")
            Asked.push_back(operation);  // saved records, such as the progress, are left out
        // Requests without languages leave the last value alone, so a test can read it after other
        // requests have followed.
        if (const Engine::Json* languages = arguments.Find("languages")) Languages = languages->AsText();
        // The refusal is made here and `Real` doesn't hear of the login, so its identity and
        // session stay as they were. `failure` runs before `Send` returns, without the delay that
        // `Real.Mood` can add.
        if (operation == "AuthenticateFacebook" && !IsFacebookSure)
            return failure(403, CloudReason::FacebookError, "Facebook doesn't know this user");
        Real.Call(service, operation, arguments.GetMembers(), success, failure);
    }
};

// The fixture of the tests. `Real` must be declared before `Cloud`, which holds a reference to it.
// `Referable` lets the fixture be the owner of subscriptions and callbacks, which are given
// `this`.
struct OfLogin : PlainGame, Engine::Referable {
    Services::LocalCloud Real;
    Listening Cloud{Real};
    Services::LocalSignIn SignIn;
    std::vector<std::string> Heard;

    void SetUp() override {
        Engine::Device::Current().IsEditor = false;
        Hear<Login_LoggedIn>([](const Login_LoggedIn& e) {
            // A login that the player asked for reads "asked for: facebook Success", and one that
            // the game made by itself "facebook Success". Without an account the type is replaced
            // by "anonymous".
            return std::string(e.IsPlayerRequest ? "asked for: " : "") +
                   (e.Authorized ? e.AuthType : "anonymous") + " " + Engine::EnumName(e.Result);
        });
        Hear<Login_LoggedOut>([](const Login_LoggedOut& e) {
            return (e.Authorized ? e.AuthType : std::string("anonymous")) + " left";
        });
        Hear<BrainCloudLoginSuccess>([](const BrainCloudLoginSuccess& e) {
            return "session as " + std::string(Engine::EnumName(e.ConnectorType));
        });
        Hear<BrainCloudLoginFailure>([](const BrainCloudLoginFailure&) { return std::string("no session"); });
    }
    // `describe` is a plain function pointer, so the lambdas passed in can't capture anything. `T`
    // must be named in the call, because it can't be deduced from a lambda.
    template <class T>
    void Hear(std::string (*describe)(const T&)) {
        Tarvik::EventManager::Subscribe<T>(this,
                                           [this, describe](const T& e) { Heard.push_back(describe(e)); });
    }
    std::vector<std::string> Take() { return std::exchange(Heard, {}); }

    // The first call creates the game state and later calls reload it. References to controllers
    // that were fetched before a reload shouldn't be used after it, which is why the helpers below
    // look them up on each call.
    void Start(float seconds = 0.2f) {
        if (GameState::HasInstance())
            GameState::Instance().Reload();
        else
            GameState::TryCreate();
        Run(seconds);
    }
    static Tarvik::IDeviceStorage& Storage() { return Tarvik::ProjectContextResolver::DeviceStorage(); }
    static CloudController& Player() { return GameState::Instance().Get<CloudController>(); }
    static PlayerStateController& Saved() { return GameState::Instance().Get<PlayerStateController>(); }
    static CurrencyController& Wallet() { return GameState::Instance().Get<CurrencyController>(); }
    static void GoOffline() { Engine::Device::Current().Network = Reachability::None; }
    static void GoOnline() { Engine::Device::Current().Network = Reachability::LocalNetwork; }
    // Tells three outcomes apart: "resolved", the text of the failure, or "waits" if the promise
    // is still pending after `seconds`.
    std::string EnsureLogin(float seconds = 0.2f) {
        std::string outcome = "waits";
        const Promise<> login = Player().EnsureLogin();
        login.Then([&] { outcome = "resolved"; });
        login.Catch([&](const std::exception& failure) { outcome = failure.what(); });
        Run(seconds);
        return outcome;
    }
};

}  // namespace

// ---- Anonymous login ---------------------------------------------------------------------------------

TEST_F(OfLogin, ANewPlayerBecomesSomebody) {
    // `Start` would let time pass at once. Here the moment before the first login is looked at
    // too, when there is no user id yet.
    GameState::TryCreate();
    EXPECT_EQ(Player().UserId(), "");
    Run(0.2f);
    EXPECT_THAT(Take(), ElementsAre("anonymous Success", "session as Anonymous"));
    const std::string id = Player().UserId();
    ASSERT_NE(id, "");
    const Engine::Json account = Services::ReadAccount(id);
    EXPECT_EQ(account.Find("name")->AsText(), GameState::Instance().Get<PlayerInfoController>().GetRawName());
    // The whole text is compared, so a field added to the summary has to be added here as well.
    EXPECT_EQ(account.Find("summary")->ToText(),
              R"({"level":0,"daily_crown":-1,"tournament_last_rank":0,"clan":""})");
    EXPECT_TRUE(account.Find("picture"));
    // Reads the name from the cloud's account and not from the controller, which would only show
    // that the device knows it.
    const auto rename = [&id, this](const char* name) {
        GameState::Instance().Get<PlayerInfoController>().SetNewName(name);
        Run(0.2f);
        EXPECT_EQ(Services::ReadAccount(id).Find("name")->AsText(), name);
    };
    rename("Anna");

    // The reload must come back to the same profile and not make a second one.
    Start();
    EXPECT_THAT(Take(), ElementsAre("anonymous Success", "session as Anonymous"));
    EXPECT_EQ(Player().UserId(), id);
    // Discards the requests of the login, so that the empty list below speaks of `EnsureLogin`
    // alone.
    Cloud.Take();
    EXPECT_EQ(EnsureLogin(), "resolved");
    EXPECT_THAT(Cloud.Take(), ElementsAre()) << "the session is still good";
    rename("Bob");
    // Going back to a name that was used before must reach the account as well.
    rename("Anna");
}

TEST_F(OfLogin, NamesAreLookedAtInThePlayersLanguage) {
    Start();
    LocaleController& locale = GameState::Instance().Get<LocaleController>();
    // English is checked along with the player's own language. If that is English itself, it isn't
    // listed twice.
    const std::pair<Engine::SystemLanguage, const char*> cases[] = {{Engine::SystemLanguage::German, "en,de"},
                                                                    {Engine::SystemLanguage::English, "en"}};
    for (const auto& [language, expected] : cases) {
        locale.SetCurrentLocale(language);
        GameState::Instance().Get<PlayerInfoController>().SetNewNameUserInput("Anna", {});
        // There is no `Run` before this, so the request must leave within `SetNewNameUserInput`
        // itself.
        EXPECT_EQ(Cloud.Languages, expected);
    }
}

TEST_F(OfLogin, ANameThatIsChosenLaterStays) {
    Start();
    PlayerInfoController& player = GameState::Instance().Get<PlayerInfoController>();
    player.SetNewNameUserInput("Anna", {});  // still being checked when the next one is set
    player.SetNewName("stdname_1_2");
    // Long enough for the answer about "Anna" to arrive. It comes after the newer name was set and
    // must not replace it.
    Run(1);
    EXPECT_EQ(player.GetRawName(), "stdname_1_2");
}

TEST_F(OfLogin, SomebodyWithoutANetworkPlaysAndIsLoggedInWhenItReturns) {
    GoOffline();
    // Without a network the login isn't even tried: forty seconds bring neither a failure event
    // nor a request.
    Start(40);
    EXPECT_THAT(Take(), ElementsAre());
    EXPECT_THAT(Cloud.Take(), ElementsAre());
    // Nobody calls `EnsureLogin` here. The return of the network alone has to start the login.
    GoOnline();
    Run(0.2f);
    EXPECT_THAT(Take(), ElementsAre("anonymous Success", "session as Anonymous"));
}

TEST_F(OfLogin, ACloudThatIsAwayIsFoundWhenItIsBack) {
    // Unlike in the test before, the device has a network, so the login is tried and its failure
    // is reported.
    Real.Mood.Answers = CloudAnswers::Away;
    Start(90);
    EXPECT_THAT(Take(), ElementsAre("anonymous Error", "no session"));
    Real.Mood = {};
    Run(60);
    // Only the session is announced. The result of the login was given once, as an error, and
    // isn't followed by a second `Login_LoggedIn`.
    EXPECT_THAT(Take(), ElementsAre("session as Anonymous"));
    EXPECT_TRUE(Player().IsAnonymousLoggedIn());
}

TEST_F(OfLogin, ACloudThatIsOutOfOrderIsAskedAgainLater) {
    Real.Mood = {.Answers = CloudAnswers::Failing, .Code = 1};
    Start(40);
    EXPECT_THAT(Take(), ElementsAre("anonymous Error", "no session"));
    Real.Mood = {};
    // The wait is taken from the controller's own constant, so the test follows if the interval is
    // changed. Here the login is repeated as a whole and reports a result again, unlike after
    // `CloudAnswers::Away`.
    Run(CloudController::NextLoginInterval);
    EXPECT_THAT(Take(), ElementsAre("anonymous Success", "session as Anonymous"));
}

// `Real.Reset()` ends the session, as a restart of the game does.
TEST_F(OfLogin, SomebodyKnownComesBackWithTheNetwork) {
    Start();
    Real.Reset();
    Take();
    GoOffline();
    // A controller beside the one in the game state, so that its results can be collected apart
    // from the game's.
    const auto way = Engine::MakeOwned<AnonymousCloudController>();
    std::vector<LoginResultState> results;
    const auto onLogin = [&](LoginResultState result, const std::string&) { results.push_back(result); };
    const Tarvik::LibraryJsonSerializer serializer;
    way->Init({this, onLogin}, {}, serializer, {});
    // The login waits for the network for a while: after 20 seconds it is still running, and by 32
    // seconds it has ended with an error.
    Run(20);
    EXPECT_TRUE(way->IsLoginInProgress());
    Run(12);
    EXPECT_THAT(results, ElementsAre(LoginResultState::Error));
    // The result and the state differ on purpose of the check: a player who is already known
    // counts as logged in even though this attempt failed.
    EXPECT_TRUE(way->IsLoggedIn()) << "as far as anybody knows";
    EXPECT_THAT(Take(), ElementsAre("no session"));
    GoOnline();
    Run(0.2f);
    EXPECT_THAT(Take(), ElementsAre("session as Anonymous"));
    // After `Reset` the controller must no longer react to the network. The network goes and
    // returns once more to show that no request follows.
    way->Reset();
    GoOffline();
    Run(1);
    GoOnline();
    Cloud.Take();
    Run(1);
    EXPECT_THAT(Cloud.Take(), ElementsAre()) << "it is over";
}

// Only `IdentityRefused` costs the player their profile.
TEST_F(OfLogin, FailuresPass) {
    Start();
    for (const int32_t code :
         {CloudReason::DuplicateIdentityType, CloudReason::MergeProfiles, CloudReason::SessionExpired,
          CloudReason::NoSession, CloudReason::EntityVersionMismatch, CloudReason::SessionLoggedOut,
          CloudReason::NetworkTimeout, CloudReason::ClientDisabled, CloudReason::FacebookError,
          CloudReason::IdentityRefused}) {
        // Remembered before the session ends, to tell later whether the player came back to the
        // same profile.
        const Services::CloudIdentity before = Real.Identity();
        Real.Reset();
        Take();
        Cloud.Take();
        // The cloud refuses requests for half a second and is well again afterwards, so a login
        // that is repeated can still succeed within the second that follows.
        Real.Mood = {.Answers = CloudAnswers::Failing, .Status = 403, .Code = code};
        const Promise<> login = Player().EnsureLogin();
        Run(0.5f);
        Real.Mood = {};
        Run(1);
        // With this code the promise is rejected and not kept for another try. The next
        // `EnsureLogin` must succeed all the same, with the same identity.
        const bool isGivenUp = code == CloudReason::FacebookError;
        EXPECT_EQ(login.State(), isGivenUp ? Engine::PromiseState::Rejected : Engine::PromiseState::Resolved)
            << code;
        EXPECT_EQ(EnsureLogin(), "resolved") << code;
        // After `IdentityRefused` the login resolves too, but with another identity. With the
        // other codes a changed identity would mean a lost profile.
        EXPECT_EQ(Real.Identity() == before, code != CloudReason::IdentityRefused) << code;
    }
    Real.Reset();
    // The cloud stays out of order this time, so the login can't be saved by a later try. It must
    // still come to an end within 33 seconds and leave the identity alone.
    Real.Mood = {.Answers = CloudAnswers::Failing, .Code = 1};
    const Services::CloudIdentity before = Real.Identity();
    EXPECT_NE(EnsureLogin(33), "waits");
    EXPECT_EQ(Real.Identity(), before) << "whatever else is wrong with the servers";
}

TEST_F(OfLogin, AnswersMayComeLateTwiceOrNever) {
    Real.Mood.Answers = CloudAnswers::Lost;
    // Stops one second before the wait for an answer is over, so there is neither a success nor a
    // failure to hear.
    Start(BrainCloudConnector::LongestWait - 1);
    EXPECT_THAT(Take(), ElementsAre());
    // From now on an answer takes three seconds and comes twice. The first request has no answer
    // and passes its longest wait during the next `Run`.
    Real.Mood = {.Delay = 3, .Count = 2};
    Run(3);
    Player().EnsureLogin();  // replaces the attempt that is under way
    Run(10);
    // One success is expected, although an attempt was replaced and the answers were doubled.
    EXPECT_THAT(Take(), ElementsAre("anonymous Success", "session as Anonymous"));
    EXPECT_EQ(EnsureLogin(), "resolved");
    Real.Reset();
    Real.Mood = {.Delay = 3};
    Console.Clear();
    const Promise<> login = Player().EnsureLogin();
    // The answer is due after 3 seconds, inside this one long frame. The pause must not be taken
    // for a cloud that doesn't answer.
    Game.Frame(3600);  // the game is paused for an hour
    EXPECT_EQ(login.State(), Engine::PromiseState::Resolved);
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 0);
}

TEST_F(OfLogin, ALostSessionIsOpenedAgainAfterABreak) {
    Start();
    // An entry in `Moods` concerns a single service, so here only requests to the player's state
    // fail and logins would still be answered.
    Real.Moods["BrainCloudPlayerState"] = {.Answers = CloudAnswers::Failing,
                                           .Code = CloudReason::SessionExpired};
    // This request is the one that meets the expired session, which leaves the cloud without a
    // login.
    Player().UpdatePlayerInfo();
    Run(0.2f);
    EXPECT_FALSE(Real.IsAuthenticated());
    Cloud.Take();
    // The session isn't opened again at once: for 20 seconds nothing at all is asked.
    Run(20);
    EXPECT_THAT(Cloud.Take(), ElementsAre());
    Game.Frame(3600);  // the game was paused for an hour
    Run(0.2f);
    // The old session is taken up again by one request, without any of the `Authenticate`
    // operations.
    EXPECT_THAT(Cloud.Take(), ElementsAre("Reconnect"));
    EXPECT_TRUE(Real.IsAuthenticated());
}

TEST_F(OfLogin, TheClockGoesByTheCloud) {
    // Puts the cloud's clock 1,000,000 seconds ahead, so that it can't be confused with the
    // device's. The delay of 2 seconds leaves time to look at the game before it knows the cloud's
    // time.
    Real.PassTime(1000000);
    Real.Mood.Delay = 2;
    ShipConfig("Main/InboxConfig",
               "<root><messages><message id='hello' from='Rosa' title_id='T' message_body_id='B' "
               "start_time='2020-01-01'/></messages></root>");
    GameState::TryCreate();
    const InboxController& inbox = GameState::Instance().Get<InboxController>();
    TimeController& time = GameState::Instance().Get<TimeController>();
    // Taken while the time isn't available yet, so the difference measured at the end includes the
    // jump to the cloud's clock.
    const Engine::DateTime start = time.InterpolatedTime();
    int32_t told = 0;
    time.OnBecomeAvailable.Subscribe(this, [&] { ++told; });
    Run(1);
    EXPECT_FALSE(time.IsAvailable());
    // The message's start time is long past, but it can't count as unread while the time isn't
    // available.
    EXPECT_FALSE(inbox.HasUnreadMessages());
    Run(3);
    EXPECT_TRUE(inbox.HasUnreadMessages()) << "what goes by the clock is looked at again";
    EXPECT_EQ(told, 1);
    // The clock jumps by 1,000,000 seconds and the test itself runs for 1 + 3 seconds, which makes
    // 1,000,004. The tolerance of 3 seconds covers the delay of the cloud's answer. The difference
    // is in ticks and is turned into seconds first.
    EXPECT_NEAR(static_cast<double>(time.InterpolatedTime() - start) / Engine::TicksPerSecond, 1000004, 3);
}

// ---- As the publisher's player -----------------------------------------------------------------------

TEST_F(OfLogin, ThePublishersIdsLeadToTheOtherDevicesProfile) {
    Services::CloudIdentity first;
    {
        // Another cloud object plays the other device and makes a profile there. It lives only in
        // this block, so its identity is copied out.
        Services::LocalCloud other;
        other.Call("BrainCloudWrapper", "AuthenticateAnonymous", {}, [](auto&) {}, {});
        Run(0.1f);
        first = other.Identity();
        // Emptied once it has been copied. The game below must start with a profile of its own, or
        // the test would have nothing to switch between.
        other.SetIdentity({});
    }
    Real.Reset();
    Start();
    const Services::CloudIdentity own = Real.Identity();
    ASSERT_NE(own.ProfileId, first.ProfileId);
    // Neither empty ids nor an existing profile with a wrong anonymous id may replace the identity
    // that works.
    Player().ReLogin("", "");
    Player().ReLogin(first.ProfileId, "wrong");
    Run(0.2f);
    EXPECT_EQ(Real.Identity(), own) << "the way back to the own profile isn't lost";
    // Another login is running, and is answered later.
    Real.Reset();
    // The delay holds for the login that starts here and is set back to 0 before `ReLogin`, so the
    // older request is answered last. Its late answer must not bring the own profile back.
    Real.Mood.Delay = 2;
    const Promise<> login = Player().EnsureLogin();
    Real.Mood.Delay = 0;
    Player().ReLogin(first.ProfileId, first.AnonymousId);
    Run(3);
    // The replaced login has to be settled as well, or whoever waits for it would wait on.
    EXPECT_FALSE(login.IsPending());
    EXPECT_EQ(Player().UserId(), first.ProfileId);
    EXPECT_TRUE(Real.IsAuthenticated());
}

// ---- Login with an account ---------------------------------------------------------------------------

namespace {

// A desktop, where Facebook's login works.
struct OfAccounts : OfLogin {
    void SetUp() override {
        OfLogin::SetUp();
        Engine::Device::Current().Platform = DevicePlatform::WindowsStore;
        // Whoever is entered here is the one that signs in. With no entry the attempt ends as if
        // the player had given up.
        SignIn.Users[SignInKind::Facebook] = "anna";
        Offer("");
    }
    // `how` is pasted into the `features` element as further attributes, such as
    // "bc_no_switch_auth='true'". The tests call this before `Start`, so that the game is created
    // with the config.
    void Offer(const std::string& how) {
        ShipConfig("Main/DefsConfig",
                   "<root><features facebook_login='true' apple_login='true' " + how + "/></root>");
    }
    // Checks no result, because several tests expect the login to fail. The second is enough for a
    // login that is answered without delay.
    void LogIn() {
        Player().PerformAuthorizedLogin("facebook");
        Run(1);
    }
};

}  // namespace

TEST_F(OfAccounts, LeadToTheirProfileFromAnyDevice) {
    Start();
    const std::string guest = Player().UserId();
    EXPECT_TRUE(Player().CanLogIn("facebook"));
    // The config offers Apple's login too, so the config alone doesn't decide what is possible on
    // a device.
    EXPECT_FALSE(Player().CanLogIn("apple"));
    std::string isKnown;  // the last "authenticated" that the statistics were told
    Tarvik::EventManager::Subscribe<AnalyticsUserProperty>(this, [&isKnown](const AnalyticsUserProperty& e) {
        if (e.Name == "authenticated") isKnown = Tarvik::ToText(e.Value);
    });
    Take();
    LogIn();
    EXPECT_EQ(isKnown, "True");
    // The order matters: the account's success is told before the guest leaves, and the new
    // session comes last.
    EXPECT_THAT(Take(), ElementsAre("asked for: facebook Success", "anonymous left", "session as Facebook"));
    EXPECT_TRUE(Player().IsFacebookLoggedIn());
    EXPECT_FALSE(Player().CanLogIn("facebook"));
    // The name of the login is kept on the device, and the logout below has to remove it again.
    // The reload at the end returns to the account while it is there.
    EXPECT_EQ(Storage().GetString(CloudController::LastAuthTypeNameKey), "facebook");
    const std::string anna = Player().UserId();
    EXPECT_NE(anna, guest);

    Player().PerformAuthorizedLogout();
    Run(1);
    EXPECT_THAT(Take(), ElementsAre("facebook left", "anonymous Success", "session as Anonymous"));
    EXPECT_EQ(isKnown, "False");
    EXPECT_FALSE(Storage().HasKey(CloudController::LastAuthTypeNameKey));
    // After the logout there is a guest once more, but not in Anna's profile.
    EXPECT_THAT(Player().UserId(), testing::AllOf(testing::Ne(anna), testing::Ne("")));
    LogIn();
    EXPECT_EQ(Player().UserId(), anna);

    isKnown.clear();
    Start(1);
    EXPECT_EQ(isKnown, "True");
    EXPECT_THAT(Take(), testing::Contains("facebook Success"))
        << "whoever was signed in comes back by themselves";
    EXPECT_EQ(Player().UserId(), anna);
    // A session that is merely lost is opened again without asking the player.
    Real.Reset();
    EXPECT_EQ(EnsureLogin(), "resolved");
    EXPECT_TRUE(Real.IsAuthenticated());
}

TEST_F(OfAccounts, ThatFacebookNoLongerKnowsGoOnAndCanSignInAnew) {
    Start();
    LogIn();
    const std::string anna = Player().UserId();
    Cloud.IsFacebookSure = false;
    Start(1);
    // With Facebook's login refused, Anna's profile is opened by the anonymous connector. The user
    // id therefore stays hers, although she doesn't count as logged in with Facebook.
    EXPECT_TRUE(Player().AnonymousConnector()->IsConnected()) << "the progress goes on being saved";
    EXPECT_EQ(Player().UserId(), anna);
    EXPECT_TRUE(Player().CanLogIn("facebook"));
    // The cloud still refuses, so signing in anew doesn't help yet.
    LogIn();
    EXPECT_FALSE(Player().IsFacebookLoggedIn());
    Cloud.IsFacebookSure = true;
    // Now the cloud would accept her, but nobody is there to sign in. If the login used the
    // earlier sign-in without asking, it would succeed here.
    SignIn.Users.clear();
    LogIn();
    EXPECT_FALSE(Player().IsFacebookLoggedIn()) << "the player is asked again";
    SignIn.Users[SignInKind::Facebook] = "anna";
    LogIn();
    EXPECT_TRUE(Player().IsFacebookLoggedIn());
    EXPECT_EQ(Player().UserId(), anna);
}

// The game is closed soon after a logout, or during it, after `PrepareReset`. The account's gems must not
// stay on the device.
TEST_F(OfAccounts, AreLeftForGood) {
    Start();
    // The first round cuts a logout short, and the second stops after its preparation.
    for (const bool hasSignedOut : {true, false}) {
        LogIn();
        Wallet().AddCurrency(CurrencyType::Hard, 50, "test");
        if (hasSignedOut)
            Player().PerformAuthorizedLogout();
        else
            Saved().PrepareReset();
        // Half the time that other tests give a logout. The reload right after it stands for
        // closing the game.
        Run(0.5f);
        Start();
        Saved().TryHandleStateResult();
        Run(1);
        // The 50 gems belong to the account, so the guest who follows starts with none.
        EXPECT_EQ(Wallet().GetCurrencyValue(CurrencyType::Hard), 0);
        EXPECT_TRUE(Saved().LoginStateChanged()) << "and they are told";
        EXPECT_FALSE(Player().IsAuthorizedLoggedIn());
    }
}

TEST_F(OfAccounts, CanBeLeftInTheMiddleOfALogin) {
    Start();
    LogIn();
    const std::string anna = Player().UserId();
    Real.Reset();
    // With answers after 2 seconds, the logout below comes at 1 second, in the middle of the
    // login.
    Real.Mood.Delay = 2;
    Player().EnsureLogin();
    Run(1);
    Player().PerformAuthorizedLogout();
    // At 2.5 seconds the login has been answered, but the account is not left yet. Ten seconds
    // later the player is a guest.
    Run(1.5f);
    EXPECT_EQ(Player().UserId(), anna) << "until the progress is saved";
    Run(10);
    EXPECT_TRUE(Real.IsAuthenticated());
    EXPECT_NE(Player().UserId(), anna);

    Player().PerformAuthorizedLogin("facebook");
    // The game state is also reloaded when the cloud's copy of the progress replaces this device's.
    GameState::Instance().Reload();
    Run(3);
    // The login that was running when the state was reloaded must not keep the new controller from
    // logging in.
    EXPECT_EQ(EnsureLogin(3), "resolved");
}

TEST_F(OfAccounts, JoinTheOpenProfileWhereTheConfigSaysSo) {
    Offer("bc_no_switch_auth='true'");
    Start();
    const std::string guest = Player().UserId();
    Cloud.Take();
    LogIn();
    // The account is attached to the guest's profile, so the user id stays. Without this option
    // the login switches to the account's own profile.
    EXPECT_EQ(Player().UserId(), guest);
    // Only the first request is compared, since others may follow a login.
    EXPECT_EQ(Cloud.Take()[0], "AttachFacebookIdentity");
}

// Each login must end with a result, because a window waits for it.
TEST_F(OfAccounts, AnswerWhateverGoesWrong) {
    Start();
    // Makes one attempt and returns the events it caused. What was heard earlier is discarded
    // first, and the attempt has to be over after `seconds`.
    const auto result = [&](float seconds = 1) {
        Take();
        Player().PerformAuthorizedLogin("facebook");
        Run(seconds);
        EXPECT_FALSE(Player().IsLoginInProgress());
        return Take();
    };
    SignIn.Users.clear();
    EXPECT_THAT(result(), ElementsAre("asked for: facebook Error")) << "the player has given up";
    SignIn.Users[SignInKind::Facebook] = "anna";
    Real.Reset();
    Real.Mood = {.Answers = CloudAnswers::Failing, .Code = CloudReason::FacebookError};
    // Only one event is looked for, since the session that fails as well may be reported beside
    // it.
    EXPECT_THAT(result(), testing::Contains("asked for: facebook Error"))
        << "there is no session to begin with";
    Real.Mood = {};
    EnsureLogin();
    const Services::CloudIdentity guest = Real.Identity();
    // The sign-in takes a second and the cloud breaks down after half of it. The player has thus
    // signed in, and it is the cloud's login that fails.
    SignIn.Delay = 1;
    const auto breakDown = [&] {
        Real.Mood = {.Answers = CloudAnswers::Failing, .Code = CloudReason::FacebookError};
    };
    Engine::Tasks::Current().CallAfter(this, 0.5f, {this, breakDown});
    EXPECT_THAT(result(4), ElementsAre("asked for: facebook Error", "no session"));
    // A failed switch to the account must leave the guest able to return.
    EXPECT_EQ(Real.Identity(), guest);
    Engine::Device::Current().Platform = DevicePlatform::Android;
    Real.Mood = {};
    // On this platform the login is offered, yet has nobody to answer it. It must still end in an
    // error and not leave the window waiting.
    Start();
    EXPECT_TRUE(Player().CanLogIn("facebook"));
    EXPECT_THAT(result(), ElementsAre("asked for: facebook Error")) << "phones have no such service";
}

// The player has signed in with Facebook, but at first the cloud refuses the login.
TEST_F(OfAccounts, CountOnceTheCloudKnowsThem) {
    Start();
    const std::string guest = Player().UserId();
    // Only the service that handles logins fails, so the guest's session stays open.
    Real.Moods["BrainCloudWrapper"] = {.Answers = CloudAnswers::Failing, .Code = CloudReason::FacebookError};
    LogIn();
    // Being signed in with Facebook and being logged in to the cloud are two separate states, and
    // only the second counts as an authorized login.
    EXPECT_TRUE(SignIn.IsSignedIn(SignInKind::Facebook));
    EXPECT_FALSE(Player().IsAuthorizedLoggedIn());
    EXPECT_TRUE(Player().AnonymousConnector()->IsConnected()) << "the guest's progress goes on being saved";
    Real.Moods.clear();
    // The earlier sign-in is enough: the restart finishes the login without another call of
    // `LogIn`.
    Start(1);
    EXPECT_TRUE(Player().IsFacebookLoggedIn());
    EXPECT_NE(Player().UserId(), guest);
}

TEST_F(OfAccounts, MayBeKeptBySomebodySilent) {
    using enum Services::StandIn::Mood;
    Start();
    SignIn.Answers = Silent;
    Player().PerformAuthorizedLogin("facebook");
    Run(1);
    EXPECT_TRUE(Player().IsLoginInProgress());
    // One second has passed already, so this single frame takes the attempt beyond its longest
    // time.
    Game.Frame(BaseAuthenticator::LongestSignIn);
    EXPECT_FALSE(Player().IsLoginInProgress());
    SignIn.Answers = Fine;
    LogIn();
    EXPECT_TRUE(Player().IsFacebookLoggedIn());

    SignIn.Answers = Silent;
    Start();
    // The sign-in is silent during a login that the game makes by itself after a restart. There
    // the cloud's limit ends the wait, with a failure that says so.
    EXPECT_THAT(EnsureLogin(BrainCloudConnector::LongestWait + 1), testing::HasSubstr("no answer"));
    SignIn.Answers = Fine;
    // Two rounds from an ended session show that the silent attempt left nothing behind that would
    // block a later login.
    for (int i = 0; i < 2; ++i) {
        Real.Reset();
        EXPECT_EQ(EnsureLogin(), "resolved");
        EXPECT_TRUE(Real.IsAuthenticated());
    }
}

TEST_F(OfAccounts, AreNobodyElsesBusiness) {
    Start();
    LogIn();
    const std::string token = Services::LocalSignIn::TokenOf("Facebook", "anna");
    for (const std::string& secret : {Real.Identity().AnonymousId, token, std::string("sessionId")}) {
        // An empty text would be found in any file, so the searches below mean something only for
        // a text that isn't empty.
        ASSERT_NE(secret, "");
        EXPECT_FALSE(Console.Has(secret));
        for (const auto& file : std::filesystem::directory_iterator(Folder.Path)) {
            if (!file.is_regular_file()) continue;
            EXPECT_EQ(Engine::FileSystem::Current().Read(file.path()).find(secret), std::string::npos)
                << file.path();
        }
    }
}

// ---- Each kind of identity ---------------------------------------------------------------------------

TEST_F(OfLogin, IdentitiesAreSentInTheirOwnWay) {
    Start();
    const Tarvik::LibraryJsonSerializer serializer;
    BrainCloudFacebookConnector facebook(serializer);
    BrainCloudGoogleConnector google(serializer);
    BrainCloudAppleConnector apple(serializer);
    BrainCloudExternalConnector external(serializer);
    // `Case` keeps only pointers to characters, so these strings must be variables that outlive
    // the loop.
    const std::string appleToken = Services::LocalSignIn::TokenOf("Apple", "anna");
    const std::string externalToken = Services::LocalSignIn::TokenOf("ExternalAuth", "anna");
    // `Asked` holds the first operations that are expected, in order. A `Message` that isn't empty
    // means that the login is rejected and that the text is logged.
    struct Case {
        BrainCloudConnectorWithCredentials& Connector;
        const char *User, *Token;
        bool SwitchAuth;
        std::vector<std::string> Asked;
        const char* Message;
    };
    // The list's type is spelled out because it can't be deduced from nested braces. With Apple
    // the identities are asked for first, and the second request depends on the user and the
    // token: `AuthenticateApple`, `AuthenticateAnonymous` or `SmartSwitchAuthenticateApple`.
    for (const Case& c : std::initializer_list<Case>{
             {facebook, "anna", "token of anna at Facebook", true, {"AuthenticateFacebook"}, ""},
             {facebook,
              " ",
              "t",
              true,
              {},
              "BrainCloudFacebookConnector.Authenticate: no facebook user id provided"},
             {google, "anna", "token of anna at Google", false, {"AuthenticateGoogle"}, ""},
             {google,
              "anna",
              "",
              true,
              {},
              "BrainCloudGoogleConnector.Authenticate: no google auth token provided"},
             {apple, "anna", appleToken.c_str(), false, {"GetIdentities", "AuthenticateApple"}, ""},
             {apple, "anna", "used", true, {"GetIdentities", "AuthenticateAnonymous"}, ""},
             {apple,
              "ben",
              "token of ben at Apple",
              true,
              {"GetIdentities", "SmartSwitchAuthenticateApple"},
              ""},
             {apple, "", "", true, {}, "BrainCloudAppleConnector.Authenticate: no apple user id provided"},
             {external, "anna", externalToken.c_str(), true, {"AuthenticateExternal"}, ""},
             {external,
              "",
              "t",
              true,
              {},
              "BrainCloudExternalConnector.Authenticate: no externalId user id provided"}}) {
        // Cases of one kind share a connector, so the login of the case before has to be ended
        // first.
        c.Connector.Logout(false);
        Cloud.Take();
        c.Connector.InitCredentials({c.User, c.Token});
        const Promise<> login = c.Connector.Login(c.SwitchAuth);
        Run(0.2f);
        std::vector<std::string> asked = Cloud.Take();
        // Cuts the list to the expected length, which is 2 for Apple's logins. The smaller of the
        // two sizes is used because `resize` would otherwise fill a shorter list with empty names.
        asked.resize(std::min(asked.size(), c.Asked.size()));  // other requests follow a login
        EXPECT_EQ(asked, c.Asked) << c.User << " " << c.Message;
        EXPECT_EQ(login.State(), *c.Message ? Engine::PromiseState::Rejected : Engine::PromiseState::Resolved)
            << c.User << " " << c.Asked.size();
        EXPECT_TRUE(Console.Has(c.Message)) << c.Message;
    }
}

// ---- Signing in with Apple, which the game doesn't offer yet -----------------------------------------

TEST_F(OfLogin, ApplesUserIsKeptAsLongAsAppleKnowsThem) {
    Start();
    AppleAdapter adapter;
    std::vector<int32_t> errors;
    std::vector<bool> verified;
    // Adds one number to `errors` for each try, with 0 for a success.
    const auto quick = [&] {
        adapter.TryQuickLogin({this, [&](int32_t error) { errors.push_back(error); }});
    };
    const auto verify = [&] {
        adapter.VerifyCredentialsUsingBrainCloud({this, [&](bool isFine) { verified.push_back(isFine); }});
    };
    Storage().SetString(AppleAdapter::IdentityTokenIdKey, "of an old game");
    // Reading the token also moves it: the old value is returned, and its key is gone from the
    // storage afterwards.
    EXPECT_EQ(adapter.AuthToken(), "of an old game");
    EXPECT_FALSE(Storage().HasKey(AppleAdapter::IdentityTokenIdKey)) << "secrets lie elsewhere now";
    // The steps share one adapter and build on each other, so their order can't be changed.
    struct Step {
        std::function<void()> Do;
        bool IsLoggedIn;
        const char* Message;
    };
    using enum Services::StandIn::Mood;
    // A quick login fails while nobody has signed in and works once somebody has. If Apple fails,
    // the adapter counts as logged out, but the next quick login brings the user back without a
    // new sign-in.
    for (const Step& step : std::initializer_list<Step>{
             {quick, false, "AppleAdapter.TryQuickLogin error: QuickLogin: 1001"},
             {verify, false, ""},
             {[&] { adapter.TryLoginWithAppleId(); }, false, "AppleAdapter.Login error: 1001"},
             {[&] { SignIn.Users[SignInKind::Apple] = "anna", adapter.TryLoginWithAppleId(); }, true, ""},
             {verify, true, ""},
             {verify, true, ""},  // the profile has the identity already
             {quick, true, ""},
             {[&] { adapter.Login(); }, true, "AppleAdapter.Login: can't log in – already logged in"},
             {[&] { SignIn.Answers = Failing, quick(); }, false,
              "AppleAdapter.TryQuickLogin error: QuickLogin: 1000"},
             {[&] { SignIn.Answers = Fine, quick(); }, true, ""},
             {[&] { adapter.Logout(); }, false, ""}}) {
        step.Do();
        Run(0.2f);
        EXPECT_EQ(adapter.IsLoggedIn(), step.IsLoggedIn) << step.Message;
        EXPECT_TRUE(Console.Has(step.Message)) << step.Message;
    }
    // One entry for each of the four quick logins: nobody known, success, Apple failing, success
    // again. The other ways to log in add nothing here.
    EXPECT_THAT(errors, ElementsAre(1001, 0, 1000, 0));
    EXPECT_THAT(verified, ElementsAre(false, true, true));
}

// ---- Smaller classes ---------------------------------------------------------------------------------

TEST_F(OfLogin, WhatCantBeHadIsSaidAtOnce) {
    const Tarvik::LibraryJsonSerializer serializer;
    Start();
    // No time passes before the promise is read, so the outcome must be settled when the call
    // returns.
    const auto why = [&](const Promise<>& promise) -> std::string {
        try {
            promise.Result();
            return "";
        } catch (const std::exception& failure) {
            return failure.what();
        }
    };
    const auto accounts = Engine::MakeOwned<AuthenticatedCloudController>();
    EXPECT_EQ(why(accounts->EnsureLogin()), "Is not ready to login into cloud");
    // Starts as a success, so that the error below can only come from the callback.
    LoginResultState result = LoginResultState::Success;
    accounts->Init({this, [&](LoginResultState state, const std::string&) { result = state; }}, {},
                   serializer, {});
    accounts->PerformLogin("", true, false);
    EXPECT_EQ(result, LoginResultState::Error);
    EXPECT_TRUE(Console.Has("PerformLogin: cannot find authenticator with name "));
    EXPECT_NE(why(DisabledCloudController().EnsureLogin()), "");
    PlayerInfoService service(serializer);
    EXPECT_EQ(why(service.TryChangeAvatar("cat")), "Player is not logged in");
    // Tells the service which name the player has. Changing to that same name then succeeds
    // without a request.
    service.UpdateUserInfo({.playerName = "Anna"});
    Cloud.Take();
    EXPECT_EQ(why(service.TryChangePlayerName("Anna")), "");
    EXPECT_THAT(Cloud.Take(), ElementsAre());
    Engine::Json attributes;
    attributes["pet"] = "cat";
    service.TryUpdatePlayerAttributes(attributes);
    Run(0.1f);
    EXPECT_EQ(Services::ReadAccount(Player().UserId()).Find("attributes")->ToText(), R"({"pet":"cat"})");
    Real.Reset();
    // The name is unchanged here as well, but without a session the call fails. The connection is
    // therefore checked before the names are compared.
    EXPECT_EQ(why(service.TryChangePlayerName("Anna")), "Player is not connected");
}

TEST_F(OfLogin, TwoCanBeKeptSideBySide) {
    const Tarvik::LibraryJsonSerializer serializer;
    BrainCloudAnonymousConnector guest(serializer);
    BrainCloudFacebookConnector anna(serializer);
    anna.InitCredentials({"anna", Services::LocalSignIn::TokenOf("Facebook", "anna")});
    CrossCloudConnector both(guest, anna);
    both.Init({});
    // `false` is content with any login, while `true` waits for the one with an account. Both
    // promises are made before a login has begun.
    const Promise<> any = both.EnsureLogin(false), account = both.EnsureLogin(true);
    both.Login(false);
    Run(0.2f);
    EXPECT_FALSE(any.IsPending());
    // The guest's login settles only the first promise.
    EXPECT_TRUE(account.IsPending());
    EXPECT_TRUE(both.IsLoggedIn(false));
    both.Login(true);
    Run(0.2f);
    EXPECT_FALSE(account.IsPending());
    EXPECT_NE(both.UserId(), "");
    both.Logout(true);
    EXPECT_FALSE(both.IsLoggedIn(true));

    const Promise<> again = both.Login(true);
    // The guest's request overtakes the account's. The account's login must not resolve with the
    // guest's session, but wait and win the session later.
    both.Login(false);  // the first login has not been answered yet
    Run(0.2f);
    EXPECT_TRUE(again.IsPending()) << "the session is a guest's";
    Run(2);
    EXPECT_FALSE(again.IsPending());
    EXPECT_EQ(Real.Identity().AuthenticationType, "Facebook");
}

TEST_F(OfLogin, EachOneTellsTheCountry) {
    // Made before the game state exists, so it hears of the first login as well.
    BrainCloudCountryCodeController country;
    std::vector<std::string> codes;
    country.OnCountryCodeChanged.Subscribe(this, [&](const std::string& code) { codes.push_back(code); });
    EXPECT_TRUE(country.IsUnavailable());
    Start();
    Start();
    // The same code is told again after the second start, although it hasn't changed.
    EXPECT_THAT(codes, ElementsAre("US", "US"));
    country.Reset();
    Start();
    // After `Reset` the third start adds nothing, so the two codes from before remain.
    EXPECT_EQ(codes.size(), 2u);
}

// ---- Deleting an account, and support ----------------------------------------------------------------

TEST_F(OfAccounts, AreGivenUpWithALetterToTheSupport) {
    Start();
    GameState::Instance().ManagerResolver().AddManager(std::make_unique<AuthManager>(), this);
    std::string outcome;
    // Sets `outcome` back for each request, so that an answer to an earlier one can't pass for
    // this one.
    const auto ask = [&] {
        outcome = "waits";
        ProfileDeleteManager::SendProfileDeleteRequest().Then(
            [&](bool hasArrived) { outcome = hasArrived ? "sent" : "not sent"; });
        Run(0.2f);
        return outcome;
    };
    const std::string letters = Folder.Path + "/" + Services::LocalSupport::File;
    LogIn();
    EXPECT_EQ(ask(), "not sent") << "phones of one kind alone must offer it";
    EXPECT_FALSE(Engine::FileSystem::Current().Exists(letters));
    // The platform changes while the game runs, without a restart, so it has to be looked at on
    // each request.
    Engine::Device::Current().Platform = DevicePlatform::IPhone;
    EXPECT_EQ(ask(), "sent");
    const std::string letter = Engine::FileSystem::Current().Read(letters);
    EXPECT_THAT(letter, testing::StartsWith("title: Qa Delete account\nmessage-body: Qa Delete account\n"));
    EXPECT_THAT(letter, testing::HasSubstr("identifier: " + Player().UserId()));
    EXPECT_THAT(letter, testing::HasSubstr(R"("paid":{"type":"b","value":"false"})"));
}

// The key to the support's service is sent to that service only, and never logged.
TEST_F(OfAccounts, KeepTheSupportsKey) {
    ConfigSettings settings = Configs::Create();
    settings.HelpshiftRestUrl = "https://example.org";
    settings.HelpshiftDomainName = "kitchen";
    settings.HelpshiftRestApiKey = "secret-of-the-desk";
    // Has to come before `Start`, so that the game is created with these settings.
    Configs::Use(settings);
    ScriptedHttp http;
    Start();
    int status = 0;
    // `status` is captured by reference, so the loop below decides what each request is answered
    // with. The address and the key are checked while the answer is made.
    http.Answer = [&](Engine::HttpCall& call) {
        EXPECT_EQ(call.Request.Url, "https://example.org/v1/kitchen/issues");
        EXPECT_TRUE(std::ranges::any_of(call.Request.Headers, [](const Engine::HttpPair& header) {
            return header.Name == "Authorization" && header.Value == "Bearer secret-of-the-desk";
        }));
        // 201 is no error and 401 is one, since the limit is 400.
        return Engine::HttpAnswer{.Status = status, .HttpError = status >= 400};
    };
    // A refusal must arrive in `Then` as well, with its status, and not as a failed promise.
    for (const int answer : {201, 401}) {
        status = answer;
        int heard = 0;
        GameState::Instance()
            .Get<HelpshiftController>()
            .CreateIssue("Hello", "Hello")
            .Then([&](const Tarvik::WebResponse& response) { heard = response.StatusCode(); });
        Run(0.1f);
        http.Pump();
        Run(0.1f);
        EXPECT_EQ(heard, answer);
    }
    // Looked at after both answers, since a refused request is where logging the headers would be
    // most tempting.
    EXPECT_FALSE(Console.Has("secret-of-the-desk"));
}
