// Shows one of the last guests of the level, cheering.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CheeringGuest final : public Engine::Component {
public:
    int Place = 0;  // 0 is the guest served last; without such a guest, the template's figure stays

    void Enabled() override;

    static void Describe(Engine::Fields<CheeringGuest>& f);
};

}  // namespace Zadodir
