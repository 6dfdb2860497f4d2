// The room's way to the letters. It hides itself: the inbox opens when there is something important in it.
#pragma once

#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class InboxUI final : public BaseLayoutElementUI {
public:
    Engine::Ref<Engine::Object> PipImage;

    void Init() override;
    void UpdatePipState();  // shows whether there is something new

    static void Describe(Engine::Fields<InboxUI>& f);
};

}  // namespace Zadodir
