// Colliders that let a machine start wherever it is tapped.
#pragma once

#include "engine/input/Collider.h"

namespace Zadodir {

// Where the player taps the ready food. While there is none, taps go through to the machine behind.
class ServingArea final : public Engine::BoxCollider {
public:
    static void Describe(Engine::Fields<ServingArea>& f) { f.Base<BoxCollider>(); }

protected:
    bool Covers(Engine::Vec2 point) const override;
};

// As large as the picture of the machine. It belongs below the cooking place, which gets the taps.
class MachineArea final : public Engine::Collider {
public:
    static void Describe(Engine::Fields<MachineArea>& f) { f.Base<Collider>(); }

protected:
    bool Covers(Engine::Vec2 point) const override { return Shape().Contains(point); }
    Engine::Rect Shape() const override;
};

}  // namespace Zadodir
