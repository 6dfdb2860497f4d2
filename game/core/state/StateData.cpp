#include "game/core/state/StateData.h"

#include "engine/core/Text.h"
#include "engine/data/JsonRecord.h"
#include "framework/utils/JsonSerializer.h"
#include "game/core/state/BaseStateController.h"
#include "game/core/state/GameState.h"
#include "game/core/state/StateMigration.h"
#include "game/core/version/VersionUtility.h"

namespace Zadodir {

using Engine::Json;
using Tarvik::JsonTokenizeResult;
using Tarvik::LibraryJsonUtils;
using Tarvik::Log;

void StateData::Describe(Engine::Fields<StateData>& f) {
    f.Value("client_ver", &StateData::ClientVersion);
    f.Value("ext_changed", &StateData::ChangedExternally);
    f.Value("states", &StateData::ControllerStates);
}

static void RequireName(const std::string& controller, const BaseState& record) {
    const std::type_index id = typeid(record);
    if (const Engine::Type* type = Engine::Types::Find(id); type && !type->Name.empty()) return;
    throw Engine::Error(
        Engine::Format("The record of \"{0}\" can't be saved: GameState::NameRecords has no NAMED({1})",
                       controller, Engine::Types::NameOf(id)));
}

std::string StateData::CreateJson() const {
    for (const auto& [controller, record] : ControllerStates)
        if (record) RequireName(controller, *record);
    std::string text;
    text.reserve(1 << 20);  // one large piece is cheaper than growing step by step
    Engine::JsonWriter out(text, {.Indented = true, .HtmlSafe = true});
    Engine::WriteJson(out, Engine::TypeOf<StateData>(), this);
    return text;
}

std::shared_ptr<StateData> StateData::CreateFromJson(std::string_view json, bool replaceTypePropertyName,
                                                     bool isLocal) {
    Json token;
    JsonTokenizeResult result = LibraryJsonUtils::TokenizeStateJson(json, replaceTypePropertyName, token);
    if (result != JsonTokenizeResult::Success)
        throw Engine::Error(Engine::Format(
            "StateData.CreateFromJSON: failed to tokenize state with result {0}", Engine::EnumName(result)));
    auto data = std::make_shared<StateData>();
    CreateFromJObject(token, *data, isLocal);
    return data;
}

void StateData::CreateFromJObject(Json& token, StateData& emptyState, bool isLocal) {
    std::vector<RawControllerStateInfo> controllersToMigrate;
    StateCheckResult result = PrepareJson(token, emptyState, controllersToMigrate, isLocal);
    if (result == StateCheckResult::SaveFromFuture || result == StateCheckResult::Failed)
        throw JsonStateException(
            Engine::Format("StateData.CreateFromJSON: failed to parse state state with result {0}",
                           Engine::EnumName(result)),
            result);
    StateDataMigrator().Migrate(controllersToMigrate);
    // The document may name boosters or rewards that only newer games have, or that an update has removed.
    const bool isNewer = emptyState.ClientVersion > VersionUtility::Client().ClientUniqueVer();
    std::vector<std::string> unknown;
    try {
        Engine::ReadJson(token, Engine::TypeOf<StateData>(), &emptyState, unknown);
    } catch (const std::exception& failure) {
        if (!isNewer) throw;
        throw JsonStateException(failure.what(), StateCheckResult::SaveFromFuture);
    }
    if (isNewer && !unknown.empty())
        throw JsonStateException(unknown.front(), StateCheckResult::SaveFromFuture);
    for (const std::string& name : unknown) Log::TraceWarning(GameLogTag::State, name);
}

static void Report(const std::string& problem) {
    Log::TraceException(JsonStateException("StateData.CheckJson: " + problem, StateCheckResult::Failed),
                        true);
}

static int IntegerOf(const Json& json, std::string_view member) {
    const Json* value = json.Find(member);
    return value ? int(value->AsInteger()) : 0;
}

static bool IsControllerUsed(std::string_view controllerName, bool isLocal) {
    BaseStateController* controller = GameState::Instance().FindController(controllerName);
    return controller && controller->HasSerializableState(isLocal);
}

// Only known classes that derive from BaseState can be read.
static bool IsTypeSupported(const std::string& typeText) {
    const Engine::Type* type = Engine::Types::Find(typeText);
    return type && type->Is(Engine::TypeOf<BaseState>());
}

StateCheckResult StateData::PrepareJson(Json& token, StateData& emptyState,
                                        std::vector<RawControllerStateInfo>& controllersToMigrate,
                                        bool isLocal) {
    emptyState.ClientVersion = IntegerOf(token, "client_ver");
    bool isFromFuture = VersionUtility::IsVersionFromFuture(emptyState.ClientVersion);
    const bool isNewer = emptyState.ClientVersion > VersionUtility::Client().ClientUniqueVer();
    bool isFailed = false;

    Json* states = token.Find("states");
    if (!states || !states->IsObject()) {
        Report("cannot find 'states' collection");
        return StateCheckResult::Failed;
    }
    const size_t dropped = std::erase_if(states->GetMembers(), [&](const Engine::JsonMember& member) {
        return !IsControllerUsed(member.Key, isLocal);
    });
    for (Engine::JsonMember& member : states->GetMembers()) {
        const std::string typeText = Tarvik::JsonExtensions::GetStr(member.Value, "$type");
        if (!IsTypeSupported(typeText)) {
            Report("controller with name '" + member.Key + "' of type '" + typeText +
                   "' is not supported in this version.");
            isFailed = true;
        }
        int current = GameState::Instance().FindController(member.Key)->GetStateFormatVersion(isLocal);
        int written = IntegerOf(member.Value, "cfg_ver");
        if (written > current) isFromFuture = true;
        if (written < current) controllersToMigrate.push_back({member.Key, written, current, &member.Value});
    }

    // A newer game's unknown parts would be lost with the next save.
    if (isNewer && (isFailed || dropped > 0)) isFromFuture = true;
    if (isFromFuture) return StateCheckResult::SaveFromFuture;
    if (isFailed) return StateCheckResult::Failed;
    return controllersToMigrate.empty() ? StateCheckResult::Success : StateCheckResult::MigrationNeeded;
}

}  // namespace Zadodir
