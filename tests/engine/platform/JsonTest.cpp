/*
 * Checks that JSON text survives the way through a Json tree and back, that JsonWriter produces
 * text without a tree, and that faults are reported with their place. Parse and ToText are tested
 * against each other, and the writer's output is parsed again.
 */
#include "engine/platform/Json.h"

#include <gtest/gtest.h>

#include "tests/support/Expect.h"

using namespace Engine;

TEST(Json, TreesKeepOrderAndComeBackTheSame) {
    // The members are not in alphabetical order, so sorting would show. The big number is
    // INT64_MAX, which a double can't hold exactly, so whole numbers must not pass through one.
    std::string text =
        R"({"$type":"Save","b":1,"a":[true,null,-2.5,1e+30,"\"\\\n\u0001Ж"],"big":9223372036854775807,"e":{},"l":[]})";
    Json json = Json::Parse(text);
    EXPECT_EQ(json.ToText(), text);
    EXPECT_EQ(json.Find("a")->GetItems()[2].AsNumber(), -2.5);
    EXPECT_EQ(json.Find("big")->AsInteger(), INT64_MAX);

    // A replaced member keeps its place, while a new one goes to the end. The float is written as
    // 0.1, not with the digits it gains as a double.
    json["a"] = 0.1f;
    json["new"]["deep"] = "x";
    EXPECT_TRUE(json.Remove("b"));
    EXPECT_FALSE(json.Remove("b"));
    json["l"].Add(3);
    EXPECT_EQ(json.ToText({.Indented = true}), R"({
  "$type": "Save",
  "a": 0.1,
  "big": 9223372036854775807,
  "e": {},
  "l": [
    3
  ],
  "new": {
    "deep": "x"
  }
})");
}

TEST(Json, TheWriterNeedsNoTree) {
    std::string text;
    JsonWriter writer(text, {.HtmlSafe = true});
    writer.BeginObject();
    writer.Key("it's");
    writer.BeginList();
    // \xFF can't occur in UTF-8 and is replaced by U+FFFD.
    writer.Write("<a>\xFF");
    writer.Write(0.1f);
    // JSON has no number for infinity, so it is written as a text.
    writer.Write(std::numeric_limits<double>::infinity());
    writer.Write(4294967295u);
    writer.EndList();
    writer.EndObject();
    EXPECT_EQ(text, "{\"it\\u0027s\":[\"\\u003ca\\u003e\uFFFD\",0.1,\"Infinity\",4294967295]}");
    EXPECT_EQ(Json::Parse(text).Find("it's")->GetItems()[0].AsText(), "<a>\uFFFD");
}

TEST(Json, AMalformedTextNamesLineAndColumn) {
    struct Row {
        std::string Text;
        int Line, Column;
    };
    for (const Row& row : {Row{"", 1, 1},
                           {"{\n \"a\": 1,\n}", 3, 1},
                           {"[1 2]", 1, 4},
                           {"{} x", 1, 4},
                           {"[1,\n", 2, 1},
                           {"[\"\x01\"]", 1, 3},
                           {std::string(100'000, '['), 1, 1}}) {
        try {
            Json::Parse(row.Text, "save.json");
            ADD_FAILURE() << row.Text;
        } catch (const ParseError& e) {
            EXPECT_EQ(e.Line(), row.Line) << e.what();
            EXPECT_EQ(e.Column(), row.Column) << e.what();
            EXPECT_TRUE(std::string(e.what()).starts_with("save.json:")) << e.what();
        }
    }
}

TEST(Json, AnotherKindIsAnErrorAndALaterMemberCounts) {
    // The second "a" wins, and its 2.0 counts as a whole number; 2.5 doesn't and throws.
    Json json = Json::Parse(R"({"a":1,"a":2.0,"b":2.5})");
    EXPECT_EQ(json.Find("a")->AsInteger(), 2);
    EXPECT_EQ(json.Find("none"), nullptr);
    ExpectError([&] { json.Find("b")->AsInteger(); }, "whole number");
    ExpectError([&] { json.Find("b")->AsText(); }, "a text is needed");
    ExpectError([&] { json.GetItems(); }, "an object stands");
}
