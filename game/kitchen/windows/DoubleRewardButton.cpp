#include "game/kitchen/windows/DoubleRewardButton.h"

#include "engine/particles/ParticleEffect.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "game/ads/AdvertisementManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void DoubleRewardButton::Describe(Engine::Fields<DoubleRewardButton>& f) {
    PARTS(f, RewardButton, ParticleEffect, FadeGroup, Count);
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
    Count->SetupText(Adverts().Left());
    RewardButton->Owner().SetActive(Adverts().IsOffered());
}

void DoubleRewardButton::OnButtonClick() {
    if (!_isPaid || *_isPaid) return;
    // `pay` doesn't use this button, which may be gone when the advert ends.
    const auto pay = [money = _addCurrency, isPaid = _isPaid] {
        auto adverts = AdvertisementManager::Instance();
        if (!adverts || std::exchange(*isPaid, true)) return false;
        adverts->TryRequestAd_DoubleReward(money, {});
        return true;
    };
    const auto show = [this, isPaid = _isPaid] {
        Count->SetupText(Adverts().Left());
        if (_isPaid == isPaid) OnRewardClosed(true);
    };
    Adverts().Watch(pay, {this, show});
}

void DoubleRewardButton::OnRewardClosed(bool success) {
    if (success) {
        ParticleEffect->Owner().SetActive(true);
        ParticleEffect->Play();
        SetInteractable(false);
        TweenHelper::ReplaceSequence(this, _seq)
            .Append(Engine::FadeTo(FadeGroup, 0, 0.5f))
            .Wait(0.5f)
            .Call({this, [this] { SetActive(false); }});
    }
    _onFinishAction(success);
}

void DoubleRewardButton::DeInit() {
    _isPaid = nullptr;
    _onFinishAction = {};
    TweenHelper::ResetSequence(_seq);
}

}  // namespace Zadodir
