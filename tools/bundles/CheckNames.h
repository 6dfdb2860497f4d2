// Finds names in content that lead nowhere: texts, sounds, scenes and bundles.
#pragma once

#include <map>
#include <set>
#include <string>

#include "tools/bundles/ConfigPacks.h"

namespace Tools {

struct KnownNames {
    std::set<std::string> Scenes;
    std::set<std::string> Sounds;  // "BUNDLE/NAME"
};

// One line a mistake; empty: none.
std::string CheckNames(const std::filesystem::path& content, const ConfigFiles& configs,
                       const KnownNames& known);

// "bundles.tags" has a line for each tag that several bundles share, "TAG: BUNDLE BUNDLE". Answers the tags by
// bundle. Throws for one that there isn't.
std::map<std::string, std::string> ReadBundleTags(const std::filesystem::path& file,
                                                  const std::set<std::string>& bundles);

}  // namespace Tools
