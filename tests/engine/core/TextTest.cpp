#include "engine/core/Join.h"
#include "engine/core/Text.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

using namespace Engine;

template <class T>
std::optional<T> Read(std::string_view text) {
    T value{};
    return TryParse(text, value) ? std::optional(value) : std::nullopt;
}

TEST(Text, NumbersReadOnlyWhenTheyAreTheWholeText) {
    EXPECT_EQ(Read<int32_t>("-2147483648"), INT32_MIN);
    EXPECT_EQ(Read<uint32_t>("4294967295"), 4294967295u);
    EXPECT_EQ(Read<float>("-1.5e3"), -1500.f);
    EXPECT_EQ(Read<bool>("true"), true);
    for (const char* bad : {"", " 1", "1 ", "+1", "1.5", "2147483648", "0x10", "one"}) {
        EXPECT_FALSE(Read<int32_t>(bad)) << bad;
    }
    for (const char* bad : {"", "-", "1,5", "1.5f", "inf", "nan", "infinity", "1e999"}) {
        EXPECT_FALSE(Read<double>(bad)) << bad;
    }
    int32_t kept = 7;
    EXPECT_FALSE(TryParse("x", kept));
    EXPECT_EQ(kept, 7);
}

TEST(Text, FloatsAreShortAndComeBackExactly) {
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(100000.f), "100000");
    EXPECT_EQ(ToText(-0.00025), "-0.00025");
    EXPECT_EQ(ToText(1e20), "1e+20");
    for (float value : {1.f / 3, 16777216.f, 3.4028235e38f, 1e-45f, -0.f, 123456.789f,
                        std::numeric_limits<float>::infinity()}) {
        EXPECT_EQ(Read<float>(ToText(value)), value) << ToText(value);
    }
    EXPECT_TRUE(std::isnan(Read<float>(ToText(NAN)).value()));
}

TEST(Text, PatternsFillTheirNumberedPlaces) {
    EXPECT_EQ(Format("{1} of {0}, {{{1}}}", 10, "3"), "3 of 10, {3}");
    EXPECT_EQ(Format("{0}|{1}|{2}", true, 0.5f, uint64_t(18446744073709551615u)),
              "True|0.5|18446744073709551615");
    EXPECT_EQ(Format("no places"), "no places");

    struct Row {
        const char* Pattern;
        double Value;
        const char* Expected;
    };
    for (Row row : {Row{"{0:00}", 7, "07"},
                    {"{0:00}", 7.6, "08"},
                    {"{0:00}", -7, "-07"},
                    {"{0:0.0}", 2, "2.0"},
                    {"{0:0.##}", 2.5, "2.5"},
                    {"{0:0.##}", 2, "2"},
                    {"{0:#.0}", 0.25, ".2"},
                    {"{0:F1}", 12.25, "12.2"},
                    {"{0:F0}", -0.2, "0"},
                    {"{0,6}", 1.5, "   1.5"},
                    {"{0,-6}|", 1.5, "1.5   |"}}) {
        EXPECT_EQ(Format(row.Pattern, row.Value), row.Expected) << row.Pattern;
    }
    EXPECT_EQ(Format("{0:D2}:{1:D2}", 5, 123), "05:123");
    EXPECT_EQ(Format("{0:X} {0:X4}", 255), "FF 00FF");
    EXPECT_EQ(Format("{0,4}", "ещё"), " ещё");
}

TEST(Text, ABadPatternThrowsAndShowsItself) {
    for (const char* pattern : {"{0} {1}", "{", "a } b", "{x}", "{}", "{0:Q}", "{0,x}", "{-1}"}) {
        try {
            Format(pattern, 1);
            ADD_FAILURE() << pattern;
        } catch (const Error& e) {
            EXPECT_NE(std::string(e.what()).find(pattern), std::string::npos) << e.what();
        }
    }
}

TEST(Text, BrokenUtf8ReadsAsReplacementCharacters) {
    std::string text = "aж中😀";
    EXPECT_EQ(ToChars(text), U"aж中😀");
    EXPECT_EQ(FromChars(ToChars(text)), text);
    EXPECT_TRUE(IsUtf8(text));
    // A lone continuation byte, an overlong slash, a surrogate, a cut-off character, and one beyond U+10FFFF.
    for (const char* bad : {"a\x80", "a\xC0\xAF", "a\xED\xA0\x80", "a\xE4\xB8", "a\xF4\x90\x80\x80"}) {
        EXPECT_FALSE(IsUtf8(bad));
        EXPECT_EQ(ToChars(bad), U"a\xFFFD");
    }
    EXPECT_EQ(ToValidUtf8("\xE4\xB8z"), "\xEF\xBF\xBDz");
}

TEST(Text, LettersChangeCaseBeyondLatin) {
    const char* pairs[][2] = {
        {"ABZ[1", "abz[1"}, {"ПРИВЕТ ЁЖ", "привет ёж"}, {"ÀÉÖŸŁĞŽ", "àéöÿłğž"}, {"ΆΣΩ", "άσω"}};
    for (auto& [upper, lower] : pairs) {
        EXPECT_EQ(ToLower(upper), lower);
        EXPECT_EQ(ToUpper(lower), upper);
    }
    EXPECT_EQ(ToUpper("中ß×÷"), "中ß×÷");
}

TEST(Text, PartsAndTrimmings) {
    EXPECT_EQ(Split("a||b", '|'), (std::vector<std::string_view>{"a", "", "b"}));
    EXPECT_EQ(Split("", '|').size(), 1u);
    EXPECT_EQ(Join(Split("a||b", '|'), ", "), "a, , b");
    EXPECT_EQ(Trim("\t a b \r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
}
