// Events about downloads of bundles. `Error` is empty after a success.
#pragma once

#include <string>
#include <vector>

namespace Tarvik {

struct Loading_Started {
    std::vector<std::string> Tags;
};

struct Loading_TagProgressChange {
    std::string Tag;
    float Progress = 0;  // 0 to 1, the mean of the tag's bundles
};

struct Loading_TagFinish {
    std::string Tag;
    std::string Error;
};

struct Loading_BundleProgressChange {
    std::string BundleName;
    float Progress = 0;
};

struct Loading_BundleFinish {
    std::string BundleName;
    std::string Error;
};

}  // namespace Tarvik
