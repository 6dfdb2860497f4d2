/*
 * Checks how values travel between C++ types and XML attributes and elements. Single values are
 * read through a one-attribute document and written with AttributeText, so both directions can be
 * compared. Lists, maps and objects are saved into one tree, turned into text and parsed again
 * before loading, which means the written text is tested along with the tree in memory.
 */
#include <gtest/gtest.h>

#include "framework/serializer/XmlExtensions.h"
#include "tests/support/Expect.h"

using namespace Tarvik;
using namespace Engine;

namespace {

// A weight of 1 is left out when saving and is what a missing attribute reads as. Both methods
// must name the same default, or an omitted weight would come back changed.
struct Crate {
    int32_t Weight = 0;
    void Load(XmlNode node) { Weight = GetAttrValue(node, "weight", 1); }
    void Save(XmlNode element) const { AddNonDefaultValue(element, "weight", Weight, 1); }
};

// The value that is read from an attribute with this text; none when it can't be read.
template <class T>
std::optional<T> Read(const char* text) {
    XmlDocument document;
    document.MakeRoot("root").SetAttribute("a", text);
    T value;
    // The value has no initial content for plain types, so it is copied into the result just when
    // the read reports success.
    return TryGetAttrValue(document.Root(), "a", value) ? std::optional(value) : std::nullopt;
}

}  // namespace

TEST(XmlAttributes, HaveOneTextFormEach) {
    EXPECT_EQ(Read<int32_t>(" 1,000 "), 1000);
    EXPECT_EQ(Read<int32_t>("0x10"), std::nullopt);
    EXPECT_EQ(Read<bool>("TRUE"), true);
    EXPECT_EQ(Read<bool>("1"), std::nullopt);
    EXPECT_EQ(Read<float>("-Infinity"), -std::numeric_limits<float>::infinity());
    EXPECT_EQ(Read<float>("1e99"), std::nullopt);
    EXPECT_EQ(Read<std::string>(""), "");
    EXPECT_EQ(Read<TimeDelta>("1500")->Sec(), 1.5f);
    EXPECT_EQ(Read<TimeDelta>("1m 30s")->Sec(), 90);
    EXPECT_EQ(Read<SystemLanguage>("russian"), SystemLanguage::Russian);
    DateTime evening({2019, 12, 19, 20});
    EXPECT_EQ(Read<DateTime>("2019-12-19 20-00"), evening);
    EXPECT_EQ(Read<DateTime>("2019-12-19 20:00"), std::nullopt);
    EXPECT_EQ(Read<DateTime>(AttributeText(evening).c_str()), evening);

    EXPECT_EQ(AttributeText(0.1f), "0.1");
    EXPECT_EQ(AttributeText(12345678.f), "1.234568E+07");
    EXPECT_EQ(AttributeText(0.00001f), "1E-05");
    // A span unit is a ten-thousandth of a millisecond, so 19999 units are 1.9999 ms, and the
    // written number is cut to 1 instead of rounded to 2.
    EXPECT_EQ(AttributeText(TimeDelta::FromSpan(19999)), "1");

    XmlNode none;
    SystemLanguage language{};
    EXPECT_FALSE(TryGetAttrValue(none, "a", language));
    // A failed read still writes to its output: the language becomes Unknown.
    EXPECT_EQ(language, SystemLanguage::Unknown);
}

TEST(XmlAttributes, AreRewrittenWhenTheyCanBeRead) {
    XmlDocument document = XmlDocument::Parse(R"(<root open="false" count="5" name=""/>)");
    XmlNode root = document.Root();
    EXPECT_TRUE(TryChangeAttr<bool>(root, "open", [](bool open) { return !open; }));
    EXPECT_TRUE(TryChangeAttr<int32_t>(root, "count", [](int32_t count) { return count + 1; }));
    EXPECT_FALSE(TryChangeAttr<int32_t>(root, "name", [](int32_t count) { return count; }));
    // Adding an attribute that exists replaces it and moves it to the end, which is why open comes
    // after name in the expected text.
    AddAttrValue(root, "open", "x");
    EXPECT_NE(document.ToText().find(R"(<root count="6" name="" open="x"/>)"), std::string::npos)
        << document.ToText();
}

TEST(XmlElements, HoldListsMapsAndObjects) {
    XmlDocument document;
    XmlNode root = document.MakeRoot("root");
    OrderedMap<std::string, int32_t> stock;
    stock["tea"] = 3;
    OrderedMap<std::string, Crate> crates;
    crates["big"].Weight = 9;
    SaveNodeDict(root, "stock", stock);
    SaveNodeDict(root, "crate", crates);
    SaveNodeList(root.Add("tags"), "tag", "id", std::vector<std::string>{"a", "b"});
    // The first box has the default weight and is written without the attribute, while the other
    // two carry theirs.
    SaveNodeList(root, "box", std::vector<Crate>{{1}, {2}, {3}});
    SaveVectorToNode({1.5f, -2}, root);

    XmlDocument again = XmlDocument::Parse(document.ToText());
    root = again.Root();
    EXPECT_EQ(*LoadNodeDict(root, "stock", 0).Find("tea"), 3);
    auto read = LoadNodeDict(root, "crate", [](const std::string&) { return Crate(); });
    EXPECT_EQ(read.Find("big")->Weight, 9);
    EXPECT_EQ(LoadNodeList(root.Child("tags"), "tag", "id"), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(CreateVectorFromNode(root).X, 1.5f);
    int asked = 0;
    auto boxes = LoadNodeList(root, "box", [&](size_t count) {
        // The factory receives the number of boxes kept so far, not the number it was asked for.
        // Returning null for the first box skips it, so the counts are 0, 0 and 1.
        EXPECT_EQ(count, asked < 2 ? 0u : 1u);
        return ++asked == 1 ? nullptr : std::make_unique<Crate>();
    });
    ASSERT_EQ(boxes.size(), 2u);
    EXPECT_EQ(boxes[0]->Weight, 2) << "the first was not wanted";

    // A map entry without a name has no key, so loading reports an error instead of skipping it.
    root.Add("crate");
    ExpectError([&] { LoadNodeDict(root, "crate", 0); },
                "GetNotEmptyStringAttr: string attribute wrong(name)");
    ExpectError([&] { LoadNodeList(root.Child("tags"), "tag", "name"); }, "wrong(name)");
    // With a fallback, an element that lacks the attribute still gives an entry, so both tags are
    // counted.
    EXPECT_EQ(LoadNodeList(root.Child("tags"), "tag", "name", std::string("?")).size(), 2u);
    EXPECT_EQ(LoadAs<Crate>(CreateFrom(Crate{4})).Weight, 4);
}
