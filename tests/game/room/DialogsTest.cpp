#include "game/room/dialogs/DialogsController.h"
#include "game/room/tasks/TasksController.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

namespace {

struct OfRoomDialogs : RestaurantGame {
    void SetUp() override {
        Configs = {
            {"Configs/Main/DefsConfig.xml", "<root></root>"},
            {"Configs/Room/DialogsConfig_Daybreak.xml",
             "<root><character_states><character name='Cook'><level tasks_count='0'/><level tasks_count='3'/>"
             "<level tasks_count='3'/><level tasks_count='-1'/></character></character_states><dialogs>"
             "<dialog name='Intro' tasks_count='0'><phrase><character name='Cook' active='false' "
             "position='CenterLeft'/>"
             "<character name='Cat' active='false'/></phrase><phrase "
             "thought='true'/></dialog>"
             "<dialog name='Walls' task_name='WallPaint'/></dialogs></root>"},
            {"Configs/Room/DialogsConfig_strike.xml",
             "<root><dialogs><dialog name='Hello'/></dialogs></root>"}};
        OpenRoom("Chair");
    }
    static DialogsController& Dialogs() { return GameState::Instance().Get<DialogsController>(); }
};

TEST_F(OfRoomDialogs, AreReadAndSeenOnce) {
    const auto intro = Dialogs().GetDialogInfo("Daybreak", "Intro");
    ASSERT_TRUE(intro);
    const auto& people = intro->Phrases[0].Characters;
    EXPECT_TRUE(people[0].Active) << "somebody has to speak";
    EXPECT_FALSE(people[1].Active);
    EXPECT_EQ(people[0].Position, CharacterPosition::Right);
    EXPECT_EQ(people[1].Position, CharacterPosition::None);
    EXPECT_EQ(intro->GetPhraseIndex(intro->Phrases[1]), 1);
    EXPECT_EQ(Dialogs().GetDialogInfo("Daybreak", "Walls")->TasksCount, DialogInfo::NotByCount);

    EXPECT_FALSE(Dialogs().IsDialogWatched(intro));
    Dialogs().DialogShown("Daybreak", *intro);
    EXPECT_TRUE(Dialogs().IsDialogWatched(intro));

    // The dialogs of "strike" belong to no restaurant.
    const auto custom = Dialogs().GetDialogInfo("strike", "Hello");
    ASSERT_TRUE(custom);
    EXPECT_TRUE(custom->IsCustomDialog);
}

TEST_F(OfRoomDialogs, ShowCharactersAsFarAsTheirRoom) {
    auto levelAfter = [](int tasks) {
        TasksController& done = GameState::Instance().Get<TasksController>();
        done.Cheat_ResetTasksProgress("Daybreak");
        for (int i = 0; i < tasks; ++i) done.CompleteTask("Daybreak", {.Name = std::to_string(i)});
        return Dialogs().GetDialogCharacterLevel("Cook", "Daybreak");
    };
    EXPECT_EQ(levelAfter(2), 0);
    EXPECT_EQ(levelAfter(3), 1) << "the first of two that fit";
    EXPECT_EQ(levelAfter(9), 1);
    EXPECT_EQ(Dialogs().GetDialogCharacterLevel("Cat", "Daybreak"), 0);
}

}  // namespace
