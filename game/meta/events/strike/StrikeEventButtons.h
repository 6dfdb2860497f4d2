// The buttons in the strike event's scene for the prize, the rules, and the way back to the room.
#pragma once

#include "engine/animation/Animator.h"
#include "engine/particles/ParticleEffect.h"
#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

class ButtonWrapper;
class RewardHint;

// Opens the prize by itself once all levels are won. Before that, a tap shows what the prize contains.
class StrikeEventRewardButton final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> RewardButton;
    Engine::Ref<Engine::ParticleEffect> ParticleSystem;  // plays while the prize can be opened; may be absent
    Engine::Ref<Zadodir::RewardHint> RewardHint;
    Engine::Ref<Engine::Animator> Animator;

    static void Describe(Engine::Fields<StrikeEventRewardButton>& f);

    void Created() override;

private:
    void OnSceneOpen();
    void OnButtonClick();
    void Receive();
    void ShowWaiting(bool waits);

    Engine::OwnedSequence _seq;
};

class StrikeEventBackButton final : public BaseUI {
public:
    Engine::Ref<ButtonWrapper> Button;

    void Init() override;

    static void Describe(Engine::Fields<StrikeEventBackButton>& f);
};

class StrikeEventHintButton final : public BaseUI {
public:
    Engine::Ref<ButtonWrapper> Button;

    void Init() override;

    static void Describe(Engine::Fields<StrikeEventHintButton>& f);
};

}  // namespace Zadodir
