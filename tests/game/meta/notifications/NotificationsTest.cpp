/*
 * These tests check which notifications the game plans on the device, and for when. The first half
 * goes through the whole game: the clock is set, the player leaves, and the plan is read back from
 * a local device as titles and times. The second half asks single watchers directly and compares
 * the minutes from now. In the first half plans exist only between leaving and coming back, so
 * tests leave before they look and come back before the next round.
 */
#include <gmock/gmock.h>

#include "engine/core/Text.h"
#include "engine/time/Clock.h"
#include "game/core/time/TimeController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/notifications/NotificationWatchers.h"
#include "game/meta/notifications/NotificationsController.h"
#include "game/meta/shop/PurchasesController.h"
#include "services/notifications/LocalNotifications.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Engine::DateTime;
using Tarvik::TimeDelta;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Reads the times in the tests and prints the planned ones. Seconds don't show, so comparisons are
// exact to the minute.
constexpr const char* Pattern = "yyyy-MM-dd HH:mm";

// Throws on a mistyped time, so that a test can't go on with a default one.
DateTime Time(std::string_view text) {
    DateTime time;
    if (!DateTime::TryParse(text, Pattern, time)) throw Engine::Error(std::string(text) + " is no time");
    return time;
}
NotificationsController& Reminders() {
    return GameState::Instance().Get<NotificationsController>();
}

// Keeps the local device next to the game, so that its plan and its answers can be looked at and
// changed.
struct OfReminders : PlainGame {
    Services::LocalNotifications Device;

    // Without `texts`, the title of each notification is the name of its type.
    void Open(const std::string& notifications = "<notifications/>", std::string texts = "",
              const std::string& energy = "") {
        // A notification needs both a title and a message to be planned, so each type with a
        // positive value gets a group with both.
        if (texts.empty())
            for (const auto& row : Engine::TableOf<NotificationType>().Rows)
                if (row.Value > 0)
                    texts += "<group name='" + row.Name + "'><text name='Title' text='" + row.Name +
                             "'/><text name='Message' text='!'/></group>";
        ShipConfig("Locales/LocaleConfig_English",
                   "<root><group name='Notifications'>" + texts + "</group></root>");
        ShipConfig("Main/DefsConfig", "<root><features notifications='true'/><restaurant name='Daybreak'/>" +
                                          notifications + energy + "</root>");
        // Both configs have to be shipped by now. Calling Open() again doesn't replace Reload()
        // when a running game is to begin with other ones.
        GameState::TryCreate();
        Game.Frame(0.02f);
    }
    void SetClock(std::string_view time) {
        // The frame of zero length lets the game notice the new time without moving it on.
        Engine::Clock::Current().SetUtc(Time(time).Ticks());
        Game.Frame(0);
    }
    // Losing the focus is what makes the game plan, and regaining it clears the plan.
    void Leave() { Game.SetFocused(false); }
    void ComeBack() { Game.SetFocused(true); }
    // The planned notifications, each such as "NextDay 2023-11-30 08:00".
    std::vector<std::string> Planned() {
        std::vector<std::string> planned;
        for (const Services::DeviceNotification& each : Device.Planned())
            planned.push_back(each.Title + " " + each.FireTime.ToText(Pattern));
        return planned;
    }
};

}  // namespace

TEST_F(OfReminders, WakeNobodyUp) {
    Open();
    // A day after leaving is the first choice, and hours from 9 to 21 are allowed. Otherwise the
    // time moves on by whole hours and keeps its minutes: 22:15 leads to 22:15 the next day, which
    // is too late, and so to 09:15 the day after. Likewise 08:59 becomes 09:59 and not 09:00.
    const std::pair<const char*, const char*> cases[] = {
        {"2026-03-01 21:59", "2026-03-02 21:59"}, {"2026-03-01 22:15", "2026-03-03 09:15"},
        {"2026-03-01 23:40", "2026-03-03 09:40"}, {"2026-03-01 03:10", "2026-03-02 09:10"},
        {"2026-03-01 09:00", "2026-03-02 09:00"}, {"2026-03-01 08:59", "2026-03-02 09:59"},
    };
    for (const auto& [left, reminded] : cases) {
        SetClock(left);
        Leave();
        EXPECT_THAT(Planned(), Contains("NextDay " + std::string(reminded))) << left;
        ComeBack();
        EXPECT_THAT(Planned(), IsEmpty()) << "who plays needs none";
    }
}

TEST_F(OfReminders, EndTheirSearchWhereNoHourIsAllowed) {
    // No hour is both at least 20 and at most 8. The search must still end: it starts at 12:00 on
    // March 2 and stops after a full day, at 12:00 on March 3.
    Open("<notifications min_time_local_hours='20' max_time_local_hours='8'/>");
    SetClock("2026-03-01 12:00");
    Leave();
    EXPECT_THAT(Planned(), Contains("NextDay 2026-03-03 12:00"));
}

// Energy is full after `minutes`, and the notification for the next day comes after 24 hours.
TEST_F(OfReminders, GiveWayWhenAnotherOneComes) {
    // Energy is full after 1381 or 1380 minutes, so at 11:01 or 11:00 the next day. The
    // low-priority notification at 12:00 is left out when the other is 59 minutes before it, and
    // stays when it is a full hour.
    for (const auto& [minutes, isLeftOut] : {std::pair(24 * 60 - 59, true), {24 * 60 - 60, false}}) {
        Open(
            "<notifications><notification id='NextDay' start_hour='12' "
            "is_low_priority='true'/></notifications>",
            "",
            "<energy max_energy='1' add_energy_amount='1' add_energy_time='" + std::to_string(minutes) +
                "m'/>");
        // In the second round the game exists already, and the reload makes it begin with the
        // config just shipped.
        GameState::Instance().Reload();
        SetClock("2026-03-01 12:00");
        // The maximum is 1, so one refill of `minutes` leads to full energy.
        GameState::Instance().Get<EnergyController>().DecreaseEnergyAmount(1);
        Leave();
        const auto nextDay = Contains("NextDay 2026-03-02 12:00");
        EXPECT_THAT(Planned(), Contains(testing::StartsWith("EnergyRestoredAll 2026-03-02 "))) << minutes;
        EXPECT_EQ(testing::Matches(nextDay)(Planned()), !isLeftOut) << minutes;
        ComeBack();
    }
}

TEST_F(OfReminders, FollowWhatThePlayerAndTheDeviceAllow) {
    Open();
    Leave();
    EXPECT_EQ(Planned().size(), 4);
    // Switching off clears an existing plan at once. Switching on plans nothing by itself, because
    // the player is still to leave.
    Reminders().SetNotificationsState(false);
    EXPECT_THAT(Planned(), IsEmpty());
    GameState::Instance().Reload();
    EXPECT_FALSE(Reminders().IsNotificationsLocallyEnabled()) << "it is remembered";
    Reminders().SetNotificationsState(true);
    EXPECT_THAT(Planned(), IsEmpty()) << "not before the player leaves";
    ComeBack();
    Leave();
    EXPECT_EQ(Planned().size(), 4);
    GameState::Instance().Reload();
    EXPECT_THAT(Planned(), IsEmpty()) << "a game that begins forgets those of the last time";
    ComeBack();
    // Quitting has to plan as well, since no loss of focus comes before it here.
    Game.Quitting.Fire();
    EXPECT_EQ(Planned().size(), 4) << "it was closed while it had the focus";

    // The device can forbid notifications on its own. The player's setting is still on, but
    // nothing may be planned.
    Device.DisabledChannels = {"Simmerloft_0"};
    ComeBack();
    Leave();
    EXPECT_FALSE(Reminders().IsNotificationsPermitted());
    EXPECT_THAT(Planned(), IsEmpty());
}

TEST_F(OfReminders, NeverKeepTheGameFromGoingOn) {
    // A device that fails on every call must lead to a message in the console and not to an
    // exception that stops the game.
    Device.Answers = Services::StandIn::Mood::Failing;
    Open();
    Leave();
    ComeBack();
    EXPECT_TRUE(Console.Has("the device takes no notifications"));
    Device.Answers = Services::StandIn::Mood::Fine;
    GameState::Instance().Reload();
    Leave();
    EXPECT_EQ(Planned().size(), 4);
    // The answer depends on the device too: it is false while the device fails, although the
    // setting hasn't changed and planning has just worked.
    Device.Answers = Services::StandIn::Mood::Failing;
    EXPECT_FALSE(Reminders().IsNotificationsLocallyEnabled()) << "as the settings ask";
}

TEST_F(OfReminders, HaveOneOfTheirTextsOrDontCome) {
    Open(
        "<notifications/>",
        "<group name='NextDay'><text name='Title' text='half'/></group>"
        "<group name='NextDay_4'><text name='Title' text='four'/><text name='Message' text='!'/></group>"
        "<group name='ReturnToGame1_0'><text name='Title' text='a'/><text name='Message' text='!'/></group>"
        "<group name='ReturnToGame1_9'><text name='Title' text='b'/><text name='Message' text='!'/></group>");
    std::set<std::string> seen;
    // The text is picked at random. If both are equally likely, 40 rounds miss one of them with a
    // chance of 2 to the power of -39.
    for (int i = 0; i < 40; ++i) {
        Leave();
        // Stops the test here if the count is wrong, because the lines below index into the list.
        ASSERT_EQ(Device.Planned().size(), 2);
        EXPECT_EQ(Device.Planned()[0].Title, "four");
        EXPECT_EQ(Device.Planned()[0].Id, 3000);
        seen.insert(Device.Planned()[1].Title);
        ComeBack();
    }
    EXPECT_EQ(seen.size(), 2);
    EXPECT_TRUE(Console.Has("Locales for notification with type ReturnToGame2 is null"));

    Reminders().Cheat_ScheduleTestNotifications();
    EXPECT_EQ(Device.Planned().size(), 20);
    EXPECT_EQ(Device.Planned().front().Id, 0);
    EXPECT_EQ(Device.Planned().back().Id, -1000);
}

// Opening the game for a moment must not change when the energy will be full.
TEST_F(OfReminders, KnowHowFarTheEnergyIs) {
    Open("<notifications/>", "",
         "<energy max_energy='10' add_energy_amount='1' add_energy_time='8m' level_start_cost='1'/>");
    SetClock("2026-03-01 12:00");
    // Picks out the energy notifications, because leaving also plans others, such as that for the
    // next day.
    const auto energy = [this] {
        std::vector<std::string> planned = Planned();
        std::erase_if(planned, [](const std::string& each) { return !each.starts_with("Energy"); });
        return planned;
    };
    Leave();
    EXPECT_THAT(energy(), IsEmpty());
    ComeBack();
    GameState::Instance().Get<EnergyController>().DecreaseEnergyAmount(1);
    // One missing unit takes 8 minutes, but this notification comes after ten at the earliest, so
    // at 12:10 and not 12:08. The second round shows that coming back doesn't shift it.
    for (int i = 0; i < 2; ++i) {
        Leave();
        EXPECT_THAT(energy(), ElementsAre("EnergyRestoredAll 2026-03-01 12:10")) << "at least ten minutes";
        ComeBack();
    }
    // Ten units are missing now: 10 times 8 minutes lead to 13:20. The first unit, enough for a
    // level that costs 1, is there at 12:08, and the ten minutes don't apply to that notification.
    GameState::Instance().Get<EnergyController>().DecreaseEnergyAmount(9);
    Leave();
    EXPECT_THAT(energy(), testing::UnorderedElementsAre("EnergyRestoredAll 2026-03-01 13:20",
                                                        "EnergyRestoredSmall 2026-03-01 12:08"));
    ComeBack();
    // While energy is endless there is nothing to wait for, even though the store is empty.
    GameState::Instance().Get<EnergyController>().AddEndlessEnergy(TimeDelta::FromHours(1));
    Leave();
    EXPECT_THAT(energy(), IsEmpty());
}

// ---- Events ------------------------------------------------------------------------------------------

namespace {

// Asks watchers without leaving the game. Plan() gives a watcher a table of its own and returns
// what it entered.
struct OfEventReminders : OfReminders {
    using Minutes = std::map<NotificationType, int64_t>;
    using enum NotificationType;

    void SetUp() override {
        // Shipped before Open(), which creates the game. The offers below link to the purchase
        // "Gems".
        ShipConfig("Main/PurchasesConfig",
                   "<root><purchases><purchase name='Gems'><views><view name='Card'/></views></purchase>"
                   "</purchases><purchase_views><purchase_view name='Card'/></purchase_views></root>");
        Open();
    }
    // The notifications that a watcher plans, in minutes from now.
    template <class W, class... Args>
    static Minutes Plan(const Args&... args) {
        // A fresh table for each call, so one expectation can't see the notifications of another.
        NotificationsTriggerWatcher table(Reminders());
        W(table).Plan(args...);
        Minutes planned;
        for (const auto& [type, left] : table.Notifications())
            planned[type] = left.Span / Engine::TicksPerMinute;
        return planned;
    }
    // An event from `from` to `to` hours from now. A negative start means that it is already
    // running.
    static BaseEventInfo Event(float from, float to) {
        const DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
        return {"", now + TimeDelta::FromHours(from).Span, now + TimeDelta::FromHours(to).Span};
    }
};

}  // namespace

TEST_F(OfEventReminders, TellOfTheNearestStartAndEnd) {
    using Subscribers = SubscribersEventNotificationsSubWatcher;
    using Strike = StrikeEventNotificationsSubWatcher;
    using Events = std::vector<BaseEventInfo>;
    // The end is announced eight hours ahead. With 7 hours left that moment has passed, with 84
    // left it is 76 hours away.
    EXPECT_EQ(Plan<Subscribers>(Events{Event(-3, 7)}), Minutes());
    EXPECT_EQ(Plan<Subscribers>(Events{Event(-24, 84)}), (Minutes{{SubscribersEventEndSoon, 76 * 60}}));
    // The nearest start is 3 minutes away and is raised to the minimum of ten. The nearest end is
    // the one at 84 hours, which belongs to the other event.
    EXPECT_EQ(Plan<Subscribers>(Events{Event(5, 84), Event(0.05f, 90)}),
              (Minutes{{SubscribersEventStarted, 10}, {SubscribersEventEndSoon, 76 * 60}}));
    EXPECT_EQ(Plan<Subscribers>(Events{Event(-24, 72)}), Minutes()) << "nobody wakes up for eight hours left";
    // A start at this very moment is still announced, ten minutes later. One that lies 36 seconds
    // back is not, nor is an event that is over after 6 minutes, before the notification could
    // come. The order of the list doesn't matter: the start in 2 hours wins over that in 9.
    EXPECT_EQ(Plan<Strike>(Events{Event(0, 5)}), (Minutes{{StrikeEventStarted, 10}}));
    EXPECT_EQ(Plan<Strike>(Events{Event(-0.01f, 5), Event(0, 0.1f)}), Minutes());
    EXPECT_EQ(Plan<Strike>(Events{Event(9, 12), Event(2, 3)}), (Minutes{{StrikeEventStarted, 120}}));
}

TEST_F(OfEventReminders, AnnounceTournamentsAtAGoodHour) {
    using Tournament = TournamentNotificationsSubWatcher;
    using Info = TournamentsConfig::EventInfo;
    // The server's clock is three hours behind the device's. Events are given in server time, but
    // the good hour is one on the player's clock, so `at` converts the device times written in the
    // tests.
    const DateTime device = Time("2026-03-01 08:00"), server = device - 3 * Engine::TicksPerHour;
    const auto at = [&](const char* time) { return Time(time) - 3 * Engine::TicksPerHour; };
    const auto when = [&](const Info& event, const Tournament::Current& current) {
        // Turns the minutes back into device time. Several notifications would simply be joined,
        // so an unexpected second one makes the comparison fail.
        std::string text;
        for (const auto& [type, minutes] :
             Plan<Tournament>(std::vector<Info>{event}, current, server, device))
            text +=
                Engine::EnumName(type) + (device + minutes * Engine::TicksPerMinute).ToText(" MM-dd HH:mm");
        return text;
    };
    const auto starts = [&](const char* time) {
        return when({{"", at(time), at("2026-04-01 00:00")}, TournamentTarget::Combo}, {});
    };
    // A start is announced at the next 13:00 on the device: the same day for 11:00, the next day
    // for 15:00.
    EXPECT_EQ(starts("2026-03-01 11:00"), "TournamentStartedDishes 03-01 13:00");
    EXPECT_EQ(starts("2026-03-01 15:00"), "TournamentStartedDishes 03-02 13:00");

    // The event carries the id of the player's current tournament, which ties the score to it.
    const auto ends = [&](const char* time, int32_t score = 5) {
        return when({{"now", at("2026-02-01 00:00"), at(time)}, TournamentTarget::Visitors},
                    {"now", true, true, score});
    };
    // Two hours before the end is the first choice. For an end at 08:00 that would be 06:00, and
    // for one at 00:30 it would be 22:30. Both are bad hours, so the notification moves back to
    // 19:00 of the evening before the end. The case of April 1 does so across the end of a month.
    EXPECT_EQ(ends("2026-03-01 16:00"), "TournamentEndSoonVisitors 03-01 14:00");
    EXPECT_EQ(ends("2026-03-03 08:00"), "TournamentEndSoonVisitors 03-02 19:00");
    EXPECT_EQ(ends("2026-03-03 00:30"), "TournamentEndSoonVisitors 03-02 19:00");
    EXPECT_EQ(ends("2026-04-01 06:30"), "TournamentEndSoonVisitors 03-31 19:00");
    EXPECT_EQ(ends("2026-03-01 16:00", 0), "") << "who hasn't played has nothing to lose";
}

TEST_F(OfEventReminders, TellOfOffersOnlyWhatTheyWant) {
    using Offers = SpecialOfferNotificationsSubWatcher;
    const DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    SpecialOfferInfo offer;
    offer.StartTime = now + Engine::TicksPerHour;
    offer.Notification = {SpecialOfferStarted, SpecialOfferEndSoon};
    offer.PurchaseLinks = {{.PurchaseName = "Gems"}};
    const auto plan = [&](const SpecialOfferInfo& info) {
        const auto shared = std::make_shared<SpecialOfferInfo>(info);
        // The first entry began an hour ago and lasts 10 hours, so it ends in 9 and is announced
        // eight hours ahead, in 60 minutes. The second has no start of its own yet, so the offer's
        // StartTime counts, also 60 minutes away.
        return Plan<Offers>(
            std::vector<Offers::Offer>{{shared, now - Engine::TicksPerHour, TimeDelta::FromHours(10)},
                                       {shared, {}, TimeDelta::FromHours(9)}});
    };
    EXPECT_EQ(plan(offer), (Minutes{{SpecialOfferStarted, 60}, {SpecialOfferEndSoon, 60}}));
    // Each copy lacks one condition: it names no notifications, is disabled, or has nothing to
    // buy.
    SpecialOfferInfo quiet = offer, disabled = offer, soldOut = offer;
    quiet.Notification = SpecialOfferNotification();
    disabled.Disabled = true;
    soldOut.PurchaseLinks.clear();
    for (const SpecialOfferInfo& each : {quiet, disabled, soldOut}) EXPECT_EQ(plan(each), Minutes());
    // Purchases are counted under the offer's name, so it needs one before the record can apply to
    // it.
    offer.Name = "welcome";
    GameState::Instance().Get<PurchasesController>().Record().PurchasesInOfferCount["welcome"] = 1;
    EXPECT_EQ(plan(offer), Minutes()) << "it is bought";
}
