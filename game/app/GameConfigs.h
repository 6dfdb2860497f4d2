// Lists the game's configs, and for each the pack (a zip archive) that contains its files. The config loader
// and the tool that builds the packs use the list.
#pragma once

namespace Tarvik {
class ConfigsSettings;
}

namespace Zadodir {

void RegisterGameConfigs(Tarvik::ConfigsSettings& settings);

}  // namespace Zadodir
