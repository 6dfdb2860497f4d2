// The game's version, log tags, crash logger and storage, for the framework.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/Value.h"
#include "framework/logger/LogTypes.h"
#include "framework/storage/DeviceStorage.h"

namespace Tarvik {

class IProjectContext {
public:
    virtual ~IProjectContext() = default;
    virtual std::string Version() const = 0;
    virtual const std::vector<Engine::EnumTable::Row>& LogTags() const = 0;
    virtual IExtendedLogger* Logger() const = 0;  // a logger for crash reports; may be nullptr
    virtual IDeviceStorage& DeviceStorage() const = 0;
};

// Answers from the context that the game sets at its start or, without one, with defaults.
class ProjectContextResolver {
public:
    static void SetContext(IProjectContext* context);

    static std::string Version();
    static const std::vector<Engine::EnumTable::Row>& LogTags();
    static IExtendedLogger* Logger();
    static IDeviceStorage& DeviceStorage();
};

}  // namespace Tarvik
