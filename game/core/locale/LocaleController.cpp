#include "game/core/locale/LocaleController.h"

#include <algorithm>
#include <cmath>

#include "engine/platform/FolderLock.h"
#include "engine/platform/Preferences.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/FontHolder.h"
#include "game/core/locale/LocaleConfig.h"
#include "game/core/locale/Plurals.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

using Engine::SystemLanguage;
using Engine::TextArgument;
using Tarvik::IConfigsLoader;
using Tarvik::Log;

// ---- Languages -----------------------------------------------------------------------------------------

SystemLanguage LocaleUtils::FixLanguage(SystemLanguage language) {
    if (language == SystemLanguage::ChineseSimplified) return SystemLanguage::Chinese;
    return std::ranges::count(SupportedLanguages, language) ? language : DefaultLanguage;
}

SystemLanguage LocaleUtils::FixedSystemLanguage() {
    return Engine::Device::Exists() ? FixLanguage(Engine::Device::Current().Language) : DefaultLanguage;
}

void LocaleControllerState::Describe(Engine::Fields<LocaleControllerState>& f) {
    f.Base<BaseState>();
    f.Value("CurrentLocale", &LocaleControllerState::CurrentLocale);
}

std::string LocaleController::SystemLanguageToLocaleCode(SystemLanguage language) {
    switch (language) {
        case SystemLanguage::Chinese:
            return "cn";
        case SystemLanguage::English:
            return "en";
        case SystemLanguage::French:
            return "fr";
        case SystemLanguage::German:
            return "de";
        case SystemLanguage::Russian:
            return "ru";
        default:
            Log::TraceErrorFormat(GameLogTag::Locale, "Could not find locale code for language {0}",
                                  language);
            return "en";
    }
}

// ---- LocaleController ----------------------------------------------------------------------------------

LocaleController::LocaleController(GameState& owner)
    : StateControllerOf(owner),
      _currentLocale(std::make_shared<LocaleConfig>()),
      _defaultLocale(_currentLocale) {}

static const LocaleController* Present() {
    return GameState::HasInstance() ? &GameState::Instance().Get<LocaleController>() : nullptr;
}

std::string LocaleController::Translate(std::string_view id) {
    const LocaleController* present = Present();
    return present ? present->Trans(id) : NoText;
}
bool LocaleController::CanTranslate(std::string_view id) {
    const LocaleController* present = Present();
    return present && !id.empty() && present->CanTrans(id);
}
std::string LocaleController::TranslateFormat(std::string_view id, std::span<const TextArgument> arguments) {
    const LocaleController* present = Present();
    return present ? present->TransFormat(id, arguments) : NoText;
}
SystemLanguage LocaleController::CurrentLanguage() {
    return GameState::Instance().Get<LocaleController>().CurrentLocale();
}

void LocaleController::SetCurrentLocale(SystemLanguage language) {
    if (Engine::Device::Exists()) Engine::Device::Current().IsLanguageTold = false;
    State->CurrentLocale = LocaleUtils::FixLanguage(language);
    ReloadCurrentLocale();
    if (Engine::Ref<FontHolder> fonts = FontHolder::Instance()) fonts->UpdateFontSettings(CurrentLocale());
    Tarvik::EventManager::Fire(Settings_LanguageChanged{CurrentLocale()});
    Owner().Save(false);
}

void LocaleController::PostLoad() {
    StateControllerOf::PostLoad();
    if (Engine::Device::Exists() && Engine::Device::Current().IsLanguageTold)
        State->CurrentLocale = LocaleUtils::FixedSystemLanguage();
    ReloadDefaultLocale();
    TryRefreshConfig();
    if (Engine::Ref<FontHolder> fonts = FontHolder::Instance()) fonts->UpdateFontSettings(CurrentLocale());
}

void LocaleController::TryRefreshConfig() {
    if (Configs::Current().EnableLocales) ReloadCurrentLocale();
}

void LocaleController::ReloadDefaultLocale() {
    const std::string english = Engine::EnumName(LocaleUtils::DefaultLanguage);
    std::shared_ptr<const LocaleConfig> embedded;
    if (IConfigsLoader::Exists()) embedded = IConfigsLoader::Current().GetEmbedded<LocaleConfig>(english);
    if (embedded)
        _defaultLocale = embedded;
    else
        Log::TraceErrorFormat(GameLogTag::Locale,
                              "LocaleController.ReloadDefaultLocale(). Loading embedded locale fail! {0}",
                              english);
}

void LocaleController::ReloadCurrentLocale() {
    std::shared_ptr<const LocaleConfig> latest;
    if (IConfigsLoader::Exists())
        latest = IConfigsLoader::Current().GetLatest<LocaleConfig>(CurrentLocaleString());
    _currentLocale = latest ? latest : _defaultLocale;
    if (const std::string& text = Find("Common.AlreadyRunning");
        !text.empty() && Engine::Preferences::Exists())
        Engine::Preferences::Current().SetText(Engine::AlreadyRunning::Preference, text);
}

// ---- Texts ---------------------------------------------------------------------------------------------

const std::string& LocaleController::Find(std::string_view id) const {
    static const std::string none;
    const auto& texts =
        (_currentLocale->Translations.empty() ? _defaultLocale : _currentLocale)->Translations;
    auto found = texts.find(id);
    return found == texts.end() ? none : found->second;
}

std::string LocaleController::Trans(std::string_view id) const {
    const std::string& text = Find(id);
    return text.empty() ? NoText : text;
}

std::string LocaleController::TransFormat(std::string_view id,
                                          std::span<const TextArgument> arguments) const {
    try {
        return ChoosePlurals(Engine::FormatText(Trans(id), arguments), CurrentLocale());
    } catch (const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Locale, "LocaleController.TransFormat({0}) Format error: {1}", id,
                              failure.what());
        return NoText;
    }
}

std::string LocaleController::TransWithFallback(std::span<const std::string> ids) const {
    for (const std::string& id : ids)
        if (CanTrans(id)) return Trans(id);
    return NoText;
}
std::string LocaleController::TransWithFallback(const std::string& id, const std::string& fallbackId) const {
    const std::string ids[] = {id, fallbackId};
    return TransWithFallback(ids);
}

std::string LocaleController::FormatTimeMinutes(float value) const {
    const int all = static_cast<int>(std::floor(value)), hours = all / 60, minutes = all % 60;
    const std::string minutesText = Trans("Common.TimeMinutes");
    if (all < 60) return Engine::Format("{0:D}{1}", all, minutesText);
    const std::string hoursText = Trans("Common.TimeHours");
    if (!minutes) return Engine::Format("{0}{1}", hours, hoursText);
    return Engine::Format("{0}{1} {2:D2}{3}", hours, hoursText, minutes, minutesText);
}

}  // namespace Zadodir
