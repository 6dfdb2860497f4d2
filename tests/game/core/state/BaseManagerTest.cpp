#include "game/core/state/BaseManager.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"

using namespace Zadodir;

namespace {

std::vector<std::string> Ended;

struct LevelManager : BaseManager {
    void DeInit() override {
        Ended.push_back("level");
        BaseManager::DeInit();
    }
};
struct RoomLevelManager final : LevelManager {};
struct PrestigeLevelManager final : LevelManager {};
struct ShopManager final : BaseManager {
    void DeInit() override {
        Ended.push_back("shop");
        BaseManager::DeInit();
        throw Engine::Error("after hours");
    }
};
struct OffersSubManager final : BaseSubManager {
    void DeInit() override { Ended.push_back("offers"); }
};

struct OfManagers : testing::Test {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;
    ManagerResolver Managers;
    Engine::Referable Room, Kitchen;
    void SetUp() override { Ended.clear(); }
};

}  // namespace

TEST_F(OfManagers, AreFoundByTheirBaseAndNeverAfterTheyLeft) {
    Managers.AddManager(std::make_unique<RoomLevelManager>(), &Room);
    Engine::Ref<LevelManager> old = Managers.TryGetManager<LevelManager>();
    ASSERT_TRUE(old);
    Managers.AddManager(std::make_unique<RoomLevelManager>(), &Room);
    EXPECT_EQ(Ended, std::vector<std::string>{"level"});
    EXPECT_FALSE(old);
    EXPECT_TRUE(Managers.TryGetManager<LevelManager>());

    Managers.RemoveManager<LevelManager>();
    EXPECT_EQ(Ended.size(), 2u);
    EXPECT_FALSE(Managers.TryGetManager<RoomLevelManager>());
    auto& prestige = Managers.AddManager(std::make_unique<PrestigeLevelManager>(), &Room);
    EXPECT_EQ(Managers.TryGetManager<LevelManager>().Get(), &prestige);
}

TEST_F(OfManagers, LeaveWithTheirScene) {
    auto& shop = Managers.AddManager(std::make_unique<ShopManager>(), &Room);
    shop.AddSubManager(std::make_unique<OffersSubManager>());
    Managers.AddManager(std::make_unique<RoomLevelManager>(), &Kitchen);
    EXPECT_TRUE(Managers.IsManagerOwnedBy(typeid(ShopManager), &Room));
    Room.EndReferences();  // closing a scene does this first
    Managers.UnregSceneScopedManagers(&Room);
    EXPECT_EQ(Ended, (std::vector<std::string>{"shop", "offers"}));
    EXPECT_TRUE(Managers.TryGetManager<LevelManager>());
    Managers.ClearAllManagers();
    EXPECT_EQ(Ended.back(), "level");
}
