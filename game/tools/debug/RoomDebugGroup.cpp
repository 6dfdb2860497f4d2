#include "game/tools/debug/RoomDebugGroup.h"

#include "engine/object/Scene.h"
#include "framework/adsystem/IAdSystem.h"
#include "framework/logger/Log.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/balance/AutobalanceController.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/account/RateDialog.h"
#include "game/meta/account/RateDialogController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/episodes/NextLevelButton.h"
#include "game/meta/events/subscribers/SubscribersEventManager.h"
#include "game/meta/events/tournaments/TournamentDivision.h"
#include "game/meta/events/tournaments/TournamentsController.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/RoomLevelManager.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/items/LockController.h"
#include "game/room/tasks/TaskCompleteActionsManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/room/tasks/TasksButton.h"
#include "game/tools/Cheats.h"
#include "game/tools/debug/AdSystemReport.h"
#include "game/tools/debug/GlobalDebugOptions.h"
#include "game/ui/hud/UiManager.h"

namespace Zadodir {

using Difficulty::BehaviorIntegral;
using Difficulty::DifficultyGMConfig;
using Difficulty::EffectConstants;
using Engine::Ref;
using Tarvik::Log;
constexpr auto Button = &DebugOption::Button;

template <class T>
static T& Get() {
    return GameState::Instance().Get<T>();
}

template <class Manager, class Act>
static std::function<void()> With(Act act) {
    return [act] {
        if (const Ref<Manager> manager = GameState::TryGetManager<Manager>()) act(*manager);
    };
}

// ---- Levels ------------------------------------------------------------------------------------------

static void RedrawNextLevelButton() {
    if (const Ref<NextLevelButton> button = UiManager::FindUi<NextLevelButton>()) button->UpdateView();
}

static void WinLevels(RoomLevelManager& levels, int count) {
    ProgressController& progress = Get<ProgressController>();
    const std::string restaurant = levels.RestaurantName;
    {
        const CheatGroup cheat = GameState::Instance().BeginCheatGroup();
        const UnsaveGroup changes = GameState::Instance().BeginGroupSave();
        RewardsController& rewards = Get<RewardsController>();
        for (int i = 0; i < count && !progress.IsEpisodeCompleted(restaurant); ++i) {
            const auto info = levels.CurrentLevelInfo();
            if (!info) break;
            if (info->Id.IsNormalLevel())
                progress.FinishLevel(info->Id, true, LevelFinishReason::Cheat, LevelLimitType::nonLimit);
            Get<BoostersController>().UpdateUnlocks();
            rewards.ReceiveRewards(info->RewardInfos, info->RewardSource());
        }
        rewards.ReceiveRewards(false);
    }
    Get<BlogController>().UpdateAvailability();
    if (progress.IsEpisodeCompleted(restaurant)) Tarvik::EventManager::Fire(PrestigeModeStarted{});
    RedrawNextLevelButton();
}

static void GoBack(const RoomLevelManager& levels, int count) {
    const LevelId current = levels.CurrentLevelId;
    const int32_t from = current.IsNormalLevel()
                             ? current.LevelIndex
                             : Get<KitchenController>().GetLevelsAmount(levels.RestaurantName);
    {
        const UnsaveGroup changes = GameState::Instance().BeginGroupSave();
        Get<ProgressController>().Cheat_SetLevel(
            LevelId(levels.RestaurantName, std::max(from - std::max(count, 0), 0)));
    }
    RedrawNextLevelButton();
}

IDebugOptions::List RoomDebugGroup::Progress() {
    const auto win = [](int count) {
        return With<RoomLevelManager>([count](RoomLevelManager& levels) { WinLevels(levels, count); });
    };
    const auto goBack = [](int count) {
        return With<RoomLevelManager>([count](RoomLevelManager& levels) { GoBack(levels, count); });
    };
    const auto winAll = [](RoomLevelManager& levels) { Cheats::CompleteEpisode(levels.RestaurantName); };
    const auto addParts = [] {
        for (const BoosterType type : Tarvik::EnumFactory<BoosterType>::GetValues())
            if (type != BoosterType::None) Cheats::AddBoosterParts(type, 100);
    };
    const auto forEndless = [](void (*act)(BoosterType)) {
        return With<BoosterManager>([act](BoosterManager&) {
            for (const BoosterType type : Tarvik::EnumFactory<BoosterType>::GetValues())
                if (IsTakenAlong(type)) act(type);
        });
    };
    return {
        Button("ProgressOneLevel", "关卡进度", "关卡 +1", "Win a level", win(1)),
        Button("ProgressFiveLevels", "关卡进度", "关卡 +5", "Win 5 levels", win(5)),
        Button("ProgressMinusOneLevel", "关卡进度", "关卡 -1", "A level back", goBack(1)),
        Button("ProgressMinusFiveLevels", "关卡进度", "关卡 -5", "5 levels back", goBack(5)),
        Button("ProgressAllLevels", "关卡进度", "完成所有关卡", "Win all levels",
               With<RoomLevelManager>(winAll)),
        Button("Add10Stars", "货币", "星星 +10", "10 stars", [] { Cheats::AddStars(10); }),
        Button("Add100HardCurrency", "货币", "钻石 +1000", "1000 gems",
               [] { Cheats::AddCurrency(CurrencyType::Hard, 1000); }),
        Button("Add100SoftCurrency", "货币", "金币 +10000", "10000 coins",
               [] { Cheats::AddCurrency(CurrencyType::Soft, 10000); }),
        Button("Add100BoosterParts", "道具", "所有道具+6个", "Some of each booster", addParts),
        Button("AddEndlessBoosters", "道具", "所有道具增加1分钟无限时间", "A minute of each without end",
               forEndless([](BoosterType type) {
                   Get<BoostersController>().AddEndlessBooster(type, Tarvik::TimeDelta::FromMin(1));
               })),
        Button("CompleteAllEndlessBoosters", "道具", "道具无限时间结束", "End that",
               forEndless([](BoosterType type) { Get<BoostersController>().CompleteEndlessBooster(type); })),
    };
}

// ---- Upgrades ----------------------------------------------------------------------------------------

template <class Act>
static std::function<void()> ForUpgrades(Act act) {
    return With<UpgradeManager>([act](UpgradeManager& upgrades) {
        const Ref<BaseLevelManager> levels = BaseLevelManager::Instance();
        if (!levels || !LevelId::CheckLevelValid(levels->CurrentLevelId, false)) return;
        for (const UpgradeManager::Info& upgrade : upgrades.GetUpgradesInfo()) act(upgrades, upgrade);
    });
}

IDebugOptions::List RoomDebugGroup::Upgrades() {
    using Info = UpgradeManager::Info;
    const auto highest = [] {
        int32_t level = 0;
        ForUpgrades([&level](UpgradeManager& upgrades, const Info& upgrade) {
            level = std::max(level, upgrades.GetCurrentUpgradeLevel(upgrade->Name));
        })();
        return level;
    };
    const auto deliverRecommended = [](UpgradeManager& upgrades, const Info& upgrade) {
        while (upgrades.IsRecommended(upgrade) && !upgrades.IsMaxUpgradeLevel(upgrade->Name))
            upgrades.CompleteDelivery(upgrade, 0);
    };
    return {
        DebugOption::Value("UpgradeMaxLevel", "升级", "升级至最高等级:", "The highest", highest),
        Button("SetLvlToRecommended", "升级", "完成推荐升级", "Get all that are recommended",
               ForUpgrades(deliverRecommended)),
        Button("ResetUpgrades", "升级", "重置升级", "Take all back",
               ForUpgrades([](UpgradeManager& upgrades, const Info& upgrade) {
                   upgrades.Cheat_ResetUpgrade(upgrade);
               })),
        Button("AddUpgrades", "升级", "升1级", "A level more of each",
               ForUpgrades([](UpgradeManager& upgrades, const Info& upgrade) {
                   upgrades.CompleteDelivery(upgrade, 0);
               })),
        Button(
            "ResetAllDeliveryTimes", "升级", "重置送货时间", "Deliveries arrive now",
            With<UpgradeManager>([](UpgradeManager& upgrades) { upgrades.Cheat_ResetAllDeliveryTimes(); })),
        Button("CompleteAllDelivery", "升级", "完成所有送货", "Unpack all deliveries",
               With<UpgradeManager>([](UpgradeManager& upgrades) { upgrades.Cheat_CompleteAllDelivery(); })),
    };
}

// ---- Days --------------------------------------------------------------------------------------------

static void AdvanceDay() {
    GlobalDebugOptions::Current().AddDayTimeOffset();
    Get<TimeController>().Update();
    Get<DailyRewardController>().UpdateActivity();
}

static void GetDailyReward(DailyRewardManager& days) {
    AdvanceDay();
    days.ShowWindow();
}

static void GetWeeklyReward(DailyRewardManager& days) {
    constexpr int32_t LastDay = 5;
    DailyRewardController& state = Get<DailyRewardController>();
    for (int32_t progress = state.WeeklyProgress(), claimed; progress != LastDay; progress = claimed) {
        state.ClaimDailyReward(claimed);
        if (claimed == progress) return;
        AdvanceDay();
    }
    days.ShowWindow();
}

static void GetMonthlyReward(DailyRewardManager& days) {
    constexpr int32_t LastDay = 29;
    DailyRewardController& state = Get<DailyRewardController>();
    // The config's month may be shorter than LastDay, which is never reached then.
    for (int32_t i = 0, claimed; state.MonthlyProgress() != LastDay; ++i) {
        const int32_t before = state.MonthlyProgress();
        state.ClaimDailyReward(claimed);
        AdvanceDay();
        if (state.MonthlyProgress() == before || i > 2 * LastDay) return;
    }
    AdvanceDay();
    days.ShowWindow();
}

IDebugOptions::List RoomDebugGroup::Days() {
    return {
        Button("GetDailyReward", "每日奖励", "每日奖励", "Tomorrow's",
               With<DailyRewardManager>(&GetDailyReward)),
        Button("GetWeeklyReward", "每日奖励", "周奖励", "The week's",
               With<DailyRewardManager>(&GetWeeklyReward)),
        Button("GetMonthlyReward", "每日奖励", "月奖励", "The month's",
               With<DailyRewardManager>(&GetMonthlyReward)),
    };
}

// ---- Tasks and dialogs -------------------------------------------------------------------------------

static void RefreshTaskViews() {
    if (const Ref<TasksButton> button = UiManager::FindUi<TasksButton>()) button->UpdateVisibility();
    for (const Ref<LockController>& lock : Engine::Scenes::Current().All<LockController>()) lock->ReInit();
}

static void UndoLastTask(TaskManager& tasks) {
    const std::string name = tasks.LastCompletedTask();
    const TaskManager::Info task = name.empty() ? nullptr : tasks.GetTaskInfo(name);
    if (!task) return;
    tasks.Cheat_ResetTaskProgress(*task);
    if (const auto things = ImprovementManager::Instance())
        things->Cheat_ResetImprovementProgress(task->Info);
    RefreshTaskViews();
}

static void ResetRoomProgress(TaskManager& tasks) {
    tasks.Cheat_ResetTasksProgress();
    if (const auto things = ImprovementManager::Instance()) things->Cheat_ResetImprovementsProgress();
    if (const auto dialogs = DialogManager::Instance()) {
        dialogs->Cheat_ResetDialogsProgress();
        dialogs->TryShowNextDialog();
    }
    RefreshTaskViews();
}

void RoomDebugGroup::MaxRoomProgress() {
    if (const auto show = Engine::Scenes::Current().Get<RoomCompleteController>()) {
        // RoomCompleteController doesn't show the restaurant's ending while it is inactive.
        show->Owner().SetActive(false);
        _subscriptions.When<EndEpisodeAnimationRequest>(this, [show] {
            if (show) show->Owner().SetActive(true);
            return true;
        });
    }
    if (const auto tasks = TaskManager::Instance()) tasks->Cheat_MaxTasksProgress();
    if (const auto things = ImprovementManager::Instance()) things->Cheat_MaxImprovementsProgress();
    if (const auto dialogs = DialogManager::Instance()) dialogs->Cheat_SkipAllDialogs();
}

IDebugOptions::List RoomDebugGroup::Tasks() {
    const auto count = [] {
        const auto tasks = TaskManager::Instance();
        return tasks ? Engine::Format("{0}/{1}", tasks->CompletedTasks().size(), tasks->Tasks().size()) : "";
    };
    const auto showDialog = [this](const std::string& name) {
        _debugTutorialName = name;
        if (const auto dialogs = DialogManager::Instance()) dialogs->Cheat_ShowDialogByName(name);
    };
    return {
        DebugOption::Value("Tasks", "任务", " 任务:", "Done", count),
        Button("UndoLastTask", "任务", "重做上个任务", "Undo the last one", With<TaskManager>(&UndoLastTask)),
        Button("ResetRoomProgress", "任务", "重置房间进度", "Undo all",
               With<TaskManager>(&ResetRoomProgress)),
        Button("MaxRoomProgress", "任务", "完成所有任务", "Do all", [this] { MaxRoomProgress(); }),
        DebugOption::Value(
            "DebugTutorialName", "Dialogs", "Debug Tutorial Name", "", [this] { return _debugTutorialName; },
            showDialog),
        Button("ShowRandomDialog", "对话", "展示随机对话", "Any dialog",
               With<DialogManager>([](DialogManager& dialogs) { dialogs.Cheat_ShowRandomDialog(); })),
        Button("ShowNotShownDialog", "对话", "展示未出现对话", "A new dialog",
               With<DialogManager>([](DialogManager& dialogs) { dialogs.Cheat_ShowNotShownDialog(); })),
    };
}

// ---- Difficulty --------------------------------------------------------------------------------------

void RoomDebugGroup::SetDifficultyMode(DifficultyMode mode) {
    Get<AutobalanceController>().Cheat_SetDifficultyMode(mode);
    ReloadContainer();
}

void RoomDebugGroup::OverrideDifficulty(float difficulty) {
    const auto levels = RoomLevelManager::Instance();
    if (!levels) return;
    Get<AutobalanceController>().Cheat_SetDifficulty(difficulty, levels->CurrentLevelId);
    ReloadContainer();
}

static constexpr const char* DifficultyPoints = "难度积分";

static IDebugOptions::List DifficultySettings() {
    static constexpr struct {
        const char *Member, *Name, *Meaning;
        int32_t EffectConstants::*Value;
    } Settings[] = {
        {"DifficultyCfgHardGameLimitPercent", "升难配置-顾客/时间%", "Harder: guests or time, %",
         &EffectConstants::HardGameLimitPercent},
        {"DifficultyCfgSuperHardGoldGoalPercent", "升难配置-金币目标%", "Harder: coins, %",
         &EffectConstants::SuperHardGoldGoalPercent},
        {"DifficultyCfgSuperHardHeardNum", "升难配置-爱心目标", "Harder: hearts",
         &EffectConstants::SuperHardHeardNum},
        {"DifficultyCfgSuperHardDishesNum", "升难配置-碟子目标", "Harder: dishes",
         &EffectConstants::SuperHardDishesNum},
        {"DifficultyCfgEasyGameLimitPercent", "降难配置-顾客/时间%", "Easier: guests or time, %",
         &EffectConstants::EasyGameLimitPercent},
        {"DifficultyCfgExtraFoodPrice", "降难配置-额外金币", "Easier: coins a dish",
         &EffectConstants::ExtraFoodPrice},
        {"DifficultyCfgPersonWaitTimePercent", "降难配置-等待时间%", "Easier: patience, %",
         &EffectConstants::TimesEasyPersonWaitTimePercent},
        {"DifficultyCfgFoodCombiSubNum", "降难配置-食物难度减少", "Easier: foods fewer in a dish",
         &EffectConstants::FoodCombiSubNum},
    };
    IDebugOptions::List options;
    for (const auto& setting : Settings)
        options.push_back(DebugOption::Value(
            setting.Member, DifficultyPoints, setting.Name, setting.Meaning,
            [value = setting.Value] { return DifficultyGMConfig::Effects.*value; },
            [value = setting.Value](int32_t number) { DifficultyGMConfig::Effects.*value = number; }));
    return options;
}

IDebugOptions::List RoomDebugGroup::Difficulty() {
    constexpr const char* Category = DifficultyPoints;
    using Points = DifficultyIntegralController;
    const auto change = [](BehaviorIntegral behavior) {
        return [behavior] { Get<Points>().UpdateByGm(behavior); };
    };
    const auto results = [] {
        const DifficultyIntegralInfo& info = Get<Points>().CurInfo();
        return Engine::Format("{0}/{1}/{2}", info.PassTime, info.FailTime, info.LockSuperHard);
    };
    const auto times = [] {
        const DifficultyIntegralInfo& info = Get<Points>().CurInfo();
        return Engine::Format("{0}/{1}", info.TodayEnterHardTime, info.FailLowTime);
    };
    const auto setMode = [this](DifficultyMode mode) { return [this, mode] { SetDifficultyMode(mode); }; };
    const List state = {
        DebugOption::Value(
            "DifficultyOpen", Category, "开启升降配置", "Use the settings below",
            [] { return Get<Points>().IsGmCfgOpen; }, [](bool on) { Get<Points>().IsGmCfgOpen = on; }),
        DebugOption::Value("DifficultyIntegral", Category, "当前难度积分", "Points",
                           [] { return Engine::ToText(Get<Points>().CurIntegral()); }),
        DebugOption::Value("DifficultyResultInfo", Category, "连胜/连败/锁定目标", "Won / lost / goal locked",
                           results),
        DebugOption::Value("DifficultyTimesInfo", Category, "今日进入超难次数/低于-200后连败次数：",
                           "Very hard today / lost below -200", times),
    };
    const List changes = {
        Button("DifficultyIntegralAdd10", Category, "难度积分+10", "10 points more",
               change(BehaviorIntegral::GmAdd10)),
        Button("DifficultyIntegralAdd50", Category, "难度积分+50", "50 points more",
               change(BehaviorIntegral::GmAdd50)),
        Button("DifficultyIntegralSub10", Category, "难度积分-10", "10 points less",
               change(BehaviorIntegral::GmSub10)),
        Button("DifficultyIntegralSub50", Category, "难度积分-50", "50 points less",
               change(BehaviorIntegral::GmSub50)),
        Button("DifficultyIntegralReset", Category, "难度重置", "No points", change(BehaviorIntegral::Reset)),
        DebugOption::Value(
            "OverrideDifficulty", "难度", "", "",
            [] { return Get<AutobalanceController>().OverrideDifficulty; },
            [this](float difficulty) { OverrideDifficulty(difficulty); }),
        DebugOption::Value("CurrentDifficultyMode", "难度", "", "",
                           [] { return Engine::EnumName(Get<AutobalanceController>().DifficultyMode); }),
        Button("SetNormalDifficultyMode", "难度", "", "", setMode(DifficultyMode::Normal)),
        Button("SetPerLevelDifficultyMode", "难度", "", "", setMode(DifficultyMode::PerLevelOnly)),
        Button("SetFixedDifficultyMode", "难度", "", "", setMode(DifficultyMode::Fixed)),
    };
    return Together({state, DifficultySettings(), changes});
}

// ---- Events and the rating window --------------------------------------------------------------------

static std::function<void()> LogAdSystem(bool withAdUnits) {
    return [withAdUnits] {
        const Tarvik::DebugContainer info = BrothwickContext::Instance().AdSystem().CollectDebugInfo();
        Log::Trace(GameLogTag::Ads, AdSystemReport(info, withAdUnits));
    };
}

static void AddTestPlayer() {
    if (Get<TournamentsController>().IsEventActive()) Get<TournamentsController>().Cheat_AddTestPlayer();
}

static void PrintEventInfo() {
    TournamentsController& tournaments = Get<TournamentsController>();
    const auto event = tournaments.CurrentEventInfo();
    if (!tournaments.IsEventActive())
        return Log::TraceFormat(GameLogTag::Tournaments, "Tournament: event is not active: Available: {0}",
                                tournaments.IsAvailable());
    if (!event) return;
    const auto division = tournaments.GetDivisionInfo();
    Log::TraceFormat(GameLogTag::Tournaments,
                     "Name: {0} Group size: {1}  Local Score: {2} Score: {3} Target: {4} Has division: {5} ",
                     event->Id, event->GroupSize, tournaments.PlayerLocalScore(), tournaments.PlayerScore(),
                     Engine::EnumName(tournaments.CurrentTarget()), division && !division->Places.empty());
    AddTestPlayer();
}

// A starting room chooses the manager of its rate dialog by this setting, so a change reloads the scene.
static void SetRateDialogNative(bool isNative) {
    RateDialogController& rating = Get<RateDialogController>();
    const bool before = rating.IsNative();
    rating.DebugNativeRateDialog(isNative);
    if (rating.IsNative() != before) BrothwickContext::Instance().LoadingService().ReloadScene();
}

IDebugOptions::List RoomDebugGroup::Events() {
    const auto league = [] { return Get<TournamentsController>().LeagueIndex(); };
    return {
        DebugOption::Value("TournamentLeague", "比赛", "", "", league),
        Button("AddTestPlayer", "比赛", "", "", &AddTestPlayer),
        Button("PrintEventInfo", "比赛", "", "", &PrintEventInfo),
        Button("AdSystemPrintMainDebugInfo", "AdSystem", "", "", LogAdSystem(false)),
        Button("AdSystemPrintFullDebugInfo", "AdSystem", "", "", LogAdSystem(true)),
        DebugOption::Value("IsRateDialogEnabled", "评价窗口", "启用", "It may come",
                           [] { return Get<RateDialogController>().IsEnabled(); }),
        DebugOption::Value(
            "IsRateDialogNative", "评价窗口", "本地", "The platform's own",
            [] { return Get<RateDialogController>().IsNative(); }, &SetRateDialogNative),
        Button(
            "OpenRateDialog", "评价窗口", "打开评价窗口", "Open it",
            With<BaseRateDialogManager>([](BaseRateDialogManager& rating) { rating.DebugShowRateDialog(); })),
    };
}

// ---- All groups

IDebugOptions::List RoomDebugGroup::Options() {
    return Together({Progress(), Tasks(), Upgrades(), Days(), Difficulty(), Events()});
}

void RoomDebugGroup::Init() {
    if (PrestigeRoomLevelManager::Instance())
        AddOption("Change level", With<PrestigeRoomLevelManager>([](PrestigeRoomLevelManager& levels) {
                      levels.Cheat_GenerateNewPrestigeLevel();
                  }),
                  "Prestige levels");
    const auto subscribers = SubscribersEventManager::Instance();
    if (subscribers && subscribers->IsEventActive()) {
        AddOption(
            "Add 1 progress point", [] { Cheats::AddSubscribersProgress(1); }, "Subscribers event");
        AddOption("Reset event state", With<SubscribersEventManager>([](SubscribersEventManager& event) {
                      event.Cheat_FullStateReset();
                  }),
                  "Subscribers event");
    }
    const auto tournaments = TournamentsManager::Instance();
    if (tournaments && tournaments->IsEventActive()) {
        const auto add = [this](const char* name, auto act) {
            AddOption(name, With<TournamentsManager>(act), "Tournaments");
        };
        add("Add 100 score points", [](TournamentsManager& event) { event.Cheat_AddScore(100); });
        add("Force refresh", [](TournamentsManager& event) { event.Cheat_ForceRefresh(); });
        add("Reset League", [](TournamentsManager& event) { event.Cheat_ResetLeague(); });
    }
}

void RoomDebugGroup::DeInit() {
    BaseDebugOptionsGroup::DeInit();
    _subscriptions.End();
}

}  // namespace Zadodir
