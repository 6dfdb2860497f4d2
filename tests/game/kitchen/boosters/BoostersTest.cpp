/*
 * Checks how boosters are owned, bought, spent, timed, recommended and unlocked.
 * BoostersController keeps what the player has, while BoosterManager uses it in the running level.
 * The fixture opens a small kitchen, subscribes to the booster events and writes them down as one
 * line of text, so a test can compare what happened, how often and in which order. Two clocks
 * matter: endless boosters follow TimeController, while boosters at work in a level follow the
 * frames of the kitchen.
 */
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/PauseController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/rewards/RewardItems.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/tutorial/handlers/BoosterTutorials.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using enum BoosterType;
using Tarvik::EventManager;
using Tarvik::TimeDelta;

namespace {

const LevelId FirstLevel("Daybreak", 0);

struct OfBoosters : RestaurantGame {
    // Collects the events as text in the order they came. Tests empty it through TakeHeard, so
    // each comparison covers just what happened since the last one.
    std::string Heard;

    // Has to be called first in each test. The configs must be in place before the kitchen opens,
    // and the subscriptions come after that, so events from the opening itself don't get into
    // Heard.
    void Open() {
        // The goal text has to bring the closing bracket of the target tag with it, since a limit
        // may follow as a child. The clock text needs a space in front.
        auto level = [](const char* clock, const char* goal) {
            return "<level wait='30s' spawn='1000s'" + std::string(clock) + "><target " + goal +
                   "</target><orders><order><alias value='Dish'/></order></orders></level>";
        };
        // Level 0 asks for a dish and has a burn limit, level 1 has a clock, and level 2 asks for
        // money. SecondChance, DoubleIncome and AdTime are left out of the boosters, and tests use
        // them to see how unlisted types behave.
        Configs = {{"Configs/Main/DefsConfig.xml",
                    "<root><common booster_attempt_recommends='2'/><boosters>"
                    "<booster type='NoOvercook' parts_count='3' pack_count='0' booster_price='20'/>"
                    "<booster type='InstantCooking' open_level='1' parts_count='3' pack_count='5' "
                    "booster_price='32' "
                    "moment_of_need_price='9' moment_of_need_pack_count='1'/>"
                    "<booster type='Waiter' open_level='1' parts_count='3' time='2'/>"
                    "<booster type='TastyTime' open_level='9' parts_count='3' time='4'/></boosters></root>"},
                   {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                    "<root><kitchen name='Daybreak'><levels>" +
                        level("", "type='dish' count='1'><limit type='burn'/>") +
                        level(" time='60s'", "type='dish' count='1'>") +
                        level("", "type='money' count='1'>") + "</levels></kitchen></root>"}};
        StarterFields = "VisitorsHolder=Seats";
        OpenKitchen("Seats + VisitorsHolder\n  Guests + PoolVisitorView");
        EventManager::Subscribe<Booster_AmountChanged>(this, &OfBoosters::OnAmount);
        EventManager::Subscribe<Booster_EndlessChanged>(this, &OfBoosters::OnEndless);
        EventManager::Subscribe<EndlessBooster_Tick>(this, &OfBoosters::OnTick);
        EventManager::Subscribe<Booster_Activated>(this, &OfBoosters::OnActivated);
        EventManager::Subscribe<Booster_Waiter>(this, &OfBoosters::OnWaiter);
        EventManager::Subscribe<Booster_TastyTime>(this, &OfBoosters::OnTastyTime);
    }

    // Writes the new amount, the change and the reason, as in "1 +1 shop; ". The plus is added by
    // hand, because to_string gives a sign to negative numbers only.
    void OnAmount(const Booster_AmountChanged& e) {
        Heard += std::to_string(e.BoosterAmount) + (e.ChangeAmount > 0 ? " +" : " ") +
                 std::to_string(e.ChangeAmount) + " " + e.Reason + "; ";
    }
    void OnEndless(const Booster_EndlessChanged& e) { Heard += e.Active ? "endless; " : "no longer; "; }
    void OnTick(const EndlessBooster_Tick& e) {
        // Ticks with time left would fill the text with noise, so just the last one is noted.
        if (e.TimeDelta.IsZero()) Heard += "time is up; ";
    }
    // A question mark shows up if the booster isn't active yet when its event arrives. Listeners
    // may rely on it being active by then.
    void OnActivated(const Booster_Activated& e) {
        Heard += Engine::EnumName(e.BoosterType) +
                 (BoosterManager::Instance()->IsBoosterActive(e.BoosterType) ? " " : "? ");
    }
    void OnWaiter(const Booster_Waiter& e) { Heard += State("waiter", e.Active, e.Paused); }
    void OnTastyTime(const Booster_TastyTime& e) { Heard += State("tasty", e.Active, e.Paused); }
    // The end is looked at before the pause, so a booster that has ended is never written down as
    // resting.
    static std::string State(const std::string& name, bool isActive, bool isPaused) {
        return name + (!isActive ? " ends; " : isPaused ? " rests; " : " works; ");
    }
    std::string TakeHeard() { return std::exchange(Heard, ""); }

    static BoostersController& Boosters() { return GameState::Instance().Get<BoostersController>(); }
    // Moves the clock of the endless boosters forward and gives the game one short frame to take
    // it in. The kitchen itself hardly gets older by this.
    void Pass(int minutes) {
        GameState::Instance().Get<TimeController>().AddMinutes(minutes);
        Game.Frame(0.02f);
    }
};

}  // namespace

// ---- Parts

TEST_F(OfBoosters, AreOwnedInPartsAndThoseForTutorialsAreSpentFirst) {
    Open();
    // A whole Waiter takes three parts, and the event counts whole ones. Two parts are silent, and
    // four parts give one booster with a part over.
    Boosters().AddBoosterParts(Waiter, 2, "shop");
    EXPECT_EQ(TakeHeard(), "") << "no whole one yet";
    Boosters().AddBoosterParts(Waiter, 2, "shop");
    Boosters().AddBoostersForTutorial(Waiter, 2);
    // Tutorials fill up to the wanted number instead of adding to it, so the second call changes
    // nothing and fires no event.
    Boosters().AddBoostersForTutorial(Waiter, 2);
    EXPECT_EQ(TakeHeard(), "1 +1 shop; 3 +2 tutorial; ");
    GameState::Instance().Reload();
    // 4 parts from the shop and 2 * 3 for the tutorial make 10, and they must survive a reload.
    EXPECT_EQ(Boosters().GetBoosterPartsAmount(Waiter), 10);

    for (int left : {7, 4, 1}) {
        EXPECT_TRUE(Boosters().TrySpendBoosterParts(Waiter));
        EXPECT_EQ(Boosters().GetBoosterPartsAmount(Waiter), left);
    }
    EXPECT_EQ(TakeHeard(), "2 -1 default; 1 -1 default; 0 -1 default; ");
    // The one part that is left isn't enough, and a failed attempt must not take it away.
    EXPECT_FALSE(Boosters().TrySpendBoosterParts(Waiter));
    EXPECT_EQ(Boosters().GetBoosterPartsAmount(Waiter), 1);

    // One part is owned already, so a plain sum would overflow to a negative amount and the player
    // would lose everything.
    Boosters().AddBoosterParts(Waiter, std::numeric_limits<int32_t>::max(), "shop");
    EXPECT_TRUE(Boosters().HasBooster(Waiter)) << "more than there are numbers";
    Engine::ConsoleCapture console;
    // A negative amount is refused with a message. The capture has to exist before the call to
    // catch it.
    Boosters().AddBoosterParts(Waiter, -1, "shop");
    EXPECT_TRUE(console.Has("Invalid 'addAmount' value '-1'"));
}

TEST_F(OfBoosters, MixPartsOfBothKindsForOne) {
    Open();
    Boosters().AddBoosterParts(SecondChance, 1, "shop");
    EXPECT_EQ(Boosters().GetBoosterAmount(SecondChance), 1) << "nobody has said how many parts it has";
    Boosters().AddBoostersForTutorial(NoOvercook, 1);
    // The 4 parts stand beside the 3 of the tutorial booster, 7 together. Two boosters cost 6,
    // which leaves 1.
    Boosters().SetBoosterPartsAmount(NoOvercook, 4, "test");
    EXPECT_TRUE(Boosters().TrySpendBoosterParts(NoOvercook));
    EXPECT_TRUE(Boosters().TrySpendBoosterParts(NoOvercook));
    EXPECT_EQ(Boosters().GetBoosterPartsAmount(NoOvercook), 1);
}

TEST_F(OfBoosters, ComeInPacks) {
    Open();
    // Single is the price of one booster worked out from the ordinary pack, so it is the same in
    // both rows of a type. For InstantCooking 32 / 5 = 6.4 becomes 6. NoOvercook has a pack count
    // of 0, which counts as 1, and no prices for the moment of need, so the ordinary ones apply.
    // AdTime isn't in the config and gives a price and parts of 0, but still a count of 1.
    struct {
        BoosterType Type;
        bool IsMomentOfNeed;
        int Price, Count, Parts, Single;
    } const packs[] = {{NoOvercook, false, 20, 1, 3, 20},
                       {NoOvercook, true, 20, 1, 3, 20},
                       {InstantCooking, false, 32, 5, 15, 6},
                       {InstantCooking, true, 9, 1, 3, 6},
                       {AdTime, true, 0, 1, 0, 0}};
    for (const auto& pack : packs) {
        EXPECT_EQ(BoosterManager::Instance()->GetBoosterPackPrice(pack.Type, pack.IsMomentOfNeed),
                  pack.Price);
        EXPECT_EQ(BoosterManager::Instance()->GetBoosterPackCount(pack.Type, pack.IsMomentOfNeed),
                  pack.Count);
        EXPECT_EQ(BoosterManager::Instance()->GetBoosterPartsAmountToBuy(pack.Type, pack.IsMomentOfNeed),
                  pack.Parts);
        EXPECT_EQ(Boosters().GetSingleBoosterPrice(pack.Type), pack.Single);
    }
}

// ---- Endless boosters

TEST_F(OfBoosters, CostNothingUntilTheirTimeIsUp) {
    Open();
    // SecondChance isn't in the config, but its time must end, too.
    for (BoosterType type : {NoOvercook, SecondChance}) {
        // Time adds up when granted twice: 30 + 30 - 50 leaves 10 minutes.
        Boosters().AddEndlessBooster(type, TimeDelta::FromMin(30));
        Boosters().AddEndlessBooster(type, TimeDelta::FromMin(30));
        Pass(50);
        EXPECT_NEAR(Boosters().GetEndlessBoosterTimeDelta(type).Minutes(), 10, 0.01f);
        // A tutorial guarantees a minimum and doesn't add. Five minutes are less than the 10 left
        // and change nothing, while 15 lift the rest to 15.
        Boosters().AddEndlessBoosterForTutorial(type, TimeDelta::FromMin(5));
        EXPECT_NEAR(Boosters().GetEndlessBoosterTimeDelta(type).Minutes(), 10, 0.01f);
        Boosters().AddEndlessBoosterForTutorial(type, TimeDelta::FromMin(15));
        EXPECT_NEAR(Boosters().GetEndlessBoosterTimeDelta(type).Minutes(), 15, 0.01f);
        TakeHeard();
        Run(1.1f);
        EXPECT_EQ(TakeHeard(), "");
        // 20 minutes are more than the 15 left. The end has to be noticed within the next second
        // or so of frames, and announced once.
        Pass(20);
        Run(1.1f);
        EXPECT_EQ(TakeHeard(), "time is up; no longer; ");
        EXPECT_FALSE(Boosters().IsEndlessBoosterActive(type) || Boosters().IsAnyEndlessBoosterActive());
        Run(1.1f);
        EXPECT_EQ(TakeHeard(), "");
    }
}

TEST_F(OfBoosters, AreGivenByALessonInNumbersOrForAWhile) {
    Open();
    // Makes AddEndlessBooster callable from the test and sets the count that decides between the
    // two kinds of gift: a number above 0 gives boosters, 0 gives time.
    struct Lesson : BaseBoosterTutorialHandler {
        explicit Lesson(int32_t count) : BaseBoosterTutorialHandler("NoOvercook", NoOvercook) {
            BoosterCount = count;
        }
        using BaseBoosterTutorialHandler::AddEndlessBooster;
    };
    Boosters().AddBoostersForTutorial(NoOvercook, 1);
    // One is owned from the tutorial already, so a lesson of two adds one more, not two.
    Lesson(2).AddEndlessBooster();
    EXPECT_EQ(Boosters().GetBoosterAmount(NoOvercook), 2);
    EXPECT_FALSE(Boosters().IsEndlessBoosterActive(NoOvercook));

    const auto secondsLeft = [] { return Boosters().GetEndlessBoosterTimeDelta(NoOvercook).Sec(); };
    Lesson(0).AddEndlessBooster();
    EXPECT_NEAR(secondsLeft(), 130, 1);
    Pass(1);
    // 70 s are left after the minute. They are filled up to 130 again, where adding would have
    // made 200.
    Lesson(0).AddEndlessBooster();
    EXPECT_NEAR(secondsLeft(), 130, 1);
    // Now about 130 + 1800 s are left. A lesson must not cut that down to its own 130.
    Boosters().AddEndlessBooster(NoOvercook, TimeDelta::FromMin(30));
    Lesson(0).AddEndlessBooster();
    EXPECT_GT(secondsLeft(), 30 * 60) << "what the player has had before stays";
    EXPECT_EQ(Boosters().GetBoosterAmount(NoOvercook), 2);
}

TEST_F(OfBoosters, PickedForNothingAreNotPaidWhenTheirTimeEndsAtThatMoment) {
    Open();
    for (BoosterType type : {NoOvercook, Waiter}) {
        Boosters().AddBoosterParts(type, 3, "shop");
        Boosters().AddEndlessBooster(type, TimeDelta::FromMin(1));
    }
    GameState::Instance().Get<TimeController>().AddHours(1);
    // Only the clock goes on: BoosterManager hasn't noticed yet that the time is up.
    GameState::Instance().Get<TimeController>().Update();
    // The time is up by the clock, but the player picked the booster while it was still shown as
    // free. So both ways of using one, at the start and in the level, must leave the owned booster
    // untouched.
    GameState::Instance().Get<LevelController>().StartLevel(FirstLevel, {NoOvercook});
    EXPECT_TRUE(BoosterManager::Instance()->TryUseBooster(Waiter));
    for (BoosterType type : {NoOvercook, Waiter}) {
        EXPECT_TRUE(BoosterManager::Instance()->IsBoosterActive(type));
        EXPECT_EQ(Boosters().GetBoosterAmount(type), 1);
    }
}

TEST_F(OfBoosters, GiveAllTheTimeThatWasGrantedAfterAnOldOneRanOut) {
    Open();
    Boosters().AddEndlessBooster(Waiter, TimeDelta::FromMin(5));
    GameState::Instance().Get<TimeController>().AddHours(2);
    // Only the clock goes on: BoosterManager hasn't noticed yet that the time is up.
    GameState::Instance().Get<TimeController>().Update();
    // The new time has to count from now. Added to the old end it would be 5 + 30 = 35 minutes
    // after the first grant, which has long passed after two hours.
    Boosters().AddEndlessBooster(Waiter, TimeDelta::FromMin(30));
    EXPECT_EQ(Boosters().GetEndlessBoosterTimeDelta(Waiter).Minutes(), 30);
}

TEST_F(OfBoosters, AreSpentOnlyWhenTheyCostSomething) {
    Open();
    EXPECT_FALSE(BoosterManager::Instance()->TryUseBooster(Waiter));
    // No level has been set for free use yet, and an empty level must not match that unset value.
    EXPECT_FALSE(Boosters().IsFreeInLevelBoostActivation(Waiter, LevelId::Empty));
    // Makes the Waiter free in this level, so using him works although none is owned.
    Boosters().SetInfiniteInLevelBoosterLevel(Waiter, FirstLevel);
    EXPECT_TRUE(BoosterManager::Instance()->TryUseBooster(Waiter));
    EXPECT_FALSE(BoosterManager::Instance()->TryUseBooster(Waiter)) << "he works already";

    Boosters().AddBoosterParts(NoOvercook, 3, "shop");
    Boosters().AddEndlessBooster(NoOvercook, TimeDelta::FromMin(1));
    EXPECT_TRUE(BoosterManager::Instance()->TryUseBooster(NoOvercook));
    // Endless time is used before the stock, so the one from the shop is still there.
    EXPECT_EQ(Boosters().GetBoosterAmount(NoOvercook), 1);

    Boosters().AddBoosterParts(SecondChance, 1, "shop");
    EXPECT_TRUE(BoosterManager::Instance()->TryUseBooster(SecondChance));
    EXPECT_FALSE(Boosters().HasBooster(SecondChance));
    // Unlike the Waiter above, SecondChance may be used again in the same level after its first
    // use.
    EXPECT_TRUE(BoosterManager::Instance()->UseFreeBooster(SecondChance)) << "it can undo another loss";
}

// ---- In the level

TEST_F(OfBoosters, WorkForAWhileOnTheKitchensClock) {
    Open();
    // Their times are 2 s for the Waiter and 4 s for TastyTime. The log also shows that the
    // general event comes before the booster's own.
    BoosterManager::Instance()->UseFreeBooster(Waiter);
    BoosterManager::Instance()->UseFreeBooster(TastyTime);
    EXPECT_EQ(TakeHeard(), "Waiter waiter works; TastyTime tasty works; ");
    Run(1);
    PauseController::Instance()->PauseBy(*this);
    // Longer than either booster lasts, so both would end here if the pause didn't stop their
    // clocks.
    Run(5);
    PauseController::Instance()->UnpauseBy(*this);
    EXPECT_EQ(TakeHeard(), "");

    BoosterManager::Instance()->PauseInGameBooster(Waiter);
    // The second pause must not be announced again, nor call for a second resume.
    BoosterManager::Instance()->PauseInGameBooster(Waiter);
    Run(2.5f);
    BoosterManager::Instance()->ResumeInGameBooster(Waiter);
    EXPECT_EQ(TakeHeard(), "waiter rests; waiter works; ") << "the other one has gone on";
    // The Waiter had 1 s left when he was paused. TastyTime went on to 3.5 s, so it ends after
    // another 0.5 s and the Waiter after 1 s, in that order.
    Run(1.1f);
    EXPECT_EQ(TakeHeard(), "tasty ends; waiter ends; ");
    EXPECT_TRUE(GameState::Instance().Get<LevelController>().ActiveBoosters.empty());
    // Pausing a booster that has ended must stay silent and not bring it back.
    BoosterManager::Instance()->PauseInGameBooster(Waiter);
    EXPECT_EQ(TakeHeard(), "");
}

// ---- Recommendations

TEST_F(OfBoosters, AreRecommendedByTheReasonOfTheLoss) {
    Open();
    // The three columns belong to levels 0, 1 and 2. The Unknown row has to come first, because it
    // stands for a player without any loss. A burn or visitor loss decides alone, whatever the
    // goal; after the others the answer depends on the goal and the clock.
    struct {
        LevelLimitType Lost;
        BoosterType ForDishes, ForDishesInTime, ForMoney;
    } const losses[] = {{LevelLimitType::Unknown, NoOvercook, InstantCooking, DoubleIncome},
                        {LevelLimitType::burn, NoOvercook, NoOvercook, NoOvercook},
                        {LevelLimitType::visitor, InstantCooking, InstantCooking, InstantCooking},
                        {LevelLimitType::trash, NoOvercook, InstantCooking, DoubleIncome},
                        {LevelLimitType::nonLimit, InstantCooking, InstantCooking, DoubleIncome}};
    // Changes just the index of the current level, without starting it, since the recommendation
    // reads the goal from there.
    auto recommended = [](int level) {
        BaseLevelManager::Instance()->CurrentLevelId.LevelIndex = level;
        return BoosterManager::Instance()->GetRecommendedBooster();
    };
    for (const auto& loss : losses) {
        if (loss.Lost != LevelLimitType::Unknown)
            GameState::Instance().Get<ProgressController>().CountLevelAttempt(false, loss.Lost);
        EXPECT_EQ(recommended(0), loss.ForDishes);
        EXPECT_EQ(recommended(1), loss.ForDishesInTime);
        EXPECT_EQ(recommended(2), loss.ForMoney);
    }
}

TEST_F(OfBoosters, AreRecommendedAfterTheThirdLossInARow) {
    Open();
    // Removes the locks, so that just the number of losses can hold the recommendation back.
    Boosters().UnlockAllBoosters();
    // The config says 2, and the recommendation is due once the losses in a row go beyond that, at
    // the third.
    for (bool isDue : {false, false, true}) {
        GameState::Instance().Get<ProgressController>().CountLevelAttempt(false, LevelLimitType::burn);
        EXPECT_EQ(BoosterManager::Instance()->ShouldShowPostLevelRecommendation(), isDue);
    }
    // After a burn NoOvercook is what would be recommended. It is already running for free, so
    // there is nothing to offer.
    Boosters().AddEndlessBooster(NoOvercook, TimeDelta::FromMin(1));
    EXPECT_FALSE(BoosterManager::Instance()->ShouldShowPostLevelRecommendation());
}

// ---- Unlocks and adverts

TEST_F(OfBoosters, AreUnlockedByWonLevelsAndByRewards) {
    Open();
    // Finishing isn't enough, the level has to be won. The first win opens NoOvercook, which has
    // no open_level, but not InstantCooking with its open_level of 1.
    EventManager::Fire(LevelFinished{.CurLevelId = FirstLevel, .Win = false});
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(NoOvercook));
    EventManager::Fire(LevelFinished{.CurLevelId = FirstLevel, .Win = true});
    EXPECT_TRUE(Boosters().IsBoosterUnlocked(NoOvercook));
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(InstantCooking));

    RewardsController& rewards = GameState::Instance().Get<RewardsController>();
    // The first call just keeps the reward, and the second one hands it out. The 3 parts make a
    // whole Waiter, which unlocks him.
    rewards.ReceiveRewards({{.Name = "Waiter", .Type = RewardItemType::Booster, .Value = 3}}, "shop");
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(Waiter)) << "nobody has been given it yet";
    rewards.ReceiveRewards(false);
    EXPECT_TRUE(Boosters().IsBoosterUnlocked(Waiter));
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(TastyTime));
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(None));
}

TEST_F(OfBoosters, AreUnlockedWithTheNextStartWhenThePlayerOwnsThem) {
    Open();
    // Three ways to own something: a tutorial booster, 2 of 3 parts, and endless time. The first
    // and the last unlock their type after the reload; loose parts don't.
    Boosters().AddBoostersForTutorial(Waiter, 1);
    Boosters().AddBoosterParts(TastyTime, 2, "shop");
    Boosters().AddEndlessBooster(InstantCooking, Tarvik::TimeDelta::FromMin(30));
    GameState::Instance().Reload();
    EXPECT_TRUE(Boosters().IsBoosterUnlocked(Waiter));
    EXPECT_TRUE(Boosters().IsBoosterUnlocked(InstantCooking));
    EXPECT_FALSE(Boosters().IsBoosterUnlocked(TastyTime)) << "not a whole one";
}

TEST_F(OfBoosters, FromAnAdvertAreForOneLevel) {
    Open();
    Boosters().SetPreLevelAdBooster(DoubleIncome, FirstLevel);
    EXPECT_TRUE(BoosterManager::Instance()->HasAdBoosterForLevel(DoubleIncome, FirstLevel));
    EXPECT_FALSE(BoosterManager::Instance()->HasAdBoosterForLevel(DoubleIncome, LevelId("Daybreak", 1)));
    EXPECT_FALSE(BoosterManager::Instance()->HasAdBoosterForLevel(NoOvercook, FirstLevel));
    // The same level in another mode still counts as the level of the advert, while another index
    // doesn't.
    const LevelId prestige("Daybreak", 0, LevelHandlerType::Prestige);
    EXPECT_TRUE(BoosterManager::Instance()->HasAdBoosterForLevel(DoubleIncome, prestige));
    // No booster is picked here, so DoubleIncome can become active just through the advert. The
    // start uses the offer up and remembers its type.
    GameState::Instance().Get<LevelController>().StartLevel(prestige, {});
    EXPECT_TRUE(BoosterManager::Instance()->IsBoosterActive(DoubleIncome));
    EXPECT_EQ(Boosters().AvailablePreLevelAdBooster(), None);
    EXPECT_EQ(Boosters().PreviousAdBoosterType, DoubleIncome);
}
