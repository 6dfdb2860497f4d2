// Keeps its object out of sight until the level in which a tutorial explains it.
//
//     Combo : ComboView  + ComesWithTutorial tutorial=Combo
#pragma once

#include <string>

#include "engine/object/Component.h"

namespace Zadodir {

class ComesWithTutorial final : public Engine::Component {
public:
    std::string Tutorial, Restaurant{"Daybreak"};

    void Refresh();  // for who stays open from one level to another

    static void Describe(Engine::Fields<ComesWithTutorial>& f);
    void Started() override { Refresh(); }
};

}  // namespace Zadodir
