// Chooses among the languages that the game is translated into.
#pragma once

#include "engine/platform/Device.h"

namespace Zadodir {

struct LocaleUtils {
    static constexpr Engine::SystemLanguage DefaultLanguage = Engine::SystemLanguage::English;
    static constexpr Engine::SystemLanguage SupportedLanguages[] = {
        Engine::SystemLanguage::English, Engine::SystemLanguage::Russian, Engine::SystemLanguage::French,
        Engine::SystemLanguage::German, Engine::SystemLanguage::Chinese};

    // The supported language to use for `language`; English if none fits.
    static Engine::SystemLanguage FixLanguage(Engine::SystemLanguage language);
    static Engine::SystemLanguage FixedSystemLanguage();
};

}  // namespace Zadodir
