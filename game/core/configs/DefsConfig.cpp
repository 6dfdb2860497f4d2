/*
 * Ties the entries of the main config to the fields of its structs, and evaluates two small kinds
 * of rule. `DefsConfig::Describe` is the root, and the structs below it are mapped by descriptions
 * of their own, so a new setting needs both a field and a line in the matching `Describe`. Once
 * the values are read, `OnAfterParsing` adds what follows from the order of the list.
 * `ConditionalValue` and `PermittedValuesInfo` stand apart from that tree: one compares a number
 * with a limit, the other checks a code against lists split from a text.
 */
#include "game/core/configs/DefsConfig.h"

#include "engine/core/Text.h"
#include "framework/utils/Collections.h"

namespace Zadodir {

using Engine::Fields;
using Tarvik::Contains;

// The strings are the names used in the config data, so renaming one here means renaming it there
// too; the C++ fields can be renamed freely. The four `TimeDelta` fields also state the format of
// their text.
void CommonInfo::Describe(Fields<CommonInfo>& f) {
    f.Value("upgrade_delivery_duration", &CommonInfo::UpgradeDeliveryDuration).Format("cmplx");
    f.Value("network_check_interval", &CommonInfo::NetworkCheckInterval).Format("cmplx");
    f.Value("store_link_apple", &CommonInfo::StoreLinkApple);
    f.Value("store_link_google", &CommonInfo::StoreLinkGoogle);
    f.Value("store_link_microsoft", &CommonInfo::StoreLinkMicrosoft);
    f.Value("store_link_amazon", &CommonInfo::StoreLinkAmazon);
    f.Value("booster_attempt_recommends", &CommonInfo::BoosterAttemptRecommends);
    f.Value("soft_to_hard_coef", &CommonInfo::SoftToHardCoef);
    f.Value("upgrade_ad_skip_threshold", &CommonInfo::UpgradeAdSkipThreshold).Format("cmplx");
    f.Value("inbox_update_interval", &CommonInfo::InboxUpdateInterval).Format("cmplx");
}

// Some entries are named differently from their fields, such as "bc_no_switch_auth", so search for
// both when tracing a switch. All switches are false in a newly made struct.
void FeaturesInfo::Describe(Fields<FeaturesInfo>& f) {
    f.Value("facebook_login", &FeaturesInfo::FacebookLogin);
    f.Value("google_login", &FeaturesInfo::GoogleLogin);
    f.Value("apple_login", &FeaturesInfo::AppleLogin);
    f.Value("advertisement", &FeaturesInfo::Advertisement);
    f.Value("ad_system", &FeaturesInfo::AdSystem);
    f.Value("rate_dialog", &FeaturesInfo::RateDialog);
    f.Value("notifications", &FeaturesInfo::Notifications);
    f.Value("braincloud_inbox", &FeaturesInfo::BraincloudInbox);
    f.Value("tournaments", &FeaturesInfo::Tournaments);
    f.Value("bc_no_switch_auth", &FeaturesInfo::BraincloudNoSwitchAuth);
    f.Value("analytics_low_tier_cutoff", &FeaturesInfo::AnalyticsLowTierCutoff);
    f.Value("blog", &FeaturesInfo::Blog);
}

void RateDialogInfo::Describe(Fields<RateDialogInfo>& f) {
    f.Value("min_progress_level", &RateDialogInfo::MinProgressLevel);
    f.Value("min_win_streak", &RateDialogInfo::MinWinStreak);
    f.Value("max_decline_count", &RateDialogInfo::MaxDeclineCount);
    f.Value("native", &RateDialogInfo::Native);
}

void EndlessGameplayInfo::Describe(Fields<EndlessGameplayInfo>& f) {
    f.Value("use_levels", &EndlessGameplayInfo::UseLastLevels);
    f.Value("easy_level_weight", &EndlessGameplayInfo::EasyLevelWeight);
    f.Value("normal_level_weight", &EndlessGameplayInfo::NormalLevelWeight);
    f.Value("hard_level_weight", &EndlessGameplayInfo::HardLevelWeight);
    f.Value("super_hard_level_weight", &EndlessGameplayInfo::SuperHardLevelWeight);
    f.Value("convert_coeff", &EndlessGameplayInfo::DishConvertCoeff);
    // `Parent` names the element that encloses the "reward" entries, which keeps this list apart
    // from other entries of the struct.
    f.List("reward", &EndlessGameplayInfo::WinRewards).Parent("win_rewards");
}

void FtueUnlockInfo::Describe(Fields<FtueUnlockInfo>& f) {
    f.Value("restaurant", &FtueUnlockInfo::Restaurant);
    f.Value("from_level", &FtueUnlockInfo::FromLevel);
}

// The three features share one struct, so each has its own restaurant and level.
void FtueInfo::Describe(Fields<FtueInfo>& f) {
    f.Value("upgrades", &FtueInfo::UpgradesUnlockInfo);
    f.Value("continue", &FtueInfo::ContinueUnlockInfo);
    f.Value("combo", &FtueInfo::ComboUnlockInfo);
}

// Each unlock pairs one count of completed episodes with a list of episodes, so several can open
// at the same point.
void EpisodeUnlock::Describe(Fields<EpisodeUnlock>& f) {
    f.Value("unlocked_after", &EpisodeUnlock::UnlocksAfter);
    f.List("episode", &EpisodeUnlock::Episodes);
}
void EpisodeUnlockInfo::Describe(Fields<EpisodeUnlockInfo>& f) {
    f.List("unlock", &EpisodeUnlockInfo::Unlocks);
}

void LoginPopupInfo::Describe(Fields<LoginPopupInfo>& f) {
    f.Value("restaurants_to_show", &LoginPopupInfo::RestaurantsToShow);
    f.Value("start_level", &LoginPopupInfo::StartLevel);
}
void LoginInfo::Describe(Fields<LoginInfo>& f) {
    f.Value("popup", &LoginInfo::PopupInfo);
    f.List("reward", &LoginInfo::Rewards).Parent("rewards");
}

void RestaurantInfo::Describe(Fields<RestaurantInfo>& f) {
    f.Value("name", &RestaurantInfo::Name);
}

void SoftPackageInfo::Describe(Fields<SoftPackageInfo>& f) {
    f.Value("amount", &SoftPackageInfo::Amount);
    f.Value("price", &SoftPackageInfo::Price);
    f.Value("image", &SoftPackageInfo::Image);
}

// Entries whose type is a struct hand over to that type's own description. The lists without a
// `Parent` have their items directly under "root", while the boosters sit in an element of their
// own.
void DefsConfig::Describe(Fields<DefsConfig>& f) {
    f.Element("root");
    f.Value("common", &DefsConfig::CommonInfo);
    f.Value("features", &DefsConfig::FeaturesInfo);
    f.Value("endless_gameplay", &DefsConfig::EndlessGameplay);
    f.Value("unlocks", &DefsConfig::EpisodeUnlocks);
    f.List("restaurant", &DefsConfig::Restaurants);
    f.List("soft_currency_package", &DefsConfig::SoftPackages);
    f.List("booster", &DefsConfig::BoosterInfos).Parent("boosters");
    f.List("unique_reward", &DefsConfig::UniqueRewards);
    f.Value("balance", &DefsConfig::Balance);
    f.Value("autobalance", &DefsConfig::Autobalance);
    f.Value("combo", &DefsConfig::ComboInfo);
    f.Value("daily_rewards", &DefsConfig::DailyRewardInfo);
    f.Value("energy", &DefsConfig::EnergyInfo);
    f.Value("ftue", &DefsConfig::FtueInfo);
    f.Value("login", &DefsConfig::LoginInfo);
    f.Value("notifications", &DefsConfig::NotificationsInfo);
    f.Value("rate_dialog", &DefsConfig::RateDialogInfo);
    f.Value("room_icons_scroll", &DefsConfig::RoomIconsScrollInfo);
}

// `RestaurantInfo::Describe` doesn't read `Index`, so it is set here once the list is complete.
// The third restaurant gets 2, and reordering the list in the config changes the numbers.
void DefsConfig::OnAfterParsing() {
    for (size_t i = 0; i < Restaurants.size(); ++i) Restaurants[i].Index = static_cast<int32_t>(i);
}

void ConditionalValue::Describe(Fields<ConditionalValue>& f) {
    f.Value("condition", &ConditionalValue::ConditionType);
    f.Value("value", &ConditionalValue::Value);
}

// The current value is on the left of the comparison: with `Greater` and a `Value` of 5, 6 passes
// and 5 doesn't. `None` lets nothing pass, rather than everything.
bool ConditionalValue::CheckValue(int32_t currentValue) const {
    switch (ConditionType) {
        case Zadodir::ConditionType::Greater:
            return currentValue > Value;
        case Zadodir::ConditionType::GreaterEquals:
            return currentValue >= Value;
        case Zadodir::ConditionType::Equal:
            return currentValue == Value;
        case Zadodir::ConditionType::LessEquals:
            return currentValue <= Value;
        case Zadodir::ConditionType::Less:
            return currentValue < Value;
        case Zadodir::ConditionType::None:
            return false;
    }
    // Reached only if the type holds a number outside the cases above; such a condition fails too.
    return false;
}

// Sorts the parts into two lists and strips the mark: "US, !CN" puts "US" in `_allowed` and "CN"
// in `_ignored`. Trimming comes first, so that spaces after commas don't become part of a code. An
// empty text leaves both lists empty.
PermittedValuesInfo::PermittedValuesInfo(std::string_view rawPermittedValues) {
    for (std::string_view part : Engine::Split(rawPermittedValues, Separator)) {
        part = Engine::Trim(part);
        if (part.empty()) continue;  // a trailing comma adds no value
        // The mark counts anywhere in the part, not just at its start.
        bool ignored = part.find(IgnoreMark) != part.npos;
        (ignored ? _ignored : _allowed).push_back(Engine::Replace(part, IgnoreMark, ""));
    }
}

bool PermittedValuesInfo::IsAllowed(std::string_view countryCode) const {
    // As soon as one value is allowed outright, the ignored ones no longer matter: "US,!CN" allows
    // only "US". With "!CN" alone, everything but "CN" passes, and with two empty lists every code
    // does.
    return _allowed.empty() ? !Contains(_ignored, countryCode) : Contains(_allowed, countryCode);
}

}  // namespace Zadodir
