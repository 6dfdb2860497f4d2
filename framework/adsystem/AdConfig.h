// The adverts for other apps of the house, and the rules for showing them: "adconfig.json" as it ships with the game and
// as the server has it. Every key may be missing.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Tarvik {

// How often the module's adverts come. Those limits count its own adverts alone; below 0 there is none.
struct AdRulesShowSettings {
    int32_t NextShowCount = 5;  // after one of them today, each such advert is the module's again
    int32_t DailyLimit = 5;
    int32_t WeeklyLimit = 20;  // from Monday to Sunday

    static void Describe(Engine::Fields<AdRulesShowSettings>& f);
};

struct AdCommonRules {
    int32_t FirstShowCount = 3;  // which advert of a day is the module's first
    AdRulesShowSettings Normal;
    AdRulesShowSettings Paying;

    static void Describe(Engine::Fields<AdCommonRules>& f);
};

struct InterstitialRules : AdCommonRules {
    float CloseButtonShowDelay = 5;  // seconds

    static void Describe(Engine::Fields<InterstitialRules>& f);
};

struct RewardRules : AdCommonRules {
    // Seconds before an interstitial can be closed that replaces a rewarded video.
    float FallbackShowDelay = 30;

    static void Describe(Engine::Fields<RewardRules>& f);
};

struct AdCommonConfig {
    std::string Id;     // unique within its kind
    std::string AppId;  // who has this app doesn't see the advert
    std::string AppIcon;
    std::string AppTitle;
    std::string AppDescription;
    std::string Video;
    std::string Url;  // of the app's page in a store

    static void Describe(Engine::Fields<AdCommonConfig>& f);
};

struct InterstitialConfig : AdCommonConfig {
    std::string Image;

    static void Describe(Engine::Fields<InterstitialConfig>& f);
};

struct RewardedConfig : AdCommonConfig {
    static void Describe(Engine::Fields<RewardedConfig>& f);
};

struct AdConfig {
    std::string Version;
    // Who has spent more than this always gets the module's adverts; below 0: nobody.
    float WhaleRevenue = -1;
    Tarvik::InterstitialRules InterstitialRules;
    RewardRules RewardedRules;
    std::vector<InterstitialConfig> Interstitials;  // in the order of choice
    std::vector<RewardedConfig> RewardedVideos;

    static void Describe(Engine::Fields<AdConfig>& f);
};

}  // namespace Tarvik
