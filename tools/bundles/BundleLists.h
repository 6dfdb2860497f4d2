// Makes "BundleConfig.xml", the game's list of bundles, and lays the bundles out for a web server.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace Tools {

namespace fs = std::filesystem;

fs::path ShippedPath(const std::string& bundle);

// Returns the text of "BundleConfig.xml". `scenes` has the scenes in each bundle. `tags` names the group that
// a bundle belongs to; a bundle that isn't there gets its own name as its tag.
std::string WriteBundleConfig(const std::map<std::string, std::vector<std::string>>& scenes,
                              const std::map<std::string, std::string>& tags);

// Puts the bundles into the folder `server` as a web server has to offer them. Their list, "bundles.xml", goes
// there and into `shipped`.
void PublishBundles(const fs::path& shipped, const std::vector<std::string>& bundles, const fs::path& server);

}  // namespace Tools
