#include "services/cloud/local/Accounts.h"

#include <random>

#include "engine/core/Text.h"
#include "services/cloud/local/Boards.h"
#include "services/signin/LocalSignIn.h"

namespace Services {

using Engine::Json;

static constexpr const char* Kind = "accounts";

// ---- Finding them ------------------------------------------------------------------------------------

std::vector<std::string> AccountIds() {
    return CloudFolder::Ids(Kind);
}
Json ReadAccount(const std::string& profileId) {
    return profileId.empty() ? Json::NewObject() : CloudFolder::Read(Kind, profileId);
}
static bool Exists(const std::string& profileId) {
    return ReadAccount(profileId).Find("keys");
}

void ChangeAccount(const std::string& profileId, const std::function<void(Json& account)>& change) {
    Json account = ReadAccount(profileId);
    change(account);
    CloudFolder::Write(Kind, profileId, account);
}

static std::string FindByKey(const std::string& key) {
    for (const std::string& id : AccountIds()) {
        const Json account = ReadAccount(id);
        if (const Json* keys = account.Find("keys"))  // a damaged account must not end the search
            for (const Json& each : keys->GetItems())
                if (!key.empty() && each.AsText() == key) return id;
    }
    return {};
}
static std::string FindByIdentity(const std::string& kind, const std::string& userId) {
    for (const std::string& id : AccountIds())
        if (TextAt(ReadAccount(id), "identities." + kind) == userId) return id;
    return {};
}

// ---- Signing in --------------------------------------------------------------------------------------

static std::string NewSecret() {
    std::random_device chance;
    return Engine::Format("{0:X8}{1:X8}{2:X8}{3:X8}", chance(), chance(), chance(), chance());
}

static std::string NewId() {
    int64_t number = 10000001 + std::ssize(AccountIds());
    while (Exists(Engine::ToText(number))) ++number;
    return Engine::ToText(number);
}

static Json NewAccount(const CloudCall& call) {
    Json account;
    account["name"] = "";
    account["country"] = "US";
    account["created"] = call.Now;
    account["identities"] = Json::NewObject();
    account["keys"] = Json::NewList();
    account["friends"] = Json::NewList();
    return account;
}

// Returns the answer to a sign-in. Its "anonymousId" is a key with which the device can open the profile
// again.
static Json Open(const std::string& profileId, Json account, const std::string& type, const CloudCall& call) {
    std::string key = call.Device.AnonymousId;
    const std::string owner = FindByKey(key);
    if (key.empty() || (!owner.empty() && owner != profileId)) key = NewSecret();
    if (owner != profileId) account["keys"].Add(key);
    account["seen"] = call.Now;
    CloudFolder::Write(Kind, profileId, account);
    // Who changes the profile takes the progress along, and so also the places on boards.
    if (!call.Player.empty() && call.Player != profileId) MovePlaces(call.Player, profileId);

    Json data;
    data["id"] = profileId;
    data["profileId"] = profileId;
    data["sessionId"] = NewSecret();
    data["server_time"] = call.Now;
    data["countryCode"] = TextAt(account, "country");
    data["playerName"] = TextAt(account, "name");
    data["anonymousId"] = key;
    data["authenticationType"] = type;
    return data;
}

static Json OpenByKey(const CloudCall& call, bool create) {
    const auto& [profileId, key, type] = call.Device;
    const std::string owner = FindByKey(key);
    const bool isSomebodyElses = owner != profileId && Exists(profileId);
    if (isSomebodyElses || (owner.empty() && !create))
        throw CloudRefusal(CloudReason::IdentityRefused, "Nobody is known by these ids", 403);
    if (!owner.empty())
        return Open(owner, ReadAccount(owner), type.empty() ? CloudIdentity::Anonymous : type, call);
    return Open(profileId.empty() ? NewId() : profileId, NewAccount(call), CloudIdentity::Anonymous, call);
}

static void CheckToken(const std::string& kind, const CloudCall& call) {
    if (call.Text("token") == LocalSignIn::TokenOf(kind, call.Text("userId"))) return;
    throw CloudRefusal(kind == "Facebook" ? CloudReason::FacebookError : CloudReason::IdentityRefused,
                       kind + " doesn't know this user", 403);
}

static Json Authenticate(const std::string& kind, const CloudCall& call) {
    CheckToken(kind, call);
    const std::string owner = FindByIdentity(kind, call.Text("userId"));
    if (!owner.empty()) return Open(owner, ReadAccount(owner), kind, call);
    if (!call.Flag("create", true))
        throw CloudRefusal(CloudReason::IdentityRefused, "Nobody has this identity", 403);
    Json account = NewAccount(call);
    account["identities"][kind] = call.Text("userId");
    return Open(NewId(), account, kind, call);
}

// ---- Identities --------------------------------------------------------------------------------------

static Json GetIdentities(const CloudCall& call) {
    Json data;
    data["identities"] = Need(ReadAccount(call.Player), "identities");
    return data;
}

static Json Attach(const std::string& kind, const CloudCall& call) {
    CheckToken(kind, call);
    const std::string owner = FindByIdentity(kind, call.Text("userId"));
    if (!owner.empty() && owner != call.Player)
        throw CloudRefusal(CloudReason::MergeProfiles, "The identity belongs to another player");
    ChangeAccount(call.Player, [&](Json& account) {
        if (account["identities"].Find(kind))
            throw CloudRefusal(CloudReason::DuplicateIdentityType, "The player has one of that kind");
        account["identities"][kind] = call.Text("userId");
    });
    return Json::NewObject();
}

// ---- What others see ---------------------------------------------------------------------------------

static Json Set(const CloudCall& call, const char* field, const Json& value) {
    ChangeAccount(call.Player, [&](Json& account) { account[field] = value; });
    return Json::NewObject();
}

static Json UpdateAttributes(const CloudCall& call) {
    const Json changes = call.Parsed("jsonAttributes");
    ChangeAccount(call.Player, [&](Json& account) {
        Json& attributes = account["attributes"];
        if (attributes.IsNull() || call.Flag("wipeExisting")) attributes = Json::NewObject();
        for (const Engine::JsonMember& change : changes.GetMembers()) attributes[change.Key] = change.Value;
    });
    return Json::NewObject();
}

const CloudHandlers& AccountHandlers() {
    using Call = const CloudCall&;
    static const CloudHandlers handlers = {
        {"AuthenticateAnonymous", [](Call call) { return OpenByKey(call, call.Flag("create", true)); }},
        {"AuthenticateFacebook", [](Call call) { return Authenticate("Facebook", call); }},
        {"AuthenticateGoogle", [](Call call) { return Authenticate("Google", call); }},
        {"AuthenticateApple", [](Call call) { return Authenticate("Apple", call); }},
        {"SmartSwitchAuthenticateApple", [](Call call) { return Authenticate("Apple", call); }},
        {"AuthenticateExternal", [](Call call) { return Authenticate(call.Text("externalName"), call); }},
        {"Reconnect", [](Call call) { return OpenByKey(call, false); }},
        {"GetIdentities", &GetIdentities},
        {"AttachFacebookIdentity", [](Call call) { return Attach("Facebook", call); }},
        {"AttachGoogleIdentity", [](Call call) { return Attach("Google", call); }},
        {"AttachAppleIdentity", [](Call call) { return Attach("Apple", call); }},
        {"UpdateName", [](Call call) { return Set(call, "name", call.Text("name")); }},
        {"UpdateUserPictureUrl", [](Call call) { return Set(call, "picture", call.Text("url")); }},
        {"UpdateAttributes", &UpdateAttributes},
        {"UpdateSummaryFriendData",
         [](Call call) { return Set(call, "summary", call.Parsed("jsonSummaryData")); }},
    };
    return handlers;
}

}  // namespace Services
