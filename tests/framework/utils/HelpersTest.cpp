/*
 * Covers small helpers for maps, lists, weighted draws, text excerpts and sanitizing, together
 * with checks of the device. The collection tests need no game, while the text and device tests
 * derive from PlainGame and use its console to see which problems were reported. Random draws,
 * screen size and device properties are set by the tests, so that the expected results are fixed.
 */
#include <gtest/gtest.h>

#include "engine/core/OrderedMap.h"
#include "engine/graphics/Screen.h"
#include "framework/app/AppDetect.h"
#include "framework/app/DeviceTools.h"
#include "framework/utils/Collections.h"
#include "framework/utils/StringTools.h"
#include "framework/utils/WeightedDraw.h"
#include "tests/support/Expect.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedRandom.h"

using namespace Tarvik;

namespace {

struct Helpers : PlainGame {};

}  // namespace

// ---- Collections

TEST(Collections, ReadMapsWithoutAddingToThem) {
    Engine::OrderedMap<std::string, int> ordered;
    std::unordered_map<std::string, int> plain;
    // The same checks run on both map types, so the helpers must not depend on which one they are
    // given. The map has to start empty.
    auto check = [](auto& map) {
        EXPECT_EQ(GetOrElse(map, "eggs", 7), 7);
        EXPECT_EQ(GetOrDefault(map, "eggs"), 0);
        EXPECT_TRUE(map.empty());
        // A missing key counts from 0, so adding 3 and then -1 leaves 2.
        Increment(map, "eggs", 3);
        Increment(map, "eggs", -1);
        EXPECT_EQ(GetOrElse(map, "eggs", 7), 2);
        // Throws if it is called, which shows that an existing value is returned without making a
        // new one. The return type is spelled out because a body that just throws would be deduced
        // as void.
        auto fail = []() -> int { throw Engine::Error("made again"); };
        EXPECT_EQ(GetOrCreate(map, "eggs", fail), 2);
        // The result is a reference into the map, so adding 1 to the new 5 stores 6.
        GetOrCreate(map, "milk", [] { return 5; }) += 1;
        EXPECT_EQ(GetOrDefault(map, "milk"), 6);
    };
    check(ordered);
    check(plain);

    Engine::OrderedMap<std::string, int> more;
    more["salt"] = 1, more["milk"] = 9, more["rice"] = 1;
    // Entries are added in insertion order until one is already there. Salt gets in before milk
    // fails and rice is not reached, so a failed call leaves the map partly extended.
    ExpectError([&] { AddRange(ordered, more); }, "already");
    EXPECT_TRUE(ordered.Contains("salt"));
    EXPECT_EQ(ordered["milk"], 6);
    EXPECT_FALSE(ordered.Contains("rice"));
}

TEST(Collections, AreDrawnFromByWeight) {
    struct Prize {
        char Name;
        int Weight;
    };
    std::vector<Prize> prizes{{'a', 1}, {'b', 0}, {'c', 3}};
    // The weights add up to 4. Draws of 0 and 0.25 give 0 and 1, which still belong to a; 0.26
    // gives 1.04 and falls to c, as does the upper end, 1. The zero weight of b leaves it no
    // share.
    ScriptedRandom chance{0, 0.25, 0.26, 1};
    std::string drawn;
    for (int i = 0; i < 4; ++i) drawn += DrawByWeight(prizes, &Prize::Weight)->Name;
    EXPECT_EQ(drawn, "aacc");
    prizes.clear();
    chance.Draws = {0.5};
    EXPECT_FALSE(DrawByWeight(prizes, &Prize::Weight));
}

TEST(Collections, ReadListsPastTheirEnds) {
    std::vector<std::string> list{"a", "b", "c"};
    for (int index : {-1, 3}) EXPECT_EQ(GetAtOrElse(list, index, "x"), "x");
    EXPECT_EQ(GetAtOrElse(list, 2, "x"), "c");
    EXPECT_EQ(FindByClampIndex(list, 7), "c");
    EXPECT_EQ(FindByClampIndex(list, -2), "a");
    std::vector<std::string> none;
    // An empty list has no nearest element to clamp to, so this throws, whereas FirstOrDef gives a
    // default value.
    EXPECT_THROW(FindByClampIndex(none, 0), std::out_of_range);
    EXPECT_EQ(FirstOrDef(none), "");

    // The first call finds b and replaces it in place. The second finds no b any more and appends,
    // which makes the second a that HasDuplicates has to notice.
    AddOrReplace(
        list, [](auto& item) { return item == "b"; }, "x");
    AddOrReplace(
        list, [](auto& item) { return item == "b"; }, "a");
    EXPECT_EQ(list, (std::vector<std::string>{"a", "x", "c", "a"}));
    EXPECT_TRUE(HasDuplicates(list));
    list.pop_back();
    EXPECT_FALSE(HasDuplicates(list));
}

// ---- Texts

TEST_F(Helpers, ExcerptsSayWhereTheyComeFrom) {
    // Both ends are inclusive, and dots mark a side where text was cut off.
    EXPECT_EQ(StringFormatter::GetSpan("hello world", 2, 4), "[2-4]: '...llo...'");
    // The end is limited to the last character, and positions count characters, not bytes: the ü
    // takes two bytes, yet the last index is 5.
    EXPECT_EQ(StringFormatter::GetSpan("Kürbis", 0, 100), "[0-5]: 'Kürbis'");
    EXPECT_EQ(StringFormatter::GetSpan("", 0, 100), "[0--1]: ''");
    EXPECT_EQ(StringFormatter::GetPartAround("a\tb\\c", 2, 1), "[1-3]: '...\\tb\\\\...'");
    EXPECT_TRUE(Console.Lines().empty());
    // A start past the end gives a marker text and one console line instead of an exception, so
    // that building an error message does not fail itself.
    EXPECT_EQ(StringFormatter::GetSpan("abc", 5, 10), "internal_error");
    EXPECT_EQ(Console.Lines().size(), 1u);

    EXPECT_TRUE(StringComparator::Compare("abc", "ABC", true).Equal);
    EXPECT_EQ(StringComparator::Compare("abc", "abd").Message,
              "at position 2 expected char is 'c', but got 'd' (expected [0-2]: 'abc', actual [0-2]: 'abd')");
}

TEST_F(Helpers, NamesLoseWhatXmlCannotHold) {
    // A genuine U+FFFD in the name is kept, so it must not be mistaken for the sign of a decoding
    // failure.
    EXPECT_EQ(StringSanitizer::Sanitize("Zoë 🍳\t\uFFFD", "name"), "Zoë 🍳\t\uFFFD");
    EXPECT_TRUE(Console.Lines().empty());
    // The cases are a control character, a lone first and a lone second half of a surrogate pair,
    // and a byte that cannot occur in UTF-8. Positions count characters, so the one after ë is 1
    // although ë takes two bytes.
    struct {
        const char *Text, *Clean, *Complaint;
    } cases[] = {{"ë\x01x", "ëx", "Invalid char with code point 1 at pos 1 found (name)."},
                 {"x\xED\xA0\xBD", "x", "code point D83D at pos 1 found: missing surrogate tail (name)!"},
                 {"\xED\xB0\x81x", "x", "code point DC01 at pos 0 found: missing surrogate head (name)!"},
                 {"a\xFFz", "az", "code point FF at pos 1"}};
    for (const auto& [text, clean, complaint] : cases) {
        EXPECT_EQ(StringSanitizer::Sanitize(text, "name"), clean);
        EXPECT_TRUE(Console.Has(complaint)) << complaint;
        EXPECT_EQ(Console.Lines().size(), 1u);
        Console.Clear();
    }
}

// ---- The device

TEST_F(Helpers, TheDeviceIsAskedOnceForEachOfOurGames) {
    struct Phone : Engine::Device {
        // Mutable because the query that counts is a const method.
        mutable int Asked = 0;
        bool Fails = false;
        bool IsAppInstalled(const std::string& app) const override {
            ++Asked;
            if (Fails) throw Engine::Error("no such class");
            return Device::IsAppInstalled(app);
        }
    } phone;
    std::string id = AppDetect::AvailableAppIds().at(1);
    // An id outside the known list is answered without asking the device, as the count of 0 shows.
    EXPECT_FALSE(AppDetect::IsAppInstalled("nobody's"));
    EXPECT_EQ(phone.Asked, 0);
    phone.InstalledApps = {"loft.garden.game.test"};
    EXPECT_TRUE(AppDetect::IsAppInstalled(id));
    int asked = phone.Asked;
    // From here the device throws when asked, so a true answer can just come from the remembered
    // one. The extra argument below forces a new query, whose failure is logged and read as not
    // installed.
    phone.Fails = true;
    EXPECT_TRUE(AppDetect::IsAppInstalled(id));
    EXPECT_EQ(phone.Asked, asked);
    EXPECT_FALSE(AppDetect::IsAppInstalled(id, true));
    EXPECT_TRUE(Console.Has("AppDetect: no such class"));
}

TEST_F(Helpers, QuickPhonesAndSharpScreensAreHighEnd) {
    using enum Engine::DevicePlatform;
    // On Android a sharp screen is enough even with weak hardware, and strong hardware makes up
    // for a small screen. On iPhone the screen decides, so 640 by 1136 fails despite 4096 MB. The
    // Windows row fails whatever its numbers.
    struct {
        Engine::DevicePlatform Platform;
        int Width, Height, Memory, Processors;
        bool IsHighEnd;
    } cases[] = {{Android, 1080, 2340, 512, 1, true},  {Android, 720, 1600, 3072, 8, true},
                 {Android, 720, 1600, 2048, 1, false}, {IPhone, 750, 1334, 512, 1, true},
                 {IPhone, 640, 1136, 4096, 8, false},  {WindowsStore, 3840, 2160, 8192, 8, false}};
    Engine::Device& device = Engine::Device::Current();
    for (const auto& each : cases) {
        device.Platform = each.Platform;
        device.MemoryMegabytes = each.Memory;
        device.Processors = each.Processors;
        Engine::Screen::Current().SetSize(each.Width, each.Height);
        EXPECT_EQ(HiEndDeviceDetector::CheckHiEndDevice(), each.IsHighEnd)
            << each.Width << " " << each.Memory;
    }
}
