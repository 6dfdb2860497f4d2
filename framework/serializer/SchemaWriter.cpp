/*
 * Writes XML Schema texts: one with the shared simple types, and one for a given root record.
 * Writer walks the descriptions from ReflectionCache, and asking it for the name of a record or
 * enum also writes that type if it is new, so the root pulls in what it needs by recursion. Simple
 * fields become attributes, other kinds child elements. Names such as "flag" and "whole" are
 * defined in BaseSchema alone, so both halves must agree on them.
 */
#include "framework/serializer/SchemaWriter.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/serializer/CustomXmlParser.h"
#include "framework/serializer/ReflectionCache.h"
#include "framework/utils/TimeDelta.h"

namespace Tarvik {

using namespace Engine;

namespace {

XmlNode MakeSchema(XmlDocument& document) {
    XmlNode schema = document.MakeRoot("xs:schema");
    schema.SetAttribute("xmlns:xs", "http://www.w3.org/2001/XMLSchema");
    return schema;
}

XmlNode Add(XmlNode parent, std::string_view element, std::string_view name = {}) {
    XmlNode added = parent.Add(element);
    if (!name.empty()) added.SetAttribute("name", name);
    return added;
}

// The type also allows an empty text, which counts as no value.
void AddSimpleType(XmlNode schema, std::string_view name, const std::string& pattern) {
    // The token base trims the text and shrinks runs of spaces to one before the pattern is tried
    // against the whole of it. The brackets make the question mark cover all alternatives: "a|b"
    // becomes "(a|b)?".
    XmlNode restriction = Add(schema, "xs:simpleType", name).Add("xs:restriction");
    restriction.SetAttribute("base", "xs:token");
    restriction.Add("xs:pattern").SetAttribute("value", "(" + pattern + ")?");
}

// "Best" becomes "[Bb][Ee][Ss][Tt]".
std::string InAnyCase(std::string_view name) {
    std::string pattern;
    for (char letter : name) {
        std::string both = ToUpper({&letter, 1}) + ToLower({&letter, 1});
        pattern += both[0] == both[1] ? both.substr(1) : "[" + both + "]";
    }
    return pattern;
}

std::string PatternOf(const EnumTable& names) {
    // Numbers pass as well as names, and several can be joined by commas. With the names Foo and
    // Bar, "Foo, Bar" and "Foo,-1" match, but "Foo Bar" does not.
    std::string one = "-?[0-9]+";
    for (const EnumTable::Row& row : names.Rows)
        one += "|" + (names.InConfigs == EnumTable::AsDeclared ? row.Name : InAnyCase(row.Name));
    return "(" + one + ")( ?, ?(" + one + "))*";
}

class Writer {
public:
    std::string Write(const Type& root) {
        const ParseableConfigInfo& info = ReflectionCache::GetImplementationInfo(root);
        Add(_schema, "xs:element", info.NodeName).SetAttribute("type", NameOf(info));
        return _document.ToText();
    }

private:
    // The name of the class's type in the schema. The type is written when it is first needed.
    std::string NameOf(const ParseableConfigInfo& info) {
        std::string& known = _names[&info.Type];
        if (!known.empty()) return known;
        // The name is stored before the fields are written. A record that holds itself, directly
        // or through others, then finds its name above and the recursion ends.
        std::string name = known = NewName(info.Type.Id);
        WriteRecord(info, Add(_schema, "xs:complexType", name));
        return name;
    }
    std::string NameOf(const ValueType& type, std::string_view format) {
        if (type.Kind == ValueKind::Optional) return NameOf(*type.Item(), format);
        if (type.Kind == ValueKind::Enum) {
            std::string& known = _names[&type];
            if (known.empty()) AddSimpleType(_schema, known = NewName(type.Id), PatternOf(*type.Names()));
            return known;
        }
        std::type_index id = type.Id;
        if (id == typeid(bool)) return "flag";
        if (id == typeid(float)) return "number";
        if (id == typeid(DateTime)) return "date";
        if (id == typeid(TimeDelta))
            return format == TimeDeltaFormat::Complex || format == TimeDeltaFormat::ComplexSeconds
                       ? "duration"
                       : "number";
        bool isWhole = id == typeid(int32_t) || id == typeid(uint32_t) || id == typeid(int64_t) ||
                       id == typeid(uint64_t);
        if (!isWhole) return "xs:string";
        return format == WholeFormat::Positive ? "positive" : "whole";
    }
    // Two classes with the same name in different namespaces get different type names.
    std::string NewName(std::type_index id) {
        std::string name = ReadableName(id.name());
        name = name.substr(name.rfind(':') + 1);
        std::erase_if(name, [](unsigned char c) { return !std::isalnum(c) && c != '_'; });
        // The second class called Item becomes "Item.2". Dots were just stripped from the names,
        // so the suffix cannot clash with another class's name.
        int count = ++_taken[name];
        return count == 1 ? name : name + "." + ToText(count);
    }

    void WriteRecord(const ParseableConfigInfo& info, XmlNode type) {
        // XML Schema wants the choice before the attributes of a complex type, and xs:anyAttribute
        // after them.
        XmlNode children = AnyOf(type);
        // Several lists can share one element around their items.
        OrderedMap<std::string, std::vector<const ParseablePropertyInfo*>> elements;
        for (const auto* properties :
             {&info.ComplexProperties, &info.DataStructureProperties, &info.LegacyProperties})
            for (const ParseablePropertyInfo& property : *properties)
                elements[property.ElementName()].push_back(&property);
        for (const auto& [name, properties] : elements) {
            if (!properties[0]->HasContainer()) {
                WriteElement(*properties[0], children);
                continue;
            }
            XmlNode items = AnyOf(Add(children, "xs:element", name).Add("xs:complexType"));
            for (const ParseablePropertyInfo* property : properties) WriteElement(*property, items);
        }
        for (const ParseablePropertyInfo& simple : info.SimpleProperties)
            WriteAttribute(type, simple.Field->Name, *simple.Field->Value, simple.Field->FormatName);
        // No field describes the version attribute, so it is declared here; otherwise a file that
        // bears one would be refused.
        Add(type, "xs:attribute", CustomXmlParser::VersionAttributeName).SetAttribute("type", "whole");
        // A field stored in its parent gets no element, and the attributes it uses are not known
        // here, so undeclared attributes pass unchecked in such a record.
        if (std::ranges::any_of(info.LegacyProperties,
                                [](const auto& legacy) { return legacy.Field->Config.StoredInParent; }))
            type.Add("xs:anyAttribute").SetAttribute("processContents", "skip");
    }

    static XmlNode AnyOf(XmlNode type) {
        // Children may come in any order and number, so a missing field or a second list item is
        // no fault, while an unknown name is.
        XmlNode choice = type.Add("xs:choice");
        choice.SetAttribute("minOccurs", "0");
        choice.SetAttribute("maxOccurs", "unbounded");
        return choice;
    }

    void WriteAttribute(XmlNode type, std::string_view name, const ValueType& value,
                        std::string_view format) {
        Add(type, "xs:attribute", name).SetAttribute("type", NameOf(value, format));
    }

    void WriteElement(const ParseablePropertyInfo& property, XmlNode parent) {
        const Field& field = *property.Field;
        if (field.Config.StoredInParent) return;
        XmlNode element = Add(parent, "xs:element", field.Name);
        bool hasKey = field.Value->Kind == ValueKind::Map;
        if (property.IsLegacy()) return element.SetAttribute("type", "xs:anyType");
        // The record's own type is enough unless a map's key needs a "name" attribute that the
        // record lacks. The extension below adds it; for a record that has one, this would declare
        // the attribute twice, which XML Schema forbids.
        if (property.Record && (!hasKey || property.Record->FindAttribute("name")))
            return element.SetAttribute("type", NameOf(*property.Record));

        XmlNode type = element.Add("xs:complexType");
        if (property.Record) {
            type = type.Add("xs:complexContent").Add("xs:extension");
            type.SetAttribute("base", NameOf(*property.Record));
        } else {
            WriteAttribute(type, "value", *field.Value->Item(), field.FormatName);
        }
        if (hasKey) WriteAttribute(type, "name", *field.Value->Key(), field.KeyFormatName);
    }

    XmlDocument _document;
    // Members are initialised in the order of their declaration, so _document has to stand before
    // _schema.
    XmlNode _schema = MakeSchema(_document);
    // Keyed by the address of a record's Type or of an enum's ValueType.
    std::unordered_map<const void*, std::string> _names;
    std::unordered_map<std::string, int> _taken;
};

}  // namespace

std::string SchemaWriter::BaseSchema() {
    XmlDocument document;
    XmlNode schema = MakeSchema(document);
    const std::string sign = "[+\\-(]?", exponent = "([eE][+\\-]?[0-9]+)?", end = "[+\\-)]?";
    AddSimpleType(schema, "flag", InAnyCase("true") + "|" + InAnyCase("false"));
    // Only zeros may follow the point: "1,000.00" and "(5)" match, "5.5" does not.
    AddSimpleType(schema, "whole", sign + "[0-9][0-9,]*(\\.0*)?" + exponent + end);
    AddSimpleType(schema, "positive", "\\+?[0-9,]*[1-9][0-9,]*");
    AddSimpleType(schema, "number", sign + "([0-9][0-9,]*(\\.[0-9]*)?|\\.[0-9]+)" + exponent + end);
    AddSimpleType(schema, "date", "[0-9]{4}-[0-9]{2}-[0-9]{2}( [0-9]{2}-[0-9]{2})?");
    // Numbers need a unit, apart from a lone 0: "1d 2h" matches, "90" does not.
    AddSimpleType(schema, "duration", "0|(-?[0-9,]*(\\.[0-9]+)?[dhms] ?)+");
    return document.ToText();
}

std::string SchemaWriter::SchemaOf(const Type& root) {
    return Writer().Write(root);
}

}  // namespace Tarvik
