// Finds names in content that lead nowhere: texts, sounds, scenes, bundles, looks and movements.
#pragma once

#include <map>
#include <set>
#include <string>

#include "tools/bundles/ConfigPacks.h"

namespace Engine {
class Object;
}

namespace Tools {

struct KnownNames {
    std::set<std::string> Scenes;
    std::set<std::string> Sounds, Templates;  // "BUNDLE/NAME"
};

// One line a mistake; empty: none. Looks for templates among the open assets.
std::string CheckNames(const std::filesystem::path& content, const ConfigFiles& configs,
                       const KnownNames& known);

// The sounds that the game's config names.
std::set<std::string> SoundIdsIn(const ConfigFiles& configs);

// Tells on the console of skins, animations and states with which something below the object would begin, and
// which there aren't.
void CheckMovements(const Engine::Object& root, const std::string& file);

// The same for what components play in the course of the game: sounds by their ids, animations by their names.
void CheckPlayed(const Engine::Object& root, const std::string& file, const std::set<std::string>& soundIds);

// "bundles.tags" has a line for each tag that several bundles share, "TAG: BUNDLE BUNDLE"; "kitchen*" stands for all
// whose names begin like that. Answers the tags by bundle. Throws for one that there isn't.
std::map<std::string, std::string> ReadBundleTags(const std::filesystem::path& file,
                                                  const std::set<std::string>& bundles);

}  // namespace Tools
