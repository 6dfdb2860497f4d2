// The main config: settings of the whole game and of many features.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/configs/IConfig.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/CoreTypes.h"
#include "game/core/basics/RewardItemInfo.h"
#include "game/kitchen/balance/AutobalanceInfo.h"
#include "game/kitchen/balance/BalanceInfo.h"
#include "game/kitchen/boosters/BoosterInfo.h"
#include "game/meta/daily/DailyRewardInfo.h"
#include "game/meta/energy/EnergyInfo.h"
#include "game/meta/notifications/NotificationsInfo.h"
#include "game/room/tasks/RoomIconsScrollInfo.h"

namespace Zadodir {

struct CommonInfo {
    Tarvik::TimeDelta UpgradeDeliveryDuration;
    Tarvik::TimeDelta NetworkCheckInterval;
    std::string StoreLinkApple;
    std::string StoreLinkGoogle;
    std::string StoreLinkMicrosoft;
    std::string StoreLinkAmazon;
    int32_t BoosterAttemptRecommends = 0;
    float SoftToHardCoef = 0;
    Tarvik::TimeDelta UpgradeAdSkipThreshold;
    Tarvik::TimeDelta InboxUpdateInterval = Tarvik::TimeDelta::FromSec(600);

    static void Describe(Engine::Fields<CommonInfo>& f);
};

struct FeaturesInfo {
    bool FacebookLogin = false;
    bool GoogleLogin = false;
    bool AppleLogin = false;
    bool Advertisement = false;
    bool AdSystem = false;
    bool RateDialog = false;
    bool Notifications = false;
    bool BraincloudInbox = false;
    bool Tournaments = false;
    bool BraincloudNoSwitchAuth = false;
    bool AnalyticsLowTierCutoff = false;
    bool Blog = false;

    static void Describe(Engine::Fields<FeaturesInfo>& f);
};

// How prestige levels are chosen, and what they give.
struct EndlessGameplayInfo {
    int32_t UseLastLevels = 0;
    int32_t EasyLevelWeight = 0;
    int32_t NormalLevelWeight = 0;
    int32_t HardLevelWeight = 0;
    int32_t SuperHardLevelWeight = 0;
    float DishConvertCoeff = 0;
    std::vector<RewardItemInfo> WinRewards;

    static void Describe(Engine::Fields<EndlessGameplayInfo>& f);
};

// Unlocks a feature by the player's level in `Restaurant`.
struct FtueUnlockInfo {
    std::string Restaurant;
    int32_t FromLevel = 0;

    static void Describe(Engine::Fields<FtueUnlockInfo>& f);
};
struct FtueInfo {
    FtueUnlockInfo UpgradesUnlockInfo;
    FtueUnlockInfo ContinueUnlockInfo;  // unlocks playing on after a level without going back to the room
    FtueUnlockInfo ComboUnlockInfo;

    static void Describe(Engine::Fields<FtueInfo>& f);
};

// The levels at which `LoginPromoPopup` is due.
struct LoginPopupInfo {
    int32_t RestaurantsToShow = 0;  // due until this many restaurants are finished
    int32_t StartLevel = 0;         // due from this level of a restaurant on, counted from 0

    static void Describe(Engine::Fields<LoginPopupInfo>& f);
};
struct LoginInfo {
    LoginPopupInfo PopupInfo;
    std::vector<RewardItemInfo> Rewards;  // the gift for the first sign-in

    static void Describe(Engine::Fields<LoginInfo>& f);
};

struct EpisodeUnlock {
    int32_t UnlocksAfter = 0;  // number of completed episodes
    std::vector<std::string> Episodes;

    static void Describe(Engine::Fields<EpisodeUnlock>& f);
};
struct EpisodeUnlockInfo {
    std::vector<EpisodeUnlock> Unlocks;

    static void Describe(Engine::Fields<EpisodeUnlockInfo>& f);
};

struct RestaurantInfo {
    std::string Name;
    int32_t Index = 0;  // position in the list of restaurants

    static void Describe(Engine::Fields<RestaurantInfo>& f);
};

// A pack of soft currency that is sold for hard currency.
struct SoftPackageInfo {
    int32_t Amount = 0;
    int32_t Price = 0;
    std::string Image;

    static void Describe(Engine::Fields<SoftPackageInfo>& f);
};

// When and how players are asked to rate the game.
struct RateDialogInfo {
    int32_t MinProgressLevel = 0;  // finished levels
    int32_t MinWinStreak = 0;      // levels won in a row
    int32_t MaxDeclineCount = 0;   // the game stops asking after this many refusals
    bool Native = false;           // prefers the platform's own dialog

    static void Describe(Engine::Fields<RateDialogInfo>& f);
};

struct DefsConfig final : Tarvik::Config<DefsConfig> {
    Zadodir::CommonInfo CommonInfo;
    Zadodir::FeaturesInfo FeaturesInfo;
    EndlessGameplayInfo EndlessGameplay;
    EpisodeUnlockInfo EpisodeUnlocks;
    std::vector<RestaurantInfo> Restaurants;
    std::vector<SoftPackageInfo> SoftPackages;
    std::vector<BoosterInfo> BoosterInfos;
    std::vector<UniqueRewardInfo> UniqueRewards;
    std::optional<BalanceInfo> Balance;
    std::optional<AutobalanceInfo> Autobalance;  // a kitchen's own values replace these
    std::optional<Zadodir::ComboInfo> ComboInfo;
    Zadodir::DailyRewardInfo DailyRewardInfo;
    Zadodir::EnergyInfo EnergyInfo;
    Zadodir::FtueInfo FtueInfo;
    Zadodir::LoginInfo LoginInfo;
    Zadodir::NotificationsInfo NotificationsInfo;
    Zadodir::RateDialogInfo RateDialogInfo;
    Zadodir::RoomIconsScrollInfo RoomIconsScrollInfo;

    static void Describe(Engine::Fields<DefsConfig>& f);
    void OnAfterParsing();
};

struct ConditionalValue {
    Zadodir::ConditionType ConditionType = Zadodir::ConditionType::Greater;
    int32_t Value = 0;

    bool CheckValue(int32_t currentValue) const;
    static void Describe(Engine::Fields<ConditionalValue>& f);
};

// A list of allowed values: "US, DE" allows only those; "!US,!CN" allows all others.
class PermittedValuesInfo {
public:
    static constexpr char Separator = ',';
    static constexpr std::string_view IgnoreMark = "!";

    explicit PermittedValuesInfo(std::string_view rawPermittedValues = {});
    bool IsAllowed(std::string_view countryCode) const;

private:
    std::vector<std::string> _allowed, _ignored;
};

}  // namespace Zadodir
