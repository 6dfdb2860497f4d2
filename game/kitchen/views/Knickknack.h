// Lies in the kitchen for nobody's order, and answers whoever taps it all the same.
#pragma once

#include "engine/object/Component.h"
#include "game/core/sound/SoundId.h"

namespace Zadodir {

class Knickknack final : public Engine::Component {
public:
    SoundId Sound;

    static void Describe(Engine::Fields<Knickknack>& f);
    void Started() override;

private:
    void OnTap();
};

}  // namespace Zadodir
