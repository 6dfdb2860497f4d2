// Enumerations whose values have names in files. They are written once, names and numbers together:
//
//     NAMED_ENUM(CookingState, Raw = 0, Ready = 1, Burnt = 2, Free = -1)
//     NAMED_ENUM_AS(TaskType, .LowerCase(), None = 0, Improvement = 1)
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

// The names and numbers of an enumeration. One without NAMED_ENUM needs a function beside it that returns its table:
//     const EnumTable& NamesOf(Alignment*);
struct EnumTable {
    struct Row {
        std::string Name;
        int64_t Value;
    };
    std::vector<Row> Rows;
    int64_t Default = 0;

    enum Spelling : uint8_t { AsDeclared, AnyLetterCase, SmallLetters };
    Spelling InConfigs = AsDeclared;
    bool IsFlags = false;
    std::optional<int64_t> IfUnreadable, IfEmpty;

    // Reads "Raw = 0, Ready = 1"; a name without a number gets the next one.
    static EnumTable Of(std::string_view declaration);
    EnumTable& AnyCase() { return InConfigs = AnyLetterCase, *this; }
    // In configs: read in any letter case, written in small letters.
    EnumTable& LowerCase() { return InConfigs = SmallLetters, *this; }
    EnumTable& Flags() { return IsFlags = true, *this; }
    EnumTable& DefaultTo(auto value) { return Default = static_cast<int64_t>(value), *this; }
    EnumTable& Unreadable(auto value) { return IfUnreadable = static_cast<int64_t>(value), *this; }
    EnumTable& Empty(auto value) { return IfEmpty = static_cast<int64_t>(value), *this; }

    const Row* Find(std::string_view name) const;  // a name in the exact letter case first, else in any other
    const Row* Find(int64_t value) const;

    // Reads a name, the number itself, or several names with commas between them, whose values are combined
    // as flags.
    std::optional<int64_t> Read(std::string_view text, bool exactCase = false) const;
    std::string Write(int64_t value) const;
};

template <class E>
const EnumTable& TableOf() {
    return NamesOf(static_cast<E*>(nullptr));
}
template <class E>
E ReadEnum(std::string_view text) {
    const EnumTable& names = TableOf<E>();
    return static_cast<E>(names.Read(text).value_or(names.Default));
}
template <class E>
std::string EnumName(E value) {
    return TableOf<E>().Write(static_cast<int64_t>(value));
}

}  // namespace Engine

#define NAMED_ENUM_AS(E, SETTINGS, ...)                                                          \
    enum class E : int32_t { __VA_ARGS__ };                                                      \
    inline const ::Engine::EnumTable& NamesOf(E*) {                                              \
        using enum E;                                                                            \
        static const ::Engine::EnumTable names = ::Engine::EnumTable::Of(#__VA_ARGS__) SETTINGS; \
        return names;                                                                            \
    }
#define NAMED_ENUM(E, ...) NAMED_ENUM_AS(E, , __VA_ARGS__)

// Numbers with names: GameLogTag::State converts to int, and GameLogTag::Rows() lists them all.
#define NAMED_NUMBERS(N, ...)                                                               \
    struct N {                                                                              \
        enum : int32_t { __VA_ARGS__ };                                                     \
        static const std::vector<::Engine::EnumTable::Row>& Rows() {                        \
            static const ::Engine::EnumTable names = ::Engine::EnumTable::Of(#__VA_ARGS__); \
            return names.Rows;                                                              \
        }                                                                                   \
    }
