// Finds names in content that lead nowhere: texts, sounds, scenes, bundles, looks and movements.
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
    std::set<std::string> SoundIds, TextIds;        // of the configs
};

void AddIds(const ConfigFiles& configs, KnownNames& known);

// Answers one line for each mistake. Looks for templates among the open assets.
std::string CheckNames(const std::filesystem::path& content, const ConfigFiles& configs,
                       const KnownNames& known);

// Rows of a config, each with its place for messages.
void ForRows(const ConfigFiles& configs, const std::string& config, const std::string& path,
             const std::function<void(Engine::XmlNode row, const std::string& place)>& act);

// Logs skins, animations and states that don't exist, but with which something below the object would begin.
void CheckMovements(const Engine::Object& root, const std::string& file);

// Logs sounds, texts, windows and animations that don't exist, but that components name.
void CheckFields(const Engine::Object& root, const std::string& file, const KnownNames& known);

// "bundles.tags" has a line for each tag that several bundles share, "TAG: BUNDLE BUNDLE"; "kitchen*" stands for all
// whose names begin like that. Answers the tags by bundle. Throws for one that there isn't.
std::map<std::string, std::string> ReadBundleTags(const std::filesystem::path& file,
                                                  const std::set<std::string>& bundles);

}  // namespace Tools
