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
    _isPaid = std::make_shared<bool>(false);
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
    if (!_isPaid || *_isPaid || !publisher) return;
    if (Adverts().Left() < 1) return RewardButton->Owner().SetActive(false);
    // The player may have left the window meanwhile, or the kitchen, and is paid all the same.
    const auto watched = [self = Engine::Ref<DoubleRewardButton>(this), allowance = Adverts(),
                          money = _addCurrency, isPaid = _isPaid]() mutable {
        auto adverts = GameState::TryGetManager<AdvertisementManager>();
        if (!adverts || std::exchange(*isPaid, true)) return;
        {
            UnsaveGroup step;
            adverts->TryRequestAd_DoubleReward(money, {});
            allowance.Use();
        }
        if (!self || self->_isPaid != isPaid) return;
        self->Count->SetupText(allowance.Left());
        self->OnRewardClosed(true);
    };
    publisher->OnShowAd(AdSlot, watched, AdPlacementType::DoubleReward);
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
    _isPaid = nullptr;
    _onFinishAction = {};
    _seq = TweenHelper::ResetSequence(_seq);
}

}  // namespace Zadodir
