// Finds names in content that lead nowhere: of texts, pictures, sounds, windows or scenes, for example.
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

struct KitchenNames {
    std::set<std::string> Machines, Upgrades;
};

struct KnownNames {
    std::set<std::string> Scenes;
    std::set<std::string> Sounds, Templates, Data;  // "BUNDLE/NAME"
    std::set<std::string> SoundIds, TextIds;
    std::map<std::string, KitchenNames> Kitchens;  // by restaurant
};

void AddIds(const ConfigFiles& configs, KnownNames& known);

// Logs names that lead nowhere. Engine::Assets must know content's files by then.
void CheckNames(const std::filesystem::path& content, const ConfigFiles& configs, const KnownNames& known);

void ForRows(const ConfigFiles& configs, const std::string& config, const std::string& path,
             const std::function<void(Engine::XmlNode row, const std::string& place)>& act);

// Finds the upgrade of a machine in the config of its kitchen.
std::string UpgradeOfMachine(const std::string& machine);

// Logs faults of the skeletons and animators in `root`, such as a missing animation.
void CheckMovements(const Engine::Object& root, const std::string& file);

// Logs objects with two window components.
void CheckWindows(const Engine::Object& root, const std::string& file);

// Logs missing sounds, texts, windows, animations, machines and upgrades that components name.
void CheckFields(const Engine::Object& root, const std::string& file, const KnownNames& known);

// Reads groups of bundles from lines such as "TAG: BUNDLE BUNDLE", and returns each bundle's tag. "kitchen*"
// stands for all names that begin like that. Throws for an unknown bundle, and for one with two tags.
std::map<std::string, std::string> ReadBundleTags(const std::filesystem::path& file,
                                                  const std::set<std::string>& bundles);

}  // namespace Tools
