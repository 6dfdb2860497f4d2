/*
 * Turns a device's id into a fixed id of hexadecimal digits, and matches a part of such an id to a
 * test group. `SeedOf` hashes the text to a seed, `DigitSource` fills a table from it, and each
 * step through the table gives one digit. `GetCohort` cuts digits out of an id,
 * `TryParseCohortValue` reads them as a number, and `SelectCurrentTestGroup` looks for the range
 * that holds it. Nothing is stored here: the same device id gives the same digits each time.
 */
#include "game/core/abtests/AbTestUtils.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using Tarvik::Log;

namespace {

constexpr std::string_view Digits = "0123456789abcdef";

// `SeedOf` and `DigitSource` decide about the players' groups, so their results must never change.
int32_t SeedOf(std::string_view text) {
    uint32_t hashes[2] = {5381, 5381};
    int turn = 0;
    auto add = [&](uint32_t unit) {
        hashes[turn] = hashes[turn] * 33 ^ unit;
        turn = 1 - turn;
    };
    for (size_t at = 0; at < text.size();) {
        char32_t character = Engine::NextChar(text, at);
        if (character == 0) break;
        // Characters above 0xFFFF count as two UTF-16 units: 0x1F600 adds 0xD83D and then 0xDE00.
        if (character > 0xFFFF) add(0xD7C0 + (character >> 10));
        add(character > 0xFFFF ? 0xDC00 + (character & 0x3FF) : character);
    }
    return int32_t(hashes[0] + hashes[1] * 1566083941u);
}

class DigitSource {
public:
    explicit DigitSource(int32_t seed) {
        // The absolute value of INT32_MIN doesn't fit into an int32_t, so that seed counts as
        // INT32_MAX.
        int32_t last = 161803398 - (seed == INT32_MIN ? INT32_MAX : std::abs(seed));
        int32_t next = 1;
        _table[55] = last;
        for (int i = 1; i < 55; ++i) {
            // 21 and 55 share no divisor, so this reaches each slot from 1 to 54 once. Slot 0
            // stays unused.
            int place = 21 * i % 55;
            _table[place] = next;
            next = Wrapped(last, next);
            last = _table[place];
        }
        for (int round = 0; round < 4; ++round)
            for (int i = 1; i < 56; ++i) _table[i] = Wrapped(_table[i], _table[1 + (i + 30) % 55]);
    }
    char Next() {
        if (++_a == 56) _a = 1;
        if (++_b == 56) _b = 1;
        int32_t sample = int32_t(uint32_t(_table[_a]) - uint32_t(_table[_b]));
        // Keeps the fraction below 1; a full 1 would give the index 16, beyond the end of
        // `Digits`.
        if (sample == Limit) --sample;
        if (sample < 0) sample += Limit;
        _table[_a] = sample;
        return Digits[size_t(sample * (1.0 / Limit) * 16)];
    }

private:
    static constexpr int32_t Limit = INT32_MAX;
    static int32_t Wrapped(int32_t a, int32_t b) {
        int32_t difference = int32_t(uint32_t(a) - uint32_t(b));
        return difference < 0 ? difference + Limit : difference;
    }

    int32_t _table[56] = {};
    int _a = 0, _b = 21;
};

class AbTestParseException final : public Engine::Error {
public:
    using Error::Error;
};

std::optional<int32_t> ParseBound(const std::string& text, const char* which) {
    std::optional<int32_t> value = AbTestUtils::TryParseCohortValue(text);
    if (!value)
        Log::TraceException(AbTestParseException("TryParseCohortValues: wrong group cohort " +
                                                 std::string(which) + " value string format '" + text + "'"),
                            true);
    return value;
}

}  // namespace

std::string AbTestUtils::GetId() {
    return GetId(Engine::Device::Current().UniqueId);
}

std::string AbTestUtils::GetId(std::string_view deviceId) {
    DigitSource source(SeedOf(deviceId));
    std::string id;
    while (id.size() < IdLength) id += source.Next();
    return id;
}

std::string AbTestUtils::GenerateTestId() {
    std::string id;
    while (id.size() < IdLength) id += Digits[size_t(Engine::Random::Current().Int(0, 16))];
    return id;
}

std::string AbTestUtils::GetCohort(std::string_view id, int startDigit, int length) {
    // Any negative `startDigit` means the last digits: with 32 digits and length 3, it starts at
    // 29. If the length exceeds the id, the start is negative and the result empty, without a log
    // entry.
    int64_t start = startDigit >= 0 || id.empty() ? startDigit : int64_t(id.size()) - length;
    bool isLongEnough = int64_t(id.size()) >= start + length;
    if (!id.empty() && !isLongEnough)
        Log::TraceErrorFormat(GameLogTag::AbTest, "Invalid startDigit: {0}", start);
    if (start < 0 || id.empty() || length < 1 || !isLongEnough) return {};
    return std::string(id.substr(size_t(start), size_t(length)));
}

// Takes hexadecimal digits without a sign or "0x", so "ff" gives 255. An empty text, other
// characters or more than 32 bits give no value; from 80000000 on, the result is negative.
std::optional<int32_t> AbTestUtils::TryParseCohortValue(std::string_view cohort) {
    cohort = Engine::Trim(cohort);
    uint32_t value = 0;
    auto [end, fault] = std::from_chars(cohort.data(), cohort.data() + cohort.size(), value, 16);
    if (fault != std::errc() || end != cohort.data() + cohort.size()) return std::nullopt;
    return int32_t(value);
}

const AbTestGroupInfo* AbTestUtils::SelectCurrentTestGroup(int32_t cohortValue,
                                                           const std::vector<AbTestGroupInfo>& groups) {
    int32_t before = 0;
    for (const AbTestGroupInfo& group : groups) {
        std::optional<int32_t> least = ParseBound(group.CohortMinValue, "min");
        std::optional<int32_t> most = ParseBound(group.CohortMaxValue, "max");
        if (!least || !most) continue;
        // With the ranges 00-7f and 80-ff, 0x80 fails the first, as 128 > 127, and fits the
        // second. In reverse order, 0x10 would find no group, because `before` is already 255 at
        // the second range.
        if (std::max(*least, before) <= cohortValue && cohortValue <= *most) return &group;
        before = *most;
    }
    return nullptr;
}

}  // namespace Zadodir
