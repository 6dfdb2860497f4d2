// Tells which of our own games are installed on the device.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {

class AppDetect {
public:
    // False for an unknown id. The device is asked once for each id, and again with `force`.
    static bool IsAppInstalled(const std::string& appId, bool force = false);
    static std::vector<std::string> AvailableAppIds();
};

}  // namespace Tarvik
