// Finds names in content that lead nowhere, such as names of texts, pictures, sounds, windows, scenes and
// animations.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "engine/platform/XmlDocument.h"
#include "tools/bundles/ConfigPacks.h"

namespace Engine {
class Object;
}

namespace Tools {

struct KnownNames {
    std::set<std::string> Scenes;
    std::set<std::string> Sounds, Templates, Data;  // "BUNDLE/NAME"
    std::set<std::string> SoundIds, TextIds;
};

void AddIds(const ConfigFiles& configs, KnownNames& known);

// Returns one line per mistake. Looks for templates among the open assets.
std::string CheckNames(const std::filesystem::path& content, const ConfigFiles& configs,
                       const KnownNames& known);

// Calls `act` for the rows of a config, each with its place for messages.
void ForRows(const ConfigFiles& configs, const std::string& config, const std::string& path,
             const std::function<void(Engine::XmlNode row, const std::string& place)>& act);

// Logs the errors of the skeletons and animators of `root` and below it, such as missing skins and
// animations.
void CheckMovements(const Engine::Object& root, const std::string& file);

// Logs missing sounds, texts, windows and animations that components name.
void CheckFields(const Engine::Object& root, const std::string& file, const KnownNames& known);

// "bundles.tags" has a line for each tag that several bundles share, "TAG: BUNDLE BUNDLE"; "kitchen*" stands for all
// bundles whose names begin like that. Returns the tags by bundle. Throws for an unknown bundle.
std::map<std::string, std::string> ReadBundleTags(const std::filesystem::path& file,
                                                  const std::set<std::string>& bundles);

}  // namespace Tools
