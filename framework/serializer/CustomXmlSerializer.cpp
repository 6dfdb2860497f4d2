/*
 * Writes a record into an XML element by walking the same cached description that the parser uses.
 * Serialize settles the record's version, writes attributes, child records, collections and legacy
 * records, and finally sorts the children. SerializeItem picks the form for each kind of value and
 * comes back to Serialize through SerializeRecord for nested records. Names, formats and version
 * checks must match those in CustomXmlParser, or files no longer read back.
 */
#include "framework/serializer/CustomXmlSerializer.h"

#include "framework/logger/Log.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/serializer/CustomXmlParser.h"
#include "framework/serializer/ReflectionCache.h"
#include "framework/serializer/SerializationContext.h"
#include "framework/utils/Collections.h"

namespace Tarvik {

using namespace Engine;

// The place that a value is written to: a record into `Element`, a simple value into the element's attribute
// with the name `Attribute`.
struct CustomXmlSerializer::Target {
    XmlNode Element;
    std::string_view Attribute;
    std::string_view Format;
    const ParseablePropertyInfo& Property;
    // Items bypass ShouldSkipSimpleValue: a map entry "gem" with the value 0 still gets value="0"
    // and so keeps its key.
    bool IsItem = false;  // a key or item of a collection, which is written even when it is 0 or empty
};

namespace {

// The mode decides first. AlwaysUseDefaultValue writes everything, TrySkipDefaultValue compares
// with the defaults, and what remains falls to the general rule in the last line.
bool ShouldSkipSimpleValue(const ParseablePropertyInfo& property, const ValueType& type, const void* value,
                           const std::optional<std::string>& text) {
    SerializationMode mode = property.Field->Config.Mode;
    if (mode == SerializationMode::AlwaysUseDefaultValue) return false;
    if (mode == SerializationMode::TrySkipDefaultValue) {
        const std::vector<std::string>& defaults = property.DefaultValuesFormat;
        // A list of default texts replaces the general rule: with the single default "1", a 1 is
        // left out and a 0 is written. The comparison uses the formatted text, so the defaults
        // must be in the field's format.
        if (!defaults.empty()) return text && Contains(defaults, *text);
        // Strings don't return here but go on to the general rule, which leaves out empty ones.
        if (type.Id != typeid(std::string)) return type.IsDefault(value);
    }
    return !text || text->empty() || *text == "0" || *text == "0001-01-01 00-00";
}

bool ShouldSkipRecord(const ParseablePropertyInfo& property, const void* value) {
    return property.Field->Config.Mode == SerializationMode::TrySkipDefaultValue &&
           property.Field->Value->IsDefault(value);
}

// Tells an empty holder from one whose record merely has default values. Other kinds are never
// absent.
bool IsAbsent(const ValueType& type, const void* value) {
    return (type.Kind == ValueKind::Optional || type.Kind == ValueKind::Owner) && type.Count(value) == 0;
}

}  // namespace

XmlDocument CustomXmlSerializer::SerializeToNewDocument(const Type& type, const void* config) const {
    XmlDocument document;
    const ParseableConfigInfo& info = ReflectionCache::GetImplementationInfo(type);
    // The root gets the name that the parser later compares with the document's root.
    Serialize(info, config, document.MakeRoot(info.NodeName));
    return document;
}

void CustomXmlSerializer::SerializeToNode(const Type& type, const void* config, XmlNode element) const {
    Serialize(ReflectionCache::GetImplementationInfo(type), config, element);
}

void CustomXmlSerializer::Serialize(const ParseableConfigInfo& info, const void* config,
                                    XmlNode element) const {
    int version = info.Version();
    // The chosen release's version wins, and the record's current version serves for types that
    // the release doesn't list. If the record is at 5 and the release says 3, then cfg_ver is 3
    // and the fields are picked for 3.
    if (_versions) version = _versions->VersionOf(info.Type).value_or(version);
    if (version > 0) element.SetAttribute(CustomXmlParser::VersionAttributeName, ToText(version));

    for (const ParseablePropertyInfo& simple : info.SimpleProperties) {
        const Field& field = *simple.Field;
        // Uses the same test as the parser, with the version just written, so fields that don't
        // belong to that version stay out.
        if (simple.NeedToParse(version))
            SerializeItem(*field.Value, field.In(config), {element, field.Name, field.FormatName, simple});
    }
    for (const ParseablePropertyInfo& complex : info.ComplexProperties) {
        const void* value = complex.Field->In(config);
        // These checks must come before Add. An element added for an absent record would be read
        // back as a record that is present.
        if (!complex.NeedToParse(version) || IsAbsent(*complex.Field->Value, value) ||
            ShouldSkipRecord(complex, value))
            continue;
        SerializeItem(*complex.Field->Value, value, {element.Add(complex.Field->Name), {}, {}, complex});
    }
    for (const ParseablePropertyInfo& collection : info.DataStructureProperties)
        if (collection.NeedToParse(version))
            SerializeCollection(collection, collection.Field->In(config), element);
    for (const ParseablePropertyInfo& legacy : info.LegacyProperties) {
        const Field& field = *legacy.Field;
        const void* value = field.In(config);
        if (!legacy.NeedToParse(version) || IsAbsent(*field.Value, value) || ShouldSkipRecord(legacy, value))
            continue;
        // A record stored in its parent writes straight into the parent's element, so its names
        // share that element with the other fields.
        XmlNode own = field.Config.StoredInParent ? element : element.Add(field.Name);
        SerializeItem(*field.Value, value, {own, {}, {}, legacy});
    }

    // Sorting waits until all children exist. Names without a position count as 0 and so rank
    // level with a child placed at 0.
    if (!info.NodePositions.empty())
        element.SortChildren([&](std::string_view name) {
            auto position = info.NodePositions.find(std::string(name));
            return position == info.NodePositions.end() ? 0 : position->second;
        });
}

void CustomXmlSerializer::SerializeItem(const ValueType& type, const void* value, Target to) const {
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum: {
            std::optional<std::string> text = SerializeValue(type, value, to.Format);
            if (to.IsItem || !ShouldSkipSimpleValue(to.Property, type, value, text))
                to.Element.SetAttribute(to.Attribute, text.value_or(""));
            // A missing text, as for a date before 1900, is written as an empty attribute when the
            // value can't be skipped.
            return;
        }
        case ValueKind::Record:
            return SerializeRecord(*type.RecordType(value), value, to);
        // An empty optional has nothing to visit and so writes nothing. A held value keeps the
        // same target and the same skipping rules.
        case ValueKind::Optional:
            return type.ForEach(
                value, [&](const void*, const void* held) { SerializeItem(*type.Item(), held, to); });
        case ValueKind::Owner:
            // The owner is asked for the type of the record it holds, since that may differ from
            // the declared item type. Without a type, a filled owner is logged and its content
            // isn't written, while an empty one passes silently.
            if (const Type* record = type.RecordType(value))
                return type.ForEach(
                    value, [&](const void*, const void* held) { SerializeRecord(*record, held, to); });
            if (type.Count(value))
                Log::TraceErrorFormat(LogTag::Utils, "CustomXmlSerializer: Cannot find schema for type '{0}'",
                                      ReadableName(type.Item()->Id.name()));
            return;
        default:
            return;
    }
}

void CustomXmlSerializer::SerializeRecord(const Type& type, const void* record, const Target& to) const {
    if (to.Property.IsLegacy())
        type.SaveXml(record, to.Element);
    else
        SerializeToNode(type, record, to.Element);
}

void CustomXmlSerializer::SerializeCollection(const ParseablePropertyInfo& property, const void* value,
                                              XmlNode element) const {
    const Field& field = *property.Field;
    const ValueType& type = *field.Value;
    // Only lists can be dropped when empty. Otherwise an empty collection with the parent name
    // "foods" still leaves an empty foods element.
    bool canSkip =
        type.Kind == ValueKind::List && field.Config.Mode == SerializationMode::TrySkipDefaultValue;
    if (canSkip && type.Count(value) == 0) return;
    XmlNode container = property.HasContainer() ? element.Add(field.ParentName) : element;
    type.ForEach(value, [&](const void* key, const void* item) {
        XmlNode own = container.Add(field.Name);
        // The key goes into the attribute "name" and a simple value into "value", the two names
        // that ParseCollection reads. A record item ignores "value" and puts its fields into the
        // item's element.
        if (key) SerializeItem(*type.Key(), key, {own, "name", field.KeyFormatName, property, true});
        SerializeItem(*type.Item(), item, {own, "value", field.FormatName, property, true});
    });
}

}  // namespace Tarvik
