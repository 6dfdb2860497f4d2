// Recommends a booster when a level is lost, and offers another try with it.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BaseWindow.h"

namespace Zadodir {

class BoosterAnimationView;

class PostLevelBoosterRecommendationWindow final : public BaseManagedWindow {
public:
    Engine::Ref<ButtonWrapper> UseButton, BuyButton;
    Engine::Ref<Zadodir::BoosterAnimationView> BoosterAnimationView;
    Engine::Ref<Engine::Object> BoosterAmount;  // shown if the player doesn't have the booster

    void InitWindow() override {}
    void InitForBooster(BoosterType type);
    void DeInitWindow() override;

    static void Describe(Engine::Fields<PostLevelBoosterRecommendationWindow>& f);

private:
    void ShowButton();
    void OnBuy();
    void OnUse();
    void LoseLevel();
    void Retry();
    void OnHidden() { std::exchange(_hideAction, {})(); }

    BoosterType _type = BoosterType::None;
    Engine::Callback<> _hideAction;
    Engine::OwnedSequence _boostShown;
};

}  // namespace Zadodir
