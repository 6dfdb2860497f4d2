// The room's button for the list of restaurants, with a mark when one of them can be unlocked.
#pragma once

#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class ButtonWrapper;

class EpisodesButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<Engine::Object> Attention;
    // The cook, who sends the player to the next restaurant until he has tapped the button.
    Engine::Ref<Engine::Object> Invitation;

    void Init() override;
    void Step() override;
    bool IsActiveAttention() const;
    bool IsInviting() const { return Invitation && Invitation->IsActiveSelf(); }
    void UpdateAttention();

    static void Describe(Engine::Fields<EpisodesButton>& f);

private:
    void OnClick();
    void OnUpdateProgress() { UpdateAttention(); }
    void OnTaskCompleted() { UpdateAttention(); }

    Engine::Ref<ButtonWrapper> _button;
    bool _hasInvited = false;
};

}  // namespace Zadodir
