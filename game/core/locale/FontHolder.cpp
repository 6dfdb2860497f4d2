#include "game/core/locale/FontHolder.h"

#include "engine/assets/Template.h"
#include "engine/object/Scene.h"
#include "engine/text/Font.h"
#include "framework/logger/Log.h"

namespace Zadodir {

using Engine::SystemLanguage;

void FontHolder::GlyphCustomOffset::Describe(Engine::Fields<GlyphCustomOffset>& f) {
    f.Value("id", &GlyphCustomOffset::ID);
    f.Value("offset", &GlyphCustomOffset::Offset);
}
void FontHolder::FontCustomSettings::Describe(Engine::Fields<FontCustomSettings>& f) {
    f.Value("language", &FontCustomSettings::LocaleName);
    f.List("offsets", &FontCustomSettings::GlyphOffsets);
}
void FontHolder::Describe(Engine::Fields<FontHolder>& f) {
    f.List("fonts", &FontHolder::Fonts);
    f.List("overrides", &FontHolder::OverrideSettings);
}

FontHolder::FontHolder()
    : FontAssetNames{{SystemLanguage::Chinese, "ChineseSimplified SDF"},
                     {SystemLanguage::ChineseSimplified, "ChineseSimplified SDF"},
                     {SystemLanguage::ChineseTraditional, "ChineseSimplified SDF"},
                     {SystemLanguage::Japanese, "Japanese SDF"},
                     {SystemLanguage::Korean, "Korean SDF"},
                     {SystemLanguage::Russian, "Russian SDF"}} {}

Engine::Ref<FontHolder> FontHolder::Instance() {
    if (_instance) return _instance;
    _instance = Engine::Scenes::Current().Get<FontHolder>();
    if (_instance) return _instance;
    if (auto prefab = Engine::Assets::Current().Find<Engine::Template>(FontHolderPath))
        _instance = prefab->Get<FontHolder>();
    if (!_instance)
        Tarvik::Log::TraceErrorFormat(Tarvik::LogTag::Utils, "FontHolder not found at path '{0}'!",
                                      FontHolderPath);
    return _instance;
}

void FontHolder::UpdateFontSettings(SystemLanguage language) const {
    for (const auto& font : Fonts)
        if (font) font->ClearGlyphOffsets();
    const std::string name = Engine::EnumName(language);
    for (const FontCustomSettings& settings : OverrideSettings) {
        if (settings.LocaleName != name) continue;
        for (const auto& font : Fonts)
            if (font) ApplyOverrides(*font, settings);
    }
}

void FontHolder::ApplyOverrides(const Engine::Font& font, const FontCustomSettings& settings) {
    for (const GlyphCustomOffset& glyph : settings.GlyphOffsets)
        font.SetGlyphOffset(glyph.ID, {Engine::RoundEven(glyph.Offset.X), Engine::RoundEven(glyph.Offset.Y)});
}

}  // namespace Zadodir
