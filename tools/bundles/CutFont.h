// Makes font files smaller by leaving out characters.
#pragma once

#include <set>
#include <string>
#include <string_view>

namespace Tools {

using Characters = std::set<char32_t>;

// Returns the characters that a standard such as "GB2312" or "EUC-KR" writes with two bytes. Throws for an
// unknown name.
Characters CharactersOf(const std::string& standard);

// Returns a font file that has only the characters `kept` of one face. `file` is the content of the original
// font file.
std::string CutFont(std::string_view file, int face, const Characters& kept);

}  // namespace Tools
