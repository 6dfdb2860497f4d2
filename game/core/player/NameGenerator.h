// Makes up names for players, as codes that are translated when they are shown.
#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>

namespace Zadodir {

class NameGenerator {
public:
    static constexpr std::string_view NameFormat = "stdname_";  // every code begins with it: stdname_12_3
    static constexpr const char *FirstPartLocKey = "Social.Names.first",
                                *SecondPartLocKey = "Social.Names.second";
    static constexpr int32_t FirstPartCount = 30, SecondPartCount = 25;
    static constexpr size_t HistoryLength = 10;

    static bool IsNameCode(std::string_view name) { return name.starts_with(NameFormat); }
    // The name in the player's language. A text that isn't a name code is returned as it is.
    static std::string NameCodeToLocString(const std::string& code);

    std::string GetNewNameCode();  // avoids the names that it has given lately

private:
    using Variant = std::pair<int32_t, int32_t>;

    static Variant Draw();

    std::deque<Variant> _prevVariants;
};

}  // namespace Zadodir
