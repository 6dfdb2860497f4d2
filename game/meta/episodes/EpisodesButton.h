// The room's button for the list of restaurants, with a mark when one of them can be unlocked.
#pragma once

#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class ButtonWrapper;

class EpisodesButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<Engine::Object> Attention;

    void Init() override;
    bool IsActiveAttention() const;
    void UpdateAttention();

    static void Describe(Engine::Fields<EpisodesButton>& f);

private:
    void OnClick();
    void OnUpdateProgress() { UpdateAttention(); }
    void OnTaskCompleted() { UpdateAttention(); }

    Engine::Ref<ButtonWrapper> _button;
};

}  // namespace Zadodir
