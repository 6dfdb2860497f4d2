/*
 * Plays through a list of three tasks and checks what is offered, what it costs and which rewards
 * follow. TaskManager does the work, and the fixture writes down the events it sends, so that
 * their order can be compared as one string. Clean has to be done first, since the other two
 * require it.
 */
#include "framework/events/EventManager.h"
#include "game/core/player/ProgressController.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/room/tasks/TaskManager.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Tarvik::EventManager;

namespace {

// Told collects both kinds of event in the order they come: a bare number is the new amount of
// stars, and Clean=1 is a completed task with the count so far.
struct OfTasks : RestaurantGame {
    std::string Told;

    void SetUp() override {
        // The prices add up to 6. Of the rewards, begun is due after one task and done after all
        // three, while puzzle names no count, so that completing tasks doesn't earn it.
        Configs = {{"Configs/Main/DefsConfig.xml", "<root></root>"},
                   {"Configs/Room/TasksConfig_Daybreak.xml",
                    "<root><tasks><task name='Clean' price='1'/>"
                    "<task name='Walls' price='2'><requirement name='Clean'/></task>"
                    "<task name='Floor' price='3'><requirement name='Clean'/></task></tasks>"
                    "<task_rewards><task_reward reward_name='begun' count_completed_tasks='1'>"
                    "<reward type='Currency' name='Soft' value='50'/></task_reward>"
                    "<task_reward reward_name='puzzle'/>"
                    "<task_reward reward_name='done' count_completed_tasks='3'/></task_rewards></root>"}};
        OpenRoom("Chair");
        EventManager::Subscribe<TaskCompleted>(this, &OfTasks::OnCompleted);
        EventManager::Subscribe<TaskPointsChanged>(this, &OfTasks::OnPoints);
    }
    void OnCompleted(const TaskCompleted& e) {
        Told += e.Info->Name + "=" + std::to_string(e.CountCompletedTasks) + " ";
    }
    void OnPoints(const TaskPointsChanged& e) { Told += std::to_string(e.Stars) + " "; }

    static TaskManager& Tasks() { return *TaskManager::Instance(); }
    // With withLast, the task completed last is listed as well, although it is no longer open.
    static std::string Offered(bool withLast = false) {
        std::string names;
        for (const auto& task : Tasks().GetActiveTasks(withLast)) names += task->Name + " ";
        return names;
    }
    static void Do(const char* name) { Tasks().CompleteTask(Tasks().GetTaskInfo(name)); }
};

TEST_F(OfTasks, AreOfferedInTurnAndPaidOnce) {
    EXPECT_EQ(Offered(), "Clean ");
    Tasks().AddTaskPoints(4);
    // Clean costs 1, so 4 stars become 3, and the payment is told before the completion. The
    // second call must neither pay nor tell again.
    Do("Clean");
    Do("Clean");  // a second tap
    EXPECT_EQ(Told, "4 3 Clean=1 ");
    EXPECT_EQ(Offered(), "Walls Floor ");
    EXPECT_EQ(Offered(true), "Clean Walls Floor ");

    // Changes what is displayed, not what is owned: 3 - 5 is told as -2, while the player keeps 3.
    Tasks().DisplaySpendTaskPoints(5);
    EXPECT_EQ(Told, "4 3 Clean=1 -2 ");
    EXPECT_EQ(Tasks().TaskPoints(), 3);

    // Walls takes 2 of the 3 stars. Floor costs 3 with 1 left, and the amount stops at 0 instead
    // of going to -2. The token comes with the last task.
    Do("Walls");
    EXPECT_FALSE(GameState::Instance().Get<ProgressController>().HasUnlockToken());
    Do("Floor");  // costs more stars than are left, but is done all the same
    EXPECT_EQ(Tasks().TaskPoints(), 0);
    EXPECT_TRUE(Tasks().IsAllTasksCompleted());
    EXPECT_TRUE(GameState::Instance().Get<ProgressController>().HasUnlockToken())
        << "the next restaurant may open";
}

TEST_F(OfTasks, ThatAreNewerThanTheLastLevelCanBeDone) {
    auto& tasks = GameState::Instance().Get<TasksController>();
    Tasks().AddTaskPoints(1);
    Do("Clean");
    Tasks().AddTaskPoints(2);
    // Walls and Floor cost 2 + 3 = 5 and the player has 2, so 3 are added. A second call finds
    // enough and adds none.
    tasks.GiveStarsForNewTasks("Daybreak");
    EXPECT_EQ(Tasks().TaskPoints(), 5) << "for Walls and Floor";
    tasks.GiveStarsForNewTasks("Daybreak");
    EXPECT_EQ(Tasks().TaskPoints(), 5);
}

TEST_F(OfTasks, LeaveTheListBeforeThePlayersEyesIfTheyAreStillInIt) {
    auto& tasks = GameState::Instance().Get<TasksController>();
    EXPECT_TRUE(Tasks().SeenLastTaskHideAnim());
    Do("Clean");
    EXPECT_FALSE(Tasks().SeenLastTaskHideAnim());
    // Clean was the last task, and its hiding was still to be shown. Once a task outside the list
    // takes its place, there is nothing to hide, so the flag must not stay false.
    tasks.CompleteTask("Daybreak", {.Name = "Gramophone"});  // a task that the config doesn't list
    EXPECT_TRUE(Tasks().SeenLastTaskHideAnim()) << "else nobody could tap the others";
}

TEST_F(OfTasks, EarnEachRewardOnce) {
    EXPECT_EQ(Tasks().GetBoxTypeFromRewardIndex(0), GiftBoxType::Small);
    EXPECT_EQ(Tasks().GetBoxTypeFromRewardIndex(2), GiftBoxType::Big);
    // Nothing is done yet, so no reward is due. After Clean the answer is still no, because
    // completing it has granted begun already.
    EXPECT_FALSE(Tasks().TryShowRewardWindow());
    Do("Clean");  // also grants the reward
    EXPECT_TRUE(Tasks().IsMilestoneRewarded("begun"));
    EXPECT_FALSE(Tasks().TryShowRewardWindow());
    EXPECT_TRUE(GameState::Instance().Get<RewardsController>().HasUncollectedRewards(false))
        << "its window collects";
    Do("Walls"), Do("Floor");
    EXPECT_TRUE(Tasks().TryShowRewardWindow()) << "after the show at the restaurant's end";
    EXPECT_FALSE(Tasks().IsAllTasksRewardsCollected()) << "somebody else gives the puzzle's";
}

}  // namespace
