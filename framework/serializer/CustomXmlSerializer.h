// Writes config records as CustomXmlParser reads them. A field whose text would be empty or "0" is left out,
// unless its description says otherwise.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

class ParseableConfigInfo;
struct ParseablePropertyInfo;
namespace ConfigSerializer {
struct VersionInfo;
}

class CustomXmlSerializer {
public:
    CustomXmlSerializer() = default;
    // Writes records for the release that `versions` describes; `versions` must outlive the serializer.
    explicit CustomXmlSerializer(const ConfigSerializer::VersionInfo& versions) : _versions(&versions) {}

    template <class T>
    Engine::XmlDocument SerializeToNewDocument(const T& config) const {
        return SerializeToNewDocument(Engine::TypeOf<T>(), &config);
    }
    template <class T>
    void SerializeToNode(const T& config, Engine::XmlNode element) const {
        SerializeToNode(Engine::TypeOf<T>(), &config, element);
    }
    Engine::XmlDocument SerializeToNewDocument(const Engine::Type& type, const void* config) const;
    void SerializeToNode(const Engine::Type& type, const void* config, Engine::XmlNode element) const;

private:
    struct Target;
    void Serialize(const ParseableConfigInfo& info, const void* config, Engine::XmlNode element) const;
    void SerializeItem(const Engine::ValueType& type, const void* value, Target to) const;
    void SerializeRecord(const Engine::Type& type, const void* record, const Target& to) const;
    void SerializeCollection(const ParseablePropertyInfo& property, const void* value,
                             Engine::XmlNode element) const;

    const ConfigSerializer::VersionInfo* _versions = nullptr;
};

}  // namespace Tarvik
