/*
 * Calls the local cloud by the names of a service and an operation and checks what becomes of each
 * answer: a record, an exception of a fitting type, or a line in the log. The fixture logs in
 * first and collects the codes of the error events, so a test can tell a failure that was
 * announced from a quiet one. Cloud.Mood decides how the cloud answers and stays in force until it
 * is set again, so it has to be set before the call it is meant for.
 */
#include "game/cloud/ApiCallRunner.h"

#include "framework/events/EventManager.h"
#include "game/cloud/CloudEvents.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using Engine::Json;
using Engine::Promise;
using Services::CloudAnswers;
using Services::CloudReason;

namespace {

struct OfCloudCalls : PlainGame, Engine::Referable {
    Services::LocalCloud Cloud;
    Tarvik::LibraryJsonSerializer Serializer;
    ApiCallRunner Api{Serializer};
    std::vector<int32_t> Errors;

    void SetUp() override {
        // Subscribed before the login, so that an error in the login itself would be collected
        // too.
        Tarvik::EventManager::Subscribe<BrainCloudRequestError>(this, &OfCloudCalls::OnError);
        Settle(LogIn());
    }
    void OnError(const BrainCloudRequestError& e) { Errors.push_back(e.Code); }

    Promise<UserInfo> LogIn() const {
        return Api.CallForData<UserInfo>("BrainCloudWrapper", "AuthenticateAnonymous");
    }
    template <class T>
    Promise<T> Settle(Promise<T> promise) {
        // Answers arrive only while the game runs. The promise is handed back so that the caller
        // can go on with Result(), which throws if the call was rejected.
        Run(1);
        EXPECT_FALSE(promise.IsPending());
        return promise;
    }
    template <class E, class T>
    std::optional<E> Failure(const Promise<T>& promise) {
        // Gives the exception only if it is an E. Success and exceptions of other types both give
        // an empty result, so EXPECT_TRUE on it checks the type as well.
        try {
            Settle(promise).Result();
        } catch (const E& failure) {
            return failure;
        } catch (const std::exception&) {
        }
        return {};
    }
};

}  // namespace

TEST_F(OfCloudCalls, BringRecords) {
    const UserInfo user = Settle(LogIn()).Result();
    EXPECT_EQ(user.profileId, Cloud.Identity().ProfileId);
    EXPECT_GT(user.server_time, 0);
    Settle(Api.Call("BrainCloudPlayerState", "UpdateName", {{"name", "Anna"}})).Result();
    EXPECT_EQ(Settle(LogIn()).Result().playerName, "Anna");
    // This form of Call fills a promise that the caller owns. It brings the whole answer with its
    // status, where CallForData brings the data alone.
    Promise<DataResponse<UserInfo>> attempt;
    Api.Call(attempt, "BrainCloudWrapper", "Reconnect");
    EXPECT_EQ(Settle(attempt).Result().status, 200);
    EXPECT_EQ(DataResponse<EmptyDto>().ToString(), "data: {  }, status: 0");
    // A wrong parameter name and an unknown operation are thrown by the call itself, without
    // waiting for a promise.
    EXPECT_THROW(Api.Call("BrainCloudPlayerState", "UpdateName", {{"nama", "Anna"}}), Engine::Error);
    EXPECT_THROW(Api.Call("BrainCloudPlayerState", "Rename", {{"name", "Anna"}}), Engine::Error);
}

TEST_F(OfCloudCalls, FailWithTheExceptionOfTheirReason) {
    const auto failWith = [&](int32_t code) {
        Cloud.Mood = {.Answers = CloudAnswers::Failing, .Status = 403, .Code = code};
        return Api.Call<Json>("BrainCloudFriend", "AddFriends", {{"profileIds", Json::NewList()}});
    };
    EXPECT_TRUE(Failure<SessionExpiredException>(failWith(CloudReason::SessionExpired)));
    // The reason for the failure also ends the login on the cloud's side.
    EXPECT_FALSE(Cloud.IsAuthenticated());
    EXPECT_TRUE(Failure<NoSessionException>(failWith(CloudReason::NoSession)));
    EXPECT_TRUE(Failure<EntityVersionMismatchException>(failWith(CloudReason::EntityVersionMismatch)));
    EXPECT_TRUE(Failure<PlayerSessionLoggedOutException>(failWith(CloudReason::SessionLoggedOut)));
    EXPECT_TRUE(Failure<NetworkErrorTimeoutException>(failWith(CloudReason::NetworkTimeout)));
    EXPECT_TRUE(Failure<ClientDisabledException>(failWith(CloudReason::ClientDisabled)));
    // A code without a type of its own, such as 7, comes as the common BrainCloudException, whose
    // text names the call.
    const auto other = Failure<BrainCloudException>(failWith(7));
    ASSERT_TRUE(other);
    EXPECT_EQ(std::string(other->what()),
              "BrainCloud: BrainCloudFriend.AddFriends: status: 403, code: 7, error: 'out of order'");
    // One event for each failed call, in the order of the calls, whichever exception type it ended
    // in.
    EXPECT_EQ(Errors, (std::vector<int32_t>{40303, 40304, 40344, 40356, 90001, 90200, 7}));
}

// An unreadable answer may contain secrets, such as the id of the session.
TEST_F(OfCloudCalls, KeepWhatCantBeReadOutOfTheLog) {
    Cloud.Mood.Answers = CloudAnswers::Garbled;
    const auto failure = Failure<BrainCloudParseException>(LogIn());
    ASSERT_TRUE(failure);
    // The exception carries the full text for the code that catches it, while the log gets only
    // the place where reading stopped.
    EXPECT_NE(failure->Json.find("sessionId"), std::string::npos);
    EXPECT_TRUE(Console.Has("BrainCloudWrapper.AuthenticateAnonymous: the answer can't be read: JSON:1:"));
    EXPECT_FALSE(Console.Has("last read"));
    // An answer that can't be read isn't announced as a request error.
    EXPECT_TRUE(Errors.empty());

    // Asks for a number where the answer holds something else, so the JSON itself is fine and
    // reading fails at one field. The log may name the path data.sessionId but must not quote the
    // value.
    struct Number {
        int32_t sessionId = 0;
        static void Describe(Engine::Fields<Number>& f) { f.Value("sessionId", &Number::sessionId); }
    };
    Cloud.Mood = {};
    EXPECT_TRUE(Failure<BrainCloudParseException>(
        Api.CallForData<Number>("BrainCloudWrapper", "AuthenticateAnonymous")));
    EXPECT_TRUE(Console.Has("the answer can't be read: data.sessionId"));
    EXPECT_FALSE(Console.Has("can't be \""));
}

TEST_F(OfCloudCalls, CountTheFirstAnswerOnly) {
    // The cloud gives each answer twice. The second finds the promise settled and leaves only a
    // line in the log.
    Cloud.Mood.Count = 2;
    Settle(LogIn()).Result();
    EXPECT_TRUE(Console.Has("trying to resolve non-pending promise (state: Resolved)"));
    Cloud.Mood = {.Answers = CloudAnswers::Failing, .Code = 5, .Count = 2};
    EXPECT_TRUE(Failure<BrainCloudException>(LogIn()));
    EXPECT_TRUE(Console.Has("trying to reject non-pending promise (state: Rejected)"));
    // The promise is rejected once, but the event is fired for both answers.
    EXPECT_EQ(Errors, (std::vector<int32_t>{5, 5}));
}

TEST_F(OfCloudCalls, ReconnectQuietly) {
    EXPECT_TRUE(Settle(BrainCloudExtensions::TryReconnect()).Result());
    BrainCloudWrapperHolder::DestroyInstance();
    EXPECT_FALSE(Cloud.IsAuthenticated());
    // The list is empty both here and after a failure below, so it is IsAuthenticated that shows
    // that the call has logged in again by itself.
    EXPECT_EQ(Settle(BrainCloudExtensions::GetIdentities()).Result().ToText(), "{}");
    EXPECT_TRUE(Cloud.IsAuthenticated());
    Cloud.Mood = {.Answers = CloudAnswers::Failing, .Code = CloudReason::SessionExpired};
    // A failure is turned into an empty list here and into false by TryReconnect, and neither
    // fires an error event.
    EXPECT_EQ(Settle(BrainCloudExtensions::GetIdentities()).Result().ToText(), "{}");
    EXPECT_FALSE(Settle(BrainCloudExtensions::TryReconnect()).Result());
    EXPECT_TRUE(Errors.empty());
}
