// Asks the cloud for the league of a group of players, and for the group's scores in events. The game doesn't use it yet.
#pragma once

#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/SearchCriteria.h"
#include "game/cloud/groups/GroupEvents.h"

namespace Zadodir {

class CustomGroupService final {
public:
    explicit CustomGroupService(const Tarvik::IJsonSerializer& serializer)
        : _serializer(serializer), _api(serializer) {}

    // Resolves with the first record of type `entityType` that belongs to the group, if there is one.
    Engine::Promise<std::optional<GroupMetadata>> ReadGroupMetadata(const std::string& groupId,
                                                                    const std::string& entityType) const {
        using Page = PageData<CustomEntity<GroupMetadata>>;
        const RequestContext context =
            RequestContext::Create(1, 1, SearchCriteria::Field{"data.group_id", groupId});
        const auto first = [](const Page& page) -> std::optional<GroupMetadata> {
            if (page.results.items.empty()) return {};
            return page.results.items.front().data;
        };
        return _api
            .CallForData<Page>(
                "BrainCloudCustomEntity", "GetEntityPage",
                {{"entityType", entityType}, {"jsonContext", _serializer.ToJson(context, false)}})
            .Then(first);
    }

private:
    const Tarvik::IJsonSerializer& _serializer;
    ApiCallRunner _api;
};

}  // namespace Zadodir
