/*
 * Builds, prints and reads durations, held as a 64-bit count of ticks in Span. FromSec, FromValues
 * and operator* go through whole milliseconds and FromMsLong; sums and differences work on the
 * ticks. Overflow ends in Checked, which throws. The XML methods save whole milliseconds, while
 * TextForm keeps the ticks. TimeUtils measures dates from GetOriginTime.
 */
#include "framework/utils/TimeDelta.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "engine/platform/XmlDocument.h"
#include "framework/utils/Numbers.h"

namespace Tarvik {

using namespace Engine;

static constexpr const char* TimeAttribute = "time";

static int64_t Checked(bool overflow, int64_t ticks) {
    if (overflow) throw Error("A duration that is too long");
    return ticks;
}

TimeDelta TimeDelta::FromSec(float sec) {
    if (std::isnan(sec)) throw Error("A duration must be a number");
    // Rounds halves away from zero, since the cast cuts decimals: 0.0625 s is 62.5 ms, then 63;
    // -0.0625 s gives -63.
    double ms = double(sec) * 1000 + (sec >= 0 ? 0.5 : -0.5);
    // Must come before the cast, which is undefined for a double outside int64_t.
    Checked(std::abs(ms) > double(INT64_MAX / TicksPerMillisecond), 0);
    return FromMsLong(int64_t(ms));
}

TimeDelta TimeDelta::FromValues(float days, float hours, float mins, float secs) {
    return FromSec(days * 24 * 60 * 60 + (hours * 60 * 60 + (mins * 60 + secs)));
}

TimeDelta TimeDelta::FromMsLong(int64_t ms) {
    int64_t ticks = 0;
    // Computed outside the call to Checked, because arguments are evaluated in no fixed order:
    // `ticks` might be read before it is set.
    bool overflow = __builtin_mul_overflow(ms, TicksPerMillisecond, &ticks);
    return {Checked(overflow, ticks)};
}

// Division cuts towards zero, so the parts of a negative duration are negative or 0: -90 minutes
// has Hours -1 and Minutes -30.
TimeDelta::Parts TimeDelta::GetParts() const {
    return {int(Span / TicksPerDay), int(Span / TicksPerHour % 24), int(Span / TicksPerMinute % 60),
            int(Span / TicksPerSecond % 60), int(Span / TicksPerMillisecond % 1000)};
}

TimeDelta TimeDelta::operator+(TimeDelta o) const {
    int64_t ticks = 0;
    bool overflow = __builtin_add_overflow(Span, o.Span, &ticks);
    return {Checked(overflow, ticks)};
}

TimeDelta TimeDelta::operator-(TimeDelta o) const {
    int64_t ticks = 0;
    bool overflow = __builtin_sub_overflow(Span, o.Span, &ticks);
    return {Checked(overflow, ticks)};
}

TimeDelta TimeDelta::operator*(float factor) const {
    float ms = float(MsLong()) * factor;
    // Written as a negation so that NaN throws too. float(INT64_MAX) rounds up to 2^63, which the
    // cast can't take, hence "<".
    Checked(!(std::abs(ms) < float(INT64_MAX)), 0);
    return FromMsLong(int64_t(ms));
}

std::string TimeDelta::ToString() const {
    return "(" + ToText(MsLong()) + ")";
}

// Days are added to the hours: a day and two hours is "26:00:00".
std::string TimeDelta::Pretty() const {
    Parts p = GetParts();
    return Format("{0:D2}:{1:D2}:{2:D2}", p.Days * 24 + p.Hours, p.Minutes, p.Seconds);
}

std::string TimeDelta::PrettyWithDays() const {
    Parts p = GetParts();
    return Format("{0}:{1:D2}:{2:D2}:{3:D2}", p.Days, p.Hours, p.Minutes, p.Seconds);
}

std::string TimeDelta::PrettyAuto() const {
    return GetParts().Days < 1 ? Pretty() : PrettyWithDays();
}

// Leaves out parts that are 0: a day, five minutes and 2.5 seconds is "1d 5m 2.5s".
std::string TimeDelta::ToComplexString(TimeDelta t) {
    if (t.IsZero()) return "0s";
    Parts p = t.GetParts();
    std::string text;
    if (p.Days > 0) text += Format("{0}d ", p.Days);
    if (p.Hours > 0) text += Format("{0}h ", p.Hours);
    if (p.Minutes > 0) text += Format("{0}m ", p.Minutes);
    float seconds = float(p.Seconds) + float(p.Milliseconds) * 0.001f;
    if (seconds > 0) text += NumberText(seconds, 7) + "s";
    return std::string(Trim(text));
}

std::string TimeDelta::ToSecondsString(TimeDelta t) {
    return NumberText(double(t.Span) / double(TicksPerSecond), 15) + "s";
}

// Reads the number right before the first `suffix`. Without that letter `value` stays as it is. False for a
// letter without a number.
static bool TryExtractPart(std::string_view text, char suffix, float& value) {
    size_t end = text.find(suffix);
    if (end == text.npos) return true;
    text = text.substr(0, end);
    // The number starts behind the last character outside this set: in "1d 5m" the text before "m"
    // is "1d 5", and the blank leaves "5". Without such a character npos + 1 is 0, and the whole
    // text is taken.
    size_t before = text.find_last_not_of("0123456789.,-()!\"#%&'*/:;?@[\\]_{}");
    return TrySafeParseToFloat(text.substr(before + 1), value);
}

// A missing letter counts as 0, so "5m" is five minutes. `result` is Zero after a failure.
bool TimeDelta::TryParse(std::string_view text, TimeDelta& result) try {
    float days = 0, hours = 0, minutes = 0, seconds = 0;
    result = Zero;
    if (text.empty() || !TryExtractPart(text, 'd', days) || !TryExtractPart(text, 'h', hours) ||
        !TryExtractPart(text, 'm', minutes) || !TryExtractPart(text, 's', seconds))
        return false;
    result = FromValues(days, hours, minutes, seconds);
    return true;
} catch (const Error&) {
    return false;  // the numbers are too large for a duration
}

// A missing or unreadable attribute gives zero, since `ms` stays 0. The other Load keeps the
// present value instead.
TimeDelta TimeDelta::Load(XmlNode node) {
    int64_t ms = 0;
    TrySafeParseToLong(node.Attribute(TimeAttribute).value_or(""), ms);
    return *this = FromMsLong(ms);
}

TimeDelta TimeDelta::Load(std::string_view name, XmlNode node) {
    std::string_view text = node.Attribute(name).value_or("");
    int64_t ms = 0;
    TimeDelta read;
    // A whole number is milliseconds; otherwise a form such as "1h 30m" is tried.
    if (TrySafeParseToLong(text, ms))
        *this = FromMsLong(ms);
    else if (TryParse(text, read))
        *this = FromMsLong(read.MsLong());
    return *this;
}

void TimeDelta::Save(XmlNode element) const {
    element.SetAttribute(TimeAttribute, ToText(MsLong()));
}

// Plain division cuts towards zero; this goes to the lower unit, so one tick before the origin is
// day -1, not day 0.
static int64_t RoundDown(int64_t ticks, int64_t unit) {
    return ticks / unit - (ticks % unit < 0);
}

int32_t TimeUtils::GetDateTimeDay(DateTime date) {
    return int32_t(RoundDown(date - GetOriginTime(), TicksPerDay));
}

DateTime TimeUtils::ConvertFromUnixMsTimestamp(int64_t milliseconds) {
    return GetOriginTime() + TimeDelta::FromMsLong(milliseconds).Span;
}

int64_t TimeUtils::ConvertToUnixMsTimestamp(DateTime date) {
    return RoundDown(date - GetOriginTime(), TicksPerMillisecond);
}

}  // namespace Tarvik

using Tarvik::TimeDelta;

// Reads "[-][days.]hours:minutes:seconds[.decimals]". `out` is written at the end, so a failure
// leaves it unchanged.
bool Engine::TextForm<TimeDelta>::Read(std::string_view text, std::string_view, TimeDelta& out) {
    text = Trim(text);
    bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);
    std::vector<std::string_view> parts = Split(text, ':');
    if (parts.size() != 3) return false;

    uint32_t days = 0, hours = 0, minutes = 0, seconds = 0, ticks = 0;
    if (size_t point = parts[0].find('.'); point != text.npos) {
        if (!Engine::TryParse(parts[0].substr(0, point), days)) return false;
        parts[0].remove_prefix(point + 1);
    }
    if (size_t point = parts[2].find('.'); point != text.npos) {
        std::string decimals(parts[2].substr(point + 1));
        // Pads or cuts to seven digits, which makes them ticks: ".5" becomes 5000000.
        decimals.resize(7, '0');
        if (!Engine::TryParse(decimals, ticks)) return false;
        parts[2] = parts[2].substr(0, point);
    }
    if (!Engine::TryParse(parts[0], hours) || !Engine::TryParse(parts[1], minutes) ||
        !Engine::TryParse(parts[2], seconds) || hours > 23 || minutes > 59 || seconds > 59 ||
        days > 10'675'198)
        return false;
    int64_t span = days * TicksPerDay + hours * TicksPerHour + minutes * TicksPerMinute +
                   seconds * TicksPerSecond + ticks;
    out.Span = negative ? -span : span;
    return true;
}

// Writes the form that Read takes, with one sign in front, hence std::abs on the parts. Minus one
// day and half a second is "-1.00:00:00.5000000".
std::string Engine::TextForm<TimeDelta>::Write(const TimeDelta& value, std::string_view) {
    TimeDelta::Parts p = value.GetParts();
    int64_t ticks = value.Span % TicksPerSecond;
    std::string text = value.Span < 0 ? "-" : "";
    if (p.Days) text += Format("{0}.", std::abs(p.Days));
    text += Format("{0:D2}:{1:D2}:{2:D2}", std::abs(p.Hours), std::abs(p.Minutes), std::abs(p.Seconds));
    if (ticks) text += Format(".{0:D7}", std::abs(ticks));
    return text;
}
