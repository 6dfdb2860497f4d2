// The player's language and its texts.
#pragma once

#include <span>

#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "game/core/BaseStateController.h"

namespace Zadodir {

class LocaleControllerState final : public BaseState {};

class LocaleController final : public StateControllerOf<LocaleControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;

    static bool CanTranslate(std::string_view /*id*/) { return false; }
    static std::string Translate(std::string_view /*id*/) { return "---"; }
    // The text of this id in the player's language, with its numbered places filled; "---" when there is
    // none.
    static std::string TranslateFormat(std::string_view /*id*/,
                                       std::span<const Engine::TextArgument> /*arguments*/) {
        return "---";
    }

    Engine::SystemLanguage CurrentLocale() const { return Engine::SystemLanguage::English; }
};

}  // namespace Zadodir
