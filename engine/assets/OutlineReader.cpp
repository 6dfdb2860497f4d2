/*
 * Fills the fields of objects from outline values, guided by the descriptions of their types. Each
 * entry is matched to a field by name, and `Read` then converts the value by its kind, calling
 * itself for what lies inside lists, maps and records. Faults are gathered and not thrown, so that
 * one pass finds as many as possible and the rest of the object is still filled. `CheckRequired`
 * has to come after the fields, and `AfterParsing` after both. Assets and templates are looked up
 * by name in `Assets`, which may read further files.
 */
#include "engine/assets/OutlineReader.h"

#include "engine/assets/Asset.h"
#include "engine/assets/Template.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"

namespace Engine {

void Report(const Faults& faults) {
    for (const std::string& fault : faults) Console::Error(fault);
}

void OutlineReader::Fault(int line, const std::string& what) {
    std::string fault = _file.Where(line) + what;
    // Repeated objects report the same fault many times.
    if (std::find(_faults.begin(), _faults.end(), fault) == _faults.end())
        _faults.push_back(std::move(fault));
}

void OutlineReader::UnknownName(int line, std::string_view what, std::string_view wrong,
                                const std::vector<std::string>& known) {
    std::string name = "\"" + std::string(wrong) + "\"",
                text = "there is no " + std::string(what) + " " + name;
    // The name exists but gave nothing usable, so suggesting a similar one would mislead. This
    // happens when an asset is found but is of another class in the same family.
    if (std::find(known.begin(), known.end(), wrong) != known.end())
        return Fault(line, name + " is damaged, or no " + std::string(what));
    std::string near = NearestName(wrong, known);
    if (!near.empty()) {
        text += "; did you mean \"" + near + "\"?";
    } else if (!known.empty() && known.size() <= 12) {
        // Without a similar name the known ones are listed, but not when there are more than 12,
        // which would make the message too long.
        text += ", only ";
        for (size_t i = 0; i < known.size(); ++i) text += (i ? ", " : "") + known[i];
    }
    if (what == "component")
        text += " (the KnownTypes.cpp of a folder makes its classes known, with ADD_TYPES)";
    Fault(line, text);
}

void OutlineReader::ReadFields(const Type& type, void* record, const std::vector<OutlineEntry>& entries) {
    for (const OutlineEntry& entry : entries) ReadField(type, record, entry.Key, entry.Value);
}

void OutlineReader::ReadField(const Type& type, void* record, const std::string& name,
                              const OutlineValue& value) {
    if (const Field* field = type.Find(name)) {
        ReadField(*field, record, value);
        return;
    }
    // The field's names are gathered just for the message; the object stays as it was and reading
    // goes on with the next entry.
    std::vector<std::string> names;
    for (const Field& field : type.Fields) names.push_back(field.Name);
    UnknownName(value.Line, "field of " + Types::NameOf(type.Id) + " called", name, names);
}

bool OutlineReader::ReadField(const Field& field, void* record, const OutlineValue& value) {
    return Read(*field.Value, field.In(record), value, field, field.FormatName);
}

// Returns what the field lacks, worded to follow "needs", or an empty text when its rules are
// kept.
static std::string MissingFrom(const Field& field, const void* at) {
    const ValueType& type = *field.Value;
    switch (type.Kind) {
        case ValueKind::Reference:
            return field.IsRequired && !type.Target(at) ? "a " + WantedName(type) : "";
        case ValueKind::Asset:
            return field.IsRequired && !type.Shared(at) ? "a " + WantedName(type) : "";
        case ValueKind::Text: {
            // "-" is merely a text that isn't empty, so that a field that isn't required passes. A
            // required bool has to be true: "false" gives the answer "true".
            std::string text = field.IsRequired ? type.Write(at, {}) : "-";
            return text.empty() ? "a text" : type.Id == typeid(bool) && text == "false" ? "true" : "";
        }
        case ValueKind::Enum:
            // The values are compared in their written form, as `at` has no type here. A field
            // that still holds the unwanted value is at fault.
            return field.Unwanted && type.Write(at, {}) == type.Names()->Write(*field.Unwanted)
                       ? "another value than " + type.Write(at, {})
                       : "";
        default: {
            // Kinds without items have nothing to count.
            if (!type.Item()) return {};
            // Being required counts as a least count of 1: with `LeastCount` 0 one item is needed,
            // with 3 it stays three.
            size_t count = type.Count(at), least = std::max<size_t>(field.LeastCount, field.IsRequired);
            if (count < least) return "at least " + ToText(uint64_t(least)) + " of these";
            return count > field.MostCount ? "at most " + ToText(uint64_t(field.MostCount)) + " of these"
                                           : "";
        }
    }
}

// Looks at the values in the object and not at what was written, so a default that satisfies the
// rules is enough.
void OutlineReader::CheckRequired(const Type& type, const void* record, int line) {
    for (const Field& field : type.Fields) {
        std::string missing = field.HasRules() ? MissingFrom(field, field.In(record)) : "";
        if (!missing.empty())
            Fault(line, Types::NameOf(type.Id) + " needs " + missing + " for its field " + field.Name);
    }
}

bool OutlineReader::Read(const ValueType& type, void* at, const OutlineValue& written, const Field& field,
                         std::string_view format) {
    // `value` may refer to `store`, which therefore has to live as long as it does.
    OutlineValue store;
    const OutlineValue& value = Evaluate(written, store);
    bool isText = value.Is == OutlineValue::Kind::Text;
    // Returns false so that a case can report and fail in one statement. The message shows the
    // evaluated value but the line where it was written.
    auto misfit = [&](std::string_view expected) {
        Fault(written.Line, field.Name + " can't be " + value.ToText() + ": it is " + std::string(expected));
        return false;
    };

    switch (type.Kind) {
        case ValueKind::Text:
            if (isText && type.Read(value.Text, format, at)) return true;
            return misfit("a " + Types::NameOf(type.Id));
        case ValueKind::Enum: {
            if (isText && type.Read(value.Text, format, at)) return true;
            // "top-left" stands for top_left
            if (isText && type.Read(Replace(value.Text, "-", "_"), format, at)) return true;
            // Neither spelling fits, so the fault offers the names from the enum's table.
            std::vector<std::string> names;
            for (const EnumTable::Row& row : type.Names()->Rows) names.push_back(row.Name);
            UnknownName(written.Line, field.Name, value.ToText(), names);
            return false;
        }
        case ValueKind::Record: {
            // A text in front of the fields would name a class, which is allowed for an `Owner`
            // but not here, where the record's type is already settled.
            if (value.Is != OutlineValue::Kind::Record || !value.Text.empty())
                return misfit("a record, write {key=value key=value}");
            const Type& record = *type.RecordType(at);
            // The record is filled in place, so fields that aren't written keep the values they
            // had.
            ReadFields(record, at, value.Entries);
            CheckRequired(record, at, written.Line);
            if (record.AfterParsing) record.AfterParsing(at);
            return true;
        }
        case ValueKind::List:
        case ValueKind::Set:
            // An empty record is let through and gives an empty list.
            if (isText || (value.Is == OutlineValue::Kind::Record && !value.Entries.empty()))
                return misfit("a list, write [one two]");
            // What is written replaces the default items and isn't added to them.
            type.Clear(at);
            // The result of `Add` is ignored: a faulty item is reported by the inner `Read`, and
            // the items after it are still read.
            for (const OutlineEntry& entry : value.Entries)
                type.Add(at, [&](void*, void* item) {
                    return Read(*type.Item(), item, entry.Value, field, format);
                });
            return true;
        case ValueKind::Map:
            if (value.Is != OutlineValue::Kind::Record) return misfit("a map, write {key=value key=value}");
            type.Clear(at);
            for (const OutlineEntry& entry : value.Entries)
                type.Add(at, [&](void* key, void* item) {
                    // A key is a bare string, so it is wrapped as a value to go through `Read`
                    // like the item. It borrows the item's line for messages and uses the key's
                    // own format. If the key is faulty, the item isn't read.
                    OutlineValue name;
                    name.Text = entry.Key;
                    name.Line = entry.Value.Line;
                    return Read(*type.Key(), key, name, field, field.KeyFormatName) &&
                           Read(*type.Item(), item, entry.Value, field, format);
                });
            return true;
        case ValueKind::Optional:
            type.Clear(at);
            // The value was cleared just before, so "none" leaves it empty. Other values are read
            // as the item itself.
            if (isText && value.Text == "none") return true;
            return type.Add(
                at, [&](void*, void* item) { return Read(*type.Item(), item, value, field, format); });
        case ValueKind::Owner:
            return ReadOwner(type, at, value);
        case ValueKind::Reference:
            if (!isText) return misfit("the name of an object");
            // An empty name or "none" is no fault here; whether the field may stay empty is
            // checked by `CheckRequired`.
            if (value.Text.empty() || value.Text == "none") return type.Point(at, nullptr);
            return Point(type, at, value);
        case ValueKind::Asset:
            if (!isText) return misfit("the name of a " + WantedName(type));
            return ReadAsset(type, at, value);
    }
    return false;
}

// Reads a record such as "{Coins amount=5}" or "Coins".
bool OutlineReader::ReadOwner(const ValueType& type, void* at, const OutlineValue& value) {
    // The old object goes first, so after a failure the field is empty and doesn't keep its
    // default.
    type.Clear(at);
    if (value.Is == OutlineValue::Kind::Text && (value.Text.empty() || value.Text == "none")) return true;
    const Type& wanted = *type.Item()->RecordType(nullptr);
    // "{amount=5}" names no class and makes the declared one, whereas "Coins" and "{Coins
    // amount=5}" both look up Coins. An unknown class leads to the same fault as one that can't be
    // made here.
    const Type* made = value.Text.empty() ? &wanted : Types::Find(value.Text);
    void* record = made ? type.Make(at, *made) : nullptr;
    if (!record) {
        std::vector<std::string> names;
        // Classes that can't be created, such as abstract ones, aren't suggested.
        for (const Type* fit : Types::DerivedFrom(wanted))
            if (fit->Create) names.push_back(fit->Name);
        UnknownName(value.Line, Types::NameOf(wanted.Id), value.Text, names);
        return false;
    }
    ReadFields(*made, record, value.Entries);
    CheckRequired(*made, record, value.Line);
    if (made->AfterParsing) made->AfterParsing(record);
    return true;
}

bool OutlineReader::ReadAsset(const ValueType& type, void* at, const OutlineValue& value) {
    if (value.Text.empty() || value.Text == "none") return type.Share(at, nullptr);
    // Finding the asset may read its file now. The search goes by family, so it can find a data
    // asset of another class; `Share` then refuses it and the fault below is reported.
    if (std::shared_ptr<const Asset> asset = Assets::Current().Find(type.WantedFamily(), value.Text))
        if (type.Share(at, asset)) return true;
    UnknownName(value.Line, WantedName(type), value.Text, Assets::Current().Names(type.WantedFamily()));
    return false;
}

// The fault lists all templates, including those that lack the wanted part.
bool OutlineReader::Point(const ValueType& reference, void* at, const OutlineValue& name) {
    if (PointIntoTemplate(reference, at, name.Text)) return true;
    UnknownName(name.Line, "template with a " + WantedName(reference), name.Text,
                Assets::Current().Names(typeid(Template)));
    return false;
}

bool OutlineReader::PointIntoTemplate(const ValueType& reference, void* at, std::string_view name) {
    auto found = Assets::Current().Find<Template>(name);
    // The reference gets a plain pointer to a part of the template, not a share in the template.
    return found && found->Root() && PointAt(reference, at, *found->Root());
}

// Tries the object, then its components, then its children with all that is below them. The first
// fit wins, so a component on the root is preferred to one on a child.
bool PointAt(const ValueType& reference, void* at, Object& object) {
    if (reference.Point(at, &object)) return true;
    for (const auto& component : object.Components())
        if (reference.Point(at, component.get())) return true;
    for (size_t i = 0; i < object.ChildCount(); ++i)
        if (PointAt(reference, at, *object.Child(i))) return true;
    return false;
}

std::string WantedName(const ValueType& type) {
    std::string name = Types::NameOf(type.Wanted());
    // "Game::Coins" becomes "Coins". Without a colon `rfind` gives `npos`, and adding 1 wraps to
    // 0, which keeps the whole name.
    return name.substr(name.rfind(':') + 1);
}

}  // namespace Engine
