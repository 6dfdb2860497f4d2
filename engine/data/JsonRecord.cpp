#include "engine/data/JsonRecord.h"

#include "engine/core/Text.h"

namespace Engine {

namespace {

constexpr std::string_view TypeKey = "$type";

const std::string& NameInJson(const Field& field) {
    return field.JsonName.empty() ? field.Name : field.JsonName;
}

// ---- Writing -----------------------------------------------------------------------------------------

Json WriteSimple(const ValueType& type, const void* value) {
    if (const Type* record = type.RecordType(value)) return WriteJson(*record, value);
    if (type.Id == typeid(bool)) return *static_cast<const bool*>(value);
    if (type.Id == typeid(int32_t)) return *static_cast<const int32_t*>(value);
    if (type.Id == typeid(uint32_t)) return *static_cast<const uint32_t*>(value);
    if (type.Id == typeid(int64_t)) return *static_cast<const int64_t*>(value);
    if (type.Id == typeid(float)) return *static_cast<const float*>(value);
    if (type.Id == typeid(double)) return *static_cast<const double*>(value);
    Json text = type.Write(value, {});
    if (type.JsonMember().empty()) return text;
    Json wrapped = Json::NewObject();
    wrapped.GetMembers().push_back({std::string(type.JsonMember()), std::move(text)});
    return wrapped;
}

Json WriteValue(const ValueType& type, const void* value, const Field& field) {
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum:
            return WriteSimple(type, value);
        case ValueKind::Record:
            return WriteJson(*type.RecordType(value), value);
        case ValueKind::List:
        case ValueKind::Set: {
            Json list = Json::NewList();
            type.ForEach(value, [&](const void*, const void* item) {
                list.Add(WriteValue(*type.Item(), item, field));
            });
            return list;
        }
        case ValueKind::Map: {
            Json map = Json::NewObject();
            type.ForEach(value, [&](const void* key, const void* item) {
                map.GetMembers().push_back(
                    {type.Key()->Write(key, {}), WriteValue(*type.Item(), item, field)});
            });
            return map;
        }
        case ValueKind::Optional: {
            Json held;
            type.ForEach(
                value, [&](const void*, const void* item) { held = WriteValue(*type.Item(), item, field); });
            return held;
        }
        case ValueKind::Owner: {
            const Type* record = type.RecordType(value);
            if (!record) {
                if (type.Count(value)) throw Error(field.Name + " holds a record of an unknown class");
                return {};
            }
            Json held;
            type.ForEach(value, [&](const void*, const void* item) { held = WriteJson(*record, item); });
            if (record == type.Item()->RecordType(nullptr)) return held;
            if (record->Name.empty()) throw Error(Types::NameOf(record->Id) + " has no name for files");
            Json::Members& members = held.GetMembers();
            members.insert(members.begin(), {std::string(TypeKey), record->Name});
            return held;
        }
        case ValueKind::Reference:
        case ValueKind::Asset:
            return {};
    }
    return {};
}

// ---- Reading -----------------------------------------------------------------------------------------

// Knows the way to the value that is being read: "restaurants[2].levels.first".
class JsonReader {
public:
    void ReadRecord(const Json& json, const Type& type, void* record) {
        if (!json.IsObject()) Fail(json, "a " + Types::NameOf(type.Id));
        for (const Field& field : type.Fields) {
            if (!field.InJson) continue;
            const Json* member = json.Find(NameInJson(field));
            if (!member) continue;
            Inside inside(*this, (_path.empty() ? "" : ".") + NameInJson(field));
            ReadValue(*member, *field.Value, field.In(record));
        }
        if (type.AfterReading) type.AfterReading(record);
    }

private:
    struct Inside {
        JsonReader& Reader;
        size_t Length;
        Inside(JsonReader& reader, const std::string& step) : Reader(reader), Length(reader._path.size()) {
            reader._path += step;
        }
        ~Inside() { Reader._path.resize(Length); }
    };

    [[noreturn]] void Fail(const Json& json, const std::string& expected) const {
        std::string text = json.ToText();
        if (text.size() > 60) text = text.substr(0, 60) + "…";
        throw Error((_path.empty() ? "The text" : _path) + " can't be " + ToValidUtf8(text) + ": it is " +
                    expected);
    }

    void ReadValue(const Json& json, const ValueType& type, void* value) {
        switch (type.Kind) {
            case ValueKind::Text:
            case ValueKind::Enum:
                if (const Type* record = json.IsObject() ? type.RecordType(value) : nullptr)
                    return ReadRecord(json, *record, value);
                if (const Json* wrapped = json.Find(type.JsonMember()))
                    return ReadSimple(*wrapped, type, value);
                return ReadSimple(json, type, value);
            case ValueKind::Record:
                if (!json.IsNull()) ReadRecord(json, *type.RecordType(value), value);
                return;
            case ValueKind::List:
            case ValueKind::Set:
                type.Clear(value);
                if (json.IsNull()) return;
                if (!json.IsList()) Fail(json, "a list");
                for (size_t i = 0; i < json.GetItems().size(); ++i) {
                    Inside inside(*this, "[" + std::to_string(i) + "]");
                    AddItem(json.GetItems()[i], type, value);
                }
                return;
            case ValueKind::Map:
                type.Clear(value);
                if (json.IsNull()) return;
                if (!json.IsObject()) Fail(json, "an object");
                for (const JsonMember& member : json.GetMembers()) {
                    if (member.Key == TypeKey) continue;
                    Inside inside(*this, "." + member.Key);
                    type.Add(value, [&](void* key, void* item) {
                        if (!type.Key()->Read(member.Key, {}, key))
                            Fail(Json(member.Key), "under a " + Types::NameOf(type.Key()->Id));
                        ReadValue(member.Value, *type.Item(), item);
                        return true;
                    });
                }
                return;
            case ValueKind::Optional:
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
        if (json.IsList() || json.IsObject() || !type.Read(TextOf(json), {}, value))
            Fail(json, "a " + Types::NameOf(type.Id));
    }

    void AddItem(const Json& json, const ValueType& type, void* value) {
        type.Add(value, [&](void*, void* item) {
            ReadValue(json, *type.Item(), item);
            return true;
        });
    }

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

    // Numbers and flags in the form that text fields read.
    static std::string TextOf(const Json& json) {
        if (json.IsText()) return json.AsText();
        if (!json.IsNumber()) return json.ToText();
        double number = json.AsNumber();
        bool isWhole = json.GetKind() == Json::Kind::Integer ||
                       (number == std::floor(number) && std::abs(number) < 1e15);
        return isWhole ? ToText(json.AsInteger()) : ToText(number);
    }

    std::string _path;
};

}  // namespace

Json WriteJson(const Type& type, const void* record) {
    Json json = Json::NewObject();
    for (const Field& field : type.Fields) {
        if (!field.InJson) continue;
        Json value = WriteValue(*field.Value, field.In(record), field);
        if (!value.IsNull()) json.GetMembers().push_back({NameInJson(field), std::move(value)});
    }
    return json;
}

void ReadJson(const Json& json, const Type& type, void* record) {
    JsonReader().ReadRecord(json, type, record);
}

}  // namespace Engine
