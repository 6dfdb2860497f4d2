#include <gtest/gtest.h>

#include "framework/events/EventManager.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/PrestigeLevelController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/SceneController.h"
#include "game/messages/RoomEvents.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/episodes/EpisodeCardView.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/episodes/EpisodesWindow.h"
#include "game/room/tasks/TasksController.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedRandom.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

struct OfEpisodes : PlainGame {
    Engine::Referable Listener;
    std::unique_ptr<EpisodesManager> Episodes;
    // Has "Room_Harbour " for a requested scene, and "Daybreak>Harbour " for a change of the restaurant.
    std::string Went;

    void SetUp() override {
        GameState::TryCreate();
        ShipConfig("Main/BundleConfig",
                   "<root><bundle name='rooms'><scene value='Episode_Loading'/><scene value='Room_Daybreak'/>"
                   "<scene value='Room_Harbour'/><scene value='Room_Mill'/></bundle></root>");
        State().Get<SceneController>().TryRefreshConfig();
        std::string restaurants;
        for (const char* name : {"Daybreak", "Lagoon", "Mill", "Harbour", "Attic"}) {
            restaurants += "<restaurant name='" + std::string(name) + "'/>";
            ShipKitchen(name, name == std::string("Mill") ? "" : "<levels><level/></levels>");
            ShipConfig(std::string("Room/TasksConfig_") + name,
                       name == std::string("Daybreak") ? "<root><tasks><task name='Clean'/></tasks></root>"
                                                       : "<root/>");
        }
        ShipConfig(
            "Main/DefsConfig",
            "<root><endless_gameplay use_levels='2' hard_level_weight='5' super_hard_level_weight='5' "
            "convert_coeff='1.5'/><unlocks><unlock unlocked_after='2'><episode value='Lagoon'/></unlock>"
            "<unlock unlocked_after='1'><episode value='Mill'/><episode value='Harbour'/></unlock>"
            "</unlocks>" +
                restaurants + "</root>");
        State().Get<DefsController>().TryRefreshConfig();
        State().Get<TasksController>().TryRefreshConfig();
        Progress().PostLoad();
        Episodes = std::make_unique<EpisodesManager>("Daybreak");
        EventManager::Subscribe<Scene_BeforeLoading>(
            &Listener, [this](const Scene_BeforeLoading& e) { Went += e.NextScene.Value + " "; });
        EventManager::Subscribe<EpisodeChanged>(&Listener, [this](const EpisodeChanged& e) {
            Went += e.PreviousEpisode + ">" + e.NewEpisode + " ";
        });
    }
    static GameState& State() { return GameState::Instance(); }
    static ProgressController& Progress() { return State().Get<ProgressController>(); }
    static PrestigeLevelController& Prestige() { return State().Get<PrestigeLevelController>(); }
    static void Win(const char* episode) {
        Progress().FinishLevel({episode, 0}, true, LevelFinishReason::LevelWon, LevelLimitType::nonLimit);
    }
    static void DoTheTask() {
        TasksController& tasks = State().Get<TasksController>();
        tasks.CompleteTask("Daybreak", *tasks.GetTaskInfo("Daybreak", "Clean"));
    }
    static std::string Text(const EpisodesManager::Statuses& statuses) {
        std::string text;
        for (const auto& [name, status] : statuses) text += name + "=" + Engine::EnumName(status) + " ";
        return text;
    }
    std::string Statuses() const { return Text(Episodes->GetEpisodeStatuses()); }
};

TEST_F(OfEpisodes, OpenOneAfterTheOtherWithATokenEach) {
    EXPECT_EQ(Statuses(), "Daybreak=Active Lagoon=Locked Mill=Locked Harbour=Locked ");
    EXPECT_EQ(Episodes->GetNextEpisode(), "Harbour");
    Win("Daybreak");
    EXPECT_EQ(Episodes->GetNextEpisode(), "Harbour");
    EXPECT_EQ(Statuses(), "Daybreak=Active Lagoon=Locked Mill=Locked Harbour=Available ")
        << "the room is not done, and the mill has no kitchen yet";
    EXPECT_TRUE(Episodes->IsLockedView("Harbour"));
    Episodes->UnlockEpisode("Harbour");
    EXPECT_EQ(Went, "") << "there is no token";

    DoTheTask();
    EXPECT_EQ(Statuses(), "Daybreak=Completed Lagoon=Locked Mill=Locked Harbour=Available ");
    EXPECT_EQ(Text(EpisodesWindow::SortEpisodes(Episodes->GetEpisodeStatuses())),
              "Daybreak=Completed Harbour=Available Mill=Locked Lagoon=Locked ")
        << "the nearest first";
    EXPECT_EQ(Episodes->CountGroup(EpisodesGroup::All), 3);
    EXPECT_EQ(Episodes->CountGroup(EpisodesGroup::Completed), 1);
    EXPECT_TRUE(Episodes->IsEpisodeAttention("Harbour"));
    Episodes->DisableEpisodeAttention("Harbour");
    EXPECT_FALSE(Episodes->IsEpisodeAttention("Harbour"));

    Episodes->UnlockEpisode("Harbour");
    Episodes->UnlockEpisode("Harbour");  // a second tap
    EXPECT_EQ(Went, "Room_Harbour ");
    EXPECT_EQ(Episodes->GetEpisodeByLocked(), "Harbour");
    EXPECT_FALSE(Progress().HasUnlockToken());
}

TEST_F(OfEpisodes, TheLockedOnesSayTheSameInEveryRoom) {
    ShipConfig("Locales/LocaleConfig_English",
               "<root><group name='Windows'><group name='EpisodesWindow'><text name='"
               "CurrentPoolUnlockDescription' text='The newest'/><text name='NextPoolUnlockDescription' "
               "text='{0} more'/></group></group></root>");
    State().Get<LocaleController>().TryRefreshConfig();
    const std::string one = Engine::Format(EpisodeCardView::EpisodesCountFormat, 1) + " more";
    Win("Daybreak");
    EXPECT_EQ(EpisodeCardView::LockedText("Harbour"), "The newest") << "its task is not done";
    DoTheTask();
    EXPECT_EQ(EpisodeCardView::LockedText("Lagoon"), one) << "no room is open";
}

TEST_F(OfEpisodes, WhatCannotOpenIsNotEnteredAndCostsNothing) {
    Win("Daybreak"), DoTheTask();
    Episodes->UnlockEpisode("Mill");
    EXPECT_EQ(Went, "");
    EXPECT_TRUE(Progress().HasUnlockToken());
    EXPECT_EQ(Progress().CurrentEpisode().KitchenName, "Daybreak");
}

TEST_F(OfEpisodes, OneThatWasBegunCanBeVisitedAgain) {
    Episodes->StartEpisode("Harbour");
    Episodes->StartEpisode("Daybreak");  // loads no scene, as the other one is still being loaded
    EXPECT_EQ(Went, "Daybreak>Harbour Room_Harbour Daybreak>Daybreak ");
}

TEST_F(OfEpisodes, PicturesThatCannotBeHadAreNone) {
    auto picture = Episodes->GetItemBackAsync("Daybreak", EpisodeStatus::Active);
    auto avatars = Episodes->GetProfileAvatars("Daybreak");
    for (int i = 0; i < 50 && (picture.IsPending() || avatars.IsPending()); ++i) Game.Frame(0.02f);
    EXPECT_EQ(picture.Result(), nullptr);
    EXPECT_TRUE(avatars.Result().empty());
}

// ---- Prestige levels ---------------------------------------------------------------------------------

TEST_F(OfEpisodes, PrestigeLevelsAreDrawnByTheirWeights) {
    for (auto [draw, grade] : {std::pair(0.0, DifficultyGrade::Hard),
                               {0.45, DifficultyGrade::Hard},
                               {0.55, DifficultyGrade::SuperHard},
                               {0.99, DifficultyGrade::SuperHard}}) {
        ScriptedRandom chance{draw};
        EXPECT_EQ(Prestige().GetRandomDifficultyGrade(), grade) << draw;
    }
}

TEST_F(OfEpisodes, APrestigeLevelStaysUntilItIsWon) {
    ShipKitchen("Harbour",
                "<levels><level difficulty_grade='Hard'/><level difficulty_grade='Hard'/><level/></levels>");
    const auto current = [] { return Prestige().GetCurrentPrestigeLevelForEpisode("Harbour").ToString(); };
    {
        // Draws the grade Hard, then the last level, which isn't hard, and then the level before it.
        ScriptedRandom chance{0, 0.9, 0.1};
        EXPECT_EQ(current(), "Harbour,1,Prestige");
        EXPECT_EQ(current(), "Harbour,1,Prestige");
    }
    State().Save(true);
    State().Reload();
    ScriptedRandom chance;
    EXPECT_EQ(current(), "Harbour,1,Prestige") << "also after a restart";
    chance.Draws = {0.9, 0.1, 0.9};
    EXPECT_EQ(Prestige().GenerateNewPrestigeLevel("Harbour").ToString(), "Harbour,2,Prestige")
        << "none is that hard: the last one";
    ShipKitchen("Harbour", "<levels><level/></levels>");
    chance.Draws = {0, 0, 0};
    EXPECT_EQ(current(), "Harbour,0,Prestige") << "that level is gone";
    EXPECT_EQ(Prestige().GetCurrentPrestigeLevelForEpisode("Mill"), LevelId::Empty) << "there is no level";
    EXPECT_EQ(Prestige().ConvertServedDishesToScore({"Harbour", 0}, 7), 11);
}

TEST_F(OfEpisodes, EverythingIsDoneWhenNoTaskIsLeftEither) {
    for (const char* name : {"Harbour", "Lagoon"}) {
        Progress().Cheat_UnlockEpisode(name);
        Win(name);
    }
    Win("Daybreak");
    EXPECT_EQ(Episodes->GetEpisodeStatus("Daybreak"), EpisodeStatus::Completed)
        << "its task came later, and can be done";
    EXPECT_FALSE(Episodes->IsEverythingDone());
    DoTheTask();
    EXPECT_TRUE(Episodes->IsEverythingDone()) << "nobody can play in the mill yet";
    EXPECT_EQ(Episodes->GetNextEpisode(), "");
}

TEST_F(OfEpisodes, TheEndOfAllContentIsToldOnceInEachRestaurant) {
    const auto complete = [](const char* name) {
        Progress().Cheat_UnlockEpisode(name);
        Win(name);
    };
    for (const char* name : {"Daybreak", "Lagoon", "Attic"}) complete(name);
    EXPECT_FALSE(Prestige().NeedToShowEndOfContentWindow("Daybreak"));
    complete("Harbour");
    EXPECT_TRUE(Prestige().NeedToShowEndOfContentWindow("Daybreak")) << "nobody can play in the mill yet";
    Prestige().SetEndlessGameplayWindowAsShown("Daybreak");
    EXPECT_FALSE(Prestige().NeedToShowEndOfContentWindow("Daybreak"));
    EXPECT_TRUE(Prestige().NeedToShowEndOfContentWindow("Harbour"));
}

}  // namespace
