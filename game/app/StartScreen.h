// The title screen's background: layers that follow the tilt of the phone, near ones more than far ones.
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
        Engine::Vec2 Bounds;  // its size; the view never shows its edge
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
    float MovedShare() const;  // of the way to a new place, in this frame

private:
    Engine::Vec2 ClampLayerPosition(const Layer& layer, Engine::Vec2 newPos) const;

    Engine::Vec2 _originAttitude;  // how the player holds the phone
    std::optional<Tarvik::MovingAverageVector2> _averageAttitude;
};

// The same for layers that hang in the middle of a canvas, wherever that is.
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

// Keeps a picture up until the game has left its entry scene, or has something to say there.
class SplashScreenHolder final : public Engine::Component {
public:
    static constexpr double BackgroundWaitTime = 1.5;  // seconds, unless the player is impatient

    static bool CheckEntryPoint();

    void Created() override;
    void Started() override { Run(HoldOn()); }

private:
    Engine::Task HoldOn();
};

}  // namespace Zadodir
