/*
 * Converts described records to XML and back by walking the fields of a Type, so no record needs
 * code of its own. ReadXml and WriteXml look through Optional wrappers to choose a shape for each
 * field: an attribute, a child element, or repeated elements for containers. ReadItem and
 * WriteItem then handle a single value and call back into ReadXml and WriteXml for nested records.
 * Both directions must choose the same shape and names, so a change to one needs its counterpart
 * in the other.
 */
#include "engine/data/XmlRecord.h"

namespace Engine {

static bool IsSimple(const ValueType& type) {
    return type.Kind == ValueKind::Text || type.Kind == ValueKind::Enum;
}

// ---- Reading -----------------------------------------------------------------------------------------

// A simple item is the attribute "value" of its element, a record the element itself.
static bool ReadItem(XmlNode element, std::string_view attribute, const ValueType& type, void* value,
                     std::string_view format) {
    switch (type.Kind) {
        case ValueKind::Text:
        case ValueKind::Enum: {
            // A missing attribute and an empty one look the same from here on: the result is false
            // and the value isn't touched.
            std::string_view text = element.Attribute(attribute).value_or("");
            return !text.empty() && type.Read(text, format, value);
        }
        case ValueKind::Record:
            ReadXml(element, *type.RecordType(value), value);
            return true;
        case ValueKind::Optional:
            return type.Add(value, [&](void*, void* item) {
                return ReadItem(element, attribute, *type.Item(), item, format);
            });
        case ValueKind::Owner: {
            // No record exists yet that could be asked for its type, hence the null.
            const Type& record = *type.Item()->RecordType(nullptr);
            void* made = type.Make(value, record);
            if (made) ReadXml(element, record, made);
            return made;
        }
        default:
            return false;
    }
}

static void ReadItems(XmlNode element, const Field& field, void* value) {
    const ValueType& type = *field.Value;
    // Comes before the search for elements, so a list with default items ends up empty when the
    // XML has none.
    type.Clear(value);
    // Sets ignore ParentName. WriteXml applies the same rule, and the two must agree or the items
    // aren't found again.
    bool hasParent = !field.ParentName.empty() && type.Kind != ValueKind::Set;
    for (XmlNode each : (hasParent ? element.Child(field.ParentName) : element).Children(field.Name)) {
        size_t before = type.Count(value);
        // Containers without keys pass a null key, and then only the value is read. With a key, an
        // unreadable name ends the item before its value is read.
        bool added = type.Add(value, [&](void* key, void* item) {
            return (!key || ReadItem(each, "name", *type.Key(), key, field.KeyFormatName)) &&
                   ReadItem(each, "value", *type.Item(), item, field.FormatName);
        });
        // An added item that leaves the count as it was has met its own key. With two elements
        // named "gem", the first raises the count from 0 to 1, the second leaves it at 1 and
        // throws. Repeats in sets and lists raise no error.
        if (added && type.Kind == ValueKind::Map && type.Count(value) == before)
            throw Error("line " + std::to_string(each.Line()) + ": \"" +
                        std::string(each.Attribute("name").value_or("")) + "\" stands twice in " +
                        field.Name);
    }
}

void ReadXml(XmlNode element, const Type& type, void* record) {
    for (const Field& field : type.Fields) {
        if (!field.InXml) continue;
        void* value = field.In(record);
        // The unwrapped type only picks the branch. ReadItem still gets the field's full type,
        // because it has to fill the Optional itself.
        const ValueType* inner = field.Value;
        while (inner->Kind == ValueKind::Optional) inner = inner->Item();
        if (IsSimple(*inner)) {
            ReadItem(element, field.Name, *field.Value, value, field.FormatName);
        } else if (inner->Kind == ValueKind::Record || inner->Kind == ValueKind::Owner) {
            // Without the child element nothing is called, so an Optional or Owner isn't given a
            // record.
            if (XmlNode child = element.Child(field.Name)) ReadItem(child, {}, *field.Value, value, {});
        } else {
            ReadItems(element, field, value);
        }
    }
    // Runs after the loop, when the fields are filled and nested records have already had their
    // own AfterReading.
    if (type.AfterReading) type.AfterReading(record);
}

// ---- Writing -----------------------------------------------------------------------------------------

static void WriteItem(XmlNode element, std::string_view attribute, const ValueType& type, const void* value,
                      std::string_view format) {
    if (IsSimple(type))
        element.SetAttribute(attribute, type.Write(value, format));
    else if (type.Kind == ValueKind::Record)
        WriteXml(element, *type.RecordType(value), value);
    else
        type.ForEach(value, [&](const void*, const void* item) {
            WriteItem(element, attribute, *type.Item(), item, format);
        });
}

void WriteXml(XmlNode element, const Type& type, const void* record) {
    for (const Field& field : type.Fields) {
        if (!field.InXml) continue;
        const ValueType& kind = *field.Value;
        const void* value = field.In(record);
        const ValueType* inner = &kind;
        while (inner->Kind == ValueKind::Optional) inner = inner->Item();
        if (IsSimple(*inner)) {
            WriteItem(element, field.Name, kind, value, field.FormatName);
        } else if (inner->Kind == ValueKind::Record || inner->Kind == ValueKind::Owner) {
            // An empty Optional or Owner must not get an element, because ReadXml takes the mere
            // presence of the child as a record. A plain record is always there, so it isn't
            // counted.
            if (kind.Kind == ValueKind::Record || kind.Count(value))
                WriteItem(element.Add(field.Name), {}, kind, value, {});
        } else if (kind.Item()) {
            bool hasParent = !field.ParentName.empty() && kind.Kind != ValueKind::Set;
            // The parent element is written even for an empty list.
            XmlNode parent = hasParent ? element.Add(field.ParentName) : element;
            kind.ForEach(value, [&](const void* key, const void* item) {
                XmlNode each = parent.Add(field.Name);
                if (key) WriteItem(each, "name", *kind.Key(), key, field.KeyFormatName);
                WriteItem(each, "value", *kind.Item(), item, field.FormatName);
            });
        }
    }
}

}  // namespace Engine
