// Simulated people of four skills play whole restaurants, while the kitchens adapt to them. Prints their results, and
// fails when a limit below isn't kept.
//
//     balance                             all restaurants, one after the other, and the strike event
//     balance Daybreak [PEOPLE]           one restaurant, begun with what people had left after the last run of the
//                                         restaurant before; PEOPLE of each skill, or 24
//     balance Daybreak PEOPLE FIRST LAST  only these levels
//     balance strike [greenbowl]          the rounds of the strike event, or only those of one balance
//
// The environment variable JOBS limits the number of processes.
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <numeric>

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/CustomXmlParser.h"
#include "game/core/configs/DefsConfig.h"
#include "game/meta/vanity/VanityItemConfig.h"
#include "tests/balance/Drawing.h"
#include "tests/balance/Journeys.h"
#include "tests/balance/Strikes.h"
#include "tests/balance/Workers.h"

using Zadodir::DifficultyGrade;
using Zadodir::LevelTarget;

// ---- Limits -------------------------------------------------------------------------------------------

// The fraction of first tries that people of a skill shall win, in the levels that adapt to the player.
struct Span {
    float Least, Most;
};
static constexpr std::array<Span, Skills> FirstTries{
    {{0.75f, 0.97f}, {0.6f, 0.8f}, {0.6f, 0.8f}, {0.6f, 0.8f}}};
static constexpr float WithinThree = 0.95f, WithinThreeInAnyLevel = 0.75f;
// Quick players shall come close to losing a guest, and reach the goal late in the level.
static constexpr float ClosestCall = 0.5f, ClosestHardCall = 0.35f;
static constexpr float GoalAt = 0.6f, HardGoalAt = 0.8f;
// ClosestCall and GoalAt aren't checked in a new player's first levels, while the kitchen adapts to him.
static constexpr int GettingToKnow = 3;
// The fractions of the time in which good players shall have at least one and at least two guests waiting.
static constexpr std::array<float, 2> Waiting{0.9f, 0.55f};

// Up to this many levels after the first one, quick players may have more coins than they can spend.
static constexpr int QuickSpends = 3;
// The largest fraction of people who may have bought all open upgrades, or could pay for them: before the
// last quarter of a restaurant's levels, and in that quarter.
static constexpr float NearEnd = 0.75f, DoneBefore = 0.1f, DoneThen = 0.5f;

// ---- Configs ------------------------------------------------------------------------------------------

static std::string TextOf(const std::string& config) {
    return Engine::ReadFile("content/configs/" + config);
}
template <class T>
static T ReadConfig(const std::string& path) {
    T config;
    Tarvik::CustomXmlParser::ParseConfig(config, Engine::XmlDocument::Parse(TextOf(path), path));
    return config;
}

static constexpr const char* DefsPath = "Main/DefsConfig.xml";
static Zadodir::DefsConfig Defs() {
    return ReadConfig<Zadodir::DefsConfig>(DefsPath);
}

static std::vector<float> LookPrices() {
    const auto looks = ReadConfig<Zadodir::VanityItemConfig>("Main/VanityItemConfig.xml");
    std::vector<float> prices;
    for (const auto* list : {&looks.Avatars, &looks.Frames})
        for (const Zadodir::VanityUnlockItem& look : *list)
            if (look.ConditionValue == "Soft") prices.push_back(static_cast<float>(look.Price));
    return prices;
}

static std::vector<std::string> RestaurantsBefore(const std::string& name) {
    std::vector<std::string> before;
    for (const Zadodir::RestaurantInfo& restaurant : Defs().Restaurants) {
        if (restaurant.Name == name) break;
        before.push_back(restaurant.Name);
    }
    return before;
}

static Restaurant RestaurantOf(const std::string& name) {
    const std::string kitchen = "Balance/KitchenBalanceConfig_" + name + ".xml";
    return {.Name = name,
            .Before = RestaurantsBefore(name),
            .Balance = {{kitchen, TextOf(kitchen)}, {DefsPath, TextOf(DefsPath)}},
            .Kitchen = ReadConfig<Zadodir::KitchenBalanceConfig>(kitchen).KitchenBalance.value(),
            .Energy = Defs().EnergyInfo,
            .Daily = Defs().DailyRewardInfo,
            .Tasks = ReadConfig<Zadodir::TasksConfig>("Room/TasksConfig_" + name + ".xml"),
            .Adverts = ReadConfig<Zadodir::AdsConfig>("Main/AdsConfig.xml"),
            .Blog = ReadConfig<Zadodir::BlogConfig>("Main/BlogConfig.xml"),
            .Letters = ReadConfig<Zadodir::InboxConfig>("Main/InboxConfig.xml"),
            .Show = ReadConfig<Zadodir::StrikeEventConfig>("Events/StrikeEventConfig.xml"),
            .Looks = LookPrices()};
}

// ---- Results ------------------------------------------------------------------------------------------

static int Faults = 0;
static const char* Check(bool isFine) {
    Faults += !isFine;
    return isFine ? "" : "!";
}
static double Percent(float part) {
    return std::round(static_cast<double>(part) * 100);
}

class Visits {
public:
    Visits(const std::vector<Journey>& journeys, size_t skill, int level) {
        for (size_t i = skill; i < journeys.size(); i += People.size())
            _visits.push_back(&journeys[i].Levels[static_cast<size_t>(level)]);
    }
    template <class Value>
    float Average(const Value& value) const {
        float sum = 0;
        for (const Visit* visit : _visits) sum += static_cast<float>(value(*visit));
        return sum / static_cast<float>(_visits.size());
    }
    template <class Value>
    float Middle(const Value& value) const {
        std::vector<float> values;
        for (const Visit* visit : _visits) values.push_back(value(*visit));
        std::ranges::sort(values);
        return values[values.size() / 2];
    }
    float Within(int tries) const {
        return Average([tries](const Visit& visit) { return !visit.IsStuck && visit.Tries <= tries; });
    }

private:
    std::vector<const Visit*> _visits;
};

// Whether the kitchen generates this level to match the player's skill.
static bool FollowsPlayer(const Restaurant& restaurant, int level) {
    const Zadodir::LevelInfo& info = restaurant.Kitchen.Levels[static_cast<size_t>(level)];
    return info.Orders.empty() && info.OverrideDifficulty < 0;
}

static constexpr const char* Columns =
    "Of each skill: won at the first try and within three, in %; how hard it was, where the kitchen decides\n"
    "| of the quick ones: closest call, games with a lost guest, and when the goal is reached, in %\n"
    "| of the good ones: one, two and three guests waiting, in % of the time\n"
    "| seconds of a game, for quick and good ones and for beginners | coins of the good ones\n";

static void CheckLevels(const Restaurant& restaurant, const std::vector<Journey>& journeys, int first,
                        int last, bool isKnown) {
    std::printf("%s", Columns);
    std::array<float, Skills> firstTries{}, withinThree{};
    int followed = 0;
    for (int level = first; level <= last; ++level) {
        const Zadodir::LevelInfo& info = restaurant.Kitchen.Levels[static_cast<size_t>(level)];
        const bool isFollowed = FollowsPlayer(restaurant, level);
        const bool isHard = info.DifficultyGrade >= DifficultyGrade::Hard;
        followed += isFollowed;
        const bool isTense = isFollowed && (isKnown || followed > GettingToKnow);
        std::printf("%2d %-9s %-5s", level + 1, Engine::EnumName(info.DifficultyGrade).c_str(),
                    Engine::EnumName(info.TargetInfo->Type).c_str());
        for (size_t skill = 0; skill < Skills; ++skill) {
            const Visits visits(journeys, skill, level);
            const float within = visits.Within(3);
            withinThree[skill] += within / static_cast<float>(last - first + 1);
            if (isFollowed) firstTries[skill] += visits.Within(1);
            std::printf(" %3.0f %3.0f%s", Percent(visits.Within(1)), Percent(within),
                        Check(within >= WithinThreeInAnyLevel));
            if (isFollowed)
                std::printf(
                    " %4.2f ",
                    static_cast<double>(visits.Average([](auto& visit) { return visit.First.Difficulty; })));
            else
                std::printf("      ");
        }
        const Visits quick(journeys, Quick, level), good(journeys, Good, level),
            slow(journeys, Beginner, level);
        const float call = quick.Middle([](auto& visit) { return visit.First.ClosestCall; });
        const float goalAt = quick.Average([](auto& visit) { return visit.First.GoalAt; });
        const bool isCallFine = !isTense || info.TargetInfo->Type == LevelTarget::like ||
                                info.DifficultyGrade == DifficultyGrade::Easy ||
                                call <= (isHard || level == last ? ClosestHardCall : ClosestCall);
        std::printf("| %3.0f%s %3.0f %3.0f%s |", Percent(call), Check(isCallFine),
                    Percent(quick.Average([](auto& visit) { return visit.First.GuestsLost > 0; })),
                    Percent(goalAt), Check(!isTense || goalAt >= (isHard ? HardGoalAt : GoalAt)));
        for (size_t guests = 0; guests < 3; ++guests) {
            const float part = good.Average([=](auto& visit) { return visit.First.Waiting[guests]; });
            std::printf(" %3.0f%s", Percent(part),
                        Check(!isFollowed || guests >= Waiting.size() || part >= Waiting[guests]));
        }
        const auto seconds = [](auto& visit) { return visit.First.Seconds; };
        const auto coins = [](auto& visit) { return visit.Last.Money; };
        std::printf(" | %3.0f %3.0f %3.0f | %4.0f\n", static_cast<double>(quick.Average(seconds)),
                    static_cast<double>(good.Average(seconds)), static_cast<double>(slow.Average(seconds)),
                    static_cast<double>(good.Average(coins)));
    }
    std::printf("All levels:");
    for (size_t skill = 0; skill < Skills; ++skill) {
        const float won = firstTries[skill] / static_cast<float>(std::max(followed, 1));
        std::printf("  %s %.0f%s %.1f%s", People[skill].Name, Percent(won),
                    Check(!followed || (won >= FirstTries[skill].Least && won <= FirstTries[skill].Most)),
                    static_cast<double>(100 * withinThree[skill]), Check(withinThree[skill] >= WithinThree));
    }
    std::printf("\n");
}

static void CheckCoins(const std::vector<Journey>& journeys, int first, int last) {
    std::printf(
        "\nAfter each level: days, coins, the part of the recommended upgrades that people own, in %%, and "
        "what the next ones cost\n");
    std::array<float, People.size()> coins{};
    for (int level = first; level <= last; ++level) {
        std::printf("%2d", level + 1);
        float rich = 0, done = 0, wishless = 0, hopeless = 0;
        for (size_t skill = 0; skill < People.size(); ++skill) {
            const Visits visits(journeys, skill, level);
            coins[skill] += visits.Average([](auto& visit) { return visit.Last.Money; });
            if (skill >= Skills) continue;
            std::printf("   %4.1f %5.0f %3.0f %5.0f",
                        static_cast<double>(visits.Average([](auto& visit) { return visit.After.Days; })),
                        static_cast<double>(visits.Average([](auto& visit) { return visit.After.Coins; })),
                        Percent(visits.Average([](auto& visit) { return visit.After.Owned; })),
                        static_cast<double>(visits.Average([](auto& visit) { return visit.After.OnSale; })));
            if (skill != Quick || level > first + QuickSpends) {
                rich += visits.Average([](auto& visit) { return visit.After.IsRich; }) / float{Skills};
                done += visits.Average([](auto& visit) { return visit.After.IsDone; }) / float{Skills};
            }
            wishless += visits.Average([](auto& visit) { return visit.After.IsWishless; }) / float{Skills};
            hopeless += visits.Average([](auto& visit) { return visit.After.IsHopeless; }) / float{Skills};
        }
        // Players may still have coins from the restaurant before at the first levels, and may have bought
        // all upgrades at the last one.
        const float few = level < first + QuickSpends || level == last ? 0.1f : 0.04f;
        if (rich > 0) std::printf("  %.0f %% can buy everything%s", Percent(rich), Check(rich < few));
        const bool isNearEnd = static_cast<float>(level) >= NearEnd * static_cast<float>(last);
        if (done > rich)
            std::printf("  %.0f %% have bought everything%s", Percent(done),
                        Check(done < (isNearEnd ? DoneThen : DoneBefore)));
        if (wishless > 0)
            std::printf("  %.0f %% wish for nothing%s", Percent(wishless), Check(wishless < few));
        if (hopeless > 0) std::printf("  %.0f %% save for long%s", Percent(hopeless), Check(hopeless < 0.1f));
        std::printf("\n");
    }
    float earned = 0, fromAdverts = 0;
    for (const Journey& journey : journeys)
        if (journey.FromAdverts > 0) earned += journey.Earned, fromAdverts += journey.FromAdverts;
    const float part = fromAdverts / std::max(earned, 1.0f);
    std::printf("Who watches all adverts has %.0f %% of the coins from them%s. ", Percent(part),
                Check(part <= 0.25f));
    std::printf("Levels bring somebody good %.0f coins, and %.0f when he waits until the counter is full%s\n",
                static_cast<double>(coins[Good]), static_cast<double>(coins[Patient]),
                Check(coins[Patient] <= 1.02f * coins[Good]));  // up to 2 % more may be chance
}

// Checks that most people of each skill lack the coins for all avatars and frames on sale.
static void CheckWhatIsLeft(std::span<const Traveller> travellers) {
    const std::vector<float> looks = LookPrices();
    const float onSale = std::accumulate(looks.begin(), looks.end(), 0.f);
    std::printf("Coins left, with faces and frames for %.0f on sale:", static_cast<double>(onSale));
    for (size_t skill = 0; skill < Skills; ++skill) {
        std::vector<float> coins;
        for (size_t i = skill; i < travellers.size(); i += People.size())
            coins.push_back(travellers[i].Saved.Coins);
        std::ranges::sort(coins);
        std::printf("  %s %.0f (the richest tenth %.0f)%s", People[skill].Name,
                    static_cast<double>(coins[coins.size() / 2]),
                    static_cast<double>(coins[coins.size() * 9 / 10]),
                    Check(coins[coins.size() / 2] < onSale));
    }
    std::printf("\n");
}

// ---- Travellers ---------------------------------------------------------------------------------------

using Travellers = std::vector<Traveller>;

static std::string TravellersFile(const std::string& restaurant) {
    return "tests/out/travellers-" + restaurant + ".txt";
}
static void Keep(const std::string& restaurant, const Travellers& travellers) {
    std::filesystem::create_directories("tests/out");
    std::ofstream file(TravellersFile(restaurant));
    for (const Traveller& traveller : travellers)
        file << traveller.Saved.Coins << " " << traveller.Saved.BlogXp << " " << traveller.Difficulty << "\n";
}
static Travellers TravellersFrom(const std::string& restaurant, size_t count) {
    Travellers known, travellers;
    std::ifstream file(TravellersFile(restaurant));
    for (Traveller traveller;
         file >> traveller.Saved.Coins >> traveller.Saved.BlogXp >> traveller.Difficulty;)
        known.push_back(traveller);
    for (size_t i = 0; i < count; ++i)
        travellers.push_back(known.size() < People.size() ? Traveller() : known[i % known.size()]);
    return travellers;
}

static void Draw(const Restaurant& restaurant, const std::vector<Journey>& journeys) {
    std::vector<CurvePoint> points;
    for (const Zadodir::LevelInfo& level : restaurant.Kitchen.Levels) {
        CurvePoint& point = points.emplace_back(CurvePoint{level.DifficultyGrade >= DifficultyGrade::Hard});
        for (size_t skill = 0; skill < Skills; ++skill)
            point.Won[skill] = Visits(journeys, skill, static_cast<int>(points.size()) - 1).Within(1);
    }
    const std::string picture = "tests/out/balance-" + restaurant.Name + ".png";
    ShareOut(1, [&]() -> Work { return [&](size_t) { DrawCurves(points, picture); }; });
    std::printf("The curves are in %s\n", picture.c_str());
}

static void CheckRestaurant(const std::string& name, Travellers& travellers) {
    std::printf("---- %s\n", name.c_str());
    const Restaurant restaurant = RestaurantOf(name);
    const int last = static_cast<int>(restaurant.Kitchen.Levels.size()) - 1;
    const bool isKnown = travellers[0].Difficulty >= 0;
    const std::vector<Journey> journeys = Travel(restaurant, travellers, 0, last);
    CheckLevels(restaurant, journeys, 0, last, isKnown);
    CheckCoins(journeys, 0, last);
    CheckWhatIsLeft(travellers);
    Keep(name, travellers);
    Draw(restaurant, journeys);
    std::printf("%d faults so far\n\n", Faults);
    std::fflush(stdout);
}

int main(int count, char** words) try {
    const std::string only = count > 1 ? words[1] : "";
    if (only == "strike") return CheckStrikes(count > 2 ? words[2] : "") > 0;
    std::array<int, 3> numbers{24, 0, 0};
    for (int i = 2; i < count; ++i)
        if (i > 4 || !Engine::TryParse(words[i], numbers[static_cast<size_t>(i - 2)]))
            throw Engine::Error("balance [RESTAURANT [PEOPLE [FIRST LAST]]]");
    const size_t people = static_cast<size_t>(std::max(numbers[0], 1)) * People.size();
    Travellers travellers(people);
    std::string before;
    for (const Zadodir::RestaurantInfo& restaurant : Defs().Restaurants) {
        if (!before.empty() && restaurant.Name == only) travellers = TravellersFrom(before, people);
        if (numbers[2] > 0 && restaurant.Name == only) {
            const int first = numbers[1] - 1, last = numbers[2] - 1;
            const bool isKnown = travellers[0].Difficulty >= 0;
            CheckLevels(RestaurantOf(only), Travel(RestaurantOf(only), travellers, first, last), first, last,
                        isKnown);
            return Faults > 0;
        }
        if ((only.empty() || restaurant.Name == only) &&
            !RestaurantOf(restaurant.Name).Kitchen.Levels.empty())
            CheckRestaurant(restaurant.Name, travellers);
        before = restaurant.Name;
    }
    if (only.empty()) Faults += CheckStrikes();
    return Faults > 0;
} catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
}
