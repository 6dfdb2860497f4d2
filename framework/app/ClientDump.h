// Data for a report about the game and its device, and an exception about invalid pictures. The game doesn't use it yet.
#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/data/Type.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

struct CommonDumpInfo {
    std::string Version, Platform, BuildType;
    static void Describe(Engine::Fields<CommonDumpInfo>& f);
};

struct DeviceInfo {
    std::string OsVersion, DeviceModel, AvailableMemory;
    static void Describe(Engine::Fields<DeviceInfo>& f);
};

struct ClientDump {
    CommonDumpInfo Common;
    Tarvik::DeviceInfo DeviceInfo;
    Engine::OrderedMap<std::string, std::string> Docs;
    Engine::OrderedMap<std::string, std::string> Keys;
    static void Describe(Engine::Fields<ClientDump>& f);
};

class ImageValidateException : public WrapperException {
public:
    explicit ImageValidateException(const std::vector<std::string>& imagePaths,
                                    std::exception_ptr inner = nullptr)
        : WrapperException("Image validation failed! \n'" + ExceptionLog(imagePaths) + "'",
                           std::move(inner)) {}
    static std::string ExceptionLog(const std::vector<std::string>& imagePaths);
};

}  // namespace Tarvik
