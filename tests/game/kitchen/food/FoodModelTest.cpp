/*
 * Checks the rules for single foods and lists of foods, and the cooking recipes built on them. A
 * food's state is read from its name, a list's state follows from its members, and CombinationInfo
 * compares lists by the same loose equality to find what they turn into. The tests need no engine,
 * since they work on plain values.
 */
#include <gtest/gtest.h>

#include "game/kitchen/food/CombinationInfo.h"

using namespace Zadodir;

namespace {

using Foods = std::vector<FoodModel>;
Foods Of(std::initializer_list<const char*> names) {
    return Foods(names.begin(), names.end());
}

}  // namespace

TEST(FoodModelTest, TheNameTellsHowFarAFoodIs) {
    // The ending after an underscore decides, in exact case. ReadyNotBurnt has no underscore and
    // eggs_raw is in lower case, so both count as Ready, as Plate does.
    const std::pair<const char*, CookingState> cases[] = {
        {"Eggs_Raw", CookingState::Raw},        {"Eggs_Burnt", CookingState::Burnt},
        {"Eggs_Ready", CookingState::Ready},    {"Plate", CookingState::Ready},
        {"ReadyNotBurnt", CookingState::Ready}, {"eggs_raw", CookingState::Ready},
        {"Raw_now_Burnt", CookingState::Burnt},
    };
    for (auto [name, state] : cases) EXPECT_EQ(FoodModel(name).State(), state) << name;
}

TEST(FoodModelTest, FoodsTogether) {
    auto state = [](std::initializer_list<const char*> names) {
        return FoodModelUtils::FoodsCookingState(Of(names));
    };
    // Burnt outweighs Raw, and Raw outweighs Ready; a list without foods is Free.
    EXPECT_EQ(state({}), CookingState::Free);
    EXPECT_EQ(state({"A_Ready", "Sauce"}), CookingState::Ready);
    EXPECT_EQ(state({"A_Ready", "B_Burnt"}), CookingState::Burnt);
    EXPECT_EQ(state({"A_Raw", "B_Ready"}), CookingState::Raw);
    EXPECT_EQ(state({"A_Raw", "B_Burnt"}), CookingState::Burnt);

    // Neither order nor repeats matter, but each side must hold every food of the other.
    EXPECT_TRUE(FoodModelUtils::Equals(Of({"A", "A"}), Of({"A"})));
    EXPECT_TRUE(FoodModelUtils::Equals(Of({"A", "B"}), Of({"B", "A"})));
    EXPECT_TRUE(FoodModelUtils::Equals({}, {}));
    EXPECT_FALSE(FoodModelUtils::Equals(Of({"A"}), Of({"A", "B"})));
}

TEST(FoodModelTest, RecipesSayWhatBecomesOfFoods) {
    CombinationInfo recipes;
    recipes.InitByObjects({{Of({"A_Raw"}), Of({"A_Ready"}), TimerType::Regular},
                           {Of({"A_Ready"}), Of({"A_Burnt"}), TimerType::Burning},
                           {Of({"A_Raw", "B_Raw"}), Of({"Pie_Ready"}), TimerType::Regular}});
    // The repeated A_Raw counts once, so the first recipe fits.
    EXPECT_EQ(recipes.NextCookingState(Of({"A_Raw", "A_Raw"})), Of({"A_Ready"}));
    // The whole list has to match: the recipe for A_Raw alone stands earlier but doesn't take this
    // pair.
    EXPECT_EQ(recipes.NextCookingState(Of({"B_Raw", "A_Raw"})), Of({"Pie_Ready"}));
    EXPECT_FALSE(recipes.NextStateExists(Of({"A_Burnt"})));
    // Here each food goes its own way, and Sauce, which has no recipe, stays as it is.
    EXPECT_EQ(recipes.TransitAllFoodsToNextState(Of({"A_Raw", "Sauce"})), Of({"A_Ready", "Sauce"}));
    EXPECT_EQ(recipes.GetStateModelOfFirstSuitableFood(Of({"Sauce", "A_Ready"}))->ToString(),
              "A_Ready => A_Burnt");
    // Counts recipes by their timer: two Regular ones and one Burning.
    EXPECT_EQ(recipes.TimersCount(),
              (std::map<TimerType, int>{{TimerType::Regular, 2}, {TimerType::Burning, 1}}));
}
