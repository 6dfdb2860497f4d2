// Tells on what kind of device the game runs, and lets that device vibrate.
#pragma once

#include "engine/platform/Device.h"

namespace Tarvik {

struct PlatformDetector {
    static Engine::DevicePlatform GetPlatform() { return Engine::Device::Current().Platform; }
    static bool IsMobileRuntimePlatform() {
        const bool isMade = GetPlatform() == Engine::DevicePlatform::Android ||
                            GetPlatform() == Engine::DevicePlatform::IPhone;
        return isMade && Engine::Device::Current().IsHandheld();
    }
    static bool IsDesktopRuntimePlatform() { return GetPlatform() == Engine::DevicePlatform::WindowsStore; }
};

struct StoreDetector {
    static constexpr const char* CurrentStore = "google";
    static constexpr const char* CurrentAndroidStore = CurrentStore;
};

struct HiEndDeviceDetector {
    // Judges by the screen, on Android also by processors and memory. Always false for desktop platforms.
    static bool CheckHiEndDevice();
};

struct HandheldWrapper {
    static constexpr bool Available = true;
    static void Vibrate() { Engine::Device::Current().Vibrate(); }
};

struct ApplicationUtils {
    static bool IsPlaying(bool otherwise) {
        return Engine::Device::Exists() ? Engine::Device::Current().IsRunning : otherwise;
    }
};

}  // namespace Tarvik
