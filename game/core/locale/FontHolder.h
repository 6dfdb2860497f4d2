// Holds the fonts that texts may fall back on, and moves their glyphs where a language needs it.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/platform/Device.h"

namespace Engine {
class Font;
}

namespace Zadodir {

class FontHolder : public Engine::Component {
public:
    static constexpr const char* FontHolderPath = "FontHolder";

    struct GlyphCustomOffset {
        uint32_t ID = 0;      // the glyph's code point
        Engine::Vec2 Offset;  // in hundredths of the text's size
        static void Describe(Engine::Fields<GlyphCustomOffset>& f);
    };
    struct FontCustomSettings {
        std::string LocaleName;  // such as "Russian"
        std::vector<GlyphCustomOffset> GlyphOffsets;
        static void Describe(Engine::Fields<FontCustomSettings>& f);
    };

    std::vector<std::shared_ptr<const Engine::Font>> Fonts;
    std::vector<FontCustomSettings> OverrideSettings;
    const std::map<Engine::SystemLanguage, std::string> FontAssetNames;

    FontHolder();

    // From an open scene or the template `FontHolder`. Absent if neither has one.
    static Engine::Ref<FontHolder> Instance();

    // Replaces the fonts' glyph offsets by those of `language`.
    void UpdateFontSettings(Engine::SystemLanguage language) const;
    static void ApplyOverrides(const Engine::Font& font, const FontCustomSettings& settings);

    static void Describe(Engine::Fields<FontHolder>& f);

private:
    static inline Engine::Ref<FontHolder> _instance;
};

}  // namespace Zadodir
