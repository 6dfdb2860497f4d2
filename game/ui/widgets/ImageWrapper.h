// Wrappers that set the sprite and colour of an image in a canvas, or let it fade to and fro.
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

    // With `setNative` the image takes the sprite's size.
    virtual void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, bool setNative = false);
};

// Fades an image to and fro between two transparencies, once or all the time.
class AlphaAnimationImageWrapper : public ImageWrapper {
public:
    float AlfaFrom = 1, AlfaTo = 0.3f;
    // Seconds for the fade to AlfaTo (DurationTo), and for the fade back (DurationFrom).
    float DurationFrom = 1, DurationTo = 1;

    void RestartAnimationLoop();
    void PlayAnimationOnce(Engine::Callback<> callback = {});  // from invisible to `AlfaTo` and back

    static void Describe(Engine::Fields<AlphaAnimationImageWrapper>& f);

    // The loop doesn't begin if PlayAnimationOnce already plays.
    void Started() override {
        if (!Sequence.IsAlive()) RestartAnimationLoop();
    }
};

}  // namespace Zadodir
