/*
 * Checks when the lessons that point at upgrades come up with the window that starts a level. Each
 * test writes its tutorials, upgrades and prices as small configs, begins a restaurant, opens a
 * room and shows that window. It then waits three seconds and asks whether a tutorial is active.
 * Money, deliveries and lessons already done decide the answer. Configs have to be set before
 * BeginRestaurant, and a new room is needed to give another lesson its turn.
 */
#include "engine/platform/Console.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

using UpgradePrompts = RestaurantGame;

TEST_F(UpgradePrompts, PointAtUpgradesOnlyWhileOneCanBeBought) {
    constexpr const char* Pan = "Pan";
    constexpr const char* Lesson = "FirstFaileUpgrade1";
    Tutorials = {
        {std::string("Daybreak/") + Lesson, "TutorialSettings\n  steps\n    - {holes=[{scale=1,1}]}\n"}};
    Configs = {
        {"Configs/Tutorials/TutorialsConfig.xml",
         "<root><tutorials><tutorial name='FirstFaileUpgrade1' restaurant='Daybreak'/></tutorials></root>"},
        {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
         "<root><kitchen name='Daybreak'><upgrades><upgrade name='Plate'><level/></upgrade>"
         "<upgrade name='Pan'><level/><level price_soft='9000' recom_level='0'/></upgrade>"
         "<upgrade name='Later' open_level='5'><level/><level/></upgrade></upgrades>"
         "<levels><level><target type='dish' count='1'/></level></levels></kitchen></root>"}};
    const Engine::ConsoleCapture withoutOtherWindows;
    BeginRestaurant();
    // Every test stores "1" under the names of the lessons that are to point at upgrades, before
    // it opens a room.
    Engine::Object::Create("Publisher")->Add<VelkManager>().LoadOrSaveData(Lesson, "1");
    UpgradesController& upgrades = GameState::Instance().Get<UpgradesController>();
    const auto begins = [&] {
        // Each call starts from a fresh room, because a lesson that has just been seen keeps
        // others away for the rest of the scene.
        OpenRoom("");
        CommonWindowsHelper::Instance()->TryShowStartLevelWindow();
        Run(3);
        return TutorialsManager::Instance()->IsActiveTutorial();
    };
    EXPECT_FALSE(begins()) << "it is too dear";
    // Exactly the price, so having just enough must count.
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 9000, "test");
    EXPECT_TRUE(begins());
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    // Ten minutes, far longer than the test runs, so the pan is still on its way at the next
    // check.
    upgrades.StartDelivery(Pan, "Daybreak", now + 600 * Engine::TicksPerSecond, now);
    EXPECT_FALSE(begins()) << "it is on its way";
    // Pan now has its second and last level, which leaves nothing to buy.
    upgrades.CompleteDelivery(Pan, "Daybreak");
    EXPECT_FALSE(begins()) << "it has come";
}

TEST_F(UpgradePrompts, ComeOnceBeforeALevel) {
    constexpr const char *Lesson = "FirstFaileUpgrade1", *Other = "FirstFaileUpgrade2";
    for (const char* each : {Lesson, Other})
        Tutorials.push_back(
            {std::string("Daybreak/") + each, "TutorialSettings\n  steps\n    - {holes=[{scale=1,1}]}\n"});
    // The pan costs nothing, so money plays no part and only the lessons themselves decide.
    Configs = {{"Configs/Tutorials/TutorialsConfig.xml",
                "<root><tutorials><tutorial name='FirstFaileUpgrade1' restaurant='Daybreak'/>"
                "<tutorial name='FirstFaileUpgrade2' restaurant='Daybreak'/></tutorials></root>"},
               {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                "<root><kitchen name='Daybreak'><upgrades><upgrade name='Pan'><level/>"
                "<level price_soft='0' recom_level='0'/></upgrade></upgrades>"
                "<levels><level><target type='dish' count='1'/></level></levels></kitchen></root>"}};
    const Engine::ConsoleCapture withoutOtherWindows;
    BeginRestaurant();
    VelkManager& publisher = Engine::Object::Create("Publisher")->Add<VelkManager>();
    for (const char* each : {Lesson, Other}) publisher.LoadOrSaveData(each, "1");
    // Opens no room, unlike the one in the test before, so that two windows can be shown in the
    // same scene.
    const auto begins = [&] {
        CommonWindowsHelper::Instance()->TryShowStartLevelWindow();
        Run(3);
        return TutorialsManager::Instance()->IsActiveTutorial();
    };
    OpenRoom("");
    EXPECT_TRUE(begins());
    TutorialsManager::Instance()->ActiveTutorialHandler()->SkipTutorial();
    // The window has to be gone before it can be shown afresh, hence the wait after hiding it.
    WindowManager::Current().CurrentWindow()->Hide();
    Run(3);
    EXPECT_FALSE(begins());
    OpenRoom("");
    EXPECT_TRUE(begins()) << "the other one comes in the next scene";
}

// Whoever has already bought the pan needs no lesson about it. That one is done as soon as a level can be started.
TEST_F(UpgradePrompts, EndWithTheirTapThoughAnotherLessonHasJustBeenDone) {
    constexpr const char *Lesson = "FirstFaileUpgrade1", *Other = "FirstUpgrade", *Pan = "FriedEggsPan";
    for (const char* each : {Lesson, Other})
        Tutorials.push_back(
            {std::string("Daybreak/") + each, "TutorialSettings\n  steps\n    - {holes=[{scale=1,1}]}\n"});
    // Three levels: the first is there from the start, the second is delivered below, and the
    // third is left to buy, so the lesson about upgrades still has something to point at.
    Configs = {
        {"Configs/Tutorials/TutorialsConfig.xml",
         "<root><tutorials><tutorial name='FirstFaileUpgrade1' restaurant='Daybreak'/>"
         "<tutorial name='FirstUpgrade' restaurant='Daybreak'/></tutorials></root>"},
        {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
         "<root><kitchen name='Daybreak'><upgrades><upgrade name='FriedEggsPan'><level/>"
         "<level price_soft='0' recom_level='0'/><level price_soft='0' recom_level='0'/></upgrade>"
         "</upgrades><levels><level><target type='dish' count='1'/></level></levels></kitchen></root>"}};
    const Engine::ConsoleCapture withoutOtherWindows;
    BeginRestaurant();
    Engine::Object::Create("Publisher")->Add<VelkManager>().LoadOrSaveData(Lesson, "1");
    UpgradesController& upgrades = GameState::Instance().Get<UpgradesController>();
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    // Makes the pan count as bought before the room opens. The delivery is completed by hand, so
    // its ten minutes need not pass.
    upgrades.StartDelivery(Pan, "Daybreak", now + 600 * Engine::TicksPerSecond, now);
    upgrades.CompleteDelivery(Pan, "Daybreak");
    OpenRoom("");
    CommonWindowsHelper::Instance()->TryShowStartLevelWindow();
    Run(3);
    const auto isDone = [](const char* name) { return TutorialsManager::IsShownTutorial(name, "Daybreak"); };
    // One of the two lessons is done and the other is not, so the active one must be the lesson
    // about upgrades.
    EXPECT_TRUE(isDone(Other) && !isDone(Lesson) && TutorialsManager::Instance()->IsActiveTutorial());
    // Fires the click itself, with no frame before the check, so the lesson must be done by the
    // time the click returns.
    WindowManager::Current().CurrentWindow()->Get<StartLevelWindow>()->UpgradeButton->OnClick().Fire();
    EXPECT_TRUE(isDone(Lesson));
}
