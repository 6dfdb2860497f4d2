// Which player belongs to which group of a test: everything is worked out from the device's id.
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

    static std::string GetId();  // the same for ever on one device
    static std::string GetId(std::string_view deviceId);
    static std::string GenerateTestId();  // by chance

    // Some digits of the id; empty when it doesn't have them. A start below 0 means the last ones.
    static std::string GetCohort(std::string_view id, int startDigit, int length);
    static std::optional<int32_t> TryParseCohortValue(std::string_view cohort);
    // The first whose range holds the cohort. A range never begins before the end of the one above it.
    static const AbTestGroupInfo* SelectCurrentTestGroup(int32_t cohortValue,
                                                         const std::vector<AbTestGroupInfo>& groups);
    static bool IsTimeValid(Engine::DateTime time) { return time > Engine::DateTime::FromUnix(0); }
};

}  // namespace Zadodir
