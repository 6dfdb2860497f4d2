// The rules of adverts: which placements the player may use now, how many were watched, and what they earn.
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

// The way of the task window's advert into the player's view.
NAMED_ENUM(TaskRewardItemState, None = 0, PreAttention = 1, Attention = 2, Shown = 3)

// What was watched since the last day began, by placement.
struct AdSessionInfo {
    Engine::OrderedMap<std::string, int32_t> AdWatchCount;
    Engine::OrderedMap<std::string, Engine::DateTime> LastWatchTime;
    Engine::OrderedMap<std::string, int32_t> LastWatchLevel;  // levels completed by then

    int32_t GetWatchCount(const std::string& placement) const;
    Engine::DateTime GetLastWatchTime(const std::string& placement) const;  // or the first moment of all
    bool IsPlacementCapped(const std::string& placement, int32_t dailyLimit, Engine::DateTime now,
                           Tarvik::TimeDelta interval) const;
    bool CheckLevelsPerImpression(const std::string& placement, int32_t completedLevels,
                                  int32_t levelsPerImpression) const;

    static void Describe(Engine::Fields<AdSessionInfo>& f);
};

class AdvertisementControllerState final : public BaseState {
public:
    Engine::DateTime NextRefreshTime;  // the end of the day
    Engine::DateTime SponsorAdUnlockedTime;
    Engine::OrderedMap<std::string, int32_t> TotalAdWatchedCount;  // ever, by placement
    AdSessionInfo DayInfo;
    bool NoAds = false;         // the player has paid for that
    std::string AdSystemState;  // of the house's own adverts, as they wrote it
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
    static constexpr float UpdateInterval = 60;  // seconds between two looks at the day
    using Rewards = std::vector<RewardItemInfo>;
    using Provider = std::unique_ptr<IAdvertisementProvider>;

    explicit AdvertisementController(GameState& owner);
    ~AdvertisementController() override;

    Tarvik::EventBus<> OnResetDayInfo;
    bool InterstitialsTestMode = false;  // switched on, in every country
    bool IsLoadInterstitialCalled = false;

    // ---- What may be shown. A placement that the config doesn't know is never available and earns nothing.
    bool AdvertisementAvailable() const;
    bool IsAvailableAnyInterstitial() const { return _config && !State->NoAds; }
    bool IsPlacementAvailable(const std::string& name) const;    // to this player
    bool CanShowAd(AdType type, const std::string& name) const;  // and now
    int32_t GetRemainingAdCount(const std::string& name) const;  // today
    int32_t GetPlacementDailyWatchCount(const std::string& name) const;
    int32_t GetPlacementTotalWatchCount(const std::string& name) const;
    Tarvik::TimeDelta GetRemainingCooldown(const std::string& name) const;
    Rewards GetPlacementReward(const std::string& name, int32_t level) const;  // -1: of the day's next advert
    bool IsPreLevelAdBoostAvailable(const std::string& name, LevelTarget target, DifficultyGrade difficulty,
                                    LevelHandlerType levelType, int32_t attempts) const;
    // The network that shows them has always something.
    bool IsRewardedVideosAvailable() const { return true; }
    bool IsInterstitialReady() const { return true; }
    bool IsProviderInitialized() const { return true; }
    bool InterstitialWasWatched() const { return true; }

    // ---- What was watched, ever
    int32_t TotalAdWatchedCount() const;
    int32_t TotalAdInterstitialWatchedCount() const;

    Engine::DateTime SponsorAdUnlockedTime();
    void TrySetSponsorAdUnlockedTime(const std::string& name);  // the first time that it is within reach
    Zadodir::TaskRewardItemState TaskRewardItemState() const { return LocalState->TaskRewardItemState; }
    void SetTaskRewardItemState(Zadodir::TaskRewardItemState state);

    // ---- Showing. False when nothing happens.
    bool TryShowPreLevelBoosterAd(const std::string& name, const LevelId& level, const LevelInfo& levelInfo,
                                  const Engine::Callback<bool>& rewardFinishCallback);
    bool TryShowAd(const std::string& name, const Engine::Callback<const std::string&, bool>& onFinish);
    void TryLoadInterstitial();
    void ResetAdCallbacks();

    // ---- Who shows them
    void TryCreateAdvertisementProvider();  // unless there is one
    void CreateAdProvider(bool useMock);    // the mock is the house itself, in the place of a network
    void Cheat_SelectAdProvider(bool useMock) { CreateAdProvider(useMock); }
    void UseProvider(Provider provider);
    IAdvertisementProvider* ActiveProvider() const { return _provider.get(); }

    void ApplyNoAds();
    bool HasNoAds() const { return State->NoAds; }  // the player has paid for that
    static Tarvik::IAdSystem& AdSystem();           // the house's own adverts
    bool IsAdSystemEnabled() const;
    void SaveAdSystemState(std::string json);
    void UpdateState();  // begins a new day when it is time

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
    bool _isNew = false;  // since the player's state was loaded
    int32_t _daysSinceLastPlayed = 0;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
