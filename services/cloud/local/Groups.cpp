#include "services/cloud/local/Groups.h"

#include "engine/core/Text.h"
#include "services/cloud/local/Search.h"

namespace Services {

using Engine::Json;

static constexpr const char* Kind = "groups";
static constexpr const char* Roles[] = {"OWNER", "ADMIN", "MEMBER", "OTHER"};

Json ReadGroup(const std::string& id) {
    Json group = CloudFolder::Read(Kind, id);
    if (group.GetMembers().empty()) throw CloudRefusal(CloudReason::Refused, "There is no such group");
    return group;
}

static std::string RoleOf(const Json& group, const std::string& player) {
    return TextAt(Need(group, "members"), player + ".role");
}
static bool IsWaiting(const Json& group, const std::string& player, std::string_view reason) {
    return TextAt(Need(group, "pendingMembers"), player + ".pendingReason") == reason;
}
static int64_t CountPending(const Json& group, std::string_view reason) {
    const Json::Members& pending = Need(group, "pendingMembers").GetMembers();
    return std::ranges::count_if(
        pending, [&](const Engine::JsonMember& each) { return IsWaiting(group, each.Key, reason); });
}

void CheckMember(const std::string& groupId, const std::string& player) {
    if (RoleOf(ReadGroup(groupId), player).empty())
        throw CloudRefusal(CloudReason::Refused, "The player isn't in this group", 403);
}

// The group as lists show it.
static Json Summary(Json group) {
    group["memberCount"] = std::ssize(group["members"].GetMembers());
    group["requestingPendingMemberCount"] = CountPending(group, "REQUESTING");
    group["invitedPendingMemberCount"] = CountPending(group, "INVITED");
    for (const char* detail : {"members", "pendingMembers", "data"}) group.Remove(detail);
    return group;
}
static Json Whole(const Json& group) {
    Json whole = Summary(group);
    for (const char* detail : {"members", "pendingMembers", "data"}) whole[detail] = Need(group, detail);
    return whole;
}

void ChangeGroup(const std::string& id, const std::function<void(Json& group)>& change) {
    Json group = ReadGroup(id);
    change(group);
    group["version"] = NumberAt(group, "version") + 1;
    CloudFolder::Write(Kind, id, group);
}

// ---- Reading -----------------------------------------------------------------------------------------

static Json ListIf(const std::function<bool(const Json& group)>& isMeant) {
    Json groups = Json::NewList();
    for (const std::string& id : CloudFolder::Ids(Kind)) {
        const Json group = ReadGroup(id);
        if (isMeant(group)) groups.Add(Summary(group));
    }
    return groups;
}

static Json ListGroupsWithMember(const CloudCall& call) {
    Json data;
    data["groups"] =
        ListIf([&](const Json& group) { return !RoleOf(group, call.Text("profileId")).empty(); });
    return data;
}

static Json GetMyGroups(const CloudCall& call) {
    Json data;
    data["groups"] = ListIf([&](const Json& group) { return !RoleOf(group, call.Player).empty(); });
    data["requested"] =
        ListIf([&](const Json& group) { return IsWaiting(group, call.Player, "REQUESTING"); });
    data["invited"] = ListIf([&](const Json& group) { return IsWaiting(group, call.Player, "INVITED"); });
    return data;
}

static Json ListGroupsPage(const CloudCall& call) {
    return PageOf(ListIf([](const Json&) { return true; }).GetItems(), call.Parsed("jsonContext"));
}

// ---- Joining and leaving -----------------------------------------------------------------------------

static void Add(Json& group, const std::string& player, int64_t role) {
    group["pendingMembers"].Remove(player);
    group["members"][player]["role"] = Roles[std::clamp<int64_t>(role, 0, 3)];
}

static Json CreateGroup(const CloudCall& call) {
    int64_t number = std::ssize(CloudFolder::Ids(Kind)) + 1;
    while (!CloudFolder::Read(Kind, Engine::ToText(number)).GetMembers().empty()) ++number;
    const std::string id = Engine::ToText(number);
    Json group;
    group["groupType"] = call.Text("groupType");
    group["groupId"] = id;
    group["version"] = 1;
    group["isOpenGroup"] = call.Flag("isOpenGroup");
    group["ownerId"] = call.Player;
    group["name"] = call.Text("name");
    group["summaryData"] = call.Parsed("jsonSummaryData");
    group["data"] = Json::NewObject();
    group["pendingMembers"] = Json::NewObject();
    Add(group, call.Player, 0);
    CloudFolder::Write(Kind, id, group);
    return Summary(group);
}

static Json JoinGroup(const CloudCall& call) {
    Json data;
    ChangeGroup(call.Text("groupId"), [&](Json& group) {
        const bool isWelcome = group["isOpenGroup"].AsBool() || IsWaiting(group, call.Player, "INVITED");
        data["joinResult"] = isWelcome ? "JOINED" : "REQUESTED";
        if (!RoleOf(group, call.Player).empty()) return;
        if (isWelcome) return Add(group, call.Player, 2);
        group["pendingMembers"][call.Player]["role"] = Roles[2];
        group["pendingMembers"][call.Player]["pendingReason"] = "REQUESTING";
    });
    return data;
}

// When the owner leaves, another member becomes the owner. When the last member leaves, the group is deleted.
static Json LeaveGroup(const CloudCall& call) {
    const std::string& id = call.Text("groupId");
    if (Need(ReadGroup(id), "members").GetMembers().size() <= 1 &&
        !RoleOf(ReadGroup(id), call.Player).empty()) {
        CloudFolder::Delete(Kind, id);
        return Json::NewObject();
    }
    ChangeGroup(id, [&](Json& group) {
        group["members"].Remove(call.Player);
        if (TextAt(group, "ownerId") != call.Player) return;
        const std::string heir = group["members"].GetMembers().front().Key;
        group["ownerId"] = heir;
        Add(group, heir, 0);
    });
    return Json::NewObject();
}

// ---- What only owners and admins may do --------------------------------------------------------------

using Change = void (*)(const CloudCall& call, Json& group);

template <Change Do>
static Json Manage(const CloudCall& call) {
    ChangeGroup(call.Text("groupId"), [&](Json& group) {
        const std::string role = RoleOf(group, call.Player);
        if (role != Roles[0] && role != Roles[1])
            throw CloudRefusal(CloudReason::Refused, "The player may not change this group", 403);
        const Json* version = call.Arguments.Find("version");
        if (version && version->AsInteger() >= 0 && version->AsInteger() != NumberAt(group, "version"))
            throw CloudRefusal(CloudReason::EntityVersionMismatch, "The group has changed");
        Do(call, group);
    });
    return Json::NewObject();
}

static void Rename(const CloudCall& call, Json& group) {
    group["name"] = call.Text("name");
}
static void SetOpen(const CloudCall& call, Json& group) {
    group["isOpenGroup"] = call.Flag("isOpenGroup");
}
static void SetSummary(const CloudCall& call, Json& group) {
    group["summaryData"] = call.Parsed("jsonSummaryData");
}
// A group has one owner. SetRole can neither make another owner nor change the owner's role.
static void SetRole(const CloudCall& call, Json& group) {
    const std::string& player = call.Text("profileId");
    if (RoleOf(group, player).empty() || player == TextAt(group, "ownerId"))
        throw CloudRefusal(CloudReason::Refused, "There is no such member");
    Add(group, player, std::max<int64_t>(call.Number("role"), 1));
}
static void Approve(const CloudCall& call, Json& group) {
    const std::string& player = call.Text("profileId");
    if (!IsWaiting(group, player, "REQUESTING"))
        throw CloudRefusal(CloudReason::Refused, "That player hasn't asked");
    Add(group, player, std::max<int64_t>(call.Number("role"), 1));
}
static void Reject(const CloudCall& call, Json& group) {
    group["pendingMembers"].Remove(call.Text("profileId"));
}
static void Dismiss(const CloudCall& call, Json& group) {
    if (call.Text("profileId") == TextAt(group, "ownerId"))
        throw CloudRefusal(CloudReason::Refused, "The owner can't be sent away");
    group["members"].Remove(call.Text("profileId"));
}

static Json DeleteGroup(const CloudCall& call) {
    const Json group = ReadGroup(call.Text("groupId"));
    if (TextAt(group, "ownerId") != call.Player)
        throw CloudRefusal(CloudReason::Refused, "Only the owner may end this group", 403);
    if (call.Number("version") >= 0 && call.Number("version") != NumberAt(group, "version"))
        throw CloudRefusal(CloudReason::EntityVersionMismatch, "The group has changed");
    CloudFolder::Delete(Kind, call.Text("groupId"));
    return Json::NewObject();
}

const CloudHandlers& GroupHandlers() {
    static const CloudHandlers handlers = {
        {"ListGroupsWithMember", &ListGroupsWithMember},
        {"GetMyGroups", &GetMyGroups},
        {"ListGroupsPage", &ListGroupsPage},
        {"ReadGroup", [](const CloudCall& call) { return Whole(ReadGroup(call.Text("groupId"))); }},
        {"CreateGroup", &CreateGroup},
        {"DeleteGroup", &DeleteGroup},
        {"JoinGroup", &JoinGroup},
        {"LeaveGroup", &LeaveGroup},
        {"UpdateGroupName", &Manage<&Rename>},
        {"UpdateGroupMember", &Manage<&SetRole>},
        {"RemoveGroupMember", &Manage<&Dismiss>},
        {"CancelGroupInvitation", &Manage<&Reject>},
        {"ApproveGroupJoinRequest", &Manage<&Approve>},
        {"RejectGroupJoinRequest", &Manage<&Reject>},
        {"SetGroupOpen", &Manage<&SetOpen>},
        {"UpdateGroupSummaryData", &Manage<&SetSummary>},
    };
    return handlers;
}

}  // namespace Services
