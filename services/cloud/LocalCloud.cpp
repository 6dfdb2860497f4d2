#include "services/cloud/LocalCloud.h"

#include "engine/core/Text.h"

namespace Services {

using Engine::Json;

static constexpr const char* CloudFile = "cloud.json";

// ---- Searching ---------------------------------------------------------------------------------------

static bool IsSame(const Json& value, const Json& wanted) {
    return value.ToText() == wanted.ToText();
}

// {"$lte": 5}, or the value itself. A list also fits when it holds the value.
static bool Fits(const Json* value, const Json& wanted) {
    if (!value) return false;
    if (const Json* most = wanted.Find("$lte")) return value->AsNumber() <= most->AsNumber();
    if (const Json* least = wanted.Find("$gte")) return value->AsNumber() >= least->AsNumber();
    const auto isIt = [&](const Json& item) { return IsSame(item, wanted); };
    return IsSame(*value, wanted) || (value->IsList() && std::ranges::any_of(value->GetItems(), isIt));
}

static const Json* At(const Json& record, std::string_view path) {
    const Json* value = &record;
    for (std::string_view step : Engine::Split(path, '.'))
        if (value) value = value->Find(step);
    return value;
}

static bool Matches(const Json& record, const Json& criteria) {
    const auto matches = [&](const Json& each) { return Matches(record, each); };
    return std::ranges::all_of(criteria.GetMembers(), [&](const Engine::JsonMember& member) {
        if (member.Key == "$or") return std::ranges::any_of(member.Value.GetItems(), matches);
        if (member.Key == "$and") return std::ranges::all_of(member.Value.GetItems(), matches);
        return Fits(At(record, member.Key), member.Value);
    });
}

// ---- Records -----------------------------------------------------------------------------------------

void LocalCloud::AddEntity(const std::string& entityType, const Json& data) {
    Json file = ReadOwnFile(CloudFile);
    Json& entities = file[entityType];
    if (!entities.IsList()) entities = Json::NewList();
    Json entity;
    entity["data"] = data;
    entities.Add(entity);
    WriteOwnFile(CloudFile, file);
}

size_t LocalCloud::CountEntities(const std::string& entityType) const {
    const Json file = ReadOwnFile(CloudFile);
    const Json* entities = file.Find(entityType);
    return entities ? entities->GetItems().size() : 0;
}

void LocalCloud::Answer(const Json& data, const Success& success, const Failure& failure) {
    static constexpr int32_t OutOfOrder = 500;
    if (Answers == Mood::Failing) return Later([failure] { failure(OutOfOrder, 0, "out of order"); });
    Json answer;
    answer["data"] = data;
    answer["status"] = 200;
    Later([success, text = answer.ToText()] { success(text); });
}

void LocalCloud::GetEntityPage(const std::string& entityType, const std::string& jsonContext,
                               const Success& success, const Failure& failure) {
    const Json context = Json::Parse(jsonContext), file = ReadOwnFile(CloudFile);
    const Json* entities = file.Find(entityType);
    const int64_t rows = At(context, "pagination.rowsPerPage")->AsInteger();
    int64_t skipped = (At(context, "pagination.pageNumber")->AsInteger() - 1) * rows;
    Json items = Json::NewList(), data;
    for (const Json& entity : entities ? entities->GetItems() : Json::Items())
        if (Matches(entity, *context.Find("searchCriteria")) && --skipped < 0 &&
            std::ssize(items.GetItems()) < rows)
            items.Add(entity);
    data["results"]["items"] = items;
    Answer(data, success, failure);
}

void LocalCloud::RunScript(const std::string& scriptName, const std::string& jsonScriptData,
                           const Success& success, const Failure& failure) {
    Json data;
    data["response"] = Json::NewObject();
    data["success"] = scriptName == "mail/DeleteLetter";
    if (data["success"].AsBool() && Answers == Mood::Fine) {
        const Json argument = Json::Parse(jsonScriptData);
        Json file = ReadOwnFile(CloudFile);
        if (Json* letters = file.Find("letter_entity"))
            std::erase_if(letters->GetItems(), [&](const Json& letter) {
                return Fits(At(letter, "data.message_id"), *argument.Find("message_id"));
            });
        WriteOwnFile(CloudFile, file);
    }
    Answer(data, success, failure);
}

void LocalCloud::CheckProfanity(const std::string& /*text*/, const std::string& /*languages*/,
                                const Success& success, const Failure& failure) {
    Json data;
    data["foundCount"] = 0;
    data["foundList"] = Json::NewList();
    Answer(data, success, failure);
}

}  // namespace Services
