// Keeps one shared record for each group of players that has been loaded, and updates it when the group is
// loaded again.
#pragma once

#include <map>

#include "game/cloud/groups/GroupRecords.h"

namespace Zadodir {

template <class TDataContainer>
struct GroupData : GroupInfo<TDataContainer> {
    using DataContainer = TDataContainer;
    bool HasSummary = false;
    bool HasInfo = false;  // false: only the fields of `GroupSummary` are known
};

struct StandardGroupDataContainer {
    StandardEventMetadata event_metadata;

    static void Describe(Engine::Fields<StandardGroupDataContainer>& f) {
        f.Value("event_metadata", &StandardGroupDataContainer::event_metadata);
    }
};
struct StandardGroupData : GroupData<StandardGroupDataContainer> {};

template <class TGroupData>
class GroupCache {
public:
    using Shared = std::shared_ptr<const TGroupData>;

    Shared FillFromSummary(const GroupSummary& summary) {
        TGroupData& group = GetOrCreateItem(summary.groupId);
        static_cast<GroupSummary&>(group) = summary;
        group.HasSummary = true;
        return _cache[summary.groupId];
    }
    Shared FillFromInfo(const GroupInfo<typename TGroupData::DataContainer>& info) {
        TGroupData& group = GetOrCreateItem(info.groupId);
        static_cast<GroupInfo<typename TGroupData::DataContainer>&>(group) = info;
        group.HasInfo = group.HasSummary = true;
        return _cache[info.groupId];
    }

    Shared TryGetData(const std::string& groupId) const {
        const auto known = _cache.find(groupId);
        return known == _cache.end() ? nullptr : known->second;
    }
    // The cached groups among `groupIds`, in the same order.
    std::vector<Shared> GetMultipleData(const std::vector<std::string>& groupIds) const {
        std::vector<Shared> groups;
        for (const std::string& id : groupIds)
            if (Shared group = TryGetData(id)) groups.push_back(group);
        return groups;
    }
    void Clear() { _cache.clear(); }

private:
    TGroupData& GetOrCreateItem(const std::string& groupId) {
        std::shared_ptr<TGroupData>& item = _cache[groupId];
        if (!item) item = std::make_shared<TGroupData>();
        return *item;
    }

    std::map<std::string, std::shared_ptr<TGroupData>> _cache;
};

// Describes a search for groups, and which page of its results is wanted.
struct GroupListKey {
    std::string Name;         // a part of the name; empty: any
    std::string CountryCode;  // empty: any
    int32_t PageNumber = 1, PageSize = 0;
    Engine::Json AdditionalSearchCriteria, SortCriteria;

    // The criteria for the cloud. Throws if `AdditionalSearchCriteria` repeats a criterion of the other
    // fields.
    Engine::Json SearchCriteria() const;

    // The key for caches of search results.
    std::string ToText() const;
};

}  // namespace Zadodir
