// The configs that designers write, content/configs/PACK/NAME.xml: with schemas beside them in the game, and as
// archives on the server.
#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace Tools {

using ConfigFiles = std::map<std::string, std::filesystem::path>;  // files by their path in the game

// Writes the configs' version into VersionConfig: a number that rises whenever a config has changed.
void WriteVersion(ConfigFiles& configs, const std::filesystem::path& folder);

// Writes the files that lie beside the configs in the game: schemas, made from the records, and a number that changes
// whenever a config does.
ConfigFiles WriteConfigCompanions(const ConfigFiles& configs, const std::filesystem::path& folder);

// Returns the mistakes, one a line, such as files that the game doesn't know or that break their schema.
std::string CheckConfigs(const ConfigFiles& configs);

void PublishConfigs(const ConfigFiles& configs, const std::filesystem::path& server);

}  // namespace Tools
