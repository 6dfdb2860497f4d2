/*
 * Checks that one description of a record serves for reading XML, writing it, making a schema and
 * telling newer names from mistakes. Menu brings together the kinds of fields, among them lists,
 * sets, dictionaries, nested records and a type that reads and writes itself. Read parses a text
 * and reports whether the config accepted it; the captured console shows the complaints. Further
 * tests cover fields that exist only in some versions of a record.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "framework/configs/IConfig.h"
#include "framework/serializer/ConfigValue.h"
#include "framework/serializer/CustomXmlSerializer.h"
#include "framework/serializer/GameMetadata.h"
#include "framework/serializer/NewerNames.h"
#include "framework/serializer/SampleConfig.h"
#include "framework/serializer/SchemaWriter.h"
#include "framework/utils/TimeDelta.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"

using namespace Tarvik;
using namespace Engine;

namespace {

// A record without a description, which reads and writes itself.
struct Price {
    int Gems = 0;
    // The number is the length of the attribute, so "***" gives 3 and a missing attribute 0.
    void Load(XmlNode element) { Gems = int(element.Attribute("gems").value_or("").size()); }
    void Save(XmlNode element) const { element.SetAttribute("gems", std::string(size_t(Gems), '*')); }
};

struct Dish {
    std::string Name;
    float Weight = 3;
    int32_t Place = -1;
    static void Describe(Fields<Dish>& f) {
        f.Element("dish");
        f.Value("name", &Dish::Name);
        f.Value("weight", &Dish::Weight);
        // Filled from the position and not from the XML: the third dish of a list gets 2, a single
        // dish 0. It is not written out either.
        f.SequenceIndex(&Dish::Place);
    }
};

struct Menu final : Config<Menu> {
    int32_t Steps = -999;
    int32_t Guests = 7;
    int32_t Coins = 0;
    TimeDelta Wait;
    bool IsOpen = true;
    std::optional<float> Tax;
    // The name shows whether reading replaces a nested record or merges into it: the soup must be
    // gone after an element without a name.
    Dish Best{"soup"};
    std::unique_ptr<Dish> Secret;
    std::vector<Dish> Dishes;
    std::vector<int32_t> Levels;
    std::set<std::string> Tags;
    OrderedMap<float, int32_t> Stages;
    OrderedMap<std::string, Dish> ByGuest;
    Price Cost, Fee;
    std::vector<Price> Prices;
    int32_t Doubled = 0;

    // Called when parsing has succeeded, so it can rely on the fields: 5 guests give 10.
    void OnAfterParsing() { Doubled = Guests * 2; }
    static void Describe(Fields<Menu>& f) {
        f.Element("root");
        // Left out of the output at -999 and not at 0, so a 0 is written.
        f.Value("steps", &Menu::Steps).SkipDefault(-999);
        // Without a default of its own the field is left out at 0, although a new Menu starts with
        // 7.
        f.Value("guests", &Menu::Guests);
        f.Value("coins", &Menu::Coins).Format(WholeFormat::Positive);
        // Exactly 90 s is left out of the output, while 30 s is written as "30s".
        f.Value("wait", &Menu::Wait).Format("cmplx").SkipDefault("90s");
        f.Value("open", &Menu::IsOpen);
        f.Value("tax", &Menu::Tax);
        // Elements with a position are written after those without one, in the order of their
        // numbers, so the dishes come before this one.
        f.Value("best", &Menu::Best).Position(2);
        f.Value("secret", &Menu::Secret);
        f.List("dish", &Menu::Dishes).Parent("dishes").Position(1);
        f.List("level", &Menu::Levels).Parent("levels").SkipDefault();
        f.List("tag", &Menu::Tags).Parent("tags");
        // The key is rounded in both directions: 2.4 is written as "2", and name="2.4" is read as
        // 2.
        f.Value("stage", &Menu::Stages).KeyFormat("0");
        f.Value("guest", &Menu::ByGuest);
        f.Value("cost", &Menu::Cost);
        // Works on the element of the menu itself, so the gems of the fee become an attribute of
        // the root, while the cost has an element of its own.
        f.Value("fee", &Menu::Fee).StoredInParent();
        f.List("price", &Menu::Prices);
    }
};

NAMED_ENUM(Heat, Mild, Hot)
struct Sauce final : Config<Sauce> {
    Heat Taste = Heat::Mild;
    std::vector<Heat> Others;

    static void Describe(Fields<Sauce>& f) {
        f.Element("root");
        f.Value("taste", &Sauce::Taste);
        f.List("other", &Sauce::Others);
    }
};

struct Serializer : testing::Test {
    TempFolder Folder;
    // Must stay below the folder: members are made in this order and destroyed in reverse, so the
    // folder exists before the runtime gets its path and is removed after the runtime has ended.
    Runtime Game{{.Headless = true, .DataFolder = Folder.Path}};
    ConsoleCapture Console;

    template <class T>
    bool Read(std::string_view text, T& config) {
        return CustomXmlParser::ParseConfig(config, XmlDocument::Parse(text));
    }
};

}  // namespace

TEST_F(Serializer, ReadsEachKindFromItsOwnForm) {
    Menu menu;
    // These values must not survive: lists are replaced, not extended, and the secret dish is made
    // anew, with weight 3 and not 9.
    menu.Levels = {1, 2};
    menu.Secret = std::make_unique<Dish>(Dish{"old", 9});
    // Many pieces have to be passed over: the unknown attribute, `best` as an attribute, the
    // second `best` and `levels` elements, the drink, the dish outside `dishes`, levels without a
    // value, and entries lacking a name or a stage value. A price without gems still counts as an
    // item.
    XmlDocument document = XmlDocument::Parse(R"(
        <root steps="" guests="5" open="TRUE" tax="0.5" wait="1m 30s" other="1" best="no" gems="***">
          <best weight="2"/> <best name="second"/>
          <secret name="pie"/>
          <dishes> <dish name="tea"/> <drink/> <dish cfg_ver="1" name="new"/> <dish weight="x"/> </dishes>
          <dish name="not here"/>
          <levels> <level value="4"/> <level/> <level value=""/> <level value="5"/> </levels>
          <levels> <level value="6"/> </levels>
          <tag value="b"/> <tag value="a"/> <tag value="b"/> <tags> <tag value="c"/> </tags>
          <stage name="2.4" value="3"/> <stage name="4"/> <stage value="5"/>
          <guest name="Ann" weight="1"/> <guest weight="2"/>
          <cost gems="**"/>
          <price gems="*"/> <price/>
        </root>)");
    EXPECT_TRUE(menu.Load(document.Root()));
    EXPECT_EQ(menu.Steps, -999) << "an empty text is none";
    EXPECT_EQ(menu.Guests, 5);
    EXPECT_EQ(menu.Doubled, 10);
    EXPECT_EQ(menu.Wait.Sec(), 90);
    EXPECT_EQ(menu.Tax, 0.5f);
    EXPECT_EQ(menu.Best.Name, "") << "a new dish, not the soup from before";
    EXPECT_EQ(menu.Best.Weight, 2);
    EXPECT_EQ(menu.Best.Place, 0);
    EXPECT_EQ(menu.Secret->Name, "pie");
    EXPECT_EQ(menu.Secret->Weight, 3);

    ASSERT_EQ(menu.Dishes.size(), 3u);
    // The unreadable dish keeps its place as a blank one, so the dish after it is still number 2.
    EXPECT_EQ(menu.Dishes[1].Name, "") << "its form is newer than ours";
    EXPECT_TRUE(Console.Has("Dish' is 1, which, max supported is 0"));
    // A text that is no number gives 0, not the 3 of a new dish.
    EXPECT_EQ(menu.Dishes[2].Weight, 0);
    EXPECT_EQ(menu.Dishes[2].Place, 2);
    EXPECT_EQ(menu.Levels, (std::vector{4, 5}));
    EXPECT_EQ(menu.Tags, (std::set<std::string>{"a", "b"})) << "sets have no element around them";
    ASSERT_EQ(menu.Stages.size(), 1u);
    EXPECT_EQ(menu.Stages.begin()->first, 2);
    ASSERT_EQ(menu.ByGuest.size(), 1u);
    EXPECT_EQ(menu.ByGuest.Find("Ann")->Weight, 1);
    EXPECT_EQ(menu.Cost.Gems, 2);
    EXPECT_EQ(menu.Fee.Gems, 3);
    ASSERT_EQ(menu.Prices.size(), 2u);
    EXPECT_EQ(menu.Prices[0].Gems, 1);
}

TEST_F(Serializer, RefusesWhatItCannotRead) {
    Menu menu;
    menu.Levels = {1};
    EXPECT_FALSE(Read("<menu/>", menu));
    EXPECT_TRUE(Console.Has("ReflectingParser: Cannot parse config.'"));
    // The version is checked before any field is touched: the guests stay at 7 instead of 3, and
    // the levels are not cleared.
    EXPECT_FALSE(Read(R"(<root cfg_ver="1" guests="3"/>)", menu));
    EXPECT_EQ(menu.Guests, 7);
    EXPECT_EQ(menu.Levels.size(), 1u);
    // A repeated key throws instead of returning false, and the message gives the line, the key
    // and the element.
    ExpectError([&] { Read(R"(<root><guest name="a"/><guest name="a"/></root>)", menu); },
                "line 1: \"a\" stands twice in guest");
}

TEST_F(Serializer, WritesWhatItReads) {
    Menu menu;
    menu.Guests = 0;
    menu.Wait = TimeDelta::FromSec(30);
    menu.IsOpen = false;
    menu.Dishes = {{"tea <hot>", 0}, {"pie", 2}};
    menu.Tags = {"b", "a"};
    menu.Stages[2.4f] = 0;
    menu.ByGuest["Ann"] = {"", 1};
    menu.Cost.Gems = 2;
    menu.Fee.Gems = 1;
    menu.Prices = {{3}};
    std::string text = CustomXmlSerializer().SerializeToNewDocument(menu).ToText();
    // Fields at their default are missing: guests and coins at 0, steps at -999, the weight of the
    // tea at 0. A weight of 3 is written although a new dish has it, since the comparison is with
    // 0. The stage keeps its value 0, because an entry without a value would be passed over on
    // reading. The tags are sorted by their set.
    EXPECT_EQ(text, R"(<?xml version="1.0" encoding="utf-8"?>
<root wait="30s" open="false" gems="*">
  <tag value="a"/>
  <tag value="b"/>
  <stage name="2" value="0"/>
  <guest name="Ann" weight="1"/>
  <price gems="***"/>
  <cost gems="**"/>
  <dishes>
    <dish name="tea &lt;hot&gt;"/>
    <dish name="pie" weight="2"/>
  </dishes>
  <best name="soup" weight="3"/>
</root>
)");

    menu.Steps = 0;
    menu.Guests = 5;
    menu.Dishes[0].Weight = 1;
    menu.Levels = {0};
    text = CustomXmlSerializer().SerializeToNewDocument(menu).ToText();
    EXPECT_NE(text.find("<root steps=\"0\" guests=\"5\""), text.npos) << text;
    EXPECT_NE(text.find("<level value=\"0\"/>"), text.npos) << text;
    Menu again;
    ASSERT_TRUE(Read(text, again));
    // Comparing the two texts checks the whole round trip, with no need for menus to be
    // comparable.
    EXPECT_EQ(CustomXmlSerializer().SerializeToNewDocument(again).ToText(), text);
    menu.Wait = TimeDelta::FromSec(90);
    EXPECT_EQ(CustomXmlSerializer().SerializeToNewDocument(menu).ToText().find("wait"), text.npos);
}

TEST_F(Serializer, KnowsWhichVersionHasWhichField) {
    SampleConfig sample;
    ASSERT_TRUE(Read(SampleConfig::RawText, sample));
    EXPECT_EQ(sample.StringField, "test string field");
    EXPECT_EQ(sample.IntList, (std::vector{0, 1, 2, 3, 4, 6}));
    EXPECT_EQ(*sample.StringDict.Find("c"), "2");
    ASSERT_TRUE(sample.ChildConfig);
    EXPECT_EQ(sample.ChildConfig->DateField, DateTime({2019, 12, 19, 20}));
    EXPECT_TRUE(sample.ChildConfig->BoolField);
    EXPECT_EQ(sample.ChildConfig->SetField.size(), 3u);

    // The first field is read from version 1 on, the second up to version 1, so version 1 has
    // both. The empty version counts as 0.
    struct {
        const char* Version;
        bool Introduced, Deprecated;
    } cases[] = {{"", false, true}, {"1", true, true}, {"2", true, false}};
    for (const auto& [version, introduced, deprecated] : cases) {
        SampleConfig read;
        std::string text = "<root introduced_value='true' deprecated_value='true' cfg_ver='";
        ASSERT_TRUE(Read(text + version + "'/>", read));
        EXPECT_EQ(read.IntroducedValue, introduced) << version;
        EXPECT_EQ(read.DeprecatedValue, deprecated) << version;
    }
    // Version 2 is the newest this record knows, so 3 is refused.
    EXPECT_FALSE(Read("<root cfg_ver='3'/>", sample));

    // Gives the type the name under which the table of versions lists it below.
    Types::Add<SampleConfig>("SampleConfig");
    SampleConfig written;
    std::string newest = CustomXmlSerializer().SerializeToNewDocument(written).ToText();
    EXPECT_NE(newest.find(R"(<root cfg_ver="2" float_field="0" introduced_value="false"/>)"), newest.npos)
        << newest;
    auto old = ConfigSerializer::SerializationContext::CreateVersionInfo("1.0");
    old.RawElementVersions["SampleConfig"] = 0;
    // The table was changed by hand and not by a parser, so the step that follows parsing is run
    // by hand too, after the change.
    old.OnAfterParsing();
    std::string oldest = CustomXmlSerializer(old).SerializeToNewDocument(written).ToText();
    // Version 0 is written without a version attribute, and the deprecated field appears in place
    // of the introduced one.
    EXPECT_NE(oldest.find(R"(<root float_field="0" deprecated_value="false"/>)"), oldest.npos) << oldest;
}

TEST_F(Serializer, KeepsApartListsOfOneNameInDifferentElements) {
    GameMetadata build;
    build.ClientVerMajor = 1;
    build.ClientVerMinor = 2;
    build.ClientVerRevision = 6;
    EXPECT_EQ(build.ClientShortVerString(), "1.2.6");
    build.Configs = {{"SoundConfig", "Sound"}};
    build.EmbeddedConfigs["MusicConfig"] = "text";
    GameMetadata read;
    ASSERT_TRUE(CustomXmlParser::ParseConfig(read, CustomXmlSerializer().SerializeToNewDocument(build)));
    // If the embedded entry had been read into this list as well, it would hold more than one.
    ASSERT_EQ(read.Configs.size(), 1u);
    EXPECT_EQ(read.Configs[0].PackName, "Sound");
    EXPECT_EQ(*read.EmbeddedConfigs.Find("MusicConfig"), "text");
}

TEST_F(Serializer, MakesSchemasThatFindWhatTheParserPassesOver) {
    XmlSchema schema(SchemaWriter::SchemaOf<Menu>(), SchemaWriter::BaseSchema());
    auto faults = [&](std::string_view text) {
        return schema.FaultsOf(XmlDocument::Parse(text, "menu.xml"));
    };
    // Shows how much the schema has to allow: an empty number, spaces and thousands separators, a
    // trailing minus, an exponent, any letter case in a flag, and elements in any order, even with
    // the tags apart. The cost may carry any attribute, because its type has no description to
    // check against.
    const char* fine = R"(
        <root steps="" guests=" 1,000 " coins="20" open="TRUE" tax="0.5-" wait="1m 30s" gems="***">
          <dishes> <dish name="tea"/> </dishes> <best weight="1e3" cfg_ver="0"/>
          <levels> <level value="4"/> <level/> </levels>
          <tag value="b"/> <stage name="2.4" value="3"/> <guest name="Ann" weight="1"/>
          <cost any="thing"/> <tag value="a"/>
        </root>)";
    EXPECT_THAT(faults(fine), testing::IsEmpty());
    // Each text holds one mistake. The parser would read some of them without a word, such as a
    // dish outside its parent or a misspelt attribute. Coins must be positive, so 0 is as wrong as
    // -5.
    for (const char* wrong :
         {"<root guests='many'/>", "<root coins='0'/>", "<root coins='-5'/>", "<root open='yes'/>",
          "<root wait='soon'/>", "<root tax='1.2.3'/>", "<menu/>", "<root><dish/></root>",
          "<root><best wieght='1'/></root>", "<root><levels><level value='x'/></levels></root>"})
        EXPECT_THAT(faults(wrong), testing::SizeIs(testing::Ge(1u))) << wrong;
    // The fault starts with the name given to Parse and the line of the element, here the second.
    EXPECT_THAT(faults("<root>\n<best size='1'/></root>")[0], testing::StartsWith("menu.xml:2: "));
    // A zero needs no unit, unlike other waiting times in these texts.
    EXPECT_THAT(faults("<root wait='0'/>"), testing::IsEmpty());
}

// Acts as a game that knows only the description of T: it first removes the names T does not have
// and then counts the faults that remain. Remove changes the document in place, so it has to run
// before the check. The removed names are handed out only if the caller asks for them.
template <class T>
static size_t FaultsInOlderGame(std::string_view text, std::vector<std::string>* removed = nullptr) {
    XmlDocument document = XmlDocument::Parse(text);
    const std::vector<std::string> names = NewerNames::Remove(TypeOf<T>(), document.Root());
    if (removed) *removed = names;
    return XmlSchema(SchemaWriter::SchemaOf<T>(), SchemaWriter::BaseSchema()).FaultsOf(document).size();
}

TEST_F(Serializer, TellsANewerFileFromAWrongOne) {
    std::vector<std::string> removed;
    // Unknown attributes and elements stand at several depths here, and removing them must leave
    // nothing to complain about.
    EXPECT_EQ(FaultsInOlderGame<Menu>(R"(
        <root guests="1" music="loud" cfg_ver="0">
          <dishes> <dish name="tea" cup="big"/> <drink name="cola"/> </dishes>
          <best weight="1" height="2"/> <levels> <level value="4" of="5"/> <cellar/> </levels>
          <stage name="2.4" value="3" at="noon"/> <guest name="Ann" weight="1" mood="fine"/>
          <cost any="thing"/> <garden> <tree/> </garden>
        </root>)",
                                      &removed),
              0u);
    // An attribute is reported with its element and value, a child element with its parent.
    EXPECT_THAT(removed, testing::IsSupersetOf({"dish cup=\"big\"", "root <garden>"}));
    // Each text mixes a newer name with a value that is wrong in any version. Removing the name
    // must not hide the value.
    for (const char* wrong :
         {"<root guests='many' music='loud'/>", "<root><sky/><best weight='blue'/></root>",
          "<root><levels><cellar/><level value='x'/></levels></root>"})
        EXPECT_GE(FaultsInOlderGame<Menu>(wrong), 1u) << wrong;
    // Heat knows neither Burning nor Icy. Unknown enum names count as newer and are removed,
    // unlike a word where a number belongs.
    EXPECT_EQ(
        FaultsInOlderGame<Sauce>("<root taste='Burning'><other value='Hot'/><other value='Icy'/></root>"),
        0u);
}
