// A room's inbox button. It is always hidden, and the inbox opens by itself.
#pragma once

#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class InboxUI final : public BaseLayoutElementUI {
public:
    Engine::Ref<Engine::Object> PipImage;

    void Init() override;
    void UpdatePipState();

    static void Describe(Engine::Fields<InboxUI>& f);
};

}  // namespace Zadodir
