#include "game/kitchen/level/LevelController.h"

#include "framework/events/EventManager.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/scenes/SceneController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/balance/DifficultyIntegralController.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/kitchen/level/LevelProcessor.h"
#include "game/messages/LevelEvents.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/events/strike/StrikeLevelProcessor.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/publisher/VelkManager.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::Log;

void LevelOutcome::Describe(Engine::Fields<LevelOutcome>& f) {
    f.Value("Level", &LevelOutcome::Level);
    f.Value("Money", &LevelOutcome::Money);
    f.Value("ComboMoney", &LevelOutcome::ComboMoney);
    f.Value("Dishes", &LevelOutcome::Dishes);
    f.Value("Visitors", &LevelOutcome::Visitors);
}

void LevelControllerState::Describe(Engine::Fields<LevelControllerState>& f) {
    f.Base<BaseState>();
    f.Value("PaidLevel", &LevelControllerState::PaidLevel);
    f.Value("PaidEnergy", &LevelControllerState::PaidEnergy);
    f.Value("PaidBoosters", &LevelControllerState::PaidBoosters);
    f.Value("PaidAdBooster", &LevelControllerState::PaidAdBooster);
    f.Value("Won", &LevelControllerState::Won);
}

LevelController::LevelController(GameState& owner) : StateControllerOf(owner) {
    _processors[LevelHandlerType::Normal] = std::make_unique<NormalLevelProcessor>();
    _processors[LevelHandlerType::Prestige] = std::make_unique<PrestigeLevelProcessor>();
    _processors[LevelHandlerType::Strike] = std::make_unique<StrikeLevelProcessor>();
}

LevelController::~LevelController() = default;

void LevelController::PostLoad() {
    StateControllerOf::PostLoad();
    CancelStart();
}

ILevelProcessor* LevelController::GetLevelProcessor(const LevelId& level) const {
    if (LevelId::CheckLevelValid(level, true)) return GetLevelProcessor(level.LevelType);
    Log::TraceError(GameLogTag::State, "LevelController.GetLevelProcessor: Level is invalid.");
    return nullptr;
}

ILevelProcessor* LevelController::GetLevelProcessor(LevelHandlerType type) const {
    auto found = _processors.find(type);
    if (found != _processors.end()) return found->second.get();
    Log::TraceErrorFormat(GameLogTag::State,
                          "LevelController.GetLevelProcessor: nobody knows levels like {0}",
                          CurLevelId.ToString());
    return nullptr;
}

bool LevelController::CanStartLevel(const LevelId& level) const {
    ILevelProcessor* processor = GetLevelProcessor(level);
    return processor && processor->CanStartLevel(level);
}
bool LevelController::CanContinueOnWin(const LevelId& level) const {
    ILevelProcessor* processor = level.IsValid() ? GetLevelProcessor(level) : nullptr;
    return processor && processor->ContinueOnWin(level);
}
bool LevelController::ShouldWarnOnLeave(const LevelId& level) const {
    ILevelProcessor* processor = GetLevelProcessor(level);
    return processor && processor->ShouldWarnOnFail(level);
}
bool LevelController::ShowLeaveWarning(const LevelId& level, BoosterType suggestedBooster,
                                       Ref<ILoseByLimitFixable> fixable, LevelLimitType limit) const {
    ILevelProcessor* processor = GetLevelProcessor(level);
    return processor && processor->ShowProgressLoseWindow(suggestedBooster, fixable, limit);
}
bool LevelController::HasUserControlledUpgrades(const LevelId& level) const {
    ILevelProcessor* processor = GetLevelProcessor(level);
    return processor && processor->UserCanBuyUpgrades();
}

// ---- The start of a level ----------------------------------------------------------------------------

void LevelController::StartLevel(const LevelId& levelId, const std::vector<BoosterType>& activeBoosters) {
    CancelStart();  // gives back the costs of an earlier start whose kitchen has not opened yet
    ProgressController& progress = Owner().Get<ProgressController>();
    BoostersController& boosters = Owner().Get<BoostersController>();
    const bool hasAdBoost = boosters.HasPreLevelAdBooster(levelId);
    {
        const UnsaveGroup together = Owner().BeginGroupSave();
        CurLevelId = State->PaidLevel = levelId;
        progress.RegisterLevelAttempt(levelId);
        if (hasAdBoost) {
            ActiveBoosters.push_back(State->PaidAdBooster = boosters.AvailablePreLevelAdBooster());
            boosters.SetPreLevelAdBooster(BoosterType::None, LevelId::Empty);
        }
        for (BoosterType booster : activeBoosters) {
            if (BoosterActive(booster)) continue;
            if (boosters.IsEndlessBoosterActive(booster) || TrySpendBooster(booster))
                ActiveBoosters.push_back(booster);
            else
                Log::TraceErrorFormat(GameLogTag::State, "Can't use booster '{0}' to start level {1}",
                                      Engine::EnumName(booster), levelId.ToString());
        }
        if (ILevelProcessor* processor = GetLevelProcessor(levelId.LevelType))
            processor->StartLevel(levelId, activeBoosters);
    }
    if (!CurLevelId.IsValid()) return;  // the kitchen couldn't be loaded, so the start was cancelled

    Tarvik::EventManager::Fire(
        LevelStarted{CurLevelId, activeBoosters, progress.GetLevelTryCount(CurLevelId), hasAdBoost});
    if (Ref<VelkManager> publisher = VelkManager::Instance()) {
        const std::string place = publisher->GetLevelCustom();
        publisher->OnTjCustom("um_plus_game_level", {{"game_level", place}, {"game_status", "0"}});
        publisher->OnTjStartLevel(place);
    }
    IsFaile = false;
}

bool LevelController::TrySpendBooster(BoosterType type) {
    BoostersController& boosters = Owner().Get<BoostersController>();
    const int32_t before = boosters.GetTutorialPartsAmount(type);
    if (!boosters.TrySpendBoosterParts(type)) return false;
    State->PaidBoosters.Set(type, before - boosters.GetTutorialPartsAmount(type));
    return true;
}

void LevelController::SpendEnergy() {
    EnergyController& energy = Owner().Get<EnergyController>();
    const int32_t before = energy.EnergyAmount();
    energy.TrySpendEnergy();
    State->PaidEnergy = before - energy.EnergyAmount();
}

void LevelController::OpenKitchen(const std::string& restaurant) {
    SpendEnergy();
    LoadingService& loading = BrothwickContext::Instance().LoadingService();
    loading.LoadScene(Owner().Get<SceneController>().GetKitchenScene(restaurant).Value);
    if (!loading.LoadingInProcess()) CancelStart();
}

void LevelController::OnKitchenOpened() {
    if (!State->PaidLevel.IsValid()) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    State = std::make_shared<LevelControllerState>();
    if (ILevelProcessor* processor = GetLevelProcessor(CurLevelId.LevelType)) processor->OnKitchenOpened();
    Owner().Save(true);
}

void LevelController::CancelStart() {
    if (!State->PaidLevel.IsValid()) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    const auto paid = std::exchange(State, std::make_shared<LevelControllerState>());
    BoostersController& boosters = Owner().Get<BoostersController>();
    for (const auto& [type, tutorialParts] : paid->PaidBoosters)
        boosters.ReturnBoosterParts(type, tutorialParts);
    if (paid->PaidAdBooster != BoosterType::None)
        boosters.SetPreLevelAdBooster(paid->PaidAdBooster, paid->PaidLevel);
    if (paid->PaidEnergy > 0)
        Owner().Get<EnergyController>().AddEnergyAmount(paid->PaidEnergy, false, false, 0);
    Owner().Get<ProgressController>().TakeBackLevelAttempt(paid->PaidLevel);
    ActiveBoosters.clear();
    CurLevelId = LevelId::Empty;
}

// ---- The end of a level ------------------------------------------------------------------------------

void LevelController::FinishLevel(bool win, const RewardItems& additionalReward,
                                  LevelFinishReason finishReason, LevelLimitType lostLimitType) {
    if (!LevelId::CheckLevelValid(CurLevelId, true))
        return Log::TraceError(
            GameLogTag::State,
            "LevelController.FinishLevel: Level is invalid. Maybe level was not started properly.");
    ActiveBoosters.clear();
    const UnsaveGroup together = Owner().BeginGroupSave();
    _outcome = Outcome();
    // `Won` is reset first, so that a failure below can't make the win count twice.
    const bool wasNoted = std::exchange(State->Won, {}).Level.IsValid();
    if (!wasNoted) Owner().Get<PlayerStateController>().CountDeed();
    if (ILevelProcessor* processor = GetLevelProcessor(CurLevelId.LevelType)) {
        if (win && !wasNoted) processor->OnGoalReached();
        processor->FinishLevel(CurLevelId, win, finishReason, additionalReward, lostLimitType);
    }
    IsFaile = !win;
    ReportLevelResult(win, lostLimitType);
}

void LevelController::NoteWin(const LevelOutcome& outcome) {
    if (outcome == State->Won || !outcome.Level.IsValid()) return;
    const bool isNews = !IsWinNoted();
    const UnsaveGroup together = Owner().BeginGroupSave();
    State->Won = outcome;
    if (!isNews) return;
    Owner().Get<PlayerStateController>().CountDeed();
    if (ILevelProcessor* processor = GetLevelProcessor(outcome.Level.LevelType)) processor->OnGoalReached();
}

void LevelController::TakeBackWin() {
    if (!IsWinNoted()) return;
    const UnsaveGroup together = Owner().BeginGroupSave();
    const LevelOutcome outcome = std::exchange(State->Won, {});
    if (ILevelProcessor* processor = GetLevelProcessor(outcome.Level.LevelType)) processor->OnGoalLost();
}

LevelOutcome LevelController::Outcome() const {
    const auto process = LevelProcessManager::Instance();
    return process ? process->Outcome() : IsWinNoted() ? State->Won : _outcome;
}

void LevelController::FinishInterruptedWin() {
    if (!IsWinNoted()) return;
    const std::string restaurant = State->Won.Level.RestaurantName();
    const ProgressController& progress = Owner().Get<ProgressController>();
    const bool wasCompleted = progress.IsEpisodeCompleted(restaurant);
    const UnsaveGroup together = Owner().BeginGroupSave();
    CurLevelId = State->Won.Level;
    try {
        FinishWonLevel(LevelFinishReason::LevelWon);
        Owner().Get<DifficultyIntegralController>().UpdateByFinish(true);
    } catch (const std::exception& failure) {  // the room must open in any case
        Log::TraceException(failure, true);
    }
    State->Won = {};  // may still be set after a failure
    CurLevelId = LevelId::Empty;
    if (!wasCompleted && progress.IsEpisodeCompleted(restaurant))
        Tarvik::EventManager::Fire(PrestigeModeStarted{});
}

void LevelController::FinishWonLevel(LevelFinishReason finishReason) {
    Owner().Get<ProgressController>().CountLevelAttempt(true, LevelLimitType::Unknown);
    const RewardItemInfo money{.Name = Engine::EnumName(CurrencyType::Soft),
                               .Type = RewardItemType::Currency,
                               .Value = Outcome().Money};
    FinishLevel(true, {RewardsController::ConvertRewardInfoToRewardItem(money)}, finishReason,
                LevelLimitType::nonLimit);
}

// The reason of a loss in the publisher's statistics.
static std::string LossReason(LevelLimitType lostLimit) {
    switch (lostLimit) {
        case LevelLimitType::trash:
            return "使用垃圾桶";
        case LevelLimitType::visitor:
            return "顾客离开";
        case LevelLimitType::burn:
            return "做糊饭菜";
        default:
            break;
    }
    auto level = KitchenLevelManager::Instance();
    auto target = level ? level->TargetInfo() : nullptr;
    if (!target) return "";
    switch (target->Type) {
        case LevelTarget::dish:
            return "菜品数不足";
        case LevelTarget::like:
            return "赞数不足";
        case LevelTarget::money:
            return "金币未达成";
        default:
            return "";
    }
}

void LevelController::ReportLevelResult(bool win, LevelLimitType lostLimitType) const {
    Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    const std::string place = publisher->GetLevelCustom();
    win ? publisher->OnTjStartWin(place) : publisher->OnTjLevelFail(place);

    const std::string& restaurant = publisher->SceneName;
    const int32_t level = Owner().Get<ProgressController>().GetCurrentEpisodeLevel(restaurant).LevelIndex;
    if (restaurant == ProgressController::FirstEpisode) {
        if (level >= 4) publisher->LoadOrSaveData("FirstFaileUpgrade", "1");
        if (level >= 9 && !win) publisher->LoadOrSaveData("FirstFaileUpgrade1", "1");
        if (level >= 14 && !win) publisher->LoadOrSaveData("FirstFaileUpgrade2", "1");
    }
    const size_t tasks = Owner().Get<TasksController>().GetCompletedTasks(restaurant).size();
    publisher->OnTjCustom("self_stage", {{"task", std::to_string(tasks)},
                                         {"level_id", place},
                                         {"room", std::to_string(publisher->GetBigLevelIndex())}});
    publisher->OnTjCustom("um_plus_game_level", {{"game_level", place},
                                                 {"game_status", win ? "1" : "-1"},
                                                 {"reason", win ? "" : LossReason(lostLimitType)}});
}

void LevelController::ReturnFromLevel(const LevelId& level) {
    if (ILevelProcessor* processor = GetLevelProcessor(CurLevelId.LevelType))
        processor->ReturnFromLevel(level);
    CurLevelId = LevelId::Empty;
}

// ---- Rewards -----------------------------------------------------------------------------------------

void LevelController::AddLevelRewards(const LevelId& rewardLevel, const RewardItems& additionalReward) {
    RewardsController& rewards = Owner().Get<RewardsController>();
    auto info = Owner().Get<KitchenController>().GetLevelInfoById(rewardLevel);
    RewardItems items;
    if (info)
        items = rewards.ConvertRewardInfosToRewardItems(info->RewardInfos, info->RewardSource(),
                                                        DifficultyGrade::Normal);
    items.insert(items.end(), additionalReward.begin(), additionalReward.end());
    TryRecalculateEnergyValues(items);
    if (!items.empty()) rewards.ReceiveRewards(items);
    if (info && !info->DifficultRewards.empty())
        rewards.ReceiveRewards(rewards.ConvertRewardInfosToRewardItems(
            info->DifficultRewards, info->RewardSource(), info->DifficultyGrade));
    const std::vector<RewardItemInfo> blog =
        Owner().Get<BlogController>().GetRewardsForPlace(BlogRewardPlaceType::EpisodeLevels);
    if (!blog.empty()) rewards.ReceiveRewards(blog, "other");
}

void LevelController::TryRecalculateEnergyValues(RewardItems& rewardItems) const {
    const EnergyController& energy = Owner().Get<EnergyController>();
    const int32_t room = energy.MaxEnergy() - energy.EnergyAmount();
    if (room < 1)
        std::erase_if(rewardItems, [](const auto& item) { return item->Type() == RewardItemType::Energy; });
    else
        for (const auto& item : rewardItems)
            if (item->Type() == RewardItemType::Energy)
                item->OverrideValue(std::clamp(item->Value(), 0, room));
}

void LevelController::AddStrikeEventLevelRewards(RewardItems rewardItems) {
    RewardsController& rewards = Owner().Get<RewardsController>();
    const RewardItemInfo energy{
        .Name = Engine::EnumName(RewardItemType::Energy), .Type = RewardItemType::Energy, .Value = 10};
    rewardItems.push_back(rewards.ConvertRewardInfoToRewardItem(energy));
    TryRecalculateEnergyValues(rewardItems);
    rewards.ReceiveRewards(rewardItems);
}

}  // namespace Zadodir
