// Names a kitchen, which is also a restaurant and an episode, and one of its levels.
#pragma once

#include <compare>
#include <functional>
#include <string>
#include <string_view>

#include "engine/data/Enum.h"

namespace Engine {
// Makes kitchens and levels plain values that can be compared, used as keys in hash tables and
// written as text. A level consists of its kitchen, an index that counts from 0 and a type; all
// three decide about equality, so a kitchen's normal and prestige levels with the same index are
// different keys. A value made by default equals `Empty` and is invalid, since its kitchen has no
// name. `TextForm` is declared ahead so that the specializations at the end can name it.
template <class T>
struct TextForm;
}

namespace Zadodir {

NAMED_ENUM_AS(LevelHandlerType, .AnyCase(), Normal = 0, Prestige = 1, Strike = 2)

struct KitchenId {
    std::string KitchenName;

    static const KitchenId Empty;

    bool IsValid() const { return !KitchenName.empty(); }
    // An invalid kitchen gives "Unknown" here, but an empty text through its `TextForm`.
    std::string ToString() const { return IsValid() ? KitchenName : "Unknown"; }
    auto operator<=>(const KitchenId&) const = default;
};

inline const KitchenId KitchenId::Empty;

struct LevelId {
    // The type needs its namespace in this struct, because the field has the same name.
    Zadodir::KitchenId KitchenId;
    int32_t LevelIndex = 0;
    LevelHandlerType LevelType = LevelHandlerType::Normal;

    static const LevelId Empty;

    LevelId() = default;
    LevelId(Zadodir::KitchenId kitchen, int32_t index, LevelHandlerType type = LevelHandlerType::Normal)
        : KitchenId(std::move(kitchen)), LevelIndex(index), LevelType(type) {}
    LevelId(std::string kitchen, int32_t index, LevelHandlerType type = LevelHandlerType::Normal)
        : LevelId(Zadodir::KitchenId{std::move(kitchen)}, index, type) {}

    bool IsValid() const { return KitchenId.IsValid() && LevelIndex >= 0; }
    bool IsNormalLevel() const { return LevelType == LevelHandlerType::Normal; }
    bool IsPrestigeLevel() const { return LevelType == LevelHandlerType::Prestige; }
    bool IsEventLevel() const { return LevelType == LevelHandlerType::Strike; }
    std::string RestaurantName() const { return IsValid() ? KitchenId.KitchenName : ""; }

    static bool CheckLevelValid(const LevelId& level, bool logError);

    // "Daybreak,4" or "Daybreak,4,Prestige": how configs and saved states write a level.
    std::string ToString() const;
    // Returns `Empty` for a text without a comma. An unreadable index becomes 0, an unreadable type `Normal`.
    static LevelId TryParse(std::string_view text);
    std::string ToStartLevelString() const;  // such as "Scene 5"

    // Compares the fields in the order of their declaration, so "Daybreak,4,Prestige" comes after
    // "Daybreak,4" and before "Daybreak,5". Moving a field changes the sorting.
    auto operator<=>(const LevelId&) const = default;
};

inline const LevelId LevelId::Empty;

}  // namespace Zadodir

template <>
struct std::hash<Zadodir::KitchenId> {
    size_t operator()(const Zadodir::KitchenId& id) const { return std::hash<std::string>()(id.KitchenName); }
};
template <>
struct std::hash<Zadodir::LevelId> {
    // Must use no field that `==` ignores, or equal levels could get different hashes.
    size_t operator()(const Zadodir::LevelId& id) const {
        return (std::hash<Zadodir::KitchenId>()(id.KitchenId) * 31 + size_t(id.LevelIndex)) * 31 +
               size_t(id.LevelType);
    }
};

template <>
struct Engine::TextForm<Zadodir::KitchenId> {
    static bool Read(std::string_view text, std::string_view format, Zadodir::KitchenId& out);
    static std::string Write(const Zadodir::KitchenId& id, std::string_view format);
};
template <>
struct Engine::TextForm<Zadodir::LevelId> {
    static constexpr std::string_view JsonMember = "level";
    static bool Read(std::string_view text, std::string_view format, Zadodir::LevelId& out);
    static std::string Write(const Zadodir::LevelId& id, std::string_view format);
};
