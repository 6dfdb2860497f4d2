/*
 * Fills a record from an XML element by walking the record's cached description. ParseRecord
 * checks the version, then handles attributes, child records, collections and legacy records in
 * turn, and runs the record's AfterParsing hook last. ParseItem reads one value of any supported
 * kind and calls ParseRecord again for nested records, so the recursion follows the nesting of the
 * XML. Versions are checked for each record that ParseRecord reads, not once for the document.
 */
#include "framework/serializer/CustomXmlParser.h"

#include "framework/logger/Log.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/serializer/ReflectionCache.h"
#include "framework/utils/Numbers.h"

namespace Tarvik {

using namespace Engine;

namespace {

// Declared early because ParseItem and ParseRecord call each other.
bool ParseRecord(const ParseableConfigInfo& info, void* config, XmlNode element, int sequencePosition);

// The place that a value is read from: a record from `Element`, a simple value from the element's attribute
// with the name `Attribute`.
struct Source {
    // ParseCollection reuses one Source for all its items and changes only the element and the
    // position, which its callback sees by reference.
    XmlNode Element;
    std::string_view Attribute;
    std::string_view Format;
    const ParseablePropertyInfo& Property;
    int SequencePosition = 0;
};

// Returns false when a simple value is missing or empty.
bool ParseItem(const ValueType& type, void* value, const Source& from) {
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum: {
            std::string_view text = from.Element.Attribute(from.Attribute).value_or("");
            // An empty text never reaches ParseValue here, so the IfEmpty value of an enumeration
            // plays no part for attributes.
            if (!text.empty()) ParseValue(type, text, from.Format, value);
            return !text.empty();
        }
        case ValueKind::Record:
            // Legacy records read themselves through their own LoadXml and get neither the version
            // check nor a sequence position from here.
            if (from.Property.IsLegacy())
                from.Property.Record->Type.LoadXml(value, from.Element);
            else
                ParseRecord(*from.Property.Record, value, from.Element, from.SequencePosition);
            return true;
        // The optional supplies the storage, and the callback fills it from the same source. A
        // missing or empty attribute makes the callback return false.
        case ValueKind::Optional: {
            auto fill = [&](void*, void* item) { return ParseItem(*type.Item(), item, from); };
            return type.Add(value, std::ref(fill));
        }
        case ValueKind::Owner: {
            const Type& record = from.Property.Record->Type;
            // The record must be made before it can be filled, and its type comes from the
            // property's description, not from the XML.
            void* made = type.Make(value, record);
            if (!made) throw Error("A " + Types::NameOf(record.Id) + " can't be made");
            return ParseItem(*type.Item(), made, from);
        }
        default:
            return false;
    }
}

void ParseCollection(const ParseablePropertyInfo& property, void* collection, XmlNode element) {
    const Field& field = *property.Field;
    const ValueType& type = *field.Value;
    // Cleared even if the XML has no items, so defaults in a list or map don't survive parsing. A
    // missing attribute or child record, by contrast, leaves its field alone.
    type.Clear(collection);
    XmlNode container = property.HasContainer() ? element.Child(field.ParentName) : element;
    bool isMap = type.Kind == ValueKind::Map;
    Source source{{}, "value", field.FormatName, property};
    auto fill = [&](void* key, void* item) {
        const std::string_view name = source.Element.Attribute("name").value_or("");
        // Lists pass no key. For a map, an empty or unknown name drops the whole item before its
        // value is read.
        if (key && !ParseKey(*type.Key(), name, field.KeyFormatName, key)) return false;
        return ParseItem(*type.Item(), item, source);
    };
    for (XmlNode each : container.Children(field.Name)) {
        source.Element = each;
        size_t before = isMap ? type.Count(collection) : 0;
        if (!type.Add(collection, std::ref(fill))) continue;
        // Add has accepted the item but the map hasn't grown, so the key was there already. The
        // count must be taken before Add for this to work.
        if (isMap && type.Count(collection) == before)
            throw Error("line " + ToText(each.Line()) + ": \"" +
                        std::string(each.Attribute("name").value_or("")) + "\" stands twice in " +
                        field.Name);
        // Only accepted list items move the position on: three records get 0, 1 and 2. Items of a
        // map all get 0.
        if (!isMap) ++source.SequencePosition;
    }
}

bool ParseRecord(const ParseableConfigInfo& info, void* config, XmlNode element, int sequencePosition) {
    int version = CustomXmlParser::ParseVersionFromXml(element);
    // Must come before the first write to the record, because callers rely on a refused record
    // staying unchanged.
    if (version > info.Version()) {
        Log::TraceErrorFormat(LogTag::Utils,
                              "ReflectingParser: Version of '{0}' is {1}, which, max supported is {2}",
                              Types::NameOf(info.Type.Id), version, info.Version());
        return false;
    }
    // IndexOffset is a byte offset from the start of the record and must point to an int32_t.
    // Attributes are read later, so one for the same field would replace the position.
    if (info.Type.IndexOffset)
        *reinterpret_cast<int32_t*>(static_cast<char*>(config) + *info.Type.IndexOffset) = sequencePosition;

    // Walks the attributes that are present, not the fields, which is why absent ones keep their
    // defaults. Names without a matching field are skipped silently.
    for (const XmlAttribute& attribute : element.Attributes()) {
        const ParseablePropertyInfo* simple = info.FindAttribute(attribute.Name);
        if (!simple || attribute.Value.empty() || !simple->NeedToParse(version)) continue;
        const Field& field = *simple->Field;
        // These two kinds hold their value indirectly, so ParseItem has to create the inner value
        // first. Other kinds are written in place.
        if (field.Value->Kind == ValueKind::Optional || field.Value->Kind == ValueKind::Owner)
            ParseItem(*field.Value, field.In(config), {element, field.Name, field.FormatName, *simple});
        else
            ParseValue(*field.Value, attribute.Value, field.FormatName, field.In(config));
    }
    for (const ParseablePropertyInfo& complex : info.ComplexProperties) {
        const Field& field = *complex.Field;
        XmlNode child = complex.NeedToParse(version) ? element.Child(field.Name) : XmlNode();
        if (!child) continue;
        // Clearing only after the child is found keeps the default of an absent record, yet stops
        // old content from mixing with what is read.
        field.Value->Clear(field.In(config));
        ParseItem(*field.Value, field.In(config), {child, {}, {}, complex});
    }
    for (const ParseablePropertyInfo& collection : info.DataStructureProperties)
        if (collection.NeedToParse(version))
            ParseCollection(collection, collection.Field->In(config), element);
    for (const ParseablePropertyInfo& legacy : info.LegacyProperties) {
        const Field& field = *legacy.Field;
        if (!legacy.NeedToParse(version)) continue;
        // With StoredInParent the legacy record has no element of its own and reads from the one
        // that holds its owner's fields.
        XmlNode source = field.Config.StoredInParent ? element : element.Child(field.Name);
        if (!source) continue;
        field.Value->Clear(field.In(config));
        ParseItem(*field.Value, field.In(config), {source, {}, {}, legacy});
    }
    // Runs once all fields are set. Nested records read by ParseRecord have finished their own
    // hooks by then.
    if (info.Type.AfterParsing) info.Type.AfterParsing(config);
    return true;
}

}  // namespace

bool CustomXmlParser::ParseConfig(const Type& type, void* config, XmlNode element, int sequencePosition) {
    if (element)
        return ParseRecord(ReflectionCache::GetImplementationInfo(type), config, element, sequencePosition);
    Log::TraceError(LogTag::Utils, "ReflectingParser: Cannot parse config.'");
    return false;
}

int CustomXmlParser::ParseVersionFromXml(XmlNode element) {
    int32_t version = 0;
    // Without the attribute the version is 0, matching the serializer, which writes the attribute
    // only for versions above 0.
    if (auto text = element.Attribute(VersionAttributeName)) TrySafeParseToInt(*text, version);
    return version;
}

// A root with the wrong name becomes an empty node, which ParseConfig then reports in the same way
// as an absent element.
XmlNode CustomXmlParser::RootFor(const Type& type, const XmlDocument& document) {
    XmlNode root = document.Root();
    return root.Name() == ReflectionCache::GetImplementationInfo(type).NodeName ? root : XmlNode();
}

}  // namespace Tarvik
