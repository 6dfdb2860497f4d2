// A particle effect of the game's views.
#pragma once

#include "engine/particles/ParticleEffect.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class ParticlesWrapper : public BaseWrapper<Engine::ParticleEffect> {};

}  // namespace Zadodir
