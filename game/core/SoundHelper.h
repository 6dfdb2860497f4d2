// The short way to make something heard. Nothing happens while there is no sound manager.
#pragma once

#include "game/core/SoundId.h"

namespace Zadodir {

class SoundHelper {
public:
    static void PlaySound(const SoundId& /*id*/) {}
};

}  // namespace Zadodir
