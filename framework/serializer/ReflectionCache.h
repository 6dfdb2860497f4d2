// The XML form of each config record, worked out once from its description.
#pragma once

#include "engine/data/Type.h"

namespace Tarvik {

NAMED_ENUM(PropertyType, SimpleValue = 0, SimpleValueList = 1, SimpleValueDict = 2, SimpleValueHashSet = 3,
           ComplexObject = 4, ComplexObjectList = 5, ComplexObjectDict = 6, ComplexObjectHashSet = 7,
           LegacyComplex = 8, LegacyComplexList = 9)

class ParseableConfigInfo;

struct ParseablePropertyInfo {
    const Engine::Field* Field = nullptr;
    Tarvik::PropertyType PropertyType = Tarvik::PropertyType::SimpleValue;
    int ImplementationVersion = 0;
    std::vector<std::string> DefaultValuesFormat;  // texts of the default values
    // The record class of the value, or of the items of a collection; nullptr for simple values.
    const ParseableConfigInfo* Record = nullptr;

    bool IsCollection() const {
        return PropertyType != Tarvik::PropertyType::SimpleValue &&
               PropertyType != Tarvik::PropertyType::ComplexObject &&
               PropertyType != Tarvik::PropertyType::LegacyComplex;
    }
    // Whether the property's records read and write themselves.
    bool IsLegacy() const { return PropertyType >= Tarvik::PropertyType::LegacyComplex; }
    // Whether the collection's items stand together inside an element, which bears the field's `ParentName`.
    // Those of a set never do.
    bool HasContainer() const;
    const std::string& ElementName() const { return HasContainer() ? Field->ParentName : Field->Name; }

    bool NeedToParse(int version) const { return !IsDeprecatedAfter(version) && IsAvailableIn(version); }
    bool IsDeprecatedAfter(int version) const;
    bool IsAvailableIn(int version) const { return version >= Field->Config.IntroducedIn; }
    std::string ToString() const;
};

class ParseableConfigInfo {
public:
    const Engine::Type& Type;
    const std::string NodeName;  // the element's name where the record is a document's root

    // Sorted by the version that introduced them, except for LegacyProperties.
    std::vector<ParseablePropertyInfo> SimpleProperties, ComplexProperties, DataStructureProperties,
        LegacyProperties;
    // ConfigRules::Position of the written elements, by name; empty when all are 0.
    std::unordered_map<std::string, int> NodePositions;

    explicit ParseableConfigInfo(const Engine::Type& type);
    int Version() const { return Type.Version; }
    const ParseablePropertyInfo* FindAttribute(std::string_view name) const {
        auto found = _attributes.find(name);
        return found == _attributes.end() ? nullptr : found->second;
    }

private:
    friend struct ReflectionCache;
    void AddPropertyInfo(ParseablePropertyInfo info);
    void SortProperties();

    std::unordered_map<std::string_view, const ParseablePropertyInfo*> _attributes;
};

// The type inside a `ValueKind::Optional` or `ValueKind::Owner`; other types are returned as they are.
const Engine::ValueType& HeldType(const Engine::ValueType& type);

struct ReflectionCache {
    // Can be called from any thread.
    static const ParseableConfigInfo& GetImplementationInfo(const Engine::Type& type);
};

}  // namespace Tarvik
