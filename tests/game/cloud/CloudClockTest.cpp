/*
 * Follows the game's clock while the cloud is enabled, through logins, sleep, saving and
 * reloading. Each login fires the event that carries the user's record, and the hours shown before
 * and after are compared. The same stretch of time must not be counted again by a later login, and
 * a saved time that can't go on must give way to the time of the device.
 */
#include "engine/time/Clock.h"
#include "framework/events/EventManager.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/CloudEvents.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/tools/CloudSteps.h"
#include "services/cloud/LocalCloud.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;

namespace {

struct OfCloudClock : PlainGame {
    Services::LocalCloud Cloud;
    Tarvik::LibraryJsonSerializer Serializer;

    void SetUp() override {
        // The settings have to be in use before TryCreate, so that the game state is created with
        // the cloud enabled.
        ConfigSettings settings = Configs::Create();
        settings.EnableCloud = true;
        Configs::Use(settings);
        GameState::TryCreate();
    }
    void LogIn() {
        // The runner only brings the record. The event is fired here by hand, as the rest of the
        // game learns of a login from it.
        const auto announce = [](const UserInfo& user) {
            Tarvik::EventManager::Fire(BrainCloudLoginSuccess{user, ConnectorType::Anonymous});
        };
        ApiCallRunner(Serializer)
            .CallForData<UserInfo>("BrainCloudWrapper", "AuthenticateAnonymous")
            .Then(announce);
        Run(1);
    }
    static double Hours(Engine::DateTime since = {}) {
        // The difference is in ticks. Without an argument it counts from the default DateTime,
        // which is enough for comparing two readings.
        return static_cast<double>(GameState::Instance().Get<TimeController>().InterpolatedTime() - since) /
               Engine::TicksPerHour;
    }
};

}  // namespace

TEST_F(OfCloudClock, TimeThatPassesPassesOnce) {
    GameState::Instance().Get<TimeController>().PostLoad();
    LogIn();
    const double start = Hours();
    PassTime(5 * 3600);
    EXPECT_NEAR(Hours() - start, 5, 0.01);
    LogIn();
    // The login comes after the five hours have been counted and must not add them a second time.
    EXPECT_NEAR(Hours() - start, 5, 0.01);
    // Only the step named "sleep" is run. Its two hours bring the total to 5 + 2 = 7.
    for (const Engine::ScenarioStep& step : CloudSteps())
        if (step.Name == "sleep") step.Do({"2h"});
    EXPECT_NEAR(Hours() - start, 7, 0.01);
    LogIn();
    EXPECT_NEAR(Hours() - start, 7, 0.01);
    GameState::Instance().Save(true);
    GameState::Instance().Reload();
    LogIn();
    EXPECT_NEAR(Hours() - start, 7, 0.01);
}

TEST_F(OfCloudClock, ATimeThatCannotGoOnGivesWayToTheDevices) {
    auto record = std::make_shared<TimeControllerState>();
    // Less than an hour is left before the year 10000.
    record->LastTime = Engine::DateTime({.Year = 9999, .Month = 12, .Day = 31, .Hour = 23});
    TimeController& clock = GameState::Instance().Get<TimeController>();
    clock.Reset();
    clock.Load(record);
    clock.PostLoad();
    Run(1);
    // Measured from the device's own time, so zero means that the loaded time was dropped.
    EXPECT_NEAR(Hours(Engine::Clock::Current().Utc()), 0, 0.01);
}
