/*
 * Checks which foods may be laid on an unfinished dish when recipes are trees of layers, and that
 * such recipes can be read from asset text. Small helpers turn plain names into food lists, layer
 * trees and orders. The first two tests hand these to DishBuildingInfo with InitByObjects, which
 * must come before any question, and then ask IsAbleToAdd. The last test goes through the asset
 * system instead and looks at the KitchenRecipes that comes out.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "game/app/GameTypes.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/food/KitchenRecipes.h"

using namespace Zadodir;

namespace {

using Foods = std::vector<FoodModel>;
Foods Of(std::initializer_list<const char*> names) {
    return Foods(names.begin(), names.end());
}
// DishLayer takes the ignored foods before the upper layers, but this helper takes them last, so
// that most calls can leave them out.
DishLayer Layer(const char* food, std::vector<DishLayer> upper = {}, Foods ignored = {}) {
    return {FoodModel(food), std::move(ignored), std::move(upper)};
}
AliasInfo Alias(std::initializer_list<const char*> foods) {
    AliasInfo alias;
    for (const char* food : foods) alias.Foods.push_back({food});
    return alias;
}

}  // namespace

TEST(DishBuildingTest, FoodsGoOnOneAnother) {
    // Fish is an ignored food of the Bun and a layer of nothing, and the Fish row below expects it
    // to be refused.
    const DishLayer tower = Layer("Bun", {Layer("Patty", {Layer("Cheese")})}, Of({"Fish"}));
    const DishLayer salad = Layer("Bowl", {Layer("Leaves", {Layer("Nuts"), Layer("Oil")})});
    DishBuildingInfo dishes;
    dishes.InitByObjects({{tower}, {salad}}, nullptr);
    // A food fits when the foods already there plus the new one follow a tree from its root:
    // Cheese needs Patty under it, so neither Bun with Cheese nor Bun and Cheese with Patty will
    // do. Nuts and Oil are neighbours on Leaves, so one doesn't keep the other out. The row that
    // starts with Oil shows that the order of the list doesn't matter.
    const struct {
        Foods Dish;
        const char* Food;
        bool Fits;
    } cases[] = {
        {{}, "Bun", false},
        {Of({"Bun"}), "Patty", true},
        {Of({"Bun"}), "Cheese", false},
        {Of({"Bun", "Patty"}), "Cheese", true},
        {Of({"Bun", "Patty"}), "Patty", false},
        {Of({"Bun", "Cheese"}), "Patty", false},
        {Of({"Bun"}), "Fish", false},
        {Of({"Bowl"}), "Leaves", true},
        {Of({"Bowl", "Leaves", "Nuts"}), "Oil", true},
        {Of({"Oil", "Leaves", "Bowl"}), "Nuts", true},
        {Of({"Bun"}), "Leaves", false},
    };
    for (const auto& each : cases)
        EXPECT_EQ(dishes.IsAbleToAdd(each.Dish, FoodModel(each.Food)), each.Fits)
            << FoodModelUtils::ConvertToString(each.Dish) << "+ " << each.Food;
    // Patty and then Cheese would each be accepted in turn, but as one list they are refused. An
    // empty list always fits here, as it changes nothing.
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun"}), Of({"Patty", "Cheese"})));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun"}), Foods()));
}

TEST(DishBuildingTest, NothingIsMadeThatNobodyOrders) {
    const DishLayer bun = Layer("Bun", {Layer("Patty", {Layer("Cheese"), Layer("Sauce")}), Layer("Sauce")});
    const std::vector<AliasInfo> aliases{Alias({"Bun", "Patty", "Cheese"}), Alias({"Bun", "Sauce"})};
    DishBuildingInfo dishes;
    // With the flag set, the tree alone doesn't decide: the result must also be part of some
    // order. Sauce may lie on Patty by the tree, yet no order holds Bun, Patty and Sauce together.
    dishes.InitByObjects({{bun, true}}, std::make_shared<const std::vector<AliasInfo>>(aliases));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun"}), FoodModel("Sauce")));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun", "Patty"}), FoodModel("Cheese")));
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun", "Patty"}), FoodModel("Sauce")));
    // The second call replaces the first one's orders. With the flag set and no orders at all,
    // even Bun with Sauce is refused.
    dishes.InitByObjects({{bun, true}}, nullptr);
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun"}), FoodModel("Sauce")));
}

TEST(DishBuildingTest, AKitchenWritesItsRecipesDown) {
    Engine::Runtime game{{.Headless = true}};
    Engine::ConsoleCapture console;
    RegisterGameTypes();
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "Recipes.data", R"(
KitchenRecipes
  cooking
    - {before=[Eggs_Raw] after=[Eggs_Ready]}
    - {before=[Eggs_Ready] after=[Eggs_Burnt] timer=Burning}
  dishes
    - {first={food=Toast upper=[{food=Cheese upper=[{food=Ham}]} {food=Eggs_Ready}]} only_orders=true}
)");
    auto recipes = Engine::Assets::Current().Find<KitchenRecipes>("Recipes");
    ASSERT_TRUE(recipes);
    // It isn't enough that the asset is found: errors printed while it was read fail the test,
    // too.
    EXPECT_EQ(console.Count(Engine::ConsoleLevel::Error), 0);
    ASSERT_EQ(recipes->Cooking.size(), 2u);
    EXPECT_EQ(recipes->Cooking[1].TimerType, TimerType::Burning);
    ASSERT_EQ(recipes->Dishes.size(), 1u);
    // The text calls this field only_orders.
    EXPECT_TRUE(recipes->Dishes[0].NeedCompareAlias);
    EXPECT_EQ(recipes->Dishes[0].FirstDishLayer.UpperLayers[0].UpperLayers[0].Name(), "Ham");
}
