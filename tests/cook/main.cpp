// Simulated cooks, a good, an average and a poor one, play every level of a restaurant. Prints one line per game. Fails
// when a level hangs, when the good cook loses or an idle one wins, or when an error is logged.
//
//     cook Daybreak [LEVEL]
//     cook kinds     every kind of level, played by the good cook and an idle one
#include <cstdio>

#include "engine/assets/AssetFiles.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Text.h"
#include "tests/support/CookingGame.h"

using namespace Zadodir;

static constexpr CookSkill Cooks[] = {{"good", 0.35f, 0}, {"average", 0.8f, 0.03f}, {"poor", 1.6f, 0.12f}};

static constexpr std::string_view Kitchen = "Configs/Balance/KitchenBalanceConfig_Daybreak";
static constexpr CookSkill Idle = {"idle", 1, 0, false};

// Daybreak's kitchen with a level for each goal and limit, ended by the clock or by the last guest, with and without a
// list of orders.
static std::string KitchenOfAllKinds() {
    const std::string orders =
        "<order><alias value='FriedEggsAlias00'/></order><order><alias value='ToastAlias00'/></order>"
        "<order><alias value='JuiceAlias'/><alias value='FriedEggsAlias00'/></order>";
    std::string levels;
    for (const std::string& source : {"<orders>" + orders + orders + orders + "</orders>", std::string()})
        for (const char* end : {" time='90s'", ""})
            for (const char* goal : {"'money' count='60'", "'like' count='4'", "'dish' count='6'"})
                for (const char* limit :
                     {"", "<limit type='burn'/>", "<limit type='visitor'/>", "<limit type='trash'/>"})
                    levels += std::string("<level steps='1' wait='30s' spawn='6s'") + end +
                              "><target type=" + goal + ">" + limit + "</target>" + source + "</level>";
    std::string kitchen(Engine::Assets::Current().Find<Engine::TextAsset>(Kitchen)->Text());
    const size_t begin = kitchen.find("<levels>") + 8;
    kitchen.replace(begin, kitchen.find("</levels>") - begin, levels);
    // Opens all upgrades from the start.
    for (size_t at; (at = kitchen.find("open_level=")) != std::string::npos;)
        kitchen.erase(at, kitchen.find('"', at + 12) + 1 - at);
    return kitchen;
}

static bool Tell(const std::string& restaurant, int level, const CookSkill& skill,
                 const SimulatedCook::Result& result) {
    const char* verdict = !result.IsOver ? "HANGS" : result.Won ? "won" : "lost";
    std::printf("%s %2d  %-8s %-5s %5.0f s  %4d coins %3d likes %3d served %3d left %4d taps\n",
                restaurant.c_str(), level, skill.Name, verdict, result.Seconds, result.Money, result.Likes,
                result.Served, result.Left, result.Taps);
    std::fflush(stdout);
    const bool mustWin = skill.Name == Cooks[0].Name, mustLose = skill.Name == Idle.Name;
    return result.IsOver && !(mustWin && !result.Won) && !(mustLose && result.Won);
}

int main(int count, char** words) try {
    if (count < 2) throw Engine::Error("cook RESTAURANT [LEVEL]");
    const bool isOfKinds = words[1] == std::string_view("kinds");
    const std::string restaurant = isOfKinds ? "Daybreak" : words[1];
    int only = 0, faults = 0;
    if (count > 2 && !Engine::TryParse(words[2], only)) throw Engine::Error("The level is a number");
    const auto shipAllKinds = [] {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), std::string(Kitchen) + ".xml",
                                    KitchenOfAllKinds());
    };
    CookingGame game(restaurant, isOfKinds ? std::function<void()>(shipAllKinds) : nullptr);
    const std::vector<CookSkill> cooks =
        isOfKinds ? std::vector{Cooks[0], Idle} : std::vector(std::begin(Cooks), std::end(Cooks));
    const int first = only ? only : 1, last = only ? only : game.Levels();
    bool hangs = false;
    for (int level = first; level <= last && !hangs; ++level)
        for (const CookSkill& skill : cooks) {
            const SimulatedCook::Result result = game.Play(level - 1, skill);
            faults += !Tell(restaurant, level, skill, result);
            hangs = !result.IsOver;
            if (hangs) break;
        }
    for (const Engine::ConsoleLine& line : game.Console.Lines())
        if (line.Level == Engine::ConsoleLevel::Error)
            std::printf("error: %s\n", line.Text.c_str()), ++faults;
    return faults > 0;
} catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
}
