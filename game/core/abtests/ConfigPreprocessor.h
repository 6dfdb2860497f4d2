// Lets the player's test groups change a config's XML before its record reads it.
#pragma once

#include <set>

#include "engine/platform/XmlDocument.h"
#include "game/core/abtests/AbTestController.h"

namespace Zadodir {

class ConfigPreprocessor {
public:
    ConfigPreprocessor(Engine::Ref<AbTestController> abTestController,
                       std::set<std::string, std::less<>> skipConfigs)
        : _abTestController(abTestController), _skipConfigs(std::move(skipConfigs)) {}

    // Always returns false; the loader ignores the result.
    bool PreprocessConfig(Engine::XmlNode rootNode, std::string_view configName,
                          std::string_view variant) const {
        if (rootNode && !configName.empty() && _abTestController && !_skipConfigs.contains(configName))
            _abTestController->TryOverrideConfig(rootNode, configName, variant);
        return false;
    }

private:
    Engine::Ref<AbTestController> _abTestController;
    std::set<std::string, std::less<>> _skipConfigs;
};

}  // namespace Zadodir
