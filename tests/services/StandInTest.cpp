#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "services/analytics/LocalAnalytics.h"
#include "services/notifications/LocalNotifications.h"
#include "services/publisher/LocalPublisher.h"
#include "services/signin/LocalSignIn.h"
#include "services/store/LocalStore.h"
#include "tests/support/PlainGame.h"

using namespace Services;

struct OfStandIns : PlainGame {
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

TEST_F(OfStandIns, TellAnHourOfPlayAsAStory) {
    LocalAnalytics analytics;
    const std::string player = R"("user_properties": {"coins": "20", "language": "Deutsch"})";
    analytics.Receive(R"({"event_type": "shop_open", "event_properties": {"needs": true}, )" + player + "}");
    analytics.Receive(R"({"event_type": "Revenue", "productId": "gems", "price": 4.99, )" + player + "}");
    analytics.Receive(
        R"({"event_type": "level_won", "event_properties": {"added_soft": 50, "added_avatars": {"$type": "list",
            "$values": ["pia", "odo"]}}, "user_properties": {"coins": "70", "language": "Deutsch"}})");
    const std::string file = Engine::FileSystem::Current().Read(LocalAnalytics::Path());
    std::string story;
    for (const std::string_view line : Engine::Split(file, '\n'))
        if (line.size() > 10) story += std::string(line.substr(10)) + "\n";  // leaves out the time
    EXPECT_EQ(story,
              "shop_open  needs=true\n"
              "player  coins=20, language=Deutsch\n"
              "Revenue  productId=gems, price=4.99\n"
              "level_won  added_soft=50, added_avatars=pia+odo\n"
              "player  coins=70\n");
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
