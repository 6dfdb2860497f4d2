// Reads and writes simple values as config files hold them.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace Tarvik {

// An unreadable text sets numbers, durations, flags and dates to their zero value, and an enumeration to the
// `IfUnreadable` or `Default` of its table.
void ParseValue(const Engine::ValueType& type, std::string_view text, std::string_view format, void* value);
template <class T>
T ParseValue(std::string_view text, std::string_view format = {}) {
    T value{};
    ParseValue(Engine::ValueTypeOf<T>(), text, format, &value);
    return value;
}

// False for an empty key and for a name that the enumeration doesn't have: a newer game may know the name, so
// it must not be read as the default one.
bool ParseKey(const Engine::ValueType& type, std::string_view text, std::string_view format, void* key);

// Returns nothing for dates before 1900.
std::optional<std::string> SerializeValue(const Engine::ValueType& type, const void* value,
                                          std::string_view format);
template <class T>
std::optional<std::string> SerializeValue(const T& value, std::string_view format = {}) {
    return SerializeValue(Engine::ValueTypeOf<T>(), &value, format);
}

// The format is the number of decimals; without one, `DefaultRound` holds.
struct FloatFormat {
    static constexpr int DefaultRound = 2;
    static float ParseValue(std::string_view text, std::string_view format);
    static std::string SerializeValue(float value, std::string_view format);
    static int ParseRoundFormat(std::string_view format);
};

// Names of formats for durations. Without a format a duration is in seconds.
struct TimeDeltaFormat {
    static constexpr std::string_view Sec = "sec", Ms = "ms", Hr = "hr", Min = "min";
    static constexpr std::string_view Complex = "cmplx";           // "1d 2h 3m 4.5s"
    static constexpr std::string_view ComplexSeconds = "cmplx_s";  // reads the same texts, but writes "90s"
};

// The format of whole numbers that must be above 0. Only the schema checks it.
struct WholeFormat {
    static constexpr std::string_view Positive = "positive";
};

}  // namespace Tarvik
