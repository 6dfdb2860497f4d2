// A value's operations for code that does not know its type: read, write, copy, look inside.
#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_set>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Referable.h"
#include "engine/data/Enum.h"
#include "engine/data/Family.h"

namespace Engine {

class Asset;
class DateTime;
class Type;

enum class ValueKind {
    Text,  // has a text form: numbers, flags, texts, vectors, colours, times …
    Enum,  // has a text form, too, from its EnumTable
    Record,
    List,
    Set,
    Map,
    Optional,
    Owner,      // a smart pointer to one record, which may be of a derived class
    Reference,  // a Ref<T> to an object or component
    Asset,      // a std::shared_ptr<const T> to an asset
};

// One instance describes all values of one C++ type. In its functions, `value` points at such a value.
class ValueType {
public:
    const ValueKind Kind;
    const std::type_index Id;

    virtual void Copy(const void* from, void* to) const = 0;

    // For Text and Enum. `format` is the field's format, for types with several text forms. Read returns
    // false when the text can't be read.
    virtual bool Read(std::string_view text, std::string_view format, void* value) const;
    virtual std::string Write(const void* value, std::string_view format) const;
    virtual const EnumTable* Names() const { return nullptr; }
    // For Text: when this isn't empty, JSON writes the value as an object whose only member has this name.
    virtual std::string_view JsonMember() const { return {}; }

    // The class of a Record, or of the record that an Owner holds; nullptr when that is absent or its class
    // was never described. Also the class of a Text that JSON writes as an object with fields.
    virtual const Type* RecordType(const void* value) const;
    // For Text, Enum and Record: whether the value equals a new one. False for types that can't be compared.
    virtual bool IsDefault(const void* value) const;

    // For List, Set, Map, Optional and Owner. Only a Map has keys; for the others, each key is nullptr.
    virtual const ValueType* Item() const { return nullptr; }
    virtual const ValueType* Key() const { return nullptr; }
    virtual size_t Count(const void* value) const;
    virtual void ForEach(const void* value,
                         const std::function<void(const void* key, const void* item)>& visit) const;
    virtual void Clear(void* value) const;  // also for a Record, which gets its defaults back
    // Makes a new item, lets `fill` write key and item, and keeps it when `fill` returns true. Not for Owner.
    virtual bool Add(void* value, const std::function<bool(void* key, void* item)>& fill) const;
    // For Owner: gives it a new record of the class `type`, and returns the record. Returns nullptr when that
    // class doesn't fit or can't be made.
    virtual void* Make(void* value, const Type& type) const;

    // For Reference, which is a Ref<T>. Returns false and leaves the Ref as it was when the target is no T.
    virtual bool Point(void* value, Referable* target) const;
    virtual Referable* Target(const void* value) const;

    virtual bool Share(void* value, std::shared_ptr<const Asset> asset) const;
    virtual std::shared_ptr<const Asset> Shared(const void* value) const;
    // For Reference and Asset: the declared class of the target. An asset is looked up by its WantedFamily.
    virtual std::type_index Wanted() const { return Id; }
    virtual std::type_index WantedFamily() const { return Id; }

protected:
    ValueType(ValueKind kind, std::type_index id) : Kind(kind), Id(id) {}
    ~ValueType() = default;
};

// The text form of a simple type: specialise it beside the type.
//     static bool Read(std::string_view text, std::string_view format, T& value);
//     static std::string Write(const T& value, std::string_view format);
//     static constexpr std::string_view JsonMember = "level";  // only if JSON shows {"level": "Daybreak,4"}
template <class T>
struct TextForm;

#define ENGINE_TEXT_FORM(T)                                                       \
    template <>                                                                   \
    struct TextForm<T> {                                                          \
        static bool Read(std::string_view text, std::string_view format, T& out); \
        static std::string Write(const T& value, std::string_view format);        \
    }
ENGINE_TEXT_FORM(bool);
ENGINE_TEXT_FORM(int32_t);
ENGINE_TEXT_FORM(uint32_t);
ENGINE_TEXT_FORM(int64_t);
ENGINE_TEXT_FORM(uint64_t);
ENGINE_TEXT_FORM(float);
ENGINE_TEXT_FORM(double);
ENGINE_TEXT_FORM(std::string);
ENGINE_TEXT_FORM(Vec2);      // "3,4"; one number counts for both
ENGINE_TEXT_FORM(Vec3);      // "3,4" or "3,4,5"; one number counts for all
ENGINE_TEXT_FORM(Rect);      // "x,y,width,height"
ENGINE_TEXT_FORM(Color);     // "#rgb", "#rgba", "#rrggbb", "#rrggbbaa", "white", "black" or "clear"
ENGINE_TEXT_FORM(DateTime);  // "2026-03-08T09:05:03.25Z"

template <class V>
const ValueType& ValueTypeOf();

template <class T>
const Type& TypeOf();

namespace Detail {

// std::vector and OrderedMap claim to be copyable even when their items aren't, so the items are checked.
template <class V>
inline constexpr bool CanCopy = std::is_copy_assignable_v<V>;
template <class I, class A>
inline constexpr bool CanCopy<std::vector<I, A>> = CanCopy<I>;
template <class K, class I>
inline constexpr bool CanCopy<OrderedMap<K, I>> = CanCopy<I>;

template <class V>
struct Basic : ValueType {
    explicit Basic(ValueKind kind) : ValueType(kind, typeid(V)) {}
    void Copy(const void* from, void* to) const override {
        if constexpr (CanCopy<V>) Of(to) = Of(from);
    }
    static V& Of(void* value) { return *static_cast<V*>(value); }
    static const V& Of(const void* value) { return *static_cast<const V*>(value); }
};

template <class V>
bool IsNew(const V& value) {
    if constexpr (std::equality_comparable<V> && std::default_initializable<V>)
        return value == V{};
    else
        return false;
}

template <class V>
struct TextValue final : Basic<V> {
    TextValue() : Basic<V>(ValueKind::Text) {}
    bool Read(std::string_view text, std::string_view format, void* value) const override {
        return TextForm<V>::Read(text, format, this->Of(value));
    }
    std::string Write(const void* value, std::string_view format) const override {
        return TextForm<V>::Write(this->Of(value), format);
    }
    bool IsDefault(const void* value) const override { return IsNew(this->Of(value)); }
    const Type* RecordType(const void*) const override {
        if constexpr (requires { &V::Describe; })
            return &TypeOf<V>();
        else
            return nullptr;
    }
    std::string_view JsonMember() const override {
        if constexpr (requires { TextForm<V>::JsonMember; })
            return TextForm<V>::JsonMember;
        else
            return {};
    }
};

template <class V>
struct EnumValue final : Basic<V> {
    EnumValue() : Basic<V>(ValueKind::Enum) {}
    bool Read(std::string_view text, std::string_view, void* value) const override {
        std::optional<int64_t> read = TableOf<V>().Read(text);
        if (read) this->Of(value) = static_cast<V>(*read);
        return read.has_value();
    }
    std::string Write(const void* value, std::string_view) const override {
        return EnumName(this->Of(value));
    }
    bool IsDefault(const void* value) const override { return this->Of(value) == V{}; }
    const EnumTable* Names() const override { return &TableOf<V>(); }
};

template <class V>
concept IsDescribed = std::is_class_v<V> &&(
    requires { &V::Describe; } ||
    requires {
        &V::Load;
        &V::Save;
    } ||
    requires { typename V::Family; });

template <class V>
struct RecordValue final : Basic<V> {
    static_assert(IsDescribed<V>,
                  "A described field holds a number of 32 or 64 bits, a text, an enumeration, a class whose "
                  "header is included and that has a Describe or a TextForm, a Ref, an asset, or several of "
                  "these in a std::vector, std::set, std::optional, OrderedMap or smart pointer.");
    RecordValue() : Basic<V>(ValueKind::Record) {}
    const Type* RecordType(const void*) const override { return &TypeOf<V>(); }
    bool IsDefault(const void* value) const override { return IsNew(this->Of(value)); }
    void Clear(void* value) const override {
        if constexpr (std::default_initializable<V> && std::is_move_assignable_v<V>) this->Of(value) = V{};
    }
};

template <class V, class I, ValueKind K>
struct ItemsValue final : Basic<V> {
    ItemsValue() : Basic<V>(K) {}
    const ValueType* Item() const override { return &ValueTypeOf<I>(); }
    size_t Count(const void* value) const override {
        if constexpr (K == ValueKind::Optional)
            return this->Of(value).has_value();
        else
            return this->Of(value).size();
    }
    void ForEach(const void* value,
                 const std::function<void(const void*, const void*)>& visit) const override {
        if constexpr (K == ValueKind::Optional) {
            if (this->Of(value)) visit(nullptr, &*this->Of(value));
        } else {
            for (const auto& item : this->Of(value)) {
                const I& each = item;
                visit(nullptr, &each);
            }
        }
    }
    void Clear(void* value) const override { this->Of(value) = V(); }
    bool Add(void* value, const std::function<bool(void*, void*)>& fill) const override {
        I item{};
        if (!fill(nullptr, &item)) return false;
        if constexpr (K == ValueKind::List)
            this->Of(value).push_back(std::move(item));
        else if constexpr (K == ValueKind::Set)
            this->Of(value).insert(std::move(item));
        else
            this->Of(value) = std::move(item);
        return true;
    }
};

template <class V>
struct MapValue final : Basic<V> {
    using KeyType = typename V::key_type;
    using ItemType = typename V::mapped_type;
    MapValue() : Basic<V>(ValueKind::Map) {}
    const ValueType* Item() const override { return &ValueTypeOf<ItemType>(); }
    const ValueType* Key() const override { return &ValueTypeOf<KeyType>(); }
    size_t Count(const void* value) const override { return this->Of(value).size(); }
    void ForEach(const void* value,
                 const std::function<void(const void*, const void*)>& visit) const override {
        for (const auto& [key, item] : this->Of(value)) visit(&key, &item);
    }
    void Clear(void* value) const override { this->Of(value).clear(); }
    bool Add(void* value, const std::function<bool(void*, void*)>& fill) const override {
        KeyType key{};
        ItemType item{};
        if (!fill(&key, &item)) return false;
        this->Of(value)[key] = std::move(item);
        return true;
    }
};

template <class V>
struct OwnerValue final : Basic<V> {
    using Held = typename V::element_type;
    OwnerValue() : Basic<V>(ValueKind::Owner) {}
    const Type* RecordType(const void* value) const override;
    const ValueType* Item() const override { return &ValueTypeOf<Held>(); }
    size_t Count(const void* value) const override { return this->Of(value) ? 1 : 0; }
    void ForEach(const void* value,
                 const std::function<void(const void*, const void*)>& visit) const override {
        if (this->Of(value)) visit(nullptr, Whole(this->Of(value).get()));
    }
    void Clear(void* value) const override { this->Of(value).reset(); }
    void* Make(void* value, const Type& type) const override;

private:
    // Field offsets count from the start of the whole record, not from its base `Held`.
    static const void* Whole(const Held* held) {
        if constexpr (std::is_polymorphic_v<Held>)
            return dynamic_cast<const void*>(held);
        else
            return held;
    }
};

template <class T>
struct ReferenceValue final : Basic<Ref<T>> {
    ReferenceValue() : Basic<Ref<T>>(ValueKind::Reference) {}
    bool Point(void* value, Referable* target) const override {
        T* fit = dynamic_cast<T*>(target);
        if (fit || !target) this->Of(value) = fit;
        return fit || !target;
    }
    Referable* Target(const void* value) const override { return this->Of(value).Target(); }
    std::type_index Wanted() const override { return typeid(T); }
};

template <class T>
struct AssetValue final : Basic<std::shared_ptr<const T>> {
    static_assert(
        requires { sizeof(T); }, "Include the header of the asset that this field shares.");
    AssetValue() : Basic<std::shared_ptr<const T>>(ValueKind::Asset) {}
    bool Share(void* value, std::shared_ptr<const Asset> asset) const override {
        auto fit = std::dynamic_pointer_cast<const T>(asset);
        if (fit || !asset) this->Of(value) = fit;
        return fit || !asset;
    }
    std::shared_ptr<const Asset> Shared(const void* value) const override { return this->Of(value); }
    std::type_index Wanted() const override { return typeid(T); }
    std::type_index WantedFamily() const override { return FamilyOf<T>(); }
};

// Chooses from the classes above the one that fits a C++ type. Add new containers here.
template <class V>
struct Choose {
    using Type = std::conditional_t < std::is_enum_v<V>, EnumValue<V>, std::conditional_t < requires {
        sizeof(TextForm<V>);
    }
    , TextValue<V>, RecordValue < V >>> ;
};
template <class I, class A>
struct Choose<std::vector<I, A>> {
    using Type = ItemsValue<std::vector<I, A>, I, ValueKind::List>;
};
template <class I>
struct Choose<std::set<I>> {
    using Type = ItemsValue<std::set<I>, I, ValueKind::Set>;
};
template <class I>
struct Choose<std::unordered_set<I>> {
    using Type = ItemsValue<std::unordered_set<I>, I, ValueKind::Set>;
};
template <class I>
struct Choose<std::optional<I>> {
    using Type = ItemsValue<std::optional<I>, I, ValueKind::Optional>;
};
template <class K, class I>
struct Choose<OrderedMap<K, I>> {
    using Type = MapValue<OrderedMap<K, I>>;
};
template <class I, class D>
struct Choose<std::unique_ptr<I, D>> {
    using Type = OwnerValue<std::unique_ptr<I, D>>;
};
template <class I>
struct Choose<std::shared_ptr<I>> {
    using Type = OwnerValue<std::shared_ptr<I>>;
};
template <class T>
struct Choose<Ref<T>> {
    using Type = ReferenceValue<T>;
};
template <class T>
struct Choose<std::shared_ptr<const T>> {
    using Type = AssetValue<T>;
};

}  // namespace Detail

template <class V>
const ValueType& ValueTypeOf() {
    static const typename Detail::Choose<V>::Type type;
    return type;
}

}  // namespace Engine
