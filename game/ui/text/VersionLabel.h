// Shows the player which version of the game this is.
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
