/*
 * Checks that the login reward from the config is granted once asked for, is marked as received
 * and waits among the rewards to collect.
 */
#include "game/cloud/PlayerStateController.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/room/RoomLevelManager.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

using OfRooms = RestaurantGame;

TEST_F(OfRooms, RewardTheFirstSigningIn) {
    Configs = {
        {"Configs/Main/DefsConfig.xml",
         "<root><login><rewards><reward type='Currency' name='Hard' value='20'/></rewards></login></root>"}};
    OpenRoom("Chair");
    const GameState& state = GameState::Instance();
    EXPECT_FALSE(state.Get<PlayerStateController>().LoginRewardReceived());
    // The flag is read before and after this call, so opening the room alone must not grant
    // anything.
    RoomLevelManager::Instance()->GrantLoginReward();
    EXPECT_TRUE(state.Get<PlayerStateController>().LoginRewardReceived());
    EXPECT_EQ(state.Get<RewardsController>().ReceiveRewards(false).size(), 1u);
}
