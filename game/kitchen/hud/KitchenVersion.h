// Shows testers the version of the kitchen's config. Hidden for players.
#pragma once

#include "game/ui/hud/BaseUI.h"

namespace Zadodir {

class KitchenVersion final : public BaseUI {
public:
    void Init() override;

    static void Describe(Engine::Fields<KitchenVersion>& f) { f.Base<BaseUI>(); }
};

}  // namespace Zadodir
