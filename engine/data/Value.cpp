/*
 * Holds the fallbacks of ValueType and the text forms of the simple types. TextValue in Value.h
 * passes Read and Write on to the TextForm of its type, and each Write here gives one fixed
 * spelling, while Read can accept several. The forms in this file ignore the format argument.
 */
#include "engine/data/Value.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"

namespace Engine {

// The fallbacks let callers try an operation without checking Kind first: false, 0, nullptr or an
// empty text is the answer of a kind that doesn't support it.
bool ValueType::Read(std::string_view, std::string_view, void*) const {
    return false;
}
std::string ValueType::Write(const void*, std::string_view) const {
    return {};
}
const Type* ValueType::RecordType(const void*) const {
    return nullptr;
}
bool ValueType::IsDefault(const void*) const {
    return false;
}
size_t ValueType::Count(const void*) const {
    return 0;
}
void ValueType::ForEach(const void*, const std::function<void(const void*, const void*)>&) const {}
// Text, Enum, Reference and Asset values don't override this, so clearing leaves them unchanged.
void ValueType::Clear(void*) const {}
bool ValueType::Add(void*, const std::function<bool(void*, void*)>&) const {
    return false;
}
void* ValueType::Make(void*, const Type&) const {
    return nullptr;
}
bool ValueType::Point(void*, Referable*) const {
    return false;
}
Referable* ValueType::Target(const void*) const {
    return nullptr;
}
bool ValueType::Share(void*, std::shared_ptr<const Asset>) const {
    return false;
}
std::shared_ptr<const Asset> ValueType::Shared(const void*) const {
    return nullptr;
}

// Reads up to `most` numbers from a text like "1,2,3" and returns how many there are. Returns -1 when there
// are more, or when one is not a number.
static int ReadNumbers(std::string_view text, float* out, int most) {
    int count = 0;
    while (true) {
        size_t comma = text.find(',');
        // The count is checked first, so `out` is never written past `most`: with 2, the text
        // "1,2,3" fails at its third number. Numbers before a fault are already stored, which is
        // why callers pass a local array.
        if (count == most || !TryParse(Trim(text.substr(0, comma)), out[count])) return -1;
        ++count;
        if (comma == std::string_view::npos) return count;
        text.remove_prefix(comma + 1);
    }
}

static std::string WriteNumbers(std::initializer_list<float> numbers) {
    std::string text;
    for (float each : numbers) {
        if (!text.empty()) text += ',';
        text += ToText(each);
    }
    return text;
}

bool TextForm<bool>::Read(std::string_view text, std::string_view, bool& out) {
    return TryParse(text, out);
}
std::string TextForm<bool>::Write(const bool& value, std::string_view) {
    return value ? "true" : "false";
}

bool TextForm<std::string>::Read(std::string_view text, std::string_view, std::string& out) {
    out = text;
    return true;
}
std::string TextForm<std::string>::Write(const std::string& value, std::string_view) {
    return value;
}

// Both functions go to the overloads of TryParse and ToText for T. A new number type also needs
// its ENGINE_TEXT_FORM line in Value.h.
#define NUMBER_FORM(T)                                                        \
    bool TextForm<T>::Read(std::string_view text, std::string_view, T& out) { \
        return TryParse(text, out);                                           \
    }                                                                         \
    std::string TextForm<T>::Write(const T& value, std::string_view) {        \
        return ToText(value);                                                 \
    }
NUMBER_FORM(int32_t)
NUMBER_FORM(uint32_t)
NUMBER_FORM(int64_t)
NUMBER_FORM(uint64_t)
NUMBER_FORM(float)
NUMBER_FORM(double)
#undef NUMBER_FORM

bool TextForm<Vec2>::Read(std::string_view text, std::string_view, Vec2& out) {
    float n[2];
    int count = ReadNumbers(text, n, 2);
    if (count < 1) return false;
    // With one number n[1] was never set, so it must not be read.
    out = {n[0], count == 1 ? n[0] : n[1]};
    return true;
}
std::string TextForm<Vec2>::Write(const Vec2& v, std::string_view) {
    return WriteNumbers({v.X, v.Y});
}

bool TextForm<Vec3>::Read(std::string_view text, std::string_view, Vec3& out) {
    float n[3];
    int count = ReadNumbers(text, n, 3);
    if (count < 1) return false;
    // "3" gives 3,3,3 and "3,4" gives 3,4,0, which Write then spells out as "3,4,0".
    out = count == 1 ? Vec3{n[0], n[0], n[0]} : Vec3{n[0], n[1], count == 3 ? n[2] : 0};
    return true;
}
std::string TextForm<Vec3>::Write(const Vec3& v, std::string_view) {
    return WriteNumbers({v.X, v.Y, v.Z});
}

bool TextForm<Rect>::Read(std::string_view text, std::string_view, Rect& out) {
    float n[4];
    // Unlike the vectors, a rectangle has no short form.
    if (ReadNumbers(text, n, 4) != 4) return false;
    out = {n[0], n[1], n[2], n[3]};
    return true;
}
std::string TextForm<Rect>::Write(const Rect& r, std::string_view) {
    return WriteNumbers({r.X, r.Y, r.Width, r.Height});
}

bool TextForm<DateTime>::Read(std::string_view text, std::string_view, DateTime& out) {
    return DateTime::TryParseIso(text, out);
}
std::string TextForm<DateTime>::Write(const DateTime& date, std::string_view) {
    return date.ToIso();
}

static constexpr struct {
    const char* Name;
    Color Value;
} NamedColors[] = {{"white", Color::White()}, {"black", Color::Black()}, {"clear", Color::Clear()}};

bool TextForm<Color>::Read(std::string_view text, std::string_view, Color& out) {
    for (const auto& named : NamedColors)
        if (EqualsIgnoringCase(named.Name, text)) return out = named.Value, true;
    // The length counts the "#", and checking it first keeps text[0] off an empty text.
    if (text.size() < 4 || text.size() > 9 || text[0] != '#') return false;
    std::string digits;
    for (char digit : text.substr(1)) digits.append(text.size() <= 5 ? 2 : 1, digit);  // "#fa0" is "#ffaa00"
    // Five or seven digits get past the length check above and are refused here.
    if (digits.size() != 6 && digits.size() != 8) return false;
    // Alpha starts at 255, so six digits give an opaque colour.
    uint8_t bytes[4] = {0, 0, 0, 255};
    for (size_t i = 0; i < digits.size(); i += 2) {
        auto [end, fault] = std::from_chars(&digits[i], &digits[i] + 2, bytes[i / 2], 16);
        // For "1g" from_chars succeeds after one character, so the end is compared as well. `out`
        // is still untouched here.
        if (fault != std::errc() || end != &digits[i] + 2) return false;
    }
    out = {bytes[0] / 255.f, bytes[1] / 255.f, bytes[2] / 255.f, bytes[3] / 255.f};
    return true;
}

std::string TextForm<Color>::Write(const Color& c, std::string_view) {
    std::string text = "#";
    for (float channel : {c.R, c.G, c.B, c.A}) {
        // Clamping keeps the byte within 0 to 255 and both digit indexes below 16: 0.2 becomes 51,
        // written "33".
        int byte = RoundToInt(Clamp01(channel) * 255);
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    // The text has nine characters here, so the last two are alpha. Read takes the shortened
    // "#rrggbb" as opaque again.
    if (text.ends_with("ff")) text.resize(7);
    return text;
}

}  // namespace Engine
