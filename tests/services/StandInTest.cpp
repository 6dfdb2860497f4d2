#include "engine/platform/Files.h"
#include "services/notifications/LocalNotifications.h"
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
