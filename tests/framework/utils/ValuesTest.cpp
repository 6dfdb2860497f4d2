/*
 * Checks how numbers, enums, dates and durations are read from text and written back. Most cases
 * are table rows that pair a text with its value, and where both directions exist they run over
 * the same row. Wrong input is expected to give a neutral value, sometimes with a console error,
 * while impossible duration arithmetic throws. The enum tests derive from PlainGame so that they
 * can count those errors.
 */
#include <gtest/gtest.h>

#include "engine/data/JsonRecord.h"
#include "engine/platform/Console.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/utils/EnumFactory.h"
#include "framework/utils/Numbers.h"
#include "framework/utils/TimeDelta.h"
#include "tests/support/Expect.h"
#include "tests/support/PlainGame.h"

using namespace Tarvik;
using Engine::DateTime;

namespace {

// Money sets no options and so shows the default behaviour. Place reads its names in any letter
// case and has separate values for unreadable and for empty text, Label uses lower case, and
// Moment combines bits, with All = 7 being 1 + 2 + 4.
NAMED_ENUM(Money, Hard = 0, Soft = 1, Prestige = 2, Unknown = -1)
NAMED_ENUM_AS(Place, .AnyCase().Unreadable(None).Empty(Right), Left = 0, Right = 1, None = -1)
NAMED_ENUM_AS(Label, .LowerCase(), Nothing = 0, Best = 1)
NAMED_ENUM_AS(Moment, .Flags(), None = 0, SceneOpen = 1, WindowsClosed = 2, ByEvent = 4, All = 7)

struct Enums : PlainGame {};

int64_t Ms(std::string_view text, std::string_view format = "cmplx") {
    return ParseValue<TimeDelta>(text, format).MsLong();
}

}  // namespace

TEST(Numbers, AreReadInEveryStyle) {
    // An empty Whole or Real means that the text must be refused for that type. 12.5 has no whole
    // value, and 3000000000 exceeds the int32_t limit of 2147483647 but fits a float.
    struct {
        const char* Text;
        std::optional<int32_t> Whole;
        std::optional<float> Real;
    } cases[] = {
        {"42", 42, 42},
        {"-7", -7, -7},
        {" 1,000 ", 1000, 1000},
        {"(5)", -5, -5},
        {"5-", -5, -5},
        {"12.0", 12, 12},
        {"12.5", {}, 12.5f},
        {"1e3", 1000, 1000},
        {"¤ 1,234.50", {}, 1234.5f},
        {"25e-1", {}, 2.5f},
        {"0.000", 0, 0},
        {".5", {}, .5f},
        {"3000000000", {}, 3e9f},
        {"1e99", {}, {}},
        {"", {}, {}},
        {"-", {}, {}},
        {"(5", {}, {}},
        {"--5", {}, {}},
        {"1.2.3", {}, {}},
        {"5 eggs", {}, {}},
        {"NaN", {}, {}},
        {",5", {}, {}},
        {"2e", {}, {}},
    };
    for (const auto& [text, whole, real] : cases) {
        // 99 is a marker: a failed read must leave the variable as it was.
        int32_t number = 99;
        float decimal = 99;
        EXPECT_EQ(TrySafeParseToInt(text, number), whole.has_value()) << text;
        EXPECT_EQ(number, whole.value_or(99)) << text;
        EXPECT_EQ(TrySafeParseToFloat(text, decimal), real.has_value()) << text;
        EXPECT_EQ(decimal, real.value_or(99)) << text;
    }
    EXPECT_EQ(ParseValue<uint64_t>("18,446,744,073,709,551,615"), UINT64_MAX);
    EXPECT_EQ(ParseValue<uint32_t>("-1"), 0u);
    // The digits alone are one more than INT64_MAX, so the sign given by the brackets has to be
    // known before the range is checked.
    EXPECT_EQ(ParseValue<int64_t>("(9223372036854775808)"), INT64_MIN);
}

TEST_F(Enums, ReadWhatTheyWrite) {
    Money money{};
    // Names are read without regard to case or outer spaces, numbers may have a sign, and a list
    // is combined bit by bit: Hard, Soft is 0 | 1, which is Soft.
    for (const char* text : {"Soft", " SOFT ", "Hard, Soft", "1", "+1"}) {
        EXPECT_TRUE(EnumFactory<Money>::TryParse(text, money)) << text;
        EXPECT_EQ(money, Money::Soft) << text;
    }
    // A number without a name is still accepted and is written back as digits.
    EXPECT_EQ(EnumFactory<Money>::ConvertToString(EnumFactory<Money>::Parse("7")), "7");
    EXPECT_EQ(EnumFactory<Money>::GetValues().back(), Money::Unknown);
    EXPECT_EQ(Engine::EnumName(Moment(3)), "SceneOpen, WindowsClosed");
    // A name for the whole value goes before a list of its bits. 9 contains the bit 8, which has
    // no name, so the entire value is written as a number.
    EXPECT_EQ(Engine::EnumName(Moment(7)), "All");
    EXPECT_EQ(Engine::EnumName(Moment(9)), "9");
    EXPECT_TRUE(Console.Lines().empty());

    Place place{};
    // For the same unreadable text TryParse stores the table's None, while Parse returns Left, the
    // value 0. Both report an error, hence the count of 2.
    EXPECT_FALSE(EnumFactory<Place>::TryParse("middle", place));
    EXPECT_EQ(place, Place::None);
    EXPECT_EQ(EnumFactory<Place>::Parse("middle"), Place::Left);
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 2);
    EXPECT_TRUE(Console.Has("Failed to convert 'middle' to Place"));
    // With this last argument an empty text still returns false and stores the given default, but
    // adds no console error.
    EXPECT_FALSE(EnumFactory<Place>::TryParse("", place, Place::Right, true));
    EXPECT_EQ(place, Place::Right);
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 2);
}

TEST_F(Enums, AreSpelledInConfigsAsTheirTablesSay) {
    EXPECT_EQ(ParseValue<Money>("Soft"), Money::Soft);
    EXPECT_EQ(ParseValue<Place>("right"), Place::Right);
    EXPECT_EQ(ParseValue<Place>(""), Place::Right);
    EXPECT_EQ(ParseValue<Label>("best"), Label::Best);
    EXPECT_EQ(SerializeValue(Label::Best), "best");
    EXPECT_EQ(SerializeValue(Place::Right), "Right");
    EXPECT_TRUE(Console.Lines().empty());

    // The default table is strict about case here, unlike EnumFactory, which accepted SOFT above.
    // The value falls back to 0, which is Hard.
    EXPECT_EQ(ParseValue<Money>("soft"), Money::Hard) << "this one minds the letters";
    EXPECT_EQ(ParseValue<Place>("middle"), Place::None);
    EXPECT_EQ(Console.Count(Engine::ConsoleLevel::Error), 2);
}

TEST(ConfigValues, AreRoundedAndForgiving) {
    // The format is the number of decimals, and an empty or negative one means 2. Ties go to the
    // even digit: 0.125 becomes 0.12 and 2.5 becomes 2. Zeros at the end are not written.
    struct {
        const char *Text, *Format;
        float Value;
        const char* Written;
    } floats[] = {
        {"0.125", "", 0.12f, "0.12"},          {"2.5", "0", 2, "2"},       {"0.125", "-1", 0.12f, "0.12"},
        {"1.50000", "5", 1.5f, "1.5"},         {"eggs", "", 0, "0"},       {"-0.001", "", 0, "0"},
        {"0.12345", "5", 0.12345f, "0.12345"}, {"1,500", "", 1500, "1500"}};
    for (const auto& [text, format, value, written] : floats) {
        EXPECT_EQ(ParseValue<float>(text, format), value) << text;
        EXPECT_EQ(SerializeValue(value, format), written) << text;
    }
    EXPECT_TRUE(ParseValue<bool>(" TRUE "));
    EXPECT_FALSE(ParseValue<bool>("yes"));
    EXPECT_EQ(SerializeValue(true), "true");
    // A fraction is not cut for a whole number: the text is refused and gives 0, not 1.
    EXPECT_EQ(ParseValue<int32_t>("1.5"), 0);

    EXPECT_EQ(ParseValue<DateTime>("2021-03-04 05-06"), DateTime({2021, 3, 4, 5, 6}));
    EXPECT_EQ(ParseValue<DateTime>("2021-03-04"), DateTime({2021, 3, 4}));
    // The time needs a dash between hours and minutes, and the colon makes the entire text
    // unreadable, date included.
    EXPECT_EQ(ParseValue<DateTime>("2021-03-04 05:06"), DateTime());
    EXPECT_EQ(SerializeValue(DateTime({2021, 3, 4, 5, 6})), "2021-03-04 05-06");
    EXPECT_EQ(SerializeValue(DateTime({1899, 12, 31})), std::nullopt);
}

TEST(Durations, AreReadAsTheyAreWritten) {
    TimeDelta time = TimeDelta::FromSec(90);
    // The hour format loses precision: 90 s are 0.025 h, written as 0.03, and that reads back as
    // 108 s. An unknown format name works like hr.
    struct {
        const char *Format, *Written;
        int64_t Read;
    } cases[] = {{"", "90", 90'000},          {"sec", "90", 90'000},     {"min", "1.5", 90'000},
                 {"ms", "90000", 90'000},     {"hr", "0.03", 108'000},   {"other", "0.03", 108'000},
                 {"cmplx", "1m 30s", 90'000}, {"cmplx_s", "90s", 90'000}};
    for (const auto& [format, written, read] : cases) {
        EXPECT_EQ(SerializeValue(time, format), written) << format;
        EXPECT_EQ(Ms(written, format), read) << format;
    }
    EXPECT_EQ(Ms("1.5", "ms"), 1);
    // A number too large for a duration gives 0 here instead of throwing.
    for (const char* format : {"ms", "hr"}) EXPECT_EQ(Ms("1e30", format), 0);
}

TEST(Durations, KnowTheirPartsInAnyOrder) {
    // Parts may come in any order and have fractions: 1h 2m 3.5s is 3600 + 120 + 3.5 seconds. A
    // number without a unit is accepted but adds nothing, so 5 gives 0.
    struct {
        const char* Text;
        int64_t Ms;
    } cases[] = {{"1h 2m 3.5s", 3'723'500}, {"30m 2h", 9'000'000}, {"1.5h", 5'400'000},
                 {"-1d", -86'400'000},      {"1,000s", 1'000'000}, {"5", 0}};
    TimeDelta time;
    for (const auto& [text, ms] : cases) {
        EXPECT_TRUE(TimeDelta::TryParse(text, time)) << text;
        EXPECT_EQ(time.MsLong(), ms) << text;
    }
    // ms is not a unit in this notation, and a space between number and unit is refused too.
    for (const char* text : {"", "500ms", "2 h", "1:30m", "99999999999999999999d"})
        EXPECT_FALSE(TimeDelta::TryParse(text, time)) << text;

    EXPECT_EQ(TimeDelta::ToComplexString(TimeDelta::FromValues(1, 2, 3, 4.5f)), "1d 2h 3m 4.5s");
    EXPECT_EQ(TimeDelta::ToComplexString(TimeDelta::FromMsLong(59'999)), "59.999s");
    EXPECT_EQ(TimeDelta::ToComplexString(TimeDelta::Zero), "0s");
    // A negative duration is written as an empty text, although reading accepts one such as -1d.
    EXPECT_EQ(TimeDelta::ToComplexString(TimeDelta::FromSec(-5)), "");
    // Pretty adds the days to the hours, 24 + 1 = 25, while PrettyAuto gives them a place of their
    // own.
    EXPECT_EQ(TimeDelta::FromValues(1, 1, 1, 1).Pretty(), "25:01:01");
    EXPECT_EQ(TimeDelta::FromValues(1, 1, 1, 1).PrettyAuto(), "1:01:01:01");
}

TEST(Durations, RoundOnceAndNeverWrap) {
    // FromSec rounds to whole milliseconds, so 1.5 ms becomes 2 and -1.5 ms becomes -2. Halving 3
    // ms below also gives 1.5, but there MsLong cuts it to 1.
    EXPECT_EQ(TimeDelta::FromSec(0.0015f).MsLong(), 2);
    EXPECT_EQ(TimeDelta::FromSec(-0.0015f).MsLong(), -2);
    EXPECT_EQ((TimeDelta::FromMsLong(3) * 0.5f).MsLong(), 1);
    ExpectError([] { TimeDelta::FromSec(NAN); }, "number");
    ExpectError([] { TimeDelta::FromHours(1e30f); }, "too long");
    // The sum has to be checked because signed overflow is undefined in C++ and could otherwise
    // pass as a wrong duration.
    ExpectError([] { (void)(TimeDelta{INT64_MAX} + TimeDelta{1}); }, "too long");
    ExpectError([] { (void)(TimeDelta::FromHours(1) * 1e30f); }, "too long");
}

TEST(Durations, AreKeptInAttributesAndSavedStates) {
    Engine::XmlDocument document = Engine::XmlDocument::Parse("<a time='1500' left='1m' odd='soon'/>");
    TimeDelta time;
    // Without a name, Load reads the attribute time, and a bare number counts as milliseconds.
    // Load changes the object itself, which is why the unreadable odd below leaves the minute read
    // just before it.
    EXPECT_EQ(time.Load(document.Root()).MsLong(), 1500);
    EXPECT_EQ(time.Load("left", document.Root()).MsLong(), 60'000);
    EXPECT_EQ(time.Load("odd", document.Root()).MsLong(), 60'000) << "keeps what it had";
    time.Save(document.Root());
    EXPECT_EQ(document.Root().Attribute("time"), "60000");

    struct Saved {
        TimeDelta Left;
        // The format given here does not affect the JSON, which holds a Span text and not the 1d
        // 2h notation.
        static void Describe(Engine::Fields<Saved>& f) { f.Value("left", &Saved::Left).Format("cmplx"); }
    };
    // There are 10,000,000 ticks in a second. 1 day 2:03:04.5 is 93784.5 seconds, or 937845000000
    // ticks. The fraction is written with seven digits and left out when it is zero.
    for (auto [ticks, text] :
         {std::pair(937'845'000'000, "1.02:03:04.5000000"), {-50'000'000, "-00:00:05"}}) {
        Saved saved{{ticks}}, read;
        Engine::Json json = Engine::WriteJson(saved);
        EXPECT_EQ(json.ToText(), std::string(R"({"left":{"Span":")") + text + R"("}})");
        Engine::ReadJson(json, read);
        EXPECT_EQ(read.Left, saved.Left);
    }
}

TEST(Dates, CountDaysAndSecondsFrom1970) {
    EXPECT_EQ(TimeUtils::GetDateTimeDay(DateTime({1970, 1, 2})), 1);
    // Days are rounded down, not towards zero, so an hour before 1970 belongs to day -1.
    EXPECT_EQ(TimeUtils::GetDateTimeDay(DateTime({1969, 12, 31, 23})), -1);
    EXPECT_EQ(TimeUtils::GetDateTimeDay(DateTime({2024, 10, 22, 23, 59, 59})),
              TimeUtils::GetDateTimeDay(DateTime({2024, 10, 22})));
    // This is half a second before 1970. Whole seconds round down to -1, while milliseconds hold
    // it exactly as -500 and can be converted back.
    DateTime before({1969, 12, 31, 23, 59, 59, 5'000'000});
    EXPECT_EQ(TimeUtils::ConvertToUnixTimestamp(before), -1);
    EXPECT_EQ(TimeUtils::ConvertToUnixMsTimestamp(before), -500);
    EXPECT_EQ(TimeUtils::ConvertFromUnixMsTimestamp(-500), before);
}
