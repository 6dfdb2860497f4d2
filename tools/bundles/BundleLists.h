// Writes the lists of bundles: the game's own config of them, and the list on the server.
#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

namespace Tools {

namespace fs = std::filesystem;

fs::path ShippedPath(const std::string& bundle);

// Returns the text of "BundleConfig.xml". `scenes` lists the scenes in every bundle, `tags` has the tag of
// each bundle that shares one with others.
std::string WriteBundleConfig(const std::map<std::string, std::vector<std::string>>& scenes,
                              const std::map<std::string, std::string>& tags);

// Lays the bundles of the folder `shipped` out as a web server has to offer them, with "bundles.xml". The list is also put
// beside the shipped bundles, so that the game knows which of them a server has changed since.
void PublishBundles(const fs::path& shipped, const std::vector<std::string>& bundles, const fs::path& server);

}  // namespace Tools
