/*
 * Pairs the fields of the advert config's structs with names spelled like the members. The
 * Describe methods nest as the structs do: AdConfig's leads to the rules and to the two lists of
 * adverts. A derived struct takes in its base's fields with Base, so shared fields are listed
 * once.
 */
#include "framework/adsystem/AdConfig.h"

namespace Tarvik {

void AdRulesShowSettings::Describe(Engine::Fields<AdRulesShowSettings>& f) {
    f.Value("NextShowCount", &AdRulesShowSettings::NextShowCount);
    f.Value("DailyLimit", &AdRulesShowSettings::DailyLimit);
    f.Value("WeeklyLimit", &AdRulesShowSettings::WeeklyLimit);
}

void AdCommonRules::Describe(Engine::Fields<AdCommonRules>& f) {
    f.Value("FirstShowCount", &AdCommonRules::FirstShowCount);
    f.Value("Normal", &AdCommonRules::Normal);
    f.Value("Paying", &AdCommonRules::Paying);
}

void InterstitialRules::Describe(Engine::Fields<InterstitialRules>& f) {
    f.Base<AdCommonRules>();
    f.Value("CloseButtonShowDelay", &InterstitialRules::CloseButtonShowDelay);
}

void RewardRules::Describe(Engine::Fields<RewardRules>& f) {
    f.Base<AdCommonRules>();
    f.Value("FallbackShowDelay", &RewardRules::FallbackShowDelay);
}

void AdCommonConfig::Describe(Engine::Fields<AdCommonConfig>& f) {
    f.Value("Id", &AdCommonConfig::Id);
    f.Value("AppId", &AdCommonConfig::AppId);
    f.Value("AppIcon", &AdCommonConfig::AppIcon);
    f.Value("AppTitle", &AdCommonConfig::AppTitle);
    f.Value("AppDescription", &AdCommonConfig::AppDescription);
    f.Value("Video", &AdCommonConfig::Video);
    f.Value("Url", &AdCommonConfig::Url);
}

void InterstitialConfig::Describe(Engine::Fields<InterstitialConfig>& f) {
    f.Base<AdCommonConfig>();
    f.Value("Image", &InterstitialConfig::Image);
}

// Rewarded adverts have the common fields and no others; a type of their own lets AdSystem's
// templates tell them from interstitials.
void RewardedConfig::Describe(Engine::Fields<RewardedConfig>& f) {
    f.Base<AdCommonConfig>();
}

void AdConfig::Describe(Engine::Fields<AdConfig>& f) {
    f.Value("Version", &AdConfig::Version);
    f.Value("WhaleRevenue", &AdConfig::WhaleRevenue);
    // Inside AdConfig this name means the member, which hides the struct of the same name.
    f.Value("InterstitialRules", &AdConfig::InterstitialRules);
    f.Value("RewardedRules", &AdConfig::RewardedRules);
    f.List("Interstitials", &AdConfig::Interstitials);
    f.List("RewardedVideos", &AdConfig::RewardedVideos);
}

}  // namespace Tarvik
