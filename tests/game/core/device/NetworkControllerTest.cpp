/*
 * A headless game runs frame by frame while the test changes the device's network, and a listener
 * records which changes are announced. The first part has no check interval; the second sets one
 * of five seconds through the config.
 */
#include "game/core/device/NetworkController.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Device.h"
#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using Engine::Reachability;

namespace {

// Keeps the announced values in order, and checks for each that IsAvailable is false just for
// None.
struct Listener : Engine::Referable {
    std::vector<Reachability> Heard;
    void OnChanged(const NetworkReachabilityChanged& change) {
        Heard.push_back(change.CurrentNetworkReachability);
        EXPECT_EQ(change.IsAvailable(), change.CurrentNetworkReachability != Reachability::None);
    }
};

}  // namespace

TEST(NetworkController, AnnouncesWhatItFindsAtItsChecks) {
    TempFolder folder;
    Engine::Runtime game{{.Headless = true, .DataFolder = folder.Path}};
    GameState::TryCreate();
    GameState& state = GameState::Instance();
    Engine::Device& device = Engine::Device::Current();
    Listener listener;
    Tarvik::EventManager::Subscribe<NetworkReachabilityChanged>(&listener, &Listener::OnChanged);
    using Changes = std::vector<Reachability>;

    game.Frame(0.1f);
    EXPECT_EQ(listener.Heard, Changes{}) << "as it was at the start";
    device.Network = Reachability::CarrierData;
    // The second frame finds the same network as the first, so only one change is heard.
    game.Frame(0.1f);
    game.Frame(0.1f);
    EXPECT_EQ(listener.Heard, Changes{Reachability::CarrierData}) << "without an interval every frame checks";

    auto defs = std::make_shared<DefsConfig>();
    defs->CommonInfo.NetworkCheckInterval = Tarvik::TimeDelta::FromSec(5);
    state.Get<DefsController>().SetConfig(defs);
    // One frame runs under the new config before the record is cleared, so only later
    // announcements count.
    game.Frame(0.1f);
    listener.Heard.clear();
    device.Network = Reachability::None;
    game.Frame(4);
    // The controller's answer follows the device at once; only the announcement waits for the
    // check. After 4 seconds it is still due, and 2 more take it past the 5.
    EXPECT_FALSE(state.Get<NetworkController>().IsAvailable());
    EXPECT_EQ(listener.Heard, Changes{}) << "the next check is still to come";
    game.Frame(2);
    EXPECT_EQ(listener.Heard, Changes{Reachability::None});
}
