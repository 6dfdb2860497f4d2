/*
 * Shows or hides the button that offers an advert for a booster, and follows one offer from click
 * to reward. Setup ties the view to a level and a callback; RefreshView then decides visibility,
 * again whenever the events and the allowance report a change. A click hands the advert to the
 * allowance, and once it is earned the callback runs and Setup starts over for the same level.
 */
#include "game/kitchen/boosters/PreLevelAdBoostView.h"

#include "framework/events/EventManager.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void PreLevelAdBoostView::Describe(Engine::Fields<PreLevelAdBoostView>& f) {
    PARTS(f, BoostButtonText, GetBoostButton);
    f.Value("ad_count", &PreLevelAdBoostView::RandomAdBoostAdCount);
}

void PreLevelAdBoostView::Setup(const LevelId& level, const Engine::Callback<>& onBoosterEarned) {
    _level = level;
    _onBoosterEarned = onBoosterEarned;
    auto adverts = AdvertisementManager::Instance();
    GetBoostButton->RemoveAllAndAddListener({this, &PreLevelAdBoostView::OnClick});
    _received = adverts && adverts->HasEarnedPreLevelAdBoost(level);
    BoostButtonText->SetupText(LocaleController::Translate(_received ? ReceivedBoostLocId : GetBoostLocId));
    RefreshView();
    // While any booster is free, the advert brings none.
    Tarvik::EventManager::Subscribe<Booster_EndlessChanged>(this, &PreLevelAdBoostView::RefreshView);
    Adverts().Refresh({this, &PreLevelAdBoostView::RefreshView});
}

void PreLevelAdBoostView::RefreshView() {
    auto adverts = AdvertisementManager::Instance();
    _available = adverts && adverts->IsPreLevelAdBoostPlacementAvailable(_level);
    // All three conditions must hold: the placement is available, this level's booster isn't
    // earned yet, and the daily allowance still offers an advert.
    SetActive(_available && !_received && Adverts().IsOffered());
}

void PreLevelAdBoostView::OnClick() {
    if (!_available || _received) return;
    // The booster is for the level for which the advert was chosen, even if the window shows another by then.
    const auto pay = [level = _level] {
        auto adverts = AdvertisementManager::Instance();
        // The manager is asked anew, because _received is only as recent as the last Setup.
        return adverts && !adverts->HasEarnedPreLevelAdBoost(level) &&
               adverts->TryShowPreLevelAdBoost(level, {});
    };
    Adverts().Watch(pay, {this, [this, level = _level] { OnBoosterEarned(level); }});
}

void PreLevelAdBoostView::OnBoosterEarned(const LevelId& level) {
    // If the window has moved on to another level, the stored callback belongs to that one and
    // must not run.
    if (level != _level) return;
    // The copy stays intact if the callback itself calls Setup, which overwrites the field.
    const Engine::Callback<> onBoosterEarned = _onBoosterEarned;
    onBoosterEarned();
    Setup(_level, onBoosterEarned);
}

}  // namespace Zadodir
