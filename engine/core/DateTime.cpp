/*
 * Converts a tick count to and from calendar parts, Unix seconds, patterned text and ISO text. The
 * calendar itself comes from std::chrono, whose days start at 1970 and are shifted by DaysToUnix.
 * ToText and TryParse walk a pattern in the same way: TakeRun cuts off equal letters, and PartFor
 * picks the field to print or fill. The ISO functions build on these two and add the fraction and
 * the zone.
 */
#include "engine/core/DateTime.h"

#include <chrono>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

namespace {

using namespace std::chrono;

constexpr int64_t DaysToUnix = 719'162;  // from year 1 to 1970
constexpr int64_t UnixSeconds = DaysToUnix * 24 * 3600;
constexpr int64_t EndTicks = 3'652'059 * TicksPerDay;  // the beginning of year 10000
constexpr std::string_view IsoPattern = "yyyy-MM-ddTHH:mm:ss";

// Takes between `least` and `most` digits off the front of `text`. On failure `text` and `value`
// stay as they were. Callers ask for 7 digits at most, so `read` can't overflow.
bool TakeDigits(std::string_view& text, size_t least, size_t most, int& value) {
    size_t count = 0;
    int read = 0;
    for (; count < most && count < text.size() && text[count] >= '0' && text[count] <= '9'; count++) {
        read = 10 * read + (text[count] - '0');
    }
    if (count < least) return false;
    text.remove_prefix(count);
    value = read;
    return true;
}

// The part of a date that `count` equal letters of a pattern stand for; nullptr when they stand for
// themselves.
int* PartFor(DateParts& parts, char letter, size_t count) {
    // A run of another length, such as "yy", is plain text.
    if (letter == 'y') return count == 4 ? &parts.Year : nullptr;
    if (letter == 'f') return count <= 7 ? &parts.Ticks : nullptr;
    if (count > 2) return nullptr;
    switch (letter) {
        case 'M':
            return &parts.Month;
        case 'd':
            return &parts.Day;
        case 'H':
            return &parts.Hour;
        case 'm':
            return &parts.Minute;
        case 's':
            return &parts.Second;
        default:
            return nullptr;
    }
}

// The pattern must not be empty, as its first letter is read. "yyyy-MM" gives "yyyy" and leaves
// "-MM"; when a single run is left, the search finds nothing and min takes the whole rest.
std::string_view TakeRun(std::string_view& pattern) {
    size_t count = std::min(pattern.find_first_not_of(pattern[0]), pattern.size());
    std::string_view run = pattern.substr(0, count);
    pattern.remove_prefix(count);
    return run;
}

int PowerOfTen(size_t exponent) {
    int power = 1;
    while (exponent-- > 0) power *= 10;
    return power;
}

// The chrono check knows the length of each month and leap years, so 29 February passes only in a
// leap year.
bool IsDate(const DateParts& p) {
    return p.Year >= 1 && p.Year <= 9999 &&
           (year(p.Year) / month(unsigned(p.Month)) / day(unsigned(p.Day))).ok() && p.Hour >= 0 &&
           p.Hour < 24 && p.Minute >= 0 && p.Minute < 60 && p.Second >= 0 && p.Second < 60 && p.Ticks >= 0 &&
           p.Ticks < TicksPerSecond;
}

}  // namespace

DateTime::DateTime(int64_t ticks) : _ticks(ticks) {
    if (ticks < 0 || ticks >= EndTicks) throw Error("A date outside the years 1 to 9999");
}

DateTime::DateTime(const DateParts& p) {
    if (!IsDate(p))
        throw Error(Format("There is no date {0}-{1}-{2} {3}:{4}:{5}", p.Year, p.Month, p.Day, p.Hour,
                           p.Minute, p.Second));
    sys_days date = year(p.Year) / month(unsigned(p.Month)) / day(unsigned(p.Day));
    // For 1 January 1970 chrono counts 0 days, so the date lies 719162 days after the start of
    // year 1.
    _ticks = (date.time_since_epoch().count() + DaysToUnix) * TicksPerDay + p.Hour * TicksPerHour +
             p.Minute * TicksPerMinute + p.Second * TicksPerSecond + p.Ticks;
}

DateParts DateTime::Parts() const {
    year_month_day date(sys_days(days(_ticks / TicksPerDay - DaysToUnix)));
    int64_t time = _ticks % TicksPerDay;
    return {.Year = int(date.year()),
            .Month = int(unsigned(date.month())),
            .Day = int(unsigned(date.day())),
            .Hour = int(time / TicksPerHour),
            .Minute = int(time / TicksPerMinute % 60),
            .Second = int(time / TicksPerSecond % 60),
            .Ticks = int(time % TicksPerSecond)};
}

DateTime DateTime::operator+(int64_t ticks) const {
    int64_t sum;
    // An overflow becomes -1, which the constructor refuses, so it throws the same Error as any
    // other date out of range.
    if (__builtin_add_overflow(_ticks, ticks, &sum)) sum = -1;
    return DateTime(sum);
}

DateTime DateTime::operator-(int64_t ticks) const {
    int64_t difference;
    if (__builtin_sub_overflow(_ticks, ticks, &difference)) difference = -1;
    return DateTime(difference);
}

DateTime DateTime::FromUnix(int64_t seconds) {
    int64_t ticks;
    // The largest count makes the addition below overflow and throw, also when `seconds` is far
    // below zero.
    if (__builtin_mul_overflow(seconds, TicksPerSecond, &ticks)) ticks = INT64_MAX;
    return DateTime(UnixSeconds * TicksPerSecond) + ticks;
}

int64_t DateTime::ToUnix() const {
    // Ticks are never negative, so the division rounds down even before 1970: half a second before
    // it gives -1.
    return _ticks / TicksPerSecond - UnixSeconds;
}

std::string DateTime::ToText(std::string_view pattern) const {
    DateParts parts = Parts();
    std::string out;
    while (!pattern.empty()) {
        std::string_view run = TakeRun(pattern);
        int* part = PartFor(parts, run[0], run.size());
        if (!part) {
            out += run;
            continue;
        }
        // Decimals are cut off, not rounded: 2,500,000 ticks with "fff" are divided by 10,000 and
        // give 250.
        int value = run[0] == 'f' ? *part / PowerOfTen(7 - run.size()) : *part;
        std::string digits = Engine::ToText(value);
        // Zeros fill up to the length of the run. A single "M" still shows 12 in full.
        if (digits.size() < run.size()) digits.insert(0, run.size() - digits.size(), '0');
        out += digits;
    }
    return out;
}

bool DateTime::TryParse(std::string_view text, std::string_view pattern, DateTime& value) {
    DateParts parts;
    while (!pattern.empty()) {
        std::string_view run = TakeRun(pattern);
        int* part = PartFor(parts, run[0], run.size());
        if (!part) {
            if (!text.starts_with(run)) return false;
            text.remove_prefix(run.size());
            continue;
        }
        // "MM" needs exactly two digits, "M" takes one or two, and a run of f needs one digit for
        // each letter.
        bool exact = run.size() > 1 || run[0] == 'f';
        if (!TakeDigits(text, run.size(), exact ? run.size() : 2, *part)) return false;
        // Scales decimals to ticks: "25" for "ff" becomes 2,500,000.
        if (run[0] == 'f') *part *= PowerOfTen(7 - run.size());
    }
    if (!text.empty() || !IsDate(parts)) return false;
    value = DateTime(parts);
    return true;
}

std::string DateTime::ToIso() const {
    std::string out = ToText(IsoPattern);
    // A whole second shows no fraction. Otherwise some digit isn't 0, so trimming ".2500000" stops
    // at ".25" and never reaches the bare dot.
    if (_ticks % TicksPerSecond) {
        out += ToText(".fffffff");
        out.erase(out.find_last_not_of('0') + 1);
    }
    return out += 'Z';
}

bool DateTime::TryParseIso(std::string_view text, DateTime& value) {
    constexpr size_t Length = IsoPattern.size();
    DateTime read;
    // A shorter text fails here, so the prefix removed next is certain to exist.
    if (!TryParse(text.substr(0, Length), IsoPattern, read)) return false;
    text.remove_prefix(Length);

    int fraction = 0;
    if (text.starts_with('.')) {
        text.remove_prefix(1);
        size_t before = text.size();
        if (!TakeDigits(text, 1, 7, fraction)) return false;
        // The digits taken set the scale: ".25" took two, so 25 is multiplied by 100,000.
        fraction *= PowerOfTen(7 - (before - text.size()));
        // Skips digits finer than a tick.
        text.remove_prefix(std::min(text.find_first_not_of("0123456789"), text.size()));
    }

    // A text without a zone counts as UTC, like one with "Z".
    int hours = 0, minutes = 0;
    bool behind = text.starts_with('-');
    if (behind || text.starts_with('+')) {
        text.remove_prefix(1);
        if (!TakeDigits(text, 2, 2, hours)) return false;
        if (text.starts_with(':')) text.remove_prefix(1);
        if (!TakeDigits(text, 2, 2, minutes) || hours > 14 || minutes > 59) return false;
    } else if (text.starts_with('Z')) {
        text.remove_prefix(1);
    }
    // A zone ahead of UTC is subtracted below: 09:00+02:00 is the moment 07:00 UTC.
    int64_t zone = (hours * TicksPerHour + minutes * TicksPerMinute) * (behind ? -1 : 1);
    int64_t ticks = read._ticks + fraction - zone;
    // The zone can push a date at the edge out of range. Checking first returns false where the
    // constructor would throw.
    if (!text.empty() || ticks < 0 || ticks >= EndTicks) return false;
    value = DateTime(ticks);
    return true;
}

}  // namespace Engine
