#include "services/signin/LocalSignIn.h"

#include "tests/support/PlainGame.h"

using namespace Services;

struct OfSignIns : PlainGame, Engine::Referable {
    std::string Ask(LocalSignIn& service, void (LocalSignIn::*how)(SignInKind, const SignIn::Reply&)) {
        std::string answer;
        const auto hear = [&](const SignInAnswer& a) {
            answer = a.Error ? std::to_string(a.Error) : a.UserId;
        };
        (service.*how)(SignInKind::Apple, {this, hear});
        Run(0.1f);
        return answer;
    }
    SignInState StateOf(LocalSignIn& service, const std::string& user) {
        SignInState found{};
        service.GetState(SignInKind::Apple, user, {this, [&](SignInState state, int32_t) { found = state; }});
        Run(0.1f);
        return found;
    }
};

TEST_F(OfSignIns, LastUntilSomebodySignsOut) {
    LocalSignIn today;
    EXPECT_EQ(Ask(today, &LocalSignIn::LogIn), "1001") << "the player has no account";
    EXPECT_EQ(Ask(today, &LocalSignIn::LogInAgain), "1001");
    today.Users[SignInKind::Apple] = "anna";
    today.Answers = StandIn::Mood::Failing;
    EXPECT_EQ(Ask(today, &LocalSignIn::LogIn), "1000");
    today.Answers = StandIn::Mood::Fine;
    EXPECT_EQ(Ask(today, &LocalSignIn::LogIn), "anna");

    LocalSignIn tomorrow;
    EXPECT_TRUE(tomorrow.IsSignedIn(SignInKind::Apple));
    EXPECT_FALSE(tomorrow.IsSignedIn(SignInKind::Facebook));
    EXPECT_EQ(Ask(tomorrow, &LocalSignIn::LogInAgain), "anna");
    EXPECT_EQ(StateOf(tomorrow, "anna"), SignInState::Authorized);
    EXPECT_EQ(StateOf(tomorrow, "ben"), SignInState::NotFound);
    tomorrow.LogInAgain(SignInKind::Apple, {});  // the answer comes after the log-out
    tomorrow.LogOut(SignInKind::Apple);
    EXPECT_EQ(StateOf(tomorrow, "anna"), SignInState::NotFound);
    EXPECT_FALSE(LocalSignIn().IsSignedIn(SignInKind::Apple));
}
