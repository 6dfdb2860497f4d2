#include "tests/balance/Strikes.h"

#include <cmath>
#include <cstdio>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "framework/serializer/CustomXmlParser.h"
#include "game/meta/events/strike/StrikeEventConfig.h"
#include "tests/balance/People.h"
#include "tests/balance/Workers.h"
#include "tests/support/CookingGame.h"

static constexpr std::array WhoTries{Good, Average, Beginner};
static constexpr int CooksARound = 96;
static constexpr const char* ConfigPath = "Events/StrikeEventConfig.xml";
static constexpr float Tolerance = 0.1f;

namespace {

struct Attempt {
    int Round = 0;
    float Pace = 0;
    bool Won = false;
    float Seconds = 0, Coins = 0;
};

// Each round is played at paces from a good player's on a quick day to a beginner's on a slow day.
std::vector<Attempt> CooksFor(int rounds) {
    const float quickest = std::log(People[Good].Pace) - 2 * People[Good].Form;
    const float slowest = std::log(People[Beginner].Pace) + 2 * People[Beginner].Form;
    std::vector<Attempt> cooks;
    for (int round = 0; round < rounds; ++round)
        for (int i = 0; i < CooksARound; ++i)
            cooks.push_back({.Round = round,
                             .Pace = std::exp(std::lerp(quickest, slowest,
                                                        (static_cast<float>(i) + 0.5f) / CooksARound))});
    return cooks;
}

std::vector<Attempt> PlayAll(const std::string& rounds, const std::string& config,
                             const std::vector<Attempt>& attempts) {
    const SharedRecords<Attempt> played(attempts.size());
    std::ranges::copy(attempts, played.All.begin());
    ShareOut(CooksARound, [&]() -> Work {
        // Takes the rounds from content/configs/, not from the last build.
        auto kitchen = std::make_shared<CookingGame>(rounds, [&] {
            Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/" + std::string(ConfigPath),
                                        config);
        });
        return [&, kitchen](size_t cook) {
            for (size_t i = cook; i < played.All.size(); i += CooksARound) {
                Attempt& attempt = played.All[i];
                const Engine::Random chance(i + 1);
                const auto result = kitchen->Play(attempt.Round, People[Good].With(attempt.Pace));
                if (!result.IsOver)
                    throw Engine::Error(Engine::Format("Round {0} never ends", attempt.Round + 1));
                attempt.Won = result.Won;
                attempt.Seconds = result.Seconds;
                attempt.Coins = static_cast<float>(result.Money);
            }
        };
    });
    return {played.All.begin(), played.All.end()};
}

// The results that a person can expect of a round, averaged over quick and slow games.
struct Chances {
    float Wins = 0;
    float Doubt = 0;  // the standard error of Wins
    float Seconds = 0, Coins = 0;
};
Chances ChancesOf(const Person& person, int round, const std::vector<Attempt>& attempts) {
    float all = 0, squares = 0, won = 0, seconds = 0, coins = 0;
    for (const Attempt& attempt : attempts) {
        if (attempt.Round != round) continue;
        const float off = std::log(attempt.Pace / person.Pace) / person.Form;
        const float weight = std::exp(-off * off / 2);
        all += weight;
        squares += weight * weight;
        seconds += weight * attempt.Seconds;
        coins += weight * attempt.Coins;
        if (attempt.Won) won += weight;
    }
    const float likely = (won + 1) / (all + 2);  // between 0 and 1, so that Doubt is never 0
    return {.Wins = won / all,
            .Doubt = std::sqrt(squares * likely * (1 - likely)) / all,
            .Seconds = seconds / all,
            .Coins = coins / all};
}

}  // namespace

int CheckStrikes(const std::string& only) {
    const std::string path = "content/configs/" + std::string(ConfigPath), text = Engine::ReadFile(path);
    Zadodir::StrikeEventConfig config;
    Tarvik::CustomXmlParser::ParseConfig(config, Engine::XmlDocument::Parse(text, path));

    int faults = 0;
    for (const Zadodir::StrikeBalanceInfo& balance : config.Balances) {
        if (!only.empty() && balance.Id != only) continue;
        std::printf("---- The strike event \"%s\": rounds won at the first try, in %%\n", balance.Id.c_str());
        const auto rounds = static_cast<int>(std::min(balance.Levels.size(), RoundsWon.size()));
        const std::vector<Attempt> attempts =
            PlayAll(balance.StrikeEpisodeName + "/" + balance.Id, text, CooksFor(rounds));

        std::array<float, WhoTries.size()> chain{1, 1, 1};
        for (int round = 0; round < rounds; ++round) {
            std::printf("%2d", round + 1);
            float tooEasy = 0, doubt = 0, seconds = 0, coins = 0;
            for (size_t skill = 0; skill < WhoTries.size(); ++skill) {
                const Chances chances = ChancesOf(People[WhoTries[skill]], round, attempts);
                chain[skill] *= chances.Wins;
                seconds += chances.Seconds / static_cast<float>(WhoTries.size());
                coins += chances.Coins / static_cast<float>(WhoTries.size());
                doubt += chances.Doubt / static_cast<float>(WhoTries.size());
                tooEasy += (chances.Wins - RoundsWon[static_cast<size_t>(round)][WhoTries[skill]]) /
                           static_cast<float>(WhoTries.size());
                std::printf(" %4.0f", std::round(static_cast<double>(chances.Wins) * 100));
            }
            const bool isFine = std::abs(tooEasy) <= Tolerance + 2 * doubt;
            faults += !isFine;
            std::printf("   %3.0f s %4.0f coins%s\n", static_cast<double>(seconds),
                        static_cast<double>(coins), isFine ? "" : "  <- WRONG");
        }
        std::printf("All in a row:");
        for (const float wins : chain) std::printf(" %.0f", static_cast<double>(wins) * 100);
        std::printf("\n\n");
        std::fflush(stdout);
    }
    return faults;
}
