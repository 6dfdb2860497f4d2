/*
 * Checks JSON written for the cloud, the judging of saved texts before they are parsed, and
 * lenient access to members. A small class family is written through a pointer to its base, so the
 * JSON has to carry the class name for reading to build the right object. Console lines are
 * counted to tell faults that are reported from those passed over in silence.
 */
#include "framework/utils/JsonSerializer.h"

#include <gtest/gtest.h>

#include "engine/platform/Console.h"

using namespace Tarvik;
using Engine::Json;

namespace {

// The virtual destructor makes the type polymorphic, which the dynamic cast to Cat needs.
struct Pet {
    std::string Name;
    virtual ~Pet() = default;
    static void Describe(Engine::Fields<Pet>& f) { f.Value("name", &Pet::Name); }
};
struct Cat final : Pet {
    int32_t Lives = 9;
    static void Describe(Engine::Fields<Cat>& f) {
        // The base members are described first, which puts name before lives in the expected text.
        f.Base<Pet>();
        f.Value("lives", &Cat::Lives);
    }
};
struct Home {
    std::shared_ptr<Pet> Guest;
    static void Describe(Engine::Fields<Home>& f) { f.Value("guest", &Home::Guest); }
};

TEST(JsonSerializer, TheCloudHasAnotherNameForTheMemberWithTheClass) {
    // The class must be registered before writing and reading, because the JSON identifies it by
    // this name.
    Engine::Types::Add<Cat>("Cat");
    Home home;
    home.Guest = std::make_shared<Cat>();
    home.Guest->Name = "$type";  // only members are renamed
    LibraryJsonSerializer serializer(Engine::JsonStyle{});
    std::string cloud = serializer.ToJson(home, true);
    EXPECT_EQ(cloud, R"({"guest":{"__type":"Cat","name":"$type","lives":9}})");
    EXPECT_NE(serializer.ToJson(home, false), cloud);

    Home read;
    ASSERT_TRUE(serializer.TryParse(cloud, read));
    EXPECT_TRUE(std::dynamic_pointer_cast<Cat>(read.Guest));
    EXPECT_EQ(read.Guest->Name, "$type");

    Engine::ConsoleCapture console;
    for (const char* wrong : {"", "[1]", "<html>", R"({"guest":5})"}) {
        EXPECT_FALSE(serializer.TryParse(wrong, read)) << wrong;
        // The successful parse above left a guest in read, so the first wrong text also shows that
        // a failed parse clears the old content.
        EXPECT_FALSE(read.Guest);
    }
    EXPECT_EQ(console.Lines().size(), 4u);
}

TEST(JsonSerializer, TextsAreJudgedBeforeTheyAreRead) {
    Engine::ConsoleCapture console;
    using enum JsonTokenizeResult;
    Json token;
    // An empty object counts as no input, just like an empty text, and a leading space is already
    // a wrong start. The valid text must stay last, because the check after the loop reads the
    // token it leaves behind.
    for (auto [text, result] : {std::pair("{}", NullInput),
                                {"", NullInput},
                                {" {\"a\":1}", InvalidStartToken},
                                {"[1,2]", TokenizeException},
                                {"{\"a\":}", TokenizeException},
                                {"{\"a\":1}", Success}})
        EXPECT_EQ(LibraryJsonUtils::TokenizeStateJson(text, false, token), result) << text;
    EXPECT_EQ(token.Find("a")->AsInteger(), 1);
    EXPECT_EQ(console.Lines().size(), 2u);
}

TEST(JsonSerializer, MembersOfTheWrongKindAreNeutral) {
    Engine::ConsoleCapture console;
    Json dict =
        Json::Parse(R"({"t":"12.7","n":7,"r":7.5,"b":true,"x":"abc","o":{"a":1},"l":[1],"big":4294967301})");
    // A number inside a text is accepted and cut to its whole part, whereas the plain number 7.5
    // further down is refused and gives 0.
    EXPECT_EQ(JsonExtensions::GetLong(dict, "t"), 12);
    // 4294967301 is 2^32 + 5, and the low 32 bits that are kept make 5.
    EXPECT_EQ(JsonExtensions::GetInt(dict, "big"), 5);
    EXPECT_EQ(JsonExtensions::GetStr(dict, "n") + JsonExtensions::GetStr(dict, "none"), "");
    EXPECT_TRUE(JsonExtensions::GetBool(dict, "b"));
    EXPECT_TRUE(JsonExtensions::GetDict(dict, "o") && !JsonExtensions::GetDict(dict, "l"));
    EXPECT_TRUE(JsonExtensions::GetList(dict, "l") && !JsonExtensions::GetList(dict, "t"));
    // Asking for a text, object or list of the wrong kind is silent. The number and bool requests
    // below leave one line apiece, three from the loop and one from GetBool, hence 4.
    EXPECT_EQ(console.Lines().size(), 0u);
    for (const char* key : {"r", "b", "x"}) EXPECT_EQ(JsonExtensions::GetLong(dict, key), 0) << key;
    EXPECT_FALSE(JsonExtensions::GetBool(dict, "n"));
    EXPECT_EQ(console.Lines().size(), 4u);
}

}  // namespace
