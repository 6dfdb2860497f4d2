#include "tests/balance/Rhythm.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "tests/balance/Tuning.h"

static constexpr int LeastGames = 16, GamesOfAll = 320;  // of a level and of a restaurant, for each cook

static constexpr float LastThird = 2 / 3.f;

// The first levels teach, and the counter fills up slowly. In the whole first hour everybody is to get through, so that the
// goal comes a little sooner.
static Rhythm WantedIn(const std::string& restaurant, size_t level) {
    const size_t taught = restaurant == "Daybreak" ? level : 100;
    if (taught < 2) return {};
    if (taught < 5) return {.Wanted = {0.95f, 0.7f, 0}, .GoalWantedAt = 0.6f};
    return {.Wanted = {0.95f, 0.7f, 0.4f}, .GoalWantedAt = taught < LevelsOfFirstHour ? 0.6f : LastThird};
}

bool Rhythm::IsLively() const {
    return GoalAt + 3 * GoalDoubt >= GoalWantedAt &&
           std::ranges::equal(Waiting, Wanted, std::ranges::greater_equal());
}

std::vector<Rhythm> MeasureRhythm(const std::string& restaurant, size_t levels, float pace, bool plansAhead) {
    const int games = std::max(LeastGames, GamesOfAll / static_cast<int>(levels));
    std::vector<Attempt> plan;
    for (size_t level = 0; level < levels; ++level)
        for (int game = 0; game < 2 * games; ++game)
            plan.push_back({.Level = static_cast<int>(level),
                            .Pace = pace,
                            .Gathers = game >= games,
                            .PlansAhead = plansAhead});
    plan = PlayAll(restaurant, plan);

    std::vector<Rhythm> rhythms(levels);
    for (size_t level = 0; level < levels; ++level) {
        Rhythm& rhythm = rhythms[level] = WantedIn(restaurant, level);
        float service = 0, squares = 0;
        for (const Attempt& game : OfLevel(static_cast<int>(level), plan)) {
            (game.Gathers ? rhythm.Gatherer : rhythm.Quick) +=
                static_cast<float>(game.Money) / static_cast<float>(games);
            if (game.Gathers) continue;
            service += game.Service;
            rhythm.Seconds += game.Seconds / static_cast<float>(games);
            rhythm.LongestPause += game.LongestPause / static_cast<float>(games);
            rhythm.Idle += game.Idle / static_cast<float>(games);
            const float goalAt = game.GoalSeconds / game.Seconds;
            rhythm.GoalAt += goalAt / static_cast<float>(games);
            squares += goalAt * goalAt / static_cast<float>(games);
            for (size_t i = 0; i < game.Waiting.size(); ++i) rhythm.Waiting[i] += game.Waiting[i];
        }
        for (float& part : rhythm.Waiting) part /= service;
        rhythm.GoalDoubt =
            std::sqrt(std::max(squares - rhythm.GoalAt * rhythm.GoalAt, 0.f) / static_cast<float>(games));
    }
    return rhythms;
}

float CoinsOf(float Rhythm::*cook, const std::vector<Rhythm>& levels) {
    return std::accumulate(levels.begin(), levels.end(), 0.0f,
                           [cook](float sum, const Rhythm& level) { return sum + level.*cook; });
}
