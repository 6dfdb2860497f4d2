// Takes pictures with the camera on its object.
#pragma once

#include <memory>

#include "engine/graphics/Camera.h"

namespace Zadodir {

class Snapshot : public Engine::Component {
public:
    // The last picture that any `Snapshot` took, in any scene.
    static inline std::shared_ptr<const Engine::Sprite> CurrentSprite;
    static void Clear() { CurrentSprite.reset(); }
    // The last picture, cropped to the proportions of `frame`; null if there is none.
    static std::shared_ptr<const Engine::Sprite> CurrentFor(Engine::Vec2 frame);

    virtual int PreviewWidth() const = 0;  // in pixels
    virtual int PreviewHeight() const = 0;

    // Returns the picture, and keeps it as `CurrentSprite`.
    std::shared_ptr<const Engine::Sprite> TakeScreenshot();

    void Created() override;

private:
    Engine::Ref<Engine::Camera> _camera;  // disabled, as it draws only when asked to
};

}  // namespace Zadodir
