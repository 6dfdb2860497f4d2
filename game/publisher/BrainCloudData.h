// The record that the publisher keeps for a player: the ids in the cloud, and the adverts that are left for
// each kind of reward.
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

    // The adverts that are left, and the times for filling them up, written by `WritePeriodEnd`.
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

    std::string ToJson() const;
    // Missing or unreadable values are left unchanged. Returns false and changes nothing if an id is missing.
    bool Restore(const Engine::Json& json);

    static void Describe(Engine::Fields<BrainCloudData>& f);
};

std::string WritePeriodEnd(Engine::DateTime end);
// Also reads some other formats, such as "3/8/2026 9:05:03 PM".
bool ReadPeriodEnd(std::string_view text, Engine::DateTime& end);

// True if `end` lies before `now`, is empty or can't be read.
bool IsProcessTimeOut(Engine::DateTime now, std::string_view end);
inline constexpr int64_t ProcessPeriod = 3 * Engine::TicksPerHour;
// The number of complete periods of three hours after `since`; 0 for an empty text, 1 for an unreadable one.
int32_t IsProcessTimeOutHour(Engine::DateTime now, std::string_view since);

}  // namespace Zadodir
