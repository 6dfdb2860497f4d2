#include "services/cloud/Cloud.h"

#include "engine/core/Text.h"

namespace Services {

using Engine::Error;
using Engine::Json;

// Arguments whose names begin with "json" hold a JSON text. "sort" is HIGH_TO_LOW or LOW_TO_HIGH. A
// "versionId" of -1 means the board's current version. "time" and "rotationReset" are milliseconds since
// 1970.
static constexpr CloudOperation Operations[] = {
    // If "create" is false, the sign-in makes no new profile. The stand-in ignores "smartSwitch".
    {"BrainCloudWrapper", "AuthenticateAnonymous", "create?"},  // uses the identity that the device has kept
    {"BrainCloudWrapper", "AuthenticateFacebook", "userId token create? smartSwitch?"},
    {"BrainCloudWrapper", "AuthenticateGoogle", "userId token create? smartSwitch?"},
    {"BrainCloudWrapper", "AuthenticateApple", "userId token create?"},
    {"BrainCloudWrapper", "SmartSwitchAuthenticateApple", "userId token create?"},
    {"BrainCloudWrapper", "AuthenticateExternal", "userId token externalName create? smartSwitch?"},
    {"BrainCloudWrapper", "Reconnect", ""},

    {"BrainCloudIdentity", "GetIdentities", ""},
    {"BrainCloudIdentity", "AttachFacebookIdentity", "userId token"},
    {"BrainCloudIdentity", "AttachGoogleIdentity", "userId token"},
    {"BrainCloudIdentity", "AttachAppleIdentity", "userId token"},

    {"BrainCloudPlayerState", "UpdateName", "name"},
    {"BrainCloudPlayerState", "UpdateUserPictureUrl", "url"},
    {"BrainCloudPlayerState", "UpdateAttributes", "jsonAttributes wipeExisting"},
    {"BrainCloudPlayerState", "UpdateSummaryFriendData", "jsonSummaryData"},

    {"BrainCloudCustomEntity", "ReadSingleton", "entityType"},
    {"BrainCloudCustomEntity", "UpdateSingleton", "entityType version jsonData jsonAcl timeToLive?"},
    {"BrainCloudCustomEntity", "GetEntityPage", "entityType jsonContext"},

    {"BrainCloudSocialLeaderboard", "GetGlobalLeaderboardPage", "leaderboardId sort startIndex endIndex"},
    {"BrainCloudSocialLeaderboard", "GetGlobalLeaderboardPageByVersion",
     "leaderboardId sort startIndex endIndex versionId"},
    {"BrainCloudSocialLeaderboard", "GetGlobalLeaderboardView", "leaderboardId sort beforeCount afterCount"},
    {"BrainCloudSocialLeaderboard", "GetGlobalLeaderboardViewByVersion",
     "leaderboardId sort beforeCount afterCount versionId"},
    {"BrainCloudSocialLeaderboard", "GetGlobalLeaderboardVersions", "leaderboardId"},
    {"BrainCloudSocialLeaderboard", "GetSocialLeaderboard", "leaderboardId replaceName"},
    {"BrainCloudSocialLeaderboard", "GetSocialLeaderboardByVersion", "leaderboardId replaceName versionId"},
    {"BrainCloudSocialLeaderboard", "RemovePlayerScore", "leaderboardId versionId"},
    {"BrainCloudSocialLeaderboard", "PostScoreToLeaderboard", "leaderboardId score jsonData?"},
    {"BrainCloudSocialLeaderboard", "PostScoreToDynamicLeaderboardUTC",
     "leaderboardId score jsonData? leaderboardType rotationType rotationReset retainedCount"},
    {"BrainCloudSocialLeaderboard", "GetGroupSocialLeaderboard", "leaderboardId groupId"},
    {"BrainCloudSocialLeaderboard", "GetGroupSocialLeaderboardByVersion", "leaderboardId groupId versionId"},
    {"BrainCloudSocialLeaderboard", "GetGroupLeaderboardViewByVersion",
     "leaderboardId groupId versionId sort beforeCount afterCount"},
    {"BrainCloudSocialLeaderboard", "PostScoreToGroupLeaderboard", "leaderboardId groupId score jsonData?"},

    {"BrainCloudTournament", "GetMyDivisions", ""},
    {"BrainCloudTournament", "JoinDivision", "divisionSetId tournamentCode initialScore"},
    {"BrainCloudTournament", "PostTournamentScoreUTC", "leaderboardId score jsonData? time"},
    {"BrainCloudTournament", "PostTournamentScoreWithResultsUTC",
     "leaderboardId score jsonData? time sort beforeCount afterCount initialScore"},

    {"BrainCloudScript", "RunScript", "scriptName jsonScriptData"},
    {"BrainCloudGlobalFile", "GetGlobalFileList", "folderPath recurse"},
    // "languages" are codes such as "en,de". The flags also look for e-mail addresses, phone numbers and
    // links.
    {"BrainCloudProfanity", "ProfanityCheck", "text languages flagEmail flagPhone flagUrls"},
    {"BrainCloudAppStore", "VerifyPurchase", "storeId jsonReceipt"},

    // Roles are 0 for the owner, 1 for an admin, 2 for a member, 3 for others.
    {"BrainCloudGroup", "ListGroupsWithMember", "profileId"},
    {"BrainCloudGroup", "GetMyGroups", ""},
    {"BrainCloudGroup", "ListGroupsPage", "jsonContext"},
    {"BrainCloudGroup", "ReadGroup", "groupId"},
    {"BrainCloudGroup", "CreateGroup", "name groupType isOpenGroup jsonSummaryData"},
    {"BrainCloudGroup", "DeleteGroup", "groupId version"},
    {"BrainCloudGroup", "JoinGroup", "groupId"},
    {"BrainCloudGroup", "LeaveGroup", "groupId"},
    {"BrainCloudGroup", "UpdateGroupName", "groupId name"},
    {"BrainCloudGroup", "UpdateGroupMember", "groupId profileId role jsonAttributes"},
    {"BrainCloudGroup", "RemoveGroupMember", "groupId profileId"},
    {"BrainCloudGroup", "CancelGroupInvitation", "groupId profileId"},
    {"BrainCloudGroup", "ApproveGroupJoinRequest", "groupId profileId role"},
    {"BrainCloudGroup", "RejectGroupJoinRequest", "groupId profileId"},
    {"BrainCloudGroup", "SetGroupOpen", "groupId isOpenGroup"},
    {"BrainCloudGroup", "UpdateGroupSummaryData", "groupId version jsonSummaryData"},

    // "friendPlatform" is 0 for all, 1 for the cloud's own players, 2 for Facebook.
    {"BrainCloudFriend", "ListFriends", "friendPlatform includeSummaryData"},
    {"BrainCloudFriend", "AddFriends", "profileIds"},
    {"BrainCloudFriend", "RemoveFriends", "profileIds"},

    {"BrainCloudChat", "GetSubscribedChannels", "channelType"},
    {"BrainCloudChat", "ChannelConnect", "channelId maxReturn"},
    {"BrainCloudChat", "ChannelDisconnect", "channelId"},
    {"BrainCloudChat", "PostChatMessage", "channelId jsonContent recordInHistory"},
    {"BrainCloudRTT", "EnableRTT", "connectionType"},  // connectionType is "WEBSOCKET"
};

std::span<const CloudOperation> CloudOperations() {
    return Operations;
}

static const CloudOperation& Find(const std::string& service, const std::string& name) {
    for (const CloudOperation& each : Operations)
        if (each.Service == service && each.Name == name) return each;
    throw Error("The cloud offers no " + service + "." + name);
}

static void CheckArguments(const CloudOperation& operation, const Json& given) {
    size_t known = 0;
    for (std::string_view name : Engine::Split(operation.Arguments, ' ')) {
        const bool isOptional = name.ends_with('?');
        if (isOptional) name.remove_suffix(1);
        const Json* value = given.Find(name);
        known += value != nullptr;
        if (!isOptional && !name.empty() && !value)
            throw Error(std::string(operation.Name) + " needs \"" + std::string(name) + "\"");
    }
    if (known != given.GetMembers().size())
        throw Error(std::string(operation.Name) + " only knows \"" + std::string(operation.Arguments) + "\"");
}

void Cloud::Call(const std::string& service, const std::string& operation, Arguments arguments,
                 const Success& success, const Failure& failure) {
    Json given = Json::NewObject();
    given.GetMembers() = std::move(arguments);
    CheckArguments(Find(service, operation), given);
    Send(service, operation, given, success, failure);
}

}  // namespace Services
