#include "framework/app/ProjectContext.h"

namespace Tarvik {

static IProjectContext* Context = nullptr;

void ProjectContextResolver::SetContext(IProjectContext* context) {
    Context = context;
}

std::string ProjectContextResolver::Version() {
    return Context ? Context->Version() : "0.0.0.0";
}

const std::vector<Engine::EnumTable::Row>& ProjectContextResolver::LogTags() {
    static const std::vector<Engine::EnumTable::Row> none;
    return Context ? Context->LogTags() : none;
}

IExtendedLogger* ProjectContextResolver::Logger() {
    return Context ? Context->Logger() : nullptr;
}

IDeviceStorage& ProjectContextResolver::DeviceStorage() {
    static PreferencesStorage plain;
    return Context ? Context->DeviceStorage() : plain;
}

}  // namespace Tarvik
