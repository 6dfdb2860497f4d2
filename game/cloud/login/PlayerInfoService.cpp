/*
 * Sends the player's public data to the `BrainCloudPlayerState` service. The public methods only
 * choose an operation and its arguments, and `Update` checks the session before it makes the call.
 */
#include "game/cloud/login/PlayerInfoService.h"

namespace Zadodir {

using Engine::Promise;

Promise<> PlayerInfoService::Update(const char* operation, const ApiCallRunner::Arguments& arguments) const {
    // Tested before `IsReady`, which is also false without user info: the other way round, a
    // player who never logged in would get `NotConnectedException`.
    if (!_userInfo) return Promise<>::Rejected(NotLoggedInException());
    if (!IsReady()) return Promise<>::Rejected(NotConnectedException());
    return _api.Call("BrainCloudPlayerState", operation, arguments);
}

// `playerName` is cleared until the next login, because the request may fail: then the same name must be sent
// again.
Promise<> PlayerInfoService::TryChangePlayerName(const std::string& localPlayerName) {
    // `IsReady` must come first, because it makes sure that `_userInfo` has a value before the
    // name is read.
    if (IsReady() && _userInfo->playerName == localPlayerName) return Promise<>::Resolved();
    if (_userInfo) _userInfo->playerName.clear();
    return Update("UpdateName", {{"name", localPlayerName}});
}
Promise<> PlayerInfoService::TryChangeAvatar(const std::string& avatarId) const {
    return Update("UpdateUserPictureUrl", {{"url", avatarId}});
}
Promise<> PlayerInfoService::TryUpdatePlayerAttributes(const Values& attributes) const {
    return Update("UpdateAttributes", {{"jsonAttributes", attributes.ToText()}, {"wipeExisting", false}});
}
Promise<> PlayerInfoService::TryUpdateSummaryFriendData(const Values& attributes) const {
    return Update("UpdateSummaryFriendData", {{"jsonSummaryData", attributes.ToText()}});
}

}  // namespace Zadodir
