#include "framework/app/DeviceTools.h"

#include "engine/graphics/Screen.h"

namespace Tarvik {

bool HiEndDeviceDetector::CheckHiEndDevice() {
    const Engine::Device& device = Engine::Device::Current();
    auto [smaller, larger] =
        std::minmax({Engine::Screen::Current().Width(), Engine::Screen::Current().Height()});
    switch (device.Platform) {
        case Engine::DevicePlatform::Android:
            return smaller > 1079 ||
                   (device.Processors > 1 && device.MemoryMegabytes > 2047 && larger > 1366);
        case Engine::DevicePlatform::IPhone:
            return larger > 1333;
        default:
            return false;
    }
}

}  // namespace Tarvik
