// A duration, with conversions from and to texts.
#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/DateTime.h"

namespace Engine {
class XmlNode;
template <class T>
struct TextForm;
}  // namespace Engine

namespace Tarvik {

struct TimeDelta {
    int64_t Span = 0;  // in ticks of 100 ns

    static const TimeDelta Zero;

    // Rounds to whole milliseconds, halves away from zero. Throws for NaN and for times beyond the range of ticks.
    static TimeDelta FromSec(float sec);
    static TimeDelta FromMin(float min) { return FromSec(min * 60); }
    static TimeDelta FromHours(float hours) { return FromSec(hours * 60 * 60); }
    static TimeDelta FromValues(float days, float hours, float mins, float secs);
    static TimeDelta FromMsLong(int64_t ms);
    static constexpr TimeDelta FromSpan(int64_t ticks) { return {ticks}; }

    int64_t MsLong() const { return Span / Engine::TicksPerMillisecond; }
    float Sec() const { return In(Engine::TicksPerSecond); }
    float Minutes() const { return In(Engine::TicksPerMinute); }
    float Hours() const { return In(Engine::TicksPerHour); }
    bool IsZero() const { return Span == 0; }

    // 26 hours have the parts 1 day and 2 hours. In a negative duration no part is above 0.
    struct Parts {
        int Days, Hours, Minutes, Seconds, Milliseconds;
    };
    Parts GetParts() const;

    TimeDelta operator+(TimeDelta o) const;  // + and - throw when the result has too many ticks
    TimeDelta operator-(TimeDelta o) const;
    TimeDelta operator*(float factor) const;  // cut off to whole milliseconds
    auto operator<=>(const TimeDelta&) const = default;

    std::string ToString() const;                     // "(1500)", in milliseconds
    std::string Pretty() const;                       // "26:05:03"
    std::string PrettyWithDays() const;               // "1:02:05:03"
    std::string PrettyAuto() const;                   // with days when there are any
    static std::string ToComplexString(TimeDelta t);  // "1d 2h 3m 4.5s"
    static std::string ToSecondsString(TimeDelta t);  // "5400s"
    // Reads the forms of ToComplexString and ToSecondsString, with the parts in any order.
    static bool TryParse(std::string_view text, TimeDelta& result);

    // Reads and writes the attribute "time", in whole milliseconds. The Load with a name reads the attribute
    // of that name, also in the forms that TryParse reads, and keeps the old value when the attribute is
    // missing.
    TimeDelta Load(Engine::XmlNode node);
    TimeDelta Load(std::string_view name, Engine::XmlNode node);
    void Save(Engine::XmlNode element) const;

private:
    float In(int64_t unit) const {
        return static_cast<float>(static_cast<double>(Span) / static_cast<double>(unit));
    }
};

inline constexpr TimeDelta TimeDelta::Zero{};

// Dates as seconds, milliseconds or days since 1970.
struct TimeUtils {
    static Engine::DateTime GetOriginTime() { return Engine::DateTime::FromUnix(0); }
    static int32_t GetDateTimeDay(Engine::DateTime date);
    static Engine::DateTime ConvertFromUnixTimestamp(int64_t seconds) {
        return Engine::DateTime::FromUnix(seconds);
    }
    static Engine::DateTime ConvertFromUnixMsTimestamp(int64_t milliseconds);
    static int64_t ConvertToUnixTimestamp(Engine::DateTime date) { return date.ToUnix(); }
    static int64_t ConvertToUnixMsTimestamp(Engine::DateTime date);
    static constexpr int32_t FromHoursToMinutes(int32_t hours) { return hours * 60; }
};

}  // namespace Tarvik

// The text form is "1.02:05:03.5000000": days, hours, minutes and seconds.
template <>
struct Engine::TextForm<Tarvik::TimeDelta> {
    static constexpr std::string_view JsonMember = "Span";
    static bool Read(std::string_view text, std::string_view format, Tarvik::TimeDelta& out);
    static std::string Write(const Tarvik::TimeDelta& value, std::string_view format);
};
