// Lists the game's configs with their packs, for the config loader and for the tool that builds the packs.
#pragma once

namespace Tarvik {
class ConfigsSettings;
}

namespace Zadodir {

void RegisterGameConfigs(Tarvik::ConfigsSettings& settings);

}  // namespace Zadodir
