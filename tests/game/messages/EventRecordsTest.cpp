#include <gtest/gtest.h>

#include "game/core/scenes/SceneName.h"

#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/messages/AppEvents.h"

using namespace Zadodir;

TEST(GameVersionChanged, KnowsWhatHasGrown) {
    using enum VersionChangeReason;
    struct {
        const char *Last, *Current;
        VersionChangeReason Reason;
    } rows[] = {
        {"", "1.2.6", FirstSession},    {"1.2.6", "2.0.0", NewVersion},
        {"1.2.6", "1.3.0", NewRelease}, {"1.9.0", "1.10.0", NewRelease},
        {"1.2.5", "1.2.6", NewHotfix},  {"1.2.6.4", "1.2.6.5", NewBuild},
        {"1.3.0", "1.2.9", Downgrade},  {"1.2", "1.2.1", Unknown},
        {"1.2.6", "1.2", Downgrade},    {"1.2.6.4.1", "1.2.6.4.2", Unknown},
        {"1.x.6", "1.2.6", Unknown},    {"99999999999.0.0", "1.2.6", Unknown},
        {"1..6", "1.2.6", Unknown},
    };
    for (auto& row : rows) {
        GameVersionChanged changed(row.Last, row.Current);
        EXPECT_EQ(changed.ChangeReason, row.Reason) << row.Last << " to " << row.Current;
        EXPECT_EQ(changed.LastVersion, row.Last);
    }
}

TEST(SceneName, KitchensAndRoomsNameTheirRestaurant) {
    SceneName kitchen{SceneType::Kitchen, "Kitchen_Daybreak"}, room{SceneType::Room, "Room_SandTerrace"};
    EXPECT_EQ(kitchen.GetRestaurantName() + " " + room.GetRestaurantName(), "Daybreak SandTerrace");
    EXPECT_EQ((SceneName{SceneType::Common, "Kitchen_Common"}.GetRestaurantName()), "");
    EXPECT_EQ(SceneName::Empty.ToString(), "none");
}

TEST(FoodModel, ItsNameSaysHowFarItIsCooked) {
    struct {
        const char* Name;
        CookingState State;
    } rows[] = {{"Eggs_Raw", CookingState::Raw},
                {"Eggs_Burnt", CookingState::Burnt},
                {"Burnt_Ready", CookingState::Ready},
                {"Plate", CookingState::Ready},
                {"eggs_raw", CookingState::Ready}};
    for (auto& row : rows) EXPECT_EQ(FoodModel(row.Name).State(), row.State) << row.Name;
}
