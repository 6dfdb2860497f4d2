/*
 * Picks an advert and turns it into a unit that can be shown. The template filters the configured
 * adverts, takes the one with the fewest watches today, and passes it to the derived class, which
 * loads its files and builds the unit. Whether that worked is written to a validity map by advert
 * id, and the filter reads this map on the next choice, so an advert that couldn't be built is
 * passed over from then on. The config, the validity map and the download states are shared
 * through the runtime state holder.
 */
#include "framework/adsystem/AdSystemCommonLogic.h"

namespace Tarvik {

// ---- Choice -------------------------------------------------------------------------------------------

template <class T>
typename AdSystemCommonLogic<T>::Unit AdSystemCommonLogic<T>::CreateAdUnitForPlacement(
    const std::string& placementName, bool useFallbackConfig) {
    // If no advert matches, a null pointer is passed on. Both versions of CreateAdUnitFromConfig
    // accept it, log an error and return null, so the caller has just one kind of failure to test
    // for.
    return CreateAdUnitFromConfig(TryGetMatchingAds(useFallbackConfig), placementName, useFallbackConfig);
}

template <class T>
const T* AdSystemCommonLogic<T>::TryGetMatchingAds(bool useFallbackConfig) {
    // The early return is needed: for an empty list GetLessWatchedAdIndex gives 0, and reading
    // element 0 of the empty cache would be out of bounds.
    if (GetAllMatchingAds(_allMatchingAdsCache, useFallbackConfig).empty()) return nullptr;
    const T* ad = _allMatchingAdsCache[GetLessWatchedAdIndex(_allMatchingAdsCache, _watchCountCache)];
    Settings.LogFormat(LogType::Log,
                       "Tarvik.AdSystemCommonLogic.TryGetMatchingRewardedVideo ({0}): ad found: Id = '{1}'",
                       ClassName(), ad->Id);
    return ad;
}

template <class T>
const typename AdSystemCommonLogic<T>::Ads& AdSystemCommonLogic<T>::GetAllMatchingAds(
    Ads& container, bool useFallbackConfig) const {
    container.clear();
    const ValidityMap& validity = AdConfigsState();
    for (const T& ad : GetAdConfigs(useFallbackConfig)) {
        // An advert for an app that the player already has is left out before any other test,
        // whichever config it comes from.
        if (Settings.IsAppInstalledCallback(ad.AppId)) continue;
        // From the fallback config only adverts without a video are taken. One that names both an
        // image and a video is skipped too.
        if (useFallbackConfig && !ad.Video.empty()) {
            Settings.LogFormat(LogType::Log,
                               "Tarvik.AdSystemCommonLogic.GetAllMatchingAds ({0}): skip ad '{1}' when image "
                               "from fallback config is preferred",
                               ClassName(), ad.Id);
            continue;
        }
        // Only an id recorded as false is skipped. An id that isn't in the map hasn't been tried
        // yet and goes on to the next test.
        if (const auto known = validity.find(ad.Id); known != validity.end() && !known->second) {
            Settings.LogFormat(LogType::Log,
                               "Tarvik.AdSystemCommonLogic.GetAllMatchingAds ({0}): skip invalid ad '{1}'",
                               ClassName(), ad.Id);
            continue;
        }
        // Download states matter only for the main config after a remote one was loaded. In the
        // other cases the short circuit accepts the advert without calling ValidateAdConfig, and
        // missing files show up when the unit is built.
        if (useFallbackConfig || !_runtimeStateHolder.State.IsRemoteConfigLoaded || ValidateAdConfig(ad))
            container.push_back(&ad);
    }
    return container;
}

template <class T>
size_t AdSystemCommonLogic<T>::GetLessWatchedAdIndex(const Ads& allMatchingAds,
                                                     std::vector<int32_t>& watchCountContainer) const {
    watchCountContainer.clear();
    for (const T* ad : allMatchingAds) watchCountContainer.push_back(GetCurrentDayAdWatchCountById(ad->Id));
    // min_element returns the first of equal minimums, so the order in the config breaks ties: for
    // the counts 2, 1, 1 the result is index 1. The counts must stand in the same order as the
    // adverts, since the index is used on the advert list.
    return std::min_element(watchCountContainer.begin(), watchCountContainer.end()) -
           watchCountContainer.begin();
}

template <class T>
bool AdSystemCommonLogic<T>::IsResourceReady(const std::string& fileName) const {
    // Find gives a pointer to the stored shared pointer, hence the double dereference. A file that
    // was never scheduled for download has no entry and counts as not ready.
    const auto* resourceState = _runtimeStateHolder.State.RemoteResources.Find(fileName);
    return resourceState && (*resourceState)->Ready;
}

template <class T>
void AdSystemCommonLogic<T>::FillUnit(IAdUnitState& unit, const T& adConfig, const std::string& placementName,
                                      const AdConfig& version) const {
    unit.Placement = placementName;
    unit.Id = adConfig.Id;
    unit.Url = adConfig.Url;
    // A file in the download cache comes first. The embedded clip is looked up only when there is
    // none, which also spares the error that LoadVideoClip logs when nothing is embedded.
    unit.VideoUrl = _resourceManager.LoadVideoUrl(adConfig.Video);
    if (unit.VideoUrl.empty()) unit.VideoClip = _resourceManager.LoadVideoClip(adConfig.Video);
    unit.Version = version.Version;
    unit.AppIcon = _resourceManager.LoadSprite(adConfig.AppIcon);
    unit.AppTitle = Settings.TranslateCallback(adConfig.AppTitle);
    unit.AppDescription = Settings.TranslateCallback(adConfig.AppDescription);
}

// The template's bodies are in this file, so other files can link only against the versions
// instantiated here. A further config type needs a line of its own.
template class AdSystemCommonLogic<InterstitialConfig>;
template class AdSystemCommonLogic<RewardedConfig>;

// ---- Interstitials ------------------------------------------------------------------------------------

bool AdSystemInterstitialLogic::ValidateAdConfig(const InterstitialConfig& config) const {
    // Holds an interstitial back only if it names both an image and a video and neither is ready.
    // With the image ready and the video still loading it passes, because the image alone can be
    // shown.
    if (config.Video.empty() || config.Image.empty() || IsResourceReady(config.Image) ||
        IsResourceReady(config.Video))
        return true;
    Settings.LogFormat(LogType::Log,
                       "Tarvik.AdSystemInterstitialLogic.ValidateAdConfig: skip non ready interstitial '{0}'",
                       config.Id);
    return false;
}

AdSystemInterstitialLogic::Unit AdSystemInterstitialLogic::CreateAdUnitFromConfig(
    const InterstitialConfig* adConfig, const std::string& placementName,
    bool useFallbackConfigVersion) const {
    if (!adConfig) {
        Settings.Log(
            LogType::Error,
            "Tarvik.AdSystemInterstitialLogic.CreateInterstitialAdUnitFromConfig: no config provided");
        return nullptr;
    }
    auto unit = std::make_shared<InterstitialAdUnitState>();
    FillUnit(*unit, *adConfig, placementName, _runtimeStateHolder.ConfigOf(useFallbackConfigVersion));
    unit->Sprite = _resourceManager.LoadSprite(adConfig->Image);
    // A video outranks an image, though the sprite is loaded in both cases. The empty type means
    // that neither could be loaded, and the validity below is derived from it.
    unit->Type = unit->HasVideo() ? "Video" : unit->Sprite ? "Image" : "";
    const bool isValid = !unit->Type.empty();
    // The method is const, yet this writes to the shared runtime state. GetAllMatchingAds reads
    // the entry, so after a false this advert isn't chosen again while the entry stands.
    AdConfigsState()[adConfig->Id] = isValid;
    if (isValid) return unit;
    Settings.LogFormat(LogType::Log,
                       "Tarvik.AdSystemInterstitialLogic.CreateInterstitialAdUnitFromConfig: interstitial is "
                       "invalid: Id = '{0}', Image = '{1}', Video = '{2}', Url: '{3}', Version: '{4}'",
                       adConfig->Id, adConfig->Image, adConfig->Video, adConfig->Url, unit->Version);
    return nullptr;
}

// ---- Rewarded videos ----------------------------------------------------------------------------------

bool AdSystemRewardedLogic::ValidateAdConfig(const RewardedConfig& config) const {
    // An advert without a video name passes here and is turned down only in
    // CreateAdUnitFromConfig, which then records it as invalid.
    if (config.Video.empty() || IsResourceReady(config.Video)) return true;
    Settings.LogFormat(LogType::Log,
                       "Tarvik.AdSystemRewardedLogic.ValidateAdConfig: skip non ready rewarded video '{0}'",
                       config.Id);
    return false;
}

AdSystemRewardedLogic::Unit AdSystemRewardedLogic::CreateAdUnitFromConfig(
    const RewardedConfig* adConfig, const std::string& placementName,
    bool /*useFallbackConfigVersion*/) const {
    if (!adConfig) {
        Settings.Log(LogType::Error,
                     "Tarvik.AdSystemRewardedLogic.CreateRewardedUnitFromConfig: no config provided");
        return nullptr;
    }
    auto unit = std::make_shared<RewardedAdUnitState>();
    // The version comes from the main config whatever the flag says, in step with GetAdConfigs,
    // which takes rewarded videos from there as well.
    FillUnit(*unit, *adConfig, placementName, *_runtimeStateHolder.Config);
    unit->Type = "Video";
    const bool isValid = unit->HasVideo();
    AdConfigsState()[adConfig->Id] = isValid;
    if (isValid) return unit;
    Settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemRewardedLogic.CreateRewardedUnitFromConfig: rewarded video is invalid: "
        "Id = '{0}', Video = '{1}', Url: '{2}', Version: '{3}'",
        adConfig->Id, adConfig->Video, adConfig->Url, unit->Version);
    return nullptr;
}

}  // namespace Tarvik
