/*
 * Connects a scene's advert buttons, which name a placement by enum value, to the
 * AdvertisementController, which knows placements by string. Questions about availability, counts
 * and cooldowns are translated by GetPlacementName and passed on, so no advert counts are kept
 * here. The request methods run after an advert: they hand the result to the placement handler, if
 * the placement has one, and report success before they return. The handlers are created in the
 * constructor and must be started with Init and stopped with DeInit.
 */
#include "game/ads/AdvertisementManager.h"

#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelInfo.h"

namespace Zadodir {

static AdvertisementController& Adverts() {
    return GameState::Instance().Get<AdvertisementController>();
}

// The enum value is used as an index, so the names must stand in the order of AdPlacementType, and
// a new type needs its name at the same position. Value 3, for example, gives "pre_level_boost".
// The index isn't checked: it must be from 0 to 10. The array is static, so the returned reference
// stays valid.
const std::string& AdvertisementManager::GetPlacementName(AdPlacementType type) {
    static const std::string names[] = {
        "energy_refill",
        "double_reward",
        "upgrade_skip",
        "pre_level_boost",
        "post_level_boost",
        "reward_chest",
        "interstitial_end_of_level",
        "task_window_reward",
        "blog_task_skip",
        "blog_task_get_x2_reward",
        "blog_task_cooldown_skip",
    };
    return names[static_cast<size_t>(type)];
}

// GetPlacementHandler finds a handler by its class, so a class that isn't added here yields null
// and an error in the log.
AdvertisementManager::AdvertisementManager() {
    _placementHandlers.push_back(std::make_unique<SponsorRewardPlacementHandler>());
    _placementHandlers.push_back(std::make_unique<UpgradeSkipPlacementHandler>());
    _placementHandlers.push_back(std::make_unique<DoubleRewardPlacementHandler>());
    _placementHandlers.push_back(std::make_unique<TaskWindowRewardPlacementHandler>());
    Adverts().TryLoadInterstitial();
}

void AdvertisementManager::Init() {
    for (const auto& handler : _placementHandlers) handler->Init();
}

// The handlers stay in the list after DeInit and are destroyed with the manager.
void AdvertisementManager::DeInit() {
    BaseManager::DeInit();
    Adverts().ResetAdCallbacks();
    for (const auto& handler : _placementHandlers) handler->DeInit();
}

// ---- Placements --------------------------------------------------------------------------------------

bool AdvertisementManager::IsPlacementAvailable(AdPlacementType type) const {
    return Adverts().IsPlacementAvailable(GetPlacementName(type));
}
int32_t AdvertisementManager::GetRemainingAdCount(AdPlacementType type) const {
    return Adverts().GetRemainingAdCount(GetPlacementName(type));
}
int32_t AdvertisementManager::GetAdTotalWatchCount(AdPlacementType type) const {
    return Adverts().GetPlacementTotalWatchCount(GetPlacementName(type));
}
// After two adverts today this is 2, which is also the index, counted from 0, of the third advert
// in GetPlacementReward.
int32_t AdvertisementManager::GetCurrentLevel(AdPlacementType type) const {
    return Adverts().GetPlacementDailyWatchCount(GetPlacementName(type));
}
Tarvik::TimeDelta AdvertisementManager::GetRemainingCooldown(AdPlacementType type) const {
    return Adverts().GetRemainingCooldown(GetPlacementName(type));
}
std::vector<RewardItemInfo> AdvertisementManager::GetPlaceReward(AdPlacementType type) const {
    // With -1 the controller picks the reward of the day's next advert.
    return Adverts().GetPlacementReward(GetPlacementName(type), -1);
}

// ---- A booster for the next level --------------------------------------------------------------------

bool AdvertisementManager::IsPreLevelAdBoostPlacementAvailable(const LevelId& level) const {
    const GameState& state = GameState::Instance();
    const auto info = state.Get<KitchenController>().GetLevelInfoById(level);
    if (!info) return false;
    // A level without target info is still passed on, with an Unknown target; only a level that
    // isn't found is refused here.
    const LevelTarget target = info->TargetInfo ? info->TargetInfo->Type : LevelTarget::Unknown;
    return Adverts().IsPreLevelAdBoostAvailable(GetPlacementName(AdPlacementType::PreLevelBoost), target,
                                                info->DifficultyGrade, level.LevelType,
                                                state.Get<ProgressController>().GetLevelTryCount(level));
}

bool AdvertisementManager::TryShowPreLevelAdBoost(const LevelId& level, const OnComplete& onFinish) {
    const auto info = GameState::Instance().Get<KitchenController>().GetLevelInfoById(level);
    // The check of info comes first, because it is dereferenced for the call. For an unknown level
    // the result is false and onFinish isn't called.
    return info && Adverts().TryShowPreLevelBoosterAd(GetPlacementName(AdPlacementType::PreLevelBoost), level,
                                                      *info, onFinish);
}

BoosterType AdvertisementManager::CurrentPreLevelAdBoost() const {
    return GameState::Instance().Get<BoostersController>().AvailablePreLevelAdBooster();
}

bool AdvertisementManager::HasEarnedPreLevelAdBoost(const LevelId& level) const {
    return GameState::Instance().Get<BoostersController>().HasPreLevelAdBooster(level);
}

// ---- After an advert ---------------------------------------------------------------------------------

bool AdvertisementManager::TryShowAd(AdPlacementType, const OnComplete& onComplete) {
    onComplete(true);
    return true;
}
void AdvertisementManager::TryRequestAd_Energy(const OnComplete& onComplete) {
    TryShowAd(AdPlacementType::Energy, onComplete);
}
void AdvertisementManager::TryRequestReward_PostLevelBoost(const OnComplete& onComplete) {
    TryShowAd(AdPlacementType::PostLevelBoost, onComplete);
}
bool AdvertisementManager::TryShowInterstitialEndOfLevel(const OnComplete& onComplete) {
    return TryShowAd(AdPlacementType::InterstitialEndOfLevel, onComplete);
}
void AdvertisementManager::TryRequestAd_SponsorChest(const OnComplete& onComplete) {
    // The handler acts before onComplete, so the callback runs after the reward step. Without a
    // handler only that step is left out.
    if (auto handler = GetPlacementHandler<SponsorRewardPlacementHandler>())
        handler->OnSponsorChestAdComplete(true);
    onComplete(true);
}
void AdvertisementManager::TryRequestAd_DoubleReward(int32_t addCurrencyAmount,
                                                     const OnComplete& onComplete) {
    if (auto handler = GetPlacementHandler<DoubleRewardPlacementHandler>())
        handler->OnDoubleRewardAdComplete(true, addCurrencyAmount);
    onComplete(true);
}
// There is no callback here, so the handler alone deals with the outcome for the named upgrade.
void AdvertisementManager::TryRequestReward_UpgradeSkip(const std::string& upgradeName) {
    if (auto handler = GetPlacementHandler<UpgradeSkipPlacementHandler>())
        handler->OnUpgradeSkipAdComplete(upgradeName, true);
}
void AdvertisementManager::TryRequestAd_TaskWindowReward(const OnComplete& onComplete) {
    if (auto handler = GetPlacementHandler<TaskWindowRewardPlacementHandler>())
        handler->OnTaskWindowRewardAdComplete(true);
    onComplete(true);
}

}  // namespace Zadodir
