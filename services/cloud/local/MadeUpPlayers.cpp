#include "services/cloud/local/MadeUpPlayers.h"

#include <random>

#include "engine/core/Text.h"
#include "framework/utils/HashUtils.h"

namespace Services {

using Engine::Json;

static constexpr const char* Avatars[] = {"mirvette", "benvik",  "rosa", "torvin", "pia",
                                          "ilsa",     "odo",     "yuna", "cat",    "fox",
                                          "panda",    "unicorn", "crab", "penguin"};
static constexpr const char* Frames[] = {"empty",  "empty",   "empty",   "leaves", "tablecloth",
                                         "hearts", "rainbow", "sunrise", "shells"};

class Chance {
public:
    explicit Chance(const std::string& of) : _random(Tarvik::HashUtils::Crc32String(of)) {
        _random.discard(3);
    }
    int64_t Below(int64_t count) { return static_cast<int64_t>(_random()) % count; }
    double Between(double least, double most) {
        return least + (most - least) * static_cast<double>(Below(1000)) / 1000;
    }
    template <class Names>
    auto Of(const Names& names) {
        return names[Below(std::size(names))];
    }

private:
    std::minstd_rand _random;
};

// Returns the share of a player's final score that is reached when the share `progress` of the contest is
// over.
static double PlayedUntil(double progress, double days, Chance chance) {
    static constexpr double TimesADay = 4;
    const bool isLate = chance.Below(3) == 0, givesUp = chance.Below(4) == 0;
    const double begin = isLate ? chance.Between(0.05, 0.3) : 0, end = givesUp ? chance.Between(0.5, 0.9) : 1;
    const auto times = static_cast<int64_t>(std::clamp(days * TimesADay, 6.0, 100.0));
    double played = 0, all = 0;
    for (int64_t i = 0; i < times; ++i) {
        const double when = (static_cast<double>(i) + chance.Between(0, 1)) / static_cast<double>(times),
                     won = chance.Between(0.3, 1);
        if (progress >= begin + (end - begin) * when) played += won;
        all += won;
    }
    return played / all;
}

std::vector<Json> MadeUpPlayers(const Contest& contest, int64_t now) {
    static constexpr double Worst = 0.05;  // the last player has about this share of the best one's skill
    static constexpr int64_t FirstNames = 30, Names = FirstNames * 25;  // as many as the game can translate
    static constexpr int64_t NextName = 367;  // has no common factor with `Names`, so that no name repeats
    const auto length = static_cast<double>(std::max<int64_t>(contest.End - contest.Start, 1));
    const std::string name = Engine::Format("{0}_{1}", contest.Board, contest.Start / 1000);
    Chance ofAll(name);
    const double best = static_cast<double>(contest.BestScore) * ofAll.Between(0.85, 1.1),
                 slope = ofAll.Between(1.6, 2.4);
    const int64_t firstName = ofAll.Below(Names);

    std::vector<Json> players;
    for (int64_t i = 0; i < contest.Places - contest.Taken; ++i) {
        Chance chance(Engine::Format("{0}_{1}", name, i));
        const double place = static_cast<double>(i) / static_cast<double>(contest.Places);
        const double skill = (Worst + (1 - Worst) * std::pow(1 - place, slope)) * chance.Between(0.9, 1);
        const double played = PlayedUntil(static_cast<double>(now - contest.Start) / length,
                                          length / (24 * 3600 * 1000), chance);
        const auto score = static_cast<int64_t>(std::ceil(best * skill * played));
        const int64_t called = (firstName + i * NextName) % Names;
        Json player;
        player["playerId"] = Engine::Format("guest_{0}_{1}", name, i);
        player["name"] = Engine::Format("stdname_{0}_{1}", called % FirstNames, called / FirstNames);
        player["pictureUrl"] =
            Engine::Format("Default;{0};;Default;{1}", chance.Of(Avatars), chance.Of(Frames));
        player["score"] = score;
        player["summaryFriendData"]["level"] = chance.Below(120);
        player["summaryFriendData"]["daily_crown"] = chance.Below(5) - 1;
        player["summaryFriendData"]["tournament_last_rank"] = chance.Below(31);
        player["summaryFriendData"]["clan"] = "";
        if (score >= std::max<int64_t>(contest.LeastScore, 1)) players.push_back(player);
    }
    return players;
}

}  // namespace Services
