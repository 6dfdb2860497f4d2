// Takes pictures of its scene for other views, with a camera of its own.
#pragma once

#include <memory>

#include "engine/graphics/Camera.h"

namespace Zadodir {

class Snapshot : public Engine::Component {
public:
    // The last picture that any `Snapshot` took, in any scene.
    static inline std::shared_ptr<const Engine::Sprite> CurrentSprite;
    static void Clear() { CurrentSprite.reset(); }
    // Crops the last picture to the proportions of `frame`, around the centre. Null without a picture.
    static std::shared_ptr<const Engine::Sprite> CurrentFor(Engine::Vec2 frame);

    virtual int PreviewWidth() const = 0;  // in pixels
    virtual int PreviewHeight() const = 0;

    // Replaces the last picture, which stays in memory only while something else holds it.
    std::shared_ptr<const Engine::Sprite> TakeScreenshot();

    void Created() override;

private:
    Engine::Ref<Engine::Camera> _camera;  // disabled, as it draws only when asked to
};

}  // namespace Zadodir
