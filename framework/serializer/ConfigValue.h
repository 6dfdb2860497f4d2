// Simple values as config files hold them: numbers in any style, rounded decimals, durations in the unit that
// the field's format names, and enumerations as their tables say.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace Tarvik {

// Always sets the value: to what the text says or, when it can't be read, to 0, false, the first day of year 1 … Only a
// wrong name of an enumeration is logged. For every type with a text form.
void ParseValue(const Engine::ValueType& type, std::string_view text, std::string_view format, void* value);
template <class T>
T ParseValue(std::string_view text, std::string_view format = {}) {
    T value{};
    ParseValue(Engine::ValueTypeOf<T>(), text, format, &value);
    return value;
}

// False for an empty key and for an unknown name of an enumeration: a newer game may know the name, which must not pass
// for another one.
bool ParseKey(const Engine::ValueType& type, std::string_view text, std::string_view format, void* key);

// Returns nothing for dates before 1900, which configs leave out.
std::optional<std::string> SerializeValue(const Engine::ValueType& type, const void* value,
                                          std::string_view format);
template <class T>
std::optional<std::string> SerializeValue(const T& value, std::string_view format = {}) {
    return SerializeValue(Engine::ValueTypeOf<T>(), &value, format);
}

// The format is the number of decimals.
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

// For the schema: the number must be above 0.
struct WholeFormat {
    static constexpr std::string_view Positive = "positive";
};

}  // namespace Tarvik
