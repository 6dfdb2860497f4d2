#include "framework/serializer/GameMetadata.h"

#include "engine/core/Text.h"

namespace Tarvik {

using Engine::Fields;

void ConfigMetadata::Describe(Fields<ConfigMetadata>& f) {
    f.Element("config_data");
    f.Value("name", &ConfigMetadata::Name);
    f.Value("pack_name", &ConfigMetadata::PackName);
}

void GameMetadata::Describe(Fields<GameMetadata>& f) {
    f.Element("root");
    f.Value("game_ver_major", &GameMetadata::ClientVerMajor);
    f.Value("game_ver_minor", &GameMetadata::ClientVerMinor);
    f.Value("game_ver_revision", &GameMetadata::ClientVerRevision);
    f.Value("branch_name", &GameMetadata::BranchName);
    f.Value("serialization_context", &GameMetadata::SerializerContext);
    f.Value("base_schema_name", &GameMetadata::BaseConfigSchemaName);
    f.Value("schema", &GameMetadata::EncodedSchemas).Parent("encoded_schemas");
    f.List("config", &GameMetadata::Configs).Parent("available_configs");
    f.Value("config", &GameMetadata::EmbeddedConfigs).Parent("embedded_configs");
}

std::string GameMetadata::ClientShortVerString() const {
    return Engine::Format("{0}.{1}.{2}", ClientVerMajor, ClientVerMinor, ClientVerRevision);
}

}  // namespace Tarvik
