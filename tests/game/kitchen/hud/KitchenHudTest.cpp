/*
 * Checks the kitchen's HUD from outside: a level is written as XML, the views as template text,
 * and a kitchen is opened with both. The tests then fire game events or call the level's managers,
 * let time run, and look up objects by name to see their texts, fills, scales and whether they are
 * active. Most views animate, so the seconds passed to Run are part of what is tested. Several
 * tests also pause the game or finish the level halfway, since the views must react to that
 * differently.
 */
#include "engine/particles/ParticleEffect.h"
#include "engine/platform/Console.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/text/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/IActiveBoosters.h"
#include "game/kitchen/hud/KitchenTopUI.h"
#include "game/kitchen/hud/LevelTargetView.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/visitors/KitchenVisitorsManager.h"
#include "game/kitchen/windows/DifficultyGradeRewardView.h"
#include "game/kitchen/windows/DifficultyGradeView.h"
#include "game/kitchen/windows/HardLevelCharacter.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfKitchenHud : RestaurantGame {
    // The level text may hold several level elements, as they all go into one list. What is passed
    // as more follows the finished Top tree, so its first line stands without indentation and
    // begins an object of its own.
    void OpenLevel(const std::string& level, const std::string& more = "") {
        using Engine::AssetFiles;
        AssetFiles::AddText(Engine::Assets::Current(), "Targets.data", "LevelTargetAssetsHolder\n");
        AssetFiles::AddText(Engine::Assets::Current(), "Limits.data", "LevelLimitAssetsHolder\n");
        AssetFiles::AddText(Engine::Assets::Current(), "Types.data", "LevelTypeAssetsHolder\n");
        Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
                           "<root><kitchen name='Daybreak'><levels>" + level + "</levels></kitchen></root>"});
        // The asset holders above are empty, so messages about missing pictures are to land in
        // this capture instead of the test's output.
        Engine::ConsoleCapture withoutPictures;
        OpenKitchen("Nothing",
                    "Top size=800,100 anchor=top + KitchenTopUI move=0,300\n"
                    "  Type + LevelTypeUI Slider=Left close_to_end=[Alarm]\n"
                    "    Left + Image\n"
                    "    Count + Text + TextWrapper\n"
                    "    Icon + Image + LevelTypeView assets_holder=Types\n"
                    "    Alarm + CanvasGroup\n"
                    "  Goal + GoalUI ProgressBarSprite=Bar\n"
                    "    Bar + Image\n"
                    "    Progress + Text + TextWrapper\n"
                    "    Target + Image + LevelTargetView assets_holder=Targets\n"
                    "  Limits + LimitsUI\n"
                    "    Burn + LimitView type=burn LimitBack=BurnBack\n"
                    "      BurnBack + Image\n"
                    "    Trash active=false + LimitView type=trash LimitBack=TrashBack\n"
                    "      TrashBack + Image\n"
                    "  Earned + EarnedMoneyUI\n"
                    "    Money + Text text=0 + TextWrapper\n" +
                        more);
    }
    void OpenLevelWithNews() {
        // The skeleton has to be there before OpenLevel, whose template refers to it.
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "mark.skeleton",
                                    "bones\n  mark\nanimations\n  stamp length=1\n    mark turn=[0:0 1:9]\n");
        // The goal is 9 dishes, so a progress of 8 falls just short of it.
        OpenLevel("<level><target type='dish' count='9'/></level>",
                  "Celebration + GoalReachedView\n"
                  "  Mark + Skeleton data=mark + UiSkeletonWrapper\n"
                  "  News + CanvasGroup + GoneDuringPause\n"
                  "    Headline\n"
                  "    More\n"
                  "  Title + CanvasGroup\n");
    }
    static std::string Text(std::string_view name) { return Find(name)->Get<Engine::Text>()->GetText(); }
    static float Fill(std::string_view name) { return Find(name)->Get<Engine::Image>()->Fill(); }
    // The total is fixed at 20, so 7 left should fill the bar to 7 / 20 = 0.35.
    static void SayLeft(int left, bool isLate) {
        EventManager::Fire(LevelTypeProgress{std::to_string(left), 20, float(left), isLate, false});
    }
    // Looks at the object's own flag alone: a child of a hidden parent still counts as seen, and
    // so does a CanvasGroup with an alpha of 0. Tests of fading therefore read the alpha.
    static bool Seen(std::string_view name) { return Find(name)->IsActiveSelf(); }
};

}  // namespace

TEST_F(OfKitchenHud, TellsHowFarTheGoalIsAndWhatLosesTheLevel) {
    OpenLevel("<level><target type='dish' count='40'><limit type='trash'/></target></level>");
    EXPECT_EQ(Text("Progress"), "0/40");
    // The text tells the true count even beyond the goal, while the bar stops at 1: 50 of 40 gives
    // 50/40 and a full bar. The last row checks that both can go back.
    for (const auto& [progress, text, fill] :
         {std::tuple(10, "10/40", 0.25f), std::tuple(50, "50/40", 1.f), std::tuple(0, "0/40", 0.f)}) {
        EventManager::Fire(LevelTargetProgressChanged{progress});
        EXPECT_EQ(Text("Progress"), text);
        EXPECT_EQ(Fill("Bar"), fill);
    }
    // The level names only the trash limit. Its view starts inactive and second in the template,
    // so it must be switched on and moved to the front.
    EXPECT_FALSE(Seen("BurnBack"));
    EXPECT_TRUE(Seen("TrashBack"));
    EXPECT_EQ(Find("Trash")->SiblingIndex(), 0u) << "what counts comes first, without a gap";
    EXPECT_TRUE(Seen("Earned"));

    Engine::Ref<KitchenTopUI> top = Find("Top")->Get<KitchenTopUI>();
    EXPECT_TRUE(top->IsShown());
    EventManager::Fire(LevelFinished{});
    top->OnWindowHidden();  // a closing window calls this for the whole HUD
    EXPECT_FALSE(top->IsShown()) << "it goes for good";
}

TEST_F(OfKitchenHud, CountsNoCoinsThatNobodyPays) {
    const struct {
        const char* Target;
        LevelHandlerType Type;
        bool Counts;
    } cases[] = {{"dish", LevelHandlerType::Normal, true},
                 {"money", LevelHandlerType::Normal, false},  // the goal counts the coins already
                 {"dish", LevelHandlerType::Prestige, false}};
    OpenLevel(
        "<level><target type='dish' count='1'/></level><level><target type='money' count='1'/></level>");
    for (const auto& each : cases) {
        // The comparison gives the number of the level: 0 for the dish level, 1 for the money
        // level. The current level is set before the kitchen opens.
        GameState::Instance().Get<LevelController>().CurLevelId = {"Daybreak", each.Target[0] == 'm',
                                                                   each.Type};
        OpenLevel("");
        EXPECT_EQ(Seen("Earned"), each.Counts) << each.Target;
    }
}

TEST_F(OfKitchenHud, WhoReachesTheGoalHearsSoOnceAndNotOverAWindow) {
    OpenLevelWithNews();
    auto news = [] { return Find("News")->Get<Engine::CanvasGroup>()->Alpha(); };
    // One short of the goal, so nothing may appear yet.
    EventManager::Fire(LevelTargetProgressChanged{8});
    Run(0.5f);
    EXPECT_FALSE(Seen("Mark"));
    EXPECT_EQ(news(), 0);

    // Brings the progress up to the goal. The mark comes at once, but the news wait while Title is
    // visible.
    LevelProcessManager::Instance()->DebugMaxProgress();
    Run(0.5f);
    EXPECT_TRUE(Seen("Mark"));
    EXPECT_EQ(news(), 0) << "a booster's title stands there";
    Find("Title")->Get<Engine::CanvasGroup>()->SetAlpha(0);
    Run(0.5f);
    EXPECT_TRUE(Seen("Headline"));
    EXPECT_EQ(news(), 1);
    // Five seconds are longer than the news last altogether, so they would be over by the end of
    // the pause if their time went on.
    PauseController::Instance()->PauseBy(*this);
    Run(5);
    EXPECT_FALSE(Seen("News"));
    PauseController::Instance()->UnpauseBy(*this);
    EXPECT_TRUE(Seen("News"));
    EXPECT_EQ(news(), 1) << "it has stood still";
    Run(2);
    EXPECT_TRUE(Seen("More"));
    EXPECT_FALSE(Seen("Headline")) << "they take turns in one place";
    Run(2);
    EXPECT_EQ(news(), 0);
    // The goal is already behind: more progress leaves the mark in place and doesn't bring the
    // news again.
    EventManager::Fire(LevelTargetProgressChanged{10});
    Run(0.5f);
    EXPECT_EQ(news(), 0);
    EXPECT_TRUE(Seen("Mark"));
}

TEST_F(OfKitchenHud, TheLastDishPromisesNoMore) {
    OpenLevelWithNews();
    Find("Title")->Get<Engine::CanvasGroup>()->SetAlpha(0);
    // Visitors must stop before the goal is reached, for then nobody is left to serve more. The
    // mark still comes, but the news stay away for the whole 3 seconds, though Title is out of the
    // way.
    KitchenVisitorsManager::Instance()->StopSpawnVisitor();
    LevelProcessManager::Instance()->DebugMaxProgress();
    Run(0.5f);
    EXPECT_TRUE(Seen("Mark"));
    Run(2.5f);
    EXPECT_EQ(Find("News")->Get<Engine::CanvasGroup>()->Alpha(), 0);
}

TEST_F(OfKitchenHud, NewsOfTheGoalEndWithTheLevel) {
    OpenLevelWithNews();
    Find("Title")->Get<Engine::CanvasGroup>()->SetAlpha(0);
    LevelProcessManager::Instance()->DebugMaxProgress();
    Run(2.5f);
    EXPECT_TRUE(Seen("More"));
    EventManager::Fire(LevelFinished{});
    // Looks soon after the end and again 2 seconds later, so the news must neither linger nor come
    // back for their next turn.
    for (const float seconds : {0.3f, 2.f}) {
        Run(seconds);
        EXPECT_EQ(Find("News")->Get<Engine::CanvasGroup>()->Alpha(), 0);
    }
}

TEST_F(OfKitchenHud, AClockRaisesTheAlarmBeforeItStops) {
    OpenLevel("<level time='60s'><target type='money' count='9'/></level>");
    EXPECT_FALSE(Seen("Earned")) << "the goal tells the money already";
    // Stops the level's clock, so that only SayLeft sets the time.
    PauseController::Instance()->PauseBy(*this);
    // The alarm has to go off again as well, for example when the time left is raised.
    for (bool isLate : {false, true, false}) {
        SayLeft(7, isLate);
        EXPECT_EQ(Text("Count"), "7");
        EXPECT_FLOAT_EQ(Fill("Left"), 0.35f);
        EXPECT_EQ(Seen("Alarm"), isLate);
    }
    const Engine::Ref<Engine::CanvasGroup> look = Find("Alarm")->Get<Engine::CanvasGroup>();
    SayLeft(7, true);
    EXPECT_EQ(look->Alpha(), 1);
    // Once the goal is reached the alarm fades to 0 even though the news still say it is late; the
    // end of the level then switches the object off.
    LevelProcessManager::Instance()->DebugMaxProgress();
    SayLeft(6, true);
    EXPECT_EQ(look->Alpha(), 0) << "whoever has won needn't hurry";
    EventManager::Fire(LevelFinished{});
    EXPECT_FALSE(Seen("Alarm")) << "the level is over";
}

TEST_F(OfKitchenHud, TheLastGuestsRaiseNoAlarm) {
    OpenLevel("<level><target type='like' count='9'/></level>");
    // The template doesn't set the alarm's state, so it is compared with what it was before. This
    // level has no time limit, and the same late news that raise the alarm on a clock must change
    // nothing here, nor make the icon pulse.
    const bool before = Seen("Alarm");
    SayLeft(3, true);
    Run(0.4f);
    EXPECT_EQ(Seen("Alarm"), before);
    EXPECT_EQ(Find("Icon")->LocalScale().X, 1);
}

TEST_F(OfKitchenHud, TheGoalJumpsWithWhatItCounts) {
    OpenLevel("<level><target type='like' count='9'/></level>");
    Find("Target")->Get<LevelTargetView>()->Init();  // in the game, `SetupSprite` does this
    auto size = [] { return Find("Target")->LocalScale().X; };
    // The goal counts likes, so a finished item must not move the picture.
    EventManager::Fire(Visitor_ItemCompleted{});
    Run(0.15f);
    EXPECT_EQ(size(), 1);
    EventManager::Fire(Visitor_LikeReceived{});
    Run(0.15f);
    const float high = size();
    EXPECT_GT(high, 1.2f);
    // No time passes between this event and the check, so a jump that began anew would show at
    // once as another size.
    EventManager::Fire(Visitor_LikeReceived{});
    EXPECT_EQ(size(), high) << "it is jumping already";
    Run(1);
    EXPECT_EQ(size(), 1);
}

TEST_F(OfKitchenHud, AnExplanationLeavesBeforeItHidesAnOrder) {
    OpenLevel("<level><target type='like' count='9'/></level>",
              "Icon2 size=100,100 + Image + LevelTargetView assets_holder=Targets Caption=Says\n"
              "  Bubble active=false + GoneOnceRead\n"
              "    Says + Text + TextWrapper\n");
    Find("Icon2")->Get<LevelTargetView>()->Init();  // in the game, `SetupSprite` does this
    // The second round proves that the bubble can be opened again after it has gone by itself. It
    // is there after 1 second and gone after 4.
    for (int time : {1, 2}) {
        Tap("Icon2");
        Run(1);
        EXPECT_TRUE(Seen("Bubble")) << time;
        Run(3);
        EXPECT_FALSE(Seen("Bubble")) << time;
    }
}

// ---- The combo

TEST_F(OfKitchenHud, AComboBurnsAndPaysUntilItsTimeIsOver) {
    std::string bars = "bones\n  bar\nanimations\n";
    // One animation for each of the bar's looks, 0 to 5, all 1 second long, so that their time
    // reads as the part of the combo that is over.
    for (int i = 0; i <= 5; ++i)
        bars += "  progress_bar_" + std::to_string(i) + " length=1\n    bar turn=[0:0 1:90]\n";
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "bars.skeleton", bars);
    OpenLevel(
        "<level><target type='dish' count='9'/></level>",
        "Combo + ComboView CooldownBar=Bars StepText=Step ComboText=Word Fire=Fire\n"
        "  Fire + ParticleEffect\n"
        "  Step + Text + TextWrapper\n"
        "  Word + Text + TextWrapper\n"
        "  Bars + Skeleton data=bars + UiSkeletonWrapper\n"
        "Purse + ComboMoneyAnimation CounterIndicatorFab=Coins\n"
        "  Coins + CanvasGroup + KitchenCounterIndicator FadeGroup=Coins MoneyText=Amount play_sound=false\n"
        "    Amount + Text + TextWrapper\n");
    Find("Combo")->SetActive(true);  // ComboView hides itself while the combo is locked
    Game.Frame(0.02f);
    auto played = [] { return Find("Bars")->Get<Engine::Skeleton>()->State()->Current(); };
    // Joins the amounts of all active indicators in the order of the children. Indicators at rest
    // are inactive and left out, so +12+15 means that two are on screen together.
    auto purses = [] {
        std::string seen;
        for (const auto& child : Find("Purse")->Children())
            if (child->IsActiveSelf()) seen += child->FindBelow("Amount")->Get<Engine::Text>()->GetText();
        return seen;
    };
    EXPECT_EQ(Find("Combo")->LocalScale().X, 0);

    // The event carries the step, the coins paid and the seconds the combo lasts. Steps count from
    // 0 but are shown from 1, so this one reads 1.
    EventManager::Fire(Combo_StepChanged{0, 0, 4});
    Run(0.7f);
    EXPECT_EQ(Find("Combo")->LocalScale().X, 1);
    EXPECT_EQ(Text("Step"), "1");
    EXPECT_EQ(purses(), "") << "it has paid nothing";
    EXPECT_TRUE(Seen("Fire"));

    // Step 7 is beyond the last bar, so progress_bar_5 stays in use while the text goes on to 8.
    EventManager::Fire(Combo_StepChanged{7, 12, 4});
    EXPECT_EQ(Find("Fire")->Get<Engine::ParticleEffect>()->ShapeScale().X, 3);
    Run(1);
    EXPECT_EQ(Text("Step"), "8");
    EXPECT_EQ(played()->Name(), "progress_bar_5");
    // The animation of 1 second is stretched over the 4 seconds of the combo: after 1 second it
    // stands at 1 / 4. The pause that follows must leave it there.
    EXPECT_NEAR(played()->Time(), 0.25f, 0.02f) << "it lasts as long as the combo";
    PauseController::Instance()->PauseBy(*this);
    Run(1);
    EXPECT_NEAR(played()->Time(), 0.25f, 0.02f);
    PauseController::Instance()->UnpauseBy(*this);
    EXPECT_EQ(purses(), "+12");
    EventManager::Fire(Combo_StepChanged{3, 15, 4});
    Run(0.1f);
    EXPECT_EQ(purses(), "+12+15") << "the first one goes while the second comes";
    Run(0.5f);
    EXPECT_EQ(purses(), "+15");
    Run(4);
    EXPECT_EQ(purses(), "");
    EventManager::Fire(Combo_StepChanged{1, 6, 4});  // shown by an indicator that was used before
    Run(0.5f);
    EXPECT_EQ(purses(), "+6");
    Run(4);
    // The level type is changed while the kitchen runs, so it has to be looked up when the coins
    // arrive. The 4 seconds before let the last indicator go first.
    KitchenLevelManager::Instance()->CurrentLevelId.LevelType = LevelHandlerType::Prestige;
    EventManager::Fire(Combo_StepChanged{2, 9, 4});
    Run(0.5f);
    EXPECT_EQ(purses(), "") << "this level pays no coins";

    // A step of -1 means that the combo is over.
    EventManager::Fire(Combo_StepChanged{-1, 0, 4});
    Run(0.3f);
    EXPECT_EQ(Find("Combo")->LocalScale().X, 0);
    EXPECT_FALSE(Seen("Fire"));

    EventManager::Fire(Combo_StepChanged{0, 0, 4});
    Run(0.3f);
    EventManager::Fire(LevelFinished{});
    // The pause comes right after the end of the level, so the combo must be able to shrink while
    // the game stands still.
    PauseController::Instance()->PauseBy(*this);  // the window of a won level does this, too
    Run(0.3f);
    EXPECT_EQ(Find("Combo")->LocalScale().X, 0);
}

// ---- Difficulty grades

TEST_F(OfKitchenHud, EachGradeHasItsLook) {
    // Two animations that differ by name, so that the test can tell which list of variants was
    // used.
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "face.skeleton",
                                "bones\n  face\nanimations\n  calm length=1\n    face turn=[0:0 1:9]\n"
                                "  cross length=1\n    face turn=[0:0 1:9]\n");
    OpenLevel(
        "<level><target type='dish' count='9'/></level>",
        "Grade + DifficultyGradeViewsGroup views=[Words Face]\n"
        "  Words + Text + TextWrapper\n"
        "    + DifficultyGradeColorTextView Text=Words variants=[{grade=Hard color=#ff0000 offset=0,10}]\n"
        "  Face + Skeleton data=face + UiSkeletonWrapper\n"
        "    + StartLevelWindowDifficultyGradeView SkeletonGraphicsWrapper=Face "
        "variants=[{grade=Hard animation=calm}] lose_level_variants=[{grade=Hard animation=cross}]\n");
    auto group = Find("Grade")->Get<DifficultyGradeViewsGroup>();
    auto face = Find("Face")->Get<StartLevelWindowDifficultyGradeView>();
    auto hard = std::make_shared<LevelInfo>();
    hard->DifficultyGrade = DifficultyGrade::Hard;
    // The flag goes in before Setup, which picks from variants after a win and from
    // lose_level_variants after a loss. Two rounds on the same views also catch an offset that
    // adds up: the second would give 20 instead of 10.
    for (bool hasWon : {true, false}) {
        face->SetupWinLevelFlag(hasWon);
        group->Setup(hard);
        EXPECT_EQ(Find("Words")->AnchoredPosition().Y, 10) << "from its first place each time";
        EXPECT_TRUE(Seen("Face"));
        EXPECT_EQ(Find("Face")->Get<Engine::Skeleton>()->State()->Current()->Name(),
                  hasWon ? "calm" : "cross");
    }
    // An empty pointer counts as the Normal grade. Neither view has a variant for it, so the face
    // hides and the words return to their first place.
    group->Setup(std::shared_ptr<const LevelInfo>());
    EXPECT_FALSE(Seen("Face")) << "without a level it is a normal one";
    EXPECT_EQ(Find("Words")->AnchoredPosition().Y, 0);
}

namespace {

// Stands in for the game's list of boosters, so that a test can set what is picked. It has no
// fields for templates, hence the empty Describe.
struct PickedBoosters final : Engine::Component, IActiveBoosters {
    std::vector<BoosterType> Picked;
    std::vector<BoosterType> ActiveBoosters() const override { return Picked; }
    static void Describe(Engine::Fields<PickedBoosters>&) {}
};

}  // namespace

TEST_F(OfKitchenHud, OnHardLevelsSomebodyPraisesThePickedBoosters) {
    // The type must be known before OpenLevel, as the template there names it.
    ADD_TYPES(PickedBoosters);
    OpenLevel("<level><target type='dish' count='9'/></level>",
              "Boosters + PickedBoosters\n"
              "Cook + MonologueHardLevelCharacter BubbleRoot=Bubble Text=Words BoosterLayout=Boosters\n"
              "  Bubble\n"
              "    Words + Text + TextWrapper\n");
    auto cook = Find("Cook")->Get<MonologueHardLevelCharacter>();
    auto boosters = Find("Boosters")->Get<PickedBoosters>();
    LevelInfo level;
    level.Id = KitchenLevelManager::Instance()->CurrentLevelId;
    // The list is changed before the event, since the character asks for it on hearing the event.
    // The event names DoubleIncome even when nothing is picked, so the bubble has to follow the
    // list and not the event.
    auto pick = [&](std::vector<BoosterType> picked) {
        boosters->Picked = std::move(picked);
        EventManager::Fire(Booster_Selected{BoosterType::DoubleIncome});
        return Seen("Bubble");
    };
    // Both overloads are needed: one takes the grade, the other the level whose attempts are
    // looked up.
    auto open = [&](DifficultyGrade grade) {
        cook->Setup(grade);
        cook->Setup(level);
    };
    open(DifficultyGrade::Hard);
    EXPECT_TRUE(Seen("Cook"));
    EXPECT_FALSE(pick({BoosterType::DoubleIncome})) << "the level has never been tried";
    // The attempt is stored under the same id that the level was given above; with it, the same
    // choice of booster now brings the bubble.
    GameState::Instance().Get<ProgressController>().RegisterLevelAttempt(level.Id);
    EXPECT_TRUE(pick({BoosterType::DoubleIncome}));
    EXPECT_FALSE(pick({}));
    // Ends the first setup before the character is set up anew for another grade.
    cook->DeInit();
    open(DifficultyGrade::Normal);
    EXPECT_FALSE(Seen("Cook"));
}

TEST_F(OfKitchenHud, HardLevelsShowWhatTheyGiveOnTop) {
    OpenLevel("<level><target type='dish' count='9'/></level>",
              "Extra + DifficultyGradeRewardView rewards=[First Second]\n"
              "  First + Image + RewardItemView RewardImage=First\n"
              "  Second + Image + RewardItemView RewardImage=Second\n");
    auto extra = Find("Extra")->Get<DifficultyGradeRewardView>();
    LevelInfo level;
    level.Id = LevelId("Daybreak", 3);
    level.DifficultyGrade = DifficultyGrade::Hard;
    extra->Setup(level);
    // The grade is Hard, but there is no reward to show yet, so the whole view hides.
    EXPECT_FALSE(Seen("Extra")) << "nothing";
    // One reward for two item views: the first is filled, and the one left over must hide.
    level.DifficultRewards.push_back({.Name = "Soft", .Type = RewardItemType::Currency, .Value = 50});
    Engine::ConsoleCapture withoutPictures;
    extra->Setup(level);
    EXPECT_TRUE(Seen("Extra"));
    EXPECT_TRUE(Seen("First"));
    EXPECT_FALSE(Seen("Second"));
    // The reward is still in the list, so here it is the grade alone that hides the view.
    level.DifficultyGrade = DifficultyGrade::Normal;
    extra->Setup(level);
    EXPECT_FALSE(Seen("Extra"));
}
