/*
 * Checks small helpers for components, named models and lists. The first test copies a component
 * together with its object, hangs another object below the copy and switches it off. The others
 * settle what counts as an empty model and what an index outside a list gives.
 */
#include "game/core/basics/ObjectTools.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/basics/StringModel.h"

using namespace Zadodir;

namespace {

struct FoodModel : StringModel {};

struct Plate : Engine::Component {
    FoodModel Food;
    static void Describe(Engine::Fields<Plate>& f) { f.Value("food", &Plate::Food); }
};

}  // namespace

TEST(ObjectTools, CopyTheVeryComponentThatWasGiven) {
    Engine::Runtime game{{.Headless = true}};
    Engine::Ref<Engine::Object> table = Engine::Object::Create("Table"),
                                original = Engine::Object::Create("Plates");
    original->SetLocalScale({3, 3, 1});
    // Two components of the same type sit on one object, and only the second has a name. Finding
    // "soup" in the copy proves that its counterpart was returned and not simply the first Plate.
    original->Add<Plate>();
    Plate& second = original->Add<Plate>();
    second.Food.Name = "soup";

    Plate& copy = CreateInstance(second, table);
    EXPECT_EQ(copy.Food.Name, "soup");
    EXPECT_EQ(copy.Owner().Parent(), table);
    // The scale of 3 isn't carried over to the copy.
    EXPECT_EQ(copy.Owner().LocalScale().X, 1);

    original->SetLocalPosition({5, 5, 0});
    MakeTransformChild(copy, *original);
    EXPECT_EQ(original->Parent().Target(), &copy.Owner());
    EXPECT_EQ(original->LocalPosition().X, 0);
    // Only the copy is switched off, and the original goes with it as its child. An empty
    // reference is accepted and does nothing.
    SetActive(&copy, false);
    SetActive({}, false);
    EXPECT_FALSE(original->IsActive());
}

TEST(StringModels, AreEmptyUntilTheyNameSomething) {
    FoodModel food;
    EXPECT_TRUE(food.IsEmpty());
    EXPECT_TRUE(StringModel::IsNullOrEmpty(nullptr));
    food.Name = "none";
    EXPECT_FALSE(food.IsEmpty()) << "only the exact word is the mark";
    EXPECT_TRUE(food.Type() == typeid(FoodModel));
}

TEST(AtLevel, StaysInsideItsList) {
    const std::vector<std::string> plates{"tin", "gold"};
    // An index is moved to the nearest end: -1 gives the first entry and 7 the last. An empty list
    // gives an empty value.
    EXPECT_EQ(AtLevel(plates, -1), "tin");
    EXPECT_EQ(AtLevel(plates, 1), "gold");
    EXPECT_EQ(AtLevel(plates, 7), "gold");
    EXPECT_EQ(AtLevel(std::vector<std::string>(), 0), "");
}
