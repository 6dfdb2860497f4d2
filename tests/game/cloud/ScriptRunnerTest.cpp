/*
 * Checks how the text a cloud script answers with becomes a fulfilled or failed promise, and that
 * a player can be looked up by profile id. The first test swaps the cloud for one that replies
 * with a prepared text, runs each text through both ways of calling a script, and turns either
 * result into a short string to compare. The second uses the local cloud instead, which needs
 * frames to pass before its answers arrive.
 */
#include "game/cloud/UserService.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using Engine::Json;

namespace {

// A cloud that answers each request with `Answer`.
struct Answering final : Services::Cloud {
    // Written with single quotes for easy reading. Send turns every one of them into a double
    // quote, so an apostrophe can't be part of a value.
    std::string Answer;

    void Initialize(const Services::CloudSettings&) override {}
    bool IsAuthenticated() const override { return true; }
    Services::CloudIdentity Identity() const override { return {}; }
    void SetIdentity(const Services::CloudIdentity&) override {}
    void Reset() override {}
    bool IsRealTimeEnabled() const override { return false; }

private:
    // Answers before it returns, so Outcome can read the promise at once without running a frame.
    // The failure callback isn't used: each failure in the table comes from the text itself.
    void Send(const std::string&, const std::string&, const Json&, const Success& success,
              const Failure&) override {
        success(Engine::Replace(Answer, "'", "\""));
    }
};

using Player = GetPlayerBrainCloudEntityResponse;

// Folds success and failure into one string. The error is cut to 15 characters, so "status can't
// be" stands for a longer message. A playerName is added without a space, which is why the table
// has ' Anna' with one in front.
template <class T>
std::string Outcome(const Engine::Promise<T>& promise) {
    try {
        if constexpr (std::is_void_v<T>)
            return promise.Result(), "fine";
        else
            return "fine" + promise.Result().playerName;
    } catch (const BrainCloudException& failure) {
        return Engine::Format("{0} {1} {2}", failure.Status, failure.Code, failure.Error.substr(0, 15));
    }
}

}  // namespace

TEST_F(PlainGame, ScriptsAreJudgedByWhatTheySay) {
    Answering cloud;
    const Tarvik::LibraryJsonSerializer serializer;
    const ScriptRunner scripts(serializer);
    struct Case {
        const char *Answer, *Done, *Data;
    };
    // The two calls look at different statuses. An inner status of 300 fails RunScript but still
    // gives RunDataScript its player, while an outer status of 500 fails only RunDataScript. An
    // error without numbers of its own reports -1.
    for (const Case& c : {
             Case{"{'data':{'success':true,'response':{'status':0}},'status':200}", "fine", "fine"},
             Case{"{'data':{'success':true,'response':{'status':299}},'status':200}", "fine", "fine"},
             Case{"{'data':{'success':true,'response':{'status':300,'reason_code':7,'status_message':'no',"
                  "'playerName':' Anna'}},'status':200}",
                  "300 7 no", "fine Anna"},
             Case{"{'data':{'success':false,'response':{'status':200}},'status':200}",
                  "200 -1 Failed response", "200 -1 Failed response"},
             Case{"{'data':{'success':true,'response':'done'},'status':200}", "fine", "fine"},
             Case{"{'data':{'success':false,'response':'too late'},'status':200}", "-1 -1 too late",
                  "-1 -1 too late"},
             Case{"{'data':{'success':false,'response':7},'status':200}", "-1 -1 7", "-1 -1 7"},
             Case{"{'data':{'success':true,'response':null},'status':200}", "fine", "fine"},
             Case{"{'data':{'success':true,'response':{'status':200}},'status':500}", "fine",
                  "500 -1 Failed response"},
             Case{"{'data':{'success':true,'response':{'status':[],'playerName':[]}},'status':200}",
                  "0 0 status can't be", "0 0 playerName can'"},
         }) {
        cloud.Answer = c.Answer;
        EXPECT_EQ(Outcome(scripts.RunScript("any", ScriptResponse())), c.Done) << c.Answer;
        EXPECT_EQ(Outcome(scripts.RunDataScript<Player>("any", ScriptResponse())), c.Data) << c.Answer;
    }
}

TEST_F(PlainGame, PlayersAreFoundByTheirId) {
    Services::LocalCloud cloud;
    const Tarvik::LibraryJsonSerializer serializer;
    // The player must be signed in before the name is set, and the frames that follow let the
    // sign-in finish before the id is read.
    cloud.Call("BrainCloudWrapper", "AuthenticateAnonymous", {}, [](auto&) {}, {});
    Run(0.1f);
    cloud.Call("BrainCloudPlayerState", "UpdateName", {{"name", "Anna"}}, [](auto&) {}, {});
    const std::string id = cloud.Identity().ProfileId;
    const auto player = UserService(serializer).GetPlayerBrainCloudEntity(id);
    Run(0.1f);
    EXPECT_EQ(player.Result().playerName, "Anna");
    EXPECT_EQ(player.Result().profileId, id);
}
