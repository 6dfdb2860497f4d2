// Tests the game on a device whose clock is wrong for a while.
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/KeptAside.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/meta/daily/DailyRewardController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"
#include "game/meta/events/tournaments/SimpleTournamentImplementation.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/rewards/RewardsController.h"
#include "services/cloud/LocalCloud.h"
#include "services/cloud/local/Calendar.h"
#include "tests/support/ShippedKitchen.h"
#include "tests/support/TempFolder.h"

using namespace Zadodir;
using Engine::DateTime;
using Engine::TicksPerHour;
using Tarvik::TimeDelta;

namespace {

const DateTime Begin({.Year = 2026, .Month = 6, .Day = 9, .Hour = 10});

template <class T>
T& The() {
    return GameState::Instance().Get<T>();
}

std::string Hours(const TimeDelta& left) {
    return std::to_string(std::lround(left.Hours()));
}

// Starts the game `hour` hours after Begin, collects the rewards of the subscribers' event and of the
// tournament, and saves. Both events last until 36 hours after Begin.
struct Start {
    Engine::Runtime Game;
    Engine::ConsoleCapture Console;
    Services::LocalCloud Cloud;
    std::unique_ptr<EnergyManager> Energy;
    std::unique_ptr<BoosterManager> Boosters;

    Start(const std::string& folder, double hour)
        : Game({.Headless = true,
                .UtcStartTicks = (Begin + static_cast<int64_t>(hour * TicksPerHour)).Ticks(),
                .DataFolder = folder}) {
        Engine::Device::Current().IsEditor = false;
        Configs::Use(Configs::Create());
        const auto text = [](int hours) { return (Begin + hours * TicksPerHour).ToText("yyyy-MM-dd HH-mm"); };
        const std::string times =
            Engine::Format("event_id='it' start_time='{0}' end_time='{1}'", text(-24), text(36));
        const std::string gift = "<rewards><reward type='Currency' name='Hard' value='1'/></rewards>";
        ShipConfig("Main/DefsConfig",
                   "<root><features tournaments='True'/><energy max_energy='5' add_energy_time='10m' "
                   "add_energy_amount='1'/><daily_rewards open_after_level='Daybreak,0'>"
                   "<monthly_reward_pools><pool index='28'/></monthly_reward_pools></daily_rewards></root>");
        ShipConfig("Balance/KitchenBalanceConfig_Daybreak",
                   "<root><kitchen name='Daybreak'><levels><level wait='30s' "
                   "spawn='5s'/></levels></kitchen></root>");
        ShipConfig("Events/SubscribersEventConfig",
                   "<root min_level='0'><events><event " + times + "><steps><step total_wins='3'>" + gift +
                       "</step><step total_wins='9'>" + gift + "</step></steps></event></events></root>");
        ShipConfig("Events/TournamentsConfig",
                   "<root min_level='0' start_league='1' max_league='3' max_subleague='1' "
                   "post_score_cooldown='1' receive_score_cooldown='1'><events><event " +
                       times +
                       " target='Levels' min_score='3'><leagues><league/><league><individual_rewards>"
                       "<individual_reward>" +
                       gift +
                       "</individual_reward></individual_rewards></league>"
                       "</leagues></event></events></root>");
        const auto ms = [](int hours) {
            return Tarvik::TimeUtils::ConvertToUnixMsTimestamp(Begin + hours * TicksPerHour);
        };
        Services::CloudCalendar::Set("PlayerTournamentTemplate", {{ms(-24), ms(36), 40}});
        GameState::TryCreate();
        The<ProgressController>().Cheat_UnlockEpisode("Daybreak");
        Energy = std::make_unique<EnergyManager>();
        Boosters = std::make_unique<BoosterManager>(LevelId::Empty);
        Run(1);
        GameState::Instance().TryRefreshConfigs();  // LoadingService does this for each scene
        Run(20);
        The<SubscribersEventController>().ApplyReward();
        The<SubscribersEventController>().OnEventWindowShown();
        The<TournamentsController>().ApplyFinalReward();
        The<RewardsController>().ReceiveRewards(false);
        Run(2);
        GameState::Instance().Save(true);
        Run(1);
    }
    ~Start() {
        Energy->DeInit();
        Boosters->DeInit();
    }
    void Run(float seconds) {
        for (int frames = static_cast<int>(std::lround(seconds * 20)); frames > 0; --frames)
            Game.Frame(0.05f);
    }
    static int32_t Gems() { return The<CurrencyController>().GetCurrencyValue(CurrencyType::Hard); }
};

struct TimedRecord {
    const char* What;
    void (*Begin)();
    std::string (*State)();
};
const TimedRecord Records[] = {
    {"endless energy", [] { The<EnergyController>().AddEndlessEnergy(TimeDelta::FromHours(36)); },
     [] { return Hours(The<EnergyController>().GetEndlessEnergyDelta()); }},
    {"an endless booster",
     [] { The<BoostersController>().AddEndlessBooster(BoosterType::Waiter, TimeDelta::FromHours(36)); },
     [] { return Hours(The<BoostersController>().GetEndlessBoosterTimeDelta(BoosterType::Waiter)); }},
    {"the league", [] { The<TournamentsController>().Implementation()->PostScores(100); },
     [] {
         return std::to_string(The<TournamentsController>().CanEarnScores()) + " " +
                std::to_string(The<TournamentsController>().PlayerLocalScore());
     }},
    {"followers",
     [] {
         for (int i = 0; i < 4; ++i) The<SubscribersEventController>().IncreaseProgress();
     },
     [] {
         return std::to_string(The<SubscribersEventController>().CountsWins()) + " " +
                std::to_string(The<SubscribersEventController>().EventProgress());
     }},
    {"the month's row",
     [] {
         for (int i = 0; i < 8; ++i) The<DailyRewardController>().AdvanceProgress();
     },
     [] { return std::to_string(The<DailyRewardController>().MonthlyProgress()); }},
};

}  // namespace

TEST(AWrongClock, TakesNothingForGood) {
    struct Course {
        const char* What;
        std::vector<double> Starts;  // hours after the first start, by the device's clock
        std::vector<std::string> Outcomes;
        int32_t Gems;
    };
    constexpr double Year1970 = -494434;
    const std::vector<std::string> asItWas{"10", "10", "1 100", "1 4", "10"};
    for (const Course& course : {
             Course{"right all the time", {1, 25, 26}, asItWas, 1},
             {"two days ahead for one start", {48, 25, 26}, asItWas, 2},
             {"a week ahead, and right again the same day", {168, 1, 2, 26}, asItWas, 2},
             {"years ahead for two starts", {48000, 48001, 25, 26}, asItWas, 2},
             {"a day back for one start", {1, -24, 26}, asItWas, 1},
             {"an empty battery, for one start and for three",
              {1, Year1970, 2, Year1970, Year1970 + 1, Year1970 + 2, 26},
              asItWas,
              1},
             {"ahead again and again", {1, 480, 960, 1440, 1920, 2400, 25, 26}, asItWas, 2},
             {"a week away", {170}, {"0", "0", "0 0", "0 0", "1"}, 2},
         }) {
        const TempFolder folder;
        {
            Start first(folder.Path, 0);
            for (const TimedRecord& record : Records) record.Begin();
            first.Run(5);
            GameState::Instance().Save(true);
            first.Run(1);
        }
        std::vector<std::string> outcomes;
        int32_t gems = 0;
        for (const double hour : course.Starts) {  // each game ends as if it were killed
            const Start start(folder.Path, hour);
            outcomes.clear();
            for (const TimedRecord& record : Records) outcomes.push_back(record.State());
            gems = Start::Gems();
        }
        for (size_t i = 0; i < std::size(Records); ++i)
            EXPECT_EQ(outcomes[i], course.Outcomes[i]) << course.What << ": " << Records[i].What;
        EXPECT_EQ(gems, course.Gems) << course.What;
    }
}

TEST(AWrongClock, BringsNoGiftOfTheMonthTwice) {
    const TempFolder folder;
    {
        Start first(folder.Path, 0);
        for (int day = 1; day < 28; ++day) The<DailyRewardController>().AdvanceProgress();
        GameState::Instance().Save(true);
        first.Run(1);
    }
    { const Start doubted(folder.Path, -72); }
    const auto claim = [&](double hour) {
        Start start(folder.Path, hour);
        int32_t level = -1;
        The<DailyRewardController>().ClaimMonthlyReward(level);
        GameState::Instance().Save(true);
        start.Run(1);
        return level;
    };
    EXPECT_EQ(claim(-71), 0);
    EXPECT_EQ(claim(1), -1);
}

TEST(AWrongClock, LeavesPaidTimeAsLongAsItIs) {
    for (const bool isSetRight : {true, false}) {
        PaidTime paid{Begin, Begin + 24 * TicksPerHour};
        std::vector<PaidTime> asides;
        DateTime now = Begin - 22 * TicksPerHour;
        EXPECT_TRUE(FollowClock(now, paid, asides));
        EXPECT_EQ(paid.End - now, 24 * TicksPerHour);
        now = isSetRight ? Begin + 3 * TicksPerHour : paid.End + Engine::TicksPerSecond;
        FollowClock(now, paid, asides);
        if (paid.End <= now) EndPaidTime(now, paid, asides);
        FollowClock(now, paid, asides);
        EXPECT_EQ(paid.RunsAt(now), isSetRight) << "else it was played to its end";
    }
}

TEST(AWrongClock, TakesNoPaidTimeHoweverOftenItIsSetBack) {
    PaidTime paid{Begin, Begin + 24 * TicksPerHour};
    std::vector<PaidTime> asides;
    for (int times = 1; times <= 40; ++times) FollowClock(Begin - times * 72 * TicksPerHour, paid, asides);
    EXPECT_LE(asides.size(), PaidTime::MostAsides);
    const DateTime now = Begin + 3 * TicksPerHour;
    FollowClock(now, paid, asides);
    EXPECT_EQ(paid.End - now, 21 * TicksPerHour);
}

// At the first start there is no earlier time to which the clock could be compared.
TEST(AWrongClock, LosesNothingPaidForAtAFirstStartWithAnEmptyBattery) {
    const TempFolder folder;
    constexpr double Year1970 = -494434;
    {
        Start first(folder.Path, Year1970);
        for (int i = 0; i < 2; ++i) Records[i].Begin();  // the endless energy and the endless booster
        GameState::Instance().Save(true);
        first.Run(1);
    }
    for (const double hour : {0, 1, 37}) {
        const Start start(folder.Path, hour);
        for (int i = 0; i < 2; ++i)
            EXPECT_EQ(Records[i].State(), std::to_string(std::max(36 - static_cast<int>(hour), 0)))
                << Records[i].What << " after " << hour << " hours";
    }
}
