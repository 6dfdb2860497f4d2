// Takes pictures of its scene for others to show, with a camera of its own beside it.
#pragma once

#include <memory>

#include "engine/graphics/Camera.h"

namespace Zadodir {

class Snapshot : public Engine::Component {
public:
    // The last one that anybody took, whatever scene that was in; none until then.
    static inline std::shared_ptr<const Engine::Sprite> CurrentSprite;
    static void Clear() { CurrentSprite.reset(); }
    // As much of its middle as a frame of this size shows; none without a picture.
    static std::shared_ptr<const Engine::Sprite> CurrentFor(Engine::Vec2 frame);

    virtual int PreviewWidth() const = 0;  // in pixels
    virtual int PreviewHeight() const = 0;

    // The picture before it ends, unless somebody still shows it.
    std::shared_ptr<const Engine::Sprite> TakeScreenshot();

    void Created() override;

private:
    Engine::Ref<Engine::Camera> _camera;  // switched off, as it draws only when asked
};

}  // namespace Zadodir
