// Registers all configs of the game, each with its record and its pack.
#pragma once

namespace Tarvik {
class ConfigsSettings;
}

namespace Zadodir {

void RegisterGameConfigs(Tarvik::ConfigsSettings& settings);

}  // namespace Zadodir
