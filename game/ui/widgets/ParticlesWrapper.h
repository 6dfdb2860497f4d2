// Wrapper for a particle effect, such as the one that plays when a task of the blog is replaced.
#pragma once

#include "engine/particles/ParticleEffect.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Zadodir {

class ParticlesWrapper : public BaseWrapper<Engine::ParticleEffect> {};

}  // namespace Zadodir
