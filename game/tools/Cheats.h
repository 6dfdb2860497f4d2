// Cheats for the testers' panel and scenarios. `AddStars` and `AddSubscribersProgress` return false in scenes
// that have no stars or subscribers.
#pragma once

#include <cstdint>
#include <string>

namespace Zadodir {

enum class BoosterType : int32_t;
enum class CurrencyType : int32_t;

struct Cheats {
    static void ChangeEnergy(int32_t amount);
    static void AddCurrency(CurrencyType type, int32_t amount);
    static void AddBoosterParts(BoosterType type, int32_t parts);
    static bool AddStars(int32_t amount);
    static bool AddSubscribersProgress(int32_t count);
    static void SetTutorialsEnabled(bool enabled);
    // Wins all remaining normal levels of the restaurant, with their rewards.
    static void CompleteEpisode(const std::string& name);
};

}  // namespace Zadodir
