// Describes one build of the game for tools outside it: the version, the configs and their schemas.
#pragma once

#include "framework/serializer/SerializationContext.h"

namespace Tarvik {

struct ConfigMetadata {
    std::string Name;
    std::string PackName;

    static void Describe(Engine::Fields<ConfigMetadata>& f);
};

struct GameMetadata {
    int32_t ClientVerMajor = 0, ClientVerMinor = 0, ClientVerRevision = 0;
    std::string BranchName;
    ConfigSerializer::VersionInfo SerializerContext;
    std::string BaseConfigSchemaName;
    Engine::OrderedMap<std::string, std::string> EncodedSchemas;
    std::vector<ConfigMetadata> Configs;
    Engine::OrderedMap<std::string, std::string> EmbeddedConfigs;

    virtual ~GameMetadata() = default;
    std::string ClientShortVerString() const;
    virtual Engine::OrderedMap<std::string, std::string> GetContentFiles() const { return {}; }
    virtual void OnAfterParsing() {}

    static void Describe(Engine::Fields<GameMetadata>& f);
};

}  // namespace Tarvik
