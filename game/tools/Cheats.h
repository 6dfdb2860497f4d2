// What somebody who works on the game can do to it, on the testers' panel or in a scenario. Where a scene lacks what it
// takes, nothing happens, and the answer is false.
#pragma once

#include <cstdint>
#include <string>

namespace Zadodir {

enum class BoosterType : int32_t;
enum class CurrencyType : int32_t;

struct Cheats {
    static void ChangeEnergy(int32_t amount);  // less than nothing takes it
    static void AddCurrency(CurrencyType type, int32_t amount);
    static void AddBoosterParts(BoosterType type, int32_t parts);
    static bool AddStars(int32_t amount);  // in the room where they count
    static bool AddSubscribersProgress(int32_t count);
    static void SetTutorialsEnabled(bool enabled);
    // All its levels are won, with what they earn and unlock.
    static void CompleteEpisode(const std::string& name);
};

}  // namespace Zadodir
