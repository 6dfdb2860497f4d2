#include "tests/balance/Strikes.h"

#include <cmath>
#include <cstdio>
#include <fstream>

#include "engine/platform/XmlDocument.h"
#include "framework/serializer/CustomXmlParser.h"
#include "game/meta/events/strike/StrikeEventConfig.h"
#include "tests/balance/Curves.h"

static constexpr int CooksARound = 96;
static constexpr float Tolerance = 0.1f;

// Somebody average gets the prize in three evenings, and the last rounds are something to be proud of.
static constexpr float Wanted[][3] = {{0.99f, 0.95f, 0.85f},
                                      {0.98f, 0.9f, 0.75f},
                                      {0.96f, 0.84f, 0.65f},
                                      {0.92f, 0.75f, 0.5f},
                                      {0.85f, 0.6f, 0.33f}};

int CheckStrikes() {
    const std::string path = "content/configs/Events/StrikeEventConfig.xml";
    std::ifstream file(path);
    const std::string text((std::istreambuf_iterator<char>(file)), {});
    Zadodir::StrikeEventConfig config;
    Tarvik::CustomXmlParser::ParseConfig(config, Engine::XmlDocument::Parse(text, path));

    int faults = 0;
    for (const Zadodir::StrikeBalanceInfo& balance : config.Balances) {
        std::printf("---- The strike event \"%s\": rounds won at the first try, in %%\n", balance.Id.c_str());
        std::vector<Attempt> plan;
        const auto rounds = static_cast<int>(std::min(balance.Levels.size(), std::size(Wanted)));
        for (int round = 0; round < rounds; ++round)
            std::ranges::copy(Cooks(round, CooksARound), std::back_inserter(plan));
        plan = PlayAll(balance.StrikeEpisodeName + "/" + balance.Id, plan);

        std::array<float, Skills.size()> chain{1, 1, 1};
        for (int round = 0; round < rounds; ++round) {
            std::printf("%2d", round + 1);
            float tooEasy = 0, doubt = 0, seconds = 0;
            for (size_t skill = 0; skill < Skills.size(); ++skill) {
                const Chances chances = ChancesOf(Skills[skill], OfLevel(round, plan));
                chain[skill] *= chances.Wins;
                seconds += chances.Seconds / static_cast<float>(Skills.size());
                doubt += chances.Doubt / static_cast<float>(Skills.size());
                tooEasy += (chances.Wins - Wanted[round][skill]) / static_cast<float>(Skills.size());
                std::printf(" %4.0f", std::round(static_cast<double>(chances.Wins) * 100));
            }
            const bool isFine = std::abs(tooEasy) <= Tolerance + 2 * doubt;
            faults += !isFine;
            std::printf("   %3.0f s%s\n", static_cast<double>(seconds), isFine ? "" : "  <- WRONG");
        }
        std::printf("All in a row:");
        for (const float wins : chain) std::printf(" %.0f", static_cast<double>(wins) * 100);
        std::printf("\n\n");
        std::fflush(stdout);
    }
    return faults;
}
