#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/meta/episodes/EpisodeItemView.h"
#include "game/meta/episodes/EpisodeLockView.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/room/RoomLevelManager.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

constexpr const char* Hud =
    "Next size=200,100 + Image + Button + ButtonWrapper\n"
    "  + RoomNextLevelButton Button=Next TextWrapper=Number DifficultyGradeView=Grade\n"
    "  NormalState\n  PrestigeState\n  DoublePrestigeImage\n"
    "  Number + Text + TextWrapper\n"
    "  Grade + Image + DifficultyGradeView Image=Grade\n"
    "Progress + SceneEventProgressWidget ProgressBarText=Figures\n"
    "  Figures + Text\n  ProgressBar + Image\n  NewSceneImage + Image\n"
    "Row + Image + Button + ButtonWrapper + CanvasGroup\n"
    "  + EpisodeItemView BackImage=Row Button=Row CanvasGroup=Row EpisodeStatuses=Row\n"
    "  + EpisodeStatuses ItemHolder=Badge BackImage=Badge IconImage=Badge\n"
    "  CharacterImage + Image\n  Badge + Image\n  AttentionIndicator\n";

struct OfEpisodeWidgets : RestaurantGame {
    Engine::ConsoleCapture Console;

    static float Fill() { return Find("Progress/ProgressBar")->Get<Engine::Image>()->Fill(); }
};

TEST_F(OfEpisodeWidgets, ThePlayButtonGoesOnToPrestigeLevels) {
    OpenRoom("Chair", Hud);
    const auto button = Find("Next")->Get<NextLevelButton>();
    EXPECT_TRUE(Find("Next/NormalState")->IsActive());
    EXPECT_FALSE(Find("Next/DoublePrestigeImage")->IsActiveSelf());
    EXPECT_EQ(Fill(), 1) << "the first of one level";

    GameState::Instance().Get<ProgressController>().Cheat_CompleteEpisode("Daybreak");
    EXPECT_FALSE(Find("Next")->Find("NormalState")->IsActive());
    EXPECT_TRUE(Find("Next/PrestigeState")->IsActive());
    const auto level = RoomLevelManager::Instance();
    EXPECT_EQ(level->CurrentLevelId.ToString(), "Daybreak,0,Prestige");
    Tap("Next");
    Run(1);
    EXPECT_TRUE(Windows().HasWindows());

    button->UpdateView(LevelId::Empty);
    EXPECT_FALSE(button->Button->Button()->IsInteractable());
}

TEST_F(OfEpisodeWidgets, ThePlayButtonSpeaksAnotherLanguageAtOnce) {
    for (const auto& [language, level] : {std::pair("English", "Level {0}"), {"German", "Stufe {0}"}})
        Configs.push_back({Engine::Format("Configs/Locales/LocaleConfig_{0}.xml", language),
                           Engine::Format("<root><a name='Windows.StartLevelWindow.LevelNameFormat'>"
                                          "<b name='NormalLevelNameFormat' text='{0}'/></a></root>",
                                          level)});
    OpenRoom("Chair", Hud);
    const auto text = Find("Next")->Get<NextLevelButton>()->TextWrapper->Text();
    EXPECT_EQ(text->GetText(), "Level 1");
    GameState::Instance().Get<LocaleController>().SetCurrentLocale(Engine::SystemLanguage::German);
    EXPECT_EQ(text->GetText(), "Stufe 1");
}

TEST_F(OfEpisodeWidgets, ARestaurantWithoutLevelsHasNoProgress) {
    Configs = {
        {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml", "<root><kitchen name='Daybreak'/></root>"}};
    OpenRoom("Chair", Hud);
    EXPECT_EQ(Fill(), 0);
}

TEST_F(OfEpisodeWidgets, ARestaurantWithoutPictureIsListedAllTheSame) {
    OpenRoom("Chair", Hud);
    const auto row = Find("Row")->Get<EpisodeItemView>();
    row->DefaultSprite = std::make_shared<Engine::Sprite>();
    int shown = 0;
    row->OnShown.Subscribe(this, [&](const auto&) { ++shown; });
    row->Setup("Daybreak", EpisodeStatus::Active);
    EXPECT_FALSE(row->IsShown());
    Run(1);
    EXPECT_TRUE(row->IsShown());
    EXPECT_EQ(row->CharacterImage->GetSprite(), row->DefaultSprite);
    EXPECT_EQ(shown, 1);
}

TEST_F(OfEpisodeWidgets, APadlockStaysInSightWhileItHolds) {
    if (!GameState::HasInstance()) BeginRestaurant();
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "lock.skeleton",
                                "bones\n  body\nslots\n  body\nanimations\n  animation length=1\n");
    OpenRoom(
        "Eye + Camera + DefaultCamera\n"
        "Lock + Button + ButtonWrapper\n"
        "  + EpisodeLockView max_offset=500 Animation=Sign LockTapButton=Lock LockItem=Sign\n"
        "  Sign at=100,0 + Skeleton data=lock + SceneSkeletonWrapper\n");
    const auto look = [this](float eye) {
        Find("Eye")->SetPosition({eye, 0, 0});
        Run(2);
        return Find("Sign")->Position().X;
    };
    for (auto [eye, sign] : {std::pair(-300.f, 100.f), {200.f, 300.f}, {2000.f, 600.f}, {0.f, 100.f}}) {
        EXPECT_NEAR(look(eye), sign, 1) << eye;
    }
    Find("Lock")->Get<EpisodeLockView>()->PlayUnlockAnimation();
    EXPECT_NEAR(look(300), 100, 1) << "it is open, and stays behind";
}

}  // namespace
