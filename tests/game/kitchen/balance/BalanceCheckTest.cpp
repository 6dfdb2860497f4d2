#include "game/kitchen/balance/BalanceCheck.h"

#include <gmock/gmock.h>

#include "game/core/configs/DefsConfig.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"

using namespace Zadodir;

TEST(BalanceCheckTest, TellsWhatNobodyCanMakeOrReach) {
    const auto document = Engine::XmlDocument::Parse(R"(<root><kitchen name="Harbour">
        <upgrades><upgrade name="Soup"><level cook_time="3.6s"/><level cook_time="3s"/></upgrade><upgrade name="Oven" open_level="4"><level overcook_time="5s"/></upgrade><upgrade name="Pie" open_level="2"><level/></upgrade></upgrades>
        <machines><machine name="Pot" upgrade="Soup"/><machine name="Oven" upgrade="Oven"/></machines>
        <foods><food name="Soup" upgrade="Soup" machine="Pot"/><food name="Pie" upgrade="Pye" machine="Pot"/>
               <food name="Cake" upgrade="Pie" machine="Pot"/><food name="Bread" upgrade="Pie" machine="Oven"/></foods>
        <aliases><alias name="Soup"><food name="Soup"/></alias><alias name="Cake"><food name="Cake"/></alias><alias name="Bread"><food name="Bread"/></alias></aliases>
        <levels>
            <level><target type="dish" count="2"/><orders><order><alias value="Soup"/><alias value="Soup"/></order></orders></level>
            <level><target type="like" count="2"/><orders><order><alias value="Cake"/><alias value="Stew"/></order></orders></level>
            <level/>
            <level><target type="dish" count="1"/><orders><order><alias value="Cake"/></order><order/></orders></level>
            <level><target type="dish" count="9"><limit type="trash"/></target></level>
            <level recommended_booster="Waiter"><target type="dish" count="9"><limit type="trash"/><limit type="burn"/></target></level>
        </levels></kitchen></root>)");
    KitchenBalanceConfig config;
    ASSERT_TRUE(config.Load(document.Root()));
    EXPECT_THAT(MistakesIn(config, {}),
                testing::ElementsAre("upgrade Soup: level 2 looks like the one before, in whole seconds",
                                     "food Pie: there is no upgrade \"Pye\"",
                                     "level 2: \"Cake\" can't be made", "level 2: \"Stew\" can't be made",
                                     "level 2: 1 visitors with 2 dishes don't reach its goal of 2",
                                     "level 3 has no goal",
                                     "level 4: the foods of \"Bread\" are open, but not yet their machine",
                                     "level 4: an order has 0 dishes",
                                     "level 5: what burns may not be thrown away, and would take up its "
                                     "place for good",
                                     "level 6: nobody can take a Waiter along"));
}
