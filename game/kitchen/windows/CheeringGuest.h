// One of those who were served last in the level, happy about its end.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CheeringGuest final : public Engine::Component {
public:
    int Place = 0;  // 0: the very last; whoever isn't there leaves the place to the figure of the template

    void Enabled() override;

    static void Describe(Engine::Fields<CheeringGuest>& f);
};

}  // namespace Zadodir
