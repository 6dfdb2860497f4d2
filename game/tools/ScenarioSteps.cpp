#include "game/tools/ScenarioSteps.h"

#include "engine/app/Runtime.h"
#include "engine/core/Join.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "framework/configs/IConfigsLoader.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/places/FoodPlace.h"
#include "game/kitchen/visitors/VisitorsHolder.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/blog/BlogManager.h"
#include "game/meta/blog/BlogProgressSubManager.h"
#include "game/meta/blog/BlogTaskTargets.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/events/strike/StrikeEventManager.h"
#include "game/meta/inbox/InboxManager.h"
#include "game/meta/notifications/Notification.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/tools/Cheats.h"
#include "game/tools/CloudSteps.h"
#include "game/tools/PaymentSteps.h"
#include "game/tools/ShownTournament.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/SimulatedPlayer.h"
#include "game/tools/StepWords.h"
#include "game/tools/TutorialFollower.h"
#include "game/tools/WindowSteps.h"
#include "game/tools/debug/DebugSteps.h"
#include "game/tutorial/TutorialsConfig.h"
#include "game/tutorial/TutorialsController.h"
#include "services/notifications/LocalNotifications.h"

namespace Zadodir {

// Sends all requests to an address where nobody answers.
class NoNetwork final : public Engine::HttpClient {
public:
    explicit NoNetwork(HttpClient& real) : _real(real) {}

    std::shared_ptr<Engine::HttpCall> Send(Engine::HttpRequest request,
                                           Engine::Callback<const Engine::HttpAnswer&> onAnswer) override {
        request.Url = "http://127.0.0.1:1";
        return _real.Send(std::move(request), std::move(onAnswer));
    }
    void Pump() override { _real.Pump(); }
    bool Busy() const override { return _real.Busy(); }

private:
    HttpClient& _real;
};

static void SwitchNetwork(const Words& words) {
    static std::optional<NoNetwork> none;
    const bool isOff = words[0] == "off";
    Engine::Device::Current().Network =
        isOff ? Engine::Reachability::None : Engine::Reachability::LocalNetwork;
    none.reset();
    if (words[0] == "on") return;
    none.emplace(Engine::HttpClient::Current());
    Engine::Runtime::Current().AtEnd([] { none.reset(); });
}

static void CheckTutorial(const Words& words) {
    if (!GameState::Instance().Get<TutorialsController>().IsShownTutorial(words[1], words[0]))
        throw Engine::Error("the player hasn't seen " + words[1]);
}

static void SeeOtherTutorials(const Words& words) {
    const auto config = Tarvik::IConfigsLoader::Current().GetLatest<TutorialsConfig>();
    for (const TutorialInfo& info : config->Tutorials)
        if (info.Name != words[0])
            GameState::Instance().Get<TutorialsController>().CompleteTutorial(info.Name, info.Restaurant);
}

static void CheckLevel(const Words& words) {
    const LevelId level = GameState::Instance().Get<ProgressController>().MaxProgressLevel();
    if (level.RestaurantName() != words[0] || level.LevelIndex + 1 < ReadNumber(words[1]))
        throw Engine::Error("the player has only come to " + level.ToString());
}

static void CheckDeeds(const Words& words) {
    const UpgradeManager& upgrades = Manager<UpgradeManager>();
    int bought = 0;
    for (const UpgradeManager::Info& upgrade : upgrades.GetUpgradesInfo())
        bought += std::max(upgrades.GetCurrentUpgradeLevel(upgrade->Name), 0);
    const auto done = static_cast<int>(Manager<TaskManager>().CompletedTasks().size());
    if (done < ReadNumber(words[0]) || bought < ReadNumber(words[1]))
        throw Engine::Error(
            Engine::Format("the player has done {0} tasks and bought {1} upgrades", done, bought));
}

static void Give(const Words& words) {
    const int amount = ReadNumber(words[1]);
    if (auto booster = Engine::TableOf<BoosterType>().Read(words[0])) {
        BoostersController& boosters = GameState::Instance().Get<BoostersController>();
        const auto type = static_cast<BoosterType>(*booster);
        boosters.UnlockAllBoosters();
        return Cheats::AddBoosterParts(type, amount * boosters.BoosterPartsRequired(type));
    }
    if (words[0] == "Energy") return Cheats::ChangeEnergy(amount);
    if (words[0] == "Stars")
        return Cheats::AddStars(amount) ? void() : throw Engine::Error("this is no room");
    Cheats::AddCurrency(ReadName<CurrencyType>(words[0], "there is no currency or booster "), amount);
}

// The next reward window shows and credits the reward.
static void Earn(const Words& words) {
    const RewardItemInfo info{words[1], ReadName<RewardItemType>(words[0], "there is no reward "),
                              ReadNumber(words[2])};
    GameState::Instance().Get<RewardsController>().ReceiveRewards({info}, "test");
}

// Makes the level that `words` name the next one to play.
static LevelId ReachLevel(const Words& words) {
    const LevelId level(words[0], ReadNumber(words[1]) - 1);
    if (!LevelId::CheckLevelValid(level, false)) throw Engine::Error("there is no such level");
    ProgressController& progress = GameState::Instance().Get<ProgressController>();
    progress.Cheat_UnlockEpisode(words[0]);
    progress.Cheat_SetLevel(level);
    return level;
}
static void GoToLevel(const Words& words) {
    GameState::Instance().Get<LevelController>().StartLevel(ReachLevel(words), {});
}
static void GoToRoom(const Words& words) {
    if (words[1] != "again") ReachLevel(words);
    BrothwickContext::Instance().LoadingService().LoadRoomScene(words[0]);
}

// `words` are two numbers of won levels: the one that the event's scene showed last, and the present one.
static void GoToStrike(const Words& words) {
    StrikeEventController& event = GameState::Instance().Get<StrikeEventController>();
    event.UpdateEvent();
    const auto state = event.GetCurrentEventState();
    if (!state) throw Engine::Error("no strike event runs");
    state->Progress = ReadNumber(words[1]);
    state->CurrentState =
        event.IsMaxProgress() ? StrikeEventStateEnum::RewardPending : StrikeEventStateEnum::Active;
    event.LastProgress = ReadNumber(words[0]);
    BrothwickContext::Instance().LoadingService().LoadScene(StrikeEventManager::EventSceneName);
}

// Completes the tasks that `isMeant` accepts, without windows or dialogs. Due rewards count as taken, but are
// not granted.
static void DoTasks(const std::function<bool(const TaskInfo&)>& isMeant) {
    TaskManager& tasks = Manager<TaskManager>();
    ImprovementManager& things = Manager<ImprovementManager>();
    const std::string restaurant = Manager<BaseLevelManager>().CurrentLevelId.RestaurantName();
    TasksController& state = GameState::Instance().Get<TasksController>();
    for (const TaskManager::Info& task : tasks.Tasks())
        if (isMeant(*task)) {
            state.CompleteTask(restaurant, *task);
            things.SetupImprovement(task->Info, "default_0", true);
        }
    while (const auto reward = tasks.GetUnclaimedReward(static_cast<int32_t>(tasks.CompletedTasks().size())))
        state.SetMilestoneAsRewarded(restaurant, reward->RewardName);
    tasks.EndingSeen();
}
static void DoTask(const Words& words) {
    DoTasks([&](const TaskInfo& task) { return task.Equals(words[0]); });
}
static void DoAllBut(const Words& words) {
    DoTasks([&](const TaskInfo& task) { return !task.Equals(words[0]); });
}

// Completes the restaurant's first tasks. Unlike `DoTasks`, this spends stars and fires `TaskCompleted`.
static void FinishTasks(const Words& words) {
    TaskManager& tasks = Manager<TaskManager>();
    const TaskManager::Infos all = tasks.Tasks();
    const auto count = std::min(static_cast<size_t>(ReadNumber(words[0])), all.size());
    for (size_t i = 0; i < count; ++i) tasks.CompleteTask(all[i]);
}

// Wins the restaurant's normal levels, and completes all tasks of the present room.
static void CompleteRestaurant(const Words& words) {
    DoAllBut({""});
    Cheats::CompleteEpisode(words[0]);
}

// Adds a daily task with the first possible target.
static void AskInBlog(const Words& words) {
    BlogController& blog = GameState::Instance().Get<BlogController>();
    BlogTaskInfo info;
    info.TaskType = static_cast<BlogTaskType>(Engine::TableOf<BlogTaskType>().Read(words[0]).value_or(-1));
    info.MinValue = info.MaxValue = ReadNumber(words[1]);
    const std::vector<BlogTaskTarget> targets = GetBlogTaskTargets(info.TaskType, blog.DailyTasks());
    if (targets.empty() || blog.DailyTasksRoot().BlogTaskPools.empty())
        throw Engine::Error("the blog can't ask for that now");
    const BlogTasksPool& pool = blog.DailyTasksRoot().BlogTaskPools.front();
    const auto task = std::make_shared<ActiveBlogTaskItem>(info, pool, targets.front());
    task->RewardItemInfo = pool.Rewards.at(0);
    blog.AddActiveDailyTask(task);
}

static void TurnCoinsIntoLikes(const Words&) {
    if (!Manager<BlogManager>().ProgressManager()->TryConvertSoftToBlogXp({}))
        throw Engine::Error("there are too few coins");
}

static void SetLanguage(const Words& words) {
    const auto language = Engine::ReadEnum<Engine::SystemLanguage>(words[0]);
    Engine::Device::Current().Language = language;
    GameState::Instance().Get<LocaleController>().SetCurrentLocale(language);
}

static void Improve(const Words& words) {
    ImprovementManager& room = Manager<ImprovementManager>();
    for (const auto& info : room.GetImprovementsInfos())
        if (words[0] == "all" || info->Equals(words[0]))
            room.SetupImprovement(info->ImprovementName, words[1], true);
}

static void Upgrade(const Words& words) {
    UpgradeManager& upgrades = Manager<UpgradeManager>();
    const UpgradeManager::Info upgrade = upgrades.GetUpgradeInfo(words[0]);
    if (!upgrade) throw Engine::Error("there is no such upgrade here");
    upgrades.CompleteDelivery(upgrade, 0);
}

static void CheckReminder(const Words& words) {
    const int32_t id =
        Notification::CreateId(ReadName<NotificationType>(words[0], "there is no reminder "), 0);
    std::string time = "never";
    const auto& device = StandInFor<Services::LocalNotifications>(Services::Notifications::Current());
    for (const Services::DeviceNotification& planned : device.Planned())
        if (planned.Id == id) time = planned.FireTime.ToText("yyyy-MM-dd HH:mm");
    if (!time.starts_with(words[1])) throw Engine::Error(words[0] + " comes " + time);
}

static std::string NamesOf(const std::vector<FoodModel>& foods) {
    return Engine::Join(foods, "+", &FoodModel::Name);
}
static void TellCounter(const Words&) {
    const auto kitchen = Engine::Scenes::Current().Get<KitchenStarter>();
    if (!kitchen || !kitchen->VisitorsHolder) throw Engine::Error("this is no kitchen");
    for (const OrderStruct& order : kitchen->VisitorsHolder->OpenOrders())
        if (order.OrderController)
            Engine::Console::Log(Engine::Format("{0} wants {1}", order.VisitorController->Owner().Name(),
                                                NamesOf(order.OrderController->Ordered().Foods)));
    for (const auto& place : kitchen->GameLevel->AllBelow<FoodPlace>())
        if (!place->IsEmpty())
            Engine::Console::Log(
                Engine::Format("{0} has {1}", place->Owner().Name(), NamesOf(place->FoodModels())));
}

std::vector<Engine::ScenarioStep> ScenarioSteps() {
    std::vector<Engine::ScenarioStep> steps = {
        {"no_tutorials", 0, [](const Words&) { Cheats::SetTutorialsEnabled(false); }},
        {"follow_tutorials", 0, [](const Words&) { TutorialFollower::Start(); }},
        {"seen", 2, &CheckTutorial},
        {"only_tutorial", 1, &SeeOtherTutorials},
        {"cook", 0,
         [](const Words&) { PlayingCook::Begin({.Name = "good", .Reaction = 0.35f, .Mistakes = 0}); }},
        {"counter", 0, &TellCounter},
        {"live", 0, [](const Words&) { SimulatedPlayer::Begin(); }},
        {"rest", 0, [](const Words&) { SimulatedPlayer::Rest(); }},
        {"reached", 2, &CheckLevel},
        {"did", 2, &CheckDeeds},
        {"give", 2, &Give},
        {"earn", 3, &Earn},
        {"level", 2, &GoToLevel},
        {"room", 2, &GoToRoom},
        {"strike", 2, &GoToStrike},
        {"language", 1, &SetLanguage},
        {"star_score", 1,
         [](const Words& words) { Manager<StarTournamentManager>().Cheat_AddScore(ReadNumber(words[0])); }},
        {"score", 1,
         [](const Words& words) { Manager<TournamentsManager>().Cheat_AddScore(ReadNumber(words[0])); }},
        {"complete", 1, &CompleteRestaurant},
        {"win_all", 1, [](const Words& words) { Cheats::CompleteEpisode(words[0]); }},
        {"all_but", 1, &DoAllBut},
        {"task", 1, &DoTask},
        {"finish_tasks", 1, &FinishTasks},
        {"dialog", 1, [](const Words& words) { Manager<DialogManager>().Cheat_ShowDialogByName(words[0]); }},
        {"improve", 2, &Improve},
        {"leave", 0, [](const Words&) { Engine::Runtime::Current().SetFocused(false); }},
        {"come_back", 0, [](const Words&) { Engine::Runtime::Current().SetFocused(true); }},
        {"network", 1, &SwitchNetwork},
        {"storage", 1,
         [](const Words& words) {
             Engine::Device::Current().FreeBytes = ReadNumber<uint64_t>(words[0]) << 20;
         }},
        {"reminder", 2, &CheckReminder},
        {"blog_task", 2, &AskInBlog},
        {"no_letters", 0,
         [](const Words&) {
             InboxManager& inbox = Manager<InboxManager>();
             for (const InboxMessageData& letter : inbox.GetUnreadMessages())
                 inbox.SetMessageAsViewed(letter.Id());
         }},
        {"no_blog_tasks", 0,
         [](const Words&) { GameState::Instance().Get<BlogController>().ClearActiveTasks(); }},
        {"blog_coins", 0, &TurnCoinsIntoLikes},
        {"subscribers", 1,
         [](const Words& words) {
             if (!Cheats::AddSubscribersProgress(ReadNumber(words[0])))
                 throw Engine::Error("not in this scene");
         }},
        {"upgrade", 1, &Upgrade}};
    for (const std::vector<Engine::ScenarioStep>& others :
         {WindowSteps(), CloudSteps(), PaymentSteps(), DebugSteps()})
        steps.insert(steps.end(), others.begin(), others.end());
    for (Engine::ScenarioStep& step : steps)
        step.Do = [act = std::move(step.Do)](const Words& words) {
            try {
                act(words);
            } catch (const Engine::AbsentReference&) {
                if (GameState::HasInstance()) throw;
                throw Engine::Error("the game hasn't begun yet: \"scene Start\" waits for it");
            }
        };
    return steps;
}

}  // namespace Zadodir
