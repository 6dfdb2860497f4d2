#pragma once

namespace Tarvik {
class ConfigsSettings;
}

namespace Zadodir {

void RegisterGameConfigs(Tarvik::ConfigsSettings& settings);

}  // namespace Zadodir
