// Wrapper for a particle effect.
#pragma once

#include "engine/particles/ParticleEffect.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class ParticlesWrapper : public BaseWrapper<Engine::ParticleEffect> {};

}  // namespace Zadodir
