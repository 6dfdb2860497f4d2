// A/B tests, which give groups of players different tuning: who is in which group, and what a group changes.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/configs/IConfig.h"

namespace Zadodir {

// A group of the players whose cohort, a part of their id, is at least `CohortMinValue` and at most
// `CohortMaxValue`. Cohorts are hexadecimal numbers.
struct AbTestGroupInfo {
    std::string Name;
    std::string CohortMinValue, CohortMaxValue;

    static void Describe(Engine::Fields<AbTestGroupInfo>& f);
};

struct AbTestInfo {
    std::string Name;
    bool Enabled = false;
    int32_t MaxUserLevel = INT32_MAX;  // players who have finished more levels don't enter
    // The player's cohort in this test consists of `Length` digits of `AbTestController::Id()`, from
    // `StartDigit` on. If `StartDigit` is below 0, the last digits are taken.
    int32_t StartDigit = -1;
    int32_t Length = 1;
    Engine::DateTime StartTime = Engine::DateTime::FromUnix(0);  // 1970 means that no time is set
    Engine::DateTime EndTime = Engine::DateTime::FromUnix(0);
    std::vector<AbTestGroupInfo> Groups;  // lowest range first

    static void Describe(Engine::Fields<AbTestInfo>& f);
};

// Moves players from a group that is switched off to another group.
struct AbTestMigrationInfo {
    std::string OldTestName, OldGroupName;
    std::string NewTestName, NewGroupName;

    static void Describe(Engine::Fields<AbTestMigrationInfo>& f);
};

struct AbTestOverrideGroupOverrideInfo {
    std::string ConfigName;
    std::string ConfigVariant;
    std::string Selector;  // XPath from the file's root, which may be named too: "root/levels/level/@time"
    std::string Value;

    static void Describe(Engine::Fields<AbTestOverrideGroupOverrideInfo>& f);
};

struct AbTestConfigReplacementInfo {
    std::string ConfigName;
    std::string OldVariant, NewVariant;

    static void Describe(Engine::Fields<AbTestConfigReplacementInfo>& f);
};

struct AbTestOverrideGroupInfo {
    bool Enabled = true;
    bool Persist = false;  // still applies when the player's test has ended
    std::vector<AbTestOverrideGroupOverrideInfo> Overrides;
    std::vector<AbTestConfigReplacementInfo> ConfigReplacements;

    static void Describe(Engine::Fields<AbTestOverrideGroupInfo>& f);
};

struct AbTestOverrideInfo {
    Engine::OrderedMap<std::string, AbTestOverrideGroupInfo> Groups;

    static void Describe(Engine::Fields<AbTestOverrideInfo>& f);
};

struct AbTestConfig final : Tarvik::Config<AbTestConfig> {
    std::vector<AbTestMigrationInfo> MigrationInfos;
    std::vector<AbTestInfo> TestInfos;
    std::optional<AbTestOverrideInfo> Overrides;

    static void Describe(Engine::Fields<AbTestConfig>& f);
};

}  // namespace Zadodir
