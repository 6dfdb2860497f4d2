/*
 * Turns records into JSON and back by walking their described fields. Writing goes from WriteJson
 * through WriteFields and WriteValue, which call each other for nested values and stream straight
 * into the JsonWriter. Reading runs through a JsonReader, whose ReadRecord and ReadValue descend
 * in the same way and fill the record in place. The reader carries the path of the current value
 * for its messages. Both directions must agree on "$type", on wrapped members and on map keys as
 * texts.
 */
#include "engine/data/JsonRecord.h"

#include "engine/core/Text.h"

namespace Engine {

namespace {

constexpr std::string_view TypeKey = "$type";

const std::string& NameInJson(const Field& field) {
    return field.JsonName.empty() ? field.Name : field.JsonName;
}

bool IsJson(const ValueType& type) {
    static const ValueType& json = ValueTypeOf<Json>();
    return &type == &json;
}

// ---- Writing -----------------------------------------------------------------------------------------

void WriteFields(JsonWriter& out, const Type& type, const void* record);

// Whether the value is an empty optional or smart pointer, or a reference or asset, which JSON doesn't hold.
bool IsNothing(const ValueType& type, const void* value) {
    switch (type.Kind) {
        case ValueKind::Optional:
        case ValueKind::Owner:
            return type.Count(value) == 0;
        case ValueKind::Reference:
        case ValueKind::Asset:
            return true;
        default:
            return false;
    }
}

// Writes the value if its type is T. Each C++ type has one ValueType, so the address identifies it.
template <class T>
bool WriteAs(JsonWriter& out, const ValueType& type, const void* value) {
    static const ValueType& known = ValueTypeOf<T>();
    if (&type != &known) return false;
    out.Write(*static_cast<const T*>(value));
    return true;
}

// Numbers and bools are tried by their C++ type first; otherwise they would fall through to the
// last step and be written as texts. The order of the rest matters as well: a Json value, then a
// value with a record type, then the text form.
void WriteSimple(JsonWriter& out, const ValueType& type, const void* value) {
    if (WriteAs<std::string>(out, type, value) || WriteAs<int32_t>(out, type, value) ||
        WriteAs<bool>(out, type, value) || WriteAs<float>(out, type, value) ||
        WriteAs<int64_t>(out, type, value) || WriteAs<double>(out, type, value) ||
        WriteAs<uint32_t>(out, type, value))
        return;
    if (IsJson(type)) return static_cast<const Json*>(value)->WriteTo(out);
    if (const Type* record = type.RecordType(value)) return WriteJson(out, *record, value);
    // A type with a JsonMember is wrapped in an object with that one member, which ReadValue
    // unwraps again.
    std::string_view member = type.JsonMember();
    if (!member.empty()) {
        out.BeginObject();
        out.Key(member);
    }
    out.Write(type.Write(value, {}));
    if (!member.empty()) out.EndObject();
}

void WriteOwned(JsonWriter& out, const ValueType& type, const void* value) {
    const Type* record = type.RecordType(value);
    const Type* declared = type.Item()->RecordType(nullptr);
    if (!record) throw Error("A record of an unknown class stands for a " + Types::NameOf(declared->Id));
    // ReadOwner looks the class up by this name, and takes the declared class when "$type" is
    // absent. So a derived class without a name could not be read back.
    if (record != declared && record->Name.empty())
        throw Error(Types::NameOf(record->Id) + " has no name for files");
    out.BeginObject();
    if (record != declared) {
        out.Key(TypeKey);
        out.Write(record->Name);
    }
    type.ForEach(value, [&](const void*, const void* held) { WriteFields(out, *record, held); });
    out.EndObject();
}

void WriteValue(JsonWriter& out, const ValueType& type, const void* value) {
    // Inside a list or map an empty value is written as null to keep its place or key. Fields that
    // hold nothing don't get here, as WriteFields skips them.
    if (IsNothing(type, value)) return out.WriteNull();
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum:
            return WriteSimple(out, type, value);
        case ValueKind::Record:
            return WriteJson(out, *type.RecordType(value), value);
        case ValueKind::List:
        case ValueKind::Set:
            out.BeginList();
            type.ForEach(value, [&](const void*, const void* item) { WriteValue(out, *type.Item(), item); });
            return out.EndList();
        case ValueKind::Map:
            out.BeginObject();
            type.ForEach(value, [&](const void* key, const void* item) {
                out.Key(type.Key()->Write(key, {}));
                WriteValue(out, *type.Item(), item);
            });
            return out.EndObject();
        case ValueKind::Optional:
            return type.ForEach(value,
                                [&](const void*, const void* item) { WriteValue(out, *type.Item(), item); });
        case ValueKind::Owner:
            return WriteOwned(out, type, value);
        case ValueKind::Reference:
        case ValueKind::Asset:
            return;
    }
}

void WriteFields(JsonWriter& out, const Type& type, const void* record) {
    for (const Field& field : type.Fields) {
        if (IsNothing(*field.Value, field.In(record))) continue;
        out.Key(NameInJson(field));
        WriteValue(out, *field.Value, field.In(record));
    }
}

// ---- Reading -----------------------------------------------------------------------------------------

// Fills records from JSON. Its messages name the place of a value: "restaurants[2].levels.first".
class JsonReader {
public:
    explicit JsonReader(std::vector<std::string>* unknown = nullptr) : _unknown(unknown) {}

    // Looks for each field in the JSON and not the other way round, which is why unknown members
    // go unnoticed. AfterParsing comes last, when the fields are filled; nested records have had
    // theirs by then.
    void ReadRecord(const Json& json, const Type& type, void* record) {
        if (!json.IsObject()) Fail(json, "a " + Types::NameOf(type.Id));
        for (const Field& field : type.Fields) {
            const Json* member = json.Find(NameInJson(field));
            if (!member) continue;
            Inside inside(*this, (_path.empty() ? "" : ".") + NameInJson(field));
            ReadValue(*member, *field.Value, field.In(record));
        }
        if (type.AfterParsing) type.AfterParsing(record);
    }

private:
    // Adds a step to the path for as long as it lives. Cutting back to the old length works
    // because steps end in reverse order, also when an exception leaves the scope; its message is
    // complete before that.
    struct Inside {
        JsonReader& Reader;
        size_t Length;
        Inside(JsonReader& reader, const std::string& step) : Reader(reader), Length(reader._path.size()) {
            reader._path += step;
        }
        ~Inside() { Reader._path.resize(Length); }
    };

    std::string Complaint(const Json& json, const std::string& expected) const {
        std::string text = json.ToText();
        // The cut counts bytes and may split a character, which ToValidUtf8 mends in the message.
        if (text.size() > 60) text = text.substr(0, 60) + "…";
        return (_path.empty() ? "The text" : _path) + " can't be " + ToValidUtf8(text) + ": it is " +
               expected;
    }
    [[noreturn]] void Fail(const Json& json, const std::string& expected) const {
        throw Error(Complaint(json, expected));
    }
    // Returns false for an unknown enumeration name that `_unknown` notes. Throws for any other text that
    // can't be read.
    bool ReadText(const Json& json, const std::string& text, const ValueType& type, void* value,
                  const char* place = "") const {
        if (type.Read(text, {}, value)) return true;
        const std::string expected = place + ("a " + Types::NameOf(type.Id));
        if (!_unknown || type.Kind != ValueKind::Enum) Fail(json, expected);
        _unknown->push_back(Complaint(json, expected));
        return false;
    }

    void ReadValue(const Json& json, const ValueType& type, void* value) {
        switch (type.Kind) {
            case ValueKind::Text:
            case ValueKind::Enum:
                // This test must come first: a Json field takes the value whole, be it an object,
                // a list or null.
                if (IsJson(type)) return void(*static_cast<Json*>(value) = json);
                if (const Type* record = json.IsObject() ? type.RecordType(value) : nullptr)
                    return ReadRecord(json, *record, value);
                // The wrapped form that WriteSimple makes. If the member is absent, the value
                // stays as it is.
                if (json.IsObject() && !type.JsonMember().empty()) {
                    if (const Json* wrapped = json.Find(type.JsonMember())) ReadSimple(*wrapped, type, value);
                    return;
                }
                return ReadSimple(json, type, value);
            case ValueKind::Record:
                if (!json.IsNull()) ReadRecord(json, *type.RecordType(value), value);
                return;
            case ValueKind::List:
            case ValueKind::Set:
                return ReadItems(json, type, value);
            case ValueKind::Map:
                // Unlike in ReadItems, nothing is cleared here, so the items that the map has
                // already are not removed first.
                if (json.IsNull()) return;
                if (!json.IsObject()) Fail(json, "an object");
                for (const JsonMember& member : json.GetMembers()) {
                    if (member.Key == TypeKey) continue;
                    Inside inside(*this, "." + member.Key);
                    type.Add(value, [&](void* key, void* item) {
                        // The key is read before the item, because an unknown enumeration name
                        // drops the pair: on `false`, Add discards the new item.
                        if (!ReadText(Json(member.Key), member.Key, *type.Key(), key, "under ")) return false;
                        ReadValue(member.Value, *type.Item(), item);
                        return true;
                    });
                }
                return;
            case ValueKind::Optional:
                // Cleared before the test for null, so null empties an optional, while null for a
                // record, list, map or simple value changes nothing.
                type.Clear(value);
                if (!json.IsNull()) AddItem(json, type, value);
                return;
            case ValueKind::Owner:
                ReadOwner(json, type, value);
                return;
            case ValueKind::Reference:
            case ValueKind::Asset:
                return;
        }
    }

    void ReadSimple(const Json& json, const ValueType& type, void* value) const {
        if (json.IsNull()) return;
        // Lists and objects are refused here, since TextOf would turn them into their JSON text,
        // which a text field would accept.
        if (json.IsList() || json.IsObject()) Fail(json, "a " + Types::NameOf(type.Id));
        ReadText(json, TextOf(json), type, value);
    }

    // Replaces the items that `value` has already, such as the defaults of a new record.
    void ReadItems(const Json& json, const ValueType& type, void* value) {
        if (json.IsNull()) return;
        if (!json.IsList()) Fail(json, "a list");
        type.Clear(value);
        for (size_t i = 0; i < json.GetItems().size(); ++i) {
            Inside inside(*this, "[" + std::to_string(i) + "]");
            AddItem(json.GetItems()[i], type, value);
        }
    }
    void AddItem(const Json& json, const ValueType& type, void* value) {
        type.Add(value, [&](void*, void* item) {
            // ReadValue returns nothing, so a grown list of messages is the sign that the
            // enumeration name was unknown. The new item is then dropped instead of standing in
            // the list with a value that the JSON never gave. A record with an unknown name in one
            // of its fields stays.
            const size_t before = _unknown ? _unknown->size() : 0;
            ReadValue(json, *type.Item(), item);
            return type.Item()->Kind != ValueKind::Enum || !_unknown || _unknown->size() == before;
        });
    }

    // The pointer is emptied first, so null leaves it empty and an object it owned before is not
    // filled again. Then the class is chosen, by "$type" or else as declared, an object of it is
    // made and its fields are read. A "$type" that is no text or names no known class ends in the
    // failure below.
    void ReadOwner(const Json& json, const ValueType& type, void* value) {
        type.Clear(value);
        if (json.IsNull()) return;
        const Type* record = type.Item()->RecordType(nullptr);
        if (const Json* name = json.Find(TypeKey))
            record = name->IsText() ? Types::Find(name->AsText()) : nullptr;
        void* made = record ? type.Make(value, *record) : nullptr;
        if (!made) Fail(json, "a " + Types::NameOf(type.Item()->RecordType(nullptr)->Id));
        ReadRecord(json, *record, made);
    }

    // The JSON value as a text that ValueType::Read() understands.
    static std::string TextOf(const Json& json) {
        if (json.IsText()) return json.AsText();
        if (!json.IsNumber()) return json.ToText();
        // Whole numbers get no fraction or exponent, so 1e5 becomes "100000", which an integer
        // field can read, while 2.5 stays "2.5". The limit of 1e15 lies below 2^53, up to which a
        // double holds every whole number exactly.
        double number = json.AsNumber();
        bool isWhole = json.GetKind() == Json::Kind::Integer ||
                       (number == std::floor(number) && std::abs(number) < 1e15);
        return isWhole ? ToText(json.AsInteger()) : ToText(number);
    }

    std::vector<std::string>* const _unknown;  // nullptr: an unknown enumeration name is a failure, too
    std::string _path;
};

}  // namespace

bool TextForm<Json>::Read(std::string_view text, std::string_view /*format*/, Json& value) {
    try {
        // Assigned only after Parse has succeeded, so `value` keeps its content when false is
        // returned.
        value = Json::Parse(text);
        return true;
    } catch (const ParseError&) {
        return false;
    }
}
std::string TextForm<Json>::Write(const Json& value, std::string_view /*format*/) {
    return value.ToText();
}

void WriteJson(JsonWriter& out, const Type& type, const void* record) {
    out.BeginObject();
    WriteFields(out, type, record);
    out.EndObject();
}

std::string ToJsonText(const Type& type, const void* record, JsonStyle style) {
    std::string text;
    JsonWriter out(text, style);
    WriteJson(out, type, record);
    return text;
}

void ReadJson(const Json& json, const Type& type, void* record) {
    JsonReader().ReadRecord(json, type, record);
}
// Messages are added behind those that `unknown` holds already. Values that don't fit for another
// reason still throw.
void ReadJson(const Json& json, const Type& type, void* record, std::vector<std::string>& unknown) {
    JsonReader(&unknown).ReadRecord(json, type, record);
}

}  // namespace Engine
