// Texts: numbers that read and write the same in every country, patterns with numbered places, and UTF-8.
#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The text must hold nothing but the value: no blanks, no leading "+". Otherwise `value` stays as it is. A
// float or double may also be NaN, Infinity or -Infinity.
bool TryParse(std::string_view text, int32_t& value);
bool TryParse(std::string_view text, uint32_t& value);
bool TryParse(std::string_view text, int64_t& value);
bool TryParse(std::string_view text, uint64_t& value);
bool TryParse(std::string_view text, float& value);
bool TryParse(std::string_view text, double& value);
bool TryParse(std::string_view text, bool& value);

// Writes only as many digits as TryParse needs to read the same value back.
void AppendNumber(std::string& out, int64_t value);
void AppendNumber(std::string& out, uint64_t value);
void AppendNumber(std::string& out, float value);
void AppendNumber(std::string& out, double value);

std::string ToText(int32_t value);
std::string ToText(uint32_t value);
std::string ToText(int64_t value);
std::string ToText(uint64_t value);
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(bool value);
template <class T>
std::string ToText(T*) = delete;  // a pointer would pass for a bool

// A value for one numbered place of a pattern. Texts are not copied, so the argument must not outlive them.
class TextArgument {
public:
    TextArgument(std::string_view text) : _kind(Kind::Text), _text(text) {}
    TextArgument(const std::string& text) : _kind(Kind::Text), _text(text) {}
    TextArgument(const char* text) : _kind(Kind::Text), _text(text) {}
    TextArgument(bool value) : TextArgument(value ? "True" : "False") {}
    TextArgument(std::signed_integral auto value) : _kind(Kind::Signed), _signed(value) {}
    TextArgument(std::unsigned_integral auto value) : _kind(Kind::Unsigned), _unsigned(value) {}
    TextArgument(float value) : _kind(Kind::Float), _float(value) {}
    TextArgument(double value) : _kind(Kind::Double), _double(value) {}

    void AppendTo(std::string& out, std::string_view style) const;

private:
    enum class Kind : uint8_t { Text, Signed, Unsigned, Float, Double };

    Kind _kind;
    union {
        std::string_view _text;
        int64_t _signed;
        uint64_t _unsigned;
        float _float;
        double _double;
    };
};

// Fills the places "{0}", "{1}" … of a pattern; "{{" and "}}" stand for single braces. A place can name a
// width, negative for left-aligned ("{0,-10}"), and a number style after a colon: digits ("00", "0.0",
// "0.##"), "D2" (at least two digits), "F1" (one decimal), "X4" (hexadecimal). Throws an Error that shows the
// pattern when it is malformed or a place has no value.
std::string FormatText(std::string_view pattern, std::span<const TextArgument> arguments);

template <class... Args>
std::string Format(std::string_view pattern, const Args&... arguments) {
    if constexpr (sizeof...(arguments) == 0) {
        return FormatText(pattern, {});
    } else {
        const TextArgument list[] = {TextArgument(arguments)...};
        return FormatText(pattern, list);
    }
}

std::string_view Trim(std::string_view text);
// "a||b" gives three parts, an empty text one empty part.
std::vector<std::string_view> Split(std::string_view text, char separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// ToLower and ToUpper leave letters of other scripts than Latin, Greek and Cyrillic as they are.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// UTF-8. Each broken sequence of bytes reads as U+FFFD.
inline constexpr char32_t ReplacementChar = 0xFFFD;
bool IsUtf8(std::string_view text);
char32_t NextChar(std::string_view text, size_t& position);
void AppendChar(std::string& out, char32_t character);
std::u32string ToChars(std::string_view text);
std::string FromChars(std::u32string_view characters);
std::string ToValidUtf8(std::string_view text);

}  // namespace Engine
