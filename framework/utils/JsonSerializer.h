// Converts records to JSON texts and back.
#pragma once

#include "engine/data/JsonRecord.h"

namespace Tarvik {

// With `replaceTypePropertyName` the member that names a record's class is "__type", as the cloud has it, and
// not "$type".
class IJsonSerializer {
public:
    virtual ~IJsonSerializer() = default;

    // Throws when the text is no JSON, or doesn't fit the record.
    template <class T>
    T ToObject(std::string_view json, bool replaceTypePropertyName) const {
        T object{};
        Read(json, replaceTypePropertyName, Engine::TypeOf<T>(), &object);
        return object;
    }
    template <class T>
    std::string ToJson(const T& object, bool replaceTypePropertyName) const {
        return Write(Engine::TypeOf<T>(), &object, replaceTypePropertyName);
    }
    // Logs a failure; the result is then a new record.
    template <class T>
    bool TryParse(std::string_view json, T& result) const {
        result = T{};
        if (TryRead(json, Engine::TypeOf<T>(), &result)) return true;
        result = T{};
        return false;
    }

protected:
    virtual void Read(std::string_view json, bool replaceTypePropertyName, const Engine::Type& type,
                      void* object) const = 0;
    virtual std::string Write(const Engine::Type& type, const void* object,
                              bool replaceTypePropertyName) const = 0;

private:
    bool TryRead(std::string_view json, const Engine::Type& type, void* object) const;
};

class LibraryJsonSerializer final : public IJsonSerializer {
public:
    explicit LibraryJsonSerializer(Engine::JsonStyle style = {.Indented = true, .HtmlSafe = true})
        : _style(style) {}

    // Throws unless the text is a JSON object.
    static Engine::Json ToJObject(std::string_view json, bool replaceTypePropertyName);

protected:
    void Read(std::string_view json, bool replaceTypePropertyName, const Engine::Type& type,
              void* object) const override;
    std::string Write(const Engine::Type& type, const void* object,
                      bool replaceTypePropertyName) const override;

private:
    Engine::JsonStyle _style;
};

NAMED_ENUM(JsonTokenizeResult, Success = 0, NullInput = 1, InvalidStartToken = 2, TokenizeException = 3)

struct LibraryJsonUtils {
    static bool IsEmptyJson(std::string_view json) { return json.empty() || json == "{}" || json == "[]"; }
    // Whether the text begins and ends like a JSON document, without parsing it.
    static bool IsValidJson(std::string_view rawJson);
    static JsonTokenizeResult TokenizeStateJson(std::string_view json, bool replaceTypePropertyName,
                                                Engine::Json& result);
};

// Reads members of a server's answer. A member that is missing or of a wrong kind reads as false, 0, an empty
// text or nullptr. A number may also come as a text.
struct JsonExtensions {
    static std::string GetStr(const Engine::Json& dict, std::string_view key);
    static bool GetBool(const Engine::Json& dict, std::string_view key);
    static int64_t GetLong(const Engine::Json& dict, std::string_view key);
    static int32_t GetInt(const Engine::Json& dict, std::string_view key) {
        return static_cast<int32_t>(GetLong(dict, key));
    }
    static const Engine::Json* GetDict(const Engine::Json& dict, std::string_view key);
    static const Engine::Json* GetList(const Engine::Json& dict, std::string_view key);
};

}  // namespace Tarvik
