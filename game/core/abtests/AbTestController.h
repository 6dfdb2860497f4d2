// Puts the player into groups of the running A/B tests, and lets these groups change the game's configs.
#pragma once

#include "framework/app/AsyncUpdater.h"
#include "game/core/abtests/AbTestConfig.h"
#include "game/core/state/BaseStateController.h"

namespace Zadodir {

class AbTestControllerState final : public BaseState {
public:
    Engine::OrderedMap<std::string, std::string> ActiveTests;  // each with the player's group
    // Groups that change configs, in the order in which they apply. A persistent group stays when its test has ended.
    std::vector<std::string> Groups;

    static void Describe(Engine::Fields<AbTestControllerState>& f);
};

class AbTestController final : public StateControllerOf<AbTestControllerState, BaseState> {
public:
    static constexpr float UpdateInterval = 10;  // seconds between two checks
    static constexpr std::string_view TestIdKey = "test_id";

    explicit AbTestController(GameState& owner);

    // The id that determines the player's groups: made from the device's id, or one that testers have set.
    std::string Id() const;
    std::string TestId() const;
    const Engine::OrderedMap<std::string, std::string>& ActiveTests() const { return State->ActiveTests; }

    // For the testers' panel. Empty unless tests are enabled and the player takes part in one that the config
    // lists.
    std::vector<std::string> ActiveTestNames() const;
    std::string ActiveTestGroups() const;
    std::string ConfigVariants() const;
    std::string AllGroupNames() const;  // the saved `Groups`, also while no test runs

    bool IsTestingEnabled() const;
    bool HasActiveTest() const;
    bool IsTestingEnabledAndSet() const { return IsTestingEnabled() && HasActiveTest(); }

    // The pointers stay valid until the config is refreshed.
    const AbTestInfo* GetTestInfo(std::string_view testName) const;
    bool HasTest(std::string_view testName) const { return GetTestInfo(testName); }
    // Null if the group is unknown or disabled.
    const AbTestOverrideGroupInfo* GetOverrideGroupInfo(const std::string& groupName) const;
    bool IsGroupPersist(const std::string& groupName) const;
    std::string TryGetActiveTestName(std::string_view groupName) const;
    bool IsAllowedTimeForTest(std::string_view testName) const;
    bool IsAllowedTimeForTest(const AbTestInfo& testInfo) const;

    // ---- For the loader of configs; an empty variant means none.
    std::string TryReplaceConfigVariant(std::string_view configName, std::string_view variant) const;
    bool CheckNeedUnload(std::string_view configName, std::string_view variant) const;
    void TryOverrideConfig(Engine::XmlNode node, std::string_view configName,
                           std::string_view configVariant) const;

    // Starts, ends and migrates the player's tests. After a change, all controllers refresh their configs.
    void CheckCurrentActiveTests();

    // ---- For testers
    // In production, only `Cheat_ForceUpdateCurrentTests` works. After a change of the group, the caller must
    // refresh the configs.
    void Cheat_UpdateTestId();
    void Cheat_RemoveTestId();
    void Cheat_ForceUpdateCurrentTests();
    // Moves the player to the test's next group.
    bool Cheat_TryChangeActiveTestGroup(const std::string& testName);
    bool Cheat_TryChangeActiveTestGroup(const std::string& testName, const std::string& groupName);

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override;
    void Reset() override;

private:
    bool TryMigrateFromDisabledGroups();
    bool TryMigrate(size_t place, const std::string& testName);
    bool TryRemoveFromDisabledGroups();
    bool TryRemoveFromAbTest(const std::string& testName);
    bool TryStartTest(const AbTestInfo& testInfo, int maxLevelIndex);
    const AbTestGroupInfo* CalculateCurrentTestGroup(const AbTestInfo& testInfo) const;
    void AddToUserGroup(const std::string& name);
    void RemoveFromUserGroup(std::string_view name);
    void ChangeGroup(const std::string& testName, const std::string& groupName);
    template <class Visit>
    void ForEachGroup(const Visit& visit) const;

    std::shared_ptr<const AbTestConfig> _config;
    std::unique_ptr<Tarvik::IntervalAsyncUpdater> _intervalAsyncUpdater;
};

}  // namespace Zadodir
