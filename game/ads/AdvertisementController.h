// Decides which adverts are available to the player, and counts the watched ones.
#pragma once

#include "engine/core/DateTime.h"
#include "engine/core/OrderedMap.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseStateController.h"

namespace Tarvik {
class IAdSystem;
}

namespace Zadodir {

class IAdvertisementProvider;
enum class AdType : int32_t;
enum class DifficultyGrade : int32_t;
enum class LevelHandlerType : int32_t;
enum class LevelTarget : int32_t;
struct AdsConfig;
struct AdvertisementWatched;
struct LevelId;
struct LevelInfo;
struct PlacementInfo;
struct RewardItemInfo;
struct WeightedRewardItemInfo;

// The steps by which the task window's advert is introduced to the player.
NAMED_ENUM(TaskRewardItemState, None = 0, PreAttention = 1, Attention = 2, Shown = 3)

// The adverts that were watched on the current day, by placement.
struct AdSessionInfo {
    Engine::OrderedMap<std::string, int32_t> AdWatchCount;
    Engine::OrderedMap<std::string, Engine::DateTime> LastWatchTime;
    // The number of completed levels at the last advert.
    Engine::OrderedMap<std::string, int32_t> LastWatchLevel;

    int32_t GetWatchCount(const std::string& placement) const;
    Engine::DateTime GetLastWatchTime(const std::string& placement) const;
    bool IsPlacementCapped(const std::string& placement, int32_t dailyLimit, Engine::DateTime now,
                           Tarvik::TimeDelta interval) const;
    bool CheckLevelsPerImpression(const std::string& placement, int32_t completedLevels,
                                  int32_t levelsPerImpression) const;

    static void Describe(Engine::Fields<AdSessionInfo>& f);
};

class AdvertisementControllerState final : public BaseState {
public:
    Engine::DateTime NextRefreshTime;  // when `DayInfo` is reset next
    Engine::DateTime SponsorAdUnlockedTime;
    Engine::OrderedMap<std::string, int32_t> TotalAdWatchedCount;
    AdSessionInfo DayInfo;
    bool NoAds = false;  // no interstitials are shown any more
    std::string AdSystemState;
    bool IsUserPropertiesMigrated = false;

    static void Describe(Engine::Fields<AdvertisementControllerState>& f);
};

class AdvertisementControllerLocalState final : public BaseState {
public:
    Zadodir::TaskRewardItemState TaskRewardItemState = Zadodir::TaskRewardItemState::None;

    static void Describe(Engine::Fields<AdvertisementControllerLocalState>& f);
};

class AdvertisementController final
    : public StateControllerOf<AdvertisementControllerState, AdvertisementControllerLocalState> {
public:
    static constexpr float UpdateInterval = 60;  // seconds between two checks for a new day
    using Rewards = std::vector<RewardItemInfo>;
    using Provider = std::unique_ptr<IAdvertisementProvider>;

    explicit AdvertisementController(GameState& owner);
    ~AdvertisementController() override;

    Tarvik::EventBus<> OnResetDayInfo;
    bool InterstitialsTestMode = false;  // also allows disabled interstitials, in all countries
    bool IsLoadInterstitialCalled = false;

    // ---- Available adverts. An unknown placement is never available and earns nothing.
    bool AdvertisementAvailable() const;
    bool IsAvailableAnyInterstitial() const { return _config && !State->NoAds; }
    // Whether the player may see adverts of this placement. `CanShowAd` also checks the daily limit, the
    // waiting time, and the levels completed since the last advert.
    bool IsPlacementAvailable(const std::string& name) const;
    bool CanShowAd(AdType type, const std::string& name) const;
    int32_t GetRemainingAdCount(const std::string& name) const;  // the adverts that are left for today
    int32_t GetPlacementDailyWatchCount(const std::string& name) const;
    int32_t GetPlacementTotalWatchCount(const std::string& name) const;
    Tarvik::TimeDelta GetRemainingCooldown(const std::string& name) const;
    // `level` is the index of an advert of the day, from 0; -1: the next one.
    Rewards GetPlacementReward(const std::string& name, int32_t level) const;
    bool IsPreLevelAdBoostAvailable(const std::string& name, LevelTarget target, DifficultyGrade difficulty,
                                    LevelHandlerType levelType, int32_t attempts) const;
    bool IsRewardedVideosAvailable() const { return true; }
    bool IsInterstitialReady() const { return true; }
    bool IsProviderInitialized() const { return true; }
    bool InterstitialWasWatched() const { return true; }

    // ---- Watched adverts
    int32_t TotalAdWatchedCount() const;
    int32_t TotalAdInterstitialWatchedCount() const;

    Engine::DateTime SponsorAdUnlockedTime() const { return State->SponsorAdUnlockedTime; }
    // Sets `SponsorAdUnlockedTime` to the current time, unless a time is set already or the player hasn't
    // finished enough levels for the placement.
    void TrySetSponsorAdUnlockedTime(const std::string& name);
    Zadodir::TaskRewardItemState TaskRewardItemState() const { return LocalState->TaskRewardItemState; }
    void SetTaskRewardItemState(Zadodir::TaskRewardItemState state);

    // ---- Showing
    // Gives the booster at once, without showing an advert. False if none is offered for the level.
    bool TryShowPreLevelBoosterAd(const std::string& name, const LevelId& level, const LevelInfo& levelInfo,
                                  const Engine::Callback<bool>& rewardFinishCallback);
    // When this returns false, `onFinish` isn't called.
    bool TryShowAd(const std::string& name, const Engine::Callback<const std::string&, bool>& onFinish);
    void TryLoadInterstitial();
    void ResetAdCallbacks();

    // ---- Providers
    void TryCreateAdvertisementProvider();
    void CreateAdProvider(bool useMock);  // the mock shows adverts of the `AdSystem` instead of a network's
    void Cheat_SelectAdProvider(bool useMock) { CreateAdProvider(useMock); }
    void UseProvider(Provider provider);
    IAdvertisementProvider* ActiveProvider() const { return _provider.get(); }

    void ApplyNoAds();
    bool HasNoAds() const { return State->NoAds; }
    static Tarvik::IAdSystem& AdSystem();  // shows the game's own adverts, not those of a network
    bool IsAdSystemEnabled() const;
    void SaveAdSystemState(std::string json);
    void UpdateState();  // resets `DayInfo` after 24 hours

    void Init() override;
    void PostLoad() override;
    void TryRefreshConfig() override;
    void Update() override;
    void Reset() override;
    void OnAppFocus(bool inFocus) override;
    void OnAppPause(bool inPause) override;

private:
    const PlacementInfo* Placement(const std::string& name) const;
    bool IsPlacementAvailable(const PlacementInfo& info) const;
    void OnAdShown(const AdvertisementWatched& e);
    void SendAnalytics(const AdvertisementWatched& e) const;
    void SendToAdSystem(const AdvertisementWatched& e) const;
    void SetupUserProperties();
    void SendUserProperties() const;
    int32_t SumOfAllWatched() const;
    int32_t SumOfInterstitialsWatched() const;
    std::vector<WeightedRewardItemInfo> PreLevelBoosters(LevelTarget target) const;
    void GivePreLevelBooster(const LevelId& level, const LevelInfo& info);
    int32_t CountDaysSinceLastPlayed() const;
    Engine::DateTime Now() const;
    int32_t CompletedLevels() const;

    std::shared_ptr<const AdsConfig> _config;
    Provider _provider;
    Tarvik::IntervalAsyncUpdater _updater;
    bool _skipNextInterstitial = false;
    bool _isNew = false;  // true from `PostLoad` to the next `Update`
    int32_t _daysSinceLastPlayed = 0;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
