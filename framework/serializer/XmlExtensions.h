// Reads and writes typed attributes, and lists and maps of child elements. CustomXmlParser reads records with a Describe.
//
// To read from inside another element, pass that element: LoadNodeList(node.Child("foods"), "food", …). An absent element
// has no attributes and no children.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/platform/Device.h"
#include "engine/platform/XmlDocument.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

// Dates are written as whole seconds since 1970, and durations as whole milliseconds. ReadAttribute also
// takes a date such as "2026-03-08 09-05" and a duration such as "1d 2h".
#define XML_ATTRIBUTE(T)                                 \
    bool ReadAttribute(std::string_view text, T& value); \
    std::string AttributeText(const T& value)
XML_ATTRIBUTE(bool);
XML_ATTRIBUTE(int32_t);
XML_ATTRIBUTE(uint32_t);
XML_ATTRIBUTE(int64_t);
XML_ATTRIBUTE(uint64_t);
XML_ATTRIBUTE(float);
XML_ATTRIBUTE(std::string);
XML_ATTRIBUTE(Engine::DateTime);
XML_ATTRIBUTE(TimeDelta);
XML_ATTRIBUTE(Engine::SystemLanguage);
#undef XML_ATTRIBUTE
bool ReadAttribute(std::string_view text, double& value);

template <class T>
concept AttributeValue = requires(T value) {
    ReadAttribute({}, value);
};

// ---- Reading

// Returns false when the attribute is missing or unreadable; `result` then holds a default value.
template <class T>
bool TryGetAttrValue(Engine::XmlNode node, std::string_view name, T& result) {
    result = T();
    if constexpr (std::is_same_v<T, Engine::SystemLanguage>) result = T::Unknown;
    std::optional<std::string_view> text = node.Attribute(name);
    return text && ReadAttribute(*text, result);
}
template <AttributeValue T>
T GetAttrValue(Engine::XmlNode node, std::string_view name, const T& otherwise) {
    T result;
    return TryGetAttrValue(node, name, result) ? result : otherwise;
}
inline std::string GetAttrValue(Engine::XmlNode node, std::string_view name, const char* otherwise) {
    return std::string(node.Attribute(name).value_or(otherwise));
}
// Throws when the attribute is missing or empty.
std::string GetNotEmptyStringAttr(Engine::XmlNode node, std::string_view name);

// Replaces an attribute's value by the result of `map`. False when the attribute is missing or unreadable; it
// then stays as it is. Flags become "True" and "False".
template <class T, class F>
bool TryChangeAttr(Engine::XmlNode node, std::string_view name, const F& map) {
    T value;
    if (!TryGetAttrValue(node, name, value)) return false;
    std::string text = AttributeText(map(value));
    if constexpr (std::is_same_v<T, bool>) text[0] = text[0] == 't' ? 'T' : 'F';
    node.SetAttribute(name, text);
    return true;
}

template <AttributeValue T>
std::vector<T> LoadNodeList(Engine::XmlNode node, std::string_view name, std::string_view attribute,
                            const T& otherwise) {
    std::vector<T> list;
    for (Engine::XmlNode child : node.Children(name))
        list.push_back(GetAttrValue(child, attribute, otherwise));
    return list;
}
// For texts: throws when a child's attribute is missing or empty.
std::vector<std::string> LoadNodeList(Engine::XmlNode node, std::string_view name,
                                      std::string_view attribute);
// Makes an object for each child with the factory, and calls its Load. The factory gets the number of objects
// so far; when it returns an empty pointer or optional, the child is skipped.
template <std::invocable<size_t> F>
auto LoadNodeList(Engine::XmlNode node, std::string_view name, const F& factory) {
    std::vector<std::invoke_result_t<F, size_t>> list;
    for (Engine::XmlNode child : node.Children(name)) {
        auto item = factory(list.size());
        if constexpr (requires { item->Load(child); }) {
            if (!item) continue;
            item->Load(child);
        } else {
            item.Load(child);
        }
        list.push_back(std::move(item));
    }
    return list;
}

// Reads elements such as <food name="tea" value="3"/> into a map. A missing or empty name throws. Of several
// equal names the last one counts.
template <AttributeValue T>
Engine::OrderedMap<std::string, T> LoadNodeDict(Engine::XmlNode node, std::string_view name,
                                                const T& otherwise) {
    Engine::OrderedMap<std::string, T> map;
    for (Engine::XmlNode child : node.Children(name))
        map.Set(GetNotEmptyStringAttr(child, "name"), GetAttrValue(child, "value", otherwise));
    return map;
}
template <std::invocable<const std::string&> F>
auto LoadNodeDict(Engine::XmlNode node, std::string_view name, const F& factory) {
    Engine::OrderedMap<std::string, std::invoke_result_t<F, const std::string&>> map;
    for (Engine::XmlNode child : node.Children(name)) {
        std::string key = GetNotEmptyStringAttr(child, "name");
        auto item = factory(key);
        item.Load(child);
        map.Set(key, std::move(item));
    }
    return map;
}

Engine::Vec2 CreateVectorFromNode(Engine::XmlNode node);  // reads "x" and "y"

// Reads an object from a document. A root element with another name than "root" counts as absent.
template <class T>
T LoadAs(const Engine::XmlDocument& document) {
    T instance;
    Engine::XmlNode root = document.Root();
    instance.Load(root.Name() == "root" ? root : Engine::XmlNode());
    return instance;
}

// ---- Writing

template <AttributeValue T>
void AddAttrValue(Engine::XmlNode element, std::string_view name, const T& value) {
    element.RemoveAttribute(name);  // so that attributes stand in the order in which they were added
    element.SetAttribute(name, AttributeText(value));
}
inline void AddAttrValue(Engine::XmlNode element, std::string_view name, const char* value) {
    AddAttrValue(element, name, std::string(value));
}
template <AttributeValue T>
void AddNonDefaultValue(Engine::XmlNode element, std::string_view name, const T& value,
                        const std::type_identity_t<T>& defaultValue) {
    if (value != defaultValue) AddAttrValue(element, name, value);
}

template <AttributeValue T>
void SaveNodeList(Engine::XmlNode element, std::string_view name, std::string_view attribute,
                  const std::vector<T>& list) {
    for (const T& item : list) AddAttrValue(element.Add(name), attribute, item);
}
template <class T>
void SaveNodeList(Engine::XmlNode element, std::string_view name, const std::vector<T>& list) {
    for (const T& item : list) item.Save(element.Add(name));
}
template <class M>
void SaveNodeDict(Engine::XmlNode element, std::string_view name, const M& map) {
    for (const auto& [key, item] : map) {
        Engine::XmlNode child = element.Add(name);
        AddAttrValue(child, "name", key);
        if constexpr (AttributeValue<typename M::mapped_type>)
            AddAttrValue(child, "value", item);
        else
            item.Save(child);
    }
}

void SaveVectorToNode(const Engine::Vec2& vector, Engine::XmlNode element);

template <class T>
Engine::XmlDocument CreateFrom(const T& instance) {
    Engine::XmlDocument document;
    instance.Save(document.MakeRoot("root"));
    return document;
}

}  // namespace Tarvik
