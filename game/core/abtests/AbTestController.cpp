/*
 * Decides which A/B tests the player takes part in and applies the changes of their groups to
 * configs. The constructor installs a config preprocessor, and PostLoad starts the updater that
 * runs CheckCurrentActiveTests, which migrates or drops disabled groups, ends tests, starts new
 * ones and has configs refreshed if anything changed. Two records are shared by all of this:
 * ActiveTests maps a test to the player's group, and Groups lists the groups whose changes apply.
 * A persistent group can stay in Groups after its test has ended.
 */
#include "game/core/abtests/AbTestController.h"

#include "engine/core/Join.h"
#include "engine/core/Text.h"
#include "engine/platform/Device.h"
#include "framework/app/ProjectContext.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/utils/Collections.h"
#include "game/core/abtests/AbTestUtils.h"
#include "game/core/abtests/ConfigPreprocessor.h"
#include "game/core/configs/Configs.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/messages/AccountEvents.h"

namespace Zadodir {

using Tarvik::AddOnce;
using Tarvik::EventManager;
using Tarvik::IConfigsLoader;
using Tarvik::Log;

namespace {

class AbTestMigrationException final : public Engine::Error {
public:
    explicit AbTestMigrationException(const std::string& why)
        : Error("TryMigrateFromDisabledGroups: " + why) {}
};

class AbTestOverrideException final : public Engine::Error {
public:
    explicit AbTestOverrideException(const std::string& why) : Error("OverrideNodeValue: " + why) {}
};

// Selectors are searched from the root element, so "root/" is left out.
std::string_view WithoutRoot(std::string_view selector) {
    constexpr std::string_view Root = "root/";
    // "Root/levels/level" becomes "levels/level". A selector shorter than the prefix, such as
    // "root" alone, doesn't match and stays whole.
    bool namesRoot = Engine::EqualsIgnoringCase(selector.substr(0, Root.size()), Root);
    return namesRoot ? selector.substr(Root.size()) : selector;
}

void OverrideNodeValue(Engine::XmlNode node, std::string_view selector, std::string_view value) {
    std::string path(WithoutRoot(selector));
    try {
        // The matches are collected before the first is changed, so writing a value can't affect
        // the search. A selector may fit several nodes, and each of them gets the value.
        std::vector<Engine::XmlMatch> found = node.Select(path);
        for (Engine::XmlMatch& match : found) match.SetValue(value);
        if (found.empty())
            Log::TraceException(AbTestOverrideException("can't find node: '" + path + "'"), true);
    } catch (const Engine::Error& failure) {  // a wrong selector must not make the whole config unusable
        Log::TraceException(AbTestOverrideException(failure.what()), true);
    }
}

}  // namespace

void AbTestControllerState::Describe(Engine::Fields<AbTestControllerState>& f) {
    f.Base<BaseState>();
    // Both records are stored, as neither follows from the other: Groups may hold a persistent
    // group whose test is gone from ActiveTests.
    f.Value("ActiveTests", &AbTestControllerState::ActiveTests);
    f.List("Groups", &AbTestControllerState::Groups);
}

// ---- Life

AbTestController::AbTestController(GameState& owner) : StateControllerOf(owner) {
    if (!IConfigsLoader::Exists()) return;
    ConfigPreprocessor preprocessor(this, {"AbTestConfig", "BundleConfig", "VersionConfig"});
    // The loader keeps a copy of the preprocessor, which was given a pointer to this controller,
    // so it must be taken out before the controller is gone. Reset does that.
    IConfigsLoader::Current().SetConfigPreprocessor(
        [preprocessor](auto... file) { return preprocessor.PreprocessConfig(file...); });
}

void AbTestController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
    // Only made here and started in PostLoad, so that the checks don't begin before the player's
    // state is loaded. PostLoad relies on Init having run.
    _intervalAsyncUpdater = std::make_unique<Tarvik::IntervalAsyncUpdater>(
        Engine::Callback<>(this, &AbTestController::CheckCurrentActiveTests), UpdateInterval, true);
}

void AbTestController::TryRefreshConfig() {
    // Without a loader the former config stays. What GetTestInfo and GetOverrideGroupInfo return
    // points into _config, so don't keep it across a refresh.
    if (IConfigsLoader::Exists()) _config = IConfigsLoader::Current().GetLatest<AbTestConfig>();
}

void AbTestController::PostLoad() {
    StateControllerOf::PostLoad();
    _intervalAsyncUpdater->Start();
}

void AbTestController::Reset() {
    StateControllerOf::Reset();
    // GameState::Preload resets the old controllers before it makes new ones, so this removes the
    // old preprocessor and not that of a successor.
    if (IConfigsLoader::Exists()) IConfigsLoader::Current().SetConfigPreprocessor(nullptr);
    _intervalAsyncUpdater.reset();
}

// ---- Questions

std::string AbTestController::Id() const {
    std::string testId = TestId();
    // A test id, if one is set, takes the place of the usual id and so decides the cohorts.
    return testId.empty() ? AbTestUtils::GetId() : testId;
}

std::string AbTestController::TestId() const {
    // In production a stored test id is ignored, not deleted.
    return Configs::IsProd() ? "" : Tarvik::ProjectContextResolver::DeviceStorage().GetString(TestIdKey);
}

bool AbTestController::IsTestingEnabled() const {
    // One enabled test with a name and groups is enough. When this turns false,
    // CheckCurrentActiveTests ends all active tests.
    return _config && Engine::Device::Current().IsRunning &&
           std::ranges::any_of(_config->TestInfos, [](const AbTestInfo& test) {
               return test.Enabled && !test.Name.empty() && !test.Groups.empty();
           });
}

bool AbTestController::HasActiveTest() const {
    return std::ranges::any_of(ActiveTests(), [&](const auto& active) { return HasTest(active.first); });
}

std::vector<std::string> AbTestController::ActiveTestNames() const {
    std::vector<std::string> names;
    if (IsTestingEnabledAndSet())
        for (const auto& [test, group] : ActiveTests()) names.push_back(test);
    return names;
}

std::string AbTestController::ActiveTestGroups() const {
    if (!IsTestingEnabledAndSet()) return "";
    return Engine::Join(ActiveTests(), ", ", [](const auto& active) { return active.second; });
}

std::string AbTestController::AllGroupNames() const {
    return Engine::Join(State->Groups, ", ");
}

template <class Visit>
void AbTestController::ForEachGroup(const Visit& visit) const {
    // Goes in the order of State->Groups and passes over groups that are missing from the config
    // or switched off. The order matters where two groups change the same thing.
    for (const std::string& name : State->Groups)
        if (const AbTestOverrideGroupInfo* group = GetOverrideGroupInfo(name)) visit(*group);
}

std::string AbTestController::ConfigVariants() const {
    std::string text;
    if (IsTestingEnabledAndSet())
        ForEachGroup([&](const AbTestOverrideGroupInfo& group) {
            for (const AbTestConfigReplacementInfo& each : group.ConfigReplacements)
                text += Engine::Format("\n'{0}': old '{1}', new '{2}'", each.ConfigName, each.OldVariant,
                                       each.NewVariant);
        });
    return text;
}

// If two tests have the same name, the first in the config is found.
const AbTestInfo* AbTestController::GetTestInfo(std::string_view testName) const {
    if (_config)
        for (const AbTestInfo& test : _config->TestInfos)
            if (test.Name == testName) return &test;
    return nullptr;
}

const AbTestOverrideGroupInfo* AbTestController::GetOverrideGroupInfo(const std::string& groupName) const {
    if (groupName.empty() || !_config || !_config->Overrides) return nullptr;
    const AbTestOverrideGroupInfo* group = _config->Overrides->Groups.Find(groupName);
    // A group that is switched off looks just like a missing one. That is how its changes stop
    // applying, and how migration and removal recognise it.
    return group && group->Enabled ? group : nullptr;
}

bool AbTestController::IsGroupPersist(const std::string& groupName) const {
    const AbTestOverrideGroupInfo* group = GetOverrideGroupInfo(groupName);
    // A group that is switched off doesn't persist, whatever its flag says.
    return group && group->Persist;
}

std::string AbTestController::TryGetActiveTestName(std::string_view groupName) const {
    // Searches from group back to test. If two tests use the same group name, the first in the map
    // is taken; the result is empty if no active test has the group.
    for (const auto& [test, group] : ActiveTests())
        if (group == groupName) return test;
    return {};
}

bool AbTestController::IsAllowedTimeForTest(std::string_view testName) const {
    const AbTestInfo* test = GetTestInfo(testName);
    return test && IsAllowedTimeForTest(*test);
}

bool AbTestController::IsAllowedTimeForTest(const AbTestInfo& testInfo) const {
    if (!AbTestUtils::IsTimeValid(testInfo.StartTime)) return true;
    Engine::DateTime now = Owner().Get<TimeController>().InterpolatedTime();
    // Both limits are exclusive: with a start at 10:00 and an end at 12:00, neither 10:00 nor
    // 12:00 sharp is allowed. Without an end time the test stays open once it has started.
    return now > testInfo.StartTime &&
           (!AbTestUtils::IsTimeValid(testInfo.EndTime) || now < testInfo.EndTime);
}

// ---- Configs

std::string AbTestController::TryReplaceConfigVariant(std::string_view configName,
                                                      std::string_view variant) const {
    // The first match wins, and its result isn't replaced again: with A to B and B to C
    // configured, A gives B. Without a match the variant comes back unchanged.
    const std::string* replacement = nullptr;
    ForEachGroup([&](const AbTestOverrideGroupInfo& group) {
        for (const AbTestConfigReplacementInfo& each : group.ConfigReplacements)
            if (!replacement && each.ConfigName == configName && each.OldVariant == variant)
                replacement = &each.NewVariant;
    });
    return replacement ? *replacement : std::string(variant);
}

bool AbTestController::CheckNeedUnload(std::string_view configName, std::string_view variant) const {
    // Asks about value overrides only, not about replacements, and matches name and variant as
    // TryOverrideConfig does.
    bool isOverridden = false;
    ForEachGroup([&](const AbTestOverrideGroupInfo& group) {
        for (const AbTestOverrideGroupOverrideInfo& each : group.Overrides)
            isOverridden |= each.ConfigName == configName && each.ConfigVariant == variant;
    });
    return isOverridden;
}

void AbTestController::TryOverrideConfig(Engine::XmlNode node, std::string_view configName,
                                         std::string_view configVariant) const {
    if (!node) return;
    // Changes the node in place, group after group. If two groups set the same value, the later
    // one stands, whereas in TryReplaceConfigVariant the earlier one wins.
    ForEachGroup([&](const AbTestOverrideGroupInfo& group) {
        for (const AbTestOverrideGroupOverrideInfo& each : group.Overrides)
            if (each.ConfigName == configName && each.ConfigVariant == configVariant &&
                !each.Selector.empty())
                OverrideNodeValue(node, each.Selector, each.Value);
    });
}

// ---- Joining and leaving

void AbTestController::CheckCurrentActiveTests() {
    std::shared_ptr<const AbTestConfig> config = _config;  // stays valid if _config is refreshed meanwhile
    if (!config) return;
    // Has to come before the removal, which deletes the same disabled groups from State->Groups
    // and would leave nothing to migrate.
    bool changed = TryMigrateFromDisabledGroups();
    // With |= the call is made even if changed is already true; with || it would be skipped.
    changed |= TryRemoveFromDisabledGroups();

    // Names are gathered first, because TryRemoveFromAbTest erases from the map this loop goes
    // through.
    std::vector<std::string> ended;
    bool isEnabled = IsTestingEnabled();
    for (const auto& [name, group] : ActiveTests()) {
        const AbTestInfo* test = GetTestInfo(name);
        // MaxUserLevel isn't asked here: it limits who may enter, and a player who outgrows it
        // later stays in the test.
        if (!isEnabled || !test || !test->Enabled || !IsAllowedTimeForTest(*test)) ended.push_back(name);
    }
    for (const std::string& name : ended) changed |= TryRemoveFromAbTest(name);

    if (IsTestingEnabled()) {
        int level = Owner().Get<ProgressController>().FinishedLevelsCount();
        for (const AbTestInfo& test : config->TestInfos) changed |= TryStartTest(test, level);
    }
    // Refreshed once, after all changes, since the groups decide which variants and values the
    // configs get.
    if (changed) Owner().TryRefreshConfigs();
}

bool AbTestController::TryStartTest(const AbTestInfo& testInfo, int maxLevelIndex) {
    // The limit is inclusive: with MaxUserLevel 10, a player with 10 finished levels may enter and
    // one with 11 may not.
    if (!testInfo.Enabled || testInfo.MaxUserLevel < maxLevelIndex) return false;
    const AbTestGroupInfo* group = CalculateCurrentTestGroup(testInfo);
    // A player already in the test keeps the group, even if the cohort ranges have changed since.
    if (!group || ActiveTests().Contains(testInfo.Name)) return false;
    // Both records are written before the event is fired, so its listeners find the player already
    // in the group.
    State->ActiveTests[testInfo.Name] = group->Name;
    AddToUserGroup(group->Name);
    Owner().Save(true);
    EventManager::Fire(ABTest_Started{testInfo.Name, group->Name, "test_start"});
    return true;
}

const AbTestGroupInfo* AbTestController::CalculateCurrentTestGroup(const AbTestInfo& testInfo) const {
    if (!IsTestingEnabled()) return nullptr;
    // With StartDigit -1 and Length 1 the last digit of the id counts: an id ending in "a" has the
    // value 10 and belongs to a group ranging from "8" to "f".
    std::string cohort = AbTestUtils::GetCohort(Id(), testInfo.StartDigit, testInfo.Length);
    if (cohort.empty()) return nullptr;
    std::optional<int32_t> value = AbTestUtils::TryParseCohortValue(cohort);
    if (!value)
        Log::TraceErrorFormat(GameLogTag::AbTest, "CalculateCurrentTestGroup: wrong cohort value: '{0}'",
                              cohort);
    // A test outside its time gives no group, which is how TryStartTest is kept from starting it.
    if (!value || !IsAllowedTimeForTest(testInfo)) return nullptr;
    return AbTestUtils::SelectCurrentTestGroup(*value, testInfo.Groups);
}

bool AbTestController::TryRemoveFromAbTest(const std::string& testName) {
    if (testName.empty()) return false;
    const std::string* active = ActiveTests().Find(testName);
    // A copy, because Erase below destroys the string that active points to.
    std::string group = active ? *active : "";
    // A persistent group stays in State->Groups and goes on changing configs. Its test still
    // leaves ActiveTests, but no ABTest_Removed is fired.
    if (!IsGroupPersist(group)) {
        RemoveFromUserGroup(group);
        EventManager::Fire(ABTest_Removed{testName, group, "test_removed"});
    }
    State->ActiveTests.Erase(testName);
    Owner().Save(true);
    return true;
}

bool AbTestController::TryRemoveFromDisabledGroups() {
    // To stay listed, a group needs an enabled entry among the overrides. Only Groups is thinned
    // out: the test remains in ActiveTests, so TryStartTest doesn't enter the player anew.
    size_t removed =
        std::erase_if(State->Groups, [&](const std::string& name) { return !GetOverrideGroupInfo(name); });
    if (removed) Owner().Save(true);
    return removed;
}

bool AbTestController::TryMigrateFromDisabledGroups() {
    bool migrated = false;
    // Backwards, because TryMigrate erases at place and appends at the end. If place 1 of 3
    // migrates, the old third group moves to 1 and the new one lands at 2; the loop goes on at 0
    // and neither skips nor repeats any. An empty list ends it at once.
    for (size_t place = State->Groups.size(); place-- > 0;) {
        std::string group = State->Groups[place];
        if (GetOverrideGroupInfo(group)) continue;
        std::string test = TryGetActiveTestName(group);
        // Without its test no migration can be looked up, as those are found by test and group
        // together.
        if (test.empty())
            Log::TraceException(
                AbTestMigrationException("can't find test name for disabled group '" + group + "'"), true);
        else
            migrated |= TryMigrate(place, test);
    }
    if (migrated) Owner().Save(true);
    return migrated;
}

bool AbTestController::TryMigrate(size_t place, const std::string& testName) {
    // A copy, since the entry is erased below while the name is still needed for later comparisons
    // and the event.
    std::string group = State->Groups[place];
    bool migrated = false;
    for (const AbTestMigrationInfo& way : _config->MigrationInfos) {
        if (way.OldTestName != testName || way.OldGroupName != group) continue;
        const std::string& newTest = way.NewTestName;
        if (!HasTest(newTest)) {
            Log::TraceException(AbTestMigrationException("can't find test info for '" + newTest + "'"), true);
            continue;
        }
        // Moving on would overwrite the group the player already has in that test.
        if (ActiveTests().Contains(newTest)) {
            Log::TraceException(
                AbTestMigrationException("can't migrate to test '" + newTest + "' – test already active"),
                true);
            continue;
        }
        // Several migrations may start from the same group. The old one is taken out only at the
        // first that succeeds; a second erase at place would hit a group that has moved up.
        if (!migrated) {
            State->Groups.erase(State->Groups.begin() + ptrdiff_t(place));
            State->ActiveTests.Erase(testName);
            EventManager::Fire(ABTest_Removed{testName, group, "test_migrate"});
        }
        migrated = true;
        State->ActiveTests[newTest] = way.NewGroupName;
        State->Groups.push_back(way.NewGroupName);
        EventManager::Fire(ABTest_Started{newTest, way.NewGroupName, "test_migrate"});
    }
    // If no migration worked, the player's records are unchanged, and TryRemoveFromDisabledGroups
    // then drops the group.
    return migrated;
}

void AbTestController::AddToUserGroup(const std::string& name) {
    // An empty name is left out, as GetOverrideGroupInfo finds nothing for it.
    if (!name.empty()) AddOnce(State->Groups, name);
}

void AbTestController::RemoveFromUserGroup(std::string_view name) {
    auto place = std::ranges::find(State->Groups, name);
    // A name that isn't listed is no error: the group may have been dropped as disabled before its
    // test ends.
    if (place != State->Groups.end()) State->Groups.erase(place);
}

// ---- Testers

void AbTestController::Cheat_UpdateTestId() {
    // Active tests keep their groups under the new id until they are calculated anew, for example
    // by Cheat_ForceUpdateCurrentTests.
    if (!Configs::IsProd())
        Tarvik::ProjectContextResolver::DeviceStorage().SetString(TestIdKey, AbTestUtils::GenerateTestId());
}

void AbTestController::Cheat_RemoveTestId() {
    if (!Configs::IsProd()) Tarvik::ProjectContextResolver::DeviceStorage().DeleteKey(TestIdKey);
}

void AbTestController::Cheat_ForceUpdateCurrentTests() {
    // The loop runs over a copy, so a listener that changes the active tests can't disturb it.
    auto ended = State->ActiveTests;
    for (const auto& [test, group] : ended) EventManager::Fire(ABTest_Removed{test, group, "force"});
    State->ActiveTests.clear();
    // Persistent groups go as well, unlike in TryRemoveFromAbTest. The check below then enters the
    // player into tests from scratch.
    State->Groups.clear();
    CheckCurrentActiveTests();
}

bool AbTestController::Cheat_TryChangeActiveTestGroup(const std::string& testName) {
    if (Configs::IsProd()) return false;
    const std::string* active = ActiveTests().Find(testName);
    if (!active) {
        Log::TraceErrorFormat(GameLogTag::AbTest, "No active test '{0}'", testName);
        return false;
    }
    if (const AbTestInfo* test = GetTestInfo(testName))
        for (size_t i = 0; i < test->Groups.size(); ++i)
            if (test->Groups[i].Name == *active) {
                // Takes the next group in config order and starts over after the last: with three
                // groups, index 2 leads to (2 + 1) % 3 = 0. A single group leads to itself.
                ChangeGroup(testName, test->Groups[(i + 1) % test->Groups.size()].Name);
                return true;
            }
    Log::TraceErrorFormat(GameLogTag::AbTest, "Can't find group '{0}' in test '{1}' info", *active, testName);
    return false;
}

bool AbTestController::Cheat_TryChangeActiveTestGroup(const std::string& testName,
                                                      const std::string& groupName) {
    if (Configs::IsProd()) return false;
    // ChangeGroup needs an active test, because its operator[] would otherwise add an entry for an
    // unknown one.
    if (ActiveTests().Contains(testName)) {
        ChangeGroup(testName, groupName);
        return true;
    }
    Log::TraceErrorFormat(GameLogTag::AbTest, "No active test '{0}'", testName);
    return false;
}

void AbTestController::ChangeGroup(const std::string& testName, const std::string& groupName) {
    std::string& active = State->ActiveTests[testName];
    // The old group is looked up before active, a reference into the state, is overwritten below.
    auto place = std::ranges::find(State->Groups, active);
    if (place == State->Groups.end())
        State->Groups.push_back(groupName);
    else
        *place = groupName;
    active = groupName;
}

}  // namespace Zadodir
