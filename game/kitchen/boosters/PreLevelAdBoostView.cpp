#include "game/kitchen/boosters/PreLevelAdBoostView.h"

#include "game/ads/AdvertisementManager.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

static constexpr const char* AdSlot = "skin_mfzs";

void PreLevelAdBoostView::Describe(Engine::Fields<PreLevelAdBoostView>& f) {
    f.Value("BoostButtonText", &PreLevelAdBoostView::BoostButtonText).Required();
    f.Value("GetBoostButton", &PreLevelAdBoostView::GetBoostButton).Required();
    f.Value("ad_count", &PreLevelAdBoostView::RandomAdBoostAdCount);
}

void PreLevelAdBoostView::Setup(const LevelId& level, const Engine::Callback<>& onBoosterEarned) {
    _level = level;
    _onBoosterEarned = onBoosterEarned;
    auto adverts = GameState::TryGetManager<AdvertisementManager>();
    auto publisher = VelkManager::Instance();
    GetBoostButton->RemoveAllAndAddListener({this, &PreLevelAdBoostView::OnClick});
    _available = adverts && publisher && adverts->IsPreLevelAdBoostPlacementAvailable(level) &&
                 publisher->CheckAdReady(AdSlot);
    _received = adverts && adverts->HasEarnedPreLevelAdBoost(level);
    BoostButtonText->SetupText(LocaleController::Translate(_received ? ReceivedBoostLocId : GetBoostLocId));
    RefreshView();
    Adverts().Refresh({this, &PreLevelAdBoostView::RefreshView});
}

void PreLevelAdBoostView::RefreshView() {
    SetActive(_available && !_received && Adverts().Left() > 0);
}

void PreLevelAdBoostView::OnClick() {
    auto publisher = VelkManager::Instance();
    if (!_available || _received || !publisher || Adverts().Left() < 1) return;
    // The player may look at another level by now, or be in a room, and gets the booster for the one that it was asked
    // for.
    const auto watched = [self = Engine::Ref<PreLevelAdBoostView>(this), allowance = Adverts(),
                          level = _level]() mutable {
        auto adverts = GameState::TryGetManager<AdvertisementManager>();
        if (!adverts || adverts->HasEarnedPreLevelAdBoost(level)) return;
        {
            UnsaveGroup step;
            if (!adverts->TryShowPreLevelAdBoost(level, {})) return;
            allowance.Use();
        }
        if (self && level == self->_level) self->OnBoosterEarned();
    };
    publisher->OnShowAd(AdSlot, watched, AdPlacementType::PreLevelBoost);
}

void PreLevelAdBoostView::OnBoosterEarned() {
    const Engine::Callback<> onBoosterEarned = _onBoosterEarned;
    onBoosterEarned();
    Setup(_level, onBoosterEarned);
}

}  // namespace Zadodir
