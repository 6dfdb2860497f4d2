#include "engine/core/DateTime.h"
#include "engine/platform/Device.h"
#include "engine/time/Clock.h"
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
    static std::string As(const char* kind, const std::string& user) {
        return Engine::Format(R"({{"userId":"{0}","token":"{1}"}})", user, LocalSignIn::TokenOf(kind, user));
    }
};

}  // namespace

// ---- Who is who --------------------------------------------------------------------------------------

TEST_F(OfCloud, KnowsADeviceAgain) {
    Play({{&Anna, Entity, "ReadSingleton", R"({"entityType":"State"})", "40304"},
          {&Anna, Wrapper, "Reconnect", "{}", "700012"},
          {&Anna, Wrapper, "AuthenticateAnonymous", R"({"create":false})", "700012"}});
    EXPECT_FALSE(Anna.IsAuthenticated());
    const std::string id = SignIn(Anna);
    EXPECT_TRUE(Anna.IsAuthenticated());
    const CloudIdentity identity = Anna.Identity();
    EXPECT_EQ(identity.AuthenticationType, CloudIdentity::Anonymous);

    Anna.Reset();
    EXPECT_FALSE(Anna.IsAuthenticated());
    EXPECT_EQ(Anna.Identity(), identity) << "it is kept on the device";
    Play({{&Anna, Wrapper, "Reconnect", "{}", R"({"profileId":"@Anna"})"}});

    EXPECT_NE(SignIn(Ben), id);
    Ben.SetIdentity(identity);  // as the publisher's record brings it
    EXPECT_EQ(SignIn(Ben), id);
    Ben.SetIdentity({.ProfileId = id, .AnonymousId = "a guess"});
    Play({{&Ben, Wrapper, "AuthenticateAnonymous", "{}", "700012"}});
}

TEST_F(OfCloud, KnowsAnIdentityOnEveryDevice) {
    SignBothIn();
    const std::string anna = Anna.Identity().ProfileId;
    Play({
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", R"({"userId":"anna","token":"guess"})",
         "500010"},
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "anna"), "{}"},
        {&Anna, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "other"), "40211"},
        {&Ben, "BrainCloudIdentity", "AttachFacebookIdentity", As("Facebook", "anna"), "40212"},
        {&Anna, "BrainCloudIdentity", "GetIdentities", "{}", R"({"identities":{"Facebook":"anna"}})"},
        {&Ben, Wrapper, "AuthenticateFacebook", As("Facebook", "anna"), R"({"profileId":"@Anna"})"},
    });
    EXPECT_EQ(Ben.Identity().ProfileId, anna);
    EXPECT_NE(Ben.Identity().AnonymousId, Anna.Identity().AnonymousId) << "each device has its own key";
    Ben.Reset();
    Play({{&Ben, Wrapper, "Reconnect", "{}", R"({"authenticationType":"Facebook"})"},
          {&Ben, Wrapper, "AuthenticateApple", As("Apple", "ben"), R"({"authenticationType":"Apple"})"}});
    EXPECT_NE(Ben.Identity().ProfileId, anna);
}

// ---- Records -----------------------------------------------------------------------------------------

TEST_F(OfCloud, KeepsRecordsWithVersions) {
    SignBothIn();
    const auto write = [](int version, const char* data) {
        return Engine::Format(
            R"({{"entityType":"State","version":{0},"jsonData":"{{\"v\":{1}}}","jsonAcl":"{{\"other\":0}}"}})",
            version, data);
    };
    Play({
        {&Anna, Entity, "ReadSingleton", R"({"entityType":"State"})", "40675"},
        {&Anna, Entity, "UpdateSingleton", write(1, "0"), "40344"},
        {&Anna, Entity, "UpdateSingleton", write(0, "1"), R"({"version":1})"},
        {&Anna, Entity, "UpdateSingleton", write(0, "2"), "40344"},
        {&Anna, Entity, "UpdateSingleton", write(1, "3"), R"({"version":2})"},
        {&Anna, Entity, "ReadSingleton", R"({"entityType":"State"})", R"({"version":2,"data":{"v":3}})"},
        {&Ben, Entity, "ReadSingleton", R"({"entityType":"State"})", "40675"},
        {&Ben, Entity, "GetEntityPage",
         R"({"entityType":"State","jsonContext":"{\"pagination\":{\"rowsPerPage\":9}}"})",
         R"({"results":{"items":[]}})"},
        {&Ben, Entity, "ReadSingleton", R"({"entityType":"../accounts"})", "40675"},
    });
}
