// Shows the game's version in the settings of the title screen.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class TextWrapper;

class VersionLabel : public Engine::Component {
public:
    Engine::Ref<Zadodir::TextWrapper> TextWrapper;

    static void Describe(Engine::Fields<VersionLabel>& f);

    void Started() override;
};

}  // namespace Zadodir
