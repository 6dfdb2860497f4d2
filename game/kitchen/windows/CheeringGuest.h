// Gives a cheering figure the looks of one of the guests whom the player has served last.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CheeringGuest final : public Engine::Component {
public:
    int Place = 0;  // 0 is the guest served last

    void Enabled() override;

    static void Describe(Engine::Fields<CheeringGuest>& f);
};

}  // namespace Zadodir
