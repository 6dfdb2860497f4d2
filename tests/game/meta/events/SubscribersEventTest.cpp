#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AnalyticsEvent.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/publisher/VelkManager.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"
#include "tests/support/Statistics.h"

using namespace Zadodir;
using enum SubEventStateEnum;

namespace {

constexpr const char* Steps =
    "<steps><step total_wins='3'><rewards><reward type='Currency' name='Soft' value='1'/></rewards></step>"
    "<step total_wins='6'><rewards><reward type='Currency' name='Soft' value='2'/></rewards></step>"
    "<step total_wins='10'><rewards><reward type='Currency' name='Hard' value='4'/></rewards></step></steps>";

std::string Text(Engine::DateTime time) {
    return time.ToText("yyyy-MM-dd HH-mm");
}

SubscribersEventController& Subscribers() {
    return GameState::Instance().Get<SubscribersEventController>();
}

struct OfSubscribers : PlainGame {
    Engine::DateTime Now;

    void SetUp() override {
        GameState::TryCreate();
        ShipKitchen("Daybreak", "<levels><level wait='30s' spawn='5s'/></levels>");
        GameState::Instance().Get<TimeController>().Update();
        Now = GameState::Instance().Get<TimeController>().InterpolatedTime();
        ShipEvents(Event("first", -1, 47));
        Subscribers().UpdateEvent();
    }
    std::string Event(const std::string& id, int startHour, int endHour) const {
        return "<event event_id='" + id + "' start_time='" + Text(Now + startHour * Engine::TicksPerHour) +
               "' end_time='" + Text(Now + endHour * Engine::TicksPerHour) + "'>" + Steps + "</event>";
    }
    static void ShipEvents(const std::string& events) {
        ShipConfig("Events/SubscribersEventConfig",
                   "<root min_level='0'><events>" + events + "</events></root>");
        Subscribers().TryRefreshConfig();
    }
    static void PassHours(int hours) {
        GameState::Instance().Get<TimeController>().AddHours(hours);
        GameState::Instance().Get<TimeController>().Update();
        Subscribers().UpdateEvent();
    }
    static void Win(int levels) {
        for (int i = 0; i < levels; ++i) Subscribers().IncreaseProgress();
    }
    static SubEventStateEnum StateNow() {
        return Subscribers().GetCurrentEventState() ? Subscribers().GetCurrentEventState()->CurrentState
                                                    : Completed;
    }
    static int32_t Due() {
        int32_t sum = 0;
        for (const auto& item : GameState::Instance().Get<RewardsController>().ReceiveRewards(false))
            sum += item->Value();
        return sum;
    }
};

}  // namespace

TEST_F(OfSubscribers, EachStepIsPaidOnceAndTheLastOneEndsTheEvent) {
    EXPECT_EQ(StateNow(), Introduction);
    Subscribers().OnEventStartWindowShown();
    Win(4);
    EXPECT_EQ(StateNow(), StepReward);
    EXPECT_EQ(Subscribers().GetProgress(), "1_4");
    EXPECT_TRUE(Subscribers().ApplyReward());
    EXPECT_FALSE(Subscribers().ApplyReward());
    EXPECT_EQ(Due(), 1);
    EXPECT_EQ(StateNow(), Active);

    Win(100);
    EXPECT_EQ(Subscribers().EventProgress(), 10);
    EXPECT_EQ(StateNow(), EndRewarded);
    EXPECT_TRUE(Subscribers().ApplyReward()) << "two steps at once";
    EXPECT_EQ(Due(), 6);
    Subscribers().OnEventWindowShown();
    EXPECT_TRUE(Subscribers().IsEventAlreadyFinished("first"));
    PassHours(1);
    EXPECT_FALSE(Subscribers().GetCurrentEventState()) << "it doesn't begin again";
}

TEST_F(OfSubscribers, WhatWasReachedInTimeCanBeCollectedAfterTheEnd) {
    Win(3);
    PassHours(48);
    EXPECT_EQ(StateNow(), EndRewarded);
    Win(5);
    EXPECT_EQ(Subscribers().EventProgress(), 3) << "too late";
    Subscribers().OnEventWindowShown();
    EXPECT_EQ(StateNow(), RewardsAwaitingAfterEnd);
    EXPECT_TRUE(Subscribers().ApplyReward());

    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();  // before the window could end the event
    EXPECT_FALSE(Subscribers().GetCurrentEventState());
    EXPECT_EQ(Due(), 1);
}

TEST_F(OfSubscribers, AStepThatIsNoneIsBeforeTheFirst) {
    Win(3);
    Subscribers().GetCurrentEventState()->RewardStep = -1000;  // as in a damaged save
    ASSERT_TRUE(GameState::Instance().Save(true));
    GameState::Instance().Reload();
    EXPECT_TRUE(Subscribers().ApplyReward());
    EXPECT_EQ(Due(), 1);
}

TEST_F(OfSubscribers, NobodyWithoutAStepGetsAnythingAndTheNextEventCanStart) {
    ShipEvents(Event("first", -1, 47) + Event("second", 47, 90));
    Win(2);
    PassHours(48);
    EXPECT_EQ(StateNow(), EndNoReward);
    EXPECT_TRUE(Subscribers().TryFinishEvent());
    PassHours(0);
    ASSERT_TRUE(Subscribers().GetCurrentEventState());
    EXPECT_EQ(Subscribers().GetCurrentEventState()->EventId, "second");
    EXPECT_EQ(Subscribers().EventProgress(), 0);
}

TEST_F(OfSubscribers, GiftsThatNobodyOpensAreHandedOverWhenTheNextEventNeedsThePlace) {
    Win(4);
    ShipEvents(Event("second", 50, 90));  // the first event goes on, though the config no longer lists it
    Win(3);
    PassHours(48);
    Subscribers().OnEventWindowShown();  // the player opens the window, but collects nothing
    Subscribers().TryRefreshConfig();
    EXPECT_EQ(StateNow(), RewardsAwaitingAfterEnd) << "there is time";
    EXPECT_FALSE(Subscribers().CountsWins());
    PassHours(3);
    Subscribers().TryRefreshConfig();
    EXPECT_EQ(Due(), 3);
    PassHours(0);
    ASSERT_TRUE(Subscribers().GetCurrentEventState());
    EXPECT_EQ(Subscribers().GetCurrentEventState()->EventId, "second");
}

TEST_F(OfSubscribers, TheBlogAddsToEachGiftWhatItLacks) {
    ShipConfig("Main/DefsConfig", "<root><features blog='True'/></root>");
    GameState::Instance().Get<DefsController>().TryRefreshConfig();
    ShipConfig("Main/BlogConfig",
               "<root><blog_reward_places><blog_reward_place type='SubscribersEvent'><rewards>"
               "<reward type='BlogXp' value='4'/><reward type='Currency' name='Hard' value='9'/>"
               "</rewards></blog_reward_place></blog_reward_places></root>");
    auto& blog = GameState::Instance().Get<BlogController>();
    blog.TryRefreshConfig();
    blog.UpdateAvailability();
    const auto expectGifts = [](const char* when) {
        EXPECT_EQ(Subscribers().GetRewardAtStep(0).size(), 3) << when;
        EXPECT_EQ(Subscribers().GetRewardAtStep(2).size(), 2) << when;
    };
    for (int scene = 0; scene < 2; ++scene) Subscribers().AddBlogRewards();
    expectGifts("once");
    ShipEvents(Event("first", -1, 47));
    expectGifts("with a new config, too");
    Win(3);
    PassHours(51);
    ShipEvents(Event("first", -1, 47) + Event("second", 50, 90));
    EXPECT_EQ(Due(), 10) << "handed over, and the experience once there is a room";
    PassHours(0);
    expectGifts("from the beginning");
}

TEST_F(OfSubscribers, StatisticsHearOfItsStartItsWinsAndItsGifts) {
    const Services::LocalPublisher publisher;
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    std::string started;
    Tarvik::EventManager::Subscribe<AnalyticsEvent>(&Subscribers(), [&](const AnalyticsEvent& e) {
        for (const auto& [key, value] : e.EventProperties)
            if (key == "start_date") started = std::get<std::string>(value);
    });
    Subscribers().OnEventStartWindowShown();
    Win(3);
    EXPECT_TRUE(Subscribers().ApplyReward());
    EXPECT_EQ(started, Subscribers().CurrentEventInfo()->StartTime.ToIso());
    PassHours(48);
    EXPECT_TRUE(Subscribers().TryFinishEvent());
    EXPECT_EQ(Heard(publisher),
              "activity_qualifid Subscribers\n"
              "game_activity Subscribers 1_1\n"
              "game_activity Subscribers 1_2\n"
              "game_activity Subscribers 1_3\n"
              "game_awards Subscribers 2_3 1 0\n");
}

TEST_F(OfSubscribers, ItsWindowPointsAtTheNextGift) {
    SubscribersEventManager manager;
    struct {
        int32_t Wins, Shown, SinceFirst;
    } cases[] = {{0, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 1, 1}, {6, 1, 3}, {7, 2, 3}, {10, 2, 3}};
    for (const auto& each : cases) {
        Win(each.Wins - Subscribers().EventProgress());
        EXPECT_EQ(manager.RewardToShowIndex(), each.Shown) << each.Wins;
        EXPECT_EQ(manager.GetProgressAtStep(0), each.SinceFirst) << each.Wins;
    }
    EXPECT_EQ(manager.GetWinsBetweenSteps(0, 2), 7);
    EXPECT_EQ(manager.GetRewardTypeFromStep(0), GiftBoxType::Small);
    EXPECT_EQ(manager.GetRewardTypeFromStep(1), GiftBoxType::Medium);
    EXPECT_EQ(manager.GetRewardTypeFromStep(2), GiftBoxType::Big);
    manager.DeInit();
}
