// A decoration in the kitchen that reacts to taps.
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
