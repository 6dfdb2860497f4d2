// Keeps the player's language, and finds the texts in it by their ids.
#pragma once

#include <span>

#include "engine/core/Text.h"
#include "game/core/locale/LocaleUtils.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

struct LocaleConfig;

class LocaleControllerState final : public BaseState {
public:
    Engine::SystemLanguage CurrentLocale = LocaleUtils::FixedSystemLanguage();

    static void Describe(Engine::Fields<LocaleControllerState>& f);
};

class LocaleController final : public StateControllerOf<LocaleControllerState, BaseState> {
public:
    static constexpr const char* NoText = "---";

    explicit LocaleController(GameState& owner);

    // ---- Shortcuts to the controller of GameState::Instance(). Without a game state, texts read as NoText
    static std::string Translate(std::string_view id);
    static bool CanTranslate(std::string_view id);
    // Replaces {0}, {1} … by the arguments, and chooses the forms of words such as "[guest|guests]".
    static std::string TranslateFormat(std::string_view id, std::span<const Engine::TextArgument> arguments);
    template <class... Args>
    requires(std::is_constructible_v<Engine::TextArgument, const Args&>&&...) static std::string
        TranslateFormat(std::string_view id, const Args&... arguments) {
        const Engine::TextArgument list[] = {Engine::TextArgument(arguments)..., ""};
        return TranslateFormat(id, std::span(list, sizeof...(arguments)));
    }
    static Engine::SystemLanguage CurrentLanguage();

    // ---- The language
    Engine::SystemLanguage CurrentLocale() const { return State->CurrentLocale; }
    // Uses English if the game isn't translated into `language`.
    void SetCurrentLocale(Engine::SystemLanguage language);
    // For example "English" and "en".
    std::string CurrentLocaleString() const { return Engine::EnumName(CurrentLocale()); }
    std::string CurrentLocaleCode() const { return SystemLanguageToLocaleCode(CurrentLocale()); }
    static std::string SystemLanguageToLocaleCode(Engine::SystemLanguage language);

    // ---- Texts in the player's language
    std::string Trans(std::string_view id) const;
    bool CanTrans(std::string_view id) const { return !Find(id).empty(); }
    std::string TransFormat(std::string_view id, std::span<const Engine::TextArgument> arguments) const;
    std::string TransWithFallback(std::span<const std::string> ids) const;
    std::string TransWithFallback(const std::string& id, const std::string& fallbackId) const;
    std::string FormatTimeMinutes(float value) const;  // "45m", "2h", "2h 05m"

    void PostLoad() override;
    void TryRefreshConfig() override;

private:
    void ReloadDefaultLocale();
    void ReloadCurrentLocale();
    const std::string& Find(std::string_view id) const;

    // Never null. The default locale, English, replaces a language whose file is missing, but not single missing texts.
    std::shared_ptr<const LocaleConfig> _currentLocale, _defaultLocale;
};

}  // namespace Zadodir
