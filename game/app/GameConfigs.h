// Every config of the game: its record, and the pack in which it comes.
#pragma once

namespace Tarvik {
class ConfigsSettings;
}

namespace Zadodir {

void RegisterGameConfigs(Tarvik::ConfigsSettings& settings);

}  // namespace Zadodir
