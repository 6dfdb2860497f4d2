#include "engine/platform/Files.h"
#include "services/notifications/LocalNotifications.h"
#include "services/publisher/LocalPublisher.h"
#include "services/signin/LocalSignIn.h"
#include "services/store/LocalStore.h"
#include "tests/support/PlainGame.h"

using namespace Services;

struct OfStandIns : PlainGame {
    // What a service has kept, and what is said of it when it begins.
    template <class Service>
    void ExpectBeginsWith(const char* file, const char* text) {
        Engine::FileSystem::Current().Write(Folder.Path + "/" + file, text);
        Console.Clear();
        Service service;
        EXPECT_TRUE(Console.Has(std::string(file) + " is damaged")) << text;
    }
};

TEST_F(OfStandIns, BeginWithWhatIsLeftOfADamagedFile) {
    ExpectBeginsWith<LocalNotifications>("notifications.json",
                                         R"({"planned": [{"id": 1, "title": "Come back"}]})");
    ExpectBeginsWith<LocalNotifications>("notifications.json", R"({"planned": 5})");
    ExpectBeginsWith<LocalSignIn>("signins.json", R"({"Apple": {}})");
    ExpectBeginsWith<LocalStore>("store.json", R"({"sold": 3, "paid": ["purchase-1"]})");
}

TEST_F(OfStandIns, DeliverTheOrdersThatAreWhole) {
    Engine::FileSystem::Current().Write(Folder.Path + "/orders.json", R"({"paid": {
        "one": {"ld": 1, "userdata": "Gems"}, "two": {"id": 2, "userdata": "Gems"}, "three": 3}})");
    LocalPublisher publisher;
    std::vector<std::string> delivered;
    publisher.OnLostOrder([&](const PublisherOrder& order) { delivered.push_back(order.TradeId); });
    Run(0.1f);
    EXPECT_EQ(delivered, std::vector<std::string>{"two"});
}
