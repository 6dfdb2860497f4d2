#include "services/cloud/local/Entities.h"

#include "engine/core/Text.h"
#include "services/cloud/local/Search.h"

namespace Services {

using Engine::Json;

static std::string KindOf(const std::string& entityType) {
    return "entities-" + entityType;
}

static Json NewEntity(const std::string& id, const std::string& owner, const Json& data) {
    Json entity;
    entity["entityId"] = id;
    entity["version"] = 1;
    entity["ownerId"] = owner;
    entity["data"] = data;
    return entity;
}

void PublishEntity(const std::string& entityType, const Json& data) {
    int64_t number = std::ssize(CloudFolder::Ids(KindOf(entityType)));
    std::string id;
    do id = Engine::Format("{0:D8}", ++number);
    while (!CloudFolder::Read(KindOf(entityType), id).GetMembers().empty());
    Json entity = NewEntity(id, "", data);
    entity["acl"]["other"] = 1;
    CloudFolder::Write(KindOf(entityType), id, entity);
}

void DeleteEntities(const std::string& entityType, const std::function<bool(const Json& data)>& isMeant) {
    for (const std::string& id : CloudFolder::Ids(KindOf(entityType))) {
        const Json entity = CloudFolder::Read(KindOf(entityType), id);
        const Json* data = entity.Find("data");
        if (data && isMeant(*data)) CloudFolder::Delete(KindOf(entityType), id);
    }
}

// ---- Operations. A singleton is the only entity of its type that a player has --------------------------

static Json ReadOwn(const CloudCall& call) {
    const Json entity = CloudFolder::Read(KindOf(call.Text("entityType")), call.Player);
    const int64_t end = NumberAt(entity, "expiresAt");
    return end > 0 && end <= call.Now ? Json::NewObject() : entity;
}

static Json ReadSingleton(const CloudCall& call) {
    const Json entity = ReadOwn(call);
    if (entity.GetMembers().empty()) throw CloudRefusal(CloudReason::EntityMissing, "There is none");
    return entity;
}

static Json UpdateSingleton(const CloudCall& call) {
    const int64_t version = NumberAt(ReadOwn(call), "version");
    if (call.Number("version") != version)
        throw CloudRefusal(CloudReason::EntityVersionMismatch,
                           Engine::Format("The version is {0}, not {1}", version, call.Number("version")));
    Json entity = NewEntity(call.Player, call.Player, call.Parsed("jsonData"));
    entity["version"] = version + 1;
    entity["acl"] = call.Parsed("jsonAcl");
    const Json* milliseconds = call.Arguments.Find("timeToLive");
    int64_t life = 0;
    if (milliseconds && milliseconds->IsText() && Engine::TryParse(milliseconds->AsText(), life))
        entity["expiresAt"] = call.Now + life;
    CloudFolder::Write(KindOf(call.Text("entityType")), call.Player, entity);
    Json data;
    data["version"] = version + 1;
    return data;
}

static Json GetEntityPage(const CloudCall& call) {
    const std::string kind = KindOf(call.Text("entityType"));
    std::vector<Json> visible;
    for (const std::string& id : CloudFolder::Ids(kind)) {
        Json entity = CloudFolder::Read(kind, id);
        if (NumberAt(entity, "acl.other") > 0 || TextAt(entity, "ownerId") == call.Player)
            visible.push_back(std::move(entity));
    }
    return PageOf(visible, call.Parsed("jsonContext"));
}

const CloudHandlers& EntityHandlers() {
    static const CloudHandlers handlers = {
        {"ReadSingleton", &ReadSingleton},
        {"UpdateSingleton", &UpdateSingleton},
        {"GetEntityPage", &GetEntityPage},
    };
    return handlers;
}

}  // namespace Services
