#include "game/kitchen/windows/PostLevelBoosterRecommendationWindow.h"

#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/boosters/BoosterManager.h"
#include "game/kitchen/boosters/BoosterView.h"
#include "game/kitchen/level/LevelProcessManager.h"
#include "game/messages/LevelEvents.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Self = PostLevelBoosterRecommendationWindow;

void Self::Describe(Engine::Fields<PostLevelBoosterRecommendationWindow>& f) {
    PARTS(f, UseButton, BuyButton, BoosterAnimationView, BoosterAmount);
}

void Self::InitForBooster(BoosterType type) {
    _type = type;
    for (const Ref<ButtonWrapper>& button : {UseButton, BuyButton, Controller()->HideButton})
        if (button) button->Owner().GetOrAdd<TapGuard>()->GuardsAnything = true;
    ShowButton();
    _subscriptions.When<Booster_AmountChanged>(this, &Self::ShowButton);
    BoosterAnimationView->SetupDefaultView(type);
    BuyButton->RemoveAllAndAddListener({this, &Self::OnBuy});
    UseButton->RemoveAllAndAddListener({this, &Self::OnUse});
    _hideAction = {this, &Self::LoseLevel};
    Controller()->Hidden().Then([self = Ref<Self>(this)] {
        if (self) self->OnHidden();
    });
}

void Self::ShowButton() {
    auto boosters = BoosterManager::Instance();
    const bool owns = boosters && boosters->HasBooster(_type);
    UseButton->Owner().SetActive(owns);
    BuyButton->Owner().SetActive(!owns);
    BoosterAmount->SetActive(!owns);
}

void Self::DeInitWindow() {
    UseButton->RemoveAllListeners();
    BuyButton->RemoveAllListeners();
    _boostShown.Kill();
}

void Self::OnBuy() {
    if (auto boosters = BoosterManager::Instance()) boosters->ShowBoosterWindow(_type, false);
}

void Self::OnUse() {
    if (!BoosterManager::Instance()) return;
    UseButton->RemoveAllListeners();
    _hideAction = {this, &Self::Retry};
    BoosterAnimationView->OnSelectView(_type);
    TweenHelper::ReplaceSequence(this, _boostShown)
        .Wait(BoosterAnimationView->AnimationSeconds())
        .Call({this, [this] { Controller()->HideWhenSeen(); }});
}

void Self::LoseLevel() {
    if (auto process = LevelProcessManager::Instance()) process->StartCompleteLevel(true);
}
void Self::Retry() {
    if (auto process = LevelProcessManager::Instance()) process->StartCompleteLevelWithRecommendation(_type);
}

}  // namespace Zadodir
