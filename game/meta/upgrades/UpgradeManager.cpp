#include "game/meta/upgrades/UpgradeManager.h"

#include "engine/platform/Console.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/DefsController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/food/FoodModel.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/windows/StartLevelWindow.h"
#include "game/messages/LevelEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "game/room/dialogs/DialogsController.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/windows/CommonWindowsHelper.h"

namespace Zadodir {

using Engine::DateTime;
using Engine::Promise;
using Tarvik::EventManager;
using Tarvik::Log;
using Tarvik::TimeDelta;
using Info = UpgradeManager::Info;
using Infos = UpgradeManager::Infos;

static constexpr const char* PuzzleReward = "puzzle_finished";

UpgradeManager::UpgradeManager(const LevelId& targetLevelId, bool isKitchen)
    : _targetLevelId(targetLevelId),
      _upgradesSpriteSetup{{BundleName(), RestaurantName() + "_UpgradesSpriteSetup"}, {}},
      _upgradesPuzzlePrefab{{BundleName(), RestaurantName() + "_UpgradesPuzzle"}, {}},
      _upgradeDialogCharacterPrefab{{BundleName(), RestaurantName() + "_UpgradeDialogCharacter"}, {}},
      _deliveryTimer({this, &UpgradeManager::CheckUpgradeDeliveryTimers}, 1) {
    Name = "UpgradeManager: " + RestaurantName();
    if (isKitchen)
        CheckUpgradeDeliveryTimers();
    else
        StartCheckUpgradeDeliveryTimers();
    _subscriptions.When<Window_Show>(this, &UpgradeManager::OnWindowShow);
    _subscriptions.When<UpdateProgress>(this, &UpgradeManager::OnUpdateProgress);
    _subscriptions.When<UpgradeItem_Selected>(this, &UpgradeManager::OnUpgradeSelected);
}

std::string UpgradeManager::BundleName() const {
    return "upgrades_" + Engine::ToLower(RestaurantName());
}
UpgradesController& UpgradeManager::Saved() {
    return GameState::Instance().Get<UpgradesController>();
}
DateTime UpgradeManager::CurrentTime() {
    return GameState::Instance().Get<TimeController>().InterpolatedTime();
}

void UpgradeManager::OnUpdateProgress(const UpdateProgress& e) {
    _targetLevelId = e.NextLevel;
}
void UpgradeManager::OnWindowShow(const Window_Show& e) {
    if (e.WindowController && dynamic_cast<StartLevelWindow*>(e.WindowController->Window().Get()))
        StartCheckUpgradeDeliveryTimers();
}
void UpgradeManager::OnUpgradeSelected(const UpgradeItem_Selected& e) {
    if (e.Info && !IsCompleteDelivery(e.Info->Name) && !IsDelivering(e.Info->Name))
        CompleteDelivery(e.Info, 0);
}

// ---- Upgrades ----------------------------------------------------------------------------------------

static Infos ListOf(const LevelId& level) {
    Infos infos;
    if (auto upgrades = GameState::Instance().Get<KitchenController>().GetUpgradesInfo(level))
        for (const UpgradeInfo& upgrade : upgrades->Upgrades) infos.emplace_back(upgrades, &upgrade);
    return infos;
}

Infos UpgradeManager::GetUpgradesInfo() const {
    return ListOf(_targetLevelId);
}
Infos UpgradeManager::GetUpgradesInfo(const std::string& episodeName) const {
    return episodeName.empty() ? Infos() : ListOf(LevelId(episodeName, 0));
}
Infos UpgradeManager::GetUpgradesInfo(UpgradesGroup upgradesGroup) const {
    Infos infos = GetUpgradesInfo();
    std::erase_if(infos, [&](const Info& info) { return !CheckGroup(info, upgradesGroup); });
    return infos;
}

Info UpgradeManager::GetUpgradeInfo(const std::string& upgradeName) const {
    if (upgradeName.empty()) {
        Log::TraceError(GameLogTag::State,
                        "UpgradeManager.GetUpgradeInfo: can't get upgrade info: input is invalid");
        return nullptr;
    }
    auto upgrades = GameState::Instance().Get<KitchenController>().GetUpgradesInfo(_targetLevelId);
    const UpgradeInfo* upgrade = upgrades ? upgrades->GetUpgradeByName(upgradeName) : nullptr;
    return upgrade ? Info(upgrades, upgrade) : nullptr;
}

static bool IsNone(const std::string& name) {
    return name.empty() || name == FoodInfo::NoneString;
}

Info UpgradeManager::GetUpgradeInfo(const MachineModel& machine) const {
    auto info = GameState::Instance().Get<KitchenController>().GetMachineInfo(machine.Name, _targetLevelId);
    return info && !IsNone(info->Upgrade) ? GetUpgradeInfo(info->Upgrade) : nullptr;
}

std::string UpgradeManager::GetFoodUpgrade(const std::string& foodName) const {
    auto info = GameState::Instance().Get<KitchenController>().GetFoodInfo(foodName, _targetLevelId);
    return info && !IsNone(info->Upgrade) ? info->Upgrade : "";
}

bool UpgradeManager::IsUpgradeOpened(const Info& upgrade) const {
    return upgrade && (_targetLevelId.IsPrestigeLevel() || _targetLevelId.LevelIndex >= upgrade->OpenLevel);
}
bool UpgradeManager::IsUpgradeOpened(const std::string& upgradeName) const {
    return IsUpgradeOpened(GetUpgradeInfo(upgradeName));
}
bool UpgradeManager::IsMachineOpened(const std::string& machineName) const {
    return IsUpgradeOpened(GetUpgradeInfo(MachineModel(machineName)));
}

// ---- Levels ------------------------------------------------------------------------------------------

int32_t UpgradeManager::GetCurrentUpgradeLevel(const std::string& upgradeName) const {
    return Saved().GetUpgradeLevel(upgradeName, _targetLevelId);
}
int32_t UpgradeManager::GetMaxUpgradeLevel(const std::string& upgradeName) const {
    return GetMaxUpgradeLevel(GetUpgradeInfo(upgradeName));
}
bool UpgradeManager::IsMaxUpgradeLevel(const std::string& upgradeName) const {
    return GetCurrentUpgradeLevel(upgradeName) >= GetMaxUpgradeLevel(upgradeName);
}

UpgradeManager::LevelInfo UpgradeManager::GetUpgradeLevelInfo(const Info& upgrade, int32_t level) const {
    if (!upgrade || upgrade->Levels.empty()) return nullptr;
    return {upgrade, &upgrade->Levels[std::clamp(level, 0, upgrade->MaxLevel())]};
}
UpgradeManager::LevelInfo UpgradeManager::GetCurrentUpgradeLevelInfo(const Info& upgrade) const {
    return upgrade ? GetUpgradeLevelInfo(upgrade, GetCurrentUpgradeLevel(upgrade->Name)) : nullptr;
}
UpgradeManager::LevelInfo UpgradeManager::GetCurrentUpgradeLevelInfo(const FoodModel& food) const {
    std::string upgrade = GetFoodUpgrade(food.Name);
    return upgrade.empty() ? nullptr : GetCurrentUpgradeLevelInfo(GetUpgradeInfo(upgrade));
}
UpgradeManager::LevelInfo UpgradeManager::GetNextUpgradeLevelInfo(const Info& upgrade) const {
    return upgrade ? GetUpgradeLevelInfo(upgrade, GetCurrentUpgradeLevel(upgrade->Name) + 1) : nullptr;
}
UpgradeManager::LevelInfo UpgradeManager::GetMaxUpgradeLevelInfo(const Info& upgrade) const {
    return GetUpgradeLevelInfo(upgrade, GetMaxUpgradeLevel(upgrade));
}

std::string UpgradeManager::GetLocaleUpgradeName(const std::string& name) const {
    return LocaleController::Translate(
        Engine::Format("Restaurants.{0}.Upgrades.{1}", RestaurantName(), name));
}

// ---- Recommendations ---------------------------------------------------------------------------------

bool UpgradeManager::IsRecommended(const Info& upgrade) const {
    int32_t next = upgrade ? GetCurrentUpgradeLevel(upgrade->Name) + 1 : 0;
    if (next <= 0 || next > GetMaxUpgradeLevel(upgrade)) return false;
    int32_t from = upgrade->Levels[next].RecommendationLevel;
    return from >= 0 && _targetLevelId.LevelIndex >= from;
}

bool UpgradeManager::HaveRecommendedUpgrades() const {
    const Infos upgrades = GetUpgradesInfo();
    return std::any_of(upgrades.begin(), upgrades.end(),
                       [&](const Info& each) { return IsRecommended(each); });
}

bool UpgradeManager::CanShowUpgradeAttention() const {
    const Infos upgrades = GetUpgradesInfo();
    return std::any_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        return IsUpgradeOpened(each) && IsRecommended(each) && IsCompleteDelivery(each->Name);
    });
}

// Negative before the kitchen's level that `UpgradesUnlockInfo` names.
static int32_t LevelsSinceUnlock() {
    const FtueUnlockInfo& unlock = GameState::Instance().Get<DefsController>().FtueInfo().UpgradesUnlockInfo;
    return GameState::Instance()
               .Get<ProgressController>()
               .GetCurrentEpisodeLevel(unlock.Restaurant)
               .LevelIndex -
           unlock.FromLevel;
}
bool UpgradeManager::AreUpgradesUnlocked() const {
    return LevelsSinceUnlock() >= -1;
}
bool UpgradeManager::ShowUpgradesIcon() const {
    return LevelsSinceUnlock() >= 0;
}

bool UpgradeManager::CheckGroup(const Info& upgrade, UpgradesGroup group) const {
    const LevelInfo next = GetNextUpgradeLevelInfo(upgrade);
    if (!next) return false;
    switch (group) {
        case UpgradesGroup::Recommended:
            return IsRecommended(upgrade);
        case UpgradesGroup::Money:
            return next->FoodPrice > 0;
        case UpgradesGroup::Time:
            return !next->CookingTime.IsZero();
        case UpgradesGroup::None:
            break;
    }
    return false;
}

bool UpgradeManager::IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const {
    return std::all_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        if (GetCurrentUpgradeLevel(each->Name) >= GetMaxUpgradeLevel(each)) return true;
        return group != UpgradesGroup::None && !CheckGroup(each, group);
    });
}

// `episodeName` may be another restaurant than this scene's.
bool UpgradeManager::IsEpisodeHasAllUpgrades(const std::string& episodeName) const {
    GameState& state = GameState::Instance();
    if (!state.Get<ProgressController>().IsEpisodeStarted(episodeName)) return false;
    const Infos upgrades = GetUpgradesInfo(episodeName);
    return std::all_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        return state.Get<UpgradesController>().GetUpgradeLevel(each->Name, LevelId(episodeName, 0)) >=
               each->MaxLevel();
    });
}

// ---- Prices ------------------------------------------------------------------------------------------

CurrencyPrice UpgradeManager::GetUpgradePrice(const Info& upgrade) const {
    const LevelInfo next = GetNextUpgradeLevelInfo(upgrade);
    return next ? CurrencyPrice(next->PriceSoft, next->PriceHard) : CurrencyPrice(0, 0);
}
std::optional<CurrencyPrice> UpgradeManager::GetConvertedUpgradePrice(const Info& upgrade) const {
    const auto wallet = CurrencyManager::Instance();
    if (!wallet) return std::nullopt;
    return wallet->GetConvertedCurrencyPrice(GetUpgradePrice(upgrade));
}
int32_t UpgradeManager::GetCompleteDeliveryPrice(const Info& upgrade) const {
    const LevelInfo next = GetNextUpgradeLevelInfo(upgrade);
    return next ? next->CompleteDeliveryPrice : 0;
}

bool UpgradeManager::IsEnoughMoney(const CurrencyPrice& price) const {
    const auto wallet = CurrencyManager::Instance();
    return wallet && wallet->IsEnough(CurrencyType::Hard, price.PriceHard) &&
           wallet->IsEnough(CurrencyType::Soft, price.PriceSoft);
}
bool UpgradeManager::HasAnyPurchasableRecommendedUpgrades() const {
    const Infos upgrades = GetUpgradesInfo();
    return std::any_of(upgrades.begin(), upgrades.end(), [&](const Info& each) {
        return IsUpgradeOpened(each) && IsRecommended(each) && IsCompleteDelivery(each->Name) &&
               IsEnoughMoney(GetUpgradePrice(each));
    });
}

// ---- Buying ------------------------------------------------------------------------------------------

void UpgradeManager::TryShowUpgradeConfirmWindow(const Info& upgrade, const CurrencyPrice& price,
                                                 const CurrencyPrice& convertedPrice) {
    const auto buy = [self = Engine::Ref<UpgradeManager>(this), upgrade, convertedPrice] {
        return self && self->TryBuyUpgrade(upgrade, convertedPrice);
    };
    CommonWindowsHelper::TryShowPurchaseConfirmWindow("ConfirmUpgrade", price, buy);
}

static void TellPublisherOfPurchase(const std::string& name, int32_t newLevel) {
    const Engine::Ref<VelkManager> publisher = VelkManager::Instance();
    if (!publisher) return;
    const std::string level = publisher->GetLevelCustom(), item = Engine::Format("{0}_{1}", name, newLevel);
    publisher->OnTjCustom("self_upgrade",
                          {{"level_id", level}, {"room", publisher->SceneName}, {"item", item}});
    Engine::Console::Log(Engine::Format("{0}<{1}<{2}", level, newLevel, item));
}

bool UpgradeManager::TryBuyUpgrade(const Info& upgrade, const CurrencyPrice& price) {
    const auto wallet = CurrencyManager::Instance();
    if (!wallet || !upgrade) return false;
    // A level must not be paid for again while its delivery is running or due.
    if (IsMaxUpgradeLevel(upgrade->Name) || !IsCompleteDelivery(upgrade->Name)) return false;

    const std::pair<CurrencyType, int32_t> parts[] = {{CurrencyType::Hard, price.PriceHard},
                                                      {CurrencyType::Soft, price.PriceSoft}};
    for (const auto& [type, count] : parts)
        if (const int32_t missing = wallet->GetCurrencyCountToBuy(type, count); missing > 0) {
            wallet->ShowCurrencyStoreWindow(type, missing);
            return false;
        }
    {
        const UnsaveGroup together;
        for (const auto& [type, count] : parts) {
            int32_t missing = 0;
            wallet->TrySpendCurrency(type, count, missing, "upgrade");
        }
        StartDelivery(upgrade);
    }
    TellPublisherOfPurchase(GetLocaleUpgradeName(upgrade->Name), GetCurrentUpgradeLevel(upgrade->Name) + 1);
    return true;
}

void UpgradeManager::StartDelivery(const Info& upgrade) {
    if (!upgrade) return;
    const DateTime start = CurrentTime();
    Saved().StartDelivery(upgrade->Name, RestaurantName(), start + GetDeliveryDuration(upgrade).Span, start);
    EventManager::Fire(
        Upgrade_DeliveryStart{RestaurantName(), upgrade, GetCurrentUpgradeLevel(upgrade->Name) + 1});
}

// ---- Deliveries --------------------------------------------------------------------------------------

bool UpgradeManager::IsCompleteDelivery(const std::string& upgradeName) const {
    return Saved().IsCompleteDelivery(upgradeName, RestaurantName());
}
DateTime UpgradeManager::GetDeliveryTime(const std::string& upgradeName) const {
    return Saved().GetDeliveryTime(upgradeName, RestaurantName());
}

TimeDelta UpgradeManager::GetDeliveryTimeDelta(const std::string& upgradeName) const {
    if (IsMaxUpgradeLevel(upgradeName)) return TimeDelta::Zero;
    return TimeDelta::FromSpan(std::max<int64_t>(GetDeliveryTime(upgradeName) - CurrentTime(), 0));
}
TimeDelta UpgradeManager::GetDeliveryFullTimeDelta(const std::string& upgradeName) const {
    if (!IsDelivering(upgradeName)) return TimeDelta::Zero;
    return TimeDelta::FromSpan(GetDeliveryTime(upgradeName) -
                               Saved().GetStartDeliveryTime(upgradeName, RestaurantName()));
}
TimeDelta UpgradeManager::GetDeliveryDuration(const Info& upgrade) const {
    const LevelInfo next = GetNextUpgradeLevelInfo(upgrade);
    return next && !next->DeliveryDuration.IsZero()
               ? next->DeliveryDuration
               : GameState::Instance().Get<DefsController>().CommonInfo().UpgradeDeliveryDuration;
}

// False for the saved delivery of a level that the config no longer has.
bool UpgradeManager::IsOnItsWay(const Info& upgrade) const {
    return !IsCompleteDelivery(upgrade->Name) && !IsMaxUpgradeLevel(upgrade->Name);
}

Infos UpgradeManager::GetDeliverableUpgrades() const {
    Infos upgrades = GetUpgradesInfo();
    std::erase_if(upgrades, [&](const Info& each) { return !IsOnItsWay(each); });
    std::ranges::stable_sort(upgrades, {}, [&](const Info& each) {
        return GetDeliveryTimeDelta(each->Name).Span / Engine::TicksPerSecond;
    });
    return upgrades;
}

bool UpgradeManager::HasArrivals() const {
    const Infos upgrades = GetDeliverableUpgrades();
    return !upgrades.empty() && !IsDelivering(upgrades.front()->Name);
}

void UpgradeManager::CompleteDelivery(const Info& upgrade, int32_t priceHard) {
    if (!upgrade) return;
    const int32_t level = GetCurrentUpgradeLevel(upgrade->Name) + 1;
    if (level > GetMaxUpgradeLevel(upgrade)) return;
    Saved().CompleteDelivery(upgrade->Name, RestaurantName());
    EventManager::Fire(Upgrade_DeliveryComplete{upgrade, level, priceHard});
}
void UpgradeManager::ChangeDeliveryTime(const std::string& upgradeName, DateTime newTime) {
    Saved().ChangeDeliveryTime(upgradeName, RestaurantName(), newTime);
}

void UpgradeManager::StartCheckUpgradeDeliveryTimers() {
    if (!_deliveryTimer.IsActive()) _deliveryTimer.Start();
}
void UpgradeManager::CheckUpgradeDeliveryTimers() {
    for (const Info& upgrade : GetUpgradesInfo()) {
        if (!IsOnItsWay(upgrade)) continue;
        EventManager::Fire(Upgrade_DeliveryTick{upgrade->Name, GetDeliveryTimeDelta(upgrade->Name)});
        if (IsOnItsWay(upgrade) && GetDeliveryTime(upgrade->Name) <= CurrentTime())
            EventManager::Fire(Upgrade_DeliveryTimerComplete{upgrade});
    }
}

// ---- Adverts

static TimeDelta AdThreshold() {
    return GameState::Instance().Get<DefsController>().CommonInfo().UpgradeAdSkipThreshold;
}
bool UpgradeManager::UpgradeInfoIsComplete(const Info& upgrade) const {
    return upgrade && GetDeliveryTimeDelta(upgrade->Name) < AdThreshold();
}
int32_t UpgradeManager::GetUpgradeAdSkipTime(const Info& upgrade) const {
    const TimeDelta left = upgrade ? GetDeliveryTimeDelta(upgrade->Name) : TimeDelta::Zero;
    const int64_t saved = left >= AdThreshold() ? left.Span / 2 : AdThreshold().Span;
    return static_cast<int32_t>(saved / Engine::TicksPerMinute);
}

void UpgradeManager::AdSpeedupOrCompleteDelivery(const std::string& upgradeName) {
    AdSpeedupOrCompleteDelivery(GetUpgradeInfo(upgradeName));
}
void UpgradeManager::AdSpeedupOrCompleteDelivery(const Info& upgrade) {
    if (!upgrade)
        return Log::TraceError(GameLogTag::State,
                               "UpgradeManager.AdSpeedupOrCompleteDelivery: upgradeInfo is null");
    if (!IsOnItsWay(upgrade)) return;
    {
        const UnsaveGroup atOnce;  // the advert was watched, so its effect is saved at once
        if (UpgradeInfoIsComplete(upgrade))
            CompleteDelivery(upgrade, 0);
        else
            Saved().ShortenDelivery(upgrade->Name, RestaurantName());
    }
    CheckUpgradeDeliveryTimers();
}

// ---- What the player has seen ------------------------------------------------------------------------

bool UpgradeManager::IsShown(UpgradeMark mark, const std::string& upgradeName) const {
    return Saved().IsShown(mark, upgradeName, RestaurantName());
}
void UpgradeManager::AddShown(UpgradeMark mark, const std::string& upgradeName) {
    Saved().AddShown(mark, upgradeName, RestaurantName());
}
bool UpgradeManager::CanShowPuzzleChunk(const std::string& upgradeName) const {
    return !IsShown(UpgradeMark::PuzzleChunk, upgradeName);
}
UpgradeManager::Names UpgradeManager::GetShownPuzzleChunks() const {
    return Saved().GetShown(UpgradeMark::PuzzleChunk, RestaurantName());
}
bool UpgradeManager::IsAllPuzzleChunksWasShown() const {
    const Infos upgrades = GetUpgradesInfo();
    return IsAllUpgraded(upgrades, UpgradesGroup::None) &&
           std::none_of(upgrades.begin(), upgrades.end(),
                        [&](const Info& each) { return CanShowPuzzleChunk(each->Name); });
}

bool UpgradeManager::TryShowPuzzleRewardWindow() {
    GameState& state = GameState::Instance();
    TasksController& tasks = state.Get<TasksController>();
    const std::vector<TaskRewardInfo> rewards = tasks.GetTaskRewards(RestaurantName());
    const auto reward = std::ranges::find(rewards, PuzzleReward, &TaskRewardInfo::RewardName);
    if (reward == rewards.end()) {
        Log::TraceErrorFormat(GameLogTag::Manager,
                              "UpgradeManager.TryShowPuzzleRewardWindow(): task reward \"{0}\" not found for "
                              "restaurant \"{1}\"",
                              PuzzleReward, RestaurantName());
        return false;
    }
    if (tasks.IsMilestoneRewarded(RestaurantName(), PuzzleReward)) return false;
    {
        const UnsaveGroup together;
        state.Get<RewardsController>().ReceiveRewards(reward->RewardItems());
        tasks.SetMilestoneAsRewarded(RestaurantName(), PuzzleReward);
    }
    CommonWindowsHelper::TryShowBoxRewardWindow("", GiftBoxType::Small);
    return true;
}

// ---- Dialogs and windows -----------------------------------------------------------------------------

std::shared_ptr<const UpgradeDialogInfo> UpgradeManager::GetUpgradeDialogInfo(
    UpgradeDialogEventType eventType, const Info& upgrade) const {
    const bool isConcrete = eventType == UpgradeDialogEventType::ConcreteUpgradeItemClick;
    for (const UpgradeDialogInfo& dialog :
         GameState::Instance().Get<DialogsController>().GetUpgradeDialogs(RestaurantName()))
        if (dialog.Event == eventType && (!isConcrete || (upgrade && upgrade->Equals(dialog.UpgradeItem))))
            return std::make_shared<UpgradeDialogInfo>(dialog);
    return nullptr;
}
int32_t UpgradeManager::GetDialogCharacterLevel(const std::string& characterName) const {
    return GameState::Instance().Get<DialogsController>().GetDialogCharacterLevel(characterName,
                                                                                  RestaurantName());
}

bool UpgradeManager::ShowUpgradesWindow() {
    CommonWindowsHelper::TryShowUpgradesWindow();
    return true;
}
bool UpgradeManager::ShowDeliveryUpgradesWindow() {
    CommonWindowsHelper::TryShowDeliveryUpgradesWindow();
    return true;
}

// ---- The restaurant's artwork ------------------------------------------------------------------------

template <class T>
Promise<std::shared_ptr<const T>> UpgradeManager::Load(Kept<T> UpgradeManager::*kept, const char* complaint) {
    using Asset = std::shared_ptr<const T>;
    Promise<Asset> answer;
    const Engine::Ref<UpgradeManager> self = this;
    const auto keep = [self, kept, answer](const Asset& asset) {
        if (self) ((*self).*kept).Asset = asset;
        answer.Resolve(asset);
    };
    const auto giveUp = [answer, complaint](const std::exception& failure) {
        Log::TraceErrorFormat(GameLogTag::Manager, complaint, failure.what());
        answer.Resolve(nullptr);
    };
    (this->*kept).Source.Load().Then(keep).Catch(giveUp);
    return answer;
}

Promise<std::shared_ptr<const UpgradesSpriteSetup>> UpgradeManager::GetUpgradesSpriteSetupAsync() {
    return Load(&UpgradeManager::_upgradesSpriteSetup, "LoadUpgradesSpriteSetup failed: {0}");
}
Promise<UpgradeManager::TemplateAsset> UpgradeManager::GetUpgradesPuzzlePrefabAsync() {
    return Load(&UpgradeManager::_upgradesPuzzlePrefab, "LoadUpgradesPuzzlePrefab failed: {0}");
}
Promise<UpgradeManager::TemplateAsset> UpgradeManager::GetUpgradeDialogCharacterPrefabAsync() {
    return Load(&UpgradeManager::_upgradeDialogCharacterPrefab, "LoadDialogCharacterPrefab failed: {0}");
}

UpgradeManager::Sprite UpgradeManager::PreviewAt(const std::string& upgradeName, int32_t levelsBefore) const {
    const std::shared_ptr<const UpgradesSpriteSetup>& sprites = _upgradesSpriteSetup.Asset;
    const UpgradePreview* preview = sprites ? sprites->Find(upgradeName) : nullptr;
    return preview ? preview->GetSprite(GetCurrentUpgradeLevel(upgradeName) - levelsBefore) : nullptr;
}
Promise<UpgradeManager::Sprite> UpgradeManager::PreviewAtAsync(const std::string& upgradeName,
                                                               int32_t levelsBefore) {
    const Engine::Ref<UpgradeManager> self = this;
    return GetUpgradesSpriteSetupAsync().Then([self, upgradeName, levelsBefore](const auto&) {
        return self ? self->PreviewAt(upgradeName, levelsBefore) : Sprite();
    });
}

UpgradeManager::Sprite UpgradeManager::GetPreview(const std::string& upgradeName) const {
    return PreviewAt(upgradeName, 0);
}
UpgradeManager::Sprite UpgradeManager::GetPreviousPreview(const std::string& upgradeName) const {
    return PreviewAt(upgradeName, 1);
}
Promise<UpgradeManager::Sprite> UpgradeManager::GetPreviewAsync(const std::string& upgradeName) {
    return PreviewAtAsync(upgradeName, 0);
}
Promise<UpgradeManager::Sprite> UpgradeManager::GetPreviousPreviewAsync(const std::string& upgradeName) {
    return PreviewAtAsync(upgradeName, 1);
}

// ---- For the debug panel -----------------------------------------------------------------------------

void UpgradeManager::Cheat_ResetUpgrade(const Info& upgrade) {
    if (!upgrade) return;
    Saved().ResetUpgradeLevel(upgrade->Name, RestaurantName());
    EventManager::Fire(Upgrade_DeliveryComplete{upgrade, 0, 0});
}
void UpgradeManager::Cheat_ResetAllDeliveryTimes() {
    for (const Info& upgrade : GetDeliverableUpgrades()) ChangeDeliveryTime(upgrade->Name, CurrentTime());
    CheckUpgradeDeliveryTimers();
}
void UpgradeManager::Cheat_CompleteAllDelivery() {
    for (const Info& upgrade : GetDeliverableUpgrades()) CompleteDelivery(upgrade, 0);
    CheckUpgradeDeliveryTimers();
}

}  // namespace Zadodir
