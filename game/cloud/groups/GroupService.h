// Finds, joins, leaves and manages groups of players. The game doesn't use it yet.
#pragma once

#include "engine/time/Clock.h"
#include "framework/events/Subscriptions.h"
#include "game/cloud/CloudEvents.h"
#include "game/cloud/ScriptRunner.h"
#include "game/cloud/SearchCriteria.h"
#include "game/cloud/groups/GroupCache.h"

namespace Zadodir {

// Sends requests about groups to the cloud and keeps the groups it receives in one cache.
// Summaries pass through `Keep`, which stores them and returns their ids; the lists of the
// player's groups and of search results hold just these ids, and the `GetCached` methods turn them
// back into groups. A caller therefore waits for the promise of a `Request` method before reading
// the cache. Methods that change an existing group leave the cache as it is, so seeing the new
// values takes another request. `Init` must run before the login that is to provide the country
// code.
template <class TGroupData>
struct GetMyGroupsResult {
    std::vector<TGroupData> requested, invited, groups;

    static void Describe(Engine::Fields<GetMyGroupsResult>& f) {
        f.List("requested", &GetMyGroupsResult::requested);
        f.List("invited", &GetMyGroupsResult::invited);
        f.List("groups", &GetMyGroupsResult::groups);
    }
};

template <class TGroupData = StandardGroupData>
class GroupService final : public Engine::Referable {
public:
    static constexpr const char* DefaultGroupType = "Clan";
    static constexpr double PlayerGroupsCacheTime = 3600;  // seconds

    template <class T = void>
    using Promise = Engine::Promise<T>;
    using Group = typename GroupCache<TGroupData>::Shared;

    // The serializer is kept by reference, so it must outlive the service.
    explicit GroupService(const Tarvik::IJsonSerializer& serializer)
        : _serializer(serializer), _api(serializer), _scriptRunner(serializer) {}

    // Until a login arrives, the country code is empty, and `CreateGroup` would send it so.
    void Init() { _subscriptions.When<BrainCloudLoginSuccess>(this, &GroupService::OnLoggedIn); }
    // Ends the subscription but keeps the cached groups, the lists of ids and the country code.
    void Reset() { _subscriptions.End(); }
    const std::string& CountryCode() const { return _countryCode; }  // the player's, known after a login

    // ---- The player's groups
    // Loads the player's groups into the cache, unless that was done within the last `PlayerGroupsCacheTime`.
    // `invalidateCache` always loads them.
    Promise<> RequestPlayerGroups(bool invalidateCache);
    // Empty before the first answer as well as for a player without groups. To tell these apart,
    // wait for `RequestPlayerGroups`.
    std::vector<Group> GetCachedPlayerGroups() const { return _cache.GetMultipleData(_playerGroups); }
    void ResetCachedPlayerGroups() { _playerGroups.clear(); }
    // Returns the three lists straight from the answer. Neither the cache nor the ids of the
    // player's groups change.
    Promise<GetMyGroupsResult<TGroupData>> GetMyGroups() const {
        return _api.CallForData<GetMyGroupsResult<TGroupData>>(Service, "GetMyGroups");
    }

    // ---- Finding groups
    Promise<> RequestAvailableGroups(const GroupListKey& search);
    // No value means that this search hasn't been answered since the last reset, while an empty
    // list means that it found nothing.
    std::optional<std::vector<Group>> TryGetCachedAvailableGroups(const GroupListKey& search) const {
        // `RequestAvailableGroups` stores its ids under the same text, so both must build the key
        // with `ToText`.
        const auto page = _groupListCache.find(search.ToText());
        if (page == _groupListCache.end()) return {};
        return _cache.GetMultipleData(page->second);
    }
    void ResetCachedAvailableGroups() { _groupListCache.clear(); }

    Promise<Group> RequestFullGroupInfo(const std::string& groupId);
    Group TryGetCachedGroup(const std::string& groupId) const { return _cache.TryGetData(groupId); }
    void ClearCache() { _cache.Clear(); }

    // ---- Joining and leaving
    Promise<> CreateGroup(const std::string& name, int32_t minLevel, const std::string& type, bool isOpen,
                          const std::string& language, const std::string& iconId);
    Promise<JoinGroupResult> JoinGroup(const std::string& groupId) const {
        return _api.CallForData<JoinGroupResult>(Service, "JoinGroup", {{"groupId", groupId}});
    }
    Promise<> LeaveGroup(const std::string& groupId) const { return Change("LeaveGroup", groupId); }

    // ---- For a group's owner and admins
    Promise<> UpdateGroupName(const std::string& groupId, const std::string& groupName) const {
        return Change("UpdateGroupName", groupId, {{"name", groupName}});
    }
    // The summary travels as one JSON text within the arguments and is serialized as a whole. To
    // change a single field, start from the group's current summary, or the other fields go out
    // with their defaults.
    Promise<> UpdateGroupSummary(const std::string& groupId, int32_t version,
                                 const CustomGroupSummary& summary) const {
        return Change("UpdateGroupSummaryData", groupId,
                      {{"version", version}, {"jsonSummaryData", _serializer.ToJson(summary, false)}});
    }
    Promise<> SetGroupOpen(const std::string& groupId, bool isOpen) const {
        return Change("SetGroupOpen", groupId, {{"isOpenGroup", isOpen}});
    }
    Promise<> DeleteGroup(const std::string& groupId, int64_t version) const {
        return Change("DeleteGroup", groupId, {{"version", version}});
    }
    Promise<> ChangeMemberRole(const std::string& groupId, const std::string& playerId,
                               GroupRole role) const {
        // The cloud gets the role as a number: `GroupRole::Admin` is sent as 1.
        return Change("UpdateGroupMember", groupId,
                      {{"profileId", playerId}, {"role", int32_t(role)}, {"jsonAttributes", ""}});
    }
    Promise<> RemoveGroupMember(const std::string& groupId, const std::string& profileId) const {
        return Change("RemoveGroupMember", groupId, {{"profileId", profileId}});
    }
    Promise<> CancelGroupInvitation(const std::string& groupId, const std::string& profileId) const {
        return Change("CancelGroupInvitation", groupId, {{"profileId", profileId}});
    }
    Promise<> RespondToGroupJoinRequest(const std::string& groupId, const std::string& profileId,
                                        bool accept) const {
        // The answer decides the operation. A refusal needs just the profile, while an approval
        // must also name the new member's role, which is 2 for `Member`.
        if (!accept) return Change("RejectGroupJoinRequest", groupId, {{"profileId", profileId}});
        return Change("ApproveGroupJoinRequest", groupId,
                      {{"profileId", profileId}, {"role", int32_t(GroupRole::Member)}});
    }

    // ---- Events of groups; LeaderboardService posts their scores
    Promise<CreateGroupEventEntryResponse> CreateEventEntry(const std::string& groupId,
                                                            const std::string& eventName) const {
        // Runs a cloud script with a request record, unlike the other calls here, which name an
        // operation of `Service`.
        return _scriptRunner.RunDataScript<CreateGroupEventEntryResponse>(
            "clanevent/CreateGroupEventEntry", CreateGroupEventEntryRequest{groupId, eventName});
    }

private:
    static constexpr const char* Service = "BrainCloudGroup";

    // Each login replaces the code, so groups created later carry the country of the latest
    // player.
    void OnLoggedIn(const BrainCloudLoginSuccess& success) { _countryCode = success.UserInfo.countryCode; }
    Promise<> Change(const char* operation, const std::string& groupId,
                     ApiCallRunner::Arguments arguments = {}) const {
        // `arguments` is the method's own copy, so the id can be appended here and callers pass
        // just the rest. `SetGroupOpen("g1", true)` thus sends `isOpenGroup` = true and `groupId`
        // = "g1".
        arguments.push_back({"groupId", groupId});
        return _api.Call(Service, operation, arguments);
    }
    // The ids come back in the order of the answer, so lists read from the cache can keep the
    // cloud's order.
    std::vector<std::string> Keep(const std::vector<GroupSummary>& groups) {
        std::vector<std::string> ids;
        for (const GroupSummary& group : groups) ids.push_back(_cache.FillFromSummary(group)->groupId);
        return ids;
    }

    const Tarvik::IJsonSerializer& _serializer;
    ApiCallRunner _api;
    ScriptRunner _scriptRunner;
    Tarvik::Subscriptions _subscriptions;
    GroupCache<TGroupData> _cache;
    // The ids of the groups that a search has found, by `GroupListKey::ToText`.
    std::map<std::string, std::vector<std::string>> _groupListCache;
    std::vector<std::string> _playerGroups;
    // Empty until the first request. Later it holds the latest one, whether pending, done or
    // failed.
    std::optional<Promise<>> _playerGroupsRequest;
    // Taken when the request is sent, not when its answer arrives.
    double _lastPlayerGroupsRequestTime = 0;  // in real seconds since the game's start
    std::string _countryCode;
};

template <class TGroupData>
Engine::Promise<> GroupService<TGroupData>::RequestPlayerGroups(bool invalidateCache) {
    const double now = Engine::Clock::Current().RealTime();
    // A pending request counts as good, so callers that ask at the same time share one call. A
    // rejected one doesn't, so the next caller tries again at once. A request sent at second 100
    // is good up to and including second 3700.
    const bool isGood = _playerGroupsRequest &&
                        _playerGroupsRequest->State() != Engine::PromiseState::Rejected &&
                        _lastPlayerGroupsRequestTime + PlayerGroupsCacheTime >= now;
    if (!invalidateCache && isGood) return *_playerGroupsRequest;
    // The answer may come after the service is gone; `self` is then null and the answer is
    // dropped.
    const auto keep = [self = Engine::Ref<GroupService>(this)](const GroupsSummary& answer) {
        if (self) self->_playerGroups = self->Keep(answer.groups);
    };
    const std::string player = BrainCloudWrapperHolder::Instance().Identity().ProfileId;
    _lastPlayerGroupsRequestTime = now;
    // The stored promise includes `keep`, so whoever waits for it finds `_playerGroups` already
    // filled.
    _playerGroupsRequest =
        _api.CallForData<GroupsSummary>(Service, "ListGroupsWithMember", {{"profileId", player}}).Then(keep);
    return *_playerGroupsRequest;
}

template <class TGroupData>
Engine::Promise<> GroupService<TGroupData>::RequestAvailableGroups(const GroupListKey& search) {
    const RequestContext context = RequestContext::Create(search.PageSize, search.PageNumber,
                                                          search.SearchCriteria(), search.SortCriteria);
    // The key is computed now because `search` is a reference that may no longer be valid when the
    // answer comes. A later answer for the same text replaces the earlier ids.
    const auto keep = [self = Engine::Ref<GroupService>(this),
                       key = search.ToText()](const PageData<GroupSummary>& page) {
        if (self) self->_groupListCache[key] = self->Keep(page.results.items);
    };
    return _api
        .CallForData<PageData<GroupSummary>>(Service, "ListGroupsPage",
                                             {{"jsonContext", _serializer.ToJson(context, false)}})
        .Then(keep);
}

template <class TGroupData>
Engine::Promise<typename GroupService<TGroupData>::Group> GroupService<TGroupData>::RequestFullGroupInfo(
    const std::string& groupId) {
    using Info = GroupInfo<typename TGroupData::DataContainer>;
    // If the service is gone, the caller still gets the group: a temporary cache builds it from
    // the answer, and the returned `Group` outlives that cache.
    const auto keep = [self = Engine::Ref<GroupService>(this)](const Info& info) -> Group {
        return self ? self->_cache.FillFromInfo(info) : GroupCache<TGroupData>().FillFromInfo(info);
    };
    return _api.CallForData<Info>(Service, "ReadGroup", {{"groupId", groupId}}).Then(keep);
}

template <class TGroupData>
Engine::Promise<> GroupService<TGroupData>::CreateGroup(const std::string& name, int32_t minLevel,
                                                        const std::string& type, bool isOpen,
                                                        const std::string& language,
                                                        const std::string& iconId) {
    // The values follow the order of the record's fields. The country is the player's own and
    // can't be chosen by the caller.
    const CustomGroupSummary summary{_countryCode, language, iconId, minLevel};
    // Makes the new group available to `TryGetCachedGroup`. The returned ids are dropped, so
    // `_playerGroups` doesn't list the group until the player's groups are loaded again.
    const auto keep = [self = Engine::Ref<GroupService>(this)](const GroupSummary& group) {
        if (self) self->Keep({group});
    };
    return _api
        .CallForData<GroupSummary>(Service, "CreateGroup",
                                   {{"name", name},
                                    {"groupType", type},
                                    {"isOpenGroup", isOpen},
                                    {"jsonSummaryData", _serializer.ToJson(summary, false)}})
        .Then(keep);
}

}  // namespace Zadodir
