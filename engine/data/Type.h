// The one description of a class: its name and its fields.
// Scene files, XML, JSON and copies all use it.
//
//     void EnergyInfo::Describe(Fields<EnergyInfo>& f) {
//         f.Value("max_energy",      &EnergyInfo::MaxEnergy);
//         f.Value("add_energy_time", &EnergyInfo::AddEnergyTime).Format("cmplx");
//         f.List ("energy_package",  &EnergyInfo::EnergyPackages);
//     }
#pragma once

#include <atomic>
#include <bit>
#include <deque>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/data/Value.h"

namespace Engine {

class Type;
class XmlNode;

NAMED_ENUM(SerializationMode, NotSpecified = 0, AlwaysUseDefaultValue = 1, TrySkipDefaultValue = 2)
NAMED_ENUM(CustomValueMode, Default = 0, Key = 1, Value = 2)

// A field's settings for config files and their editors.
struct ConfigRules {
    int IntroducedIn = 0, DeprecatedAfter = 0;  // first and last record version with the field; 0: no limit
    int Position = 0;  // sorts the field's element among its siblings, smallest first
    // For a field whose class has `Load` and `Save`: these get the parent record's element instead of one of
    // their own.
    bool StoredInParent = false;
    SerializationMode Mode = SerializationMode::NotSpecified;
    std::vector<std::string> DefaultTexts;
    std::string AccessRule;

    // Hints for editors: what a value names, for example "FoodName", or the range of a number. `Mode` says
    // whether a hint is for the whole value, or for the keys or values in it.
    struct CustomValue {
        std::string Type;
        CustomValueMode Mode = CustomValueMode::Default;
    };
    struct CustomRange {
        float Min, Max, Default;
        CustomValueMode Mode = CustomValueMode::Default;
        bool AllowCustomValues = false;
    };
    std::vector<CustomValue> CustomValues;
    std::vector<CustomRange> CustomRanges;
};

struct Field {
    std::string Name;
    const ValueType* Value = nullptr;
    size_t Offset = 0;

    std::string JsonName;    // empty: the same as Name
    std::string FormatName;  // which text form to use, for types with several
    std::string KeyFormatName;
    std::string ParentName;  // lists and maps in XML: the element around the items
    bool InXml = true;
    bool IsRequired = false;
    size_t LeastCount = 0, MostCount = SIZE_MAX;
    std::optional<int64_t> Unwanted;
    ConfigRules Config;

    Field& Format(std::string_view format);
    Field& KeyFormat(std::string_view format);
    Field& Parent(std::string_view element);
    Field& Json(std::string_view name);
    Field& JsonOnly();
    // For scenes, templates and data assets: the field must hold something. A flag must be true.
    Field& Required();
    Field& Count(size_t least, size_t most = SIZE_MAX);
    // In scenes, templates and data assets: a value that an enumeration field must not have.
    Field& Never(auto value) { return Unwanted = static_cast<int64_t>(value), *this; }

    // For config files: the versions of the record that have the field.
    Field& Versions(int introducedIn, int deprecatedAfter = 0);
    Field& Position(int position);
    Field& StoredInParent();
    Field& KeepDefault();  // in config files, written even when it is 0 or an empty text
    // Config files leave a value out when it equals one of `defaults` or, without any, its type's default.
    Field& SkipDefault(const auto&... defaults) {
        Config.Mode = SerializationMode::TrySkipDefaultValue;
        (Config.DefaultTexts.push_back(DefaultText(defaults)), ...);
        return *this;
    }
    Field& Access(std::string_view rule);
    Field& Custom(ConfigRules::CustomValue value);
    Field& Custom(ConfigRules::CustomRange range);

    bool HasRules() const { return IsRequired || Unwanted || LeastCount > 0 || MostCount < SIZE_MAX; }
    void* In(void* record) const { return static_cast<char*>(record) + Offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }

private:
    template <class V>
    static std::string DefaultText(const V& value) {
        if constexpr (std::is_convertible_v<V, std::string_view>)
            return std::string(std::string_view(value));
        else
            return ValueTypeOf<V>().Write(&value, {});
    }
};

class Type {
public:
    std::string Name;  // the class's name in files; empty when it was never registered
    std::type_index Id;
    const Type* Base = nullptr;
    std::deque<Field> Fields;
    uint32_t Hooks = 0;     // flags of components: `Component::Hook` and `Drawable::IsDrawable`
    const uint32_t Number;  // unique and small, to index tables

    void* (*Create)() = nullptr;  // nullptr if the class is abstract or has no default constructor
    void* (*AsBase)(void*) = nullptr;
    void (*AfterParsing)(void* record) = nullptr;

    // For config records: the name of their element where no field gives it one, the version of their format,
    // and the offset of the field that receives the record's position in its list.
    std::string ElementName;
    int Version = 0;
    std::optional<size_t> IndexOffset;
    // Set for classes that read and write their element themselves, by Load(XmlNode) and Save(XmlNode).
    void (*LoadXml)(void* record, XmlNode element) = nullptr;
    void (*SaveXml)(const void* record, XmlNode element) = nullptr;
    // Lists of this class use LoadXml and SaveXml if ForceLegacy is set or the class has no fields.
    bool ForceLegacy = false;

    explicit Type(std::type_index id) : Id(id), Number(_count++) {}

    bool Is(const Type& other) const;
    const Field* Find(std::string_view field) const;

    Field& Add(std::string_view name, const ValueType& value, size_t offset);
    void Inherit(const Type& base, size_t offset);

private:
    static inline std::atomic<uint32_t> _count = 0;
};

template <class T>
class Fields {
public:
    using Record = T;

    explicit Fields(Type& type) : _type(type) {}

    template <class V, class C>
    Field& Value(std::string_view name, V C::*member) {
        static_assert(std::is_base_of_v<C, T>);
        V T::*own = member;
        return _type.Add(name, ValueTypeOf<V>(), std::bit_cast<ptrdiff_t>(own));
    }
    // The same as Value, under a name for fields that hold several items.
    template <class V, class C>
    Field& List(std::string_view name, V C::*member) {
        return Value(name, member);
    }

    void Element(std::string_view name, int version = 0) {
        _type.ElementName = name;
        _type.Version = version;
    }
    template <class C>
    void SequenceIndex(int32_t C::*member) {
        int32_t T::*own = member;
        _type.IndexOffset = std::bit_cast<ptrdiff_t>(own);
    }
    void ForceLegacy() { _type.ForceLegacy = true; }

    template <class B>
    void Base() {
        static_assert(std::is_base_of_v<B, T>);
        auto* probe = reinterpret_cast<T*>(uintptr_t{1} << 16);
        _type.Inherit(TypeOf<B>(),
                      reinterpret_cast<char*>(static_cast<B*>(probe)) - reinterpret_cast<char*>(probe));
        _type.AsBase = [](void* t) -> void* { return static_cast<B*>(static_cast<T*>(t)); };
    }

private:
    Type& _type;
};

namespace Detail {

template <class B>
std::type_identity<B> DescribedClass(void (*)(Fields<B>&));  // a type_identity, since B may be abstract
template <class R, class B>
void TakesElement(R (B::*)(XmlNode));
template <class R, class B>
void TakesElement(R (B::*)(XmlNode) const);

template <class T>
void Describe(Type& type) {
    Fields<T> fields(type);
    if constexpr (requires { DescribedClass(&T::Describe); }) {
        using Described = typename decltype(DescribedClass(&T::Describe))::type;
        if constexpr (std::is_same_v<Described, T>)
            T::Describe(fields);
        else
            fields.template Base<Described>();  // T has no Describe of its own
    }
    if constexpr (requires { typename T::Family; })
        if constexpr (!std::is_same_v<T, typename T::Family>)
            if (!type.Base) fields.template Base<typename T::Family>();
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
        type.Create = []() -> void* { return new T(); };
    if constexpr (requires(T & t) { t.OnAfterParsing(); })
        type.AfterParsing = [](void* t) { static_cast<T*>(t)->OnAfterParsing(); };
    if constexpr (requires { TakesElement(&T::Load), TakesElement(&T::Save); }) {
        type.LoadXml = [](void* t, auto element) { static_cast<T*>(t)->Load(element); };
        type.SaveXml = [](const void* t, auto element) { static_cast<const T*>(t)->Save(element); };
    }
    if constexpr (requires { T::template HooksOf<T>(); }) type.Hooks = T::template HooksOf<T>();
}

Type& NewType(std::type_index id, void (*describe)(Type&));

}  // namespace Detail

template <class T>
const Type& TypeOf() {
    static const Type& type = Detail::NewType(typeid(T), &Detail::Describe<T>);
    return type;
}

// The described classes, found by their names in files or by their C++ types.
class Types {
public:
    template <class T>
    static void Add(std::string_view name) {
        Name(const_cast<Type&>(TypeOf<T>()), name);
    }
    template <class... T>
    static void AddAll(std::string_view names) {
        (Add<T>(NextName(names)), ...);
    }
    static const Type* Find(std::string_view name);
    static const Type* Find(std::type_index id);
    // Every registered class that is `base` or derives from it.
    static std::vector<const Type*> DerivedFrom(const Type& base);
    static std::vector<const Type*> LookupTypes(const std::function<bool(const Type&)>& condition);
    // The class's name in files, or the compiler's when it has none.
    static std::string NameOf(std::type_index id);

private:
    static void Name(Type& type, std::string_view name);
    // Takes the next class name off `names`, without its namespace.
    static std::string_view NextName(std::string_view& names);
};

// ADD_TYPES(FoodPlace, Tarvik::GraphicsOrderer): files call them "FoodPlace" and "GraphicsOrderer".
#define ADD_TYPES(...) ::Engine::Types::AddAll<__VA_ARGS__>(#__VA_ARGS__)

// PARTS(f, Header, CloseButton), in a `Describe`: fields of the members' names, which must hold something.
#define PARTS(f, ...) ENGINE_REPEAT(ENGINE_PART(f, __VA_ARGS__))
#define ENGINE_PART(f, member, ...)                                                     \
    f.Value(#member, &std::remove_reference_t<decltype(f)>::Record::member).Required(); \
    __VA_OPT__(ENGINE_NEXT_PART ENGINE_NO_ARGUMENTS(f, __VA_ARGS__))
#define ENGINE_NEXT_PART() ENGINE_PART
#define ENGINE_NO_ARGUMENTS ()
// A macro can't call itself, but what is left of it is read again, here for up to 85 members.
#define ENGINE_REPEAT(...) ENGINE_REPEAT3(ENGINE_REPEAT3(ENGINE_REPEAT3(ENGINE_REPEAT3(__VA_ARGS__))))
#define ENGINE_REPEAT3(...) ENGINE_REPEAT2(ENGINE_REPEAT2(ENGINE_REPEAT2(ENGINE_REPEAT2(__VA_ARGS__))))
#define ENGINE_REPEAT2(...) ENGINE_REPEAT1(ENGINE_REPEAT1(ENGINE_REPEAT1(ENGINE_REPEAT1(__VA_ARGS__))))
#define ENGINE_REPEAT1(...) __VA_ARGS__

template <class V>
const Type* Detail::OwnerValue<V>::RecordType(const void* value) const {
    const auto& held = this->Of(value);
    if (!held) return nullptr;
    if constexpr (std::is_polymorphic_v<Held>)
        return Types::Find(std::type_index(typeid(*held)));
    else
        return &TypeOf<Held>();
}

template <class V>
void* Detail::OwnerValue<V>::Make(void* value, const Type& type) const {
    const Type& wanted = TypeOf<Held>();
    if (!type.Create || !type.Is(wanted)) return nullptr;
    void* record = type.Create();
    void* held = record;
    for (const Type* at = &type; at != &wanted; at = at->Base) held = at->AsBase(held);
    this->Of(value).reset(static_cast<Held*>(held));
    return record;
}

// The nearest of the known names, for "did you mean"; empty when none is near.
std::string NearestName(std::string_view wrong, const std::vector<std::string>& known);

}  // namespace Engine
