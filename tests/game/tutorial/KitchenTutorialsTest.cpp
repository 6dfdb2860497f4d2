/*
 * Checks how tutorials and a running kitchen level hold each other up and let each other go. One
 * test puts its own lesson into the manager and watches the spawner and a visitor's patience. The
 * others load a tutorial by name, set it off with the event of burnt food or a broken limit, and
 * then end or answer it. A tutorial that merely stops is not marked as shown, so the tests ask
 * both whether it is active and whether it counts as shown.
 */
#include "engine/platform/Console.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/messages/SceneEvents.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "tests/support/KitchenLevel.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct ServingLesson final : BaseCookingTutorialHandler {
    ServingLesson() : BaseCookingTutorialHandler("Serving", "Daybreak") {}
    std::string Dish = "Egg";

    void InitTutorial() override {
        const auto seat = FindVisitorOrderControllers().front();
        // The step waits for the visitor to be seated, since it points at his seat. The level is
        // paused only if the step did start; otherwise nobody would be there to let it go on.
        WhenDone(SpawnVisitors({{seat, {Dish}}}), [this, seat] {
            if (TryStartStep(0, At(seat))) PauseUpdateLevelHandler();
        });
    }
};

struct Lessons final : TutorialsManager {
    Lessons() : TutorialsManager("Daybreak") {}
    ServingLesson& Add() {
        auto lesson = Engine::MakeOwned<ServingLesson>();
        // The reference is taken first, because the pointer is then moved into the handlers.
        ServingLesson& added = *lesson;
        _handlers->AddTutorialHandler(std::move(lesson));
        return added;
    }
};

struct KitchenTutorials : KitchenLevel {
    void Open(const std::string& name, const std::string& restaurant) {
        // The key must be the restaurant and name given in the config below, or the settings are
        // not found for that entry.
        Tutorials = {{restaurant + "/" + name, "TutorialSettings\n  steps\n    - {holes=[{scale=1,1}]}\n"}};
        Configs = {{"Configs/Tutorials/TutorialsConfig.xml", "<root><tutorials><tutorial name='" + name +
                                                                 "' restaurant='" + restaurant +
                                                                 "'/></tutorials></root>"}};
        Play({.World = "Plate + FoodPlace + TapListener\n"});
    }
};

}  // namespace

TEST_F(KitchenTutorials, HoldTheLevelOnlyWhileTheyTeach) {
    const struct {
        const char* Dish;
        bool MayBegin;
        const char* Complaint;
    } cases[] = {{"Egg", false, ""}, {"Caviar", true, "[Serving] visitors spawn error"}, {"Egg", true, ""}};
    Engine::ConsoleCapture console;
    Open("Serving", "Daybreak");
    for (const auto& each : cases) {
        PlayAgain();
        ManagerResolver& managers = GameState::Instance().ManagerResolver();
        // The level brings a manager of its own, which has to go before this one takes its place.
        managers.RemoveManager<TutorialsManager>();
        Lessons& lessons = managers.AddManager(std::make_unique<Lessons>(), this);
        ServingLesson& lesson = lessons.Add();
        // The dish is read when the lesson is initialized, so it is set before Init and the scene
        // event.
        lesson.Dish = each.Dish;
        lessons.SuppressTutorials = !each.MayBegin;
        lessons.Init();
        EventManager::Fire(Scene_Initialized_Post{{}, SceneType::Kitchen});
        // Visitors are held back in all three cases at first. Two seconds later only the last case
        // still holds them: the first may not begin, and the second fails to spawn its visitor.
        EXPECT_FALSE(Spawner().SpawnActive()) << each.Dish;
        Run(2);
        const bool teaches = each.MayBegin && !*each.Complaint;
        EXPECT_EQ(lesson.IsTutorialActive(), teaches) << each.Dish;
        EXPECT_EQ(Spawner().SpawnActive(), !teaches) << each.Dish;
        EXPECT_TRUE(!*each.Complaint || console.Has(each.Complaint));
        if (!teaches) continue;
        const float patience = Patience(0);
        Run(3);
        EXPECT_EQ(Patience(0), patience) << "he waits for as long as it takes";
        lesson.SkipTutorial();
        Run(3);
        EXPECT_TRUE(Spawner().SpawnActive());
        EXPECT_LT(Patience(0), patience);
    }
}

TEST_F(KitchenTutorials, EndWithTheLevel) {
    Open("ThrowingAway", "Common");
    const auto tutorials = TutorialsManager::Instance();
    EventManager::Fire(Kitchen_BurnFood{Find("Plate")->Get<PlaceBase>()});
    EXPECT_TRUE(tutorials->IsActiveTutorial());
    // Leaving the level ends the tutorial without counting it as shown.
    EventManager::Fire(LevelFinished{.FinishReason = LevelFinishReason::PlayerLeft});
    EXPECT_FALSE(tutorials->IsActiveTutorial()) << "the next window has its own";
    EXPECT_FALSE(tutorials->IsShownTutorial("ThrowingAway", "Common"));
}

TEST_F(KitchenTutorials, ExplainBurntFoodAlsoOnceTheGoalIsReached) {
    Open("ThrowingAway", "Common");
    LevelProcessManager::Instance()->DebugMaxProgress();
    EventManager::Fire(Kitchen_BurnFood{Find("Plate")->Get<PlaceBase>()});
    EXPECT_TRUE(TutorialsManager::Instance()->IsActiveTutorial());
}

TEST_F(KitchenTutorials, LetTheLevelGoOnHoweverQuicklyTheLastChanceIsAnswered) {
    const struct {
        const char* Answer;
        bool IsUnderstood;
    } cases[] = {{"gives up", false}, {"uses the booster", true}, {"sees no window", false}};
    Open("LevelLimitViolated", "Common");
    for (const auto& each : cases) {
        Engine::ConsoleCapture withoutPictures;
        const std::string answer = each.Answer;
        PlayAgain();
        const auto tutorials = TutorialsManager::Instance();
        // The level is already over here, so the tutorial begins but no window follows that could
        // be answered.
        if (answer == "sees no window") LevelProcessManager::Instance()->CompleteLevel(false, {});
        EventManager::Fire(LevelAttempt_LimitViolated{LevelLimitType::burn, nullptr, Find("Plate")});
        ASSERT_TRUE(tutorials->IsActiveTutorial()) << answer;
        tutorials->ActiveTutorialHandler()->OnTutorialScreenTap();
        // Two short frames are all the time there is between the tap and the answer.
        Game.Frame(0.02f);
        Game.Frame(0.02f);
        if (answer == "uses the booster") EventManager::Fire(Level_LastChanceBoosterUsed{});
        if (answer == "gives up") Windows().CurrentWindow()->Hide();
        Run(6);
        EXPECT_FALSE(tutorials->ActiveTutorialHandler()) << answer;
        EXPECT_EQ(tutorials->IsShownTutorial("LevelLimitViolated", "Common"), each.IsUnderstood) << answer;
        // Using the booster marks the tutorial as shown. Without this reset it could not begin
        // again in the next case.
        if (answer == "uses the booster") GameState::Instance().Get<TutorialsController>().Reset();
    }
}
