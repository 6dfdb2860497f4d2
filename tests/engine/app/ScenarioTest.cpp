#include "engine/app/Scenario.h"

#include <gtest/gtest.h>

#include "engine/app/ErrorWatch.h"
#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "tests/support/Expect.h"

using namespace Engine;

TEST(Scenario, FindsOneOfSeveralAndGoesOnAfterAMistake) {
    Runtime game{{.Headless = true}};
    Ref<Object> cards[] = {Object::Create("Card"), Object::Create("Card"), Object::Create("Card")};
    cards[1]->SetActive(false);

    std::string given;
    auto give = [&](const std::vector<std::string>& words) { given += words[0]; };
    Scenario scenario("test", "expect Card#2\ngive 5", {{"give", 1, give}});
    EXPECT_EQ(scenario.Step(), Scenario::State::Running);
    EXPECT_EQ(given, "5");
    scenario.Add("expect Card#3");
    EXPECT_EQ(scenario.Step(), Scenario::State::Failed);
    EXPECT_EQ(scenario.Failure(), "test:3: expect: Card#3 is not to be seen");
    scenario.SkipFailedStep();
    scenario.Add("quit");
    EXPECT_EQ(scenario.Step(), Scenario::State::Passed);
    ExpectError([&] { scenario.Add("give"); }, "test:5: \"give\" takes 1 words");
}

TEST(Scenario, OnlyAnnouncedErrorsMayComeAndTheyMust) {
    ConsoleCapture console;
    ErrorWatch errors;
    Console::Warning("hot");
    EXPECT_EQ(errors.Surprise(), "");
    errors.Announce("burnt");
    EXPECT_EQ(errors.Missing(), "burnt");
    Console::Error("The cake is burnt");
    EXPECT_EQ(errors.Surprise() + errors.Missing(), "");
    Console::Error("The oven is gone");
    EXPECT_EQ(errors.Surprise(), "The oven is gone");
}

TEST(Scenario, RefusesStepsThatNeverEnd) {
    Runtime game{{.Headless = true}};
    for (const char* step : {"run NaN", "run Infinity", "run 1e30", "taps Button 0", "taps Button -1"}) {
        Scenario scenario("play", step);
        EXPECT_EQ(scenario.Step(), Scenario::State::Failed) << step;
        EXPECT_NE(scenario.Failure().find("no number"), std::string::npos) << scenario.Failure();
    }
}
