#include "game/ads/AdvertisementController.h"

#include "engine/platform/Device.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/ads/AdsConfig.h"
#include "game/ads/AdvertisementProviders.h"
#include "game/analytics/AnalyticsController.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/configs/DefsController.h"
#include "game/core/device/NetworkController.h"
#include "game/core/player/GeoInformationController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/core/time/TimeController.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/shop/PurchasesController.h"

namespace Zadodir {

using Engine::DateTime;
using Tarvik::TimeDelta;

// ---- The day -----------------------------------------------------------------------------------------

void AdSessionInfo::Describe(Engine::Fields<AdSessionInfo>& f) {
    f.Value("AdWatchCount", &AdSessionInfo::AdWatchCount);
    f.Value("LastWatchTime", &AdSessionInfo::LastWatchTime);
    f.Value("LastWatchLevel", &AdSessionInfo::LastWatchLevel);
}

template <class T>
static T In(const Engine::OrderedMap<std::string, T>& map, const std::string& name) {
    const T* value = map.Find(name);
    return value ? *value : T();
}

int32_t AdSessionInfo::GetWatchCount(const std::string& placement) const {
    return In(AdWatchCount, placement);
}
DateTime AdSessionInfo::GetLastWatchTime(const std::string& placement) const {
    return In(LastWatchTime, placement);
}

bool AdSessionInfo::IsPlacementCapped(const std::string& placement, int32_t dailyLimit, DateTime now,
                                      TimeDelta interval) const {
    const int32_t watched = GetWatchCount(placement);
    if (placement.empty() || watched <= 0) return false;
    if (watched >= dailyLimit) return true;
    const DateTime* last = LastWatchTime.Find(placement);
    return !last || now - *last < interval.Span;
}

bool AdSessionInfo::CheckLevelsPerImpression(const std::string& placement, int32_t completedLevels,
                                             int32_t levelsPerImpression) const {
    const int32_t* last = LastWatchLevel.Find(placement);
    return levelsPerImpression <= 0 || !last || completedLevels - *last > levelsPerImpression;
}

void AdvertisementControllerState::Describe(Engine::Fields<AdvertisementControllerState>& f) {
    f.Base<BaseState>();
    f.Value("NextRefreshTime", &AdvertisementControllerState::NextRefreshTime);
    f.Value("SponsorAdUnlockedTime", &AdvertisementControllerState::SponsorAdUnlockedTime);
    f.Value("TotalAdWatchedCount", &AdvertisementControllerState::TotalAdWatchedCount);
    f.Value("DayInfo", &AdvertisementControllerState::DayInfo);
    f.Value("NoAds", &AdvertisementControllerState::NoAds);
    f.Value("AdSystemState", &AdvertisementControllerState::AdSystemState);
    f.Value("IsUserPropertiesMigrated", &AdvertisementControllerState::IsUserPropertiesMigrated);
}

void AdvertisementControllerLocalState::Describe(Engine::Fields<AdvertisementControllerLocalState>& f) {
    f.Base<BaseState>();
    f.Value("TaskRewardItemState", &AdvertisementControllerLocalState::TaskRewardItemState);
}

Tarvik::IAdSystem& AdvertisementController::AdSystem() {
    return BrothwickContext::Instance().AdSystem();
}

// ---- The controller's life ---------------------------------------------------------------------------

AdvertisementController::AdvertisementController(GameState& owner)
    : StateControllerOf(owner),
      _updater({this, &AdvertisementController::UpdateState}, UpdateInterval, true) {}
AdvertisementController::~AdvertisementController() = default;

void AdvertisementController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}

void AdvertisementController::TryRefreshConfig() {
    StateControllerOf::TryRefreshConfig();
    if (!Tarvik::IConfigsLoader::Exists()) return;
    if (auto config = Tarvik::IConfigsLoader::Current().GetLatest<AdsConfig>()) _config = config;
}

void AdvertisementController::PostLoad() {
    StateControllerOf::PostLoad();
    // For a new player, "{}" replaces the previous player's state. An empty text would be ignored.
    if (BrothwickContext::HasInstance())
        AdSystem().LoadGlobalState(State->AdSystemState.empty() ? "{}" : State->AdSystemState);
    _isNew = true;
    _updater.Start();
    Owner().Get<TimeController>().OnBecomeAvailable.Subscribe(this, &AdvertisementController::UpdateState);
    _daysSinceLastPlayed = CountDaysSinceLastPlayed();
}

// `SetupUserProperties` may save the game, so it waits for the first update: during `PostLoad` other
// controllers are still loading.
void AdvertisementController::Update() {
    StateControllerOf::Update();
    if (std::exchange(_isNew, false)) SetupUserProperties();
}

void AdvertisementController::Reset() {
    StateControllerOf::Reset();
    UseProvider(nullptr);
    _updater.Stop();
}

void AdvertisementController::OnAppFocus(bool inFocus) {
    StateControllerOf::OnAppFocus(inFocus);
    if (inFocus) UpdateState();
}

void AdvertisementController::OnAppPause(bool inPause) {
    StateControllerOf::OnAppPause(inPause);
    if (_provider) _provider->OnAppPause(inPause);
}

DateTime AdvertisementController::Now() const {
    return Owner().Get<TimeController>().InterpolatedTime();
}
int32_t AdvertisementController::CompletedLevels() const {
    return Owner().Get<ProgressController>().TotalCompletedLevelsCount();
}

int32_t AdvertisementController::CountDaysSinceLastPlayed() const {
    const AnalyticsController& sessions = Owner().Get<AnalyticsController>();
    int64_t previous = 0, current = 0;
    const bool areKnown = Engine::TryParse(sessions.PrevSessionDate(), previous) &&
                          Engine::TryParse(sessions.CurrentSessionDate(), current);
    return areKnown ? static_cast<int32_t>((current - previous) / Engine::TicksPerDay) : 0;
}

void AdvertisementController::UpdateState() {
    if (!Owner().Get<TimeController>().IsAvailable()) return;
    if (State->NextRefreshTime != DateTime()) {
        if (Now() <= State->NextRefreshTime) return;
        State->DayInfo = {};
        OnResetDayInfo.Fire();
    }
    State->NextRefreshTime = Now() + Engine::TicksPerDay;
    Owner().Save(false);
}

// ---- Available adverts -------------------------------------------------------------------------------

const PlacementInfo* AdvertisementController::Placement(const std::string& name) const {
    return _config ? _config->GetPlacement(name) : nullptr;
}

bool AdvertisementController::IsAdSystemEnabled() const {
    return Owner().Get<DefsController>().FeaturesInfo().AdSystem;
}

bool AdvertisementController::AdvertisementAvailable() const {
    if (!Owner().Get<DefsController>().FeaturesInfo().Advertisement) return false;
    if (!_provider || !_provider->IsInitialized()) return false;
    return IsAdSystemEnabled() || Owner().Get<NetworkController>().IsAvailable();
}

bool AdvertisementController::IsPlacementAvailable(const std::string& name) const {
    const PlacementInfo* info = Placement(name);
    return info && IsPlacementAvailable(*info);
}

static bool Holds(const std::optional<ConditionalValue>& condition, int32_t value) {
    return !condition || condition->CheckValue(value);
}

bool AdvertisementController::IsPlacementAvailable(const PlacementInfo& info) const {
    const bool isTested = info.Type == AdType::Interstitial && InterstitialsTestMode;
    const PurchasesController& purchases = Owner().Get<PurchasesController>();
    return AdvertisementAvailable() && (info.Enabled || isTested) &&
           Holds(info.ProgressLevel, Owner().Get<ProgressController>().FinishedLevelsCount()) &&
           (!purchases.IsPayer() || info.ShowForPayers) &&
           (isTested ||
            info.CountryInfo.IsAllowed(Owner().Get<GeoInformationController>().UserCountryCode())) &&
           Holds(info.PlayerBookings, static_cast<int32_t>(purchases.TotalMoneySpent())) &&
           Holds(info.DaysSinceLastPlayed, _daysSinceLastPlayed);
}

bool AdvertisementController::CanShowAd(AdType, const std::string& name) const {
    const PlacementInfo* info = Placement(name);
    if (!info || !IsPlacementAvailable(*info)) return false;
    const AdSessionInfo& day = State->DayInfo;
    const TimeDelta interval = info->GetInterval(day.GetWatchCount(name) - 1);
    return !day.IsPlacementCapped(name, info->DailyLimit, Now(), interval) &&
           day.CheckLevelsPerImpression(name, CompletedLevels(), info->LevelsPerImpression);
}

int32_t AdvertisementController::GetRemainingAdCount(const std::string& name) const {
    const PlacementInfo* info = Placement(name);
    const int32_t limit = info ? std::max(info->DailyLimit, 0) : 0;
    return std::clamp(limit - GetPlacementDailyWatchCount(name), 0, limit);
}
int32_t AdvertisementController::GetPlacementDailyWatchCount(const std::string& name) const {
    return State->DayInfo.GetWatchCount(name);
}
int32_t AdvertisementController::GetPlacementTotalWatchCount(const std::string& name) const {
    return In(State->TotalAdWatchedCount, name);
}

// The time until the next advert, which may be the first one of the next day.
TimeDelta AdvertisementController::GetRemainingCooldown(const std::string& name) const {
    const PlacementInfo* info = Placement(name);
    if (!info) return {};
    const AdSessionInfo& day = State->DayInfo;
    const DateTime refresh = State->NextRefreshTime;
    const DateTime next = day.GetLastWatchTime(name) + info->GetInterval(day.GetWatchCount(name) - 1).Span;
    const DateTime end = next <= refresh && GetRemainingAdCount(name) > 0 ? next : refresh;
    return TimeDelta::FromSpan(std::max<int64_t>(end - Now(), 0));
}

AdvertisementController::Rewards AdvertisementController::GetPlacementReward(const std::string& name,
                                                                             int32_t level) const {
    const PlacementInfo* info = Placement(name);
    if (!info || info->Rewards.empty()) return {};
    if (level == -1) level = GetPlacementDailyWatchCount(name);
    const auto last = static_cast<int32_t>(info->Rewards.size()) - 1;
    const std::vector<WeightedRewardItemInfo> drawn = info->Rewards[std::clamp(level, 0, last)].GetRewards();
    return {drawn.begin(), drawn.end()};
}

bool AdvertisementController::IsPreLevelAdBoostAvailable(const std::string& name, LevelTarget target,
                                                         DifficultyGrade difficulty,
                                                         LevelHandlerType levelType, int32_t attempts) const {
    return CanShowAd(AdType::Rewarded, name) && IsPlacementAvailable(name) &&
           _config->PreLevelBoostInfo.IsLevelSupported(target, difficulty, levelType, attempts) &&
           !PreLevelBoosters(target).empty() &&
           !Owner().Get<BoostersController>().IsAnyEndlessBoosterActive();
}

void AdvertisementController::TrySetSponsorAdUnlockedTime(const std::string& name) {
    const PlacementInfo* info = Placement(name);
    if (!info || State->SponsorAdUnlockedTime != DateTime()) return;
    if (!Holds(info->ProgressLevel, Owner().Get<ProgressController>().FinishedLevelsCount())) return;
    State->SponsorAdUnlockedTime = Now();
    Owner().Save(false);
}

void AdvertisementController::SetTaskRewardItemState(Zadodir::TaskRewardItemState state) {
    LocalState->TaskRewardItemState = state;
    Owner().Save(false);
}

void AdvertisementController::ApplyNoAds() {
    State->NoAds = true;
    Owner().Save(true);
}

void AdvertisementController::SaveAdSystemState(std::string json) {
    State->AdSystemState = std::move(json);
    Owner().Save(true);
}

// ---- Watched adverts ---------------------------------------------------------------------------------

void AdvertisementController::OnAdShown(const AdvertisementWatched& e) {
    if (!e.Source.empty()) {
        ++State->TotalAdWatchedCount[e.Source];
        ++State->DayInfo.AdWatchCount[e.Source];
        State->DayInfo.LastWatchTime.Set(e.Source, Now());
    }
    SendAnalytics(e);
    if (!e.Source.empty()) State->DayInfo.LastWatchLevel.Set(e.Source, CompletedLevels());
    Owner().Save(false);
}

static AnalyticsEvent::Value ValueOf(const Engine::Json& data) {
    switch (data.GetKind()) {
        case Engine::Json::Kind::Bool:
            return data.AsBool();
        case Engine::Json::Kind::Integer:
            if (!std::in_range<int32_t>(data.AsInteger())) return data.ToText();
            return static_cast<int32_t>(data.AsInteger());
        case Engine::Json::Kind::Real:
            return static_cast<float>(data.AsNumber());
        case Engine::Json::Kind::Text:
            return data.AsText();
        default:
            return data.ToText();
    }
}

void AdvertisementController::SendAnalytics(const AdvertisementWatched& e) const {
    if (IsAdSystemEnabled()) return SendToAdSystem(e);
    SendUserProperties();
    if (e.PlacementType == AdType::Unknown)
        return Tarvik::Log::TraceErrorFormat(
            GameLogTag::Analytics,
            "AdvertisementController.SendAmplitudeEvent(): not supported AdType: '{0}'", e.PlacementType);
    const bool isRewarded = e.PlacementType == AdType::Rewarded;
    const int32_t count = GetPlacementDailyWatchCount(e.Source);
    AnalyticsEvent event{isRewarded ? "ad_rewarded_video" : "ad_interstitial",
                         {{"type", Engine::EnumName(e.PlacementType)}, {"daily_watch_count", count}},
                         {}};
    if (isRewarded) event.Rewards = GetPlacementReward(e.Source, count - 1);
    for (const Engine::JsonMember& member : e.ImpressionData.GetMembers())
        event.PropertiesAfterRewards.emplace_back(member.Key, ValueOf(member.Value));
    Tarvik::EventManager::Fire(event);
}

// Reports an advert of a network. The `AdSystem` reports its own adverts itself.
void AdvertisementController::SendToAdSystem(const AdvertisementWatched& e) const {
    if (e.IsInternal) return;
    AnalyticsHelper::Properties properties;
    if (e.PlacementType == AdType::Rewarded)
        AnalyticsHelper::LogRewardToProps(
            properties, GetPlacementReward(e.Source, GetPlacementDailyWatchCount(e.Source) - 1));
    for (const Engine::JsonMember& member : e.ImpressionData.GetMembers())
        if (!properties.Contains(member.Key)) properties.Set(member.Key, ValueOf(member.Value));
    if (e.PlacementType == AdType::Rewarded)
        AdSystem().SendThirdPartyRewardedWatchEvents(e.Source, properties);
    if (e.PlacementType == AdType::Interstitial)
        AdSystem().SendThirdPartyInterstitialWatchEvents(e.Source, properties);
}

void AdvertisementController::SetupUserProperties() {
    if (!IsAdSystemEnabled()) return SendUserProperties();
    if (State->IsUserPropertiesMigrated) return;
    const int32_t interstitials = SumOfInterstitialsWatched();
    AdSystem().MigrateUserProperties(interstitials, SumOfAllWatched() - interstitials, 0);
    State->IsUserPropertiesMigrated = true;
    Owner().Save(true);
}

void AdvertisementController::SendUserProperties() const {
    Tarvik::EventManager::Fire(AnalyticsUserProperty{"ad_watched", TotalAdWatchedCount()});
    Tarvik::EventManager::Fire(
        AnalyticsUserProperty{"ad_interstitial_watched", TotalAdInterstitialWatchedCount()});
}

int32_t AdvertisementController::TotalAdWatchedCount() const {
    return State->IsUserPropertiesMigrated ? AdSystem().TotalAdWatchedCount() : SumOfAllWatched();
}
int32_t AdvertisementController::TotalAdInterstitialWatchedCount() const {
    return State->IsUserPropertiesMigrated ? AdSystem().TotalAdInterstitialWatchedCount()
                                           : SumOfInterstitialsWatched();
}

int32_t AdvertisementController::SumOfAllWatched() const {
    int32_t total = 0;
    for (const auto& [name, count] : State->TotalAdWatchedCount) total += count;
    return total;
}

int32_t AdvertisementController::SumOfInterstitialsWatched() const {
    int32_t total = 0;
    for (const auto& [name, count] : State->TotalAdWatchedCount)
        if (const PlacementInfo* info = Placement(name); info && info->Type == AdType::Interstitial)
            total += count;
    return total;
}

// ---- Showing -----------------------------------------------------------------------------------------

void AdvertisementController::TryCreateAdvertisementProvider() {
    if (_provider || !Engine::Device::Current().IsRunning) return;
    CreateAdProvider(false);
    _subscriptions.When<AdvertisementWatched>(this, &AdvertisementController::OnAdShown);
}

void AdvertisementController::CreateAdProvider(bool useMock) {
    Provider network;
    if (useMock)
        network = std::make_unique<AdSystemAdvertisementProvider>();
    else
        network = std::make_unique<VungleAdvertisementProvider>();
    UseProvider(std::make_unique<AdSystemAdvertisementProviderWrapper>(std::move(network)));
}

void AdvertisementController::UseProvider(Provider provider) {
    if (_provider) _provider->Destroy();
    _provider = std::move(provider);
    if (_provider) _provider->Init(_config);
}

void AdvertisementController::TryLoadInterstitial() {
    if (!_config || !_provider || State->NoAds) return;
    const auto* both = dynamic_cast<const AdSystemAdvertisementProviderWrapper*>(_provider.get());
    if (_provider->IsInterstitialReady() && (!both || both->ThirdPartyProvider().IsInterstitialReady()))
        return;
    _provider->LoadInterstitial();
    IsLoadInterstitialCalled = true;
}

void AdvertisementController::ResetAdCallbacks() {
    if (_provider) _provider->ClearState();
}

bool AdvertisementController::TryShowPreLevelBoosterAd(const std::string& name, const LevelId& level,
                                                       const LevelInfo& levelInfo,
                                                       const Engine::Callback<bool>& rewardFinishCallback) {
    const PlacementInfo* info = Placement(name);
    const LevelTarget target = levelInfo.TargetInfo ? levelInfo.TargetInfo->Type : LevelTarget::Unknown;
    if (!info || !_provider ||
        !IsPreLevelAdBoostAvailable(name, target, levelInfo.DifficultyGrade, level.LevelType,
                                    Owner().Get<ProgressController>().GetLevelTryCount(level)))
        return false;
    if (info->SkipNextInterstitial) _skipNextInterstitial = true;
    GivePreLevelBooster(level, levelInfo);
    rewardFinishCallback(true);
    return true;
}

std::vector<WeightedRewardItemInfo> AdvertisementController::PreLevelBoosters(LevelTarget target) const {
    const std::vector<LevelTypeRewardPool>& pools = _config->PreLevelBoostInfo.LevelTypeRewards;
    if (pools.empty()) return {};
    auto pool = std::ranges::find(pools, target, &LevelTypeRewardPool::LevelType);
    std::vector<WeightedRewardItemInfo> boosters = (pool == pools.end() ? pools.front() : *pool).Rewards;
    std::erase_if(boosters, [this](const RewardItemInfo& reward) {
        return reward.Type != RewardItemType::Booster || !Owner().Get<BoostersController>().IsBoosterUnlocked(
                                                             Engine::ReadEnum<BoosterType>(reward.Name));
    });
    return boosters;
}

// Prefers boosters that help in the level, and among these a type other than `PreviousAdBoosterType`.
void AdvertisementController::GivePreLevelBooster(const LevelId& level, const LevelInfo& info) {
    BoostersController& boosters = Owner().Get<BoostersController>();
    std::vector<WeightedRewardItemInfo> pool =
        PreLevelBoosters(info.TargetInfo ? info.TargetInfo->Type : LevelTarget::Unknown);
    const auto prefer = [&pool](const auto& isBetter) {
        std::vector<WeightedRewardItemInfo> better = pool;
        std::erase_if(better, [&](const RewardItemInfo& reward) {
            return !isBetter(Engine::ReadEnum<BoosterType>(reward.Name));
        });
        if (!better.empty()) pool = better;
    };
    prefer([&](BoosterType type) { return BoosterManager::CanHelpIn(type, level); });
    prefer([&](BoosterType type) { return type != boosters.PreviousAdBoosterType; });
    if (const RewardItemInfo* drawn = SingleRewardPool::GetRandomReward(pool, {}))
        boosters.SetPreLevelAdBooster(Engine::ReadEnum<BoosterType>(drawn->Name), level);
}

bool AdvertisementController::TryShowAd(const std::string& name,
                                        const Engine::Callback<const std::string&, bool>& onFinish) {
    const PlacementInfo* info = Placement(name);
    if (!info || !CanShowAd(info->Type, name)) return false;
    if (info->Type == AdType::Interstitial && std::exchange(_skipNextInterstitial, false)) return false;
    if (!_provider) return false;
    if (info->SkipNextInterstitial) _skipNextInterstitial = true;
    _provider->ShowAd(info->Type, onFinish, name,
                      Owner().Get<RewardsController>().ConvertRewardInfosToRewardItems(
                          GetPlacementReward(name, -1), "ads"));
    return true;
}

}  // namespace Zadodir
