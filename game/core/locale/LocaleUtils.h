// Chooses among the languages that the game is translated into.
#pragma once

#include "engine/platform/Device.h"

namespace Zadodir {

struct LocaleUtils {
    static constexpr Engine::SystemLanguage DefaultLanguage = Engine::SystemLanguage::English;
    static constexpr Engine::SystemLanguage SupportedLanguages[] = {
        Engine::SystemLanguage::English, Engine::SystemLanguage::Russian, Engine::SystemLanguage::French,
        Engine::SystemLanguage::German, Engine::SystemLanguage::Chinese};

    // The game's language for players whose device uses `language`.
    static Engine::SystemLanguage FixLanguage(Engine::SystemLanguage language);
    static Engine::SystemLanguage FixedSystemLanguage();  // FixLanguage for the device's language
};

}  // namespace Zadodir
