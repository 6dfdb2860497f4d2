/*
 * Cuts, escapes, filters and compares UTF-8 texts. Positions count characters, not bytes, so texts
 * are turned into UTF-32 or walked with NextChar. StringComparator builds on StringFormatter: it
 * finds the first difference and has GetPartAround quote the text near it, with line ends escaped.
 * Wrong ranges and removed characters are logged, not thrown.
 */
#include "framework/utils/StringTools.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

using Engine::Format;

std::string StripQuotes(std::string_view text) {
    std::string bare(text);
    std::erase_if(bare, [](char c) { return c == '\'' || c == '"'; });
    return bare;
}

std::string StringFormatter::GetSpan(std::string_view text, int start, int end) {
    std::u32string characters = Engine::ToChars(text);
    int last = int(characters.size()) - 1;
    // Clips the range to the text: "hello" from 2 to 9 gives "[2-4]: '...llo'".
    int from = std::max(start, 0), to = std::min(end, last);
    // An empty range passes, as for an empty text, where `to` is -1. Beyond that, substr would
    // throw or the length would be negative.
    if (from > last + 1 || to < from - 1) {
        Log::TraceException(InvalidArgumentException("range", Format("{0} to {1}", start, end),
                                                     Format("{0} characters", last + 1)),
                            true);
        return "internal_error";
    }
    std::string part = GetWriteSafeString(
        Engine::FromChars(std::u32string_view(characters).substr(size_t(from), size_t(to - from + 1))));
    return Format("[{0}-{1}]: '{2}{3}{4}'", from, to, start > 0 ? "..." : "", part, end < last ? "..." : "");
}

std::string StringFormatter::GetWriteSafeString(std::string_view text) {
    // Special begins with a zero character, at which it would end if its length were not given.
    // Letters must keep the same order.
    constexpr std::string_view Special("\0\a\b\t\n\v\f\r\\", 9), Letters = "0abtnvfr\\";
    std::string safe;
    for (char c : text) {
        size_t special = Special.find(c);
        if (special == Special.npos)
            safe += c;
        else
            (safe += '\\') += Letters[special];
    }
    return safe;
}

std::string StringSanitizer::Sanitize(std::string_view input, std::string_view context) {
    std::string clean;
    int position = 0;  // in characters
    for (size_t at = 0, start = 0; at < input.size(); ++position, start = at) {
        char32_t c = Engine::NextChar(input, at);
        std::string_view bytes = input.substr(start, at - start);
        std::string_view fault;
        // Control characters go first. After them, ReplacementChar alone proves nothing, since a
        // text may hold a real one; its bytes tell whether they were valid.
        if (!IsValidUnescapedXmlChar(c)) {
            fault = "";
        } else if (c == Engine::ReplacementChar && !Engine::IsUtf8(bytes)) {
            // Half of a surrogate pair comes as three bytes, as if it were a character.
            auto byte = [&](size_t i) { return i < bytes.size() ? uint8_t(bytes[i]) : 0u; };
            bool isHalf = byte(0) == 0xED && byte(1) >= 0xA0;
            // Rebuilds the half for the log: the bytes ED A0 80 give 0xD800, whose tail is
            // missing. For other broken bytes the first one is logged.
            c = isHalf ? 0xD000 | (byte(1) & 0x3F) << 6 | (byte(2) & 0x3F) : byte(0);
            if (isHalf) fault = c < 0xDC00 ? ": missing surrogate tail" : ": missing surrogate head";
        } else {
            clean += bytes;
            continue;
        }
        Log::TraceErrorFormat(LogTag::Utils,
                              "Invalid char with code point {0:X} at pos {1} found{2} ({3}){4}", uint32_t(c),
                              position, fault, context, fault.empty() ? "." : "!");
    }
    return clean;
}

StringComparator::Result StringComparator::Compare(std::string_view expected, std::string_view actual,
                                                   bool ignoreCase) {
    std::u32string wanted = Engine::ToChars(ignoreCase ? Engine::ToUpper(expected) : expected);
    std::u32string given = Engine::ToChars(ignoreCase ? Engine::ToUpper(actual) : actual);
    if (wanted == given) return {};
    Result result{false, {}};
    // Past this check both have the same length and differ somewhere, so mismatch stays within
    // them and `index` points at a character.
    if (wanted.size() != given.size()) {
        result.Message =
            Format("expected value length is {0}, but actual length is {1}", wanted.size(), given.size());
    } else {
        size_t index =
            size_t(std::mismatch(wanted.begin(), wanted.end(), given.begin()).first - wanted.begin());
        // Quotes the texts as they were passed, while the two single characters in the message are
        // upper-cased if case is ignored.
        auto around = [&](std::string_view text) {
            return StringFormatter::GetPartAround(text, int(index), 50);
        };
        result.Message =
            Format("at position {0} expected char is '{1}', but got '{2}' (expected {3}, actual {4})", index,
                   Engine::FromChars({&wanted[index], 1}), Engine::FromChars({&given[index], 1}),
                   around(expected), around(actual));
    }
    Engine::Console::Log(result.Message);
    return result;
}

}  // namespace Tarvik
