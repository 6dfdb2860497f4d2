// The file "adconfig.json": the house's own adverts, and the rules for showing them.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"

namespace Tarvik {

// How often the house's own adverts come among those of other networks. The limits count only the house's
// own; below 0 there is no limit.
struct AdRulesShowSettings {
    // After the house's first advert of the day, one in this many adverts should be the house's.
    int32_t NextShowCount = 5;
    int32_t DailyLimit = 5;
    int32_t WeeklyLimit = 20;  // from Monday to Sunday

    static void Describe(Engine::Fields<AdRulesShowSettings>& f);
};

struct AdCommonRules {
    int32_t FirstShowCount = 3;  // the day's advert with this number should be the first of the house's own
    AdRulesShowSettings Normal;
    AdRulesShowSettings Paying;

    static void Describe(Engine::Fields<AdCommonRules>& f);
};

struct InterstitialRules : AdCommonRules {
    float CloseButtonShowDelay = 5;  // in seconds

    static void Describe(Engine::Fields<InterstitialRules>& f);
};

struct RewardRules : AdCommonRules {
    // Seconds until the close button appears on an interstitial that replaces a rewarded video.
    float FallbackShowDelay = 30;

    static void Describe(Engine::Fields<RewardRules>& f);
};

struct AdCommonConfig {
    std::string Id;     // unique among adverts of one kind
    std::string AppId;  // players who have this app don't see the advert
    std::string AppIcon;
    std::string AppTitle;
    std::string AppDescription;
    std::string Video;
    std::string Url;  // web address that the advert leads to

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
    // For players who have spent more than this, the house's own adverts are due each time, without limits.
    // Below 0 there are no such players.
    float WhaleRevenue = -1;
    Tarvik::InterstitialRules InterstitialRules;
    RewardRules RewardedRules;
    // In each list, the next advert is the one watched least today among those that can be shown.
    std::vector<InterstitialConfig> Interstitials;
    std::vector<RewardedConfig> RewardedVideos;

    static void Describe(Engine::Fields<AdConfig>& f);
};

}  // namespace Tarvik
