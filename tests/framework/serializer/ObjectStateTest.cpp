/*
 * Checks the conversion of described records into trees of ObjectState and back, the questions
 * that can be asked about a type without an instance, and the laying of one tree over another. The
 * description of Hero drives the first two, while Leaf and Node build small trees by hand for the
 * last. Ids flattens one level into a text, so ids, values and order are compared at once.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "framework/serializer/ObjectStateSerializer.h"
#include "framework/serializer/SampleConfig.h"
#include "tests/support/Expect.h"

using namespace Tarvik;
using namespace Engine;

namespace {

struct Hero {
    std::string Name;
    int32_t Speed = 3;
    std::string Secret;
    std::vector<int32_t> Levels;
    OrderedMap<std::string, float> Prices;
    // Makes the type contain itself, so a walk over its members must know where to stop.
    std::unique_ptr<Hero> Friend;
    std::optional<SampleConfigChild> Extra;
    std::vector<SampleConfigChild> Children;

    static void Describe(Fields<Hero>& f) {
        f.Element("hero");
        f.Value("name", &Hero::Name).Custom({"HeroName"});
        // The 9 arrives in the state as MaxValue and the last argument as AllowCustomValues.
        f.Value("speed", &Hero::Speed).Custom({1, 9, 5, CustomValueMode::Default, true});
        // Left out for a caller without roles, shown when everything is let through.
        f.Value("secret", &Hero::Secret).Access(AccessRules::Developer);
        f.List("level", &Hero::Levels).Custom({"LevelName", CustomValueMode::Value});
        // One decimal is kept, so 1.25 becomes "1.2" and is read back as 1.2. The mode Key puts
        // the hint on the key of an entry, not on its value.
        f.Value("price", &Hero::Prices).Format("1").Custom({"FoodName", CustomValueMode::Key});
        f.Value("friend", &Hero::Friend);
        f.Value("extra", &Hero::Extra);
        f.List("child", &Hero::Children);
    }
};

ObjectStateRef Leaf(const char* id, const char* value) {
    auto state = std::make_shared<ObjectState>();
    state->Mode = ObjectMode::Simple;
    state->Id = id;
    state->Value = value;
    return state;
}
// Children go into Props for a complex state and into Items for any other mode.
std::shared_ptr<ObjectState> Node(ObjectMode mode, std::vector<ObjectStateRef> inside) {
    auto state = std::make_shared<ObjectState>();
    state->Mode = mode;
    (mode == ObjectMode::Complex ? state->Props : state->Items) = std::move(inside);
    return state;
}

// A state without a value adds only its id. List items have their index as id, so "04 15 " means 4
// at index 0 and 5 at index 1.
std::string Ids(const std::vector<ObjectStateRef>& states) {
    std::string ids;
    for (const ObjectStateRef& state : states) ids += state->Id + state->Value.value_or("") + " ";
    return ids;
}

}  // namespace

TEST(ObjectStates, ShowARecordWithItsHintsAndReadItBack) {
    Hero hero;
    hero.Name = "Ann";
    hero.Levels = {4, 5};
    hero.Prices["tea"] = 1.25f;
    hero.Children.resize(1);
    hero.Children[0].SetField = {"x"};
    ObjectStateRef state =
        ObjectStateSerializer().SerializeToNewState(hero, PropertyFilters::ForRole({}), "hero");
    // The secret is missing because of the role and the friend because it is null, while the empty
    // optional is still listed.
    EXPECT_EQ(Ids(state->Props), "nameAnn speed3 extra level price child ")
        << "an absent friend would never end";
    EXPECT_EQ(state->Props[0]->CustomValueFormat, "HeroName");
    EXPECT_EQ(state->Props[1]->MaxValue, 9);
    EXPECT_TRUE(state->Props[1]->AllowCustomValues);
    EXPECT_EQ(state->Props[1]->ToString(), "'speed' = '3' [int]");
    EXPECT_EQ(state->Props[2]->Props.size(), 5u) << "as a new one would be";
    EXPECT_EQ(Ids(state->Props[3]->Items), "04 15 ");
    EXPECT_EQ(state->Props[3]->ElementCustomValueFormat, "LevelName");
    EXPECT_EQ(state->Props[4]->DKeyCustomValueFormat, "FoodName");
    EXPECT_EQ(state->Props[4]->Items[0]->DValue->Value, "1.2");

    Hero read;
    // Differs from the 3 in the state, so the check below proves that the value was read and not
    // left over from a new Hero.
    read.Speed = 8;
    ObjectStateParser::ParseConfig(read, *state);
    EXPECT_EQ(read.Name, "Ann");
    EXPECT_EQ(read.Speed, 3);
    EXPECT_EQ(read.Levels, hero.Levels);
    EXPECT_EQ(*read.Prices.Find("tea"), 1.2f);
    EXPECT_EQ(read.Children[0].SetField, hero.Children[0].SetField);

    // The tree holds only a simple value where a list belongs. The list is emptied, but the name,
    // which the tree does not mention, stays.
    ObjectState wrong = *Node(ObjectMode::Complex, {Leaf("level", "7")});
    ObjectStateParser::ParseConfig(read, wrong);
    EXPECT_TRUE(read.Levels.empty()) << "replaced even by what is no list";
    EXPECT_EQ(read.Name, "Ann");
}

TEST(ObjectStates, KnowWhatCanBeInsideAType) {
    // Collects the hints of keys, values and list elements alike, sorted and without needing an
    // instance.
    auto all = ObjectStateSerializer::GetCustomValues<std::vector<Hero>>(PropertyFilters::All);
    EXPECT_THAT(all, testing::ElementsAre("FoodName", "HeroName", "LevelName"));
    auto types = ObjectStateSerializer::GetMemberTypes<Hero>(PropertyFilters::NonTransient);
    // Reached through the members that hold the child type, as float is reached through the values
    // of the prices.
    EXPECT_TRUE(types.contains(typeid(SampleConfigChild)));
    EXPECT_TRUE(types.contains(typeid(float)));
    EXPECT_FALSE(types.contains(typeid(int64_t)));
    ObjectStateRef empty = ObjectStateSerializer().GetState<Hero>(PropertyFilters::All);
    EXPECT_EQ(Ids(empty->Props), "name speed3 secret extra level price child ");
    EXPECT_TRUE(PropertyFilters::ForRole({"Developer"})(AccessRules::Developer));
    EXPECT_FALSE(PropertyFilters::NonTransient(AccessRules::Transient));
}

TEST(ObjectStates, CanBeLaidOverEachOther) {
    auto original = Node(ObjectMode::Complex, {Leaf("a", "1"), Leaf("b", "1")});
    auto updated = Node(ObjectMode::Complex, {Leaf("b", "2"), Leaf("c", "2")});
    // The updated states come first in their own order, with b replaced, followed by what only the
    // original has.
    EXPECT_EQ(Ids(ObjectState::Override(original, updated)->Props), "b2 c2 a1 ");
    EXPECT_EQ(ObjectState::Override(original, nullptr), original);
    auto items = Node(ObjectMode::Array, {Leaf("0", "2")});
    // Arrays are not merged by id: the new one replaces the old, so the item with id 1 is gone.
    EXPECT_EQ(
        Ids(ObjectState::Override(Node(ObjectMode::Array, {Leaf("0", "1"), Leaf("1", "1")}), items)->Items),
        "02 ");
    ExpectError([&] { ObjectState::Override(original, Node(ObjectMode::Invalid, {})); },
                "Unsupported mode: Invalid");
}
