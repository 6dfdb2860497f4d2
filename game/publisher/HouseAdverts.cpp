#include "game/publisher/HouseAdverts.h"

#include "game/ads/AdType.h"
#include "game/ads/AdvertisementController.h"
#include "game/ads/AdvertisementManager.h"
#include "game/ads/IAdvertisementProvider.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/TutorialsManager.h"

namespace Zadodir {

static AdvertisementController& Adverts() {
    return GameState::Instance().Get<AdvertisementController>();
}
static const std::string& EndOfLevel() {
    return AdvertisementManager::GetPlacementName(AdPlacementType::InterstitialEndOfLevel);
}
static bool IsForReward(const std::string& slot) {
    return slot.ends_with("_mfzs");
}

HouseAdverts::HouseAdverts() : _show(AdvertisementController::AdSystem()) {}

// Interstitials follow the rules of their placement, and aren't shown during a tutorial.
bool HouseAdverts::IsReady(const std::string& slot) const {
    if (IsForReward(slot)) return Adverts().AdSystem().IsRewardedVideoReady();
    return !TutorialsManager::IsAnyActive() && Adverts().CanShowAd(AdType::Interstitial, EndOfLevel()) &&
           Adverts().ActiveProvider()->CanShowAd(AdType::Interstitial, EndOfLevel());
}

bool HouseAdverts::TryShow(const std::string& slot, const Engine::Callback<bool>& closed) {
    if (IsForReward(slot))
        return _show.TryStart(AdType::Rewarded, Placement.empty() ? slot : Placement, true, {}, closed);
    return Adverts().TryShowAd(EndOfLevel(), [closed](const std::string&, bool success) { closed(success); });
}

}  // namespace Zadodir
