/*
 * Writes JSON piece by piece and reads it into a tree. JsonWriter appends to a caller's string and
 * places commas, line breaks and escapes from three pieces of state: the depth, whether the next
 * entry is the first, and whether a key has just been written. Parse lets nlohmann's SAX parser
 * drive a TreeBuilder, which puts each value into the innermost open list or object. Json::WriteTo
 * goes the other way and feeds a tree to a JsonWriter. Access to a value of the wrong kind ends in
 * As, which throws an Error naming both kinds.
 */
#include "engine/platform/Json.h"

#include <nlohmann/json.hpp>

#include "engine/core/Text.h"

namespace Engine {

void JsonWriter::Begin(char bracket) {
    BeginValue();
    _out += bracket;
    _depth++;
    _isFirst = true;
}

// The depth drops first, so that the bracket lines up with the line that opened it. An empty list
// or object stays "[]" or "{}" without a line break. Afterwards the parent has an entry, so its
// next one needs a comma.
void JsonWriter::End(char bracket) {
    _depth--;
    if (!_isFirst) BreakLine();
    _out += bracket;
    _isFirst = false;
}

// Runs before each key and each value. A value behind its key and a value at the top level need no
// separator. For the list [1,2], the 1 clears _isFirst and the 2 then gets the comma.
void JsonWriter::BeginValue() {
    if (std::exchange(_afterKey, false) || _depth == 0) return;
    if (!_isFirst) _out += ',';
    _isFirst = false;
    BreakLine();
}

void JsonWriter::BreakLine() {
    if (!_style.Indented) return;
    _out += '\n';
    _out.append(2 * size_t(_depth), ' ');
}

void JsonWriter::Key(std::string_view key) {
    BeginValue();
    AppendQuoted(key);
    _out += _style.Indented ? ": " : ":";
    _afterKey = true;
}

void JsonWriter::Write(std::string_view text) {
    BeginValue();
    AppendQuoted(text);
}

void JsonWriter::Write(bool value) {
    BeginValue();
    _out += value ? "true" : "false";
}

void JsonWriter::Write(int64_t value) {
    BeginValue();
    AppendNumber(_out, value);
}

void JsonWriter::Write(float value) {
    // JSON has no NaN or infinity. This must come before BeginValue, because the text overload
    // calls it, too, and a second call would add a stray comma.
    if (!std::isfinite(value)) return Write(std::string_view(ToText(value)));
    BeginValue();
    AppendNumber(_out, value);
}

void JsonWriter::Write(double value) {
    if (!std::isfinite(value)) return Write(std::string_view(ToText(value)));
    BeginValue();
    AppendNumber(_out, value);
}

void JsonWriter::WriteNull() {
    BeginValue();
    _out += "null";
}

namespace {

// The letter behind the backslash for each byte: 0 for none, 'u' for a numbered escape, 'h' for an escape
// that only HtmlSafe needs, 'x' for a byte beyond ASCII.
constexpr std::array<char, 256> Escapes = [] {
    std::array<char, 256> escapes{};
    // All control characters get the numbered form first; the lines below then replace it for
    // those with a short escape.
    for (size_t c = 0; c < ' '; c++) escapes[c] = 'u';
    for (size_t c = 0x80; c < 256; c++) escapes[c] = 'x';
    for (char c : {'<', '>', '&', '\''}) escapes[size_t(c)] = 'h';
    escapes['"'] = '"';
    escapes['\\'] = '\\';
    escapes['\b'] = 'b';
    escapes['\f'] = 'f';
    escapes['\n'] = 'n';
    escapes['\r'] = 'r';
    escapes['\t'] = 't';
    return escapes;
}();

}  // namespace

// Copies the stretches between escapes in one piece instead of byte by byte. Text that is not
// valid UTF-8 is written from a repaired copy.
void JsonWriter::AppendQuoted(std::string_view text) {
    size_t length = _out.size();
    _out += '"';
    size_t start = 0;  // start of the part that needs no escape
    bool checked = false;
    for (size_t i = 0; i < text.size(); i++) {
        char escape = Escapes[static_cast<unsigned char>(text[i])];
        if (escape == 0 || (escape == 'h' && !_style.HtmlSafe)) continue;
        if (escape == 'x') {
            // The check covers the whole text, so it runs only at the first byte beyond ASCII.
            // When it fails, everything appended so far, the opening quote included, is cut off
            // before the new start.
            if (!checked && !IsUtf8(text)) {
                _out.resize(length);
                return AppendQuoted(ToValidUtf8(text));
            }
            checked = true;
            continue;
        }
        _out += text.substr(start, i - start);
        start = i + 1;
        _out += '\\';
        if (escape == 'u' || escape == 'h' || (escape == '"' && _style.HtmlSafe)) {
            constexpr std::string_view Digits = "0123456789abcdef";
            _out += "u00";
            _out += Digits[size_t(text[i]) >> 4];
            _out += Digits[size_t(text[i]) & 15];
        } else {
            _out += escape;
        }
    }
    _out += text.substr(start);
    _out += '"';
}

namespace {

// WriteTo and the destruction of a tree call themselves once for each level, so the limit on
// parsed text also bounds their use of the stack. 200 levels may be open; one more throws.
constexpr size_t DeepestNesting = 200;

// _open holds the path from the root to the innermost open container. Its pointers lead into the
// vectors of the parents, yet stay valid: a parent gets no new entry until its open child is
// closed, so its vector cannot grow in the meantime.
class TreeBuilder : public nlohmann::json_sax<nlohmann::json> {
public:
    TreeBuilder(std::string_view text, const std::string& source) : _text(text), _source(source) {}

    Json Result;

    bool null() override { return Put({}); }
    bool boolean(bool value) override { return Put(value); }
    bool number_integer(int64_t value) override { return Put(value); }
    bool number_unsigned(uint64_t value) override {
        // The parser reports whole numbers without a minus sign here. One above INT64_MAX, such as
        // 9223372036854775808, becomes a real number and may lose digits.
        return value <= INT64_MAX ? Put(int64_t(value)) : Put(double(value));
    }
    bool number_float(double value, const std::string&) override { return Put(value); }
    bool string(std::string& value) override { return Put(std::move(value)); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(Json::NewObject()); }
    bool start_array(size_t) override { return Open(Json::NewList()); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(std::string& key) override {
        // The member starts with a null, which Place replaces when the value arrives. A repeated
        // key adds another member.
        _open.back()->GetMembers().push_back({std::move(key), {}});
        return true;
    }

    bool parse_error(size_t position, const std::string&, const nlohmann::detail::exception& error) override {
        // "[json.exception…] parse error at line 1, column 2: what is wrong"
        std::string_view what = error.what();
        // The library's own position is cut off, because Fail works out the line and column for
        // ParseError.
        size_t detail = what.find(": ");
        Fail(position, detail == what.npos ? what : what.substr(detail + 2));
    }

private:
    // Returns where the value now lives, which Open needs for its path.
    Json* Place(Json value) {
        if (_open.empty()) {
            Result = std::move(value);
            return &Result;
        }
        Json& parent = *_open.back();
        if (parent.IsList()) {
            parent.Add(std::move(value));
            return &parent.GetItems().back();
        }
        return &(parent.GetMembers().back().Value = std::move(value));
    }
    bool Put(Json value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Json value) {
        if (_open.size() == DeepestNesting) Fail(0, "it is nested too deeply");
        _open.push_back(Place(std::move(value)));
        return true;
    }
    bool Close() {
        _open.pop_back();
        return true;
    }

    [[noreturn]] void Fail(size_t position, std::string_view what) const {
        std::string_view before = _text.substr(0, position > 0 ? position - 1 : 0);
        int line = 1 + int(std::count(before.begin(), before.end(), '\n'));
        int column = int(before.size() - (before.rfind('\n') + 1)) + 1;
        throw ParseError(_source, line, column, std::string(what));
    }

    std::string_view _text;
    const std::string& _source;
    std::vector<Json*> _open;
};

// Names is indexed by the variant's alternative, so it must keep the order of _value and Kind.
// AsText on a list says "a text is needed where a list stands".
template <class T, class Value>
auto& As(Value& value, const char* wanted) {
    if (auto* held = std::get_if<T>(&value)) return *held;
    constexpr const char* Names[] = {"null",   "a bool", "a number", "a number",
                                     "a text", "a list", "an object"};
    throw Error(std::string("JSON: ") + wanted + " is needed where " + Names[value.index()] + " stands");
}

}  // namespace

Json::Json(bool value) : _value(value) {}
Json::Json(int32_t value) : _value(int64_t(value)) {}
Json::Json(uint32_t value) : _value(int64_t(value)) {}
Json::Json(int64_t value) : _value(value) {}
Json::Json(double value) : _value(value) {}
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
// Without this overload a literal would turn into a bool, as C++ prefers that conversion of a
// pointer. The text must not be null.
Json::Json(const char* text) : _value(std::string(text)) {}

// Widening 0.1f directly would give 0.10000000149011612. The detour through its short text gives
// the double nearest to 0.1.
Json::Json(float value) {
    double read = value;
    TryParse(Engine::ToText(value), read);
    _value = read;
}

Json Json::NewList() {
    Json json;
    json._value.emplace<Items>();
    return json;
}

Json Json::NewObject() {
    Json json;
    json._value.emplace<Members>();
    return json;
}

Json Json::Parse(std::string_view text, const std::string& source) {
    TreeBuilder builder(text, source);
    // The returned bool can be ignored, as parse_error throws. Empty text and anything but blanks
    // behind the value are errors, too.
    nlohmann::json::sax_parse(text, &builder);
    return std::move(builder.Result);
}

std::string Json::ToText(JsonStyle style) const {
    std::string out;
    JsonWriter writer(out, style);
    WriteTo(writer);
    return out;
}

void Json::WriteTo(JsonWriter& writer) const {
    switch (GetKind()) {
        case Kind::Null:
            return writer.WriteNull();
        case Kind::Bool:
            return writer.Write(std::get<bool>(_value));
        case Kind::Integer:
            return writer.Write(std::get<int64_t>(_value));
        case Kind::Real:
            return writer.Write(std::get<double>(_value));
        case Kind::Text:
            return writer.Write(std::string_view(std::get<std::string>(_value)));
        case Kind::List:
            writer.BeginList();
            for (const Json& item : GetItems()) item.WriteTo(writer);
            return writer.EndList();
        case Kind::Object:
            writer.BeginObject();
            for (const JsonMember& member : GetMembers()) {
                writer.Key(member.Key);
                member.Value.WriteTo(writer);
            }
            return writer.EndObject();
    }
}

bool Json::AsBool() const {
    return As<bool>(_value, "a bool");
}

int64_t Json::AsInteger() const {
    if (GetKind() != Kind::Real) return As<int64_t>(_value, "a whole number");
    double value = std::get<double>(_value);
    // 3.0 passes and 3.5 does not. NaN fails the first test, since it equals nothing; infinity
    // fails the second, which keeps the cast within the range of int64_t.
    if (value != std::trunc(value) || std::abs(value) >= 0x1p63)
        throw Error("JSON: a whole number is needed");
    return int64_t(value);
}

double Json::AsNumber() const {
    // Whole numbers beyond 2^53 may be rounded here.
    if (GetKind() == Kind::Integer) return double(std::get<int64_t>(_value));
    return As<double>(_value, "a number");
}

const std::string& Json::AsText() const {
    return As<std::string>(_value, "a text");
}
const Json::Items& Json::GetItems() const {
    return As<Items>(_value, "a list");
}
Json::Items& Json::GetItems() {
    return As<Items>(_value, "a list");
}
const Json::Members& Json::GetMembers() const {
    return As<Members>(_value, "an object");
}
Json::Members& Json::GetMembers() {
    return As<Members>(_value, "an object");
}

// A null becomes a list, so a fresh Json can be filled at once. Other kinds throw. Adding may move
// the items, which ends earlier references to them.
void Json::Add(Json item) {
    if (IsNull()) *this = NewList();
    GetItems().push_back(std::move(item));
}

const Json* Json::Find(std::string_view key) const {
    auto* members = std::get_if<Members>(&_value);
    if (!members) return nullptr;
    auto found =
        std::find_if(members->rbegin(), members->rend(), [&](auto& member) { return member.Key == key; });
    return found == members->rend() ? nullptr : &found->Value;
}

Json* Json::Find(std::string_view key) {
    return const_cast<Json*>(std::as_const(*this).Find(key));
}

// The reference holds only until another member is added or removed. A value that is neither null
// nor an object throws.
Json& Json::operator[](std::string_view key) {
    if (Json* found = Find(key)) return *found;
    if (IsNull()) *this = NewObject();
    return GetMembers().emplace_back(JsonMember{std::string(key), {}}).Value;
}

// Removes every member with the key; otherwise Find would bring up an earlier duplicate.
bool Json::Remove(std::string_view key) {
    return IsObject() && std::erase_if(GetMembers(), [&](auto& member) { return member.Key == key; }) > 0;
}

}  // namespace Engine
