// The button in WinWindow that gives more coins for watching an advert.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/GameComponent.h"
#include "game/publisher/AdAllowance.h"

namespace Engine {
class CanvasGroup;
class ParticleEffect;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class DoubleRewardButton final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> RewardButton;
    Engine::Ref<Engine::ParticleEffect> ParticleEffect;
    Engine::Ref<Engine::CanvasGroup> FadeGroup;
    Engine::Ref<TextWrapper> Count;
    int32_t AdCount = 10;  // adverts per day

    // `onFinish` is called with true after the coins for an advert were granted.
    void Setup(int32_t addCurrency, const Engine::Callback<bool>& onFinish);
    void DeInit();
    void SetInteractable(bool can);

    static void Describe(Engine::Fields<DoubleRewardButton>& f);

private:
    AdAllowance Adverts() const { return {AdKind::Double, AdCount, AdPlacementType::DoubleReward}; }
    void ShowAdverts();  // updates the button and the number of remaining adverts
    void OnButtonClick();
    void OnRewardClosed(bool success);

    // Whether the coins were granted since Setup. Shared with the running advert, which may end after the
    // window has closed.
    std::shared_ptr<bool> _isPaid;
    int32_t _addCurrency = 0;
    Engine::Callback<bool> _onFinishAction;
    Engine::OwnedSequence _seq;
};

}  // namespace Zadodir
