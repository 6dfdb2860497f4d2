// Cuts long texts, removes invalid characters from players' names, and tells how two texts differ.
#pragma once

#include <string>
#include <string_view>

namespace Tarvik {

std::string StripQuotes(std::string_view text);

struct StringFormatter {
    // "[2-4]: '...llo...'": the characters from one index to the other, both included.
    static std::string GetSpan(std::string_view text, int start, int end);
    static std::string GetPartAround(std::string_view text, int center, int scope) {
        return GetSpan(text, center - scope, center + scope);
    }
    static std::string GetPartAtStart(std::string_view text, int length) { return GetSpan(text, 0, length); }
    // Writes line ends, tabs and the like as escapes, such as "\n".
    static std::string GetWriteSafeString(std::string_view text);
};

struct StringSanitizer {
    // Removes control characters that XML can't hold, and bytes that are no UTF-8. Each is logged with the
    // context.
    static std::string Sanitize(std::string_view input, std::string_view context);
    static constexpr bool IsValidUnescapedXmlChar(char32_t c) {
        return c >= 0x20 || c == '\t' || c == '\n' || c == '\r';
    }
};

struct StringComparator {
    struct Result {
        bool Equal = true;
        std::string Message;
    };
    static Result Compare(std::string_view expected, std::string_view actual, bool ignoreCase = false);
};

}  // namespace Tarvik
