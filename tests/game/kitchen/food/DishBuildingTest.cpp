#include <gtest/gtest.h>

#include "game/kitchen/food/DishBuildingInfo.h"
#include "game/kitchen/food/FoodInfo.h"

using namespace Zadodir;

namespace {

using Foods = std::vector<FoodModel>;
Foods Of(std::initializer_list<const char*> names) {
    return Foods(names.begin(), names.end());
}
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
    const DishLayer tower = Layer("Bun", {Layer("Patty", {Layer("Cheese")})}, Of({"Fish"}));
    const DishLayer salad = Layer("Bowl", {Layer("Leaves", {Layer("Nuts"), Layer("Oil")})});
    DishBuildingInfo dishes;
    dishes.InitByObjects({{tower}, {salad}}, nullptr);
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
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun"}), Of({"Patty", "Cheese"})));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun"}), Foods()));
}

TEST(DishBuildingTest, NothingIsMadeThatNobodyOrders) {
    const DishLayer bun = Layer("Bun", {Layer("Patty", {Layer("Cheese"), Layer("Sauce")}), Layer("Sauce")});
    const std::vector<AliasInfo> aliases{Alias({"Bun", "Patty", "Cheese"}), Alias({"Bun", "Sauce"})};
    DishBuildingInfo dishes;
    dishes.InitByObjects({{bun, true}}, std::make_shared<const std::vector<AliasInfo>>(aliases));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun"}), FoodModel("Sauce")));
    EXPECT_TRUE(dishes.IsAbleToAdd(Of({"Bun", "Patty"}), FoodModel("Cheese")));
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun", "Patty"}), FoodModel("Sauce")));
    dishes.InitByObjects({{bun, true}}, nullptr);
    EXPECT_FALSE(dishes.IsAbleToAdd(Of({"Bun"}), FoodModel("Sauce")));
}
