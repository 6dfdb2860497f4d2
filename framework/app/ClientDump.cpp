#include "framework/app/ClientDump.h"

namespace Tarvik {

void CommonDumpInfo::Describe(Engine::Fields<CommonDumpInfo>& f) {
    f.Value("Version", &CommonDumpInfo::Version);
    f.Value("Platform", &CommonDumpInfo::Platform);
    f.Value("BuildType", &CommonDumpInfo::BuildType);
}

void DeviceInfo::Describe(Engine::Fields<DeviceInfo>& f) {
    f.Value("OsVersion", &DeviceInfo::OsVersion);
    f.Value("DeviceModel", &DeviceInfo::DeviceModel);
    f.Value("AvailableMemory", &DeviceInfo::AvailableMemory);
}

void ClientDump::Describe(Engine::Fields<ClientDump>& f) {
    f.Value("Common", &ClientDump::Common);
    f.Value("DeviceInfo", &ClientDump::DeviceInfo);
    f.Value("Docs", &ClientDump::Docs);
    f.Value("Keys", &ClientDump::Keys);
}

std::string ImageValidateException::ExceptionLog(const std::vector<std::string>& imagePaths) {
    std::string log = "Invalid Images: ";
    for (const std::string& path : imagePaths) log += "\n" + path;
    return log;
}

}  // namespace Tarvik
