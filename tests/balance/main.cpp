// Lets simulated cooks play all levels of a restaurant, and then 2500 people of each skill play it from the first start
// to the last level. Prints the curve of every level, and draws it into tests/out/. It fails when levels are won more
// than 10 points too often or too seldom, when somebody quick stands before an empty counter, reaches the goal long
// before the end or earns less than who waits until the counter is full, when somebody is stuck, could buy
// everything at once, or has nothing to wish for.
//
//     balance                           all restaurants; people take their coins from one to the next
//     balance Daybreak                  with the coins that were left when the one before it was last played
//     balance Daybreak rhythm [PACE]    only what happens at the counter, to somebody with so many seconds a tap who
//                                       cooks ahead
//     balance Daybreak start [LEVELS]   how the first levels feel to somebody very quick, and how often all others win them
//     balance strike                    the rounds of the strike event
//     balance Daybreak tune [ROUNDS]    makes the levels as hard as they shall be, and writes that into its config
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <numeric>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/CustomXmlParser.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/vanity/VanityItemConfig.h"
#include "tests/balance/Drawing.h"
#include "tests/balance/Rhythm.h"
#include "tests/balance/Strikes.h"
#include "tests/balance/Tuning.h"

using Zadodir::DifficultyGrade;

static constexpr int CooksALevel = 64, OtherCooks = 20, Players = 2500;
static constexpr float Tolerance = 0.1f;
static constexpr float QuickPace = 0.45f;  // seconds a tap, of somebody who knows such games

template <class T>
static T ReadConfig(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw Engine::Error("There is no " + path);
    const std::string text((std::istreambuf_iterator<char>(file)), {});
    T config;
    Tarvik::CustomXmlParser::ParseConfig(config, Engine::XmlDocument::Parse(text, path));
    return config;
}

static Zadodir::DefsConfig Defs() {
    return ReadConfig<Zadodir::DefsConfig>("content/configs/Main/DefsConfig.xml");
}

// Of all faces and frames that are sold for coins.
static std::vector<float> LookPrices() {
    const auto looks = ReadConfig<Zadodir::VanityItemConfig>("content/configs/Main/VanityItemConfig.xml");
    std::vector<float> prices;
    for (const auto* list : {&looks.Avatars, &looks.Frames})
        for (const Zadodir::VanityUnlockItem& look : *list)
            if (look.ConditionValue == "Soft") prices.push_back(static_cast<float>(look.Price));
    return prices;
}

static std::string KitchenConfig(const std::string& restaurant) {
    return "content/configs/Balance/KitchenBalanceConfig_" + restaurant + ".xml";
}

static Zadodir::KitchenBalance KitchenOf(const std::string& restaurant) {
    return ReadConfig<Zadodir::KitchenBalanceConfig>(KitchenConfig(restaurant)).KitchenBalance.value();
}

static DifficultyGrade GradeOf(const Restaurant& restaurant, size_t level) {
    return std::min(restaurant.Kitchen.Levels[level].DifficultyGrade, DifficultyGrade::Hard);
}
static std::array<float, 3> WantedWins(const Restaurant& restaurant, size_t level) {
    return WantedWins(GradeOf(restaurant, level),
                      StretchOf(restaurant.Name, level, restaurant.Levels.size()));
}
static float OfAllSkills(const std::array<LevelChances, Skills.size()>& level, float Chances::*what) {
    float sum = 0;
    for (const LevelChances& chances : level) sum += chances.AtFirst.*what;
    return sum / static_cast<float>(Skills.size());
}
// By how much it is won too often.
static float TooEasy(const Restaurant& restaurant, size_t level) {
    float sum = 0;
    for (size_t i = 0; i < Skills.size(); ++i)
        sum += restaurant.Levels[level][i].AtFirst.Wins - WantedWins(restaurant, level)[i];
    return sum / static_cast<float>(Skills.size());
}

static std::array<LevelChances, Skills.size()> ChancesIn(const std::vector<Attempt>& attempts) {
    const auto only = [&](int losses, int behind) {
        std::vector<Attempt> some = attempts;
        std::erase_if(some, [=](const Attempt& attempt) {
            return attempt.Losses != losses || attempt.LevelsBehind != behind;
        });
        return some;
    };
    std::array<LevelChances, Skills.size()> chances;
    for (size_t i = 0; i < Skills.size(); ++i)
        chances[i] = {.AtFirst = ChancesOf(Skills[i], only(0, 0)),
                      .AfterLosses = ChancesOf(Skills[i], only(SomeLosses, 0)),
                      .Behind = ChancesOf(Skills[i], only(0, SomeLevels))};
    // Losses make no level harder, and an old kitchen none easier: so few cooks may seem to say otherwise.
    for (LevelChances& each : chances) {
        each.AfterLosses.Wins = std::max(each.AfterLosses.Wins, each.AtFirst.Wins);
        each.Behind.Wins = std::min(each.Behind.Wins, each.AtFirst.Wins);
    }
    return chances;
}

static Restaurant Measure(const std::string& name) {
    Restaurant restaurant{
        .Name = name,
        .Kitchen = KitchenOf(name),
        .Energy = Defs().EnergyInfo,
        .Daily = Defs().DailyRewardInfo,
        .Tasks = ReadConfig<Zadodir::TasksConfig>("content/configs/Room/TasksConfig_" + name + ".xml"),
        .Adverts = ReadConfig<Zadodir::AdsConfig>("content/configs/Main/AdsConfig.xml"),
        .Looks = LookPrices(),
        .Levels = {}};
    restaurant.Levels.resize(restaurant.Kitchen.Levels.size());
    std::vector<Attempt> all;
    // At first, after losses, and with an old kitchen.
    const auto play = [&](const auto& cooksFor) {
        std::vector<Attempt> plan;
        for (size_t i = 0; i < restaurant.Levels.size(); ++i) {
            const auto level = static_cast<int>(i);
            const std::array<int, 3> cooks = cooksFor(i);
            std::ranges::copy(Cooks(level, cooks[0]), std::back_inserter(plan));
            std::ranges::copy(Cooks(level, cooks[1], SomeLosses), std::back_inserter(plan));
            std::ranges::copy(Cooks(level, cooks[2], 0, SomeLevels), std::back_inserter(plan));
        }
        if (plan.empty()) return;
        std::ranges::copy(PlayAll(name, plan), std::back_inserter(all));
        for (size_t i = 0; i < restaurant.Levels.size(); ++i)
            restaurant.Levels[i] = ChancesIn(OfLevel(static_cast<int>(i), all));
    };
    play([](size_t) { return std::array{CooksALevel, OtherCooks, OtherCooks}; });
    // So few cooks are some points off by mere chance. Where that could decide, more of them play.
    play([&](size_t level) {
        const bool isDoubtful = std::abs(TooEasy(restaurant, level)) > Tolerance / 2;
        const bool isHardToLeave = restaurant.Levels[level].back().AfterLosses.Wins < 0.5f;
        return std::array{isDoubtful ? 2 * CooksALevel : 0, isHardToLeave ? 2 * OtherCooks : 0, 0};
    });
    return restaurant;
}

static int Faults = 0;
static const char* Check(bool isFine) {
    Faults += !isFine;
    return isFine ? "" : "  <- WRONG";
}
static double Percent(float part) {
    return std::round(static_cast<double>(part) * 100);
}

// Nobody minds an easy level that is easier. What may be mere chance is no fault.
static bool IsFine(DifficultyGrade grade, float tooEasy, float doubt = 0) {
    const float limit = Tolerance + 2 * doubt;
    return tooEasy >= -limit && (tooEasy <= limit || grade == DifficultyGrade::Easy);
}

static void CheckLevels(const Restaurant& restaurant) {
    std::printf("Won at the first try, in %% (after %d losses; with an old kitchen), and coins\n",
                SomeLosses);
    float losses = 0, narrow = 0;
    for (size_t i = 0; i < restaurant.Levels.size(); ++i) {
        const DifficultyGrade grade = GradeOf(restaurant, i);
        std::printf("%2zu %-7s", i + 1, Engine::EnumName(grade).c_str());
        for (size_t skill = 0; skill < Skills.size(); ++skill) {
            const auto& [first, later, behind] = restaurant.Levels[i][skill];
            std::printf("  %3.0f (%3.0f;%3.0f)", Percent(first.Wins), Percent(later.Wins),
                        Percent(behind.Wins));
            losses += 1 - first.Wins;
            narrow += (1 - first.Wins) * first.NarrowLosses;
        }
        std::printf(
            " %5.0f%s\n", static_cast<double>(restaurant.Levels[i][1].AtFirst.Money),
            Check(IsFine(grade, TooEasy(restaurant, i), OfAllSkills(restaurant.Levels[i], &Chances::Doubt))));
    }
    std::printf("Losses at 80 %% of the goal or more: %.0f %%%s\n", Percent(narrow / losses),
                Check(narrow >= (0.5f - Tolerance) * losses));
}

static void CheckGrades(const Restaurant& restaurant) {
    for (const DifficultyGrade grade :
         {DifficultyGrade::Easy, DifficultyGrade::Normal, DifficultyGrade::Hard})
        for (size_t skill = 0; skill < Skills.size(); ++skill) {
            float levels = 0, wins = 0, wanted = 0;
            for (size_t i = 0; i < restaurant.Levels.size(); ++i) {
                if (GradeOf(restaurant, i) != grade) continue;
                ++levels;
                wins += restaurant.Levels[i][skill].AtFirst.Wins;
                wanted += WantedWins(restaurant, i)[skill];
            }
            if (levels == 0) continue;
            wanted /= levels;
            std::printf("%-6s levels, %-8s: %3.0f %% won, %3.0f %% wanted%s\n",
                        Engine::EnumName(grade).c_str(), Skills[skill].Name, Percent(wins / levels),
                        Percent(wanted), Check(IsFine(grade, wins / levels - wanted)));
        }
}

static void CheckRhythm(const std::string& name, size_t levels, float pace = Skills.front().Pace,
                        bool plansAhead = false) {
    const std::vector<Rhythm> rhythms = MeasureRhythm(name, levels, pace, plansAhead);
    std::printf(
        "\nA tap every %.2f s. Guests are waiting: one, two or more, three or more, in %% of the time;"
        " the part of it after which the goal is reached; the longest time with nothing to tap, and all of "
        "it\n",
        static_cast<double>(pace));
    for (size_t i = 0; i < levels; ++i) {
        std::printf("%2zu", i + 1);
        for (const float part : rhythms[i].Waiting) std::printf(" %4.0f", Percent(part));
        std::printf("   %3.0f %% of %3.0f s  %4.1f s %4.1f s   %4.0f coins, %4.0f for who waits%s\n",
                    Percent(rhythms[i].GoalAt), static_cast<double>(rhythms[i].Seconds),
                    static_cast<double>(rhythms[i].LongestPause), static_cast<double>(rhythms[i].Idle),
                    static_cast<double>(rhythms[i].Quick), static_cast<double>(rhythms[i].Gatherer),
                    Check(rhythms[i].IsLively()));
    }
    const float quick = CoinsOf(&Rhythm::Quick, rhythms), gatherer = CoinsOf(&Rhythm::Gatherer, rhythms);
    std::printf("A level earns %.0f coins, and %.0f for who waits until the counter is full%s\n",
                static_cast<double>(quick) / static_cast<double>(levels),
                static_cast<double>(gatherer) / static_cast<double>(levels), Check(gatherer <= quick));
}

// Whoever has played such games before is not to be bored, and all others get through.
static void ShowStart(const std::string& name, size_t levels) {
    const std::vector<Rhythm> quick = MeasureRhythm(name, levels, QuickPace, true);
    std::vector<Attempt> plan;
    for (size_t i = 0; i < levels; ++i)
        std::ranges::copy(Cooks(static_cast<int>(i), CooksALevel), std::back_inserter(plan));
    plan = PlayAll(name, plan);
    std::printf(
        "Somebody quick reaches the goal after %% of the time, with coins; others win, in %%, with coins\n");
    for (size_t i = 0; i < levels; ++i) {
        std::printf("%2zu %4.0f of %3.0f s %5.0f ", i + 1, Percent(quick[i].GoalAt),
                    static_cast<double>(quick[i].Seconds), static_cast<double>(quick[i].Quick));
        for (const Skill& skill : Skills) {
            const Chances chances = ChancesOf(skill, OfLevel(static_cast<int>(i), plan));
            std::printf("   %3.0f %4.0f", Percent(chances.Wins), static_cast<double>(chances.Money));
        }
        std::printf("\n");
    }
}

// Of each skill, so many players come with what the restaurant before has left them.
using Purses = std::array<std::vector<float>, Skills.size()>;

static void CheckCareers(const Restaurant& restaurant, Purses& purses) {
    Engine::Random chance(1);
    for (size_t skill = 0; skill < Skills.size(); ++skill) {
        purses[skill].resize(Players);
        const Careers careers = PlayCareers(restaurant, skill, purses[skill]);
        const std::vector<LevelStory>& stories = careers.Levels;
        std::printf("\n%d people, %s     tries   days  purse  owned upgrades\n", Players, Skills[skill].Name);
        float tries = 0;
        for (size_t i = 0; i < stories.size(); ++i) {
            const LevelStory& story = stories[i];
            tries += story.Tries;
            std::printf("%2zu %27.1f %6.1f %6.0f %4.0f %%", i + 1, static_cast<double>(story.Tries),
                        static_cast<double>(story.Days), static_cast<double>(story.Coins),
                        Percent(story.Owned));
            // Of so many people somebody is always out of luck.
            if (story.Stuck)
                std::printf("  %d are stuck%s", story.Stuck, Check(story.Stuck <= Players / 1000));
            // Whoever comes from another restaurant has its coins, and after the last level the next one has wishes.
            const bool isBetween = i == 0 || i + 1 == stories.size();
            const int few = Players / (isBetween ? 10 : 50);
            if (story.Rich) std::printf("  %d can buy everything%s", story.Rich, Check(story.Rich < few));
            if (story.Wishless)
                std::printf("  %d wish for nothing%s", story.Wishless, Check(story.Wishless < few));
            if (story.Hopeless)
                std::printf("  %d save for long%s", story.Hopeless, Check(story.Hopeless < Players / 10));
            std::printf("\n");
        }
        std::printf("%.0f tries in %.1f days; who watches all adverts has %.0f %% of the coins from them%s\n",
                    static_cast<double>(tries), static_cast<double>(stories.back().Days),
                    Percent(careers.FromAdverts), Check(careers.FromAdverts <= 0.25f));
    }
}

// Kept for whoever plays the next restaurant by itself.
static std::string PurseFile(const std::string& restaurant) {
    return "tests/out/purses-" + restaurant + ".txt";
}
static void KeepPurses(const std::string& restaurant, const Purses& purses) {
    std::ofstream file(PurseFile(restaurant));
    for (const std::vector<float>& skill : purses)
        for (const float coins : skill) file << coins << "\n";
}
static Purses PursesAfter(const std::string& restaurant) {
    Purses purses;
    std::ifstream file(PurseFile(restaurant));
    for (std::vector<float>& skill : purses)
        for (float coins; skill.size() < Players && file >> coins;) skill.push_back(coins);
    return purses;
}

// Whoever has bought all that is sold for coins doesn't need them any more.
static void CheckWhatIsLeft(const Purses& purses) {
    const std::vector<float> looks = LookPrices();
    const float onSale = std::accumulate(looks.begin(), looks.end(), 0.f);
    std::printf("\nCoins left, with faces and frames for %.0f on sale:", static_cast<double>(onSale));
    for (size_t skill = 0; skill < Skills.size(); ++skill) {
        std::vector<float> coins = purses[skill];
        std::ranges::sort(coins);
        std::printf("  %s %.0f (the richest tenth %.0f)%s", Skills[skill].Name,
                    static_cast<double>(coins[coins.size() / 2]),
                    static_cast<double>(coins[coins.size() * 9 / 10]),
                    Check(coins[coins.size() / 2] < onSale));
    }
    std::printf("\n");
}

static void CheckRestaurant(const std::string& name, Purses& purses) {
    std::printf("---- %s\n", name.c_str());
    const Restaurant restaurant = Measure(name);
    CheckLevels(restaurant);
    CheckGrades(restaurant);
    CheckRhythm(name, restaurant.Levels.size());
    CheckCareers(restaurant, purses);
    CheckWhatIsLeft(purses);
    std::filesystem::create_directories("tests/out");
    KeepPurses(name, purses);
    const std::string curves = "tests/out/balance-" + name + ".png";
    InAnotherProcess([&] { DrawCurves(restaurant, curves); });
    std::printf("\n%d faults so far; the curves are in %s\n\n", Faults, curves.c_str());
    std::fflush(stdout);
}

int main(int count, char** words) try {
    const std::string only = count > 1 ? words[1] : "";
    if (only == "strike") return CheckStrikes() > 0;
    if (count > 2 && words[2] == std::string_view("rhythm")) {
        float pace = Skills.front().Pace;
        if (count > 3 && !Engine::TryParse(words[3], pace))
            throw Engine::Error("The pace is a number of seconds");
        CheckRhythm(only, KitchenOf(only).Levels.size(), pace, count > 3);
        return Faults > 0;
    }
    if (count > 2 && words[2] == std::string_view("start")) {
        int levels = 14;
        if (count > 3 && !Engine::TryParse(words[3], levels)) throw Engine::Error("How many levels?");
        ShowStart(only, static_cast<size_t>(levels));
        return 0;
    }
    if (count > 2) {
        int rounds = 12;
        if (words[2] != std::string_view("tune") || (count > 3 && !Engine::TryParse(words[3], rounds)))
            throw Engine::Error("balance [RESTAURANT [tune [ROUNDS]]]");
        TuneLevels(only, KitchenConfig(only), rounds);
        return 0;
    }
    Purses purses;
    std::string before;
    for (const Zadodir::RestaurantInfo& restaurant : Defs().Restaurants) {
        if (restaurant.Name == only) purses = PursesAfter(before);
        if ((only.empty() || restaurant.Name == only) && !KitchenOf(restaurant.Name).Levels.empty())
            CheckRestaurant(restaurant.Name, purses);
        before = restaurant.Name;
    }
    if (only.empty()) Faults += CheckStrikes();
    return Faults > 0;
} catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
}
