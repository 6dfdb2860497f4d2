// Holds the game's fonts: which ones replace a text's own where that lacks letters, which of them each language needs
// first, and letters that are moved a little in one language.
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
        uint32_t ID = 0;      // the character's code
        Engine::Vec2 Offset;  // in hundredths of the text's size
        static void Describe(Engine::Fields<GlyphCustomOffset>& f);
    };
    struct FontCustomSettings {
        std::string LocaleName;  // "Russian"
        std::vector<GlyphCustomOffset> GlyphOffsets;
        static void Describe(Engine::Fields<FontCustomSettings>& f);
    };

    std::vector<std::shared_ptr<const Engine::Font>> Fonts;
    std::vector<FontCustomSettings> OverrideSettings;
    const std::map<Engine::SystemLanguage, std::string> FontAssetNames;

    FontHolder();

    // The one in an open scene, or else the template itself; absent when there is neither.
    static Engine::Ref<FontHolder> Instance();

    // Moves letters as this language wants it, and undoes the moves for the previous one.
    void UpdateFontSettings(Engine::SystemLanguage language) const;
    static void ApplyOverrides(const Engine::Font& font, const FontCustomSettings& settings);

    static void Describe(Engine::Fields<FontHolder>& f);

private:
    static inline Engine::Ref<FontHolder> _instance;
};

}  // namespace Zadodir
