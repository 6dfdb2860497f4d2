#include "services/cloud/local/Accounts.h"

namespace Services {

using Engine::Json;

static Json ListFriends(const CloudCall& call) {
    static constexpr int64_t Facebook = 2;
    const Json player = ReadAccount(call.Player);
    Json friends = Json::NewList();
    for (const Json& id : Need(player, "friends").GetItems()) {
        const Json account = ReadAccount(id.AsText());
        if (call.Number("friendPlatform") == Facebook && !ValueAt(account, "identities.Facebook")) continue;
        Json each;
        each["playerId"] = id;
        each["name"] = TextAt(account, "name");
        if (const Json* summary = call.Flag("includeSummaryData") ? account.Find("summary") : nullptr)
            each["summaryFriendData"] = *summary;
        friends.Add(each);
    }
    Json data;
    data["friends"] = friends;
    return data;
}

static void Forget(Json& account, const Json& id) {
    std::erase_if(account["friends"].GetItems(),
                  [&](const Json& each) { return each.AsText() == id.AsText(); });
}

static Json AddFriends(const CloudCall& call) {
    ChangeAccount(call.Player, [&](Json& account) {
        for (const Json& id : Need(call.Arguments, "profileIds").GetItems()) {
            if (ReadAccount(id.AsText()).GetMembers().empty())
                throw CloudRefusal(CloudReason::Refused, "There is no player " + id.AsText());
            Forget(account, id);
            account["friends"].Add(id);
        }
    });
    return Json::NewObject();
}

static Json RemoveFriends(const CloudCall& call) {
    ChangeAccount(call.Player, [&](Json& account) {
        for (const Json& id : Need(call.Arguments, "profileIds").GetItems()) Forget(account, id);
    });
    return Json::NewObject();
}

const CloudHandlers& FriendHandlers() {
    static const CloudHandlers handlers = {
        {"ListFriends", &ListFriends}, {"AddFriends", &AddFriends}, {"RemoveFriends", &RemoveFriends}};
    return handlers;
}

}  // namespace Services
