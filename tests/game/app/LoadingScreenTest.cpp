#include "game/app/LoadingScreen.h"

#include <gtest/gtest.h>

#include "engine/assets/AssetFiles.h"
#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "game/app/GameTypes.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/controls/ProgressBar.h"
#include "tests/support/PlainGame.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

struct OfLoadingScreens : PlainGame {
    Ref<Object> Make(const std::string& text) {
        RegisterGameTypes();
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "pan.skeleton",
                                    "animations\n  toss length=9\n");
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "Part.template", text);
        return Engine::Assets::Current().Find<Engine::Template>("Part")->Copy();
    }
    void Run(float seconds) {
        for (int i = 0; i < 10; ++i) Game.Frame(seconds / 10);
    }
};

}  // namespace

TEST_F(OfLoadingScreens, ASpinnerThatTurnsForLongGivesAWarning) {
    Ref<Object> spinner = Make(R"(
Spinner + LoadingAnim animation_name=toss warning_delay=2
  Animation + Skeleton data=pan + UiSkeletonWrapper
  WarningObject
)");
    Ref<Object> warning = spinner->Find("WarningObject");
    Run(1.9f);
    EXPECT_FALSE(warning->IsActive());
    Run(0.2f);
    EXPECT_TRUE(warning->IsActive());
    spinner->SetActive(false);
    spinner->SetActive(true);  // the delay begins again
    Run(1.9f);
    EXPECT_FALSE(warning->IsActive());
}

TEST_F(OfLoadingScreens, ASpinnerCanJustGoInstead) {
    Ref<Object> spinner = Make(R"(
Spinner + LoadingAnim animation_name=toss warning_delay=2 hide_instead_of_warning=true
  Animation + Skeleton data=pan + UiSkeletonWrapper
)");
    Run(1.9f);
    EXPECT_TRUE(spinner->IsActive());
    Run(0.2f);
    EXPECT_FALSE(spinner->IsActive());
}

TEST_F(OfLoadingScreens, TheBarShowsWhatHasCome) {
    Ref<Object> screen = Make(R"(
Loading + LoadingStarter
  ProgressBar + ProgressBar
    Bar + Image
)");
    Ref<ProgressBar> bar = screen->GetBelow<ProgressBar>();
    Run(0.1f);
    for (const uint64_t downloadSize : {1000, 0}) {
        Tarvik::EventManager::Fire(LoadingProgressChanged{0.25f, downloadSize});
        Run(0.3f);
        EXPECT_FLOAT_EQ(bar->Progress(), 0.25f) << downloadSize;
    }
}

TEST_F(OfLoadingScreens, EveryAdviceComesOnceBeforeAnyComesAgain) {
    Engine::AssetFiles::AddText(Engine::Assets::Current(), "Configs/Locales/LocaleConfig_English.xml",
                                R"(<root>
        <a name="Windows"><b name="LoadingWindow"><c name="Advices">
            <d name="Advice_0" text="eat"/><d name="Advice_1" text="cook"/><d name="Advice_2" text="rest"/>
            <d name="Advice_4" text="behind a gap"/>
        </c></b></a></root>)");
    BrothwickContext::Instance();
    GameState::TryCreate();
    Ref<Object> advice = Make(R"(
Advice + LoadingAdviceSwapper first_delay=1 duration=2 swap_duration=1
  AdviceText + Text
)");
    Ref<Engine::Text> text = advice->GetBelow<Engine::Text>();
    EXPECT_EQ(text->GetText(), "");
    std::vector<std::string> shown;
    for (int frame = 0; frame < 2000 && shown.size() < 3; ++frame) {
        Game.Frame(0.02f);
        bool isNew = shown.empty() ? !text->GetText().empty() : text->GetText() != shown.back();
        if (isNew) shown.push_back(text->GetText());
    }
    std::sort(shown.begin(), shown.end());
    EXPECT_EQ(shown, (std::vector<std::string>{"cook", "eat", "rest"}));
}

struct OfPhotos : RestaurantGame {};

TEST_F(OfPhotos, WhatIsWrittenUnderThemIsTrueToday) {
    Configs = {
        {"Configs/Main/DefsConfig.xml", "<root></root>"},
        {"Configs/Room/TasksConfig_Daybreak.xml",
         "<root><tasks><task name='Clean' info='Clean'/><task name='Paint' info='Paint'/></tasks></root>"},
        {"Configs/Locales/LocaleConfig_English.xml",
         "<root><a name='Restaurants'><b name='Daybreak'><c name='Photo'>"
         "<d name='Before_0' text='dust'/><d name='Between_0' text='paint'/>"
         "<d name='Finished_0' text='tears'/></c></b></a></root>"}};
    TasksController* tasks = nullptr;
    const auto written = [&] {
        OpenRoom("Photo + Text text=? + LocaleText + PhotoCaption");
        tasks = &GameState::Instance().Get<TasksController>();
        return Find("Photo")->Get<Engine::Text>()->GetText();
    };
    EXPECT_EQ(written(), "dust");
    tasks->CompleteTask("Daybreak", *tasks->GetTaskInfo("Daybreak", "Paint"));
    EXPECT_EQ(written(), "paint");
    tasks->CompleteTask("Daybreak", *tasks->GetTaskInfo("Daybreak", "Clean"));
    EXPECT_EQ(written(), "tears");
}
