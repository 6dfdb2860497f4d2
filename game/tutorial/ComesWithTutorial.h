// Hides its object until the level in which a tutorial explains it.
//
//     Combo : ComboView  + ComesWithTutorial tutorial=Combo
#pragma once

#include <string>

#include "engine/object/Component.h"

namespace Zadodir {

class ComesWithTutorial final : public Engine::Component {
public:
    std::string Tutorial, Restaurant{"Daybreak"};

    void Refresh();

    static void Describe(Engine::Fields<ComesWithTutorial>& f);
    void Started() override { Refresh(); }
};

}  // namespace Zadodir
