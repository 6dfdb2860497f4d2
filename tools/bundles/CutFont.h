// Makes font files smaller: of the sixty thousand characters of a Chinese one, a game shows a few thousand.
#pragma once

#include <set>
#include <string>
#include <string_view>

namespace Tools {

using Characters = std::set<char32_t>;

// The characters of a national standard in two bytes: "GB2312", "EUC-JP", "EUC-KR". Throws for an unknown name.
Characters CharactersOf(const std::string& standard);

// One face of a font file with only these characters, as a file of its own. Throws when the file is damaged.
std::string CutFont(std::string_view file, int face, const Characters& kept);

}  // namespace Tools
