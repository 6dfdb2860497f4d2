/*
 * Checks the life of a tutorial from being prepared to being done, together with the view that
 * darkens the screen and points at things. The fixture swaps the usual manager for one with three
 * lessons, which write down what they hear, and opens a room with two buttons to point at.
 * Enabling the controller prepares the lessons; a step then shows the view, and completing,
 * skipping, disabling or losing the target ends it. Most checks compare what a lesson has told,
 * whether the view is seen and whether a tap still reaches a button. Time passes only through Run
 * and Game.Frame.
 */
#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tutorial/TutorialView.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::ConsoleCapture;
using Engine::ConsoleLevel;
using Engine::Ref;
using Tarvik::EventManager;

namespace {

struct Bell {};

// A tutorial that writes down what happens to it. The using lines open methods of the base to the
// tests, which play the part of the lesson's own code.
struct Lesson final : BaseTutorialHandler {
    using BaseTutorialHandler::After;
    using BaseTutorialHandler::BaseTutorialHandler;
    using BaseTutorialHandler::ForceStartStep;
    using BaseTutorialHandler::OnRelease;
    using BaseTutorialHandler::TryCompleteTutorial;
    using BaseTutorialHandler::TryStartStep;
    using BaseTutorialHandler::UpdateCurrentTargets;
    using BaseTutorialHandler::When;

    std::string Told;
    // Empties the text as it hands it over, so each check sees only what came after the one
    // before.
    std::string Tell() { return std::exchange(Told, ""); }

    // Runs each time the lesson is prepared, not just once, so one test can read "begins " again
    // after "ends ".
    void Init() override {
        Told += "begins ";
        When<Bell>([this] { Told += "bell "; });
        WhenTapped([this] { Told += "beside "; });
        OnRelease([this] { Told += "ends "; });
    }
    std::string GetTextForBubble() override { return TutorialName(); }
};

struct Lessons final : TutorialsManager {
    Lessons() : TutorialsManager("Daybreak") {}
    Lesson& Add(const char* name, const char* restaurant = "Daybreak") {
        // Lessons are added before Init, and the reference is kept because the handlers own the
        // lesson once it is moved.
        auto lesson = Engine::MakeOwned<Lesson>(name, restaurant);
        Lesson& added = *lesson;
        _handlers->AddTutorialHandler(std::move(lesson));
        return added;
    }
};

// Step 0 has one hole with a hand and a bubble. Step 1 has two holes, of which only the second has
// a hand. Step 2 shows nothing, so it can start without targets.
constexpr const char* ThreeSteps =
    "TutorialSettings\n  steps\n"
    "    - {holes=[{scale=1,1 cursor={enable=true}}] bubble={enable=true at=0,-268 anchor_min=0.5,1 "
    "anchor_max=0.5,1}}\n"
    "    - {holes=[{scale=0.5,0.5} {scale=1,1 cursor={enable=true}}]}\n"
    "    - {}\n";

// The first two steps have only words, so there is no target whose loss could end them.
constexpr const char* WordsFirst =
    "TutorialSettings\n  steps\n"
    "    - {bubble={enable=true}}\n"
    "    - {bubble={enable=true}}\n"
    "    - {holes=[{scale=1,1 cursor={enable=true}}]}\n";

struct OfTutorials : RestaurantGame {
    Ref<Lessons> All;
    Ref<Lesson> Pans, Cups, Ovens;

    void SetUp() override {
        // The config below also names Nobodys, which has no settings here. It belongs to the
        // kitchen, so only the test that loads that scene hears the complaint.
        Tutorials = {
            {"Daybreak/Pans", ThreeSteps}, {"Common/Cups", ThreeSteps}, {"Daybreak/Ovens", WordsFirst}};
        Configs = {
            {"Configs/Tutorials/TutorialsConfig.xml",
             "<root><tutorials><tutorial name='Nobodys' restaurant='Daybreak' scene_type='Kitchen'/>"
             "<tutorial name='Ovens' restaurant='Daybreak'/><tutorial name='Cups' restaurant='Common'/>"
             "<tutorial name='Pans' restaurant='Daybreak' scene_type='Room' level='0'/>"
             "</tutorials></root>"},
            {"Configs/Room/TasksConfig_Daybreak.xml",
             "<root><tasks><task name='Clean' price='1'/><task name='Walls' price='1'/></tasks><task_rewards>"
             "<task_reward reward_name='begun' count_completed_tasks='1'/></task_rewards></root>"}};
        CommonWindows = {
            {"NoticeWindow.template",
             "NoticeWindow + NoticeWindow + WindowController + WindowShowHideAnimation + "
             "CanvasGroup\n  MainText + Text + TextWrapper\n  OkButton + Button + ButtonWrapper\n"}};
        BeginRestaurant();
        // The controller rests while the managers are swapped and wakes once the new one has its
        // lessons. Waking prepares them, so Pans has told "begins " before a test starts, and
        // tests that read it later empty it first.
        Controller().SetEnabled(false);
        OpenRoom("",
                 "Pan at=-500,0 size=200,200 + Image + Button + ButtonWrapper\n"
                 "Cup at=500,0 size=200,200 + Image + Button + ButtonWrapper\n");
        ManagerResolver& managers = GameState::Instance().ManagerResolver();
        managers.RemoveManager<TutorialsManager>();
        All = &managers.AddManager(std::make_unique<Lessons>(), this);
        Pans = &All->Add("Pans");
        Cups = &All->Add("Cups", "Common");
        Ovens = &All->Add("Ovens");
        All->Init();
        Controller().SetEnabled(true);
    }
    static TutorialsController& Controller() { return GameState::Instance().Get<TutorialsController>(); }
    static TutorialView& View() { return *Controller().TutorialView(); }
    static bool IsSeen() { return View().Owner().IsActive(); }
    static bool CanTap(const char* name) { return Engine::Input::FindTapPlace(*Find(name)).Arrives; }
    // The press lasts one frame and the answer gets 0.1 seconds, so each tap moves the time on by
    // 0.12. Tests that count seconds depend on this.
    void TapAt(Engine::Vec2 point) {
        Engine::Input::Current().Press(point);
        Game.Frame(0.02f);
        Engine::Input::Current().Release();
        Run(0.1f);
    }
    // A corner of the screen away from both buttons.
    void TapBeside() { TapAt({3, 3}); }
};

}  // namespace

TEST(TutorialInfo, SaysInWhichLevelsItRuns) {
    Engine::Runtime game{{.Headless = true}};
    const struct {
        const char* Level;
        // -1 means no bound. "0+" has no end, and of "3-9-12" the third part is ignored. A minus
        // in front is a separator, not a sign: "-2" has an empty first part, which is an error,
        // and the end stays unset too.
        int From, To;
        const char* Complaint;
    } cases[] = {{"", -1, -1, ""},
                 {"7", 7, 7, ""},
                 {"0+", 0, -1, ""},
                 {"3-9", 3, 9, ""},
                 {"3-9-12", 3, 9, ""},
                 {"3-", 3, -1, "cannot parse ToLevel!"},
                 {"-2", -1, -1, "cannot parse FromLevel!"},
                 {"x", -1, -1, "cannot parse FromLevel!"}};
    for (const auto& each : cases) {
        ConsoleCapture console;
        TutorialInfo info;
        info.Level = each.Level;
        info.OnAfterParsing();
        EXPECT_EQ(info.FromLevel, each.From) << each.Level;
        EXPECT_EQ(info.ToLevel, each.To) << each.Level;
        EXPECT_EQ(console.Count(ConsoleLevel::Error), *each.Complaint ? 1 : 0) << each.Level;
        EXPECT_TRUE(!*each.Complaint || console.Has(each.Complaint)) << each.Level;
    }
}

TEST_F(OfTutorials, GoStepByStepAndAreSeenOnce) {
    int completed = 0;
    EventManager::Subscribe<Tutorial_Complete>(
        this, [&](const Tutorial_Complete& e) { completed += e.TutorialName == "Pans"; });
    // Steps go strictly in order: 1 cannot come before 0, 0 cannot come twice, and there is no
    // step 3. Completing with false is refused until the last step has been reached.
    EXPECT_FALSE(Pans->TryStartStep(1, {Find("Pan")}));
    EXPECT_FALSE(All->IsActiveTutorial());
    EXPECT_TRUE(Pans->TryStartStep(0, {Find("Pan")}));
    EXPECT_FALSE(Pans->TryStartStep(0, {Find("Pan")}));
    EXPECT_FALSE(Pans->TryCompleteTutorial(false));
    EXPECT_TRUE(Pans->TryStartStep(1, {Find("Pan"), Find("Cup")}));
    EXPECT_EQ(Controller().GetLastShownStep("Pans", "Daybreak"), 1);
    EXPECT_TRUE(Pans->TryStartStep(2));
    EXPECT_FALSE(Pans->TryStartStep(3));
    EXPECT_TRUE(All->IsActiveTutorial());

    EXPECT_TRUE(Pans->TryCompleteTutorial(false));
    EXPECT_EQ(completed, 1);
    EXPECT_FALSE(All->IsActiveTutorial());
    EXPECT_TRUE(Controller().IsShownTutorial("Pans", "Daybreak"));
    // The restaurant is part of the key, so a tutorial of the same name elsewhere is not done.
    EXPECT_FALSE(Controller().IsShownTutorial("Pans", "Common"));
    EXPECT_EQ(Controller().GetLastShownStep("Pans", "Daybreak"), -1);
    EXPECT_FALSE(Pans->TryStartStep(0));
    Controller().SetEnabled(true);  // asks again which tutorials may begin
    EXPECT_FALSE(Pans->TutorialSettings);
}

TEST_F(OfTutorials, RingWhatIsMeantHoweverTheLastRingBeckoned) {
    Pans->TryStartStep(0, {Find("Pan")});
    // This tap sets the ring moving. The next step has to give it the size of its own first hole,
    // 0.5, wherever that movement had got to.
    TapBeside();
    Pans->TryStartStep(1, {Find("Pan"), Find("Cup")});
    Run(1);
    EXPECT_FLOAT_EQ(Find("Ring")->LocalScale().X, 0.5f);
}

TEST_F(OfTutorials, LeaveTheViewToTheNextOneAsItWas) {
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "Fading.template",
                                "Fading + WaiterTutorialView fade=1\n");
    // Works on a copy, so that the settings handed out by the controller keep their usual view.
    const auto looks = std::make_shared<TutorialSettings>(*Pans->TutorialSettings);
    looks->TutorialSteps[0].UseCustomView = true;
    looks->TutorialSteps[0].CustomTutorialView = Engine::Assets::Current().Find<Engine::Template>("Fading");
    Pans->TutorialSettings = looks;
    const Ref<Engine::Image> dark = Find("Dark")->Get<Engine::Image>();
    dark->SetAlpha(0.75f);
    Pans->TryStartStep(0, {Find("Pan")});
    Run(0.5f);
    // Half a second into the fade the image is lighter than the 0.75 it began with. The next step
    // has the usual view and must find exactly 0.75 again, at once.
    EXPECT_LT(dark->GetColor().A, 0.7f);
    Pans->TryStartStep(1, {Find("Pan"), Find("Cup")});
    EXPECT_EQ(dark->GetColor().A, 0.75f);
    // TryStartStep would refuse to go back to step 0, so it is forced. The manager is then removed
    // in the middle of the fade.
    Pans->ForceStartStep(0, {Find("Pan")});
    Run(0.5f);
    // Closing the scene does this, too.
    GameState::Instance().ManagerResolver().RemoveManager<TutorialsManager>();
    EXPECT_EQ(dark->GetColor().A, 0.75f);
}

TEST_F(OfTutorials, HearNothingAnyMoreWhenTheyAreOver) {
    int late = 0;
    // Would run after a second, but the lesson is released before that, and its waiting calls go
    // with it.
    Pans->After(1, {Pans.Get(), [&] { ++late; }});
    EventManager::Fire(Bell{});
    EXPECT_EQ(Pans->Tell(), "begins bell ");
    Controller().SetEnabled(false);
    EventManager::Fire(Bell{});
    Run(1.5f);
    EXPECT_EQ(Pans->Tell(), "ends ");
    EXPECT_EQ(late, 0);

    Controller().SetEnabled(true);
    Pans->TryStartStep(0);
    // A listener that returns true is dropped. This one does so at the second bell, while the one
    // from Init returns nothing and hears all four.
    Pans->When<Bell>([&] { return ++late == 2; });
    for (int i = 0; i < 4; ++i) EventManager::Fire(Bell{});
    EXPECT_EQ(late, 2) << "it has heard enough";
    Pans->SkipTutorial();
    EventManager::Fire(Bell{});
    EXPECT_EQ(Pans->Tell(), "begins bell bell bell bell ends ");
}

TEST_F(OfTutorials, RunOneAtATime) {
    Cups->Tell();
    Pans->TryStartStep(0, {Find("Pan")});
    EXPECT_FALSE(Cups->TryStartStep(0));
    // Even forcing a step does not push the running tutorial aside.
    EXPECT_FALSE(Cups->ForceStartStep(0));

    // A tutorial that is done without having begun leaves the running one alone.
    Cups->TryCompleteTutorial(true);
    EXPECT_TRUE(Controller().IsShownTutorial("Cups", "Common"));
    EXPECT_TRUE(IsSeen());
}

TEST_F(OfTutorials, StaySilentIfPreparedWhileAnotherRuns) {
    Pans->TryStartStep(0);
    Cups->DeInitHandler();
    EventManager::Fire(Tutorials_StateChanged{true});
    // "begins " is from the setup and "ends " from the release just now. Being prepared again
    // while Pans runs adds nothing.
    EXPECT_EQ(Cups->Tell(), "begins ends ") << "it hears nothing";
    Pans->SkipTutorial();
    EXPECT_EQ(Cups->Tell(), "") << "even after that";
    // Tells no "ends ", because the silent preparation left nothing to release. With no tutorial
    // running, the same event now begins it.
    Cups->DeInitHandler();
    EventManager::Fire(Tutorials_StateChanged{true});
    EXPECT_EQ(Cups->Tell(), "begins ");
}

TEST_F(OfTutorials, StandWhereTheyWereWhenAStepCannotBegin) {
    All->SuppressTutorials = true;
    EXPECT_FALSE(Pans->TryStartStep(0));
    EXPECT_FALSE(All->IsActiveTutorial());
    All->SuppressTutorials = false;
    EXPECT_TRUE(Pans->TryStartStep(0)) << "it may begin later";
    // With the view gone the next step fails, and the index must stay at 0 instead of moving on to
    // a step nobody saw.
    Controller().Reset();  // also destroys the view
    ConsoleCapture console;
    EXPECT_FALSE(Pans->TryStartStep(1));
    EXPECT_TRUE(console.Has("TutorialView is null"));
    EXPECT_EQ(Pans->CurrentStepIndex, 0);
}

TEST_F(OfTutorials, LetTapsThroughWhereAHandPoints) {
    Pans->Tell();
    EXPECT_TRUE(CanTap("Cup"));
    Pans->TryStartStep(0, {Find("Pan")});
    // The frame lets the view take its place before taps are tried.
    Game.Frame(0.02f);
    EXPECT_TRUE(CanTap("Pan"));
    EXPECT_FALSE(CanTap("Cup"));
    Tap("Pan");
    // Makes the button much wider than the ring, so that a tap 200 to the right still hits the
    // button but no longer the ring.
    Find("Pan")->SetSize({900, 200});
    TapAt(Engine::Input::FindTapPlace(*Find("Pan")).Point + Engine::Vec2{200, 0});
    EXPECT_EQ(Pans->Tell(), "") << "all of it is meant, not only what is in the ring";
    TapBeside();
    EXPECT_EQ(Pans->Tell(), "beside ");

    Pans->TryStartStep(1, {Find("Pan"), Find("Cup")});
    Game.Frame(0.02f);
    EXPECT_FALSE(CanTap("Pan")) << "only the second has a hand";
    EXPECT_TRUE(CanTap("Cup"));
    Pans->SkipTutorial();
    Game.Frame(0.02f);
    EXPECT_TRUE(CanTap("Pan"));
}

TEST_F(OfTutorials, FollowWhatTheyPointAt) {
    Pans->TryStartStep(0, {Find("Pan")});
    const Engine::Vec2 aside{0, 400};
    // A copy, since the view changes its own list as the hole follows.
    const Engine::Vec2 before = View().HoleScreen->HoleScreens[0].AnchoredPosition;
    Find("Pan")->SetAnchoredPosition(Find("Pan")->AnchoredPosition() + aside);
    Run(0.1f);
    EXPECT_NEAR(View().HoleScreen->HoleScreens[0].AnchoredPosition.Y, before.Y + 400, 1);
    EXPECT_TRUE(CanTap("Pan"));
    // Once the target is destroyed there is nothing to follow, and the hole keeps its last place.
    Find("Pan")->Destroy();
    Run(0.1f);
    EXPECT_NEAR(View().HoleScreen->HoleScreens[0].AnchoredPosition.Y, before.Y + 400, 1) << "it stays there";
}

TEST_F(OfTutorials, KeepTheirWordsOffWhatTheyPointAt) {
    const Ref<Engine::Object> words = &View().Bubble->Owner();
    for (const float height : {500.f, -100.f}) {
        Find("Pan")->SetAnchoredPosition({100, height});
        // Forced, because the second round starts step 0 again. The words go to the half of the
        // screen the target is not in: below for 500, above for -100.
        Pans->ForceStartStep(0, {Find("Pan")});
        EXPECT_NEAR(words->LocalPosition().Y, height == 500 ? -500 : 500, 1) << height;
    }
}

TEST_F(OfTutorials, OfferAWayOutToWhoIsStuck) {
    Pans->TryStartStep(0, {Find("Pan")});
    const Ref<Engine::Object> skip = &View().SkipButton->Owner();
    // The first tap comes at about 3.9 seconds and brings no button, the second at about 4.1 does.
    // The taps themselves take part of that time.
    Run(3.9f);
    TapBeside();
    EXPECT_FALSE(skip->IsActive());
    Run(0.1f);
    TapBeside();
    EXPECT_TRUE(skip->IsActive());
    // Gives the button time to appear before it is tapped.
    Run(0.6f);
    Tap("SkipButton");
    EXPECT_TRUE(Controller().IsShownTutorial("Pans", "Daybreak"));
    EXPECT_FALSE(IsSeen());
}

TEST_F(OfTutorials, DontCoverWhatTheyPointAtWithTheWayOut) {
    Pans->TryStartStep(0, {Find("Pan")});
    Find("Pan")->SetSize({100, 100});
    // The target lies just where the button would stand, so both can be tapped only if one makes
    // room for the other.
    Find("Pan")->SetPosition(View().SkipButton->Owner().Position());
    Run(4);
    TapBeside();
    Run(0.6f);
    EXPECT_TRUE(CanTap("Pan"));
    EXPECT_TRUE(CanTap("SkipButton"));
}

TEST_F(OfTutorials, ComeBackWhenAWindowOverThemCloses) {
    Pans->TryStartStep(0, {Find("Pan")});
    Run(0.1f);
    CommonWindowsHelper::TryShowNoticeWindow("Wait", true);
    Run(1.5f);
    // Under the window the tutorial is hidden, not ended: it stays active and returns at the same
    // step.
    EXPECT_FALSE(IsSeen());
    EXPECT_TRUE(All->IsActiveTutorial());
    Windows().TryToHideByBackButton();
    Run(1);
    EXPECT_TRUE(IsSeen());
    EXPECT_EQ(Pans->CurrentStepIndex, 0);
}

TEST_F(OfTutorials, ShieldAWindowThatOnlyAppears) {
    EventManager::Subscribe<Window_Appear>(this, [&](const Window_Appear&) { Pans->TryStartStep(0); });
    CommonWindowsHelper::TryShowNoticeWindow("Wait", true);
    // Short enough that the window is still on its way in when the view has to cover its button.
    Run(0.1f);
    EXPECT_TRUE(IsSeen());
    EXPECT_FALSE(CanTap("OkButton"));
}

TEST_F(OfTutorials, EndWithAWindowThatClosesWhileItAppears) {
    EventManager::Subscribe<Window_Appear>(this, [&](const Window_Appear&) { Ovens->TryStartStep(0); });
    CommonWindowsHelper::TryShowNoticeWindow("Wait", true);
    // Hidden straight after it was asked for, with no frame in between. The lesson stays for a
    // moment, ignores taps and then ends by itself.
    Windows().CurrentWindow()->Hide();
    Ovens->Tell();
    Run(0.1f);
    EXPECT_TRUE(IsSeen());
    TapBeside();
    EXPECT_EQ(Ovens->Tell(), "") << "there is nothing to go on with";
    Run(1.5f);
    EXPECT_FALSE(All->IsActiveTutorial());
}

TEST_F(OfTutorials, LetGoWhenNothingIsLeftToPointAt) {
    Pans->Tell();
    Pans->TryStartStep(0, {Find("Pan")});
    Find("Pan")->SetActive(false);
    // Half a second without the target is forgiven, one and a half are not. The tutorial then
    // stops without being done and is prepared anew.
    Run(0.5f);
    EXPECT_TRUE(All->IsActiveTutorial()) << "it may come back";
    Run(1);
    EXPECT_FALSE(All->IsActiveTutorial());
    EXPECT_FALSE(IsSeen());
    EXPECT_FALSE(Controller().IsShownTutorial("Pans", "Daybreak"));
    EXPECT_EQ(Pans->Tell(), "ends begins ") << "for the next time";
}

TEST_F(OfTutorials, HoldUpWhatFollowsATaskOnlyWhileTheyRun) {
    const Ref<TaskManager> tasks = TaskManager::Instance();
    // One point pays for the task, and one finished task is enough for the reward, so only the
    // tutorial can be holding it back.
    tasks->AddTaskPoints(1);
    Pans->TryStartStep(0, {Find("Pan")});
    tasks->CompleteTask(tasks->GetTaskInfo("Clean"));
    Run(1);
    EXPECT_FALSE(tasks->IsMilestoneRewarded("begun"));
    // Losing the target ends the tutorial without completing it, and that too must let the reward
    // through.
    Find("Pan")->SetActive(false);
    Run(1.5f);
    EXPECT_FALSE(Controller().IsShownTutorial("Pans", "Daybreak"));
    EXPECT_TRUE(tasks->IsMilestoneRewarded("begun"));
}

TEST_F(OfTutorials, ArePreparedForTheirSceneAndLevel) {
    const auto has = [](const char* name, const char* restaurant) {
        TutorialInfo info;
        info.Name = name;
        info.Restaurant = restaurant;
        return Controller().GetTutorialSettings(info) != nullptr;
    };
    EXPECT_TRUE(has("Pans", "Daybreak"));
    EXPECT_TRUE(has("Cups", "Common"));
    {
        ConsoleCapture console;
        // Loading is finished when the call returns, and one tutorial without settings does not
        // make it fail. Pans is for the room only and is dropped; Cups names no scene and stays.
        EXPECT_EQ(Controller().LoadTutorials({SceneType::Kitchen, "Kitchen_Daybreak"}).State(),
                  Engine::PromiseState::Resolved);
        EXPECT_TRUE(console.Has("Tutorial settings for Nobodys[Daybreak] is not load"));
        EXPECT_FALSE(has("Pans", "Daybreak"));
        EXPECT_TRUE(has("Cups", "Common"));
    }
    // A tutorial that is done is not loaded again, even where its scene would fit.
    Controller().CompleteTutorial("Cups", "Common");
    Controller().LoadTutorials({SceneType::Room, "Room_Daybreak"});
    EXPECT_FALSE(has("Cups", "Common"));
    Controller().LoadTutorials({SceneType::Start, "Start"});
    EXPECT_FALSE(has("Pans", "Daybreak"));
}
