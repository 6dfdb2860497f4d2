// Works out from the device's id which group of a test a player belongs to.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/DateTime.h"
#include "game/core/abtests/AbTestConfig.h"

namespace Zadodir {

struct AbTestUtils {
    static constexpr int IdLength = 32;  // hexadecimal digits

    static std::string GetId();  // made from the device's id
    static std::string GetId(std::string_view deviceId);
    static std::string GenerateTestId();

    // The `length` digits of the id from `startDigit` on, or the last digits if `startDigit` is below 0. Empty if the
    // id is too short.
    static std::string GetCohort(std::string_view id, int startDigit, int length);
    static std::optional<int32_t> TryParseCohortValue(std::string_view cohort);
    // The first group whose range holds the cohort. `groups` must be sorted by their ranges.
    static const AbTestGroupInfo* SelectCurrentTestGroup(int32_t cohortValue,
                                                         const std::vector<AbTestGroupInfo>& groups);
    static bool IsTimeValid(Engine::DateTime time) { return time > Engine::DateTime::FromUnix(0); }
};

}  // namespace Zadodir
