// A picture of the game's views.
#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ImageWrapper : public BaseWrapper<Engine::Image> {
public:
    Engine::Ref<Engine::Image> Image() const;
    Engine::Color Color() const;
    void SetColor(Engine::Color color);

    // With `setNative` the image gets the size of its picture.
    virtual void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, bool setNative = false);
};

// Pulses: fades out and in again, for ever or once.
class AlphaAnimationImageWrapper : public ImageWrapper {
public:
    float AlfaFrom = 1, AlfaTo = 0.3f;
    float DurationFrom = 1, DurationTo = 1;  // seconds of the way back, and of the way there

    void RestartAnimationLoop();
    void PlayAnimationOnce(Engine::Callback<> callback = {});  // from nothing to `AlfaTo` and back to nothing

    static void Describe(Engine::Fields<AlphaAnimationImageWrapper>& f);

    // Whoever was switched on to play once does only that.
    void Started() override {
        if (!Sequence.IsAlive()) RestartAnimationLoop();
    }
};

}  // namespace Zadodir
