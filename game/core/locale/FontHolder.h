// Holds the game's fonts: the fallback fonts for missing glyphs, which of them comes first in a language, and
// glyphs that are moved a little in one language.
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

    // The instance in an open scene, otherwise the template itself. Absent if there is neither.
    static Engine::Ref<FontHolder> Instance();

    // Moves glyphs as the language needs it, and undoes the moves for the previous language.
    void UpdateFontSettings(Engine::SystemLanguage language) const;
    static void ApplyOverrides(const Engine::Font& font, const FontCustomSettings& settings);

    static void Describe(Engine::Fields<FontHolder>& f);

private:
    static inline Engine::Ref<FontHolder> _instance;
};

}  // namespace Zadodir
