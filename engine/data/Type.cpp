/*
 * Builds the descriptions of classes and keeps them in one registry. The first TypeOf for a class
 * calls Detail::NewType, which runs the class's describe function on a new Type, checks the fields
 * and files the result by C++ type. Types::Name then gives it a name for files, and only classes
 * named this way can be found by name or listed.
 */
#include "engine/data/Type.h"

#include <mutex>
#include <set>
#include <tuple>

#include "engine/core/Error.h"

namespace Engine {

Field& Field::Format(std::string_view format) {
    return FormatName = format, *this;
}
Field& Field::KeyFormat(std::string_view format) {
    return KeyFormatName = format, *this;
}
Field& Field::Parent(std::string_view element) {
    return ParentName = element, *this;
}
Field& Field::Json(std::string_view name) {
    return JsonName = name, *this;
}
Field& Field::JsonOnly() {
    return InXml = false, *this;
}
Field& Field::Required() {
    return IsRequired = true, *this;
}
Field& Field::Count(size_t least, size_t most) {
    return LeastCount = least, MostCount = most, *this;
}

Field& Field::Versions(int introducedIn, int deprecatedAfter) {
    Config.IntroducedIn = introducedIn;
    Config.DeprecatedAfter = deprecatedAfter;
    return *this;
}
Field& Field::Position(int position) {
    return Config.Position = position, *this;
}
Field& Field::StoredInParent() {
    return Config.StoredInParent = true, *this;
}
Field& Field::KeepDefault() {
    return Config.Mode = SerializationMode::AlwaysUseDefaultValue, *this;
}
Field& Field::Access(std::string_view rule) {
    return Config.AccessRule = rule, *this;
}
Field& Field::Custom(ConfigRules::CustomValue value) {
    return Config.CustomValues.push_back(std::move(value)), *this;
}
Field& Field::Custom(ConfigRules::CustomRange range) {
    return Config.CustomRanges.push_back(range), *this;
}

bool Type::Is(const Type& other) const {
    for (const Type* type = this; type; type = type->Base)
        if (type == &other) return true;
    return false;
}

// Returns the first match, as RefuseDoubles lets a name occur twice when the parent or JSON name
// differs.
const Field* Type::Find(std::string_view field) const {
    for (const Field& each : Fields)
        if (each.Name == field) return &each;
    return nullptr;
}

Field& Type::Add(std::string_view name, const ValueType& value, size_t offset) {
    // Fields is a deque, so the returned reference stays valid while more fields are added.
    Field& field = Fields.emplace_back();
    field.Name = name;
    field.Value = &value;
    field.Offset = offset;
    return field;
}

void Type::Inherit(const Type& base, size_t offset) {
    Base = &base;
    // These are copies, so the base must be fully described by now; TypeOf in Fields::Base sees to
    // that. A field at 8 in a base that lies at 16 gets the offset 24.
    for (const Field& inherited : base.Fields) {
        Fields.push_back(inherited);
        Fields.back().Offset += offset;
    }
    // Overwrites earlier settings, so a Describe with its own element name or version calls
    // Element after Base.
    ElementName = base.ElementName;
    Version = base.Version;
    if (base.IndexOffset) IndexOffset = *base.IndexOffset + offset;
}

namespace {

// Types are held by pointer, so references from TypeOf survive a rehash. ByName and Named have no
// lock: add names before other threads look them up.
struct Registry {
    std::mutex Lock;  // for `ById`: a class is described when it is first used, which can be on any thread
    std::unordered_map<std::type_index, std::unique_ptr<Type>> ById;
    std::unordered_map<std::string, const Type*> ByName;
    std::vector<const Type*> Named;
};

Registry& All() {
    // Made at first use, so that static initialisers can register classes in any order, and kept
    // until the process ends.
    static auto* registry = new Registry;
    return *registry;
}

// Fields clash only when name, parent and JSON name all agree. Inherited fields count too.
void RefuseDoubles(const Type& type) {
    std::set<std::tuple<std::string_view, std::string_view, std::string_view>> names;
    for (const Field& field : type.Fields)
        if (!names.emplace(field.Name, field.ParentName, field.JsonName).second)
            throw Error("The field \"" + field.Name + "\" of " + ReadableName(type.Id.name()) +
                        " is described twice");
}

}  // namespace

Type& Detail::NewType(std::type_index id, void (*describe)(Type&)) {
    auto made = std::make_unique<Type>(id);
    describe(*made);  // may call NewType for other classes, so the lock comes after it
    RefuseDoubles(*made);
    std::lock_guard lock(All().Lock);
    return *(All().ById[id] = std::move(made));
}

void Types::Name(Type& type, std::string_view name) {
    // An existing entry stays: the same class under the same name is ignored, another class
    // throws.
    auto [at, added] = All().ByName.emplace(name, &type);
    if (at->second != &type) throw Error("Two classes are called \"" + std::string(name) + "\"");
    if (!added) return;
    type.Name = name;
    All().Named.push_back(&type);
}

// From "FoodPlace, Tarvik::GraphicsOrderer" the first call takes "FoodPlace" and its comma, the
// second "GraphicsOrderer". Without a space or colon, npos + 1 is 0 and the name stays whole.
std::string_view Types::NextName(std::string_view& names) {
    std::string_view name = names.substr(0, names.find(','));
    names.remove_prefix(std::min(names.size(), name.size() + 1));
    return name.substr(name.find_last_of(" :") + 1);
}

const Type* Types::Find(std::string_view name) {
    auto at = All().ByName.find(std::string(name));
    return at == All().ByName.end() ? nullptr : at->second;
}

// Describes nothing itself: the result is nullptr until TypeOf has run for the class.
const Type* Types::Find(std::type_index id) {
    std::lock_guard lock(All().Lock);
    auto at = All().ById.find(id);
    return at == All().ById.end() ? nullptr : at->second.get();
}

std::vector<const Type*> Types::DerivedFrom(const Type& base) {
    return LookupTypes([&](const Type& type) { return type.Is(base); });
}

std::vector<const Type*> Types::LookupTypes(const std::function<bool(const Type&)>& condition) {
    std::vector<const Type*> found;
    for (const Type* type : All().Named)
        if (condition(*type)) found.push_back(type);
    return found;
}

std::string Types::NameOf(std::type_index id) {
    const Type* type = Find(id);
    return type && !type->Name.empty() ? type->Name : ReadableName(id.name());
}

std::string NearestName(std::string_view wrong, const std::vector<std::string>& known) {
    std::string best;
    // For nine letters the limit is 9 / 3 + 2 = 5, so up to 4 differences pass.
    size_t least = wrong.size() / 3 + 2;  // a name with this many differences or more is no help
    for (const std::string& name : known) {
        // row[j] is the cost of turning the letters of `wrong` read so far into the first j
        // letters of `name`.
        std::vector<size_t> row(name.size() + 1);
        for (size_t i = 0; i < row.size(); ++i) row[i] = i;
        for (size_t i = 0; i < wrong.size(); ++i) {
            size_t diagonal = row[0]++;
            for (size_t j = 0; j < name.size(); ++j) {
                size_t changed = diagonal + (std::tolower(wrong[i]) != std::tolower(name[j]));
                // Saved before it is overwritten: the next line needs it for dropping a letter,
                // the next j as its diagonal.
                diagonal = row[j + 1];
                row[j + 1] = std::min({changed, row[j] + 1, diagonal + 1});
            }
        }
        if (row.back() < least) least = row.back(), best = name;
    }
    return best;
}

}  // namespace Engine
