// Uploads what others see of the player, such as the name and the avatar. Each request fails at once if there
// is no session.
#pragma once

#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/CloudEvents.h"

namespace Zadodir {

class PlayerInfoService final {
public:
    using Values = Engine::Json;

    explicit PlayerInfoService(const Tarvik::IJsonSerializer& serializer) : _api(serializer) {}

    bool IsReady() const { return _userInfo && BrainCloudWrapperHolder::Instance().IsAuthenticated(); }
    void UpdateUserInfo(const UserInfo& userInfo) { _userInfo = userInfo; }  // to be called after each login

    Engine::Promise<> TryChangePlayerName(const std::string& localPlayerName);
    Engine::Promise<> TryChangeAvatar(const std::string& avatarId) const;
    // Keeps stored attributes that aren't in `attributes`. TryUpdateSummaryFriendData replaces the whole
    // summary.
    Engine::Promise<> TryUpdatePlayerAttributes(const Values& attributes) const;
    Engine::Promise<> TryUpdateSummaryFriendData(const Values& attributes) const;

private:
    Engine::Promise<> Update(const char* operation, const ApiCallRunner::Arguments& arguments) const;

    ApiCallRunner _api;
    std::optional<UserInfo> _userInfo;
};

}  // namespace Zadodir
