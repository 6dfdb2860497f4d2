// Fonts for tests. Latin glyphs are half as wide as the text's size, Chinese ones as wide as the size.
#pragma once

#include "engine/assets/AssetFiles.h"
#include "engine/platform/Files.h"
#include "engine/text/Font.h"

inline std::string ReadSystemFont() {
    return Engine::ReadFile("/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc");
}

// Adds the fonts "Main" and "Other" and the files in `more`, by path. Needs a Runtime.
inline void AddTestFonts(const std::map<std::string, std::string>& more = {}) {
    using namespace Engine;
    static const auto bytes = std::make_shared<const std::string>(ReadSystemFont());
    AssetFiles::Add(Assets::Current(), "letters.ttc", [] { return AssetFile{{}, {}, bytes, *bytes}; });
    AssetFiles::AddText(Assets::Current(), "Main.font", "files=[letters] face=7 line_height=1.2");
    AssetFiles::AddText(Assets::Current(), "Other.font", "files=[letters] face=5 line_height=1.2");
    for (const auto& [path, text] : more) AssetFiles::AddText(Assets::Current(), path, text);
}
