// What the renderer keeps about a camera from one frame to the next.
#pragma once

#include "engine/graphics/Camera.h"
#include "engine/graphics/GraphicsDevice.h"

namespace Engine {

struct Camera::Sight {
    DrawList List;

    struct Settings {
        View Look;
        PixelRect Part;
        bool Clears = false;
        Color Background;
        bool operator==(const Settings&) const = default;
    } Present;
    struct BlurSettings {
        bool On = false;
        float Strength = 0;
        Color Tint, Added;
        bool operator==(const BlurSettings&) const = default;
    } Softness;

    BlurLevels Blur;
    float BlurredBy = -1;  // the blur strength of the picture in `Blur`; below 0 when that is out of date
};

}  // namespace Engine
