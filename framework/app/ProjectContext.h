// The game's version, log tags and logger, for the framework.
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
    virtual std::string Version() const = 0;  // for example 1.2.6.5
    virtual const std::vector<Engine::EnumTable::Row>& LogTags() const = 0;
    virtual IExtendedLogger* Logger() const = 0;  // a logger for crash reports; may be nullptr
    virtual IDeviceStorage& DeviceStorage() const = 0;
};

// The game names its context once, at the start. Without one there are no game tags, no crash reports, and
// the storage is the device's own.
class ProjectContextResolver {
public:
    static void SetContext(IProjectContext* context);

    static std::string Version();
    static const std::vector<Engine::EnumTable::Row>& LogTags();
    static IExtendedLogger* Logger();
    static IDeviceStorage& DeviceStorage();
};

}  // namespace Tarvik
