/*
 * Checks what the player sees of boosters before and during a level. Scenes are written as
 * indented text in which components refer to each other by name; SetUp supplies tiny pictures,
 * skeletons and configs for them. A test opens a room or kitchen, changes the state through
 * BoostersController or BoosterManager, lets time run, and then looks at active nodes, texts and
 * playing animations. Configs and StarterFields have to be set before the scene is opened.
 */
#include "engine/assets/AssetFiles.h"
#include "engine/graphics/pictures/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonState.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "framework/events/EventManager.h"
#include "game/core/time/PauseController.h"
#include "game/kitchen/boosters/BoosterAmounts.h"
#include "game/kitchen/boosters/BoosterButtons.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/boosters/InLevelBoosters.h"
#include "game/kitchen/boosters/PlaceBoosterViews.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using enum BoosterType;
using Engine::Ref;
using Tarvik::TimeDelta;

namespace {

struct OfBoosterViews : RestaurantGame {
    void SetUp() override {
        RestaurantGame::SetUp();
        Engine::Assets& assets = Engine::Assets::Current();
        // One blank picture of 8 by 8 pixels serves for all sprites. The page name in the sprite
        // list has to match its file name.
        Engine::AssetFiles::AddText(assets, "art/dot-0.png", Engine::Picture(8, 8).ToPng());
        Engine::AssetFiles::AddText(assets, "art/dot.sprites",
                                    "page dot-0.png 8 8\ndot 0  0 0 8 8  0 0  8 8  0.5 0.5  1 0 0 0 0\n");
        std::string animations;
        // These animations last one second, which the waiting times in the tests rely on: after
        // 1.1 s such an animation is over, after 0.5 s it is half way.
        for (const char* name : {"click", "activation", "action", "animation"})
            animations += "  " + std::string(name) + "  length=1\n    body  turn=[0:0 1:9]\n";
        Engine::AssetFiles::AddText(
            assets, "figure.skeleton",
            "bones\n  body\nslots\n  body\nskins\n  common\n    body  sprite=dot\nanimations\n"
            "  idle  length=0.5\n    body  turn=[0:0 0.5:9]\n" +
                animations);
        std::string items;
        for (const char* type : {"NoOvercook", "DoubleIncome", "InstantCooking", "Waiter", "TastyTime"})
            items += "    - {type=" + std::string(type) + " sprite=dot off=dot part=dot animation=figure}\n";
        Engine::AssetFiles::AddText(assets, "Boosters.data", "BoosterAssetsHolder\n  items\n" + items);
        // The balance config must stay last in this list, because a test replaces it through
        // Configs.back(). InstantCooking, Waiter and TastyTime have no parts_count here, and the
        // tests below treat a single part of InstantCooking or Waiter as a whole booster.
        Configs = {
            {"Configs/Main/DefsConfig.xml",
             "<root><boosters><booster type='NoOvercook' parts_count='3'/><booster type='DoubleIncome' "
             "parts_count='3'/><booster type='InstantCooking' open_level='4'/>"
             "<booster type='Waiter' time='4'/><booster type='TastyTime' time='6'/></boosters></root>"},
            {"Configs/Locales/LocaleConfig_English.xml",
             "<root><group name='Windows'><group name='StartLevelWindow'><text name='BoosterLocked' "
             "text='After level {0}'/></group></group></root>"},
            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
             "<root><kitchen name='Daybreak'><levels><level wait='30s' spawn='1000s'><target type='dish' "
             "count='1'/><orders><order><alias "
             "value='Dish'/></order></orders></level></levels></kitchen></root>"}};
    }

    // Builds the scene text that both kinds of button share. The name goes first in the text and
    // becomes the root node, so a caller may append a position to it. The text in more is added as
    // further children and has to be indented by two spaces already.
    static std::string Button(const std::string& name, const std::string& kind, const std::string& more) {
        return name + " size=80,80 + Image + MultiImageButton + " + kind + "\n" +
               "  BoosterView + Image + BoosterView assets_holder=Boosters\n"
               "  LockBack\n  PlusIcon\n"
               "  Amount + BoosterAmountView Text=Number\n    Number + Text + TextWrapper\n" +
               more;
    }
    // The name is also used for LockTapButton, so the lock refers to its own button. Buttons in
    // one scene therefore need different names.
    static std::string Choice(const std::string& name, int x) {
        return Button(
            name + " at=" + std::to_string(x) + ",0", "WindowSelectableBoosterButton",
            "  SelectedBack + Image\n  SelectedIcon\n"
            "  LockView + CanvasGroup + BoosterLockView Animation=Lock LockTapButton=" +
                name +
                " FadeGroup=LockView UnlockProgressBar=Bar\n"
                "    Lock + Skeleton data=figure + UiSkeletonWrapper\n    Bar + Slider + SliderWrapper\n"
                "    OpensAfter + Text + TextWrapper\n"
                "  HintView + BoosterHintView Description=Words\n"
                "    Words + Text + TextWrapper\n");
    }

    static BoostersController& Boosters() { return GameState::Instance().Get<BoostersController>(); }
    static bool Seen(std::string_view name) { return Find(name)->IsActive(); }
    static std::string Text(std::string_view name) { return Find(name)->Get<Engine::Text>()->GetText(); }
    // Gives an empty string when the skeleton has no state yet or plays nothing, so a comparison
    // with a name fails cleanly instead of crashing.
    static std::string Playing(std::string_view name) {
        auto state = Find(name)->Get<Engine::Skeleton>()->State();
        auto now = state ? state->Current() : nullptr;
        return now ? now->Name() : "";
    }

    // Opens a kitchen with one pan that carries both booster effects. The guard's animation is set
    // to loop and the spark's isn't, so the shield can stay while the spark goes away by itself.
    Ref<BaseCookingPlace> OpenPan() {
        StarterFields = "VisitorsHolder=Seats";
        OpenKitchen(
            "Seats + VisitorsHolder\n  Guests + PoolVisitorView\n"
            "Pan + FoodPlace + DefaultCookingPlace\n  Timer + CookingTimerHolder\n"
            "    Guard + NoOvercookBoostView AnimationWrapper=Shield loops=true\n"
            "      Shield + Skeleton data=figure + SceneSkeletonWrapper\n"
            "    Instant + InstantCookingBoostView AnimationWrapper=Spark\n"
            "      Spark + Skeleton data=figure + SceneSkeletonWrapper");
        return Find("Pan")->Get<BaseCookingPlace>();
    }
};

}  // namespace

// ---- Before a level

TEST_F(OfBoosterViews, AreChosenByThoseWhoHaveThem) {
    // The buttons have to be children of the layout, so each of their lines moves in by two
    // spaces. The newline put in front lets Replace reach the first line as well, and substr(1)
    // takes it away again.
    OpenRoom("Nothing",
             "Choices size=900,100 + BoosterLayout\n" +
                 Engine::Replace("\n" + Choice("A", -300) + Choice("B", 0) + Choice("C", 300), "\n", "\n  ")
                     .substr(1));
    Boosters().UpdateUnlocks();  // leaves InstantCooking locked
    // 450 parts at 3 for each make 150 boosters, more than the label shows in full, hence the
    // "99+" below.
    Boosters().AddBoosterParts(NoOvercook, 450, "test");
    Ref<BoosterLayout> layout = Find("Choices")->Get<BoosterLayout>();
    layout->Init(nullptr);
    EXPECT_FALSE(Find("A")->Get<Engine::Button>()->CanBeUsed()) << "its padlock springs open";
    // Long enough for the one-second animation of the padlock, after which the button can be used.
    Run(1.6f);
    EXPECT_EQ(Text("A/Amount/Number"), "99+");
    EXPECT_FALSE(Seen("A/LockView"));
    EXPECT_TRUE(Seen("B/PlusIcon"));
    EXPECT_TRUE(Seen("C/LockView"));
    EXPECT_EQ(Text("C/LockView/OpensAfter"), "After level 4");
    // A second Init must not play the unlocking again, so the button is usable without a wait.
    layout->Init(nullptr);
    EXPECT_TRUE(Find("A")->Get<Engine::Button>()->CanBeUsed()) << "it does so only once";

    using Types = std::vector<BoosterType>;
    // A is owned and gets chosen. B is unlocked but there is none to use, and C is locked, so its
    // tap brings up the hint instead.
    for (const char* name : {"A", "B", "C"}) Tap(name);
    EXPECT_EQ(layout->ActiveBoosters(), Types{NoOvercook});
    EXPECT_TRUE(Seen("C/HintView"));
    Tap("A");
    EXPECT_EQ(layout->ActiveBoosters(), Types{});
    // A choice forced with true can't be undone by a tap, unlike the one made by hand above.
    layout->ForceSelectBooster(NoOvercook, true);
    Tap("A");
    EXPECT_EQ(layout->ActiveBoosters(), Types{NoOvercook}) << "it is settled";

    // An endless booster counts as chosen without a tap, and its button is blocked as long as it
    // lasts. The layout has to follow the change without another Init.
    Boosters().AddEndlessBooster(DoubleIncome, TimeDelta::FromMin(1));
    EXPECT_EQ(layout->ActiveBoosters(), (Types{NoOvercook, DoubleIncome}));
    EXPECT_FALSE(Find("B")->Get<Engine::Button>()->CanBeUsed());
    Boosters().CompleteEndlessBooster(DoubleIncome);
    EXPECT_EQ(layout->ActiveBoosters(), Types{NoOvercook});

    // Owning a whole booster opens its lock although level 4 hasn't been reached, and the layout
    // learns of it while it is open.
    Boosters().AddBoosterParts(InstantCooking, 1, "shop");
    Run(1.6f);
    EXPECT_FALSE(Seen("C/LockView")) << "nobody pays for a padlock";
    Tap("C");
    EXPECT_EQ(layout->ActiveBoosters(), (Types{NoOvercook, InstantCooking}));
}

TEST_F(OfBoosterViews, AreOfferedWhereTheyCanHelp) {
    // Must come before OpenRoom. The kettle has no overcook time and the pan opens at level 1, so
    // food can burn from level 1 on but not at level 0.
    Configs.back().Bytes =
        "<root><kitchen name='Daybreak'><upgrades><upgrade name='Kettle'><level cook_time='2s'/></upgrade>"
        "<upgrade name='Pan' open_level='1'><level overcook_time='5s'/></upgrade></upgrades>"
        "<machines><machine name='Kettle' upgrade='Kettle'/><machine name='Pan' upgrade='Pan'/></machines>"
        "<levels><level/><level><target type='dish'/></level><level><target type='money'/></level>"
        "</levels></kitchen></root>";
    OpenRoom("Nothing",
             "Choices size=900,100 + BoosterLayout\n" +
                 Engine::Replace("\n" + Choice("A", -300) + Choice("B", 0), "\n", "\n  ").substr(1));
    Boosters().UpdateUnlocks();
    Boosters().AddBoosterParts(NoOvercook, 3, "test");
    Ref<BoosterLayout> layout = Find("Choices")->Get<BoosterLayout>();
    const auto level = [](int32_t index) {
        return GameState::Instance().Get<KitchenController>().GetLevelInfoById(LevelId("Daybreak", index));
    };
    layout->Init(level(0));
    // Forcing a booster that is hidden at this level must not bring it into the list of active
    // ones.
    layout->ForceSelectBooster(NoOvercook, false);
    EXPECT_FALSE(Seen("A")) << "nothing burns there yet";
    EXPECT_TRUE(Seen("B"));
    EXPECT_EQ(layout->ActiveBoosters(), std::vector<BoosterType>{});
    layout->Init(level(1));
    EXPECT_TRUE(Seen("A"));

    // With a dish goal the prestige mode gives no use for doubled coins, but a money goal makes
    // them useful again.
    const auto canDouble = [](int32_t index, LevelHandlerType type) {
        return BoosterManager::CanHelpIn(DoubleIncome, LevelId("Daybreak", index, type));
    };
    EXPECT_TRUE(canDouble(1, LevelHandlerType::Normal));
    EXPECT_FALSE(canDouble(1, LevelHandlerType::Prestige)) << "which pays no coins";
    EXPECT_TRUE(canDouble(2, LevelHandlerType::Prestige)) << "which asks for them";
    // The info handed to Init is the same as for the normal mode, so the layout can know of the
    // prestige mode just from the current level. It has to be set before Init.
    BaseLevelManager::Instance()->CurrentLevelId = {"Daybreak", 1, LevelHandlerType::Prestige};
    layout->Init(level(1));
    EXPECT_FALSE(Seen("B"));
}

TEST_F(OfBoosterViews, FillUpPartByPart) {
    OpenRoom("Nothing",
             "Parts + BoosterPartProgressBar ProgressBar=Bar ProgressAmount=Amount\n"
             "  Bar + Slider + SliderWrapper\n  Amount + Text + TextWrapper");
    Ref<BoosterPartProgressBar> parts = Find("Parts")->Get<BoosterPartProgressBar>();
    auto bar = [] { return Find("Bar")->Get<Engine::Slider>()->Value(); };
    // Four parts are one whole booster and one part of the next, so the bar shows 1 of 3.
    Boosters().AddBoosterParts(NoOvercook, 4, "test");
    parts->Init(NoOvercook);
    EXPECT_EQ(Text("Amount"), "1/3");
    EXPECT_FLOAT_EQ(bar(), 1 / 3.f);
    // Goes back to the moment before the last two parts came: 4 - 2 = 2, so the bar stands at 2/3,
    // while the text counts on to 4/3.
    parts->SetupPreviousProgress(2);
    EXPECT_EQ(Text("Amount"), "4/3");
    EXPECT_FLOAT_EQ(bar(), 2 / 3.f);
    // The call itself starts the animation. The bar ends at 1/3 and not above 1, since the full
    // booster is taken off.
    parts->GetProgressAnimation(0.5f);
    Run(0.6f);
    EXPECT_NEAR(bar(), 1 / 3.f, 1e-5f);
}

// ---- Animated pictures

TEST_F(OfBoosterViews, NodNowAndThenAndJumpWhenChosen) {
    // The picture rests at first and moves by itself after about four seconds. The two runs end at
    // 3.9 s and 4.2 s, just before and just after that moment.
    OpenRoom("Nothing",
             "View + Image + BoosterAnimationView assets_holder=Boosters SkeletalGraphic=Alive\n"
             "  Alive + Skeleton + UiSkeletonWrapper");
    Ref<BoosterAnimationView> view = Find("View")->Get<BoosterAnimationView>();
    auto isMoving = [] { return Find("Alive")->Get<UiSkeletonWrapper>()->GetCurrentTime() > 0; };
    view->SetupDefaultView(NoOvercook);
    Run(3.9f);
    EXPECT_FALSE(isMoving());
    Run(0.3f);
    EXPECT_TRUE(isMoving());
    view->OnSelectView(NoOvercook);
    EXPECT_EQ(Playing("Alive"), "click");
    Run(0.5f);
    const float at = Find("Alive")->Get<UiSkeletonWrapper>()->GetCurrentTime();
    // Choosing the same booster again mustn't restart the jump, so the time has to stay exactly as
    // it was. Another type does restart it from 0.
    view->OnSelectView(NoOvercook);
    EXPECT_EQ(Find("Alive")->Get<UiSkeletonWrapper>()->GetCurrentTime(), at) << "it jumps once";
    view->OnSelectView(DoubleIncome);
    EXPECT_EQ(Find("Alive")->Get<UiSkeletonWrapper>()->GetCurrentTime(), 0) << "this is another one";
    // The inactive state falls back to the still image and hides the skeleton.
    view->SetupInactiveView(DoubleIncome);
    EXPECT_FALSE(Seen("Alive"));
    EXPECT_TRUE(Find("View")->Get<Engine::Image>()->IsEnabled());
}

// ---- In a level

TEST_F(OfBoosterViews, AreUsedInTheLevelAndCountTheirLastSeconds) {
    StarterFields = "VisitorsHolder=Seats";
    const std::string button = Button(
        "BoosterButton", "SelectableInLevelBoosterButton type=Waiter hide_if_locked=true", "  EndlessView\n");
    OpenKitchen("Seats + VisitorsHolder\n  Guests + PoolVisitorView",
                "Helper size=80,80 + WaiterBoostUI\n" +
                    Engine::Replace("\n" + button, "\n", "\n  ").substr(1) +
                    "\n  Counter + BoostRemainingTimeCounter Text=Left\n"
                    "    Left + Text + TextWrapper\n"
                    "  Duplicate + Image + BoosterInLevelView assets_holder=Boosters SkeletalGraphic=Alive\n"
                    "    Alive + Skeleton + UiSkeletonWrapper");
    Find("Helper")->Get<WaiterBoostUI>()->Init();
    EXPECT_FALSE(Seen("BoosterButton"));
    // The button was hidden because the booster was locked. Buying a whole one unlocks it, and the
    // button appears without a new Init.
    Boosters().AddBoosterParts(Waiter, 1, "shop");  // bought at the last chance
    Tap("BoosterButton");
    EXPECT_TRUE(BoosterManager::Instance()->IsBoosterActive(Waiter));
    EXPECT_FALSE(Boosters().HasBooster(Waiter));
    // The animation lasts 1 s and the booster 4 s, so it is played at 1 / 4 of its speed and both
    // end together.
    EXPECT_FLOAT_EQ(Find("Alive")->Get<UiSkeletonWrapper>()->TimeScale(), 0.25f) << "as long as the booster";

    // After 0.8 s there are 3.2 s left and the counter stays hidden. After 1.2 s there are 2.8 s
    // left, which it rounds up to 3.
    Run(0.8f);
    EXPECT_FALSE(Seen("Left"));
    Run(0.4f);
    EXPECT_EQ(Text("Left"), "3");
    BoosterManager::Instance()->PauseInGameBooster(Waiter);
    // There are two separate reasons to pause. Lifting the pause of the game must not set a
    // booster going that was paused by itself, neither its counter nor its animation.
    PauseController::Instance()->PauseBy(*this);
    PauseController::Instance()->UnpauseBy(*this);  // the booster itself is still paused
    Run(2);
    EXPECT_EQ(Text("Left"), "3");
    EXPECT_EQ(Find("Alive")->Get<UiSkeletonWrapper>()->TimeScale(), 0);
    BoosterManager::Instance()->ResumeInGameBooster(Waiter);
    // The 2 s of the pause don't count: 2.8 - 1 = 1.8 s are left, shown as 2.
    Run(1);
    EXPECT_EQ(Text("Left"), "2");
    Run(2.1f);
    EXPECT_FALSE(Seen("Left"));
    EXPECT_FALSE(Seen("Alive"));
    Tap("BoosterButton");
    EXPECT_FALSE(BoosterManager::Instance()->IsBoosterActive(Waiter)) << "there is none left";
}

TEST_F(OfBoosterViews, GuardFoodAndLetInstantCookingGoFirst) {
    Ref<BaseCookingPlace> pan = OpenPan();
    EXPECT_FALSE(Seen("Shield"));
    BoosterManager::Instance()->UseFreeBooster(NoOvercook);
    EXPECT_EQ(Playing("Shield"), "activation");
    // The event is fired by hand, so no food has to be cooked. It arrives while the activation
    // still plays, so the action has to wait for its turn.
    pan->OnStateChanged.Fire({pan, CookingState::Ready});
    Run(1.1f);
    EXPECT_EQ(Playing("Shield"), "action") << "what it could not show at once";
    Run(3);
    EXPECT_TRUE(Seen("Shield"));
    // Once the place is free there is nothing left to guard, and the shield goes at once.
    pan->OnStateChanged.Fire({pan, CookingState::Free});
    EXPECT_FALSE(Seen("Shield"));

    pan->OnStateChanged.Fire({pan, CookingState::Ready});
    // While the spark plays, the shield steps aside. It must come back when that second is over,
    // because the food is still ready and the guard still active.
    BoosterManager::Instance()->UseFreeBooster(InstantCooking);
    EXPECT_FALSE(Seen("Shield"));
    EXPECT_TRUE(Seen("Spark"));
    Run(1.1f);
    EXPECT_TRUE(Seen("Shield"));
}

TEST_F(OfBoosterViews, GuardFoodForAsLongAsItIsReady) {
    Ref<BaseCookingPlace> pan = OpenPan();
    BoosterManager::Instance()->UseFreeBooster(NoOvercook);
    // These events come before the animation of the activation has ended.
    pan->OnStateChanged.Fire({pan, CookingState::Free});
    pan->OnStateChanged.Fire({pan, CookingState::Ready});
    // The later event counts: Free must not leave the shield hidden once Ready has followed it,
    // even though both came during the activation.
    Run(3);
    EXPECT_TRUE(Seen("Shield"));
}
