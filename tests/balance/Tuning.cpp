#include "tests/balance/Tuning.h"

#include <cstdio>
#include <fstream>
#include <regex>

#include "engine/core/Text.h"
#include "engine/data/Type.h"
#include "tests/support/ShippedKitchen.h"

using Zadodir::DifficultyGrade;

Stretch StretchOf(const std::string& restaurant, size_t level, size_t levels) {
    if (level + 1 == levels) return Stretch::Last;
    return restaurant == "Daybreak" && level < LevelsOfFirstHour ? Stretch::FirstHour : Stretch::Middle;
}

std::array<float, 3> WantedWins(DifficultyGrade grade, Stretch stretch) {
    const bool isBeginning = stretch == Stretch::FirstHour;
    if (stretch == Stretch::Last) return {0.6f, 0.25f, 0.08f};
    if (grade >= DifficultyGrade::Hard)
        return isBeginning ? std::array{0.85f, 0.55f, 0.25f} : std::array{0.75f, 0.4f, 0.15f};
    if (grade == DifficultyGrade::Normal)
        return isBeginning ? std::array{0.97f, 0.85f, 0.62f} : std::array{0.95f, 0.75f, 0.5f};
    return {0.99f, 0.93f, 0.8f};
}

namespace {

// The tags of a level and its target in the config's text, with the number that decides how hard it is. For coins and
// against the clock that is the goal, and otherwise how long guests wait: they come one close after the other anyway.
struct LevelTag {
    LevelTag(std::string text, Stretch stretch) : Text(std::move(text)) {
        const std::string grade = Get("difficulty_grade", "Normal");
        Wanted = WantedWins(grade == "Easy"     ? DifficultyGrade::Easy
                            : grade == "Normal" ? DifficultyGrade::Normal
                                                : DifficultyGrade::Hard,
                            stretch);
        HasGoal = !Get("time", "").empty() || Get("type", "") == "money";
        // Quick people reach such a goal long before the end, so it is as high as all others can bear.
        if (HasGoal)
            for (float& wins : Wanted) wins -= Ambition;
        IsFixed = grade == "Easy" && !HasGoal;  // nobody minds that they are easier
        const std::string value = Get(Name(), "");
        if (value.empty()) throw Engine::Error(Engine::Format("It has no \"{0}\": {1}", Name(), Text));
        Value = std::stof(value);
    }

    const char* Name() const { return HasGoal ? "count" : "wait"; }
    std::string Get(const std::string& name, const std::string& otherwise) const {
        std::smatch found;
        const std::regex attribute(" " + name + "=\"([^\"]*)\"");
        return std::regex_search(Text, found, attribute) ? found[1].str() : otherwise;
    }

    // By as much as the cooks won too often.
    void MakeHarder(float tooEasy, float step) {
        if (IsFixed) return;
        Value = HasGoal ? Value * (1 + 0.6f * step * tooEasy)
                        : std::clamp(Value * (1 - step * tooEasy), LeastPatience, MostPatience);
        Write(Value);
    }
    void Write(float value) {
        if (IsFixed) return;
        const std::string written = Engine::Format(HasGoal ? "{0:0}" : "{0:0.0}s", value);
        Text = std::regex_replace(Text, std::regex(" " + std::string(Name()) + "=\"[^\"]*\""),
                                  " " + std::string(Name()) + "=\"" + written + "\"");
    }

    static constexpr float Ambition = 0.05f;
    static constexpr float LeastPatience = 10, MostPatience = 60;  // seconds
    std::string Text;
    std::array<float, 3> Wanted;
    bool HasGoal, IsFixed;
    float Value, Sum = 0;
};

}  // namespace

void TuneLevels(const std::string& restaurant, const std::string& configFile, int rounds) {
    std::ifstream file(configFile);
    const std::string config((std::istreambuf_iterator<char>(file)), {});
    const std::regex start("(<level [^>]*[^/]>\\s*<target[^>]*)>");
    std::vector<LevelTag> levels;
    const std::sregex_iterator first(config.begin(), config.end(), start), end;
    const auto count = static_cast<size_t>(std::distance(first, end));
    for (auto found = first; found != end; ++found)
        levels.emplace_back((*found)[1].str(), StretchOf(restaurant, levels.size(), count));
    if (levels.empty()) throw Engine::Error("There are no levels in " + configFile);

    const auto text = [&] {
        std::string changed;
        auto rest = config.begin();
        std::smatch found;
        for (const LevelTag& level : levels) {
            std::regex_search(rest, config.end(), found, start);
            changed.append(rest, found[1].first).append(level.Text);
            rest = found[1].second;
        }
        return changed.append(rest, config.end());
    };
    int counted = 0;
    for (int round = 1; round <= rounds; ++round) {
        const bool counts = round > rounds / 2;  // before, they are on their way
        std::vector<Attempt> plan;
        for (int level = 0; level < static_cast<int>(levels.size()); ++level)
            if (!levels[static_cast<size_t>(level)].IsFixed)
                std::ranges::copy(Cooks(level, round == 1 || counts ? 48 : 24), std::back_inserter(plan));
        if (plan.empty()) break;
        const std::string changed = text();
        plan = PlayAll(restaurant, plan, [&] {
            Engine::AssetFiles::AddText(Engine::Assets::Current(),
                                        "Configs/Balance/KitchenBalanceConfig_" + restaurant + ".xml",
                                        changed);
        });
        counted += counts;
        float off = 0;
        for (size_t i = 0; i < levels.size(); ++i) {
            if (levels[i].IsFixed) continue;
            const std::vector<Attempt> own = OfLevel(static_cast<int>(i), plan);
            float tooEasy = 0;
            std::printf("%2zu %6.2f", i + 1, static_cast<double>(levels[i].Value));
            for (size_t skill = 0; skill < Skills.size(); ++skill) {
                const float wins = ChancesOf(Skills[skill], own).Wins;
                tooEasy += (wins - levels[i].Wanted[skill]) / static_cast<float>(Skills.size());
                std::printf(" %4.0f", static_cast<double>(wins * 100));
            }
            std::printf("   %+.0f\n", static_cast<double>(tooEasy * 100));
            if (round == 1 && std::abs(tooEasy) < 0.06f) {  // it stays as it is
                levels[i].IsFixed = true;
                continue;
            }
            off += std::abs(tooEasy) / static_cast<float>(levels.size());
            levels[i].MakeHarder(tooEasy, round <= 2 ? 0.7f : counts ? 0.3f : 0.5f);
            if (counts) levels[i].Sum += levels[i].Value;
        }
        std::printf("round %d: %.1f points off\n", round, static_cast<double>(off * 100));
        std::fflush(stdout);
    }
    for (LevelTag& level : levels)
        if (counted > 0) level.Write(level.Sum / static_cast<float>(counted));
    std::ofstream(configFile) << text();
}
