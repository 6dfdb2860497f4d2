// Backgrounds whose layers move with the tilt of the device. Also the splash screen.
#pragma once

#include <optional>

#include "engine/object/Component.h"
#include "framework/utils/MovingAverage.h"

namespace Engine {
class Camera;
}

namespace Zadodir {

class StartScreen : public Engine::Component {
public:
    struct Layer {
        Engine::Ref<Engine::Object> Transform;
        Engine::Vec2 Bounds;  // the layer's size; the layer stops before its edge becomes visible
        Engine::Vec2 MoveDirection{1, 1};
        float Speed = 0;
        Engine::Vec3 OriginPosition;

        static void Describe(Engine::Fields<Layer>& f);
    };

    std::vector<Layer> Layers;
    Engine::Ref<Engine::Camera> Camera;
    float Smoothness = 5;

    virtual Engine::Bounds CameraBounds() const;
    void Started() override;
    void Step() override;
    virtual void ApplyPosition(Engine::Vec2 newPos, Engine::Object& transform) const;

    static void Describe(Engine::Fields<StartScreen>& f);

protected:
    float MovedShare() const;  // the share of its remaining way that a layer moves in this frame

private:
    Engine::Vec2 ClampLayerPosition(const Layer& layer, Engine::Vec2 newPos) const;

    Engine::Vec2 _originAttitude;  // the first tilt of the device that was measured
    std::optional<Tarvik::MovingAverageVector2> _averageAttitude;
};

// A `StartScreen` for layers in a canvas, which move within the canvas instead of a camera's view.
class ParallaxCanvas final : public StartScreen {
public:
    Engine::Ref<Engine::Object> Boundary;

    Engine::Bounds CameraBounds() const override;
    void Started() override;
    void ApplyPosition(Engine::Vec2 newPos, Engine::Object& transform) const override;

    static void Describe(Engine::Fields<ParallaxCanvas>& f);

private:
    Engine::Ref<Engine::Object> _rootCanvas;
};

// Shows a picture until the game leaves the entry scene, or opens a window there.
class SplashScreenHolder final : public Engine::Component {
public:
    // Seconds for which the picture stays at least, unless the player touches the screen.
    static constexpr double BackgroundWaitTime = 1.5;

    static bool CheckEntryPoint();

    void Created() override;
    void Started() override { Run(HoldOn()); }

private:
    Engine::Task HoldOn();
};

}  // namespace Zadodir
