// JSON: a tree to read and change, and a writer that needs no tree.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/Error.h"

namespace Engine {

struct JsonStyle {
    bool Indented = false;  // two blanks a level, each member and item on a line of its own
    bool HtmlSafe = false;  // inside quotes, < > & ' " become escapes such as \u003c
};

class JsonWriter {
public:
    explicit JsonWriter(std::string& out, JsonStyle style = {}) : _out(out), _style(style) {}

    void BeginObject() { Begin('{'); }
    void EndObject() { End('}'); }
    void BeginList() { Begin('['); }
    void EndList() { End(']'); }
    void Key(std::string_view key);

    void Write(std::string_view text);
    void Write(const char* text) { Write(std::string_view(text)); }
    void Write(bool value);
    void Write(int32_t value) { Write(int64_t(value)); }
    void Write(uint32_t value) { Write(int64_t(value)); }
    void Write(int64_t value);
    // NaN and infinity are written as texts.
    void Write(float value);
    void Write(double value);
    void WriteNull();

private:
    void Begin(char bracket);
    void End(char bracket);
    void BeginValue();
    void BreakLine();
    void AppendQuoted(std::string_view text);

    std::string& _out;
    JsonStyle _style;
    int _depth = 0;
    bool _isFirst = true;
    bool _afterKey = false;
};

struct JsonMember;

// Any JSON value. Members keep their order. Reading a number with AsText, for example, throws an Error.
class Json {
public:
    enum class Kind { Null, Bool, Integer, Real, Text, List, Object };
    using Items = std::vector<Json>;
    using Members = std::vector<JsonMember>;

    Json() = default;
    Json(bool value);
    Json(int32_t value);
    Json(uint32_t value);
    Json(int64_t value);
    Json(float value);  // keeps its short form: 0.1f stays 0.1
    Json(double value);
    Json(std::string text);
    Json(std::string_view text);
    Json(const char* text);
    static Json NewList();
    static Json NewObject();

    // Throws a ParseError, whose message names the text as `source`.
    static Json Parse(std::string_view text, const std::string& source = "JSON");
    std::string ToText(JsonStyle style = {}) const;
    void WriteTo(JsonWriter& writer) const;

    Kind GetKind() const { return Kind(_value.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsText() const { return GetKind() == Kind::Text; }
    bool IsNumber() const { return GetKind() == Kind::Integer || GetKind() == Kind::Real; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsObject() const { return GetKind() == Kind::Object; }

    bool AsBool() const;
    int64_t AsInteger() const;  // also accepts a real number without decimals
    double AsNumber() const;
    const std::string& AsText() const;

    const Items& GetItems() const;
    Items& GetItems();
    void Add(Json item);

    const Members& GetMembers() const;
    Members& GetMembers();
    // Of two members with the same key, Find gives the later one. For other kinds than objects it gives
    // nullptr.
    const Json* Find(std::string_view key) const;
    Json* Find(std::string_view key);
    Json& operator[](std::string_view key);  // added when missing; turns a null into an object
    bool Remove(std::string_view key);

private:
    std::variant<std::monostate, bool, int64_t, double, std::string, Items, Members> _value;
};

struct JsonMember {
    std::string Key;
    Json Value;
};

}  // namespace Engine
