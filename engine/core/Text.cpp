/*
 * Converts numbers to text and back, fills patterns such as "{0,8:F2}", and splits, changes and
 * checks UTF-8 text. FormatText takes a pattern apart and hands each place to
 * TextArgument::AppendTo, which wraps numbers in a StyledNumber to apply the style. Reading UTF-8
 * goes through Decode, on which IsUtf8 and NextChar build. Parsers report bad input by returning
 * false, bad patterns and styles throw an Error, and invalid bytes become ReplacementChar when
 * characters are read.
 */
#include "engine/core/Text.h"

#include <charconv>

#include "engine/core/Error.h"

namespace Engine {

namespace {

// Succeeds only if the number takes up the whole text, so "12a", " 12" and "" fail. Overflow fails
// too, and `value` changes only on success.
template <class T>
bool ParseWhole(std::string_view text, T& value) {
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = read;
    return true;
}

// Lets only a digit or a point follow the optional minus, apart from the exact words that
// AppendReal writes: "-Infinity" passes, "-NaN" and "inf" don't.
template <class T>
bool ParseReal(std::string_view text, T& value) {
    std::string_view digits = text.substr(text.starts_with('-'));
    if (digits.empty()) return false;
    if (digits[0] == '.' || (digits[0] >= '0' && digits[0] <= '9')) return ParseWhole(text, value);
    if (text != "NaN" && digits != "Infinity") return false;  // std::from_chars also accepts other words
    return ParseWhole(text, value);
}

template <class T>
void AppendInteger(std::string& out, T value) {
    char buffer[24];
    out.append(buffer, std::to_chars(buffer, std::end(buffer), value).ptr);
}

template <class T>
void AppendReal(std::string& out, T value) {
    if (std::isnan(value)) {
        out += "NaN";
    } else if (std::isinf(value)) {
        out += value < 0 ? "-Infinity" : "Infinity";
    } else {
        // People read these numbers in files, so an exponent is only for the very large and small.
        T size = std::abs(value);
        // Without a precision, to_chars writes the shortest text that reads back as the same
        // value: 0.5 gives "0.5", 1e15 gives "1e+15". The limits also keep fixed text short enough
        // for the buffer.
        bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
        char buffer[48];
        auto format = plain ? std::chars_format::fixed : std::chars_format::scientific;
        out.append(buffer, std::to_chars(buffer, std::end(buffer), value, format).ptr);
    }
}

template <class T>
std::string NumberText(T value) {
    std::string out;
    AppendNumber(out, value);
    return out;
}

}  // namespace

bool TryParse(std::string_view text, int32_t& value) {
    return ParseWhole(text, value);
}
bool TryParse(std::string_view text, uint32_t& value) {
    return ParseWhole(text, value);
}
bool TryParse(std::string_view text, int64_t& value) {
    return ParseWhole(text, value);
}
bool TryParse(std::string_view text, uint64_t& value) {
    return ParseWhole(text, value);
}
bool TryParse(std::string_view text, float& value) {
    return ParseReal(text, value);
}
bool TryParse(std::string_view text, double& value) {
    return ParseReal(text, value);
}
bool TryParse(std::string_view text, bool& value) {
    if (text != "true" && text != "false") return false;
    value = text == "true";
    return true;
}

void AppendNumber(std::string& out, int64_t value) {
    AppendInteger(out, value);
}
void AppendNumber(std::string& out, uint64_t value) {
    AppendInteger(out, value);
}
void AppendNumber(std::string& out, float value) {
    AppendReal(out, value);
}
void AppendNumber(std::string& out, double value) {
    AppendReal(out, value);
}

std::string ToText(int32_t value) {
    return NumberText(int64_t(value));
}
std::string ToText(uint32_t value) {
    return NumberText(uint64_t(value));
}
std::string ToText(int64_t value) {
    return NumberText(value);
}
std::string ToText(uint64_t value) {
    return NumberText(value);
}
std::string ToText(float value) {
    return NumberText(value);
}
std::string ToText(double value) {
    return NumberText(value);
}
std::string ToText(bool value) {
    return value ? "true" : "false";
}

namespace {

// Adds zeros in front: "7" with three digits is "007", "-7" is "-007".
void AppendPadded(std::string& out, std::string_view number, size_t digits) {
    if (number.starts_with('-')) {
        out += '-';
        number.remove_prefix(1);
    }
    if (number.size() < digits) out.append(digits - number.size(), '0');
    out += number;
}

// Writes at least `whole` digits before the point, and at least `fixed` and at most `most` behind it.
void AppendDecimals(std::string& out, double value, size_t whole, size_t fixed, size_t most) {
    // The largest double has 309 digits before the point. With a sign, the point and the at most
    // 60 decimals that the callers allow, it still fits.
    char buffer[400];
    auto end = std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, int(most)).ptr;
    std::string_view text(buffer, end);
    size_t point = text.find('.');
    std::string_view fraction = point == text.npos ? "" : text.substr(point + 1);
    while (fraction.size() > fixed && fraction.ends_with('0')) fraction.remove_suffix(1);
    text = text.substr(0, point);
    // A negative number that rounds to zero loses its sign: -0.001 with two decimals is "0.00",
    // while -0.5 keeps its minus.
    if (text == "-0" && fraction.find_first_not_of('0') == fraction.npos) text = "0";
    // When no whole digits are required, a lone zero goes: 0.5 becomes ".5", and 0 without
    // decimals writes nothing.
    if (whole == 0 && (text == "0" || text == "-0")) text.remove_suffix(1);
    AppendPadded(out, text, whole);
    if (!fraction.empty()) out.append(".").append(fraction);
}

// One number in the forms that the styles need: Plain has its exact digits, Real serves decimals,
// and Bits serves hexadecimal and tells integers from real numbers.
struct StyledNumber {
    std::string Plain;
    double Real = 0;
    std::optional<uint64_t> Bits = {};  // set for integer types

    void AppendTo(std::string& out, std::string_view style) const {
        if (style.empty() || !std::isfinite(Real)) {
            out += Plain;
            return;
        }
        uint32_t count = 0;
        // A letter counts only when it stands alone or before a number up to 60. Everything else
        // goes to AppendLike, which throws for "F100", and for "D3" on a real number.
        const bool isCounted = TryParse(style.substr(1), count) && count <= 60;
        const char letter = isCounted || style.size() == 1 ? style[0] : '\0';
        if (letter == 'D' && Bits) return AppendPadded(out, Plain, count);
        if (letter == 'X' && Bits) return AppendHexadecimal(out, count);
        if (letter == 'F') {
            const size_t decimals = isCounted ? count : 2;
            return AppendDecimals(out, Real, 1, decimals, decimals);
        }
        AppendLike(out, style);
    }

private:
    // A negative integer shows its 64-bit two's complement: -1 is sixteen F.
    void AppendHexadecimal(std::string& out, size_t digits) const {
        char buffer[20];
        const auto end = std::to_chars(buffer, std::end(buffer), *Bits, 16).ptr;
        AppendPadded(out, ToUpper({buffer, end}), digits);
    }

    // Writes the number in a style such as "00.0#".
    void AppendLike(std::string& out, std::string_view picture) const {
        if (picture.find_first_not_of("0#.") != picture.npos || picture.size() > 60)
            throw Error("unknown number style \"" + std::string(picture) + "\"");
        const size_t point = picture.find('.');
        const std::string_view before = picture.substr(0, point);
        const std::string_view behind = point == picture.npos ? "" : picture.substr(point + 1);
        const auto zeros = [](std::string_view part) { return size_t(std::ranges::count(part, '0')); };
        // Plain keeps the digits that a double would round away above 2^53. A picture with no zero
        // before the point must go on to AppendDecimals, which writes nothing for 0.
        if (Bits && behind.empty() && zeros(before) > 0) return AppendPadded(out, Plain, zeros(before));
        // Each 0 is a required digit, each # behind the point an optional one: with "00.0#", 3
        // gives "03.0" and 3.14159 gives "03.14".
        AppendDecimals(out, Real, zeros(before), zeros(behind), behind.size());
    }
};

}  // namespace

// Text ignores the style. A float gets its own ToText before it is widened, so 0.1f without a
// style reads "0.1".
void TextArgument::AppendTo(std::string& out, std::string_view style) const {
    switch (_kind) {
        case Kind::Text:
            out += _text;
            return;
        case Kind::Signed:
            return StyledNumber{ToText(_signed), double(_signed), uint64_t(_signed)}.AppendTo(out, style);
        case Kind::Unsigned:
            return StyledNumber{ToText(_unsigned), double(_unsigned), _unsigned}.AppendTo(out, style);
        case Kind::Float:
            return StyledNumber{ToText(_float), _float}.AppendTo(out, style);
        case Kind::Double:
            return StyledNumber{ToText(_double), _double}.AppendTo(out, style);
    }
}

// Copies the pattern up to the next brace, then handles a doubled brace or a place of the form
// {index,width:style}, and repeats. Arguments may be used in any order, repeatedly or not at all.
std::string FormatText(std::string_view pattern, std::span<const TextArgument> arguments) {
    auto fail = [&](std::string_view why) -> Error {
        return Error("Text pattern \"" + std::string(pattern) + "\": " + std::string(why));
    };

    std::string out;
    out.reserve(pattern.size() + 16 * arguments.size());
    for (size_t at = 0; at < pattern.size();) {
        size_t brace = std::min(pattern.find_first_of("{}", at), pattern.size());
        out += pattern.substr(at, brace - at);
        if (brace == pattern.size()) break;
        if (pattern.substr(brace + 1).starts_with(pattern[brace])) {
            out += pattern[brace];
            at = brace + 2;
            continue;
        }

        size_t end = pattern.find('}', brace);
        if (pattern[brace] == '}' || end == pattern.npos) throw fail("a brace stands alone");
        std::string_view place = pattern.substr(brace + 1, end - brace - 1);
        std::string_view style;
        // The style is cut off before the width: "0,8:F2" gives style "F2", then width 8, then
        // index 0. Blanks are trimmed only from the width.
        if (size_t colon = place.find(':'); colon != place.npos) {
            style = place.substr(colon + 1);
            place = place.substr(0, colon);
        }
        int32_t width = 0;
        if (size_t comma = place.find(','); comma != place.npos) {
            if (!TryParse(Trim(place.substr(comma + 1)), width) || std::abs(width) > 1000)
                throw fail("bad width");
            place = place.substr(0, comma);
        }
        uint32_t index = 0;
        if (!TryParse(place, index)) throw fail("a place needs a number");
        if (index >= arguments.size()) throw fail("nothing was given for {" + ToText(index) + "}");

        size_t start = out.size();
        try {
            arguments[index].AppendTo(out, style);
        } catch (const Error& e) {
            throw fail(e.what());
        }
        size_t length = 0;  // in characters, not bytes
        // Bytes of the form 10xxxxxx continue a character, so "é" counts as one although it takes
        // two bytes.
        for (size_t i = start; i < out.size(); i++) length += (out[i] & 0xC0) != 0x80;
        size_t wanted = size_t(std::abs(width));
        // A positive width puts the spaces in front, a negative one behind: for -5, "ab" gets
        // three spaces after it. Longer text isn't cut.
        if (length < wanted) out.insert(width < 0 ? out.size() : start, wanted - length, ' ');
        at = end + 1;
    }
    return out;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view Blanks = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(Blanks);
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

// The parts are views into `text`, which must outlive them. Empty parts are kept: "a,,b" gives
// three, and an empty text gives one.
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (size_t at = 0;;) {
        size_t end = text.find(separator, at);
        parts.push_back(text.substr(at, end - at));
        if (end == text.npos) return parts;
        at = end + 1;
    }
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    // An empty `what` would be found at every position without moving on, and the loop would never
    // end.
    if (what.empty()) return std::string(text);
    std::string out;
    for (size_t at = 0;;) {
        size_t found = text.find(what, at);
        out += text.substr(at, found - at);
        if (found == text.npos) return out;
        out += with;
        // The search goes on behind the match in the original text, so inserted text is not
        // searched: replacing "aa" by "b" in "aaa" gives "ba".
        at = found + what.size();
    }
}

namespace {

// Capitals from First to Last become small by adding Distance. In ranges of pairs (distance 1) capitals and
// small letters take turns.
struct CaseRange {
    char32_t First, Last;
    int32_t Distance;
};
constexpr CaseRange CaseRanges[] = {
    {'A', 'Z', 32},     {0xC0, 0xD6, 32},   {0xD8, 0xDE, 32},     {0x100, 0x12E, 1},  {0x132, 0x136, 1},
    {0x139, 0x147, 1},  {0x14A, 0x176, 1},  {0x178, 0x178, -121}, {0x179, 0x17D, 1},  {0x386, 0x386, 38},
    {0x388, 0x38A, 37}, {0x38C, 0x38C, 64}, {0x38E, 0x38F, 63},   {0x391, 0x3A1, 32}, {0x3A3, 0x3AB, 32},
    {0x400, 0x40F, 80}, {0x410, 0x42F, 32}, {0x460, 0x480, 1},    {0x48A, 0x4BE, 1},  {0x4C1, 0x4CD, 1},
    {0x4D0, 0x52E, 1},
};

char32_t ChangeCase(char32_t c, bool toUpper) {
    for (const CaseRange& range : CaseRanges) {
        // Small letters lie Distance above their capitals, so the range is shifted when looking
        // for them. A negative Distance works because unsigned sums wrap: 0xFF minus -121 is
        // 0x178.
        char32_t shift = toUpper ? char32_t(range.Distance) : 0;
        if (c < range.First + shift || c > range.Last + shift) continue;
        // In a range of pairs, an odd offset is a letter that already has the wanted case: 0x101
        // stays when lowering, 0x102 when raising.
        if (range.Distance == 1 && ((c - range.First - shift) & 1)) continue;
        return toUpper ? c - char32_t(range.Distance) : c + char32_t(range.Distance);
    }
    return c;
}

std::string ChangeCase(std::string_view text, bool toUpper) {
    std::string out;
    out.reserve(text.size());
    for (size_t at = 0; at < text.size();) {
        if (static_cast<unsigned char>(text[at]) < 0x80) {
            char c = text[at++];
            bool changes = toUpper ? c >= 'a' && c <= 'z' : c >= 'A' && c <= 'Z';
            out += changes ? char(c ^ 32) : c;
        } else {
            AppendChar(out, ChangeCase(NextChar(text, at), toUpper));
        }
    }
    return out;
}

}  // namespace

std::string ToLower(std::string_view text) {
    return ChangeCase(text, false);
}
std::string ToUpper(std::string_view text) {
    return ChangeCase(text, true);
}
bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return ToLower(a) == ToLower(b);
}

namespace {

// The character at the position and its length; length 0 marks invalid bytes.
char32_t Decode(std::string_view text, size_t at, size_t& length) {
    // Bytes past the end read as 0, which continues no character, so one that is cut off fails in
    // the loop below.
    auto byte = [&](size_t i) {
        return at + i < text.size() ? static_cast<unsigned char>(text[at + i]) : 0u;
    };
    char32_t first = byte(0);
    if (first < 0x80) {
        length = 1;
        return first;
    }
    size_t size = first >= 0xC2 && first < 0xE0   ? 2
                  : (first & 0xF0) == 0xE0        ? 3
                  : first >= 0xF0 && first < 0xF5 ? 4
                                                  : 0;
    // Keeps the value bits of the first byte: 0xC3 gives 3, and with 0xA9 the loop makes 3 * 64 +
    // 0x29 = 0xE9.
    char32_t c = first & (0x7Fu >> size);
    length = 0;
    for (size_t i = 1; i < size; i++) {
        if ((byte(i) & 0xC0) != 0x80) return ReplacementChar;
        c = c << 6 | (byte(i) & 0x3F);
    }
    constexpr char32_t Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
    // Rejects characters written with more bytes than they need, surrogates, and values above the
    // Unicode range.
    if (size == 0 || c < Smallest[size] || c > 0x10FFFF || (c >= 0xD800 && c < 0xE000))
        return ReplacementChar;
    length = size;
    return c;
}

}  // namespace

bool IsUtf8(std::string_view text) {
    for (size_t at = 0, length; at < text.size(); at += length) {
        Decode(text, at, length);
        if (length == 0) return false;
    }
    return true;
}

// `position` must lie inside the text: at the end this would return character 0 and step past it.
char32_t NextChar(std::string_view text, size_t& position) {
    size_t length;
    char32_t c = Decode(text, position, length);
    // Invalid input also uses up at least one byte, so that callers' loops end. The continuation
    // bytes behind it are skipped too: 0xE2 0x82 "A" gives one ReplacementChar, then "A".
    position += std::max<size_t>(length, 1);
    if (length > 0) return c;
    while (position < text.size() && (text[position] & 0xC0) == 0x80) position++;
    return ReplacementChar;
}

void AppendChar(std::string& out, char32_t c) {
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000)) c = ReplacementChar;
    if (c < 0x80) {
        out += char(c);
        return;
    }
    int more = c < 0x800 ? 1 : c < 0x10000 ? 2 : 3;
    // The first byte starts with as many ones as the character has bytes: for 0xE9 it is 0xC0 | 3
    // = 0xC3, and 0xA9 follows.
    out += char((0xFF00u >> (more + 1) & 0xFF) | c >> (6 * more));
    while (more-- > 0) out += char(0x80 | (c >> (6 * more) & 0x3F));
}

std::u32string ToChars(std::string_view text) {
    std::u32string out;
    out.reserve(text.size());
    for (size_t at = 0; at < text.size();) out += NextChar(text, at);
    return out;
}

std::string FromChars(std::u32string_view characters) {
    std::string out;
    for (char32_t c : characters) AppendChar(out, c);
    return out;
}

// Valid text is copied unchanged; otherwise decoding and encoding again puts a ReplacementChar in
// place of each broken sequence.
std::string ToValidUtf8(std::string_view text) {
    if (IsUtf8(text)) return std::string(text);
    return FromChars(ToChars(text));
}

}  // namespace Engine
