// Where the player taps a machine's ready food. While there is none, taps go through to the machine behind, so that
// it starts wherever it is tapped.
#pragma once

#include "engine/input/Collider.h"

namespace Zadodir {

class ServingArea final : public Engine::BoxCollider {
public:
    static void Describe(Engine::Fields<ServingArea>& f) { f.Base<BoxCollider>(); }

protected:
    bool Covers(Engine::Vec2 point) const override;
};

}  // namespace Zadodir
