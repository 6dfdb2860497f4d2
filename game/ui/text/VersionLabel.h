// Shows the game's version.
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
