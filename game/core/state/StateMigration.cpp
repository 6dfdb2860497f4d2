#include "game/core/state/StateMigration.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Json.h"

namespace Zadodir {

void BaseStateMigrator::UpdateStateVersion(Engine::Json& token) const {
    if (Engine::Json* version = token.Find("cfg_ver")) *version = InputStateVersion() + 1;
}

void SampleMigrator::Migrate(Engine::Json& token) const {
    Engine::Console::Log("SampleMigrator: migration of 'progress' controller started");
    if (const Engine::Json* test = token.Find("TEST")) Engine::Console::Log(test->ToText());
    UpdateStateVersion(token);
}

StateDataMigrator::Migrators StateDataMigrator::AllMigrators() {
    return {std::make_shared<SampleMigrator>()};
}

void StateDataMigrator::Migrate(const std::vector<RawControllerStateInfo>& controllersToMigrate) const try {
    for (const RawControllerStateInfo& info : controllersToMigrate)
        for (const auto& migrator : GetMigrators(info)) migrator->Migrate(*info.StateToken);
} catch (const std::exception& failure) {
    // Logged here, as the failure isn't logged elsewhere if the document's backup can be loaded.
    Tarvik::Log::TraceException(failure, true);
    throw;
}

StateDataMigrator::Migrators StateDataMigrator::GetMigrators(const RawControllerStateInfo& info) const {
    Migrators chain;
    for (int version = info.RawStateVersion; version < info.CurrentVersion; ++version) {
        chain.push_back(GetMigrator(info.ControllerName, version));
        if (!chain.back())
            throw StateMigrationException(
                info.ControllerName,
                Engine::Format("Cannot find controller migrator from version {0} to version {1}", version,
                               info.CurrentVersion));
    }
    return chain;
}

std::shared_ptr<const BaseStateMigrator> StateDataMigrator::GetMigrator(const std::string& controllerName,
                                                                        int fromVersion) const {
    for (const auto& migrator : _migrators)
        if (migrator->TargetControllerName() == controllerName &&
            migrator->InputStateVersion() == fromVersion)
            return migrator;
    return nullptr;
}

}  // namespace Zadodir
