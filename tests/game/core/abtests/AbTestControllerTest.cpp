/*
 * Runs the A/B test controller against configs written in the tests and listens to the events it
 * sends when a player enters or leaves a test. The fixture fixes the device id, so the player's
 * cohort is known, and gives the controller a new config before each update. The events are kept
 * as short texts such as "+speed:high test_start". Further tests cover the cohort arithmetic,
 * groups that outlive or change their test, overrides of other configs and the testers' switches.
 */
#include "game/core/abtests/AbTestController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/platform/Device.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "game/core/abtests/AbTestUtils.h"
#include "game/core/state/GameState.h"
#include "game/messages/AccountEvents.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Parses Tests anew on each request and ignores which type and variant are asked for, so a test
// changes the config by assigning the text.
struct OneConfigLoader final : Tarvik::IConfigsLoader {
    std::string Tests = "<root/>";
    // Kept so that a test can pass a document through it, as a loader would do with a config it
    // has just read.
    Preprocessor Hook;

    std::shared_ptr<const Tarvik::IConfig> GetLatest(const Engine::Type&, std::string_view) override {
        auto config = std::make_shared<AbTestConfig>();
        config->Load(Engine::XmlDocument::Parse(Tests).Root());
        return config;
    }
    void SetConfigPreprocessor(Preprocessor preprocessor) override { Hook = std::move(preprocessor); }
};

struct AbTests : PlainGame, Engine::Referable {
    OneConfigLoader Loader;
    // One entry for each event, in order of arrival: a plus for entering or a minus for leaving,
    // then test, group and reason.
    std::vector<std::string> Heard;

    void SetUp() override {
        Engine::Device::Current().UniqueId = "abc";  // leads to the cohort f, which is in the group "high"
        Tarvik::EventManager::Subscribe<ABTest_Started>(this, &AbTests::OnStarted);
        Tarvik::EventManager::Subscribe<ABTest_Removed>(this, &AbTests::OnRemoved);
    }
    void OnStarted(const ABTest_Started& e) {
        Heard.push_back("+" + e.TestName + ":" + e.TestGroup + " " + e.Reason);
    }
    void OnRemoved(const ABTest_Removed& e) {
        Heard.push_back("-" + e.TestName + ":" + e.TestGroup + " " + e.Reason);
    }

    // The game state is created on first use, after SetUp has fixed the device id and subscribed
    // to the events.
    AbTestController& Controller() {
        if (!GameState::HasInstance()) GameState::TryCreate();
        return GameState::Instance().Get<AbTestController>();
    }
    // Returns just what the update reports: events sent while the config is refreshed are cleared
    // first. The frame is a little longer than the update interval, as a shorter one might pass
    // without an update.
    std::vector<std::string> Check(std::string_view tests) {
        AbTestController& controller = Controller();
        Loader.Tests = "<root>" + std::string(tests) + "</root>";
        controller.TryRefreshConfig();
        Heard.clear();
        Game.Frame(AbTestController::UpdateInterval + 0.1f);
        return Heard;
    }
};

// The two ranges cover all values of one hexadecimal digit, so a player with a one-digit cohort
// falls into exactly one of them.
constexpr const char* Halves =
    "<group name='low' cohort_min_value='0' cohort_max_value='7'/>"
    "<group name='high' cohort_min_value='8' cohort_max_value='f'/>";

// Passing empty attributes leaves out enabled altogether, which isn't the same text as setting it
// to false.
std::string Testing(const std::string& name, const std::string& attributes = "enabled='true'") {
    return "<testing name='" + name + "' " + attributes + ">" + Halves + "</testing>";
}

}  // namespace

TEST_F(AbTests, SortPlayersByTheirDevice) {
    EXPECT_EQ(AbTestUtils::GetId(), "d47ecffc3397d26fe4e297e05b9727cf");
    // A start of -1 counts from the end of the id and gives its last digit, f. A start of 0 with
    // length 2 gives the first two, d4.
    EXPECT_EQ(AbTestUtils::GetCohort(AbTestUtils::GetId(), -1, 1), "f");
    EXPECT_EQ(AbTestUtils::GetCohort(AbTestUtils::GetId(), 0, 2), "d4");
    EXPECT_TRUE(Console.Lines().empty());
    // Two digits from position 2 would run past the end of a three-digit id, so the result is
    // empty and the start is reported.
    EXPECT_EQ(AbTestUtils::GetCohort("d47", 2, 2), "");
    EXPECT_TRUE(Console.Has("Invalid startDigit: 2"));
    // Spaces and upper case are accepted: D4 is 13 * 16 + 4 = 212. A prefix such as 0x is not.
    EXPECT_EQ(AbTestUtils::TryParseCohortValue(" D4 "), 212);
    EXPECT_EQ(AbTestUtils::TryParseCohortValue("0x1"), std::nullopt);

    // The groups are tried in their order. The value 3 lies within 0 to 7 but isn't found, because
    // the range from 8 to f stands before it, so a config must list its groups from low to high. A
    // group with an unreadable bound is reported and passed over.
    std::vector<AbTestGroupInfo> groups = {{"broken", "g", "f"}, {"high", "8", "f"}, {"low", "0", "7"}};
    EXPECT_EQ(AbTestUtils::SelectCurrentTestGroup(15, groups)->Name, "high");
    EXPECT_EQ(AbTestUtils::SelectCurrentTestGroup(3, groups), nullptr) << "after a higher range";
    EXPECT_TRUE(Console.Has("wrong group cohort min value string format 'g'"));
}

TEST_F(AbTests, TakeInWhoMayEnterAndLetGoWhenTheyEnd) {
    struct {
        const char* Attributes;
        bool Enters;
    } cases[] = {
        {"enabled='true'", true},
        {"enabled='false'", false},
        {"enabled='true' max_user_level='0'", true},
        {"enabled='true' max_user_level='-1'", false},
        {"enabled='true' end_time='2001-01-01'", true},  // without a start, the end doesn't count
        {"enabled='true' start_time='2001-01-01'", true},
        {"enabled='true' start_time='2001-01-01' end_time='2001-01-02'", false},
        {"enabled='true' start_time='9001-01-01'", false},
    };
    for (const auto& [attributes, enters] : cases) {
        auto heard = Check(Testing("speed", attributes));
        if (enters) {
            EXPECT_THAT(heard, ElementsAre("+speed:high test_start")) << attributes;
            EXPECT_EQ(Controller().ActiveTestGroups(), "high");
        } else {
            EXPECT_THAT(heard, IsEmpty()) << attributes;
        }
        // The same config a second time must not start the test again.
        EXPECT_THAT(Check(Testing("speed", attributes)), IsEmpty()) << "once is enough";
        // The empty config ends the test, so one event is expected if the player had entered and
        // none otherwise: the bool serves as the count 1 or 0. It also leaves the controller
        // without a running test for the next case, which uses the same name.
        EXPECT_THAT(Check(""), testing::SizeIs(enters)) << attributes;
        EXPECT_THAT(Controller().ActiveTests(), IsEmpty());
    }
}

TEST_F(AbTests, KeepAndMoveGroups) {
    // With persist, the player stays in the group after the test has left the config. The test is
    // then no longer active, but its group name still counts.
    std::string lasting = "<overrides><group name='high' persist='true'/></overrides>";
    Check(Testing("speed") + lasting);
    EXPECT_THAT(Check(Testing("other", "enabled='false'") + lasting), IsEmpty())
        << "it goes on without its test";
    EXPECT_THAT(Controller().ActiveTests(), IsEmpty());
    EXPECT_EQ(Controller().AllGroupNames(), "high");
    // Now the override is gone too, so the group ends. Its test was dropped earlier, which is why
    // no name can be found for it.
    Check("");
    EXPECT_TRUE(Console.Has("can't find test name for disabled group 'high'"));
    EXPECT_EQ(Controller().AllGroupNames(), "");

    Check(Testing("speed") + lasting);
    // The first migration takes the player from speed:high to price:low, although the cohort f
    // alone would lead to high. The second has the same source but names a test that isn't in the
    // config, so it is reported and changes nothing.
    std::string moves =
        "<migrations>"
        "<migration old_test_name='speed' old_group_name='high' new_test_name='price' new_group_name='low'/>"
        "<migration old_test_name='speed' old_group_name='high' new_test_name='gone' new_group_name='low'/>"
        "</migrations><overrides><group name='low'/><group name='high' enabled='false'/></overrides>";
    EXPECT_THAT(Check(Testing("speed", "") + Testing("price") + moves),
                ElementsAre("-speed:high test_migrate", "+price:low test_migrate"));
    EXPECT_TRUE(Console.Has("can't find test info for 'gone'"));
    EXPECT_EQ(Controller().AllGroupNames(), "low");
}

TEST_F(AbTests, ChangeConfigsOnTheirWay) {
    // The overrides reach the controller with the group "high", which the player is in. They
    // include a path without a match, a broken selector and a config that must stay as it is, to
    // show that none of these stops the others.
    Check(Testing("speed") + R"(
        <overrides><group name="high">
          <override config_name="DefsConfig" name="root/levels/level/@time" value="9"/>
          <override config_name="DefsConfig" name="levels/boss/@time" value="9"/>
          <override config_name="DefsConfig" name="levels[" value="9"/>
          <override config_name="VersionConfig" name="@version" value="9"/>
          <replace_config name="LocaleConfig" new_variant="B"/>
          <replace_config name="LocaleConfig" old_variant="B" new_variant="C"/>
        </group></overrides>)");
    // Replacements aren't chained: the empty variant becomes B and not C, although B has a rule of
    // its own. A variant without a rule, such as D, comes back unchanged.
    EXPECT_EQ(Controller().TryReplaceConfigVariant("LocaleConfig", ""), "B");
    EXPECT_EQ(Controller().TryReplaceConfigVariant("LocaleConfig", "D"), "D");
    // The overrides have no variant, so they concern the default DefsConfig and not its variant B.
    EXPECT_TRUE(Controller().CheckNeedUnload("DefsConfig", ""));
    EXPECT_FALSE(Controller().CheckNeedUnload("DefsConfig", "B"));
    EXPECT_EQ(Controller().ConfigVariants(),
              "\n'LocaleConfig': old '', new 'B'\n'LocaleConfig': old 'B', new 'C'");

    auto document = Engine::XmlDocument::Parse(
        "<root version='1'><levels><level time='1'/><level/><level time='2'/></levels></root>");
    // Check has to run before this, as the hook is empty until the game has set it. One override
    // changes both levels that have a time.
    Loader.Hook(document.Root(), "DefsConfig", "");
    std::string text = document.ToText();
    EXPECT_EQ(text.find("time=\"1\""), text.npos);
    EXPECT_EQ(text.find("time=\"2\""), text.npos);
    EXPECT_TRUE(Console.Has("can't find node: 'levels/boss/@time'"));
    EXPECT_TRUE(Console.Has("OverrideNodeValue: XPath")) << "a wrong selector costs only itself";
    Loader.Hook(document.Root(), "VersionConfig", "");
    EXPECT_EQ(document.Root().Attribute("version"), "1") << "never overridden";
}

TEST_F(AbTests, CanBeSwitchedByTesters) {
    // The player starts in high, the last group, so the switch goes round to low.
    Check(Testing("speed") + "<overrides><group name='high'/><group name='low'/></overrides>");
    AbTestController& controller = Controller();
    EXPECT_FALSE(controller.Cheat_TryChangeActiveTestGroup("none"));
    EXPECT_TRUE(controller.Cheat_TryChangeActiveTestGroup("speed"));
    EXPECT_EQ(controller.AllGroupNames(), "low") << "after the last comes the first";
    controller.Cheat_UpdateTestId();
    EXPECT_EQ(controller.Id().size(), 32u);
    EXPECT_NE(controller.Id(), AbTestUtils::GetId());
    // Without the test id the device decides again. The forced update therefore leaves low, which
    // the tester chose, and enters high, where the cohort f belongs. Heard is cleared first, so
    // that the switch above doesn't count.
    controller.Cheat_RemoveTestId();
    Heard.clear();
    controller.Cheat_ForceUpdateCurrentTests();
    EXPECT_THAT(Heard, ElementsAre("-speed:low force", "+speed:high test_start"));
}
