#include <gtest/gtest.h>

#include "engine/data/JsonRecord.h"
#include "tests/support/Expect.h"
#include "tests/support/Prize.h"

using namespace Engine;

namespace {

NAMED_ENUM(Size, Small, Large)

struct Food {
    std::string Name;
    float Weight = 0;
    static void Describe(Fields<Food>& f) {
        f.Value("name", &Food::Name);
        f.Value("weight", &Food::Weight);
    }
};

struct Restaurant {
    int Price = 7;
    bool IsOpen = false;
    Size Kind = Size::Small;
    std::optional<float> Tax;
    Food Best;
    std::vector<Food> Foods;
    std::vector<int> Levels;
    OrderedMap<std::string, int> Stock;
    std::unique_ptr<Prize> Reward;
    int Visits = 0;
    int Doubled = 0;

    void OnAfterParsing() { Doubled = Price * 2; }
    static void Describe(Fields<Restaurant>& f) {
        f.Value("price", &Restaurant::Price).Json("Price");
        f.Value("is_open", &Restaurant::IsOpen);
        f.Value("kind", &Restaurant::Kind);
        f.Value("tax", &Restaurant::Tax);
        f.Value("best", &Restaurant::Best);
        f.List("food", &Restaurant::Foods).Parent("foods");
        f.List("level", &Restaurant::Levels);
        f.Value("stock", &Restaurant::Stock);
        f.Value("prize", &Restaurant::Reward);
        f.Value("visits", &Restaurant::Visits).JsonOnly();
    }
};

Restaurant Sample() {
    Restaurant r;
    r.Price = 0;
    r.IsOpen = true;
    r.Kind = Size::Large;
    r.Tax = 0.1f;
    r.Best = {"soup <hot>", 1.5f};
    r.Foods = {{"tea", 0}, {"pie", 2}};
    r.Levels = {3, 0};
    r.Stock["milk \"fresh\""] = 4;
    r.Visits = 9;
    return r;
}

void ExpectSame(const Restaurant& a, const Restaurant& b) {
    EXPECT_EQ(a.Price, b.Price);
    EXPECT_EQ(a.IsOpen, b.IsOpen);
    EXPECT_EQ(a.Kind, b.Kind);
    EXPECT_EQ(a.Tax, b.Tax);
    EXPECT_EQ(a.Best.Name, b.Best.Name);
    EXPECT_EQ(a.Best.Weight, b.Best.Weight);
    ASSERT_EQ(a.Foods.size(), b.Foods.size());
    EXPECT_EQ(a.Foods[1].Name, b.Foods[1].Name);
    EXPECT_EQ(a.Levels, b.Levels);
    ASSERT_EQ(a.Stock.size(), b.Stock.size());
    EXPECT_EQ(*a.Stock.begin(), *b.Stock.begin());
}

}  // namespace

TEST(JsonRecords, ReadWhatTheyWrote) {
    Types::Add<GemPrize>("GemPrize");
    Restaurant written = Sample(), read;
    auto prize = std::make_unique<GemPrize>();
    prize->Shine = {0, 0, 1, 1};
    written.Reward = std::move(prize);
    std::string text = WriteJson(written).ToText();
    EXPECT_NE(text.find(R"("Price":0,"is_open":true,"kind":"Large","tax":0.1)"), std::string::npos) << text;
    EXPECT_NE(text.find(R"("prize":{"$type":"GemPrize","count":1,"shine":"#0000ff"})"), std::string::npos)
        << text;

    ReadJson(Json::Parse(text), read);
    ExpectSame(read, written);
    EXPECT_EQ(read.Visits, 9);
    ASSERT_TRUE(dynamic_cast<GemPrize*>(read.Reward.get()));
    EXPECT_EQ(static_cast<GemPrize&>(*read.Reward).Shine, (Color{0, 0, 1, 1}));
}

TEST(JsonRecords, StoredListsReplaceWhatNewRecordsBeginWithAndMapsAddToIt) {
    Restaurant read;
    read.Levels = {5, 0};
    read.Stock["milk"] = 1;
    read.Stock["eggs"] = 1;
    ReadJson(Json::Parse(R"({"level":[5,0,3],"stock":{"milk":4,"tea":3}})"), read);
    EXPECT_EQ(read.Levels, (std::vector{5, 0, 3}));
    ReadJson(Json::Parse("{}"), read);
    EXPECT_EQ(read.Levels, (std::vector{5, 0, 3})) << "only a missing one leaves it";
    ReadJson(Json::Parse(R"({"level":[]})"), read);
    EXPECT_TRUE(read.Levels.empty());
    EXPECT_NE(ToJsonText(read).find(R"("stock":{"milk":4,"eggs":1,"tea":3})"), std::string::npos);
}

TEST(JsonRecords, TakeAnythingWhereTheyAskForNothing) {
    struct Parcel {
        Json Content;
        static void Describe(Fields<Parcel>& f) { f.Value("content", &Parcel::Content); }
    };
    for (const char* text : {R"({"content":{"a":[1,null],"$type":"Food"}})", R"({"content":[0.5]})",
                             R"({"content":"tea"})", R"({"content":null})"}) {
        Parcel parcel;
        ReadJson(Json::Parse(text), parcel);
        EXPECT_EQ(ToJsonText(parcel), text);
    }
}

TEST(JsonRecords, KeepDefaultsAndNameWhatDoesNotFit) {
    Restaurant read;
    ReadJson(Json::Parse(R"({"other":[1],"level":[1.0,"2"],"tax":null,"prize":{"count":5}})"), read);
    EXPECT_EQ(read.Price, 7);
    EXPECT_EQ(read.Doubled, 14);
    EXPECT_EQ(read.Levels, (std::vector{1, 2}));
    EXPECT_EQ(read.Reward->Count, 5);
    ExpectError([&] { ReadJson(Json::Parse(R"({"food":[{},{"weight":"heavy"}]})"), read); },
                "food[1].weight");
    ExpectError([&] { ReadJson(Json::Parse(R"({"kind":"Huge"})"), read); }, "kind can't be \"Huge\"");
    ExpectError([&] { ReadJson(Json::Parse(R"({"prize":{"$type":"Food"}})"), read); }, "prize");
}

TEST(JsonRecords, LeaveOutNamesOfAnotherVersion) {
    struct Menu {
        Size Usual = Size::Large;
        std::vector<Size> Sizes;
        OrderedMap<Size, int> Prices;
        int Dishes = 0;
        static void Describe(Fields<Menu>& f) {
            f.Value("usual", &Menu::Usual);
            f.List("sizes", &Menu::Sizes);
            f.Value("prices", &Menu::Prices);
            f.Value("dishes", &Menu::Dishes);
        }
    } menu;
    std::vector<std::string> unknown;
    const Json text = Json::Parse(
        R"({"usual":"Huge","sizes":["Small","Huge","Large"],"prices":{"Huge":9,"Small":2},"dishes":3})");
    ReadJson(text, TypeOf<Menu>(), &menu, unknown);
    EXPECT_EQ(menu.Usual, Size::Large);
    EXPECT_EQ(menu.Sizes, (std::vector{Size::Small, Size::Large}));
    EXPECT_EQ(menu.Prices.size(), 1u);
    EXPECT_EQ(menu.Dishes, 3);
    ASSERT_EQ(unknown.size(), 3u);
    EXPECT_TRUE(unknown[1].starts_with("sizes[1] can't be \"Huge\"")) << unknown[1];
    ExpectError([&] { ReadJson(Json::Parse(R"({"dishes":"many"})"), TypeOf<Menu>(), &menu, unknown); },
                "dishes");
}
