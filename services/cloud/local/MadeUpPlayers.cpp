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

std::vector<Json> MadeUpPlayers(const std::string& board, int64_t count, double bestScore, double progress) {
    std::vector<Json> players;
    for (int64_t i = 0; i < count; ++i) {
        std::minstd_rand chance(Tarvik::HashUtils::Crc32String(board + Engine::ToText(i)));
        chance.discard(3);  // the first draws of neighbours are alike
        const auto draw = [&](auto& names) { return names[chance() % std::size(names)]; };
        // Some play every evening, others begin late or stop early.
        const double skill = std::pow(1 - static_cast<double>(i) / static_cast<double>(count), 1.5);
        const double begin = chance() % 30 / 100.0, end = 1 - chance() % 30 / 100.0;
        const double played = std::clamp((progress - begin) / (end - begin), 0.0, 1.0);
        Json player;
        player["playerId"] = Engine::Format("guest_{0}_{1}", board, i);
        player["name"] = Engine::Format("stdname_{0}_{1}", chance() % 30, chance() % 25);
        player["pictureUrl"] = Engine::Format("Default;{0};;Default;{1}", draw(Avatars), draw(Frames));
        player["score"] = static_cast<int64_t>(bestScore * (i == 0 ? 1 : skill) * played);
        player["summaryFriendData"]["level"] = static_cast<int64_t>(chance() % 120);
        player["summaryFriendData"]["daily_crown"] = static_cast<int64_t>(chance() % 6);
        player["summaryFriendData"]["tournament_last_rank"] = static_cast<int64_t>(chance() % 31);
        player["summaryFriendData"]["clan"] = "";
        players.push_back(player);
    }
    return players;
}

}  // namespace Services
