// Brings saved records to the format of the running game, one version at a time.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/core/state/StateData.h"

namespace Zadodir {

class StateMigrationException final : public Tarvik::WrapperException {
public:
    StateMigrationException(const std::string& controllerName, const std::string& message)
        : WrapperException("Cannot migrate state of controller with name '" + controllerName +
                           "': " + message) {}
};

class BaseStateMigrator {
public:
    virtual ~BaseStateMigrator() = default;

    virtual std::string TargetControllerName() const = 0;  // the controller's key
    virtual int InputStateVersion() const = 0;
    virtual void Migrate(Engine::Json& token) const = 0;  // converts the record to the next version

protected:
    void UpdateStateVersion(Engine::Json& token) const;
};

// Changes only the version; an example for future migrators.
class SampleMigrator final : public BaseStateMigrator {
public:
    std::string TargetControllerName() const override { return "progress"; }
    int InputStateVersion() const override { return 0; }
    void Migrate(Engine::Json& token) const override;
};

class StateDataMigrator {
public:
    using Migrators = std::vector<std::shared_ptr<const BaseStateMigrator>>;

    static Migrators AllMigrators();
    explicit StateDataMigrator(Migrators migrators = AllMigrators()) : _migrators(std::move(migrators)) {}

    void Migrate(const std::vector<RawControllerStateInfo>& controllersToMigrate) const;
    // The migrators from the record's version to the present one; throws if one is missing.
    Migrators GetMigrators(const RawControllerStateInfo& info) const;

private:
    std::shared_ptr<const BaseStateMigrator> GetMigrator(const std::string& controllerName,
                                                         int fromVersion) const;

    Migrators _migrators;
};

}  // namespace Zadodir
