// What the publisher keeps of a player: who they are in the cloud, and how many adverts they may still watch for
// rewards of each kind.
#pragma once

#include <string>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Engine {
class Json;
}

namespace Zadodir {

struct BrainCloudData {
    std::string ProfileId, AnonymousId;

    // How many are left, and when their period ends; see WritePeriodEnd.
    int32_t ShopAdCount = 0;
    std::string ShopAdTime;
    int32_t TaskAdCount = 0;
    std::string TaskAdTime;
    int32_t EnergyAdCount = 0;
    std::string EnergyAdTime;
    int32_t DoubleAdCount = 0;
    std::string DoubleAdTime;
    int32_t UpdateAdCount = 0;
    std::string UpdateAdTime;
    int32_t HardAdCount = 0;
    std::string HardAdTime;
    int32_t SoftAdCount = 0;
    std::string SoftAdTime;
    int32_t SkipByAdCount = 0;
    std::string SkipByAdAdTime;
    int32_t GetX2RewardAdCount = 0;
    std::string GetX2RewardAdTime;
    int32_t RandomAdBoostAdCount = 0;
    std::string RandomAdBoostAdTime;

    std::string ToJson() const;  // without blanks between its parts
    // What is missing or can't be read stays as it is. False, and nothing changes, when the ids are missing.
    bool Restore(const Engine::Json& json);

    static void Describe(Engine::Fields<BrainCloudData>& f);
};

std::string WritePeriodEnd(Engine::DateTime end);
// Also understands what older versions wrote, each in its device's language.
bool ReadPeriodEnd(std::string_view text, Engine::DateTime& end);

// Whether it ended before now. An empty or unreadable one has.
bool IsProcessTimeOut(Engine::DateTime now, std::string_view end);
inline constexpr int64_t ProcessPeriod = 3 * Engine::TicksPerHour;
// Whole periods of three hours since then, 1 for an unreadable time. None before the first has passed altogether.
int32_t IsProcessTimeOutHour(Engine::DateTime now, std::string_view since);

}  // namespace Zadodir
