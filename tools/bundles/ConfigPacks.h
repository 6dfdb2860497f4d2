// Checks the game's configs, writes their schemas and version, and packs them for the server.
#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace Tools {

// Files on disk by their path in the game.
using ConfigFiles = std::map<std::string, std::filesystem::path>;

// Replaces VersionConfig in `configs` by a copy in `folder`, whose version rises whenever a config has
// changed.
void WriteVersion(ConfigFiles& configs, const std::filesystem::path& folder);

// Writes the schemas of the game's configs, and a checksum of `configs`.
ConfigFiles WriteConfigCompanions(const ConfigFiles& configs, const std::filesystem::path& folder);

// Logs mistakes, such as files that the game doesn't know or that break their schema.
void CheckConfigs(const ConfigFiles& configs);

void PublishConfigs(const ConfigFiles& configs, const std::filesystem::path& server);

}  // namespace Tools
