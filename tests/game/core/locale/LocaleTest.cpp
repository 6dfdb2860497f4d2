/*
 * Small language files are built in memory and read through the locale controller, to check how
 * ids are formed, when English steps in, how words agree with numbers and which language is used
 * and kept. Tests that need texts call Ship before Start, so that the files are there when the
 * controller comes up. The last tests cover short time texts and letter offsets that depend on the
 * language.
 */
#include <gtest/gtest.h>

#include "engine/assets/AssetFiles.h"
#include "engine/platform/FolderLock.h"
#include "engine/platform/Preferences.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/FontHolder.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/TimeTexts.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "tests/support/PlainGame.h"
#include "tests/support/TestFonts.h"

using namespace Zadodir;
using Engine::SystemLanguage;

namespace {

struct OfLocale : PlainGame {
    void Ship(const std::string& language, const std::string& texts) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(),
                                    "Configs/Locales/LocaleConfig_" + language + ".xml",
                                    "<root>" + texts + "</root>");
    }
    LocaleController& Start() {
        BrothwickContext::Instance();
        GameState::TryCreate();
        // Messages from starting up are dropped, so that a test sees only those it causes itself.
        Console.Clear();
        return GameState::Instance().Get<LocaleController>();
    }
};

}  // namespace

TEST_F(OfLocale, NamesJoinToIds) {
    // Ids are the names along the path joined by dots. A nameless element at the top adds nothing,
    // so its child is just Fresh, but inside a named one it adds an empty part, which gives
    // Fresh..Far.
    Ship("English", R"(
        <a name="UI" text="ui"> <b name="Time"> <c name="Hours" text="{0}h"/> </b> </a>
        <nameless> <fresh name="Fresh" text="fresh"> <nameless> <far name="Far" text="far"/> </nameless> </fresh>
        </nameless>
        <again name="UI" text="other"/>)");
    LocaleController& texts = Start();
    EXPECT_EQ(texts.Trans("UI"), "other") << "the later one wins";
    // The second UI replaces only the text of the first; the ids below the first remain.
    EXPECT_EQ(texts.Trans("UI.Time.Hours"), "{0}h");
    EXPECT_EQ(texts.Trans("Fresh"), "fresh");
    EXPECT_EQ(texts.Trans("Fresh..Far"), "far");
    // An element that has a name but no text of its own is only a step in the path and can't be
    // translated.
    EXPECT_FALSE(texts.CanTrans("UI.Time"));
    // 125 minutes are 2 hours and 5 minutes; with 1 given, only the hours are shown.
    EXPECT_EQ(GetTimeString(Tarvik::TimeDelta::FromMin(125), 1), "2h");

    // The text needs an argument for {0} and gets none, so the placeholder text comes back and the
    // error is logged.
    EXPECT_EQ(LocaleController::TranslateFormat("UI.Time.Hours"), "---");
    EXPECT_TRUE(Console.Has("LocaleController.TransFormat(UI.Time.Hours) Format error: "));
}

TEST_F(OfLocale, EnglishStandsInForWholeLanguagesOnly) {
    Ship("English", "<a name='Both' text='both'/><a name='Only' text='only English'/>");
    Ship("Russian", "<a name='Both' text='оба'/>");
    LocaleController& texts = Start();
    texts.SetCurrentLocale(SystemLanguage::Russian);
    EXPECT_EQ(LocaleController::Translate("Both"), "оба");
    // Russian has a file of its own, so an id missing from it isn't looked up in English. German
    // has no file at all and uses the English texts throughout.
    EXPECT_EQ(LocaleController::Translate("Only"), "---");
    const std::string ids[] = {"None", "Only", "Both"};
    // The ids are tried in order, and the first that has a text in the current language is taken.
    EXPECT_EQ(texts.TransWithFallback(ids), "оба");
    texts.SetCurrentLocale(SystemLanguage::German);
    EXPECT_EQ(LocaleController::Translate("Only"), "only English");
    EXPECT_FALSE(LocaleController::CanTranslate(""));
}

TEST_F(OfLocale, WordsGoWithTheirNumber) {
    // A bracket with bars holds the forms of a word and goes by the number before it, so guest
    // follows {1} and egg follows {2}. A bracket without bars, like the one around the first {1},
    // stays as it is.
    Ship("English", "<a name='Guests' text='Table {0}: [{1}] {1} [guest|guests], {2} [egg|eggs]'/>");
    Ship("French", "<a name='Guests' text='{1} [client|clients]'/>");
    Ship("Russian", "<a name='Guests' text='{1} [гость|гостя|гостей]'/>");
    Ship("Chinese", "<a name='Guests' text='{1}位客人'/>");
    LocaleController& texts = Start();
    // English uses the singular for 1 alone, French for 0 too. Russian goes by the last digits: 21
    // takes the first form and 104 the second, but 112 takes the third in spite of its final 2, as
    // does 0. Chinese has no forms to choose from.
    const struct {
        SystemLanguage Language;
        int Guests;
        const char* Said;
    } cases[] = {{SystemLanguage::English, 1, "Table 7: [1] 1 guest, 0 eggs"},
                 {SystemLanguage::English, 21, "Table 7: [21] 21 guests, 0 eggs"},
                 {SystemLanguage::French, 0, "0 client"},
                 {SystemLanguage::French, 2, "2 clients"},
                 {SystemLanguage::Russian, 0, "0 гостей"},
                 {SystemLanguage::Russian, 21, "21 гость"},
                 {SystemLanguage::Russian, 104, "104 гостя"},
                 {SystemLanguage::Russian, 112, "112 гостей"},
                 {SystemLanguage::Chinese, 3, "3位客人"}};
    for (const auto& [language, guests, said] : cases) {
        texts.SetCurrentLocale(language);
        EXPECT_EQ(LocaleController::TranslateFormat("Guests", 7, guests, 0), said);
    }
}

TEST_F(OfLocale, ANewLanguageIsToldAndKept) {
    // Asked is what the caller wants and Used is what the game settles on: a language it doesn't
    // offer becomes English.
    const struct {
        SystemLanguage Asked, Used;
        const char* Code;
    } cases[] = {{SystemLanguage::ChineseSimplified, SystemLanguage::Chinese, "cn"},
                 {SystemLanguage::ChineseTraditional, SystemLanguage::English, "en"},
                 {SystemLanguage::Japanese, SystemLanguage::English, "en"},
                 {SystemLanguage::French, SystemLanguage::French, "fr"}};
    // The device's language is set before Start because a new state takes its first language from
    // it.
    Engine::Device::Current().Language = SystemLanguage::ChineseSimplified;
    LocaleController& texts = Start();
    EXPECT_EQ(texts.CurrentLocale(), SystemLanguage::Chinese) << "a new player's is that of the device";
    SystemLanguage heard{};
    auto hear = [&heard](const Settings_LanguageChanged& e) { heard = e.Language; };
    Tarvik::EventManager::Subscribe<Settings_LanguageChanged>(
        Tarvik::EventManager::Action<Settings_LanguageChanged>(hear));
    for (const auto& [asked, used, code] : cases) {
        texts.SetCurrentLocale(asked);
        EXPECT_EQ(texts.CurrentLocale(), used);
        // The event carries the language really used, not the one asked for.
        EXPECT_EQ(heard, used);
        EXPECT_EQ(texts.CurrentLocaleCode(), code);
    }
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    // French was the last case of the loop, so it is the choice that has to survive the reload.
    EXPECT_EQ(GameState::Instance().Get<LocaleController>().CurrentLocale(), SystemLanguage::French);
}

TEST_F(OfLocale, WhatIsSaidAtTheStartGoesBeforeWhatWasChosen) {
    Ship("German", "<text name='Common'><text name='AlreadyRunning' text='Schon offen'/></text>");
    Start().SetCurrentLocale(SystemLanguage::French);
    GameState::Instance().Save(true);
    Engine::Device::Current().Language = SystemLanguage::German;
    // With this flag set, the device's language wins over the saved French at the next load.
    Engine::Device::Current().IsLanguageTold = true;
    GameState::Instance().Reload();
    LocaleController& texts = GameState::Instance().Get<LocaleController>();
    EXPECT_EQ(texts.CurrentLocale(), SystemLanguage::German);
    // Loading also stores the translated message in the preferences, where it can be read without
    // the locale files.
    EXPECT_EQ(Engine::Preferences::Current().GetText(Engine::AlreadyRunning::Preference), "Schon offen")
        << "for whoever starts the game twice";
    texts.SetCurrentLocale(SystemLanguage::Russian);
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    // The device still says German, but the player's later choice is now the one that counts.
    EXPECT_EQ(GameState::Instance().Get<LocaleController>().CurrentLocale(), SystemLanguage::Russian)
        << "until the player chooses";
}

TEST_F(OfLocale, MinutesBecomeHours) {
    Ship("English", "<a name='Common'><b name='TimeHours' text='h'/><b name='TimeMinutes' text='m'/></a>");
    LocaleController& texts = Start();
    // Minutes are rounded down, not to the nearest. This holds below zero as well, where -0.5
    // becomes -1.
    EXPECT_EQ(texts.FormatTimeMinutes(59.9f), "59m");
    EXPECT_EQ(texts.FormatTimeMinutes(60), "1h");
    // Minutes after an hour have two digits, and at a full hour they are left out.
    EXPECT_EQ(texts.FormatTimeMinutes(61), "1h 01m");
    EXPECT_EQ(texts.FormatTimeMinutes(-0.5f), "-1m");
}

TEST_F(OfLocale, LettersMoveWithTheLanguageAndBack) {
    AddTestFonts();
    FontHolder& holder = Engine::Object::Create("fonts")->Add<FontHolder>();
    auto font = Engine::Assets::Current().Find<Engine::Font>("Main");
    holder.Fonts = {font};
    // Offsets are given in hundredths and applied as whole ones, so 3.4 becomes 0.03. Where two
    // entries for a language name the same letter, the later replaces the earlier: b ends at 0.05,
    // not at 0.01 or their sum.
    holder.OverrideSettings = {{"Russian", {{U'a', {3.4f, -2}}, {U'b', {1, 0}}}},
                               {"Russian", {{U'b', {5, 0}}}}};
    LocaleController& texts = Start();
    texts.SetCurrentLocale(SystemLanguage::Russian);
    EXPECT_EQ(font->Find(U'a').Offset, (Engine::Vec2{0.03f, -0.02f}));
    EXPECT_EQ(font->Find(U'b').Offset, (Engine::Vec2{0.05f, 0}));
    texts.SetCurrentLocale(SystemLanguage::English);
    // English has no entry, so the letter must return to its own offset and keep nothing from the
    // Russian one.
    EXPECT_EQ(font->Find(U'a').Offset, Engine::Vec2());
}
