#include "framework/serializer/NewerNames.h"

#include "engine/core/Text.h"
#include "framework/serializer/CustomXmlParser.h"
#include "framework/serializer/ReflectionCache.h"

namespace Tarvik {

using namespace Engine;

namespace {

bool IsKnownValue(const ValueType& type, std::string_view text) {
    const ValueType& held = HeldType(type);
    if (held.Kind != ValueKind::Enum || text.empty()) return true;
    return held.Names()->Read(text, held.Names()->InConfigs == EnumTable::AsDeclared).has_value();
}

using Removed = std::vector<std::string>;

template <class T>
void RemoveAttributes(XmlNode element, Removed& removed, const T& isKnown) {
    std::vector<std::string> newer;
    for (const XmlAttribute& attribute : element.Attributes()) {
        if (isKnown(attribute)) continue;
        newer.emplace_back(attribute.Name);
        removed.push_back(Format("{0} {1}=\"{2}\"", element.Name(), attribute.Name, attribute.Value));
    }
    for (const std::string& name : newer) element.RemoveAttribute(name);
}

void CleanRecord(const ParseableConfigInfo& info, XmlNode element, Removed& removed, const ValueType* key);

void CleanElement(const ParseablePropertyInfo& property, XmlNode element, Removed& removed) {
    if (property.IsLegacy()) return;
    const ValueType& value = *property.Field->Value;
    const ValueType* key = value.Kind == ValueKind::Map ? value.Key() : nullptr;
    if (property.Record) return CleanRecord(*property.Record, element, removed, key);
    RemoveAttributes(element, removed, [&](const XmlAttribute& attribute) {
        if (attribute.Name == "value") return IsKnownValue(*value.Item(), attribute.Value);
        return key && attribute.Name == "name" && IsKnownValue(*key, attribute.Value);
    });
}

void CleanChildren(const std::vector<const ParseablePropertyInfo*>& properties, XmlNode parent,
                   Removed& removed, bool inContainer) {
    std::vector<XmlNode> children;
    for (XmlNode child : parent.Children()) children.push_back(child);
    for (XmlNode child : children) {
        std::vector<const ParseablePropertyInfo*> inIt;
        for (const ParseablePropertyInfo* property : properties)
            if (child.Name() == (inContainer ? property->Field->Name : property->ElementName()))
                inIt.push_back(property);
        if (inIt.empty()) {
            removed.push_back(Format("{0} <{1}>", parent.Name(), child.Name()));
            child.Remove();
        } else if (!inContainer && inIt[0]->HasContainer()) {
            CleanChildren(inIt, child, removed, true);
        } else {
            CleanElement(*inIt[0], child, removed);
        }
    }
}

void CleanRecord(const ParseableConfigInfo& info, XmlNode element, Removed& removed, const ValueType* key) {
    std::vector<const ParseablePropertyInfo*> properties;
    // A field with `StoredInParent` reads this element, too, so unknown attributes stay.
    bool hasGuest = false;
    for (const auto* list : {&info.ComplexProperties, &info.DataStructureProperties, &info.LegacyProperties})
        for (const ParseablePropertyInfo& property : *list) {
            hasGuest |= property.Field->Config.StoredInParent;
            if (!property.Field->Config.StoredInParent) properties.push_back(&property);
        }
    RemoveAttributes(element, removed, [&](const XmlAttribute& attribute) {
        if (const ParseablePropertyInfo* simple = info.FindAttribute(attribute.Name))
            return IsKnownValue(*simple->Field->Value, attribute.Value);
        if (key && attribute.Name == "name") return IsKnownValue(*key, attribute.Value);
        return hasGuest || attribute.Name == CustomXmlParser::VersionAttributeName;
    });
    CleanChildren(properties, element, removed, false);
}

}  // namespace

std::vector<std::string> NewerNames::Remove(const Type& record, XmlNode element) {
    Removed removed;
    CleanRecord(ReflectionCache::GetImplementationInfo(record), element, removed, nullptr);
    return removed;
}

}  // namespace Tarvik
