// Groups of players as the cloud describes them, with their members, invitations and requests to join.
#pragma once

#include "game/cloud/groups/GroupEvents.h"

namespace Zadodir {

// Plain records in which the cloud's answers about groups are read and some of its requests are
// written. Each record's static `Describe` pairs a text key with a field, so a changed key or a
// field left out of `Describe` changes what is exchanged. The records nest: a `GroupSummary`
// carries a `CustomGroupSummary`, `GroupsSummary` lists such groups, and `GroupInfo` extends one
// with its members and script data.
NAMED_ENUM(GroupRole, Owner = 0, Admin = 1, Member = 2, Other = 3)

// A group's description, which its owner and admins can change.
struct CustomGroupSummary {
    // `GroupService::CreateGroup` fills this record by position, and these three fields are all
    // texts. Swapping them here would still compile but would send, say, the language as the icon.
    std::string countryCode, language, iconId;
    int32_t minLevel = 0;

    static void Describe(Engine::Fields<CustomGroupSummary>& f) {
        f.Value("countryCode", &CustomGroupSummary::countryCode);
        f.Value("minLevel", &CustomGroupSummary::minLevel);
        f.Value("language", &CustomGroupSummary::language);
        f.Value("iconId", &CustomGroupSummary::iconId);
    }
};

// A group as it appears in lists of groups.
struct GroupSummary {
    std::string groupType, groupId, ownerId, name;
    bool isOpenGroup = false;
    int32_t requestingPendingMemberCount = 0, invitedPendingMemberCount = 0, memberCount = 0;
    CustomGroupSummary summaryData;

    static void Describe(Engine::Fields<GroupSummary>& f) {
        f.Value("groupType", &GroupSummary::groupType);
        f.Value("groupId", &GroupSummary::groupId);
        f.Value("isOpenGroup", &GroupSummary::isOpenGroup);
        f.Value("requestingPendingMemberCount", &GroupSummary::requestingPendingMemberCount);
        f.Value("invitedPendingMemberCount", &GroupSummary::invitedPendingMemberCount);
        f.Value("ownerId", &GroupSummary::ownerId);
        f.Value("name", &GroupSummary::name);
        f.Value("memberCount", &GroupSummary::memberCount);
        f.Value("summaryData", &GroupSummary::summaryData);
    }
};

struct GroupsSummary {
    std::vector<GroupSummary> groups;

    static void Describe(Engine::Fields<GroupsSummary>& f) { f.List("groups", &GroupsSummary::groups); }
};

struct Member {
    // Text, whereas requests that set a role send the number of a `GroupRole`, such as 1 for
    // `Admin`.
    std::string role;

    static void Describe(Engine::Fields<Member>& f) { f.Value("role", &Member::role); }
};
struct PendingMember {
    std::string role, pendingReason;

    static void Describe(Engine::Fields<PendingMember>& f) {
        f.Value("role", &PendingMember::role);
        f.Value("pendingReason", &PendingMember::pendingReason);
    }
};

// A group with its members. `data` is written by scripts in the cloud.
template <class TData>
struct GroupInfo : GroupSummary {
    int64_t version = 0;
    Engine::OrderedMap<std::string, Member> members;  // by profile id
    Engine::OrderedMap<std::string, PendingMember> pendingMembers;
    // `GroupService` passes `TGroupData::DataContainer` as the type, so each kind of group can
    // bring its own script data.
    TData data;

    static void Describe(Engine::Fields<GroupInfo>& f) {
        // Adds the inherited keys, such as `groupId` and `memberCount`. Without it, an answer
        // would fill just the four fields below.
        f.template Base<GroupSummary>();
        f.Value("version", &GroupInfo::version);
        f.Value("members", &GroupInfo::members);
        f.Value("pendingMembers", &GroupInfo::pendingMembers);
        f.Value("data", &GroupInfo::data);
    }
};

struct JoinGroupResult {
    std::string joinResult;

    static void Describe(Engine::Fields<JoinGroupResult>& f) {
        f.Value("joinResult", &JoinGroupResult::joinResult);
    }
};

}  // namespace Zadodir
