/*
 * Reads numbers in two steps. A plain text goes straight to the engine's parser; other forms go to
 * BareNumber, which splits them into sign, digits and exponent. ParseWhole and ParseReal then
 * build a plain text from these parts and hand it to the same parser for the target type. Rounding
 * and writing stand apart from this.
 */
#include "framework/utils/Numbers.h"

#include "engine/core/Text.h"

namespace Tarvik {

namespace {

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

// The parts of a number's text. "-12.5" has the Digits "125" and the Exponent 2, as it is -0.125 times ten to
// the power of 2.
struct BareNumber {
    bool Negative = false;
    std::string Digits;
    int Exponent = 0;

    // Takes decoration, digits, an exponent and decoration again, in this order. Anything left
    // over, or a bracket still open as in "(5", makes the text invalid.
    bool Read(std::string_view text) {
        size_t at = 0;
        SkipDecoration(text, at, true);
        bool behindPoint = false;
        for (; at < text.size(); ++at) {
            // The exponent counts the digits before the point: "0.05" gives "005" and 1. Commas
            // there are dropped, so "1,000" gives "1000" and 4.
            if (IsDigit(text[at]))
                Digits += text[at], Exponent += !behindPoint;
            else if (text[at] == '.' && !behindPoint)
                behindPoint = true;
            else if (text[at] != ',' || behindPoint || Digits.empty())
                break;
        }
        if (Digits.empty()) return false;
        ReadExponent(text, at);
        SkipDecoration(text, at, false);
        return at == text.size() && !_openBracket;
    }

private:
    void SkipDecoration(std::string_view text, size_t& at, bool before) {
        constexpr std::string_view Currency = "¤";
        for (; at < text.size(); ++at) {
            char c = text[at];
            // One sign for the whole text, in front or behind. An opening bracket counts as a
            // minus, so "(-5)" is refused.
            if (!_hasSign && (c == '-' || c == '+' || (before && c == '('))) {
                _hasSign = true;
                Negative = c != '+';
                _openBracket = c == '(';
            } else if (_openBracket && !before && c == ')') {
                _openBracket = false;
            } else if (text.substr(at).starts_with(Currency)) {
                at += Currency.size() - 1;
            } else if (!Engine::Trim({&c, 1}).empty()) {
                return;
            }
        }
    }

    void ReadExponent(std::string_view text, size_t& at) {
        if (at == text.size() || (text[at] | 32) != 'e') return;
        size_t digits = at + 1;
        bool negative = text.substr(digits).starts_with('-');
        if (negative || text.substr(digits).starts_with('+')) ++digits;
        size_t end = digits;
        int power = 0;
        // The cap keeps `power` from overflowing on a long row of digits.
        for (; end < text.size() && IsDigit(text[end]); ++end)
            power = std::min(9999, power * 10 + text[end] - '0');
        // An "e" without digits is not consumed, so Read fails on it.
        if (end == digits) return;
        Exponent += negative ? -power : power;
        at = end;
    }

    bool _hasSign = false, _openBracket = false;
};

// Reads a plain number, such as "12", quickly. BareNumber is for other forms.
template <class T>
bool IsPlain(std::string_view text, T& result) {
    // The last character must be a digit, so a word such as "nan" doesn't reach the engine's
    // parser.
    return !text.empty() && IsDigit(text.back()) && Engine::TryParse(text, result);
}

template <class T>
bool ParseWhole(std::string_view text, T& result) {
    if (IsPlain(text, result)) return true;
    BareNumber number;
    if (!number.Read(text)) return false;
    std::string& digits = number.Digits;
    size_t zeros = digits.find_first_not_of('0');
    if (zeros == digits.npos) return result = 0, true;
    digits.erase(0, zeros);
    // The count of digits before the point, without leading zeros. "1e3" has the digit "1" and
    // length 4, so it is padded to "1000"; "12.0" is cut from "120" to "12"; "12.5" is refused, as
    // its last nonzero digit lies beyond length 2. No 64-bit number has more than 20 digits.
    int length = number.Exponent - int(zeros);
    if (length < 1 || length > 20 || digits.find_last_not_of('0') >= size_t(length)) return false;
    digits.resize(size_t(length), '0');
    return Engine::TryParse(number.Negative ? "-" + digits : digits, result);
}

template <class T>
bool ParseReal(std::string_view text, T& result) {
    if (IsPlain(text, result)) return true;
    BareNumber number;
    if (!number.Read(text)) return false;
    // For example, "12.5-" becomes "-0.125e2".
    return Engine::TryParse(
        (number.Negative ? "-0." : "0.") + number.Digits + "e" + Engine::ToText(number.Exponent), result);
}

}  // namespace

bool TrySafeParseToInt(std::string_view text, int32_t& result) {
    return ParseWhole(text, result);
}
bool TrySafeParseToUint(std::string_view text, uint32_t& result) {
    return ParseWhole(text, result);
}
bool TrySafeParseToLong(std::string_view text, int64_t& result) {
    return ParseWhole(text, result);
}
bool TrySafeParseToUlong(std::string_view text, uint64_t& result) {
    return ParseWhole(text, result);
}

bool TrySafeParseToFloat(std::string_view text, float& result) {
    return ParseReal(text, result);
}
bool TrySafeParseToDouble(std::string_view text, double& result) {
    return ParseReal(text, result);
}

double RoundToPlaces(double value, int places) {
    if (std::abs(value) >= 1e16) return value;  // so large a double has no decimals
    double power = std::pow(10.0, places);
    // 0.125 to 2 places is 12.5, then 12, and gives 0.12.
    return std::nearbyint(value * power) / power;
}

std::string NumberText(double value, int significantDigits) {
    char buffer[40];
    value += 0.0;  // no "-0"
    return {
        buffer,
        std::to_chars(buffer, std::end(buffer), value, std::chars_format::general, significantDigits).ptr};
}

}  // namespace Tarvik
