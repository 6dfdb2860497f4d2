#include "game/kitchen/windows/DoubleRewardButton.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/state/GameState.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/hud/TweenHelper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

static constexpr const char* AdSlot = "double_mfzs";

void DoubleRewardButton::Describe(Engine::Fields<DoubleRewardButton>& f) {
    f.Value("RewardButton", &DoubleRewardButton::RewardButton).Required();
    f.Value("ParticleEffect", &DoubleRewardButton::ParticleEffect).Required();
    f.Value("FadeGroup", &DoubleRewardButton::FadeGroup).Required();
    f.Value("Count", &DoubleRewardButton::Count).Required();
    f.Value("ad_count", &DoubleRewardButton::AdCount);
}

void DoubleRewardButton::Setup(int32_t addCurrency, const Engine::Callback<bool>& onFinish) {
    ++_opening;
    _addCurrency = addCurrency;
    _onFinishAction = onFinish;
    RewardButton->RemoveAllAndAddListener({this, &DoubleRewardButton::OnButtonClick});
    ParticleEffect->Owner().SetActive(false);
    FadeGroup->SetAlpha(1);
    ShowAdverts();
    Adverts().Refresh({this, &DoubleRewardButton::ShowAdverts});
}

void DoubleRewardButton::SetInteractable(bool can) {
    RewardButton->Button()->SetInteractable(can);
}

void DoubleRewardButton::ShowAdverts() {
    auto publisher = VelkManager::Instance();
    Count->SetupText(Adverts().Left());
    RewardButton->Owner().SetActive(publisher && publisher->CheckAdReady(AdSlot) && Adverts().Left() > 0);
}

void DoubleRewardButton::OnButtonClick() {
    auto publisher = VelkManager::Instance();
    if (_paidOpening == _opening || !publisher || !GameState::TryGetManager<AdvertisementManager>()) return;
    if (Adverts().Left() > 0)
        publisher->OnShowAd(AdSlot, {this, [this, opening = _opening, money = _addCurrency] {
                                         OnAdvertWatched(opening, money);
                                     }});
    if (Adverts().Left() < 1) RewardButton->Owner().SetActive(false);
}

// The player may have left the window meanwhile, and is paid all the same.
void DoubleRewardButton::OnAdvertWatched(int32_t opening, int32_t addCurrency) {
    auto adverts = GameState::TryGetManager<AdvertisementManager>();
    if (!adverts || std::exchange(_paidOpening, opening) == opening) return;
    {
        UnsaveGroup step;
        adverts->TryRequestAd_DoubleReward(addCurrency, {});
        Adverts().Use();
    }
    if (opening != _opening) return;
    Count->SetupText(Adverts().Left());
    OnRewardClosed(true);
}

void DoubleRewardButton::OnRewardClosed(bool success) {
    if (success) {
        ParticleEffect->Owner().SetActive(true);
        ParticleEffect->Play();
        SetInteractable(false);
        _seq = TweenHelper::ReplaceSequence(this, _seq)
                   .Append(Engine::FadeTo(FadeGroup, 0, 0.5f))
                   .Wait(0.5f)
                   .Call({this, [this] { SetActive(false); }});
    }
    _onFinishAction(success);
}

void DoubleRewardButton::DeInit() {
    ++_opening;
    _onFinishAction = {};
    _seq = TweenHelper::ResetSequence(_seq);
}

}  // namespace Zadodir
