#include "framework/serializer/ReflectionCache.h"

#include <mutex>

#include "framework/logger/Log.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

using namespace Engine;

bool ParseablePropertyInfo::HasContainer() const {
    return !Field->ParentName.empty() && Field->Value->Kind != ValueKind::Set;
}

bool ParseablePropertyInfo::IsDeprecatedAfter(int version) const {
    int last = Field->Config.DeprecatedAfter;
    return last > 0 && last < version;
}

std::string ParseablePropertyInfo::ToString() const {
    return Engine::Format(
        "ParseablePropertyInfo. ConfigName: {0}, PropertyType: {1}, MinVersion: {2}, MaxVersion: {3}, "
        "Implementation: {4}",
        Field->Name, EnumName(PropertyType), Field->Config.IntroducedIn, Field->Config.DeprecatedAfter,
        ImplementationVersion);
}

ParseableConfigInfo::ParseableConfigInfo(const Engine::Type& type)
    : Type(type), NodeName(type.ElementName.empty() ? "error" : type.ElementName) {}

void ParseableConfigInfo::AddPropertyInfo(ParseablePropertyInfo info) {
    switch (info.PropertyType) {
        case PropertyType::SimpleValue:
            return SimpleProperties.push_back(std::move(info));
        case PropertyType::ComplexObject:
            return ComplexProperties.push_back(std::move(info));
        case PropertyType::LegacyComplex:
            return LegacyProperties.push_back(std::move(info));
        default:
            return DataStructureProperties.push_back(std::move(info));
    }
}

void ParseableConfigInfo::SortProperties() {
    for (auto* properties : {&SimpleProperties, &ComplexProperties, &DataStructureProperties})
        std::stable_sort(properties->begin(), properties->end(), [](const auto& a, const auto& b) {
            return a.Field->Config.IntroducedIn < b.Field->Config.IntroducedIn;
        });
    for (const ParseablePropertyInfo& simple : SimpleProperties)
        _attributes.emplace(simple.Field->Name, &simple);

    bool differ = false;
    for (const auto* properties : {&DataStructureProperties, &ComplexProperties, &LegacyProperties})
        for (const ParseablePropertyInfo& property : *properties) {
            const Field& field = *property.Field;
            NodePositions[field.ParentName.empty() ? field.Name : field.ParentName] = field.Config.Position;
            differ |= field.Config.Position != 0;
        }
    if (!differ) NodePositions.clear();
}

const ValueType& HeldType(const ValueType& type) {
    bool holds = type.Kind == ValueKind::Optional || type.Kind == ValueKind::Owner;
    return holds ? HeldType(*type.Item()) : type;
}

namespace {

// Classes that read and write their element themselves only count as records when they have described fields,
// too.
bool IsRecord(const ValueType& type) {
    const Type* record = type.Kind == ValueKind::Record ? type.RecordType(nullptr) : nullptr;
    return record && (!record->LoadXml || !record->Fields.empty());
}

PropertyType KindOfList(const ValueType& item) {
    const Type* record = item.Kind == ValueKind::Record ? item.RecordType(nullptr) : nullptr;
    if (IsRecord(item) && !record->ForceLegacy) return PropertyType::ComplexObjectList;
    return record && record->LoadXml ? PropertyType::LegacyComplexList : PropertyType::SimpleValueList;
}

std::optional<PropertyType> KindOf(const ValueType& type) {
    const ValueType& held = HeldType(type);
    switch (held.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum:
            return PropertyType::SimpleValue;
        case ValueKind::Record:
            return held.RecordType(nullptr)->LoadXml ? PropertyType::LegacyComplex
                                                     : PropertyType::ComplexObject;
        case ValueKind::List:
            if (&held == &type) return KindOfList(HeldType(*type.Item()));
            return std::nullopt;
        case ValueKind::Map:
            if (&held != &type) return std::nullopt;
            return IsRecord(HeldType(*type.Item())) ? PropertyType::ComplexObjectDict
                                                    : PropertyType::SimpleValueDict;
        case ValueKind::Set:
            if (&held != &type) return std::nullopt;
            return IsRecord(HeldType(*type.Item())) ? PropertyType::ComplexObjectHashSet
                                                    : PropertyType::SimpleValueHashSet;
        default:
            return std::nullopt;
    }
}

// The texts of the field's default values. Those of durations are brought into the form that SerializeValue
// writes.
std::vector<std::string> DefaultTexts(const Field& field) {
    std::vector<std::string> texts = field.Config.DefaultTexts;
    if (HeldType(*field.Value).Id == typeid(TimeDelta))
        for (std::string& text : texts)
            text = *SerializeValue(ParseValue<TimeDelta>(text, field.FormatName), field.FormatName);
    return texts;
}

}  // namespace

const ParseableConfigInfo& ReflectionCache::GetImplementationInfo(const Type& type) {
    static auto* known = new std::unordered_map<const Type*, std::unique_ptr<ParseableConfigInfo>>;
    static std::recursive_mutex lock;
    std::lock_guard guard(lock);

    std::unique_ptr<ParseableConfigInfo>& info = (*known)[&type];
    if (info) return *info;
    // Set before its fields are added, because a record can hold records of its own class.
    info = std::make_unique<ParseableConfigInfo>(type);
    for (const Field& field : type.Fields) {
        if (!field.InXml) continue;
        std::optional<PropertyType> kind = KindOf(*field.Value);
        if (!kind) {
            Log::TraceErrorFormat(LogTag::Utils,
                                  "ReflectingParser: Type of property '{0}' in class '{1}' is not supported.",
                                  ReadableName(field.Value->Id.name()), Types::NameOf(type.Id));
            continue;
        }
        ParseablePropertyInfo property{&field, *kind, type.Version, DefaultTexts(field)};
        const ValueType* item = &HeldType(*field.Value);
        if (item->Kind != ValueKind::Record && item->Item()) item = &HeldType(*item->Item());
        if (item->Kind == ValueKind::Record)
            property.Record = &GetImplementationInfo(*item->RecordType(nullptr));
        info->AddPropertyInfo(std::move(property));
    }
    info->SortProperties();
    return *info;
}

}  // namespace Tarvik
