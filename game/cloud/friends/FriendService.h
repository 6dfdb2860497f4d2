// Loads the list of the player's friends from the cloud, and adds or removes friends there. The game doesn't use it yet.
#pragma once

#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

// `ListFriends` sends these numbers to the cloud, so they must not change.
NAMED_ENUM(FriendPlatform, All = 0, BrainCloud = 1, Facebook = 2)

struct PlayerFriend {
    std::string playerId, name;

    static void Describe(Engine::Fields<PlayerFriend>& f) {
        f.Value("playerId", &PlayerFriend::playerId);
        f.Value("name", &PlayerFriend::name);
    }
};
// The object in which the cloud returns the list; `ListFriends` passes it on whole.
struct PlayerFriends {
    std::vector<PlayerFriend> friends;

    static void Describe(Engine::Fields<PlayerFriends>& f) { f.List("friends", &PlayerFriends::friends); }
};

// Holds no list of friends: each call goes to the cloud, so after adding or removing friends the
// caller must call `ListFriends` again to see the result.
class FriendService final {
public:
    using Ids = std::vector<std::string>;

    explicit FriendService(const Tarvik::IJsonSerializer& serializer) : _api(serializer) {}

    Engine::Promise<PlayerFriends> ListFriends(FriendPlatform platform, bool includeSummaryData) const {
        return _api.CallForData<PlayerFriends>(
            Service, "ListFriends",
            {{"friendPlatform", int32_t(platform)}, {"includeSummaryData", includeSummaryData}});
    }
    Engine::Promise<> AddFriends(const Ids& brainCloudIds) const {
        return Change("AddFriends", brainCloudIds);
    }
    Engine::Promise<> RemoveFriends(const Ids& brainCloudIds) const {
        return Change("RemoveFriends", brainCloudIds);
    }

private:
    static constexpr const char* Service = "BrainCloudFriend";

    // Adding and removing differ just in the name of the operation. The ids go out in the given
    // order, duplicates included.
    Engine::Promise<> Change(const char* operation, const Ids& ids) const {
        // Created as a list so that empty `ids` still send a list, with nothing in it.
        Engine::Json profiles = Engine::Json::NewList();
        for (const std::string& id : ids) profiles.Add(id);
        return _api.Call(Service, operation, {{"profileIds", profiles}});
    }

    ApiCallRunner _api;
};

}  // namespace Zadodir
