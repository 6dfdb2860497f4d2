// A document of the player's progress: the records of the controllers by their keys.
#pragma once

#include <memory>
#include <string>

#include "framework/storage/JsonResults.h"
#include "game/core/state/BaseState.h"

namespace Engine {
class Json;
}

namespace Zadodir {

NAMED_ENUM(StateCheckResult, Success = 0, MigrationNeeded = 1, SaveFromFuture = 2, Failed = 3)

class JsonStateException final : public Tarvik::WrapperException {
public:
    JsonStateException(const std::string& message, StateCheckResult loadResult)
        : WrapperException(message), LoadResult(loadResult) {}

    StateCheckResult LoadResult;
};

// A controller's record that was written in an older format.
struct RawControllerStateInfo {
    std::string ControllerName;
    int RawStateVersion = 0;
    int CurrentVersion = 0;
    Engine::Json* StateToken = nullptr;
};

class StateData final : public Tarvik::IJsonPayload {
public:
    int32_t ClientVersion = 0;  // the version of the game that wrote the document, as one number
    // Set outside the game: such a copy from the cloud replaces the device's, however far that has come.
    bool ChangedExternally = false;
    Engine::OrderedMap<std::string, std::shared_ptr<BaseState>> ControllerStates;

    template <class T>
    std::shared_ptr<T> Record(const char* controller) const {
        const std::shared_ptr<BaseState>* record = ControllerStates.Find(controller);
        return record ? std::dynamic_pointer_cast<T>(*record) : nullptr;
    }

    std::string CreateJson() const;

    // Also migrates records of older formats. Throws if the document can't be used. With
    // `replaceTypePropertyName`, the cloud's "__type" is read as "$type".
    static std::shared_ptr<StateData> CreateFromJson(std::string_view json, bool replaceTypePropertyName,
                                                     bool isLocal);
    static void CreateFromJObject(Engine::Json& token, StateData& emptyState, bool isLocal);
    // Removes the entries that no controller uses, and lists those that must be migrated.
    static StateCheckResult PrepareJson(Engine::Json& token, StateData& emptyState,
                                        std::vector<RawControllerStateInfo>& controllersToMigrate,
                                        bool isLocal);

    static void Describe(Engine::Fields<StateData>& f);
};

}  // namespace Zadodir
