#include <gmock/gmock.h>

#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "framework/events/EventManager.h"
#include "game/core/camera/Snapshot.h"
#include "game/core/sound/AudioSourceWrapper.h"
#include "game/core/sound/SoundManager.h"
#include "game/messages/RoomEvents.h"
#include "game/room/ending/EndEpisodeCommentsView.h"
#include "game/room/ending/EndEpisodeWindow.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"
#include "tests/support/ScriptedBundles.h"

using namespace Zadodir;
using Engine::Ref;
using Tarvik::EventManager;
using testing::ElementsAre;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

constexpr const char* Window = R"(EndEpisodeWindow anchor=stretch
  + EndEpisodeWindow
  + WindowController with_background=false
  + WindowShowHideAnimation start_anim=NoAnim end_anim=NoAnim
  TapableBack anchor=stretch + TouchArea + Button + ButtonWrapper
  BeforeAfterView anchor=stretch + EndEpisodeBeforeAfterView
    PreImageMask anchor=stretch + RectMask
      CameraPreImage + Image + ImageWrapper
    CameraMaskHandler anchor=left
    MaskEndPoint anchor=right
    WhiteBack + Image + ImageWrapper
  VideoPreview + EndEpisodeVideoPreview
    MirvetteRoot size=10
    MirvetteStartPosition size=10
    WindowRoot size=10
      Hashtags + Text + TextWrapper
      Thumbnail + Image + ImageWrapper
      PlayImage + Image + ImageWrapper
      LikesCounter + AnimatedCounter
      CommentsCounter + AnimatedCounter
  CommentsView anchor=stretch + CanvasGroup
    + EndEpisodeCommentsView spawn_points=[Spawn] CanvasGroup=CommentsView CommentsMask=Mask
    Spawn anchor=bottom
    Mask anchor=stretch + RectMask + EndEpisodeCommentsMask mask=Mask
      CommentsHolder anchor=stretch
    CommentFab size=400,100 pivot=top + EndEpisodeComment
      Avatar + Image + ImageWrapper
      UserName + Text + TextWrapper
      UserId + Text + TextWrapper
      Message size=300,40 + Text + TextWrapper
  TapText + Text text=Go + TextWrapper
  SkipButton anchor=top size=100 + TouchArea + Button + ButtonWrapper + CanvasGroup
)";

struct OfTheEnd : RestaurantGame {
    std::map<std::string, std::string> Looks;
    Ref<EndEpisodeWindow> Shown;
    Ref<SoundManager> Sounds;

    void SetUp() override {
        Configs = {{"Configs/Room/ImprovementsConfig_Daybreak.xml",
                    "<root><improvements>"
                    "<improvement name='Wall' location_name='Hall' hide_on_end='false'/>"
                    "<improvement name='Sofa' location_name='Corner'/></improvements></root>"},
                   {"Configs/Room/TasksConfig_Daybreak.xml",
                    "<root><tasks><task name='Paint'/></tasks><task_rewards>"
                    "<task_reward reward_name='Puzzle'/>"
                    "<task_reward reward_name='All' count_completed_tasks='1'/></task_rewards></root>"}};
        RoomWindows = {{"EndEpisodeWindow.template", Window}};
        OtherBundles = {{"room_ending",
                         {{"EndEpisodeAssetsHolder.data",
                           "EndEpisodeAssetsHolder\n"
                           "  customers\n    - {id=ann}\n    - {id=bob}\n"
                           "  comments\n    - {index=1}\n    - {index=2}\n"}}}};
        EventManager::Subscribe<Improvement_SetupImprovement>(this, &OfTheEnd::OnSetup);
        EventManager::Subscribe<RoomItems_Default>(this, &OfTheEnd::OnDefault);
        EventManager::Subscribe<Improvement_ReturnRoomItemsToState>(this, &OfTheEnd::OnReturn);
        OpenRoom(
            "RoomSnapshot + Camera + RoomSnapshot\n"
            "Ending + RoomCompleteController camera=Camera locations=[{name=Hall} {name=Corner}]");
        AddMusic();
        Room().SetupImprovement("Wall", "blue", true);
        Room().SetupImprovement("Sofa", "red", true);
        const Ref<TaskManager> tasks = TaskManager::Instance();
        GameState::Instance().Get<TasksController>().CompleteTask("Daybreak", *tasks->GetTaskInfo("Paint"));
    }

    void OnSetup(const Improvement_SetupImprovement& e) { Looks[e.Name] = e.Variant; }
    void OnDefault(const RoomItems_Default& e) {
        for (const auto& thing : e.ImprovementsToHide) Looks[thing->ImprovementName] = "old";
    }
    void OnReturn(const Improvement_ReturnRoomItemsToState& e) {
        for (const auto& thing : e.ItemsToReturn)
            Looks[thing->ImprovementName] =
                Room().GetImprovementState(thing->ImprovementName)->SelectedVariant;
    }
    static ImprovementManager& Room() { return *ImprovementManager::Instance(); }

    void AddMusic() {
        const Ref<Engine::Object> home = Engine::Object::Create("sounds");
        home->SetActive(false);
        Sounds = &home->Add<SoundManager>();
        const auto source = [&](const char* name) {
            return &Engine::Object::Create(name, home)->Add<Engine::AudioSource>().Owner();
        };
        Sounds->DefaultSoundAudioSource = source("default")->Get<Engine::AudioSource>();
        Sounds->MusicAudioSource = &source("music")->Add<AudioSourceWrapper>();
        Sounds->AtmosphereAudioSource = &source("street")->Add<AtmosphereAudioSourceWrapper>();
        home->SetActive(true);
    }
    float Music() { return Sounds->MusicAudioSource->Volume(); }

    void BeginShow() {
        EventManager::Fire(EndEpisodeAnimationRequest{});
        RunUntil([&] { return bool(Windows().CurrentWindow()); });
        Shown = Windows().CurrentWindow()->Get<EndEpisodeWindow>();
    }
    template <class Condition>
    void RunUntil(const Condition& isMet) {
        for (int i = 0; i < 3000 && !isMet(); ++i) Game.Frame(0.02f);
        EXPECT_TRUE(isMet());
    }
};

TEST_F(OfTheEnd, HoweverTheShowEndsTheRoomIsAsThePlayerMadeIt) {
    const Engine::ConsoleCapture untranslated;
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"seen to its end",
         [&] {
             RunUntil([&] { return Shown->TapableBack->Button()->IsInteractable(); });
             Tap("TapableBack");
         }},
        {"skipped", [&] { Tap("SkipButton"); }},
        {"closed by the phone's back key", [&] { Windows().TryToHideByBackButton(); }},
    };
    for (const auto& [name, end] : ends) {
        SCOPED_TRACE(name);
        BeginShow();
        RunUntil([&] { return Looks["Wall"] == "blue" && Looks["Sofa"] == "old"; });
        end();
        Run(0.5f);
        EXPECT_FALSE(Windows().CurrentWindow());
        EXPECT_THAT(Looks, ElementsAre(Pair("Sofa", "red"), Pair("Wall", "blue")));
    }
}

TEST_F(OfTheEnd, TheShowWaitsForItsPicturesOnlyForAMoment) {
    const Engine::ConsoleCapture console;
    ScriptedBundles bundles;
    bundles.IsQuick = false;
    EventManager::Fire(EndEpisodeAnimationRequest{});
    Run(2);
    EXPECT_FALSE(Windows().CurrentWindow());
    Run(2);
    ASSERT_TRUE(Windows().CurrentWindow());
    Shown = Windows().CurrentWindow()->Get<EndEpisodeWindow>();
    ASSERT_EQ(bundles.Waiting.size(), 1u);
    bundles.Waiting.front().Reject(Engine::Error("Far too late"));
    RunUntil([&] { return Shown->TapableBack->Button()->IsInteractable(); });
    Tap("TapableBack");
    Run(0.5f);
    EXPECT_FALSE(Windows().CurrentWindow());
    EXPECT_THAT(Looks, ElementsAre(Pair("Sofa", "red"), Pair("Wall", "blue")));
}

TEST_F(OfTheEnd, TheMusicOfTheRoomComesBackAtOnceOrWithTheReward) {
    const Engine::ConsoleCapture silent;
    TasksController& tasks = GameState::Instance().Get<TasksController>();
    for (const bool isRewardDue : {true, false}) {
        if (!isRewardDue) tasks.SetMilestoneAsRewarded("Daybreak", "All");
        BeginShow();
        Run(1);
        EXPECT_EQ(Music(), 0);
        Shown->Controller()->Suspend();  // as when another window opens over it
        Run(1);
        EXPECT_EQ(Music(), 0);
        Shown->Controller()->WakeUp();
        Run(1);
        Tap("SkipButton");
        Run(1);
        EXPECT_EQ(Music(), isRewardDue ? 0 : 1);
    }
}

TEST_F(OfTheEnd, EachFollowerWritesWhatNobodyElseDid) {
    const Engine::ConsoleCapture untranslated;
    const auto holder = std::make_shared<EndEpisodeAssetsHolder>();
    BeginShow();
    EndEpisodeCommentsView& view = *Shown->CommentsView;
    view.Assets = holder;
    const auto comment = [&] {
        std::vector<std::pair<std::string, int32_t>> written;
        const std::vector<CustomerInfo> followers = view.GetCommentators();
        const std::vector<int32_t> indices = view.GetCommentsIndices(followers);
        for (size_t i = 0; i < followers.size(); ++i) written.emplace_back(followers[i].UserId, indices[i]);
        return written;
    };
    EXPECT_THAT(comment(), ElementsAre());
    // Comment 1 fits ann and bob, comment 2 only cat, and comment 3 only another restaurant.
    holder->Customers = {{"ann", {}}, {"bob", {}}, {"cat", {}}};
    holder->Comments = {{1, CommentAuthorType::Anyone, {"cat"}, "Daybreak"},
                        {2, CommentAuthorType::NoOne, {"cat"}, ""},
                        {3, CommentAuthorType::Anyone, {}, "SandTerrace"}};
    EXPECT_THAT(comment(),
                testing::AnyOf(UnorderedElementsAre(Pair("ann", 1), Pair("bob", -1), Pair("cat", 2)),
                               UnorderedElementsAre(Pair("ann", -1), Pair("bob", 1), Pair("cat", 2))));
    EXPECT_TRUE(view.GetCommentsSequence().IsAlive());
    EXPECT_EQ(view.CommentsHolder->ChildCount(), 2u);
    view.Hide();
    EXPECT_EQ(view.CommentsHolder->ChildCount(), 0u);
}

TEST_F(OfTheEnd, ACommentGrowsWithItsLines) {
    const Engine::ConsoleCapture untranslated;
    BeginShow();
    EndEpisodeComment& comment = *Shown->CommentsView->CommentFab;
    for (const char* width : {"300", "20"}) {
        comment.Message->Owner().SetSize({std::stof(width), 40});
        comment.Init(EndEpisodeCommentInfo({"ann", {}}, 1));
        const auto lines = static_cast<float>(comment.Message->Text()->Lines().size());
        EXPECT_EQ(comment.Owner().Size().Y, 100 + 40 * (lines - 1)) << width;
    }
}

}  // namespace

TEST(RoomPicture, FillsAFrameOfAnotherShapeWithItsMiddle) {
    auto all = std::make_shared<Engine::Sprite>();
    all->Pixels = {0, 0, 200, 100};
    all->Size = {200, 100};
    Snapshot::CurrentSprite = all;
    EXPECT_EQ(Snapshot::CurrentFor({300, 300})->Pixels, (Engine::Rect{50, 0, 100, 100}));
    EXPECT_EQ(Snapshot::CurrentFor({80, 10})->Size, (Engine::Vec2{200, 25}));
    Snapshot::Clear();
}
